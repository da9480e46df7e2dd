namespace LastOrders.Content;

/// <summary>Thirty metres to a red door, and forwards is the only way.</summary>
public sealed class AlleyBar : Bar
{
    private const int Refuge = 8;   // no wave sends that number: its home is where Mick runs when he has had enough for the first time
    private const float Stretch = 12; // units that somebody follows who has been passed
    private const float LastWall = -88; // with the red door in it: a little before it

    private static readonly Vector3[] Drains = [new(-12, 0.1f, 0.6f), new(-36, 0.1f, -1.5f), new(-61.5f, 0.1f, 1.2f), new(-81.6f, 0.1f, -0.6f)];

    /// <summary>On dumpsters, a skip, a sofa, and beside the last door.</summary>
    private static readonly Vector3[] Cats =
        [new(-6.9f, 3.66f, -5.25f), new(-77.1f, 3.66f, 5.4f), new(-59.7f, 3.72f, -12.6f), new(-26.7f, 2.76f, 13.05f), new(-81, 0, 5.85f)];

    public override GameScene Scene => GameScene.AlleyBar;
    public override int Number => 3;
    public override Patron[] Patrons => AlleyBarPatrons.All;
    public override int[] Waves => [0, 1, 2, 3, 4, 5, 6, 0, 1, 7, 0, 2, 9, 3, 10, 4, 11, 5, 12, 6, 13, 7, 14];
    protected override VenueRules Rules => new() { breath = 3.3f, mercies = 4, cameraFollows = true, firstSight = Rotations.Facing(new(-1, -0.08f, -0.05f)) };

    private readonly LampGroup red = new("red", new(1, 0.07f, 0.04f)), fire = new("fire", new(1, 0.42f, 0.12f));

    public override (Patron Who, Vector3 At, float Degrees)[] Extras => AlleyBarPatrons.Extras;
    protected override string Player => "speakers";
    protected override int Station => Stations.Island;
    protected override float? MusicReaches => 110;
    protected override RoomEcho Echo => new() { size = 1.3f, seconds = 1.5f, share = 0.09f };

    private const int Corners = 10;

    /// <summary>On the dumpsters: somebody will come back for it.</summary>
    protected override Vector3[] Shelf => [new(-7.4f, 3.7f, -5.5f), new(-6.1f, 3.7f, -5.4f), new(-38.4f, 3.7f, -5.5f), new(-37.3f, 3.7f, -5.4f)];

    protected override void Furnish(Markers alley)
    {
        base.Furnish(alley);
        Neighbours(alley);
        Furniture(alley);
        Manager.Quarrel.aggressionMaxDistance = 15; // from farther away he would turn back at once
        Manager.alleyCrawlPositions = [.. Enumerable.Range(0, Corners).Select(static i => new Vector3(-9 - 8.2f * i, 0, i % 2 == 0 ? 4.6f : -4.6f))];
        Manager.hasSpecialEnemySpawn = true; // all are there from the beginning, and have several places
        for (int id = 0; id < Homes.Children.Count; id++)
        {
            var home = Homes.Children[id];
            home.Get<CharacterSpot>()!.NPC_ID = id >= Patrons.Length ? -1 : id < Refuge ? id : id == Refuge ? 0 : id - 1; // in the order of their arrival
            // nobody follows from corner to corner, nor through the red door
            if (home.Position.X - Stretch > LastWall) home.Add(new SceneObject("next", new CharacterSpot { NPC_ID = -1 })).Position =
                new(home.Position.X - Stretch, 0, Math.Clamp(home.Position.Z, -4, 4));
        }
        CutOff(Homes.Children[0], Homes.Children[Refuge]);
        Add(Carton.Around(Home(AlleyBarPatrons.Zed), Array.IndexOf(Patrons, AlleyBarPatrons.Zed)));
    }

    private CharacterSpot Home(Patron patron) => Homes.Children[Array.IndexOf(Patrons, patron)].Get<CharacterSpot>()!;

    /// <summary>Whoever drives Mick past this corner has cut off his way back: the next time he is beaten he has nowhere to run.</summary>
    private void CutOff(SceneObject corner, SceneObject refuge)
    {
        var line = new BoxCollider { Size = new(2, 6, 30), IsTrigger = true };
        var past = new EnemyPositionSwitcher { boxCollider = line, removeSpotOnTrigger = [corner.Get<CharacterSpot>()!] };
        Add(new SceneObject("Cut off", line, past) { LocalPosition = Vector3.Lerp(corner.Position, refuge.Position, 0.35f) with { Y = 3, Z = 0 } });
    }

