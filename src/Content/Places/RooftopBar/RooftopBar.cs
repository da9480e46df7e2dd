namespace LastOrders.Content;

/// <summary>A wedding on a roof that nobody invited you to: a floor that glows, a lift with opinions, and an edge.</summary>
public sealed class RooftopBar : Bar
{
    private const float Street = -72, Edge = -56.5f; // the game's units: how deep one falls, and where the roof ends in the west

    private static readonly Vector3 Pink = new(1, 0.10f, 0.36f);

    private static readonly Template Plunge = new("Plunge", static () => new SceneObject("", new ParticleSystemAutoDestroy(), new ParticleSystem
    {
        shape = ParticleShape.Drop, loop = false, rate = 0, burst = 160, duration = 0.1f, life = (0.5f, 1.1f), speed = (3, 11), size = (0.04f, 0.13f),
        spread = 48, radius = 1.6f,
        gravity = 0.9f, drag = 0.6f, stretch = 0.05f, startColour = new(0.55f, 0.95f, 1, 0.8f), endColour = new(0.3f, 0.85f, 0.95f, 0),
    }));

    private readonly LampGroup[] show = [new("magenta", new(1, 0.10f, 0.45f)), new("cyan", new(0.05f, 0.75f, 0.95f)), new("golden", new(1, 0.36f, 0.05f))];
    private readonly LampGroup neon = new("neon", Pink);

    private float dryUntil;

    public override GameScene Scene => GameScene.RooftopBar;
    public override int Number => 2;
    public override Patron[] Patrons => RooftopBarPatrons.All;
    public override int[] Waves => [0, 1, 2, 3, 4, 5, 6, 0, 1, 0, 8, 2, 9, 3, 10, 4, 11, 5, 12, 13];
    public override (Patron Who, Vector3 At, float Degrees)[] Extras => RooftopBarPatrons.Extras;
    protected override string Player => "speakers";
    protected override int Station => Stations.Pulse;
    protected override string Patrol => "Helicopter";
    protected override RoomEcho Echo => new() { size = 1.8f, seconds = 1.6f, share = 0.03f };

    /// <summary>Beyond the parapet and below the front there is nothing.</summary>
    protected override VenueRules Rules =>
        new() { breath = 2.8f, mercies = 3, isDrop = static at => at.X < Edge || at.Z > 0, usesLift = true, carComes = FlyIn };

    private static readonly LampsPattern[] dances = [LampsPattern.wave, LampsPattern.wave_pingpong, LampsPattern.alternade, LampsPattern.flip_flop];

