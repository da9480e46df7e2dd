namespace LastOrders.Content;

/// <summary>The street at night. Every door leads somewhere; the boarded-up ones aren't there yet.</summary>
public sealed class MainMenu : Venue
{
    public override GameScene Scene => GameScene.MainMenu;
    public override int Number => 10;
    public override IEnumerable<string> Models => ["cast/Gary.glb"]; // he dances on the store

    /// <summary>Where one has something to do in a street, and where one looks then.</summary>
    private static readonly (Vector3 At, float Degrees)[]
        East = [(new(12.9f, 0, 9.6f), 60), (new(8.4f, 0, 19.5f), 15), (new(11.7f, 0, -1.2f), 120)],
        West = [(new(-9.9f, 0, 12.6f), -70), (new(-8.7f, 0, 19.2f), 10), (new(-11.4f, 0, -6.6f), -110)],
        South = [(new(5.1f, 0, -15.6f), 175), (new(-4.8f, 0, -16.5f), -170), (new(10.2f, 0, -9.9f), -60)];

    /// <summary>They are on their way to another bar, and have time. Whoever is struck goes home through the alley.</summary>
    private static readonly (Patron Who, (Vector3 At, float Degrees)[] Way)[] Passersby =
    [
        (Friends.Kai.Extra("BarArmsCrossed"), East),
        (Friends.Paloma.Extra("BarPhone"), West),
        (Friends.Tracy.Extra("BarTalk"), South),
    ];

    private static readonly Vector3 OnABarrel = new(-14.2f, 2.8f, 10.2f), BesideTheStart = new(-8.5f, 0, 1.1f);

    private static readonly Template[] SkyBangs =
    [
        SkyBang("Red", new(1, 0.12f, 0.08f, 1)), SkyBang("Gold", new(1, 0.62f, 0.15f, 1)), SkyBang("Green", new(0.15f, 1, 0.3f, 1)),
        SkyBang("Blue", new(0.2f, 0.45f, 1, 1)), SkyBang("Pink", new(1, 0.25f, 0.7f, 1)),
    ];

    /// <summary>A ball of stars that hangs for a moment, and what it does to the houses.</summary>
    private static Template SkyBang(string name, Vector4 colour) => new("SkyBang" + name, () =>
    {
        var bang = new SceneObject("",
            Blasts.Once(ParticleShape.Soft, 130, (0.9f, 1.7f), (8, 9.5f), (0.16f, 0.3f), 180, colour, colour with { W = 0 }, glows: true, drag: 1.6f,
            gravity: 0.12f),
            new Flash { colour = new(colour.X, colour.Y, colour.Z), strength = 5, reach = 46, seconds = 0.7f });
        bang.Add(new SceneObject("glitter",
            Blasts.Once(ParticleShape.Spark, 90, (0.4f, 1.2f), (3, 13), (0.08f, 0.16f), 180, Vector4.One, colour with { W = 0 }, glows: true, drag: 2,
            gravity: 0.3f, stretch: 0.04f)));
        return bang;
    });

    protected override RoomEcho Echo => new() { size = 1.6f, seconds = 1.4f, share = 0.04f }; // two rows of houses, and the sky

    protected override void Furnish(Markers street)
    {
        var door = street.One("entrance.ModernBar").Position;
        foreach (var start in street["player"]) start.LocalRotation = Yaw.Turn(Yaw.Of(door - start.Position)); // straight ahead is the way in
        var reader = street["player"][0].Position;
        if (WalkOut.TakeLast() is { } walk && street.Has("entrance." + walk.House)) GoOn(street, walk);
        base.Furnish(street);
        // the street's floor ends before its gate
        foreach (string part in (string[])["entrance.Carnival", "closedSign.Carnival"]) street.One(part).Position += Vector3.UnitZ * 1.4f;
        foreach (var venue in Venues.All) if (!venue.IsClosed && street.Has("entrance." + venue.Scene)) Open(street, venue.Scene);
        Add(HeightBoard(street.One("slider")));
        Add(Poster(BesideTheStart, reader));
        Placed<Glass>()!.Object.Add(new StreetIntro());
        Part("bigWheel")!.Add(new SpinBehaviour { axis = Vector3.UnitZ, speed = 0.11f });
        Add(Dancer(street.One("dancer")));
        Add(PhotoTablet.Lying(OnABarrel, 2.4f));
        Manager.doorLeft = Leaf("door.left", swing: 75);
        Manager.doorRight = Leaf("door.right", swing: -75);
        Windows();
        Decorate();
        Add(Boards.ScoreBoard(Part("scoreBoard")!, new(7.2f, 3.75f), Scores, hiddenAbove: 20));
        Scores.rockets = Add(new SceneObject("Rockets", new RocketShow { bangs = SkyBangs, whistle = Bangs.Whistle, bang = Bangs.Ball })).Get<RocketShow>();
        LetPeoplePass(street.One("entrance.AlleyBar").Position);
        Add(new SceneObject("GameFinishCheck", new GameFinishCheck()));
        Add(new SceneObject("Music", new AudioSource
        {
            Clip = Sounds.MenuMusic, Group = AudioGroup.Music, Loop = true, PlayOnStart = true, Volume = 0.4f,
        }));
    }

