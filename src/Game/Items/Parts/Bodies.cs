using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders;

/// <summary>The item hurts people only while this is on: a blade that is drawn, a motor that runs.</summary>
public sealed class ColliderControlComponent : ItemComponent
{
    public DamageDealer? damageDealer;
    public bool enableInteractionWithEnemies = true;

    /// <summary>Otherwise it always hurts.</summary>
    public bool controlDamageDealer = true;

    /// <summary>Each hit on a patron costs it one of its health.</summary>
    public bool damageSelfOnHitEnemy;

    /// <summary>Capsules that are longer, thicker, or elsewhere, while it is on: what has jumped out of a box strikes, too.</summary>
    public (CapsuleCollider Capsule, float Radius, float Height, Vector3 Center)[] capsulesOnActivated = [];

    private (float Radius, float Height, Vector3 Center)[] capsulesBefore = [];

    protected override void OnCreated()
    {
        capsulesBefore = [.. capsulesOnActivated.Select(static c => (c.Capsule.Radius, c.Capsule.Height, c.Capsule.Center))];
        damageDealer ??= Object.GetAbove<DamageDealer>();
        base.OnCreated();
        if (damageDealer is null) return;
        damageDealer.onDamageResult += Dealt;
        if (controlDamageDealer) damageDealer.canDealDamage = isActivated;
    }

    public override void ActivateComponent(bool fromNetwork)
    {
        foreach (var (capsule, radius, height, center) in capsulesOnActivated) (capsule.Radius, capsule.Height, capsule.Center) = (radius, height, center);
        base.ActivateComponent(fromNetwork);
        if (baseItem is not null) baseItem.EnableInteractionWithEnemies = enableInteractionWithEnemies;
    }

    public override void DeactivateComponent(bool fromNetwork)
    {
        foreach (var ((capsule, _, _, _), before) in capsulesOnActivated.Zip(capsulesBefore)) (capsule.Radius, capsule.Height, capsule.Center) = before;
        base.DeactivateComponent(fromNetwork);
    }

    protected override void OnEnabled() => SetDealing(true);
    protected override void OnDisabled() => SetDealing(false);

    private void SetDealing(bool value)
    {
        if (controlDamageDealer && damageDealer.Exists()) damageDealer.canDealDamage = value;
    }

    private void Dealt(Damage.DamageResult result, Damage damage)
    {
        if (result != Damage.DamageResult.Success) return;
        Raise(OnCauseDamage);
        if (!damageSelfOnHitEnemy || damage.receiverSourceType != Damage.SourceType.Enemy || baseItem.OrNull() is not { } item) return;
        item.ReceiveDamage(1, Damage.SourceType.Everything);
        AnalyticsManager.Instance.OrNull()?.SendItemEvent(ItemEventType.HitEnemy, item);
    }
}

/// <summary>Takes abilities away for good, here or on guests alone.</summary>
public sealed class DisableComponentsComponent : ItemComponent
{
    public Component[] components = [];
    public bool onlyForClient;

    public override void ActivateComponent(bool fromNetwork)
    {
        base.ActivateComponent(fromNetwork);
        if (onlyForClient && !Conduit.IsGuest) return;
        foreach (var component in components)
        {
            (component as ItemComponent)?.Unbind();
            component.OrNull()?.Destroy();
        }
    }
}

/// <summary>Lets a joint move while it is on, and locks it otherwise; or breaks it, one way or the other. Sockets hold by it, too.</summary>
public sealed class JointControlComponent : BaseToggleComponent
{
    public enum BreakJointType { Never, OnActivated, OnDeactivated }

    public Joint? joint;
    public BreakJointType breakJointType;

    private (float Low, float High)? limits;

    /// <summary>What is put into a socket hangs on the joint's other end.</summary>
    public void AttachToJoint(RigidBody body)
    {
        if (joint.OrNull() is { } holder) (holder.Connected, holder.Enabled) = (body, true);
    }

    public void RemoveFromJoint()
    {
        if (joint.OrNull() is { } holder) (holder.Enabled, holder.Connected) = (false, null);
    }

    protected override void OnCreated()
    {
        limits = (joint as HingeJoint)?.Limits;
        base.OnCreated();
    }

    protected override void OnTargetSetActivate(bool on)
    {
        if (joint.OrNull() is HingeJoint hinge) hinge.Limits = on ? limits : (0, 0);
        if (breakJointType == (on ? BreakJointType.OnActivated : BreakJointType.OnDeactivated)) joint.OrNull()?.Destroy();
    }
}

/// <summary>Lets loose what a joint has held.</summary>
public sealed class RemoveJointComponent : ItemComponent
{
    public Joint? targetJoint;

    public override void ActivateComponent(bool fromNetwork)
    {
        if (!targetJoint.Exists()) return;
        targetJoint.Destroy();
        targetJoint = null;
        base.ActivateComponent(fromNetwork);
    }
}

/// <summary>Stays for good where it first touches something of certain layers.</summary>
public sealed class KinematicOnLayerCollisionComponent : ItemComponent
{
    public uint layerMask = Layers.Mask(Layers.Scene);

    protected override void OnContactBegin(Contact contact)
    {
        if (isActivated && ZUPUtils.InLayerMask(contact.OtherObject, layerMask) && baseItem?.mainRigidBody.OrNull() is { } body) body.IsKinematic = true;
    }
}

/// <summary>Falls and flies while it is on; otherwise it hangs in the air.</summary>
public class PhysicsControlComponent : BaseToggleComponent
{
    protected override void OnTargetSetActivate(bool on)
    {
        if (rb.OrNull() is { } body) body.IsKinematic = !on;
    }
}

/// <summary>A <see cref="PhysicsControlComponent"/> that can be fixed for good: from then on its item hangs where it is.</summary>
public sealed class GluePhysicsControlComponent : PhysicsControlComponent
{
    public bool permanentlyAttachedToScene { get; private set; }

    /// <summary>Once it hangs, nothing lets it fall again.</summary>
    public bool cantBeFalse;

    public void SetPermanentlyAttached()
    {
        OnTargetSetActivate(false);
        permanentlyAttachedToScene = true;
        if (rb.OrNull() is { } body) body.StaysKinematic = true;
        baseItem.OrNull()?.grabbableEntity?.SetIsGrabbable(false);
    }

    /// <summary>At the same spot as for the friend who has told.</summary>
    public void ReceiveNetworkPosition()
    {
        if (baseItem.OrNull() is { LastOverlap: { } told } item) item.Object.SetPose(told.ItemPosition, told.ItemRotation);
    }

    protected override void OnTargetSetActivate(bool on)
    {
        if (!permanentlyAttachedToScene) base.OnTargetSetActivate(on && !cantBeFalse);
    }
}

/// <summary>Keeps the item from turning about some axes while it is on.</summary>
public sealed class RigidBodyConstrainsComponent : BaseToggleComponent
{
    public Freeze freeze;

    protected override void OnTargetSetActivate(bool on)
    {
        if (rb.OrNull() is { } body) body.Freeze = on ? freeze : Freeze.None;
    }
}

/// <summary>A part of the item goes its own way.</summary>
public sealed class RemoveParentComponent : ItemComponent
{
    public SceneObject? target;

    public override void ActivateComponent(bool fromNetwork)
    {
        base.ActivateComponent(fromNetwork);
        target.OrNull()?.SetParent(null);
    }
}