    protected override void Furnish(Markers roof)
    {
        base.Furnish(roof);
        Lift(roof.One("liftDoors"), Add(roof.Area("liftCall")));
        DanceFloor();
        var mirrors = Part("mirrorBall")!;
        mirrors.Add(new SpinBehaviour { speed = 0.5f });
        // whatever hits it is a signal
        Add(new SceneObject("mirrors", new SphereCollider { Radius = 0.78f }, new OnCollisionEventController { id = Toys.Lamps })
        {
            LocalPosition = mirrors.Position, Layer = Layers.Scene,
        });
        if (Placed("Pinata") is { } pinata) Hang(pinata, new(-29, 9.9f, -19.6f));
        Sign(Part("sign.wedding")!, roof.One("signSpace"));
        Drop();
        Vent(Add(roof.Area("vent")), roof.One("steam"));
        Pool(Add(roof.Area("water")));
        Add(Mattress.On(roof.One("water"), Array.IndexOf(Patrons, RooftopBarPatrons.Frank), Plunge));
        AtTheEdge(roof);
        Scaffold(roof.One("ScaffoldFoot.0"), roof.One("ScaffoldTop.0"), roof.One("topple"));
        foreach (var part in Furniture.Laid(Gadgets.TrashCan, new(-12.6f, 0, -16.4f), 90)) Add(part);
        foreach (var part in Furniture.Laid(Gadgets.Megaphone, new(-45, 3.45f, -29.1f), 200)) Add(part); // for the speeches
        Add(new SceneObject(SoftSolver.SharedName, new SoftSolver { wind = new(5, 0.6f, -3) })); // so high up it always blows
        foreach (var (pole, count) in (ReadOnlySpan<(Vector3, int)>)[(new(-41.7f, 6, -25.8f), 6), (new(-23.7f, 6, -6.3f), 6)])
            foreach (var part in Balloons.Bunch(pole, count)) Add(part);
        foreach (var part in Cords.Buckets(new(-56.13f, 3, -7), new(-0.75f, 0, 0), 6.2f)) Add(part); // the masons have left them
        foreach (var part in Cords.Lanterns(new(-41.5f, 10.6f, -25.8f), new(-23.9f, 10.6f, -25.8f), 4)) Add(part);
        Add(Cords.Wreath(new(-16.3f, 1.75f, -21), -MathF.PI / 2));
        foreach (var part in Furniture.Laid(Food.Jelly, new(-15.2f, 3.26f, -17.4f), 0)) Add(part);
        Cake(roof.One("cake"));
        for (int i = 0; i < 6; i++)
            Add(Furniture.Laid(Barware.BeerGlass,
                roof.One("cake").Position + Vector3.Transform(Vector3.UnitZ * 1.72f, Yaw.Turn((i + 0.5f) * MathF.Tau / 6)))[0]);
        foreach (var part in Linen.Tablecloth(roof.One("cake").Position, radius: 2.04f, size: 5.4f)) Add(part);
        // beside the pool
        foreach (var seat in (SceneObject[])[Cushions.Cube(new(-47.6f, 0.1f, -12.5f)), Cushions.Cube(new(-47.2f, 0.1f, -22.6f)),
            Cushions.Ball(new(-47.8f, 0.1f, -15.2f))]) Add(seat);
        Helicopter(Manager.policeCar!);
        Watch(from: new(-54, 9, -3), middle: new(-45, 3, -18), size: new(22, 6, 34));
        Watch(from: new(-11, 9, -3), middle: new(-21, 3, -18), size: new(22, 6, 34));
    }

    /// <summary>The sign at the pool means Frank.</summary>
    protected override Template Invitation(Patron patron, int id) => patron != RooftopBarPatrons.Frank ? base.Invitation(patron, id) : new(patron.Name, () =>
    {
        var made = patron.Template(id).Build();
        Sleep.Prepare(made.GetBelow<EnemyBip>(inactive: true)!, Mattress.Clip);
        return made;
    });

    protected override void Shine(PlaceLight light)
    {
        light.groups = [.. show, neon];
        light.fog = new(0.030f, 0.016f, 0.050f);
        light.fogDensity = 0.0014f;
    }

    /// <summary>The house ends where its parapets do. What goes over them meets the street.</summary>
    protected override SceneObject Ground() =>
        new("Ground Collider", new BoxCollider { Size = new(60, 10, 50), Center = new(-26.4f, -5.02f, -25.1f) }, new RigidBody { IsKinematic = true })
        {
            Layer = Layers.Scene, Tag = "ground",
        };

    private void Lift(SceneObject opening, SceneObject call)
    {
        foreach (string side in (string[])["left", "right"])
        {
            var leaf = Part("lift." + side)!;
            leaf.GetBelow<BoxCollider>()!.Object.Layer = leaf.Layer = Layers.Scene;
            leaf.Add(new RigidBody { IsKinematic = true });
        }
        var doors = new ElevatorDoors
        {
            leftDoor = Part("lift.left")!, rightDoor = Part("lift.right")!, gap = opening.Scale, width = opening.Scale.X / 2 - 0.1f,
        };
        Add(new SceneObject("Lift doors", doors) { LocalPosition = opening.Position, LocalRotation = opening.Rotation });
        call.Add(new RooftopElevator { doors = doors, ding = RoofSounds.Ding });
        call.Get<BoxCollider>()!.Enabled = true;
    }