    /// <summary>Whoever has left a house on foot stands before its door, his friends beside him, and looks at the door to which he was going.</summary>
    private static void GoOn(Markers street, WalkOut.Walk walk)
    {
        const float Steps = 6.5f, Beside = 2.2f, PastThePoster = 5.4f; // units: out of the door's reach, with both arms
        var door = street.One("entrance." + walk.House);
        var (outward, right) = (-door.Forward, Vector3.Transform(Vector3.UnitX, door.Rotation));
        float past = walk.House == GameScene.AlleyBar ? PastThePoster : 0;
        foreach (var (i, start) in street["player"].Index())
        {
            start.Position = (door.Position + outward * (Steps + i / 3 * Beside) + right * (past + Beside * (i % 3 == 2 ? -1 : i % 3))) with { Y = 0 };
            start.LocalRotation = Yaw.Turn(walk.Towards is { } next && street.Has("entrance." + next)
                ? Yaw.Of(street.One("entrance." + next).Position - start.Position)
                : Yaw.Of(outward) + walk.Turn);
        }
    }

    /// <summary>There is always a wind in this street, and always something to celebrate.</summary>
    private void Decorate()
    {
        Add(new SceneObject(SoftSolver.SharedName, new SoftSolver { wind = new(3, 0.4f, 9) }));
        Add(Linen.Pennants(new(-14.8f, 11.2f, 5), new(14.8f, 11.6f, 2), 18));
        var more = new SceneObject("More pennants", new PlatformSpecificObject());
        more.Add(Linen.Pennants(new(-14.8f, 11.4f, -14), new(14.8f, 11, -11.5f), 18)); // none before the sign that everybody looks for
        Add(more);
        Add(Linen.Flag(new(-15.2f, 7.8f, -6.9f), MathF.PI / 2, new(0.02f, 0.08f, 0.3f, 1), new(0.85f, 0.82f, 0.74f, 1), new(0.02f, 0.08f, 0.3f, 1)));
    }

    private void LetPeoplePass(Vector3 alley)
    {
        Settle([.. Passersby.Select(static (person, id) =>
            (On(person.Way, person.Who, id), person.Way[0].At, Yaw.Turn(float.DegreesToRadians(person.Way[0].Degrees)), true))]);
        Manager.nearTheDoorPos = Add(new SceneObject("Before the alley") { LocalPosition = alley.AddX(2.4f) with { Y = 0 } });
        Manager.outTheBarPos = Add(new SceneObject("Home", new EnemyOutTheBarPosition(), new BoxCollider { Size = new(2.4f, 6, 5), IsTrigger = true })
        {
            LocalPosition = alley.SubtractX(5.4f) with { Y = 0 },
        });

        static Template On((Vector3 At, float Degrees)[] way, Patron who, int id) => new(who.Name, () =>
        {
            var made = who.Template(id).Build();
            var enemy = made.GetBelow<EnemyBip>(inactive: true)!;
            enemy.habits.Add(new Errands(enemy, way));
            return made;
        });
    }

    /// <summary>Units. Where the floor ends, the whole player shall stand in the door, not just his nose.</summary>
    private const float Threshold = 0.6f;

    private void Open(Markers street, GameScene bar)
    {
        var door = new BarLoader { destination = bar, loadSceneEffect = Sounds.DoorCreak };
        Part("boards." + bar)?.Destroy();
        if (street.Has("glimpse." + bar)) Add(Glimpse(street.One("glimpse." + bar), bar));
        var entrance = Add(street.Area("entrance." + bar, door));
        entrance.Get<BoxCollider>()!.Size += Vector3.UnitZ * (2 * Threshold);
        var sign = Add(ClosedSign(street.One("closedSign." + bar), door));
        if (bar == GameScene.RooftopBar) sign.Get<CloseSignLogic>()!.elevatorEnter = Lift(street.One("closedSign." + bar));
        if (bar == GameScene.Airport) Luggage(street.One("entrance." + bar), door);
        if (Part("sign.open." + bar) is { } letters) sign.Get<CloseSignLogic>()!.lights = [letters, street.One("lamp.open." + bar)];
    }

