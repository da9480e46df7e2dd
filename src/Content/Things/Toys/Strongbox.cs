using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    private const int Buttons = 3;

    /// <summary>
    /// Three buttons that one shouldn't press. All of them lit, it opens; a good knock on the lid by something in a hand, and that comes off.
    /// </summary>
    public static readonly Template Strongbox = new Thing("Strongbox", 5, Stuff.Metal)
    {
        Use = ItemUse.Run, Hurt = 45,
        Parts = static it =>
        {
            var lid = it.Child("part.lid")!;
            lid.Layer = Layers.PropsLayer;
            var size = new Vector3(0.58f, 0.02f, 0.37f);
            lid.Add(new BoxCollider { Size = size, Center = new(0, 0.033f, -0.2f), Surface = Stuff.Metal.Surface });
            var body = lid.Add(new RigidBody { Mass = 0.6f, AngularDamping = 0.5f });
            var hinge = lid.Add(new HingeJoint { Connected = it.Get<RigidBody>(), Axis = Vector3.UnitX, Limits = (0, 115), CollideConnected = true });
            var spring = new ApplyForceToObjectComponent
            {
                activationEventList = [OnCustomActionOne], targetObject = body, direction = Vector3.UnitY, force = 5,
                forceMode = ForceMode.VelocityChange,
            };
            var slams = lid.Add(new CollisionDetectionComponent
            {
                activationEventList = [OnStart], ignoreSameRoot = false, invokeActionEvents = false, minimumCollisionVelocity = 1.2f, rb = body,
            });
            slams.CallOnCollision.Add(() =>
            {
                if (!slams.IsParting) SoundManager.instance.OrNull()?.playSound(Takes.Another(Sounds.MetalKnocks), lid.Position, 0.8f);
            });
            lid.Add(new DamageReceiver
            {
                sourceType = Damage.SourceType.Item, onlyGrabbedItems = true, impactForDamage = 10, sendBaseItemSuccessActivationEvents = true,
                onSuccess = OnTakeDamage,
            });
            var open = new Open { box = it.Get<RigidBody>()!, hinge = hinge };
            lid.Add(open);
            spring.activateEvents.Add(() => open.Enabled = true);
            var combination =
                new ConditionComponent { activationEventList = [OnStart], onConditionValid = OnCustomActionOne, onConditionNotValid = OnCustomActionThree };
            HandPressComponent[] buttons = [.. Enumerable.Range(1, Buttons).Select(i => Button(it, combination, i))];
            return
            [
                new DamageReceiver
                {
                    sourceType = Damage.SourceType.Item, element = Element.Electric, onlyShows = true, sendBaseItemSuccessActivationEvents = true,
                    onSuccess = OnCustomActionTwo,
                },
                new VibrationComponent { activationEventList = [OnCustomActionTwo], loop = false, duration = 0.25f, amplitude = 1, frequency = 40 },
                new GunTriggerComponent { uses = float.MaxValue }, new ThumbComponent { activationEventList = [OnGunTriggerStart], buttons = buttons },
                combination, new JointControlComponent { activationEventList = [OnCustomActionOne], joint = hinge }, spring,
                new RemoveJointComponent { activationEventList = [OnTakeDamage], targetJoint = hinge },
                new RemoveParentComponent { activationEventList = [OnTakeDamage], target = lid },
                Sound(it, Boing, OnCustomActionOne),
            ];
        },
    };

    /// <summary>An opened box stays open: a lid that is shaken shut bangs, and its spring brings it up again.</summary>
    private sealed class Open : Component
    {
        private const float Spring = 6, Enough = 1.6f; // N·m; radians

        public required RigidBody box;
        public required HingeJoint hinge;

        public Open() => Enabled = false;

        protected override void OnStep()
        {
            if (!hinge.Exists()) Enabled = false;
            else if (Get<RigidBody>() is { } lid && Rotations.Between(box.Object.Rotation, Object.Rotation).Length() < Enough)
            {
                var turn = Vector3.Transform(Vector3.UnitX, box.Object.Rotation) * Spring;
                lid.Wake();
                lid.AddTorque(turn);
                box.AddTorque(-turn);
            }
        }
    }

    private static HandPressComponent Button(SceneObject box, ConditionComponent combination, int number)
    {
        combination.conditions.Add(new() { id = number });
        var (place, cap) = (box.Child($"marker.button.{number}")!, box.Child($"part.button.{number}")!);
        var button = new HandPressComponent { activationEventList = [OnStart] };
        place.Add(new SphereCollider { Radius = 0.13f, IsTrigger = true });
        place.Add(button);
        var (press, lit) = (new GenericItemComponentActivator(), cap.Get<View>()!);
        box.Add(press);     // it is told to friends, as every part is
        button.onSinglePress.Add(press.ActivateComponent);
        press.activateEvents.Add(() =>
        {
            button.IsPressed = true;
            lit.OwnMaterial().Glow = new(3, 0.25f, 0.1f);
            SoundManager.instance.OrNull()?.playSound(Sounds.Buttons[0], place.Position, 1);
            combination.SetConditionValid(number);
        });
        return button;
    }
}
