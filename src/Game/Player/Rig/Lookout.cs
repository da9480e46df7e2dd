namespace LastOrders;

/// <summary>
/// A place from which two people are seen: in no wall and no thing, and with neither a wall nor heavy furniture before them. It goes along with them,
/// and is elsewhere when something has come between.
/// </summary>
internal sealed class Lookout
{
    private const float Free = 0.6f, OffTheFloor = 1.5f; // units around the eyes; that they may be beside the floor, over a table
    private const int Step = 25, Farthest = 125;         // degrees
    private const float Turned = 0.08f, Farther = 0.1f, Higher = 0.08f; // what each step from the best place costs, in hidden parts
    private const float Gained = 1, Blind = 2;           // so much less is hidden, and it goes elsewhere; from so much on it looks for that
    private const float Patience = 0.4f, AtLeast = 1.5f; // real seconds that something may be before them; that it stays anywhere
    private const float Heavy = 10;                      // kilograms: a picture can be without what is lighter
    private const float Beside = 1;                      // units from what one looks at, in which things only lie about

    private readonly float aside;
    private readonly float[] distances, heights;
    private readonly Func<Vector3, float> hidden, spoilt;
    private Vector3 away;
    private float covered, since;
    private bool turnsBack;

    /// <param name="aside">Degrees from the way between the two to the best place.</param>
    /// <param name="distances">Units; the best first.</param>
    /// <param name="heights">Units above the floor; the best first.</param>
    /// <param name="hidden">How much can't be seen from there.</param>
    /// <param name="spoilt">What else speaks against a place, but is no reason to leave it.</param>
    public Lookout(float aside, float[] distances, float[] heights, Func<Vector3, float> hidden, Func<Vector3, float>? spoilt = null) =>
        (this.aside, this.distances, this.heights, this.hidden, this.spoilt) = (aside, distances, heights, hidden, spoilt ?? (static _ => 0));

    /// <summary>What it goes along with.</summary>
    public Vector3 Middle { get; set; }

    public Vector3 Eye => Middle + away;

    /// <summary>From where it is now; if that won't do, it needn't have been there for long.</summary>
    public void LookAt(Vector3 middle) => (away, Middle, since) = (Eye - middle, middle, 0);

    /// <summary>Each frame.</summary>
    /// <param name="towards">The way from one to the other.</param>
    /// <param name="turn">Radians that it goes round them, to the side on which that spoils nothing.</param>
    /// <returns>Whether there is any such place.</returns>
    public bool GoOn(Vector3 towards, float turn = 0)
    {
        if (!IsFree(Eye)) return Find(towards);
        float now = hidden(Eye);
        var way = Vector3.Transform(away, Yaw.Turn(turnsBack ? -turn : turn));
        if (turn != 0 && IsFree(Middle + way) && hidden(Middle + way) is var then && then <= now && spoilt(Middle + way) <= spoilt(Eye))
            (away, now) = (way, then);
        else turnsBack = !turnsBack;
        covered = now < Blind ? 0 : covered + Time.RealDelta;
        return covered < Patience || Time.RealNow < since + AtLeast || Find(towards);
    }

    /// <summary>Where nothing is gained it stays where it is.</summary>
    /// <param name="towards">The way from one to the other.</param>
    /// <returns>Whether there is any such place.</returns>
    public bool Find(Vector3 towards)
    {
        var ahead = MathLib.Direction(towards with { Y = 0 });
        var best = away != default ? away : ahead with { Y = heights[^1] }; // from above, if there is no place
        float least = away != default && IsFree(Eye) ? hidden(Eye) + spoilt(Eye) - Gained : float.PositiveInfinity;
        for (int turn = 0; turn <= Farthest; turn += Step)
            foreach (float side in (ReadOnlySpan<float>)[aside + turn, -aside - turn, aside - turn, turn - aside])
                for (int far = 0; far < distances.Length; far++)
                    for (int up = 0; up < heights.Length; up++)
                    {
                        float cost = turn / Step * Turned + far * Farther + up * Higher;
                        if (cost >= least) break;
                        var way = Vector3.Transform(ahead, Yaw.Turn(float.DegreesToRadians(side))) * distances[far];
                        way.Y = GameGlobeData.planeLevel + heights[up] - Middle.Y;
                        var eye = Middle + way;
                        if (IsFree(eye) && (cost += spoilt(eye)) < least && (cost += hidden(eye)) < least) (best, least) = (way, cost);
                    }
        (away, covered, since) = (best, 0, Time.RealNow);
        return float.IsFinite(least);
    }

