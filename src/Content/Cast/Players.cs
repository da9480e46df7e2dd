namespace LastOrders.Content;

/// <summary>The people that one can be, by number.</summary>
public static class Players
{
    private const float FistMiddle = 0.3f; // from the wrist, along the hand
    private const float WakesWithin = 9; // patrons that come nearer have muscles

    public static readonly PlayerCharacter[] All = [.. new[] { "Todd", "Kai", "Paloma", "Tracy" }.Select(static (name, i) => new PlayerCharacter(
        i, new Template(name, () => Body(name)), new Template("head", Head), Point(PlayerControlType.leftHand),
        Point(PlayerControlType.rightHand), Point(PlayerControlType.leftFoot), Point(PlayerControlType.rightFoot)))];

    private static Template Point(PlayerControlType type) =>
        new(type.ToString(), () => new SceneObject("", new PlayerControllerNetwork { type = type }));

    /// <summary>Hats come to the crown, glasses before the eyes, food to the lips. Places are seen from the eyes.</summary>
    private static SceneObject Head()
    {
        static SceneObject At(string name, float up, float ahead) => new(name) { LocalPosition = new(0, up, ahead) };
        var point = new PlayerControllerNetwork
        {
            type = PlayerControlType.head, mouthPoint = At("mouthPoint", -0.24f, 0.05f), hatPoint = At("hatPoint", 0.32f, -0.35f),
            glassPoint = At("glassPoint", 0, 0.05f), maskPoint = At("maskPoint", 0, 0), nosePoint = At("nosePoint", -0.2f, 0.3f),
        };
        var head = new SceneObject("", point, new RigidBody { IsKinematic = true });
        foreach (var place in new[] { point.mouthPoint, point.hatPoint, point.glassPoint, point.maskPoint, point.nosePoint }) head.Add(place);
        head.Add(new SceneObject("Head Trigger", new HeadTrigger(), new SphereCollider { Radius = 0.5f, IsTrigger = true })
        {
            Layer = Layers.PropsCollisionOnly, LocalPosition = new(0, 0.1f, -0.1f),
        });
        head.Add(new SceneObject("Mouth", new PlayerMouth(), new HeadTrigger(), new SphereCollider { Radius = 0.3f, IsTrigger = true })
        {
            Layer = Layers.PropsCollisionOnly, LocalPosition = new(0, -0.26f, 0.2f),
        });
        return head;
    }

    private static SceneObject Body(string name)
    {
        var player = Figure.Build<PlayerBip>(name);
        var animator = player.animator!;
        animator.RootMotion = false;
        animator.Object.Add(new NavAgent { Fixed = true, Radius = 1.2f }); // patrons walk round him
        player.controlIK = animator.Object.Add(new TrackedBodyIK());
        player.iKAfterPhysics = animator.Object.Add(new LimberArmAfterPhysics { marionette = player.marionette, ik = player.controlIK });
        var fingers = animator.Object.Add(new Fingers());
        player.makeOwnHands = () => fingers.view = OwnHands(player, name);
        player.handGesture = animator.Object.Add(new HandGestureController());
        player.Object.Add(new Signs { player = player });
        player.shins = player.Object.Add(new Shins { player = player });
        player.Object.Add(new Shrug { player = player });
        player.peril = player.Object.Add(new Peril { player = player });
        player.Object.Add(new ArmsFromOutside { player = player });
        player.phonePrefab = Phone.Template;
        (player.heartBeat1, player.heartBeat2) = (Sounds.SlowHeart, Sounds.FastHeart);
        player.cameraColorOverlay = player.Object.Add(new ScreenTint { Enabled = false });
        player.costumization = player.Object.Add(new PlayerCostumization { customizables = Wardrobe.All });
        animator.Object.Add(new GripFitter { body = player });
        player.bipedIK!.Enabled = player.lookik!.Enabled = false;
        player.skin = animator.View;
        player.SetUseCwRigidbodiesVelocityLimit(false); // or a jab arrives at a quarter of its speed
        player.Object.Add(new HeightAdjust());

        var segments = player.marionette!.Muscles.ToDictionary(static m => m.Name);
        player.marionetteColliders = [.. segments.Values.Select(static m => m.Body.Get<Collider>()!)];
        // The body goes where the head is, whatever stands there; only the hands are stopped by walls.
        foreach (var (part, muscle) in segments)
        {
            muscle.PassesScenery = !part.EndsWith("Hand", StringComparison.Ordinal);
            muscle.ShowsPose = !part.EndsWith("Arm", StringComparison.Ordinal) && muscle.PassesScenery;
            // Nobody strikes his hips and legs, which would only kick about whoever lies before him. They are solid once he lies, too.
            if (part != "pelvis" && !muscle.IsLeg) continue;
            var flesh = muscle.Body.Get<Collider>()!;
            (flesh.IsTrigger, flesh.LooksEvery) = (true, 3);
        }
        foreach (string arm in new[] { "lLowerArm", "rLowerArm", "lHand", "rHand" }) segments[arm].Grip = (1500, 20);
        player.headPoint = segments["head"].Body.Object.Add(new HeadPoint { player = player });
        segments["head"].Body.Object.Add(new SceneObject("voice",
            player.Voice = new AudioSource { Group = AudioGroup.Voice, SpatialBlend = 0.9f, MinDistance = 5 }));
        player.leftTEntityGrabber = Hand(player, PlayerHand.LeftHand, segments["lHand"].Body, segments["lLowerArm"].Body);
        player.rightEntityGrabber = Hand(player, PlayerHand.RightHand, segments["rHand"].Body, segments["rLowerArm"].Body);
        player.leftTEntityGrabber.otherHandEntityGrabber = player.rightEntityGrabber;
        player.rightEntityGrabber.otherHandEntityGrabber = player.leftTEntityGrabber;

        BodySounds.AddSteps(animator, 0.6f);
        BodySounds.AddSwing(segments["lHand"].Body);
        BodySounds.AddSwing(segments["rHand"].Body);

        animator.Object.Add(new SceneObject("Near Area", new RigidBody { IsKinematic = true },
            new SphereCollider { Radius = WakesWithin, IsTrigger = true, LooksEvery = 5 }, new PlayerNearArea { owner = player })
        { Tag = "playerNearArea", Layer = Layers.NearArea });
        return player.Object.Root;
    }