    /// <summary>Of the first bar's door. It was made standing open, and its hinge is where it is shut when it is turned half round.</summary>
    private SceneObject Leaf(string name, float swing)
    {
        var leaf = Part(name)!;
        var shut = leaf.Rotation * Yaw.Turn(float.DegreesToRadians(-swing));
        Add(new SceneObject("hinge") { LocalPosition = leaf.Position, LocalRotation = shut * Yaw.Turn(MathF.PI) }).Add(leaf, keepWorldPose: true);
        leaf.Add(new DoorOpening { swing = swing });
        return leaf;
    }

    /// <summary>It stands beside the bus. Whoever puts it in has to go along.</summary>
    private void Luggage(SceneObject entrance, BarLoader door)
    {
        var suitcase = Add(Travel.SuitcaseRed.Build());
        suitcase.SetPose(entrance.Position.AddX(3.2f).AddZ(2.4f) with { Y = 0.05f }, Yaw.Turn(0.5f));
        door.Object.Add(new ChangeSceneTrigger { ChangeToScene = door, WhenTriggeredBy = suitcase });
    }

    /// <summary>A round cabin: its doors of brass staves run along their curve into the wall.</summary>
    private ElevatorEnter Lift(SceneObject doorway)
    {
        const int Staves = 7;
        const float Radius = 4, Height = 6.8f, Wide = 40f / Staves; // units, units, degrees
        var brass = Shapes.Box(new(0.42f, Height, 0.12f), new Material("brass") { Colour = new(0.62f, 0.40f, 0.12f, 1), Roughness = 0.35f, Metal = 0.6f });
        SceneObject Door(float from)
        {
            var door = Add(new SceneObject("Lift door")
            {
                LocalPosition = (doorway.Position + doorway.Forward * (Radius + 0.4f)) with { Y = 0 }, LocalRotation = doorway.Rotation,
            });
            for (int i = 0; i < Staves; i++)
            {
                var turn = Yaw.Turn(float.DegreesToRadians(from + (i + 0.5f) * Wide));
                door.Add(new SceneObject("stave", new MeshView(brass))
                {
                    LocalPosition = Vector3.Transform(new(0, Height / 2, -Radius), turn), LocalRotation = turn,
                });
            }
            return door;
        }
        var before = new BoxCollider { Size = new(7, 6, 7), IsTrigger = true };
        var lift = new ElevatorEnter { leftDoor = Door(34), rightDoor = Door(-78), ding = RoofSounds.Ding, needle = Needle(Part("lift.needle")!) };
        lift.navMeshObstacle =
            Add(new SceneObject("Lift is shut", new NavObstacle { Radius = 2.2f }) { LocalPosition = (doorway.Position - doorway.Forward) with { Y = 0 } });
        Add(new SceneObject("Lift", before, lift) { LocalPosition = doorway.Position - doorway.Forward * 3 });
        return lift;
    }

    /// <summary>It points at the roof, until the lift is called.</summary>
    private static SpinBehaviour Needle(SceneObject needle)
    {
        var (up, down) = (Quaternion.CreateFromAxisAngle(Vector3.UnitZ, -1.1f), Quaternion.CreateFromAxisAngle(Vector3.UnitZ, 1.1f));
        needle.LocalRotation = up;
        return needle.Add(new SpinBehaviour
        {
            loop = false, playOnStart = false, endRotation = new SceneObject("down") { LocalRotation = down }, duration = 1.2f,
            easeType = Eases.OutBounce,
        });
    }

    /// <summary>What can be seen of it through its door.</summary>
    internal static SceneObject Glimpse(SceneObject place, GameScene bar) =>
        new("glimpse", new PictureView { picture = PictureFile.Load($"places/{bar}.jpg"), size = new(place.Scale.X, place.Scale.Y) })
        {
            LocalPosition = place.Position, LocalRotation = place.Rotation,
        };

    /// <summary>Hangs there while the bar is beaten.</summary>
    private static SceneObject ClosedSign(SceneObject place, BarLoader door)
    {
        var sign = Model.Load("things/ClosedSign.glb").Build();
        sign.SetPose(place.Position, place.Rotation);
        var pieces = new Pieces(sign, mass: 10, Stuff.Wood);
        pieces.FlyFrom(new Vector3(0, 2, -2)); // into the bar
        foreach (var part in sign.Children) if (part.Has<Collider>()) part.Layer = Layers.Scene;
        sign.Add(new RigidBody { IsKinematic = true });
        sign.Add(new CloseSignLogic { destination = door.destination, barLoader = door, eforce = pieces.Push });
        sign.Add(new StaticDestructibleObject { explodeAudio = Whim.Pick(Stuff.Wood.Breaks) });
        return sign;
    }

