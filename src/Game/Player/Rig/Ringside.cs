namespace LastOrders;

/// <summary>A place beside the player's fight, from which one sees him and whoever he fights, one on the left and one on the right.</summary>
public sealed class Ringside
{
    private const float Far = 9, Stays = 2.5f;          // units to an opponent; how much nearer another one has to be
    private const float Lingers = 2;                    // seconds after a fight
    private const float Tall = 5.5f, Hair = 0.6f;       // units: whom the picture always has room for; above the middle of a head
    private const float Aspect = 16 / 9f;               // of that picture

    private readonly Lookout lookout;
    private PlayerBip? fighter;
    private float foughtAt = float.NegativeInfinity;
    private bool isSeated;

    public Ringside() => lookout = new(aside: 90, distances: [9, 7, 5.5f, 4.5f], heights: [4, 5.5f, 7], Hidden);

    /// <summary>Whoever fights him.</summary>
    public Bipedal? Foe { get; private set; }

    public Vector3 Eye => lookout.Eye;
    public Vector3 Middle => lookout.Middle;

    /// <summary>Units from the picture's left to its right edge, where they are.</summary>
    public float Width { get; private set; }

    /// <returns>Whether there is a fight to look at.</returns>
    public bool Update(PlayerBip player)
    {
        var before = Foe;
        FindFoe(fighter = player);
        if (!Foe.Exists() || Time.RealNow > foughtAt + Lingers) return isSeated = false;

        Vector3 his = player.GetRootPosition(), other = Foe.GetRootPosition();
        float soon = isSeated ? Math.Min(1, 5 * Time.RealDelta) : 1;
        float tall = Math.Max(Tall, Math.Max(HeightOf(player), HeightOf(Foe)));
        lookout.Middle = Vector3.Lerp(Middle, ((his + other) / 2) with { Y = GameGlobeData.planeLevel + tall / 2 + 0.3f }, soon);
        Width = float.Lerp(Width, Math.Max((tall + 0.4f) * Aspect, Vector3.Distance(his, other) + 5), soon);
        return isSeated = isSeated && Foe == before ? lookout.GoOn(other - his) : lookout.Find(other - his);
    }

    /// <summary>The nearest one who means him; not another one at every step.</summary>
    private void FindFoe(PlayerBip player)
    {
        var (best, nearest) = ((Bipedal?)null, Far);
        foreach (var body in Bipedal.Known)
        {
            if (!body.Exists() || body is not IEnemy enemy || !enemy.isInCombat() || enemy.getTargetPlayer() != player) continue;
            float distance = Vector3.Distance(body.GetRootPosition(), player.GetRootPosition()) - (body == Foe ? Stays : 0);
            if (distance < nearest) (best, nearest) = (body, distance);
        }
        if (best is not null) (Foe, foughtAt) = (best, Time.RealNow);
    }

    /// <summary>With his hair.</summary>
    private static float HeightOf(Bipedal body) =>
        body.getBodyByName("head").OrNull()?.Object.Position.Y + Hair - GameGlobeData.planeLevel ?? 0;

    /// <summary>How much of the two is behind something or somebody, also behind one another.</summary>
    private float Hidden(Vector3 eye)
    {
        int count = 0;
        foreach (var one in (ReadOnlySpan<Bipedal>)[fighter!, Foe!])
            foreach (float up in (ReadOnlySpan<float>)[2.6f, 4.8f])
            {
                var part = one.GetRootPosition() with { Y = GameGlobeData.planeLevel + up };
                if (Lookout.IsHidden(part, eye) || Lookout.IsBehindSomebody(part, eye, one)) count++;
            }
        return count;
    }
}
