namespace LastOrders;

/// <summary>
/// A place beside the player's fight, from which one sees him and whoever he fights, one on the left and one on the right, with nobody and
/// nothing before them. It goes along with them, and is elsewhere when somebody steps into the way.
/// </summary>
public sealed class Ringside
{
    private const float Far = 9, Stays = 2.5f;          // units to an opponent; how much nearer another one has to be
    private const float Lingers = 2;                    // seconds after a fight
    private const float Patience = 0.5f, AtLeast = 1;   // seconds that somebody may stand before them; that it stays anywhere
    private const float Shoulders = 1.1f, Free = 0.5f, Near = 3, OffTheFloor = 1.5f; // units
    private const float Backstage = 5;                  // what it costs to look through a curtain
    private const float Sideways = 0.6f;                // less of it, and one would hide the other
    private const float Tall = 5.5f, Hair = 0.6f;       // units: whom the picture always has room for; above the middle of a head
    private const float Aspect = 16 / 9f;               // of that picture
    private static readonly float[] Distances = [9, 7, 5.5f, 4.5f], Heights = [4, 5.5f, 7]; // units, the best first
    private static readonly float[] Turns = [0, 20, -20, 40, -40]; // degrees from the side

    private Vector3 middle, away; // between them, and from there to the eye
    private float foughtAt = float.NegativeInfinity, since = float.NegativeInfinity, covered;
    private bool isSeated;

    /// <summary>Whoever fights him.</summary>
    public Bipedal? Foe { get; private set; }

    public Vector3 Eye => middle + away;
    public Vector3 Middle => middle;

    /// <summary>Units from the picture's left to its right edge, where they are.</summary>
    public float Width { get; private set; }

    /// <returns>Whether there is a fight to look at.</returns>
    public bool Update(PlayerBip player)
    {
        var before = Foe;
        FindFoe(player);
        if (!Foe.Exists() || Time.RealNow > foughtAt + Lingers) return isSeated = false;

        Vector3 his = player.GetRootPosition(), other = Foe.GetRootPosition();
        float soon = Math.Min(1, 5 * Time.RealDelta);
        float tall = Math.Max(Tall, Math.Max(HeightOf(player), HeightOf(Foe)));
        var between = ((his + other) / 2) with { Y = GameGlobeData.planeLevel + tall / 2 + 0.3f };
        middle = isSeated ? Vector3.Lerp(middle, between, soon) : between;
        float wide = Math.Max((tall + 0.4f) * Aspect, Vector3.Distance(his, other) + 5);
        Width = isSeated ? float.Lerp(Width, wide, soon) : wide;

        covered = isSeated && Hidden(Eye, player) == 0 ? 0 : covered + Time.RealDelta;
        if (isSeated && IsFree(Eye) && (covered < Patience && Foe == before || Time.RealNow < since + AtLeast)) return true;
        return isSeated = FindPlace(player);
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

    private bool FindPlace(PlayerBip player)
    {
        var across = Across(player);
        var (best, least) = (away, isSeated ? Cost(away, player) - 1 : 50); // where nothing is gained it stays
        foreach (float side in (ReadOnlySpan<float>)[1, -1])
            for (int turn = 0; turn < Turns.Length; turn++)
                for (int far = 0; far < Distances.Length; far++)
                    for (int up = 0; up < Heights.Length; up++)
                    {
                        float known = (turn + 1) / 2 * 0.6f + far * 0.5f + up * 0.4f;
                        if (known >= least) continue;
                        var way = Vector3.Transform(across * side, Yaw.Turn(float.DegreesToRadians(Turns[turn]))) * Distances[far];
                        way.Y = Heights[up] - 3;
                        float cost = known + Cost(way, player);
                        if (cost < least) (best, least) = (way, cost);
                    }
        if (!isSeated || best != away) (away, since) = (best, Time.RealNow);
        covered = 0;
        return least < 50;
    }

    private float Cost(Vector3 way, PlayerBip player)
    {
        var eye = middle + way;
        if (!IsFree(eye) || Physics.Line(middle, eye, out _, Layers.Walls)) return 100;
        return Hidden(eye, player) * 3 + (NavMesh.IsForOthers(eye with { Y = GameGlobeData.planeLevel }, OffTheFloor) ? Backstage : 0);
    }

    /// <summary>It isn't in a wall or a thing: going along with them, it may come to be in one.</summary>
    private static bool IsFree(Vector3 eye)
    {
        Physics.OverlapSphere(eye, Free, touched, Layers.Mask(Layers.Scene, Layers.PropsLayer));
        return touched.Count == 0;
    }

    private static readonly List<Collider> touched = [];

    /// <summary>How many of their parts can't be seen from there, and how many people stand in the way.</summary>
    private int Hidden(Vector3 eye, PlayerBip player)
    {
        int count = MathF.Abs(Vector3.Dot(MathLib.Direction((eye - middle) with { Y = 0 }), Across(player))) < Sideways ? 2 : 0;
        foreach (var one in (ReadOnlySpan<Bipedal>)[player, Foe!])
        {
            var floor = one.GetRootPosition() with { Y = GameGlobeData.planeLevel };
            if (Vector3.Distance(floor, eye with { Y = floor.Y }) < Near) count += 2;
            foreach (float up in (ReadOnlySpan<float>)[2.6f, 4.8f])
                if (Physics.Line(eye, floor + Vector3.UnitY * up, out var thing, Layers.Mask(Layers.Scene, Layers.PropsLayer))
                    && thing.Distance < Vector3.Distance(eye, floor) - Shoulders) count++;
        }
        Vector3 way = (middle - eye) with { Y = 0 }, ahead = MathLib.Direction(way), aside = new(ahead.Z, 0, -ahead.X);
        foreach (var other in Bipedal.Known)
        {
            if (other == player || other == Foe || !other.Exists()) continue;
            var place = (other.GetRootPosition() - eye) with { Y = 0 };
            float along = Vector3.Dot(place, ahead), share = along / way.Length();
            if (share < 0.9f && along > -Shoulders && MathF.Abs(Vector3.Dot(place, aside)) < Shoulders + Math.Max(0, share) * Width / 4) count++;
        }
        return count;
    }

    /// <summary>The side of their fight.</summary>
    private Vector3 Across(PlayerBip player)
    {
        var way = MathLib.Direction((Foe!.GetRootPosition() - player.GetRootPosition()) with { Y = 0 });
        return new(way.Z, 0, -way.X);
    }
}
