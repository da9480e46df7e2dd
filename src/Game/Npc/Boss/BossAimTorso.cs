namespace LastOrders;

/// <summary>His chest sits on a swivel: it follows the player before his feet do. Once it is locked, one knows where the blow will go.</summary>
public sealed class BossAimTorso : Component
{
    private const float Farthest = 0.8f;     // radians: his belly has to stay in front
    private const float Sounds = 0.3f;       // radians a second that one can hear
    private const float Quickness = 4, Settles = 2;

    public required AIBip bipedal;
    public required SwivelIK swivel;
    public required AudioSource servo;

    private const float Width = 0.5f, Neck = 4;    // units: half of what he takes aim with, and how high

    private bool isJammed;

    /// <summary>His chest points at the player, and nothing solid is between them.</summary>
    public bool playerInSights
    {
        get
        {
            if (isJammed || state != AimState.on || bipedal.targetPlayer.OrNull() is not { } player) return false;
            var walker = bipedal.animator!.Object;
            Vector3 from = walker.Position + Vector3.UnitY * Neck, way = Vector3.Transform(walker.Forward, Yaw.Turn(swivel.Angle)),
                to = (player.getPlayerHeadPosition() - from) with { Y = 0 };
            float ahead = Vector3.Dot(to, way);
            return ahead > 0 && (to - way * ahead).Length() < 2 * Width && !Physics.SphereCast(from, Width, way, ahead, out _, Layers.Mask(Layers.Scene));
        }
    }

    public AimState state { get; private set; }

    public void SetAimingEnabled(AimState wanted) => state = isJammed ? AimState.off : wanted;

    /// <summary>Too many blows: from now on he has to turn all of himself.</summary>
    public void Jam() => (isJammed, state) = (true, AimState.off);

    protected override void OnFrame()
    {
        if (bipedal.Pace == 0)
        {
            servo.Stop();
            return;
        }
        float before = swivel.Angle;
        if (state == AimState.off) swivel.Angle = float.Lerp(before, 0, MathF.Min(1, Settles * Time.Delta));
        else if (state == AimState.on && bipedal.targetPlayer.OrNull() is { } player)
            swivel.Angle =
                float.Lerp(before, Math.Clamp(bipedal.Walk.Off(player.getPlayerHeadPosition()), -Farthest, Farthest), MathF.Min(1, Quickness * Time.Delta));

        bool isMoving = MathF.Abs(swivel.Angle - before) > Sounds * Time.Delta;
        if (isMoving == servo.IsPlaying) return;
        if (isMoving) servo.Play();
        else servo.Stop();
    }
}