    private void Furniture(Markers alley)
    {
        foreach (var part in Content.Furniture.Laid(Gadgets.ShoppingCart, new(-17, 0, 3.9f), 100)) Add(part);
        foreach (var part in Content.Furniture.Laid(Gadgets.Skateboard, new(-7, 0.05f, 4.9f), 80)) Add(part);
        foreach (var part in Content.Furniture.Laid(Gadgets.TrashCan, new(-1.5f, 0, 4.8f), 100)) Add(part);
        foreach (var part in Content.Furniture.Laid(Household.FryingPan, new(-51.4f, 3.14f, 2.75f), Household.OnTheStove(1.9f))) Add(part);
        Stall();
        Add(Shack.At(new(-35.8f, 0, 10.2f), () => Home(AlleyBarPatrons.Rocco).ForceChangeSpot()));
        foreach (var part in Linen.Tarpaulin(new(-38.7f, 3.6f, -5.55f), box: new(5.04f, 2.16f), size: new(3.6f, 2.8f), off: new(1.3f, 0.5f))) Add(part);
        Tape(Part("tape")!, Add(alley.Area("tape")));
        Vent(Add(alley.Area("vent")), alley.One("steam"));
        foreach (var part in Household.Dryer(new(-12.7f, 0, -5.7f), yaw: 0)) Add(part);
        foreach (var drain in Drains) Add(Breath(drain));
        Add(Rat(new(-3.4f, 0, 5.3f), new(-7.5f, 0, 3.9f), Drains[0]));
        Add(Rat(new(-42.2f, 0, -4.9f), new(-39, 0, -4.2f), Drains[1]));
        Add(Rat(new(-66.3f, 0, 4.9f), new(-64, 0, 3.4f), Drains[2]));
        foreach (var cat in Cats) Add(Cat(cat));
        Drum(alley.One("fire"));
        foreach (var brick in Breakables.Wall(new(-69.2f, 0, -6.3f))) Add(brick); // somebody wanted to be alone with it
        Sign(Part("sign.bar")!, alley.One("signSpace"));
        Door(Part("redDoor")!);
        Part("beacon")!.Add(new SceneObject("beam", new PoliceCarLightRotation(),
            new LightCone { colour = new(1, 0.5f, 0.08f), angle = 38, reach = 26, strength = 2.4f, haze = 0.25f })
        {
            LocalPosition = new(0, 0.25f, 0),
        });
    }

    /// <summary>It lives down there, and was only out for dinner.</summary>
    private static SceneObject Rat(params Vector3[] home)
    {
        const float Speed = 8; // units a second
        var spline = new Spline { Points = home };
        var picture = Model.Load("things/Rat.glb").Build();
        var way = new MovementAlongSpline
        {
            splineToTraverse = spline, alignRotationToSpline = true, loopMovement = false, destroyAfterDone = true,
            speedToMoveAlongSpline = Speed / spline.Length * 1000 / World.FramesPerSecond,
        };
        var rat = new SceneObject("Rat", way, new SphereCollider { Radius = 5, IsTrigger = true },
            new Skittish { picture = picture, way = way, squeak = Squeal })
        {
            LocalPosition = home[0], LocalRotation = Rotations.Facing(home[1] - home[0]),
        };
        rat.Add(picture);
        var all = new SceneObject("Rat's way", spline);
        all.Add(rat);
        return all;
    }

    private static readonly AudioClip Squeal = new("Squeal", 0.5f, static () => new Sketch(0.5)
        .Sine(0, 2300, 3400, 0.05, 0.004, 0.09, 1).Sine(0.13, 2900, 2100, 0.05, 0.004, 0.08, 0.8).Sine(0.24, 3100, 2500, 0.04, 0.004, 0.06, 0.6)
        .Burst(0, 4200, 0.8, 0.01, 0.2, 0.1).Faded().Loud(-24).Samples);

