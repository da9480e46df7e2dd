namespace LastOrders;

/// <summary>
/// Scenery that moves to one beat for everybody: how far its movement has got follows from the clock that all players share, so nobody
/// has to be told, and whoever comes late or stutters sees the same step.
/// </summary>
public sealed class SyncAnimator : Component
{
    public required string movement;

    /// <summary>Times a second that it is played.</summary>
    public float speed = 1;

    public Animator? animator;

    protected override void OnCreated()
    {
        animator ??= Get<Animator>()!;
        (animator.Enabled, animator.Speed, animator.RootMotion) = (false, 0, false);
    }

    protected override void OnFrame()
    {
        float now = ZUPUtils.GetRealTimeSinceStart();
        if (now <= 0) return; // a guest who hasn't heard the host's clock yet
        animator!.Enabled = true;
        animator.Play(movement, time: now * speed % 1);
    }
}
