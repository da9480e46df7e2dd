namespace LastOrders;

/// <summary>
/// One certain thing goes through a door, and the player with it. In company the host's counts. Nothing that people hand about before that door
/// is such a thing.
/// </summary>
[Heeds(Layers.PropsLayer)]
public sealed class ChangeSceneTrigger : Component
{
    /// <summary>As long as it is open.</summary>
    public required BarLoader ChangeToScene;

    public required SceneObject WhenTriggeredBy;

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.Root != WhenTriggeredBy || ChangeToScene.isLocked || GameGlobeData.isLoading || Conduit.IsGuest) return;
        ChangeToScene.LoadBar(PlayerBip.Local);
    }
}