    /// <summary>On the roof of the corner store, in its light.</summary>
    private static SceneObject Dancer(SceneObject place)
    {
        var dancer = PlasticGary.At(place.Position, place.Rotation, scale: 1.4f);
        dancer.Add(new SceneObject("lamp", new LightCone { colour = new(1, 0.85f, 0.6f), angle = 80, reach = 14, strength = 2, haze = 0 })
        {
            LocalPosition = new(0, 0.2f, 3.2f), LocalRotation = Rotations.Facing(new(0, 0.7f, -1)),
        });
        return dancer;
    }

    /// <summary>People live up there: they come home late, and go to bed when they please.</summary>
    private void Windows()
    {
        foreach (var (x, y) in ((float, float)[])[(-12.4f, 15.22f), (0.4f, 15.22f), (12.6f, 12.08f), (6.6f, 18.08f), (12.6f, 18.08f)])
            Blind(new(x, y, 25.43f), 0);
        Blind(new(-15.53f, 12.83f, 22.25f), -90);
        Blind(new(-15.53f, 13.88f, -12), -90);
        Blind(new(15.53f, 13.88f, -17.7f), 90);
        Blind(new(15.53f, 13.88f, -24.8f), 90);

        void Blind(Vector3 middle, float degrees)
        {
            var blind = new PictureView { size = new(2.76f, 4.36f), colour = new(0.006f, 0.008f, 0.014f, 0.9f), Enabled = Whim.Of(0.3f) };
            Add(new SceneObject("window", blind, new SwitchMaterialOnDisappear { blind = blind })
            {
                LocalPosition = middle, LocalRotation = Yaw.Turn(float.DegreesToRadians(degrees)),
            });
        }
    }

    /// <summary>On the chalk board: how tall the player wants to be.</summary>
    private static SceneObject HeightBoard(SceneObject place)
    {
        var (width, height) = (place.Scale.X, place.Scale.Y);
        var centimetres = new ValueTextTranslator("ID_SETUP_CM", "{0} cm");
        var slider = new Slider { size = new(width, height * 0.4f) };
        var board = new SceneObject("Height", slider, new HeightSlider { label = centimetres }, new GazePointer())
        {
            LocalPosition = place.Position, LocalRotation = place.Rotation,
        };
        board.Add(new SceneObject("label", new TextView { size = new(width, height * 0.6f), height = height * 0.4f },
            new TextTranslator("ID_MENU_HEIGHT", "Your height"))
        { LocalPosition = new(0, height * 0.74f, 0) });
        board.Add(new SceneObject("centimetres", new TextView { size = new(width, height * 0.4f), height = height * 0.28f },
            centimetres)
        { LocalPosition = new(0, height * 0.4f, 0) });
        var version = new TextView { size = new(width, height * 0.3f), height = height * 0.2f, colour = new(1, 1, 1, 0.5f) };
        board.Add(new SceneObject("version", version, new VersionDataDisplay { thisText = version, versionDataFile = VersionData.Instance })
        {
            LocalPosition = new(0, -height * 0.6f, 0),
        });
        return board;
    }

    /// <summary>It's only a game: on a post of its own, where everybody begins. Nobody walks below the board: his eyes would go through it.</summary>
    private static SceneObject Poster(Vector3 foot, Vector3 reader)
    {
        const float Tall = 5, Wide = 2.7f, High = 2.2f; // units: the post, and the board on it
        var wood = new Material("post") { Colour = new(0.16f, 0.09f, 0.045f, 1), Roughness = 0.8f };
        var poster = new SceneObject("Warning", new BoxCollider { Size = new(Wide, Tall, 0.3f), Center = new(0, Tall / 2, 0) })
        {
            LocalPosition = foot, LocalRotation = Yaw.Turn(Yaw.Of(foot - reader)), Layer = Layers.Scene,
        };
        poster.Add(new SceneObject("post", new MeshView(Shapes.Box(new(0.2f, Tall, 0.2f), wood))) { LocalPosition = new(0, Tall / 2, 0.12f) });
        var board = poster.Add(new SceneObject("board",
            new MeshView(Shapes.Box(new(Wide + 0.16f, High + 0.16f, 0.08f), wood)))
        { LocalPosition = new(0, Tall - High / 2, 0) });
        board.Add(new SceneObject("paper",
            new PictureView { size = new(Wide, High), colour = new(0.75f, 0.60f, 0.36f, 1) })
        { LocalPosition = new(0, 0, -0.05f) });
        board.Add(new SceneObject("words",
            new TextView { size = new(Wide - 0.3f, High - 0.3f), height = 0.36f, colour = new(0.22f, 0.02f, 0.015f, 1), weight = 0.08f },
            new TextTranslator("Warning"))
        { LocalPosition = new(0, 0, -0.07f) });
        return poster;
    }
}
