namespace LastOrders.Content;

/// <summary>Everybody you beat is leaving, on one plane: a belt runs down the middle of the hall, straight into the morning.</summary>
public sealed class Airport : Bar
{
    private const byte ForPassengers = 4; // floor on which no player walks

    private static readonly Vector3 Sun = Vector3.Normalize(new(-1, -0.31f, 0.30f)); // the way its light goes, as baked
    private static readonly Vector4 Amber = new(1, 0.66f, 0.08f, 1), Ink = new(0.02f, 0.02f, 0.025f, 1);

    public override GameScene Scene => GameScene.Airport;
    public override int Number => 6;
    public override Patron[] Patrons => AirportPatrons.All;
    public override int[] Waves => [2, 1, 7, 3, 4, 0, 5, 6, 8, 9, 10, 11]; // those who are there from the start stand near the door
    public override (Patron Who, Vector3 At, float Degrees)[] Extras => AirportPatrons.Extras;
    public override IEnumerable<string> Models => [Groceries.Shelf];
    protected override string Player => "loudspeaker";
    protected override (int, Vector3)[] FriendsBegin => [(3, new(-21.3f, 0, 4.8f))];
    protected override int Station => Stations.Strut;
    protected override RoomEcho Echo => new() { size = 2.4f, seconds = 2.2f, share = 0.12f };
    protected override VenueRules Rules => new() { breath = 2.1f, mercies = 3, crawlsAllTheWay = true, pace = 1.15f };

    protected override void Furnish(Markers hall)
    {
        hall["Boomerang"][0].LocalRotation *= Desks.OnItsSide; // on one end it would topple, and push the mace off the table
        base.Furnish(hall);
        Doors("entrance", hall, Layers.PlayerRole);
        Doors("arrivals", hall, Layers.EnemyRole);
        Belt(Part("belt")!, hall.One("belt").Scale);
        Carousel(Part("carousel")!);
        Rollers(Part("rollers")!);
        // before the scanner nobody is in a hurry yet
        Built.Below("col.box.rollers")!.Add(new Track { kind = Travel.SecurityTray.Name, along = Vector3.UnitX });
        Detector(Add(hall.Area("detector")));
        Board(hall.One("departures"));
        foreach (var (i, (who, at, degrees)) in Extras.Index())
            if (who.Sits == "")
                foreach (var part in Furniture.Laid(Travel.Cases[i % Travel.Cases.Length],
                    at + Vector3.Transform(Vector3.UnitX, Yaw.Turn(float.DegreesToRadians(degrees))) * 1.5f, degrees)) Add(part);
        Queue([.. hall["post"].Select(post => Put(Travel.BarrierPost, post))], hall["ribbon"]);
        HighLine(hall["line"]);
        Plane(Part("plane")!);
        Part("radar")!.Add(new RotateHead());
        Load(Placed(Gadgets.LuggageTrolley.Name)!, hall["load"]);
        foreach (float z in (float[])[-18, -12, -6, 6, 12]) Add(SunBeam(new(35.5f, 11, z), Sun * 30, 4.6f, new(1, 0.52f, 0.24f, 0.11f)));
        foreach (var part in Breakables.PigOnColumn(new(5, 0, -16.7f))) Add(part); // what the duty free shop takes
        Watch(from: new(-22, 12, 19), middle: new(-9, 3, 0), size: new(28, 6, 40));
        Watch(from: new(34, 12, -19), middle: new(20, 3, 0), size: new(30, 6, 40));
    }

    protected override void Shine(PlaceLight light)
    {
        light.fog = new(0.20f, 0.17f, 0.16f);
        light.fogDensity = 0.0012f;
    }

    /// <summary>Cases ride along on it, until somebody takes them or runs it into a wall.</summary>
    private void Load(SceneObject trolley, SceneObject[] places)
    {
        const float Strap = 6000; // N
        foreach (var (i, place) in places.Index())
        {
            var load = Put(Travel.Cases[i], place);
            var strap = load.Add(new FixedJoint { Connected = trolley.Get<RigidBody>(), BreakForce = Strap });
            load.Add(new DestroyComponentOnGrab { components = [strap] });
        }
    }

