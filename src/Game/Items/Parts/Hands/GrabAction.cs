namespace LastOrders;

/// <summary>Changes a thing when a hand takes it.</summary>
public abstract class GrabAction : Component
{
    public objectController? controller;

    /// <summary>It is in a hand.</summary>
    public bool onHand { get; private set; }

    protected override void OnCreated()
    {
        controller ??= Get<objectController>();
        if (controller is null) return;
        controller.OnGrab += OnGrabAction;
        controller.OnDrop += OnDropAction;
    }

    /// <summary>From now on nothing happens any more.</summary>
    public virtual void DetachAction()
    {
        if (controller is null) return;
        controller.OnGrab -= OnGrabAction;
        controller.OnDrop -= OnDropAction;
    }

    protected virtual void OnGrabAction() => onHand = true;
    protected virtual void OnDropAction() => onHand = false;
}

/// <summary>The price tag comes off: once, it looks different.</summary>
public sealed class ChangeMaterialOnGrab : GrabAction
{
    public Material? newMaterial;

    /// <summary>The name of the one that it replaces.</summary>
    public string material = "";

    protected override void OnGrabAction()
    {
        if (newMaterial is not null && Object.GetBelow<View>()?.OwnMaterial(material) is { } own)
            (own.Colour, own.Glow, own.Roughness, own.Metal) = (newMaterial.Colour, newMaterial.Glow, newMaterial.Roughness, newMaterial.Metal);
        DetachAction();
        Destroy();
    }
}

/// <summary>Comes off its hook: from the first grab on it is loose, and for a moment it passes what it hung between.</summary>
public sealed class ChangeRigidBodyOnGrab : GrabAction
{
    public bool isKinematic, isTrigger;

    /// <summary>Seconds.</summary>
    public float disableColliderForSeconds;

    protected override void OnGrabAction()
    {
        base.OnGrabAction();
        if (Get<RigidBody>() is { } body) body.IsKinematic = isKinematic;
        var colliders = Object.GetAllBelow<Collider>();
        foreach (var collider in colliders) (collider.IsTrigger, collider.Enabled) = (isTrigger, disableColliderForSeconds <= 0);
        if (disableColliderForSeconds > 0)
            After(disableColliderForSeconds, () => colliders.ForEach(static c => c.Enabled = true));
    }
}

/// <summary>What held it in its place, such as a joint, is gone once it has been taken.</summary>
public sealed class DestroyComponentOnGrab : GrabAction
{
    public List<Component> components = [];

    protected override void OnGrabAction()
    {
        foreach (var component in components) component.OrNull()?.Destroy();
        DetachAction();
        Destroy();
    }
}
