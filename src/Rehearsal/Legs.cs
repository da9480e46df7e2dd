namespace LastOrders.Rehearsals;

/// <summary>Of somebody who plays: they follow the way that a patron would take, and step aside when they get nowhere.</summary>
internal sealed class Legs(Controls controls)
{
    private Vector3 lastPlace;
    private float stuckSince, sidestepUntil, nextLook;
    private bool toTheLeft;
    private NavAgent? scout;

    public void WalkTo(SceneObject eye, Vector3 goal, bool look)
    {
        var corner = NextCorner(eye.Position, goal);
        var (aside, up) = Gaze.To(corner with { Y = eye.Position.Y });
        if (look) controls.Turn(Math.Clamp(aside * 0.2f, -0.07f, 0.07f), up * 0.1f);
        Step(eye, corner, null);
    }

    /// <summary>Walks there, whatever he looks at.</summary>
    /// <param name="sidesteps">To the left or to the right when something is in the way; unset, by turns.</param>
    public void Step(SceneObject eye, Vector3 corner, bool? sidesteps)
    {
        float aside = MathF.IEEERemainder(Yaw.Of((corner - eye.Position) with { Y = 0 }) - Yaw.Of(eye.Forward), MathF.Tau);
        if (Vector3.Distance(eye.Position, lastPlace) > 0.5f) (lastPlace, stuckSince) = (eye.Position, Time.Now);
        if (Time.Now - stuckSince > 1.5f) (sidestepUntil, stuckSince, toTheLeft) = (Time.Now + 0.8f, Time.Now, !toTheLeft);
        bool isStuck = Time.Now < sidestepUntil, left = sidesteps ?? toTheLeft;
        controls.Hold(DeskAction.Forward, MathF.Abs(aside) < 1.2f);
        controls.Hold(DeskAction.Back, MathF.Abs(aside) > 2);
        controls.Hold(DeskAction.Right, aside is > 0.35f and < 2.8f || (isStuck && !left));
        controls.Hold(DeskAction.Left, aside is < -0.35f and > -2.8f || (isStuck && left));
    }

    public void Halt()
    {
        foreach (var way in (ReadOnlySpan<DeskAction>)[DeskAction.Forward, DeskAction.Left, DeskAction.Right, DeskAction.Back]) controls.Hold(way, false);
    }

    /// <summary>Where the way to a place turns next.</summary>
    public Vector3 NextCorner(Vector3 eye, Vector3 place)
    {
        var (feet, goal) = (eye with { Y = 0 }, place with { Y = 0 });
        if (!NavMesh.IsReady) return goal;
        if (!scout.Exists()) scout = Scenes.Add(new SceneObject("scout", new NavAgent { IsStopped = true })).Get<NavAgent>()!;
        if (Time.Now >= nextLook)
        {
            nextLook = Time.Now + 0.4f;
            scout.Warp(feet);
            scout.Destination = goal;
        }
        foreach (var corner in scout.Corners)
            if (Vector3.Distance(corner with { Y = 0 }, feet) > 0.7f) return corner;
        return goal;
    }
}
