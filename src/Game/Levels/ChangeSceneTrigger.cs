namespace LastOrders;

/// <summary>
/// One certain thing is put through a door, and the player goes with it. In company the host's counts. What somebody still holds, or what flies
/// from hand to hand before that door, takes nobody along.
/// </summary>
[Heeds(Layers.PropsLayer)]
public sealed class ChangeSceneTrigger : Component
{
    private const float Lies = 1; // second

    /// <summary>As long as it is open.</summary>
    public required BarLoader ChangeToScene;

    public required SceneObject WhenTriggeredBy;

    private bool isIn;
    private float since;

    protected override void OnTriggerEnter(Collider other) => isIn |= other.Object.Root == WhenTriggeredBy;

    protected override void OnTriggerExit(Collider other) => isIn &= other.Object.Root != WhenTriggeredBy;

    protected override void OnStep()
    {
        bool lies = isIn && WhenTriggeredBy.Exists() && WhenTriggeredBy.Get<GrabbableEntity>() is not { IsGrabbed: true };
        since = lies ? since + World.StepSeconds : 0;
        if (since < Lies || ChangeToScene.isLocked || GameGlobeData.isLoading || Conduit.IsGuest) return;
        since = 0;
        ChangeToScene.LoadBar(PlayerBip.Local);
    }
}
