namespace LastOrders;

/// <summary>Sticks to the first thing that it meets, and holds it to the next one for good.</summary>
public sealed class SuperGlueGlobLogic : Component
{
    private const float Flattens = 0.4f; // seconds

    /// <summary>The bottle that it came from.</summary>
    public SceneObject? SuperGlueObj;

    private SceneObject? parentObj;
    private FixedJoint? joint;

    public bool isSticked { get; private set; }

    protected override void OnFrame()
    {
        if (isSticked && !parentObj.Exists()) Object.Destroy();
        else if (joint.Exists() && !joint.Connected.Exists()) joint.Destroy();
    }

    protected override void OnContactBegin(Contact contact)
    {
        var met = contact.OtherObject;
        if (met == SuperGlueObj || contact.Other.Object.Layer is Layers.EnemyRole or Layers.Character or Layers.PlayerRole) return;
        if (isSticked) Weld(contact);
        else
        {
            if (contact.OtherBody?.Object is { } thing && thing.Has<GrabbableEntity>()) StickTo(thing, contact);
            Tween.Grow(Object, Object.LocalScale * new Vector3(2, 2, 0.6f), Flattens);
        }
    }

    private void StickTo(SceneObject thing, Contact contact)
    {
        (isSticked, parentObj) = (true, thing);
        Get<RigidBody>()!.IsKinematic = true;
        foreach (var part in thing.GetAllBelow<Collider>()) Physics.Ignore(Get<Collider>()!, part);
        Object.SetPose(contact.Point, Rotations.Facing(contact.Normal));
        Object.SetParent(thing);
    }

    private void Weld(Contact contact)
    {
        if (joint is not null || contact.OtherBody is not { } other || other.Object == parentObj || !parentObj.Exists()) return;
        if (parentObj.Layer != Layers.PropsLayer || other.Object.Layer != Layers.PropsLayer) return;
        joint = new FixedJoint { Connected = other, Anchor = parentObj.ToLocal(contact.Point) };
        parentObj.Add(joint);
        Get<RigidBody>()!.Destroy();
        Get<Collider>()!.Destroy(); // what is left is seen and no more
    }
}
