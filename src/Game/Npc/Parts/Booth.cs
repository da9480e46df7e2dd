namespace LastOrders;

/// <summary>There is no room to stand between a bench and its table: whoever has sat there slides along to where it is open, and is on his feet then.</summary>
public sealed class Booth(EnemyBip whose)
{
    private Routine? slide;

    private Vector3 Here => whose.animator!.Object.Position;

    /// <summary>Whoever sits between him and the open floor has to go first.</summary>
    public EnemyBip? Neighbour(GameManager night)
    {
        const float Beside = 0.8f; // units from his way
        if (WayOut() is not { } free) return null;
        var (way, far) = (MathLib.Direction(free - Here), Vector3.Distance(free, Here));
        foreach (var other in night.currentSceneEnemies)
            if (other != whose && other.Exists() && other is { SitsInABooth: true, State: EnemyState.Hangingout, animator: { } his }
                && (his.Object.Position - Here) with { Y = 0 } is var off && Vector3.Dot(off, way) is var ahead && ahead > 0 && ahead < far
                && (off - way * ahead).Length() < Beside) return other;
        return null;
    }

    /// <summary>Asked before he sets off.</summary>
    /// <param name="gait">The movement in which he will.</param>
    /// <param name="walk">What he does as soon as he is out, if nobody has sent him elsewhere or floored him meanwhile.</param>
    /// <returns>False for whoever can walk from where he is.</returns>
    public bool SlideOut(string gait, Action walk)
    {
        slide?.Stop();
        if (WayOut() is not { } free) return false;
        slide = whose.Run(Slide(free, gait, walk));
        return true;
    }

    /// <summary>Null when he isn't in it. There he may sit, or reel about after a blow.</summary>
    private Vector3? WayOut()
    {
        const float Elbows = 2; // units above the floor: a table would stop him there
        return whose is { SitsInABooth: true, isNetworked: false } && !NavMesh.LeadsOut(Here) ? WayOut(Here, Here.Y + Elbows) : null;
    }

    /// <summary>The nearest open floor with nothing before it.</summary>
    /// <param name="height">At which he passes what stands about.</param>
    public static Vector3? WayOut(Vector3 here, float height)
    {
        const int Ways = 12;
        const float Farthest = 6, Finer = 0.25f, Broad = 0.85f; // units; with less room whoever stands there pushes him back in
        for (float far = Finer; far <= Farthest; far += Finer)
            for (int i = 0; i < Ways; i++)
            {
                var place = here + Vector3.Transform(Vector3.UnitZ, Yaw.Turn(i * MathF.Tau / Ways)) * far;
                if (NavMesh.RoomAt(place) >= Broad && NavMesh.LeadsOut(place)
                    && !Physics.Line(here with { Y = height }, place with { Y = height }, out _, Layers.Walls)) return place;
            }
        return null;
    }

    private IEnumerator<Wait> Slide(Vector3 free, string gait, Action walk)
    {
        const float Speed = 5.5f, Rises = 0.9f; // units a second, units before the open floor
        var (walker, legs) = (whose.animator!, whose.agent!);
        whose.marionette!.SlipsThrough = legs.Fixed = true; // else whoever stands before the bench pushes him back in
        bool sits = true;
        try
        {
            while (whose is { IsInControl: true, isDragging: false } && (free - Here) with { Y = 0 } is var left && left.Length() > 0.05f)
            {
                if (sits && !(sits = walker.State.StartsWith("Sit", StringComparison.Ordinal) && left.Length() >= Rises)) walker.CrossFadeFixed(gait, 0.3f);
                walker.Object.Position += left.AtMost(Speed * Time.Delta);
                yield return Wait.Frame;
            }
        }
        finally { whose.marionette.SlipsThrough = legs.Fixed = false; } // also when he is sent elsewhere on his way
        if (whose is { IsInControl: true, isDragging: false }) walk();
    }
}
