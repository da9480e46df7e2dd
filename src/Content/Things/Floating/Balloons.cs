namespace LastOrders.Content;

/// <summary>One holds them by the chewing gum at the end of the string. Three lift a grown man.</summary>
public static class Balloons
{
    private const float String = 1.5f, InHand = 0.8f; // units

    private static readonly AudioClip Burst = new("BalloonPop", 0.3f, static () => new Sketch(0.3)
        .Burst(0, 1400, 0.5, 0.0002, 0.02, 1.8).Burst(0, 4200, 0.6, 0.0002, 0.012, 1.2).Burst(0.01, 500, 0.6, 0.002, 0.05, 0.7).Driven(2).Faded()
        .Loud(-10).Samples);

    private static readonly AudioClip Hiss =
        new("HeliumSip", 0.4f, static () => new Sketch(0.4).Burst(0, 5200, 1.2, 0.05, 0.4, 0.8, glideTo: 7500).Faded().Loud(-24).Samples);

    /// <summary>Somebody who hears himself.</summary>
    private static readonly AudioClip Giggle = new("Giggle", 0.9f, static () =>
    {
        var s = new Sketch(0.9);
        for (int i = 0; i < 5; i++)
        {
            double at = 0.05 + 0.15 * i, hertz = 330 - 14 * i;
            for (int overtone = 1; overtone < 9; overtone++)
                s.Sine(at, hertz * overtone * 0.94, hertz * overtone, 0.03, 0.012, 0.13, (overtone is 1 or 6 or 7 ? 0.5 : 0.18) / (1 + 0.12 * i));
            s.Burst(at - 0.03, 1900, 0.7, 0.01, 0.05, 0.25);
        }
        return s.Driven(1.2).Faded().Loud(-18).Samples;
    });

    private static readonly Material Twine = new("twine") { Colour = new(0.7f, 0.66f, 0.6f, 1), Roughness = 0.9f };

    private static readonly Template shreds = new("shreds", static () => new SceneObject("", new ParticleSystemAutoDestroy(), new ParticleSystem
    {
        shape = ParticleShape.Shard, playOnStart = false, loop = false, rate = 0, burst = 26, duration = 0.1f, life = (0.6f, 1.4f), speed = (2, 7),
        size = (0.05f, 0.16f), spread = 180, radius = 0.3f,
        gravity = 0.35f, drag = 3, startColour = new(0.75f, 0.03f, 0.04f, 1), endColour = new(0.75f, 0.03f, 0.04f, 0.7f),
    }));

    private static readonly Thing skin = new("BalloonSkin", 0.15f, Stuff.Soft)
    {
        BreaksAt = 9, Belongs = ItemPlace.BeforeTheLips, Parts = static _ => [new BalloonLogic()],
        Logic = static () => new HeliumBalloon { explodeParticles = [shreds], particleSoundClip = Burst, sip = Hiss, giggle = Giggle },
    };

    /// <summary>Heavy enough to stay where it lies.</summary>
    public static readonly Template Balloon = new Thing("Balloon", 0.6f, Stuff.Soft)
    {
        Use = ItemUse.Touch, Belongs = ItemPlace.BeforeTheLips, Logic = static () => new TiedBalloon(),
        Parts = static it =>
        {
            it.Add(new SceneObject("knot", new Knot()));
            return [new SimpleStickyObjectLogic()];
        },
    };

    /// <summary>One of a bunch: its gum sits on a pole until somebody touches it.</summary>
    public static readonly Template PartyBalloon = new Thing("PartyBalloon", 0.6f, Stuff.Soft)
    {
        Use = ItemUse.Touch, Belongs = ItemPlace.BeforeTheLips, Shape = static () => Model.Load("things/Balloon.glb").Build(),
        Logic = static () => new TiedBalloon { isDrawn = true }, Parts = static _ => [new SimpleStickyObjectLogic(), new GlueComponent()],
    };