    /// <summary>Two leaves of glass that slide apart for those who may pass.</summary>
    private void Doors(string name, Markers hall, int whom)
    {
        foreach (string side in (string[])["left", "right"])
        {
            var leaf = Part($"{name}.{side}")!;
            leaf.GetBelow<BoxCollider>()!.Object.Layer = leaf.Layer = Layers.Scene;
            leaf.Add(new RigidBody { IsKinematic = true });
        }
        var opening = hall.One(name + ".doors");
        var doors = new ElevatorDoors
        {
            leftDoor = Part(name + ".left")!, rightDoor = Part(name + ".right")!, gap = opening.Scale, speed = 7,
            width = opening.Scale.X / 2 - 0.21f, // their edges stand out of the frame a little
        };
        Add(new SceneObject(name, doors) { LocalPosition = opening.Position, LocalRotation = opening.Rotation });
        var before = Add(hall.Area(name + ".before"));
        before.Add(new EscalatorDoor { _interactionLayer = whom, _animator = doors });
        before.Get<BoxCollider>()!.Enabled = true;
    }

    /// <summary>Whoever lies on it leaves; whoever stands on it had better walk.</summary>
    private void Belt(SceneObject belt, Vector3 size)
    {
        var ribs = Part("belt.ribs")!;
        foreach (var flat in (SceneObject[])[belt, ribs]) foreach (var view in flat.GetAllBelow<MeshView>()) view.CastsShadow = false;
        belt.Add(new RigidBody { IsKinematic = true });
        belt.Add(new RunningBelt { size = size with { Y = 1 }, speed = 3.2f, lastStretch = 16, ribs = ribs, pitch = 1.05f });
        belt.Add(Carries(size));
        belt.Add(new AudioSource { Clip = HallSounds.Belt, Loop = true, PlayOnStart = true, SpatialBlend = 1, MinDistance = 5 });
        Built.Below("col.mesh.ground.metal.jetty")!.Add(new NavArea { area = ForPassengers });
        var strips = new BoxCollider { Size = new(5.8f, 7, 0.5f), Center = new(0, 3.5f, 0) };
        Add(new SceneObject("Gate", strips, new RigidBody { IsKinematic = true }, new LyingOnly())
        {
            LocalPosition = new(36.5f, 0, 0), LocalRotation = Yaw.Turn(MathF.PI / 2), Layer = Layers.SceneBound,
        });
    }

    private static void Carousel(SceneObject wheel)
    {
        wheel.Add(new RigidBody { IsKinematic = true });
        wheel.Add(new CircularForceBehaviour { size = new(9.3f, 1, 9.3f), speed = 0.35f, orbitAxis = Vector3.UnitY });
        wheel.Add(Carries(new(9.3f, 1, 9.3f)));
    }

    /// <summary>What is carried along is in the same place for all who play together.</summary>
    private static SceneObject Carries(Vector3 size) =>
        new("carries", new BoxCollider { Size = size with { Y = 5 }, Center = new(0, 2, 0), IsTrigger = true }, new ItemNetworkSettingsArea());

    /// <summary>Behind the scanner everything has to go quickly. Where it goes is nobody's business.</summary>
    private static void Rollers(SceneObject table)
    {
        table.Add(new RigidBody { IsKinematic = true });
        table.Add(new MoveTouchingObjects { relativeForce = new(0, 0, 0.26f) });
        table.Add(new Track { kind = Travel.SecurityTray.Name });
    }

    private void Detector(SceneObject frame)
    {
        frame.Add(new AudioSource { SpatialBlend = 0.8f, MinDistance = 9 });
        frame.Add(new MetalDetector { metal = Stuff.Metal.Surface, alarm = Part("alarm")!, beep = HallSounds.MetalFound });
        frame.Get<BoxCollider>()!.Enabled = true;
        Add(Searched.In(frame, Array.FindIndex(Patrons, static patron => patron.Name == ModernBarPatrons.Lou.Name)));
    }

