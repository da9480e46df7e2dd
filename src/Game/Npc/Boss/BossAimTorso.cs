namespace LastOrders;

/// <summary>His chest sits on a swivel: it follows the player before his feet do. Once it is locked, one knows where the blow will go.</summary>
public sealed class BossAimTorso : Component
{
    public enum State { off, locked, on }

    private const float Farthest = 0.8f;     // radians: his belly has to stay in front
    private const float Sounds = 0.3f;       // radians a second that one can hear
    private const float Quickness = 4, Settles = 2;

    public required AIBip bipedal;
    public required SwivelIK swivel;
    public required AudioSource servo;

    private bool isJammed;

    public State state { get; private set; }

    public void SetAimingEnabled(State wanted) => state = isJammed ? State.off : wanted;

    /// <summary>Too many blows: from now on he has to turn all of himself.</summary>
    public void Jam() => (isJammed, state) = (true, State.off);

    protected override void OnFrame()
    {
        float before = swivel.Angle;
        if (state == State.off) swivel.Angle = float.Lerp(before, 0, MathF.Min(1, Settles * Time.Delta));
        else if (state == State.on && bipedal.targetPlayer.OrNull() is { } player)
            swivel.Angle = float.Lerp(before, Math.Clamp(bipedal.Walk.Off(player.getPlayerHeadPosition()), -Farthest, Farthest), MathF.Min(1, Quickness * Time.Delta));

        bool isMoving = MathF.Abs(swivel.Angle - before) > Sounds * Time.Delta;
        if (isMoving == servo.IsPlaying) return;
        if (isMoving) servo.Play();
        else servo.Stop();
    }
}
