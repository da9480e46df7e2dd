namespace LastOrders;

/// <summary>One heavy shot a pull; then its drum turns.</summary>
public sealed class RevolverController : GunController
{
    private const int Chambers = 6;
    private const float TurnSeconds = 0.14f;

    private int turned;

    protected override void startFire()
    {
        base.startFire();
        ShootRay();
        if (Object.Below("part.drum") is not { } drum) return;
        float from = turned++ * MathF.Tau / Chambers;
        Tween.Value(drum, from, from + MathF.Tau / Chambers, TurnSeconds, angle => drum.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, angle), delay: 0.15f);
    }
}
