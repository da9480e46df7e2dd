namespace LastOrders;

/// <summary>There is no room to stand between a bench and its table: whoever has sat there slides along to where it is open, and is on his feet then.</summary>
public sealed class Booth(EnemyBip whose)
{
    private const float Farthest = 6, Finer = 0.25f, Elbows = 2; // units; height above the floor where a table would stop him
    private const float Speed = 5.5f, Rises = 0.9f;              // units a second, units before the open floor
    private const float Beside = 0.8f;                           // units from his way: there somebody else sits

    private Action? then;

    /// <summary>He is still on the bench.</summary>
    private bool IsIn => whose is { SitsInABooth: true, isNetworked: false } && whose.animator is { } sitter
        && sitter.State.StartsWith("Sit", StringComparison.Ordinal) && NavMesh.RoomAt(sitter.Object.Position) < NavMesh.Person;

    /// <summary>Whoever sits between him and the open floor has to go first.</summary>
    public EnemyBip? Neighbour(GameManager night)
    {
        if (!IsIn || WayOut() is not { } free) return null;
        var here = whose.animator!.Object.Position;
        var (way, far) = (MathLib.Direction(free - here), Vector3.Distance(free, here));
        foreach (var other in night.currentSceneEnemies)
            if (other != whose && other.Exists() && other is { SitsInABooth: true, State: EnemyState.Hangingout, animator: { } his }
                && (his.Object.Position - here) with { Y = 0 } is var off && Vector3.Dot(off, way) is var ahead && ahead > 0 && ahead < far
                && (off - way * ahead).Length() < Beside) return other;
        return null;
    }

    /// <summary>Asked before he sets off.</summary>
    /// <param name="walk">What he does as soon as he is out.</param>
    /// <returns>False for whoever can walk from where he is.</returns>
    public bool SlideOut(Action walk)
    {
        if (then is null && (!IsIn || WayOut() is not { } free || !Begin(free))) return false;
        then = walk;
        return true;
    }

    private bool Begin(Vector3 free)
    {
        whose.Run(Slide(free));
        return true;
    }

    private Vector3? WayOut()
    {
        var sitter = whose.animator!.Object;
        var here = sitter.Position;
        for (float far = Finer; far <= Farthest; far += Finer)
            foreach (var way in (ReadOnlySpan<Vector3>)[sitter.Forward, sitter.Right, -sitter.Right])
            {
                var place = here + way * far;
                if (NavMesh.RoomAt(place) >= NavMesh.Person
                    && !Physics.Line(here + Vector3.UnitY * Elbows, place + Vector3.UnitY * Elbows, out _, Layers.Mask(Layers.Scene))) return place;
            }
        return null;
    }

    private IEnumerator<Wait> Slide(Vector3 free)
    {
        var walker = whose.animator!;
        whose.marionette!.SlipsThrough = true;
        bool sits = true;
        while (whose is { IsInControl: true, isDragging: false } && (free - walker.Object.Position) with { Y = 0 } is var left && left.Length() > 0.05f)
        {
            if (sits && left.Length() < Rises) walker.CrossFadeFixed("Walk", 0.3f);
            sits &= left.Length() >= Rises;
            walker.Object.Position += left.AtMost(Speed * Time.Delta);
            yield return Wait.Frame;
        }
        whose.marionette.SlipsThrough = false;
        var walk = then;
        then = null;
        if (whose is { IsInControl: true, isDragging: false }) walk?.Invoke();
    }
}
