namespace LastOrders;

/// <summary>Shows something while it is on, and may hang it somewhere else as long. Either way can wait.</summary>
public sealed class ObjectActivatorComponent : BaseToggleComponent
{
    [Flags] public enum ActivatorType { None = 0, OnActived = 1, OnDeactivated = 2 }

    /// <summary>These wait: first until the item counts as switched, and then as long again until it is seen.</summary>
    public ActivatorType delayed;
    public float delaySecondsOnActived = 1, delaySecondsOnDeactivated = 1;

    public SceneObject? objectToActivate;

    /// <summary>While it is shown, this one hangs below the other; or, without another, on its own.</summary>
    public SceneObject? transformToChange, newTransformParent;

    /// <summary>Then it still follows what it hung on, but doesn't turn with it.</summary>
    public bool followsOldParent;

    private Routine? switching, changing;
    private SceneObject? _startParent;
    private bool hasBegun; // as it is at first, it is at once

    protected override void OnCreated()
    {
        _startParent = transformToChange?.Parent;
        base.OnCreated();
        hasBegun = true;
    }

    public override void ActivateComponent(bool fromNetwork) => Switch(ActivatorType.OnActived, () => base.ActivateComponent(fromNetwork));
    public override void DeactivateComponent(bool fromNetwork) => Switch(ActivatorType.OnDeactivated, () => base.DeactivateComponent(fromNetwork));

    protected override void OnTargetSetActivate(bool val) =>
        Later(ref changing, val ? ActivatorType.OnActived : ActivatorType.OnDeactivated, () => Change(val));

    protected override void OnFrame()
    {
        if (followsOldParent && transformToChange.Exists() && _startParent.Exists() && transformToChange.Parent != _startParent)
            transformToChange.Position = _startParent.Position;
    }

    /// <summary>A part that it has moved to another parent is destroyed with it.</summary>
    protected override void OnDestroyed()
    {
        if (transformToChange.Exists() && transformToChange.Parent != _startParent) transformToChange.Destroy();
    }

    private void Switch(ActivatorType way, Action now) => Later(ref switching, way, now);

    private void Later(ref Routine? pending, ActivatorType way, Action then)
    {
        pending?.Stop();
        if (!hasBegun || !delayed.HasFlag(way) || baseItem is not { Object.IsActive: true } item) then();
        else pending = item.After(way == ActivatorType.OnActived ? delaySecondsOnActived : delaySecondsOnDeactivated, then);
    }

    private void Change(bool shown)
    {
        if (transformToChange.Exists()) transformToChange.SetParent(shown ? newTransformParent : _startParent);
        objectToActivate.OrNull()?.SetActive(shown);
    }
}

/// <summary>Shows or hides something when it is switched on, and turns that round when it is switched off.</summary>
public sealed class SimpleObjectActivatorComponent : ItemComponent
{
    public SceneObject? target;
    public bool setActive = true;

    public override void ActivateComponent(bool fromNetwork)
    {
        target.OrNull()?.SetActive(setActive);
        base.ActivateComponent(fromNetwork);
    }

    public override void DeactivateComponent(bool fromNetwork)
    {
        target.OrNull()?.SetActive(!setActive);
        base.DeactivateComponent(fromNetwork);
    }
}

/// <summary>Gives out another item each time, right into the hand that asks for it.</summary>
public sealed class SpawnItemComponent : ItemComponent, ISupply
{
    public ObjectSpawner? objectSpawner;
    public bool grabOnSpawn = true;

    /// <summary>Seconds after the hand let go of this in which it still counts as asking.</summary>
    public float grabOnSpawnTimeLimit = 0.1f;

    /// <summary>It works, too, when another peer has asked for it.</summary>
    public bool sendNetworkEvents = true;

    /// <summary>Whoever has one of them in his other hand lifts this itself; and what he reads about that, once: a text and its English.</summary>
    public (string ID, string English)? oneEach;

    /// <summary>So many it has to give; 0 is without end. What one sees of them goes with them, the last part first.</summary>
    public int stock;
    public SceneObject[] stockParts = [];

    private const float ComesOut = 1, Reads = 5; // seconds

    private float droppedAt = float.NegativeInfinity;
    private int given;

    /// <inheritdoc/>
    public float Left
    {
        get => stock == 0 ? 1 : 1 - (float)given / stock;
        set
        {
            given = stock - (int)MathF.Round(stock * value);
            for (int i = 0; i < stockParts.Length; i++) stockParts[i].SetActive(i < stockParts.Length * Left);
        }
    }

    public override void ActivateComponent(bool fromNetwork)
    {
        base.ActivateComponent(fromNetwork);
        if (fromNetwork && !sendNetworkEvents || oneEach is not null && HasOne || Left <= 0) return;
        if (stock > 0) Left -= 1f / stock;
        if (objectSpawner.OrNull() is { } spawner && spawner.TrySpawnObject() && grabOnSpawn)
            GameManager.instance.OrNull()?.Run(HandOver(spawner.GetSpawnedObject()!));
    }

