namespace LastOrders;

/// <summary>Gives out another item each time, right into the hand that asks for it.</summary>
public sealed class SpawnItemComponent : ItemComponent
{
    public ObjectSpawner? objectSpawner;
    public bool grabOnSpawn = true;

    /// <summary>Seconds after the hand let go of this in which it still counts as asking.</summary>
    public float grabOnSpawnTimeLimit = 0.1f;

    /// <summary>Also when another peer has asked.</summary>
    public bool sendNetworkEvents = true;

    private float droppedAt = float.PositiveInfinity;

    public override void ActivateComponent(bool fromNetwork)
    {
        base.ActivateComponent(fromNetwork);
        if (fromNetwork && !sendNetworkEvents) return;
        if (objectSpawner.OrNull() is { } spawner && spawner.TrySpawnObject() && grabOnSpawn)
            GameManager.instance.OrNull()?.Run(HandOver(spawner.GetSpawnedObject()!));
    }

    public override void DeactivateComponent(bool fromNetwork)
    {
        if (fromNetwork && !sendNetworkEvents) return;
        droppedAt = Time.Now;
        base.DeactivateComponent(fromNetwork);
    }

    /// <summary>A frame later: then it has begun, and this has left the hand.</summary>
    private IEnumerator<Wait> HandOver(SceneObject thing)
    {
        var hand = baseItem?.grabbableEntity?.GetLastEntityGrabber();
        yield return Wait.Frame;
        if (!hand.Exists() || !hand.IsHandClosed || Time.Now - droppedAt > grabOnSpawnTimeLimit || thing.GetBelow<GrabbableEntity>() is not { } grip) yield break;
        hand.TryEndGrab();
        hand.StartGrab(grip);
    }
}
