using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    /// <summary>A fist on the button opens it, once. A good knock, and the lid comes off.</summary>
    public static readonly Template Strongbox = new Thing("Strongbox", 5, Stuff.Metal)
    {
        Hurt = 30,
        Parts = static it =>
        {
            var lid = it.Child("part.lid")!;
            lid.Layer = Layers.PropsLayer;
            var size = new Vector3(0.6f, 0.045f, 0.39f);
            lid.Add(new BoxCollider { Size = size, Center = new(0, 0.02f, -0.2f), Surface = Stuff.Metal.Surface });
            var body = lid.Add(new RigidBody { Mass = 0.6f, AngularDamping = 0.5f });
            var hinge = lid.Add(new HingeJoint { Connected = it.Get<RigidBody>(), Axis = Vector3.UnitX, Limits = (-115, 0) });
            var spring = new ApplyForceToObjectComponent { activationEventList = [OnCustomActionOne], targetObject = body, direction = Vector3.UnitY, force = 5, forceMode = ForceMode.VelocityChange };
            var button = new HandPressComponent { activationEventList = [OnStart] };
            it.Child("marker.button")!.Add(new SphereCollider { Radius = 0.25f, IsTrigger = true });
            it.Child("marker.button")!.Add(button);
            button.onSinglePress.Add(() => it.Get<BaseItem>()!.InvokeItemAction(OnCustomActionOne));
            return
            [
                new JointControlComponent { activationEventList = [OnCustomActionOne], joint = hinge }, spring,
                new RemoveJointComponent { activationEventList = [OnTakeDamage], targetJoint = hinge },
                new RemoveParentComponent { activationEventList = [OnTakeDamage], target = lid },
                Sound(it, Boing, OnCustomActionOne),
            ];
        },
    };
}