    /// <summary>Its colours take turns with the beat, and so does the light on everybody.</summary>
    private void DanceFloor()
    {
        var floor = new GameLightGroup
        {
            activationEventList = [ItemComponent.ActivationEventType.OnStart], defaultPattern = LampsPattern.wave, timeBetweenStates = 60 / 118f * 2,
            keepsCommonTime = true,
        };
        foreach (var colour in show)
        {
            var (lit, dark) = (Part($"floor.{colour.Name}.on")!, Part($"floor.{colour.Name}.off")!);
            foreach (var part in (SceneObject[])[lit, dark]) foreach (var view in part.GetAllBelow<MeshView>()) view.CastsShadow = false;
            var lamp = new GameLightComponent { meshON = lit, meshOFF = dark };
            lamp.activateEvents.Add(() => colour.Level = 1);
            lamp.deactivateEvents.Add(() => colour.Level = 0.12f);
            floor.lamps.Add(lamp);
            Add(new SceneObject($"Floor {colour.Name}", lamp));
        }
        Add(new SceneObject("Dance floor", floor));
        Add(Switch(floor, new(-48.55f, 3.16f, -28.9f)));
    }

    /// <summary>Beside the turntables, for whoever thinks that he knows better.</summary>
    private static SceneObject Switch(GameLightGroup floor, Vector3 at)
    {
        var box = Model.Load("things/LightSwitch.glb").Build();
        box.Name = "Light switch";
        box.SetPose(at, Yaw.Turn(MathF.PI));
        var button = box.Child("part.button")!;
        var glow = button.Add(new GameLightComponent
        {
            lampType = LampType.Material, meshON = button, matON = new Material("lit") { Colour = new(1, 0.2f, 0.15f, 1), Glow = new(2, 0.16f, 0.1f) },
            matOFF = new Material("dark") { Colour = new(0.3f, 0.02f, 0.02f, 1) },
        });
        Buttons.Press(button, new SharedButton { states = dances.Length, directionVector = -Vector3.UnitY, takesBlows = true }, radius: 0.12f).Pressed += () =>
        {
            glow.ChangeState();
            floor.SetPattern(dances[(Array.IndexOf(dances, floor.defaultPattern) + 1) % dances.Length]);
        };
        return box;
    }

    /// <summary>Above the dancers, within reach of a long fist. Before the last blow its line gives way, and it is among them.</summary>
    private void Hang(SceneObject pinata, Vector3 hook)
    {
        const float Low = 3.9f; // units of line
        const int Holds = 4; // blows
        var eye = pinata.Child("marker.string")!;
        pinata.SetPose(hook - Vector3.UnitY * Low - eye.LocalPosition, Yaw.Turn(0.5f));
        pinata.Get<RigidBody>()!.Damping = 0.8f; // paper: it hangs still again before the next blow
        var hold = pinata.Add(new BallJoint { Anchor = eye.LocalPosition + Vector3.UnitY * Low, BreakForce = 900 });
        var line = new RopeCreator { endPoint = eye, ropeWidth = 0.05f };
        hold.Broken += () => line.endPoint = null;
        var tears = pinata.Add(new JointControlComponent { joint = hold, breakJointType = JointControlComponent.BreakJointType.OnActivated });
        tears.activateEvents.Add(() => line.endPoint = null);
        var blows = pinata.Add(new CounterComponent { activationEventList = [ItemComponent.ActivationEventType.OnTakeDamage], targetCount = Holds });
        blows.OnCounterReached.Add(tears.ActivateComponent);
        Add(new SceneObject("Pinata's line", line) { LocalPosition = hook });
    }