    /// <summary>Round a pole. A blow at it cuts all strings.</summary>
    public static IEnumerable<SceneObject> Bunch(Vector3 at, int count)
    {
        const float Pole = 0.22f, Apart = 0.13f; // units
        var knot = new BreaksLoose();
        for (int i = 0; i < count; i++)
        {
            var tip = PartyBalloon.Build();
            tip.SetPose(at + Vector3.Transform(new(0, i * Apart, Pole), Yaw.Turn(i * 2.4f)), Quaternion.Identity);
            knot.struck.Add(() => (tip.Exists() && tip.Has<GlueComponent>() ? tip.Get<TiedBalloon>()?.Floats : null)?.BreakString());
            yield return tip;
        }
        yield return new SceneObject("bunch", new BoxCollider { Size = new(0.34f, 1.2f, 0.34f) }, new RigidBody { IsKinematic = true },
            new StrikeTarget { radius = 0.3f }, knot)
        {
            LocalPosition = at - Vector3.UnitY * 0.7f, Layer = Layers.PropsLayer,
        };
    }

    private static readonly AudioClip Raspberry = new("Raspberry", 1.2f, static () => new Sketch(1.6)
        .Sine(0, 95, 140, 1, 0.02, 30, 0.8).Sine(0, 190, 280, 1, 0.02, 30, 0.6).Burst(0, 1500, 0.5, 0.02, 30, 0.6).Driven(3).Looped(0.3).Loud(-14).Samples);

    /// <summary>As tall as a man, and easily offended. It stands about in shops.</summary>
    public static readonly Template GiantDog = new("GiantBalloonDog", static () =>
    {
        var dog = Model.Load("things/GiantBalloonDog.glb").Build();
        foreach (var collider in dog.GetAllBelow<Collider>()) (collider.Object.Layer, collider.Surface) = (Layers.PropsLayer, Stuff.Soft.Surface);
        dog.Layer = Layers.PropsLayer;
        var voice = dog.Add(new AudioSource { SpatialBlend = 1, MinDistance = 5 });
        dog.Add(new SetPitchByHeight { audioSource = voice, minHeight = 0.5f, maxHeight = 9, minPitch = 0.7f, maxPitch = 1.6f });
        dog.Add(new RigidBody { Mass = 1.5f, Damping = 1.5f, AngularDamping = 1, MaxSpeed = 18 });
        dog.Add(new GiantInflatableBalloonLogic { buoyancyHeight = 0.7f, deflationSound = Raspberry });
        return dog;
    });

    /// <summary>
    /// Tells friends, also those who come later, that the string is torn. It is a thing of its own: what the gum tells is that the balloon has popped.
    /// </summary>
    private sealed class Knot : Component, ISetOff
    {
        private Rope? thread;

        public bool IsSetOff { get; private set; }

        public event Action? WasSetOff;

        public void SetOff()
        {
            IsSetOff = true;
            thread.OrNull()?.Tear();
        }

        public void Tie(Rope newThread)
        {
            thread = newThread;
            thread.Torn += () =>
            {
                IsSetOff = true;
                WasSetOff?.Invoke();
            };
            if (IsSetOff) thread.Tear(); // before this player came
        }
    }

    /// <summary>The gum, from which all the rest hangs: upwards. Friends know the balloon only by it, and hear of it when that pops.</summary>
    private sealed class TiedBalloon : objectController, ISetOff
    {
        private const float AtTheLips = 1.15f, Reeled = 0.12f; // units
        private const float Tears = 150, Snaps = 2500; // N: off somebody; and a loose one, which both hands hold with 1,700
        private const float Behind = 3; // units from the hand that holds the balloon: what it touches weakens any grip, so no pull would tear it there

        private SceneObject? balloon;
        private Rope? thread;
        private bool isPopped; // torn off before

        /// <summary>Its string is a line, and no rope.</summary>
        public bool isDrawn;

        /// <summary>What hangs above it.</summary>
        public BalloonLogic? Floats => balloon.OrNull()?.Get<BalloonLogic>();