    private bool HasOne => baseItem?.grabbableEntity?.GetLastEntityGrabber()?.otherHandEntityGrabber?.GetCurrentGrabbableEntity() is { } has
        && objectSpawner.OrNull()?.spawnPrefabs.Any(one => one.Prefab.Name == has.Object.Name) == true;

    public override void DeactivateComponent(bool fromNetwork)
    {
        if (fromNetwork && !sendNetworkEvents) return;
        droppedAt = Time.Now;
        base.DeactivateComponent(fromNetwork);
    }

    /// <summary>A frame later: then it has begun, and this leaves the hand. It stays where it is, and what it gives comes out of it freely.</summary>
    private IEnumerator<Wait> HandOver(SceneObject thing)
    {
        var hand = baseItem?.grabbableEntity?.GetLastEntityGrabber();
        var (place, turn) = (Object.Position, Object.Rotation);
        yield return Wait.Frame;
        bool isAsked = baseItem?.IsGrabbed() == true || Time.Now - droppedAt <= grabOnSpawnTimeLimit;
        if (!hand.Exists() || !hand.IsHandClosed || !isAsked || thing.GetBelow<GrabbableEntity>() is not { } grip) yield break;
        var (walls, given) = (Object.GetAllBelow<Collider>(), thing.GetAllBelow<Collider>());
        ZUPUtils.IgnoreCollisionBetweenColliderArray(walls, given, true);
        hand.TryEndGrab();
        hand.StartGrab(grip);
        Object.SetPose(place, turn);
        if (Get<RigidBody>() is { } body) (body.Velocity, body.AngularVelocity) = (default, default);
        yield return Wait.Seconds(ComesOut);
        if (oneEach is var (id, english) && hand.Exists() && hand.playerBip == PlayerBip.Local) UseHint.Current?.TellOnce(id, english, Reads);
        ZUPUtils.IgnoreCollisionBetweenColliderArray(walls.Where(Existence.Exists), given.Where(Existence.Exists), false);
    }
}

/// <summary>Takes parts of the item away for good.</summary>
public sealed class DestroyObjectComponent : ItemComponent
{
    public List<SceneObject> targetsToDestroy = [];

    public override void ActivateComponent(bool fromNetwork)
    {
        base.ActivateComponent(fromNetwork);
        foreach (var target in targetsToDestroy) target.Destroy();
    }
}

/// <summary>Ends the item after some time, or swallows those that the event brings.</summary>
public sealed class WaitToDestroyItemComponent : ItemComponent
{
    public float delayBeforeDestroying;

    /// <summary>The others instead of itself. What a hand holds stays.</summary>
    public bool destroyAnotherObject;

    /// <summary>All that it belongs to, or the object alone; and never what shares the item's root.</summary>
    public bool destroyRoots = true, ignoreSameRoot;

    /// <summary>Otherwise the item's end is only told.</summary>
    public bool shouldDestroyObject = true;

    public override void ActivateComponent(object? target)
    {
        SceneObject[] doomed = destroyAnotherObject ? [.. Objects(target).Where(IsFood).Select(Whole).Distinct()] : ignoreSameRoot ? [] : [Whole(Object)];
        GameManager.instance.OrNull()?.After(delayBeforeDestroying, () =>
        {
            if (!destroyAnotherObject) baseItem.OrNull()?.DeleteItem();
            if (!shouldDestroyObject) return;
            foreach (var thing in doomed) Remove(thing);
        });
    }

    private SceneObject Whole(SceneObject part) => destroyRoots ? part.Root : part.GetAbove<IItem>()?.Object ?? part;

    private bool IsFood(SceneObject thing) =>
        thing.GetAbove<IItem>() is { } item && item != baseItem && !item.IsGrabbed() && !(ignoreSameRoot && thing.Root == Object.Root);

    /// <summary>What friends have, too, ends with the host's: on a guest's screen alone it may have gone in there.</summary>
    private static void Remove(SceneObject thing)
    {
        if (thing.Exists() && thing.Get<ConduitEntity>() is not { IsAttached: true, IsOwner: false }) thing.Destroy();
    }
}

/// <summary>Lasts some seconds.</summary>
public sealed class SimpleTimedObjectRemoverLogic : Component
{
    public float secondsToWaitUntilDestruction = 1;

    protected override void OnStart() => Object.Destroy(after: secondsToWaitUntilDestruction);
}

/// <summary>Lasts some seconds from when somebody has let go of it last: shots, spines, whatever there would soon be too many of.</summary>
public sealed class ObjectLimiterDestroyer : Component
{
    public float timeToDestroy = 10;

    private Routine? ending;

    protected override void OnCreated()
    {
        if (Get<GrabbableEntity>() is not { } grip) return;
        grip.OnApplyGrab += () => Enabled = false;
        grip.OnReleaseEntity += () => Enabled = true;
    }

    protected override void OnEnabled() => ending = After(timeToDestroy, () => Object.Destroy());
    protected override void OnDisabled() => ending?.Stop();
}