    /// <summary>One is Kevin. Which one, they don't say.</summary>
    private static SceneObject Cat(Vector3 at)
    {
        var cat = new SceneObject("Cat", new SphereCollider { Radius = 0.4f }, new SphereCollider { Radius = 0.55f, IsTrigger = true },
            new TouchyPet { answers = Meows })
        { LocalPosition = at + Vector3.UnitY * 0.6f };
        cat.Add(Buttons.Grip(cat, GrabbableEntity.Fixture.Pressed));
        return cat;
    }

    private static readonly AudioClip[] Meows = [.. new[] { 1, 1.18, 0.86 }.Select(static (pitch, i) => new AudioClip("Meow" + i, 0.8f, () => Meow(pitch)))];

    /// <summary>A voice whose mouth opens and closes again.</summary>
    private static float[] Meow(double pitch)
    {
        const double Long = 0.7;
        double phase = 0;
        return new Sketch(0.8).Draw(0, Long, time =>
        {
            double share = time / Long, hertz = pitch * (430 + 290 * Math.Sin(Math.PI * Math.Pow(share, 0.7)));
            double mouth = pitch * (share < 0.3 ? 2300 - 3300 * share : 1310 - 700 * (share - 0.3)), sum = 0;
            phase += Math.Tau * hertz / Sketch.Rate;
            for (int tone = 1; tone <= 9; tone++) sum += Math.Sin(tone * phase) * (0.12 / tone + Math.Exp(-Math.Pow((tone * hertz - mouth) / 420, 2)));
            return sum * Math.Sin(Math.PI * Math.Pow(share, 0.6));
        }).Faded().Loud(-20).Samples;
    }