    /// <summary>What the player himself sees of his hands: they fill the screen, so they have a mesh of their own on the body's bones.</summary>
    private static SkinView? OwnHands(PlayerBip player, string name)
    {
        // whose doesn't matter, he needs some
        var skin = Model.Load($"hands/{name}.glb").Skin ?? All.Select(static other => Model.Load($"hands/{other.characterPrefab.Name}.glb").Skin)
            .FirstOrDefault(static hands => hands is not null);
        if (skin is null) return null; // those of his body do
        var view = new SkinView(skin, [.. skin.Joints.Select(joint => player.animator!.Bone(joint.Name))]) { CastsShadow = false, IsOwn = true };
        view.OwnMaterial().Roughness = 0.5f;
        player.animator!.View.Object.Add(new SceneObject("Hands", view));
        return view;
    }

    /// <summary>What makes a segment a hand: it strikes, it feels what is near, and it holds.</summary>
    private static EntityGrabber Hand(PlayerBip player, PlayerHand which, RigidBody hand, RigidBody forearm)
    {
        var skeleton = player.animator!.Skeleton;
        var palm = TrackedBodyIK.Palm(skeleton, skeleton[hand.Object.Name]);
        var socket = new SceneObject("Socket") { LocalPosition = new(0, 0, FistMiddle) };
        var grabber = new EntityGrabber
        {
            playerHand = which, playerBip = player, attachSocket = socket, objectCollider = hand.Get<Collider>(),
            playerArm = new(forearm.Get<Collider>()),
        };
        var reach = new SceneObject("Grabber", grabber, new SphereCollider { Radius = grabber.touchRadius, IsTrigger = true })
        {
            Layer = Layers.Hands, LocalPosition = new(0, FistMiddle, 0),
        };
        hand.Object.Add(reach);
        hand.Object.Add(new SceneObject("Grip") { LocalRotation = palm }).Add(socket);
        grabber.touchPoint = new SphereCollider { Radius = 0.2f, IsTrigger = true, Enabled = false };
        hand.Object.Add(new SceneObject("Fingers", grabber.touchPoint)
        {
            Layer = Layers.Hands, Tag = GrabbableEntity.TouchPoint, LocalPosition = new(0, FistMiddle, 0),
        });

        var dealer = new DamageDealer { rb = hand, dealerSourceType = Damage.SourceType.Player, Enabled = SettingsManager.instance.newPunchSystem };
        grabber.handPoint = new HandPoint { entityGrabber = grabber, damageDealer = dealer, baseMaxForce = 250 };
        hand.Object.Add(dealer);
        hand.Object.Add(grabber.handPoint);
        hand.Object.Add(new HitEffects());
        return grabber;
    }
}
