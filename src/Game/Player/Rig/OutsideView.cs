namespace LastOrders;

/// <summary>For cameras that aren't the player's eyes.</summary>
public static class OutsideView
{
    /// <summary>In its pictures the player has the head that he doesn't see himself.</summary>
    public static Camera WithPlayerWhole(this Camera lens)
    {
        PlayerBip? headless = null;
        lens.BeforeDraw += () =>
        {
            headless = PlayerBip.Local is { headIsShow: false } player ? player : null;
            headless?.ShowHead(true);
        };
        lens.AfterDraw += () => headless.OrNull()?.HideHead(true);
        return lens;
    }

    /// <summary>Whoever passes right before it isn't in its picture: he would fill it.</summary>
    /// <param name="room">Units to the middle of somebody, now; 0 shows everybody.</param>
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
                var away = (person.GetRootPosition() - lens.Object.Position) with { Y = 0 };
                if (away.Length() < near) left.AddRange(person.Object.Root.GetAllBelow<View>().Where(static view => view.IsShown));
            }
            foreach (var view in left) view.IsShown = false;
        };
        lens.AfterDraw += () =>
        {
            foreach (var view in left) view.IsShown = true;
            left.Clear();
        };
        return lens;
    }
}
