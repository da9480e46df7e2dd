namespace LastOrders;

/// <summary>What stands or hangs between him and his eyes, or takes up his picture.</summary>
public sealed partial class KnockOutView
{
    /// <summary>What would hide him from himself all the same. Curtains and cords, too: somebody has pulled them along, or he lies among them.</summary>
    public static IEnumerable<View> Veils => Elbows > 0 && GameManager.instance!.KnockOut.ownFall is { } fall
        ? fall.curtains.Where(fall.Hides).Concat(fall.ViewsLeftOut) : [];

    private bool Hides(View curtain)
    {
        const float Room = 0.8f, Step = 0.3f; // units round the eyes, and on the way to him
        if (!curtain.Exists()) return false;
        var (eye, way) = (Eye, middle - Eye);
        if (Vector3.Distance(Vector3.Clamp(eye, curtain.Bounds.Min, curtain.Bounds.Max), eye) < Room) return true;
        float far = way.Length();
        for (float along = 0; along < far; along += Step)
            if (curtain.Bounds.Contains(eye + way * (along / far))) return true;
        return false;
    }

    /// <summary>Or a cord: a string of flags across the room hides nobody.</summary>
    private static bool IsCurtain(Vector3 size) => size.Y > 2.5f && size.Y > Math.Max(size.X, size.Z);

    /// <summary>How many things and people are before him, or <see cref="Walled"/>.</summary>
    /// <param name="all">Also those that the picture can be without.</param>
    private int Hidden(Vector3 eye, Vector3 body, bool all = true)
    {
        if (IsWalled(eye, body)) return Walled;
        var floor = body with { Y = GameGlobeData.planeLevel };
        Vector3 way = (eye - floor) with { Y = 0 }, ahead = MathLib.Direction(way), across = new(ahead.Z, 0, -ahead.X);
        int count = Physics.SphereCast(eye, Free, body - eye, Large, out var large, Layers.Mask(Layers.Scene, Layers.PropsLayer)) && Counts(large.Collider)
            ? 2 : 0; // it would fill the picture
        if (body.Y > GameGlobeData.planeLevel + Stands && IsBefore(floor + Vector3.UnitY)) count++; // his legs
        foreach (var aside in (ReadOnlySpan<Vector3>)[default, across, -across])
            if (IsBefore(body + Vector3.UnitY * 0.2f + aside)) count += aside == default ? 2 : 1;
        foreach (var other in Bipedal.Known)
            if (other != fallen && other.Exists() && (all || !CanBeLeftOut(other))
                && StandsBetween(other.GetRootPosition(), other is EnemyBip or PlayerBip ? Shoulders : Large))
                count += StandsBetween(other.GetRootPosition(), 0) ? 2 : 1; // all of him, or a side
        foreach (var bull in bulls)
            if (bull.Exists() && StandsBetween(bull.Object.Position, MechanicalBull.Reach)) count += 3;
        return count;

        bool Counts(Collider thing) => all || !CanBeLeftOut(thing);

        bool IsBefore(Vector3 part) => Physics.Line(eye, part, out _, Layers.Walls)
            || Physics.Line(eye, part, out var thing, Layers.Mask(Layers.PropsLayer)) && thing.Distance < Vector3.Distance(eye, part) - Beside
                && Counts(thing.Collider)
            || float.IsFinite(drawn.Ray(eye, part - eye, Vector3.Distance(eye, part) - Beside));

        bool StandsBetween(Vector3 other, float room)
        {
            float far = way.Length();
            var place = (other - floor) with { Y = 0 };
            float along = Vector3.Dot(place, ahead);
            return along > Shoulders && along < far + room && MathF.Abs(Vector3.Dot(place, across)) < room + Math.Max(0, 1 - along / far);
        }
    }

    /// <summary>What it costs that something else is large in the picture.</summary>
    private float Spoilt(Vector3 eye, Vector3 body) =>
        MathF.Pow(Covered(eye, body), 2) * Framed + Filled * Math.Clamp((Hangs - FirstThatHangs(eye, body)) / (Hangs - Nearest), 0, 1);

    /// <summary>Units to what comes into the picture from above or from a side, now or when the view has risen for the board.</summary>
    private float FirstThatHangs(Vector3 eye, Vector3 body)
    {
        const float Aside = 1.15f, Lowest = -0.3f, Highest = 0.8f; // slopes
        Vector3 ahead = Vector3.Normalize(body - eye), right = MathLib.Direction(new(ahead.Z, 0, -ahead.X)), above = Vector3.Cross(ahead, right);
        return Hangs * drawn.Before(eye, (ahead + above * ((Highest + Lowest) / 2)) * Hangs, right * (Aside * Hangs),
            above * ((Highest - Lowest) / 2 * Hangs));
    }

    /// <summary>How many fifteenths of the picture are taken by what stands before the eyes: a cabinet, a counter, the back of a bench.</summary>
    private int Covered(Vector3 eye, Vector3 body)
    {
        Vector3 ahead = Vector3.Normalize(body - eye), right = MathLib.Direction(new(ahead.Z, 0, -ahead.X)), above = Vector3.Cross(ahead, right);
        int count = 0;
        foreach (float up in (ReadOnlySpan<float>)[-0.3f, 0.2f, 0.7f])
            foreach (float aside in (ReadOnlySpan<float>)[-1.1f, -0.55f, 0, 0.55f, 1.1f])
            {
                var way = ahead + right * aside + above * up;
                if (Physics.Ray(eye, way, Frame, out var thing, Layers.Mask(Layers.Scene, Layers.PropsLayer))
                    && thing.Point.Y > GameGlobeData.planeLevel + 0.5f || IsBehindWhatIsDrawn(eye, way)) count++;
            }
        return count;
    }

    private bool IsBehindWhatIsDrawn(Vector3 eye, Vector3 way)
    {
        float far = drawn.Ray(eye, way, Frame);
        return far < Frame && (eye + Vector3.Normalize(way) * far).Y > GameGlobeData.planeLevel + 0.5f;
    }

    private static readonly List<Collider> touched = [];

    private bool IsWalled(Vector3 eye, Vector3 body)
    {
        Physics.OverlapSphere(eye, Free, touched, Layers.Mask(Layers.Scene, Layers.PropsLayer)); // rays don't see what is below, nor what they begin in
        if (touched.Count > 0 || NavMesh.IsForOthers(eye with { Y = GameGlobeData.planeLevel }, OffTheFloor)) return true; // a curtain is no wall
        Vector3 ahead = MathLib.Direction((eye - body) with { Y = 0 }), across = new(ahead.Z, 0, -ahead.X);
        foreach (var near in (ReadOnlySpan<Vector3>)[ahead, across, -across, Vector3.UnitY])
            if (Physics.Ray(eye, near, Free, out _, Layers.Walls)) return true;
        if (isIndoors && !HasRoof(eye + ahead * Free)) return true; // not through a window, nor from the door
        return IsInside(eye, body + Vector3.UnitY);
    }

    private static bool HasRoof(Vector3 place)
    {
        const float Furniture = 3, Highest = 30; // units above the floor
        return Physics.Ray(place with { Y = GameGlobeData.planeLevel + Furniture }, Vector3.UnitY, Highest, out _, Layers.Mask(Layers.Scene));
    }

    /// <summary>In a counter or a cupboard: from there one looks out, but not in.</summary>
    private static bool IsInside(Vector3 eye, Vector3 from) =>
        Physics.Line(from, eye, out _, Layers.Walls) && !Physics.Line(eye, from, out _, Layers.Walls);
}
