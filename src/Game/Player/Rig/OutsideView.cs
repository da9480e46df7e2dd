namespace LastOrders;

/// <summary>For cameras that aren't the player's eyes.</summary>
public static class OutsideView
{
    /// <summary>In its pictures the player has the head that he doesn't see himself, and his arms rest as they do for others.</summary>
    public static Camera WithPlayerWhole(this Camera lens)
    {
        PlayerBip? headless = null;
        ArmsFromOutside? arms = null;
        lens.BeforeDraw += () =>
        {
            headless = PlayerBip.Local is { headIsShow: false } player ? player : null;
            headless?.ShowHead(true);
            arms = Arms;
            arms?.Show();
        };
        lens.AfterDraw += () =>
        {
            arms.OrNull()?.Hide();
            headless.OrNull()?.HideHead(true);
        };
        return lens;
    }

    /// <summary>For the player's own eyes: in his shadow, too, his arms rest as they do for others, and aren't stretched out before him.</summary>
    public static Camera WithRestingShadow(this Camera eyes)
    {
        eyes.BeforeShadows += static () => Arms?.Show();
        eyes.AfterShadows += static () => Arms?.Hide();
        return eyes;
    }

    private static ArmsFromOutside? Arms => PlayerBip.Local?.Object.Get<ArmsFromOutside>();

    /// <summary>Its picture is without them.</summary>
    public static Camera Without(this Camera lens, Func<IEnumerable<View>> views)
    {
        List<View> left = [];
        lens.BeforeDraw += () =>
        {
            left.AddRange(views().Where(static view => view.IsShown));
            foreach (var view in left) view.IsShown = false;
        };
        lens.AfterDraw += () =>
        {
            foreach (var view in left) view.IsShown = true;
            left.Clear();
        };
        return lens;
    }

    /// <summary>Whoever passes right before it isn't in its picture: he would fill it.</summary>
    /// <param name="room">Units to somebody's hips or head, now; 0 shows everybody.</param>
    /// <param name="seen">Who is looked at.</param>
    public static Camera WithNobodyBefore(this Camera lens, Func<float> room, Predicate<Bipedal> seen)
    {
        List<View> left = [];
        lens.BeforeDraw += () =>
        {
            float near = room();
            if (near <= 0) return;
            foreach (var person in Bipedal.Known)
            {
                if (!person.Exists() || seen(person)) continue;
                if (IsWithin(person.GetRootPosition()) || person.controller?.head.OrNull() is { } head && IsWithin(head.Object.Position))
                    left.AddRange(person.Object.Root.GetAllBelow<View>().Where(static view => view.IsShown));
            }
            foreach (var view in left) view.IsShown = false;

            bool IsWithin(Vector3 part) => ((part - lens.Object.Position) with { Y = 0 }).Length() < near; // who crawls comes head first
        };
        lens.AfterDraw += () =>
        {
            foreach (var view in left) view.IsShown = true;
            left.Clear();
        };
        return lens;
    }
}