    private void Board(SceneObject place)
    {
        const float Head = 0.8f, Line = 0.5f;
        var (wide, high) = (place.Scale.X, place.Scale.Y);
        var board = new SceneObject("Departures") { LocalPosition = place.Position, LocalRotation = place.Rotation };
        board.Add(new AudioSource { SpatialBlend = 0.3f, MinDistance = 20 });
        board.Add(new DepartureBoard
        {
            times = Column("TIME", 0, 0.17f), passengers = Column("PASSENGER", 0.18f, 0.44f), remarks = Column("REMARKS", 0.64f, 0.36f),
            gong = HallSounds.Gong, call = HallSounds.LastCall,
        });
        Add(board);

        TextView Column(string title, float from, float share)
        {
            Text(YOX_LanguageSystem.Sign(title), high / 2 - Head / 2, Line, Ink);
            return Text("", -Head / 2, high - Head - 0.2f, Amber);

            TextView Text(string text, float y, float tall, Vector4 colour)
            {
                var view = new TextView { Text = text, height = Line, size = new(wide * share, tall), align = Align.Left, colour = colour, isHeadline = true };
                board.Add(new SceneObject("text", view) { LocalPosition = new((from + share / 2 - 0.5f) * wide, y, -0.04f) });
                return view;
            }
        }
    }

    /// <summary>Each ribbon is tied to the two posts that stand nearest to its ends.</summary>
    private void Queue(SceneObject[] posts, SceneObject[] ribbons)
    {
        var cloth = Shapes.Box(Vector3.One, new Material("ribbon") { Colour = new(0.80f, 0.45f, 0.01f, 1), Roughness = 0.7f });
        foreach (var place in ribbons)
        {
            var (middle, half) = (place.Position, place.Right * (place.Scale.X / 2));
            var tied = new SceneObject("ribbon") { LocalPosition = middle - half, LocalRotation = place.Rotation };
            tied.Add(new SceneObject("cloth", new MeshView(cloth))
            {
                LocalPosition = new(place.Scale.X / 2, 0, 0), LocalScale = new(place.Scale.X, 0.17f, 0.02f),
            });
            Add(tied);
            var onTheFloor = Add(new SceneObject("obstacle", new NavObstacle { HalfSize = new(place.Scale.X / 2, 0), Radius = 0.2f })
            {
                LocalPosition = middle with { Y = 0 }, LocalRotation = place.Rotation,
            });
            var tape = new RibbonManager
            {
                ribbon = tied, navMeshObstacle = onTheFloor, snap = Sounds.Swings[0], pullA = PostAt(middle - half), pullB = PostAt(middle + half),
            };
            Add(new SceneObject("queue", tape, new AdjustClientCollider(), new BoxCollider { Size = new(place.Scale.X, 1, 0.5f), IsTrigger = true })
            {
                LocalPosition = middle, LocalRotation = place.Rotation,
            });
        }

        SceneObject PostAt(Vector3 end) => posts.MinBy(post => Vector3.DistanceSquared(post.Position with { Y = end.Y }, end))!;
    }

    /// <summary>Suitcases pass over everybody's heads, disappear in the wall, and come again.</summary>
    private void HighLine(SceneObject[] corners)
    {
        const int Cases = 5; // in sight, and as many behind the wall
        for (int i = 0; i < 2 * Cases; i++)
        {
            int from = i < Cases ? 0 : 2;
            var mesh = Model.Load($"things/{Travel.Cases[i % Travel.Cases.Length].Name}.glb").Find("whole")!.Mesh!;
            Add(new SceneObject("case", new MeshView(mesh) { CastsShadow = false },
                new MoveTo_Simple { waypoints = [.. corners], waypointIndex = from + 1, movementSpeed = 2.6f, isShared = true })
            {
                LocalPosition = Vector3.Lerp(corners[from].Position, corners[from + 1].Position, i % Cases / (float)Cases), LocalRotation = Yaw.Turn(i * 1.6f),
            });
        }
    }

    /// <summary>It takes off behind the glass, every two minutes, without you.</summary>
    private void Plane(SceneObject plane)
    {
        var runway = new Spline { Points = [new(150, -3, 150), new(150, -3, 60), new(150, 0, -30), new(146, 30, -120), new(130, 90, -230)] };
        Add(new SceneObject("runway", runway));
        plane.Add(new MovementAlongSpline
        {
            splineToTraverse = runway, doMove = true, alignRotationToSpline = true, speedToMoveAlongSpline = 0.35f, isShared = true,
        });
    }
}