    /// <summary>Whoever is thrown against it learns what neon sounds like.</summary>
    private void Sign(SceneObject letters, SceneObject space)
    {
        letters.Layer = Layers.PropsLayer;
        letters.Add(new BoxCollider { Size = space.Scale, Center = new(0, space.Scale.Y / 2, 0) });
        letters.Add(new RigidBody { Mass = 3, AngularDamping = 1.2f });
        letters.Add(new HingeJoint { Axis = Vector3.UnitX, Anchor = new(0, space.Scale.Y, 0), Limits = (-40, 40) });
        var sparks = new ParticleSystem
        {
            glows = true, playOnStart = false, loop = false, duration = 0.7f, rate = 60, most = 50, life = (0.3f, 0.9f), speed = (2, 7), size = (0.03f, 0.07f),
            spread = 160,
            radius = 2, gravity = 1, stretch = 0.05f, startColour = new(1, 0.7f, 0.8f, 1), endColour = new(1, 0.1f, 0.3f, 0),
        };
        letters.Add(new SceneObject("sparks", sparks) { LocalPosition = new(0, space.Scale.Y / 2, 0) });
        letters.Add(new NeonSignLighting
        {
            flickerSounds = [.. Sounds.Neon], light = neon, flickerFX = sparks, lightingFX = Flames.Moths(letters, space.Scale),
        });
        Hangings.Creaks(letters);
    }

    private void Drop()
    {
        var voice = Add(new SceneObject("Scream", new AudioSource { SpatialBlend = 0.8f, MinDistance = 14 })).Get<AudioSource>()!;
        var whistle = Add(new SceneObject("Whistle", new AudioSource { SpatialBlend = 0.8f, MinDistance = 14 })).Get<AudioSource>()!;
        Below(new(-34, -9, 9), new(90, 14, 17));
        Below(new(Edge - 9, -9, -20), new(17, 14, 60));
        // With a body, for walkers know nothing of it then: looking for ways down there took as long as all the rest of the roof.
        Add(new SceneObject("Street", new BoxCollider { Size = new(260, 10, 260), Center = new(0, Street - 5, 0) }, new RigidBody { IsKinematic = true })
        {
            Layer = Layers.Scene, Tag = "ground",
        });
        Add(new SceneObject("Pavement", new BoxCollider { Size = new(260, 5, 260), Center = new(0, Street + 2, 0), IsTrigger = true },
            new StreetBelow { thuds = Sounds.Falls, carAlarm = RoofSounds.CarAlarm },
                new EnemyBackCheck { freezeEnemy = true, delayToDestroyEnemy = StreetBelow.Lies, unlockAchievement = true }));

        void Below(Vector3 middle, Vector3 size) => Add(new SceneObject("Edge", new BoxCollider { Size = size, IsTrigger = true },
            new EnemyFallArea { stayDown = true }, new FallingEffect { fallingAudioClip = RoofSounds.Screams, audioSource = voice },
            new FallingEffect { onlyEnemies = false, fallingAudioClip = [RoofSounds.Whistle], audioSource = whistle })
        { LocalPosition = middle });
    }

    /// <summary>Four letters and some roses are all that keeps people on the roof.</summary>
    private void AtTheEdge(Markers roof)
    {
        foreach (var letter in (Template[])[Wedding.LetterL, Wedding.LetterO, Wedding.LetterV, Wedding.LetterE]) Put(letter, roof.One(letter.Name + ".0"));
        foreach (var gap in roof["Trellis"]) Put(Wedding.Trellis, gap);
    }

    private void Scaffold(SceneObject foot, SceneObject top, SceneObject towards)
    {
        GivesWay[] storeys = [Put(Wedding.ScaffoldFoot, foot).Get<GivesWay>()!, Put(Wedding.ScaffoldTop, top).Get<GivesWay>()!];
        Add(new SceneObject("Scaffolding", new FallingScaffolding { storeys = storeys, FallDirection = towards }) { LocalPosition = foot.Position });
    }

