namespace LastOrders;

/// <summary>Ends the item after some time, or swallows those that the event brings.</summary>
public sealed class WaitToDestroyItemComponent : ItemComponent
{
    public float delayBeforeDestroying;

    /// <summary>The others instead of itself. What a hand holds stays.</summary>
    public bool destroyAnotherObject;

    public override void ActivateComponent(object? target)
    {
        SceneObject[] doomed = destroyAnotherObject ? [.. Objects(target).Select(static o => o.Root).Where(IsFood).Distinct()] : [Object.Root];
        GameManager.instance.OrNull()?.After(delayBeforeDestroying, () =>
        {
            if (!destroyAnotherObject) Raise(ActivationEventType.OnDestroy);
            foreach (var thing in doomed) Remove(thing);
        });
    }

    private bool IsFood(SceneObject thing) => thing != Object.Root && thing.GetBelow<IItem>() is { } item && !item.IsGrabbed();

    /// <summary>The host ends it for all; a guest only takes it out of sight.</summary>
    private static void Remove(SceneObject thing)
    {
        if (!thing.Exists()) return;
        if (GameGlobeData.IsGuest) thing.SetActive(false);
        else thing.Destroy();
    }
}
