namespace LastOrders;

/// <summary>
/// A bat full of nails: any of them sticks, in a man and a wall at once, and a moment after the last
/// touch it comes off by itself. They are <c>marker.tip.1</c> and so on.
/// </summary>
public sealed class StickBat : Sword
{
    /// <summary>Seconds.</summary>
    public float stickTime = 1.2f;

    private SceneObject[] cusps = [];
    private Routine? releaseStickBatRoutineInstance;

    internal override bool ComesOffByItself => true;

    protected override void OnCreated()
    {
        base.OnCreated();
        cusps = [.. Object.Children.Where(static child => child.Name.StartsWith("marker.tip", StringComparison.Ordinal))];
    }

    protected override void OnStep() { } // thrown, it tumbles like any bat

    protected override void Stab()
    {
        if (!IsHeld) return;
        foreach (var nail in cusps)
        {
            cusp = nail;
            if (!StickToEnemy() && !StickToObject()) continue;
            ComeOffSoon();
            return;
        }
    }

    public override void StickFromNetwork(CWRigidBody? part, Vector3 at, Quaternion turn)
    {
        cusp = cusps.MinBy(nail => Vector3.DistanceSquared(nail.Position, at))!;
        base.StickFromNetwork(part, at, turn);
        if (Victim is not null) ComeOffSoon();
    }

    private void ComeOffSoon()
    {
        releaseStickBatRoutineInstance?.Stop();
        releaseStickBatRoutineInstance = After(stickTime, Release);
    }
}
