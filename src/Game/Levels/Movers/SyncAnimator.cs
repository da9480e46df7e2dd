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

    /// <summary>On its limbs: they are where one sees them, and shove whoever stands there.</summary>
    public RigidBody[] animatorRigidbodies = [];

    protected override void OnCreated()
    {
        animator ??= Get<Animator>()!;
        (animator.Enabled, animator.Speed, animator.RootMotion) = (false, 0, false);
    }

    protected override void OnFrame()
    {
        float now = ZUPUtils.GetRealTimeSinceStart();
        // a guest hasn't heard the host's clock yet; and on the way elsewhere all stands still
        if (now <= 0 || SceneLoader.Instance.Loading || GameGlobeData.isLoading) return;
        animator!.Enabled = true;
        animator.Play(movement, time: now * speed % 1);
    }

    protected override void OnStep()
    {
        foreach (var limb in animatorRigidbodies) limb.MoveTo(limb.Object.Position, limb.Object.Rotation);
    }
}