    /// <summary>Neither in something, nor outside, nor where only others walk.</summary>
    private bool IsFree(Vector3 eye)
    {
        var floor = eye with { Y = GameGlobeData.planeLevel };
        if (!NavMesh.Nearest(floor, OffTheFloor, out _, NavMesh.Walkable) || NavMesh.IsForOthers(floor, OffTheFloor)) return false;
        Physics.OverlapSphere(eye, Free, touched, Layers.Mask(Layers.Scene, Layers.PropsLayer));
        return touched.Count == 0
            && (!Physics.Line(Middle, eye, out _, Layers.Walls) || Physics.Line(eye, Middle, out _, Layers.Walls)) // from within a counter one looks out
            && (!HasRoof(Middle) || HasRoof(eye + MathLib.Direction((eye - Middle) with { Y = 0 }) * Free)); // nor right at a window
    }

    private static readonly List<Collider> touched = [];

    public static bool HasRoof(Vector3 place)
    {
        const float Furniture = 3, Highest = 30; // units above the floor
        return Physics.Ray(place with { Y = GameGlobeData.planeLevel + Furniture }, Vector3.UnitY, Highest, out _, Layers.Mask(Layers.Scene));
    }

    /// <summary>By a wall or by heavy furniture.</summary>
    /// <param name="drawn">What hangs there without a body, if that matters.</param>
    public static bool IsHidden(Vector3 part, Vector3 eye, DrawnWalls? drawn = null)
    {
        float far = Vector3.Distance(eye, part) - Beside;
        return Physics.Line(eye, part, out _, Layers.Walls)
            || Physics.Line(eye, part, out var thing, Layers.Mask(Layers.PropsLayer)) && thing.Distance < far && !IsLight(thing.Collider)
            || drawn is not null && float.IsFinite(drawn.Ray(eye, part - eye, far));
    }

    /// <summary>Whatever is heavier has other things on it, which would float.</summary>
    public static bool IsLight(Collider thing) => thing.Body is { IsKinematic: false, Mass: < Heavy };

    /// <param name="whose">Nobody hides himself.</param>
    public static bool IsBehindSomebody(Vector3 part, Vector3 eye, Bipedal whose)
    {
        foreach (var other in Bipedal.Known)
            if (other != whose && other.Exists() && IsBehind(part, eye, other)) return true;
        return false;
    }

    /// <summary>From his soles to his crown somebody is as wide as his shoulders.</summary>
    public static bool IsBehind(Vector3 part, Vector3 eye, Bipedal other)
    {
        const float Wide = 0.6f, Touching = 0.4f; // units to each side; from the part, which is among them then
        var hips = other.GetRootPosition();
        var up = (other.controller?.head.OrNull()?.Object.Position ?? hips + 2 * Vector3.UnitY) - hips;
        Vector3 sight = part - eye, ahead = Vector3.Normalize(sight), across = Vector3.Cross(ahead, up);
        if (across.Length() < 0.1f) return false; // lies along it
        float aside = Vector3.Dot(hips - eye, Vector3.Normalize(across));
        if (MathF.Abs(aside) > Wide) return false;
        var above = Vector3.Cross(Vector3.Normalize(across), ahead); // where the line passes his spine, in shares of the way from hips to head
        float share = Vector3.Dot(eye - hips, above) / Vector3.Dot(up, above);
        float far = Vector3.Dot(hips + up * share - eye, ahead);
        return share is > -1.2f and < 1.3f && far > 0 && far < sight.Length() - Touching;
    }
}
