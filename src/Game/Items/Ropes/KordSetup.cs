namespace LastOrders;

/// <summary>A prop that brings a solver of its own for its ropes: nobody else's rules hold for them, and it goes with them.</summary>
public sealed class KordSetup : Component
{
    public required SoftSolver kordSolver;
    public required SoftBody[] kordRope;

    protected override void OnStart()
    {
        kordSolver.Object.SetParent(null);
        foreach (var rope in kordRope) rope.Join(kordSolver);
    }

    protected override void OnDestroyed() => kordSolver.OrNull()?.Object.Destroy();
}

/// <summary>Moves to and fro along z, to try out what hangs on it.</summary>
public sealed class ropeTest : Component
{
    private const float Far = 5, Slow = 0.1f; // units from where it began, and in a step

    /// <summary>Units in a step, until it first turns.</summary>
    public float speed = 0.2f;

    private float middle;

    protected override void OnStart() => middle = Object.LocalPosition.Z;

    protected override void OnStep()
    {
        Object.LocalPosition += new Vector3(0, 0, speed);
        float away = Object.LocalPosition.Z - middle;
        if (MathF.Abs(away) > Far) speed = away < 0 ? Slow : -Slow;
    }
}
