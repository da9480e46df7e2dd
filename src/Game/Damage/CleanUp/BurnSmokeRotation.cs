namespace LastOrders;

/// <summary>Smoke rises the same way however its source lies.</summary>
public sealed class BurnSmokeRotation : Component
{
    /// <summary>The axis of a half turn.</summary>
    public float quatX, quatY, quatZ;

    protected override void OnFrame() => Object.LocalRotation = new Quaternion(quatX, quatY, quatZ, 0);
}
