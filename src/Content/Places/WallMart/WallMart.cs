namespace LastOrders.Content;

/// <summary>A corner store where every shelf is an armoury: fridges, a cage full of balls, a heap of toys, an alarm, and tills with opinions.</summary>
public sealed class WallMart : Bar
{
    private static readonly Vector3 DancesAt = new(-10.9f, 0, 10.7f); // beside the till, for those who have to wait
    private const float Step = 0.35f;

    /// <summary>Whoever dances on one is for show.</summary>
    private static readonly Mesh Pedestal = Shapes.Turned(new Material("pedestal") { Colour = new(0.75f, 0.06f, 0.05f, 1), Roughness = 0.3f }, 28,
        (0, 1.05f), (Step - 0.05f, 1.05f), (Step, 1), (Step, 0));

    private static readonly Vector3 Tube = new(0.80f, 1, 0.86f);

    private readonly LampGroup tired = new("tired", Tube);

    public override GameScene Scene => GameScene.WallMart;
    public override int Number => 4;
    public override Patron[] Patrons => WallMartPatrons.All;
    public override int[] Waves => [0, 1, 2, 3, 4, 5, 6, 1, 7, 0, 2, 9, 3, 10, 4, 11, 0];
    public override (Patron Who, Vector3 At, float Degrees)[] Extras => WallMartPatrons.Extras;
    public override IEnumerable<string> Models => ["things/SantaBell.glb", Groceries.Shelf];
    protected override string Player => "loudspeaker";
    protected override (int, Vector3)[] FriendsBegin => [(1, new(-16, 0, 5.4f)), (3, new(-16.2f, 0, -5.2f))];
    protected override int Station => Stations.Siesta;
    protected override RoomEcho Echo => new() { size = 1.7f, seconds = 0.9f };
    protected override VenueRules Rules => new() { breath = 1.4f, mercies = 4, crawlsAllTheWay = true };

    protected override void Furnish(Markers room)
    {
        base.Furnish(room);
        Neighbours(room);
        Add(Passerby("Hank", new(-64, 0, -14.6f), new(-42, 0, 24)));    // from the alley to the first bar
        Add(Passerby("Chloe", new(-54, 0, 24), new(-57, 0, -52), since: 19));
        foreach (var thing in Wares.All()) Add(thing);
        foreach (var ware in Groceries.All)
            foreach (var place in room["ware." + ware.Name]) Put(ware, place);
        Add(new SceneObject("Tired tube", new TiredTube { lamps = tired }));
        Add(room.Area("scanner", new TillVoice { beep = StoreSounds.Beep, complaint = StoreSounds.Complaint },
            new AudioSource { SpatialBlend = 0.7f, MinDistance = 9 }));
        Cage(Part("cage")!, room["ball"]);
        Add(ToyHeap.On(new(-10, 0, -12.6f)));
        Alarm(Part("alarm")!);
        foreach (var offer in Parts("bargain")) offer.Add(new SpinBehaviour { speed = 0.35f });
        Add(new SceneObject("Round the shelves", new Spline
        {
            Points = [new(21, 5.5f, -6), new(22.5f, 5, 4), new(15, 5.5f, 6), new(9.8f, 5, 2), new(9.8f, 4.5f, -6.5f), new(3, 5, -8), new(-3.5f, 5.5f, -4),
                new(-3.5f, 5, 5), new(3, 5, 8.5f), new(9.8f, 3, 7)],
        }));
        Add(Balloons.GiantDog.Build()).SetPose(new(17.5f, 0.05f, -9.5f), Yaw.Turn(-0.6f));
        Add(new SceneObject("Sprinklers", new FireSupression { foamHolder = Sprinklers.Spray }));
        foreach (var (tool, up) in (ReadOnlySpan<(Template, float)>)[(Motors.HedgeTrimmer, 5.5f), (Motors.WeedWhacker, 3.9f), (Motors.BeltSander, 2.5f)])
            foreach (var part in Furniture.Hung(tool, new(19.1f, up, -14.55f), Yaw.Turn(MathF.PI / 2))) Add(part);
        foreach (var part in Furniture.Hung(Gadgets.Mop, new(20.3f, 2.05f, -14.5f), Quaternion.Identity)) Add(part);
        foreach (var part in Furniture.Laid(PlasmaLamp.Lamp, new(-12.1f, 2.85f, 5.4f), 0)) Add(part);
        Add(Sparks.FuseBox(Sprinklers.Leak with { Y = 3.3f }, yaw: -MathF.PI / 2));
        foreach (var part in Sparks.TornCable(new(13.5f, 9.5f, -9), length: 5)) Add(part);
        foreach (var part in StorePhone.OnWall(new(-5.6f, 3.3f, 14.96f), MathF.PI, room.One("loudspeaker").Position)) Add(part);
        Add(Surveillance.OnWall(new(-17.95f, 7.7f, 0), MathF.PI / 2, low: -40, high: 40));
        Add(Surveillance.OnWall(new(17, 6.7f, -14.95f), 0));
        foreach (var part in Desks.Built(Desks.Tin, new(-11.25f, 2.22f, 5.1f), -MathF.PI / 2,
            [(Toys.WhoopeeCushion, new(0, 0, 0), Yaw.Turn(0.5f)), (Toys.JoyBuzzer, new(0.3f, 0.08f, -0.45f), Quaternion.Identity)])) Add(part);
        foreach (var part in Desks.Built(Desks.Tin, new(-11.25f, 2.22f, -5.4f), -MathF.PI / 2, [(Guns.AutoPistol, new(0, 0.08f, -0.1f), Desks.OnItsSide)]))
            Add(part);
        Add(new SceneObject("pedestal", new MeshView(Pedestal), new BoxCollider { Size = new(1.5f, 2 * Step, 1.5f) }) { LocalPosition = DancesAt });
        Add(PlasticGary.At(DancesAt + Vector3.UnitY * Step, Yaw.Turn(-MathF.PI / 2), scale: 1, isSolid: true)).Add(new NavObstacle { Radius = 1 });
        foreach (var (kind, thing) in (ReadOnlySpan<(string, Template)>)[("racket", Sports.Racket), ("glove", Sports.BoxingGlove)])
            foreach (var hook in room[kind])
                foreach (var part in Furniture.Hung(thing, hook.Position, hook.Rotation)) Add(part);
        var doors = Parts("fridge");
        for (int i = 0; i < doors.Length; i++) Fridge(doors[i], Add(room.Area($"fridgeSeal.{i}")));
        Watch(from: new(-17, 8.3f, -13.5f), middle: new(-7, 3, 0), size: new(22, 6, 30));
        Watch(from: new(26, 8.3f, 13.5f), middle: new(16, 3, 0), size: new(22, 6, 30));
    }

