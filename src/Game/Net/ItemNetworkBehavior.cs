namespace LastOrders;

/// <summary>Something came into one of an item's areas, or left it, as the peer saw it whose area it is.</summary>
/// <param name="Id">The noticing component's place in the item's list.</param>
/// <param name="Target">Null where this peer doesn't have it.</param>
public sealed record ItemOverlap(int Id, SceneObject? Target, bool Enter,
    Vector3 TargetPosition, Quaternion TargetRotation, Vector3 ItemPosition, Quaternion ItemRotation);

/// <summary>An item's mouth and ears in a networked game. Alone it says nothing.</summary>
public sealed class ItemNetworkBehavior : Component
{
    public BaseItem? baseItem;

    /// <summary>Network poses don't move it: worn things, and what was put into a socket.</summary>
    public bool ignoreNetworkPosition;

    /// <summary>Another peer has told.</summary>
    public Action<ItemOverlap>? onOverlapFromNetwork;

    /// <summary>A component was switched on here; the count tells the others whether they know it already.</summary>
    /// <param name="id">Its place in the item's list.</param>
    public void CallComponentActivateEvent(int id, int activationNumber) { }

    /// <inheritdoc cref="CallComponentActivateEvent"/>
    public void CallComponentDeactivateEvent(int id, int activationNumber) { }

    public void SendItemTriggerOverlap(ItemOverlap overlap) { }

    /// <summary>A hand has touched it: from now on it is worth telling about.</summary>
    public void EnableOnNetwork() { }

    public void SetIgnoreMultiplayerIdle(bool value) { }
}