    /// <summary>It is warmer down there.</summary>
    private static SceneObject Breath(Vector3 drain) => new("breath", new ParticleSystem
    {
        shape = ParticleShape.Smoke, rate = 7, life = (2.2f, 4), speed = (0.7f, 1.5f), size = (0.5f, 0.9f), growth = 2.4f, spread = 16, radius = 0.7f,
        gravity = -0.015f,
        startColour = new(0.7f, 0.86f, 0.9f, 0.13f), endColour = new(0.5f, 0.66f, 0.72f, 0),
    })
    {
        LocalPosition = drain, LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, -MathF.PI / 2),
    };

    /// <summary>Whoever is thrown into Mo's kitchen has it on his head.</summary>
    private void Stall()
    {
        var stall = new SceneObject("Stall", new AudioSource { SpatialBlend = 1, MinDistance = 8 });
        foreach (var part in Parts("stall"))
        {
            foreach (var collider in part.GetAllBelow<Collider>()) collider.Object.Layer = Layers.Scene;
            part.Add(new RigidBody { IsKinematic = true });
            part.Add(new ActivateCharacters());
            part.Add(new BuildingPart { hitSoundClip = Whim.Pick(Sounds.WoodKnocks) });
            part.SetParent(stall);
        }
        Roast(stall.Child("part.stall.spit")!, stall.Child("part.stall.counter")!);
        stall.Child("part.stall.front0")!.Add(new NavObstacle { HalfSize = new(2.8f, 0.5f), Radius = 0.1f, Holds = true }); // or all walk through the counter
        var building = new BreakableBuilding
        {
            breakingSound = Sounds.WoodBreaks[0], fallingPipeSounds = Sounds.MetalKnocks, fallingWoodSounds = Sounds.WoodKnocks,
            fallingMultipleWoodSounds = Sounds.WoodBreaks,
            individualSmokeEffect = Flames.Puff, forceOfFall = new(0, 2, -9), torqueOfFall = new(-6, 0, 2),
        };
        building.Falls.Add(() => Home(AlleyBarPatrons.Mo).ForceDeath());
        var middle = stall.Children.Aggregate(Vector3.Zero, static (sum, part) => sum + part.Position) / stall.Children.Count;
        building.groundEffect = Add(Flames.DustCloud(middle));
        stall.Add(building);
        Add(stall);
        Add(new SceneObject("falls", new BoxCollider { Size = new(16, 10, 14), IsTrigger = true }, new ItemNetworkSettingsArea()) { LocalPosition = middle });
    }

    /// <summary>It turns, and browns, on whatever is left of the counter.</summary>
    private static void Roast(SceneObject spit, SceneObject counter)
    {
        foreach (var view in spit.GetAllBelow<MeshView>()) view.Enabled = false;
        spit.Position = spit.Position with { Z = counter.Position.Z };
        var roast = spit.Add(Model.Load("things/MeatSpit.glb").Build());
        roast.Child("part.meat")!.Add(new SpinBehaviour { axis = Vector3.UnitY, speed = 0.6f });
    }

    private static void Tape(SceneObject strip, SceneObject across)
    {
        var wide = new NavObstacle { HalfSize = new(0, across.Get<BoxCollider>()!.Size.Z / 2), Radius = 0.2f };
        var onTheFloor = across.Add(new SceneObject("obstacle", wide) { LocalPosition = -Vector3.UnitY * across.Position.Y });
        across.Add(new RibbonManager { ribbon = strip, navMeshObstacle = onTheFloor, snap = Sounds.Swings[0] });
        across.Add(new AdjustClientCollider());
        across.Get<BoxCollider>()!.Enabled = true;
    }

    /// <summary>Somebody's laundry breathes out here. It takes people along.</summary>
    private static void Vent(SceneObject shaft, SceneObject grate)
    {
        shaft.Add(new GravityForceBehaviour
        {
            collisionType = SimpleCollisionBehaviour.CollisionType.Trigger, targetForce = 10, calm = 1.4f, hold = 1.8f, gusts = 6, tires = 2.5f, toss = 22,
        });
        shaft.Add(new DisableAgent());
        shaft.Get<BoxCollider>()!.Enabled = true;
        Add(shaft, grate, new()
        {
            shape = ParticleShape.Smoke, rate = 60, life = (1, 1.7f), speed = (5, 8), size = (0.6f, 1.1f), growth = 2, spread = 6, radius = 1.1f,
            gravity = -0.03f,
            startColour = new(0.80f, 0.96f, 1, 0.42f), endColour = new(0.6f, 0.78f, 0.86f, 0),
        });
    }

    private void Drum(SceneObject embers)
    {
        var fireplace = Add(new SceneObject("Drum", new TiredTube { lamps = fire },
            new SphereCollider { Radius = 0.7f, IsTrigger = true, Center = new(0, 0.5f, 0) }, new Flame(),
                new DamageVisualEffectDealer { element = Element.Fire })
        { LocalPosition = embers.Position });
        fireplace.Add(Flames.Large.Build());
        Add(Hazards.Fire(embers.Position + Vector3.UnitY * 0.5f, 0.8f));
    }

    private static void Add(SceneObject to, SceneObject at, ParticleSystem steam) =>
        to.Add(new SceneObject("steam", steam)).SetPose(at.Position, Quaternion.CreateFromAxisAngle(Vector3.UnitX, -MathF.PI / 2));

    private void Sign(SceneObject letters, SceneObject space)
    {
        letters.Layer = Layers.PropsLayer;
        letters.Add(new BoxCollider { Size = space.Scale, Center = new(0, space.Scale.Y / 2, 0) });
        letters.Add(new RigidBody { Mass = 4, AngularDamping = 1.2f });
        letters.Add(new ActivateCharacters());
        // a chair tears it down
        var hinge = letters.Add(new HingeJoint { Axis = Vector3.UnitX, Anchor = new(0, space.Scale.Y, 0), Limits = (-35, 35), BreakForce = 1500 });
        Hangings.Creaks(letters, hinge, at: 4); // and so does a good push, a moment later
        letters.Add(new NeonSignLighting { flickerSounds = [.. Sounds.Neon], light = red, lightingFX = Flames.Moths(letters, space.Scale) });
    }

    /// <summary>Leon has the list. When he is gone, nobody asks for it.</summary>
    private void Door(SceneObject leaf)
    {
        leaf.Add(new RigidBody { IsKinematic = true });
        leaf.Add(new DoorOpening { swing = -105, seconds = 1.6f });
        leaf.Add(new DoorKeeper { keeper = AlleyBarPatrons.Leon.Name, creak = Sounds.DoorCreak });
    }

    protected override void Shine(PlaceLight light)
    {
        light.groups = [red, fire];
        light.fog = new(0.010f, 0.024f, 0.030f);
        light.fogDensity = 0.004f;
    }

    protected override Template Invitation(Patron patron, int id) => new(patron.Name, () =>
    {
        var made = patron.Template(id).Build();
        made.Add(new AlleyEnemy { enemy = made.GetBelow<EnemyBip>(inactive: true) });
        return made;
    });
}