    protected override void Shine(PlaceLight light)
    {
        light.groups = [tired];
        light.fog = new(0.02f, 0.026f, 0.022f);
        light.fogDensity = 0.003f;
    }

    private void Cage(SceneObject gate, SceneObject[] places)
    {
        gate.GetBelow<BoxCollider>()!.Object.Layer = gate.Layer = Layers.PropsLayer;
        gate.Add(new RigidBody { Mass = 6, IsKinematic = true });
        gate.Add(new BallCage { crash = Sounds.MetalBreaks[1], balls = [.. places.Select(place => Put(Thrown.BouncyBall, place))] });
    }

    private static void Alarm(SceneObject glass)
    {
        var pane = new FireAlarmGlass { StartShatteringVelocity = 3 };
        pane.onStaticDestructibleExplode += () =>
        {
            SoundManager.instance.OrNull()?.playSound(Sounds.GlassBreaks[0], glass.Position, 1);
            SoundManager.instance.OrNull()?.playSound(StoreSounds.Alarm, glass.Position, 0.7f);
            glass.Destroy(); // and not only hidden: whoever joins later would find it whole
        };
        glass.Add(new RigidBody { IsKinematic = true });
        glass.Add(pane);
    }

    private void Fridge(SceneObject door, SceneObject seal)
    {
        var leaf = door.GetBelow<BoxCollider>()!.Object;
        leaf.Layer = door.Layer = Layers.PropsLayer;
        leaf.Name = StoreFridgeHandleLogic.Marker;
        door.Add(Pane(leaf.LocalPosition));
        Add(Pane(leaf.Position)); // and stays there while the door is open: shelves are for hands
        door.Add(new RigidBody { Mass = 5, AngularDamping = 1.5f });
        door.Add(new HingeJoint { Limits = (-1, 110) }); // never inwards
        door.Add(new SwingDoor { spring = 40, opensBy = 1.45f });
        door.Add(new ActivateCharacters());
        var mist = new ParticleSystem
        {
            shape = ParticleShape.Smoke, playOnStart = false, rate = 26, life = (0.8f, 1.6f), speed = (0.3f, 1.1f), size = (0.3f, 0.7f), growth = 2,
            spread = 70,
            radius = 1, gravity = 0.04f, startColour = new(0.8f, 0.92f, 1, 0.22f), endColour = new(0.8f, 0.92f, 1, 0),
        };
        seal.Add(new AudioSource { SpatialBlend = 1, MinDistance = 4 });
        seal.Add(new SceneObject("cold", mist));
        seal.Add(new StoreFridgeHandleLogic
        {
            openClip = Sounds.DoorCreak, openLoopClip = StoreSounds.Hum, closeClip = Sounds.DoorShut, coldFX = mist,
        });
        seal.Get<BoxCollider>()!.Enabled = true;

        SceneObject Pane(Vector3 at) => new("pane", new BoxCollider { Size = leaf.Get<BoxCollider>()!.Size })
        {
            Layer = Layers.Pane, LocalPosition = at, LocalRotation = leaf.LocalRotation, LocalScale = leaf.LocalScale,
        };
    }
}