    /// <summary>Somebody has hidden something in it for the bride.</summary>
    private void Cake(SceneObject table)
    {
        var (cake, egg) = (Put(Wedding.WeddingCake, table), Add(PickledEgg.In(Scene)));
        egg.SetActive(false);
        foreach (var view in cake.GetAllBelow<MeshView>()) view.CastsShadow = false; // on white linen its shadow looks like soot
        cake.Get<ExploderObject>()!.onExplodeHandler += () =>
        {
            egg.SetPose(cake.Position + Vector3.UnitY * 0.1f, Quaternion.Identity);
            Manager.After(1, () => egg.SetActive(true)); // when the sugar has stopped flying
        };
    }

    /// <summary>Over the houses, and round to face the patrons.</summary>
    private static void FlyIn(SceneObject police)
    {
        Tween.Path(police, [new(-32.48f, 60, -34.1f), new(-32.48f, 13.97f, 27.3f)], 7).Ease = Eases.OutCirc;
        Tween.Turn(police, Yaw.Turn(MathF.PI), 3, delay: 4);
    }

    private static void Helicopter(SceneObject police)
    {
        foreach (string rotor in (string[])["rotor", "tail"]) police.Below("part." + rotor)!.Add(new HelicopterRotation());
        police.Get<AudioSource>()!.PlayOnStart = true;
        police.Add(new SceneObject("rotor", new AudioSource { Clip = RoofSounds.Rotor, Loop = true, PlayOnStart = true, SpatialBlend = 1, MinDistance = 16 }));
        police.Below("marker.searchlight")!.Add(new LightCone { colour = new(0.85f, 0.92f, 1), angle = 26, reach = 70, strength = 5, haze = 0.4f });
    }

    private void Vent(SceneObject shaft, SceneObject grate)
    {
        const float Rim = 0.5f, Elbows = 0.1f, Step = 1.2f; // units
        var draught = new GravityForceBehaviour
        {
            collisionType = SimpleCollisionBehaviour.CollisionType.Trigger, targetForce = 9, calm = 1.4f, hold = 1.6f, gusts = 9, tires = 5, toss = 26,
            warns = 100, // now and then somebody is new here
        };
        shaft.Add(draught);
        var air = shaft.Get<BoxCollider>()!;
        float half = air.Size.X / 2;
        // It blows in the middle: whoever goes round between grate and pool, to the corner behind it, passes close by.
        (air.Size, air.Enabled) = (air.Size - new Vector3(2 * Rim, 0, 2 * Rim), true);
        // most know it by now, and go round it
        Add(new SceneObject("Draught", new NavObstacle { Radius = 0, HalfSize = new(half + Elbows) }, new KeptOff { draught = draught, reach = half + Step })
        {
            LocalPosition = grate.Position with { Y = 0 },
        });
        shaft.Add(new SceneObject("steam", new ParticleSystem
        {
            shape = ParticleShape.Smoke, rate = 22, life = (1.2f, 2.2f), speed = (3.5f, 6), size = (0.5f, 1.1f), growth = 1.6f, spread = 12, radius = 2,
            gravity = -0.05f,
            startColour = new(1, 0.75f, 0.6f, 0.12f), endColour = new(0.6f, 0.5f, 0.8f, 0),
        })
        { Position = grate.Position, Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, -MathF.PI / 2) });
    }

    /// <summary>An infinity pool: it ends where the roof does, and takes along whoever is in it.</summary>
    private void Pool(SceneObject water)
    {
        water.Add(new BuoyantArea { buoyancyForce = 38, current = 9, drag = 2.2f, Splashed = Splash });
        water.Add(new DisableAgent());
        water.Get<BoxCollider>()!.Enabled = true;
        Part("water")!.Add(new ScrollMaterialTexture { movementMask = -Vector2.UnitY, movementVelocity = 0.2f });
    }

    private void Splash(Vector3 at)
    {
        if (Time.Now < dryUntil) return; // a body is sixteen splashes
        dryUntil = Time.Now + 0.4f;
        SoundManager.instance.OrNull()?.playSound(RoofSounds.Splash, at, 1);
        Plunge.Make(at, Rotations.Facing(Vector3.UnitY));
    }
}