        public override GrabbableEntity? OtherGrip => Floats is { stickyLogic: not null } tied ? tied.Get<GrabbableEntity>() : null;

        public event Action? WasSetOff;
        bool ISetOff.IsSetOff => isPopped;

        void ISetOff.SetOff()
        {
            isPopped = true;
            balloon.OrNull()?.Get<objectController>()!.Burst();
        }

        protected override void Init()
        {
            base.Init();
            if (isPopped) return; // before this player came
            balloon = ((Template)skin).Make(Object.Position + Vector3.UnitY * String, Quaternion.Identity);
            balloon.Get<RigidBody>()!.Damping = 1.2f;
            balloon.Get<GrabbableEntity>()!.otherEndOf = Object;
            balloon.Get<objectController>()!.ignoreCollisionsWith.Add(Object); // it dangles
            balloon.Get<ExploderObject>()!.onExplodeHandler += () =>
            {
                isPopped = true;
                WasSetOff?.Invoke();
            };
            (Floats!.stickyLogic, Floats.disableKord) = (Get<SimpleStickyObjectLogic>(), isDrawn);
            if (isDrawn) return;
            thread = new Rope
            {
                from = new Pin(balloon, balloon.Child("marker.string")!.LocalPosition), to = new Pin(Object, Object.Child("marker.string")!.LocalPosition),
                Length = String, points = 9,
                thickness = 0.02f, massPerUnit = 0.01f, drag = 0.5f, layers = 0, material = Twine, look = new Tube.Look(0.018f, Sides: 4, Cuts: 2),
            };
            thread.Torn += () => Floats!.stickyLogic = null; // the gum stays where it is
            balloon.Add(new SceneObject("string", thread));
            Object.Child("knot")!.Get<Knot>()!.Tie(thread);
        }

        /// <summary>In the hand it floats in the corner of one's eye. Whoever brings its end to his lips pulls it down to them.</summary>
        protected override void OnFrame()
        {
            base.OnFrame();
            bool isPulled = OtherGrip is { IsGrabbed: true };
            SwingOut(isPulled);
            if (thread is not null) thread.Strength = !IsPulledHere || thread.Length < String ? float.PositiveInfinity : IsStuckToSomething ? Tears : Snaps;
            if (IsLeftBehind) thread?.Tear();
            bool isWanted = isGrabbed && entityGrabber.OrNull()?.playerBip is { isNetworked: false }
                && CameraRigs.cameraTransform is { } eye && Vector3.Distance(eye.Position, Object.Position) < AtTheLips;
            float wanted = isPulled ? String : isWanted ? Reeled : isGrabbed ? InHand : String, step = 6 * Time.Delta;
            if (thread is not null && thread.Length != wanted) thread.Length = Math.Clamp(wanted, thread.Length - step, thread.Length + step);
            if (isDrawn && Floats is { } drawn) drawn.stringLength = Math.Clamp(wanted, drawn.stringLength - step, drawn.stringLength + step);
            if (balloon.OrNull()?.Get<HeliumBalloon>() is { } skin) skin.isOffered = isWanted || skin.isGrabbed;
        }

        /// <summary>A friend's own game knows how hard he pulls.</summary>
        private bool IsPulledHere => OtherGrip?.GetCurrentEntityGrabber().OrNull()?.playerBip is { isNetworked: false };

        private bool IsStuckToSomething => Get<SimpleStickyObjectLogic>()!.objectStuckTo is not null;

        /// <summary>Somebody holds the string, and whoever has the balloon in his hand has gone on.</summary>
        private bool IsLeftBehind => OtherGrip is { } skin && skin.GetCurrentEntityGrabber().OrNull() is { playerBip.isNetworked: false } hand
            && Vector3.Distance(hand.GetAttachSocket().Position, skin.Object.Position) > Behind;

        protected override void OnDestroyed()
        {
            base.OnDestroyed();
            if (Floats is { stickyLogic: not null }) balloon!.Destroy(); // else it has been cut loose
        }
    }
}
