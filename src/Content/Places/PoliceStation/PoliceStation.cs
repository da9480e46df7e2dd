namespace LastOrders.Content;

/// <summary>Everybody you ever hit has come to complain. The lights of the cars outside come through the blinds, and at the back somebody waits.</summary>
public sealed class PoliceStation : Bar
{
    private readonly LampGroup beacon = new("beacon", new(0.08f, 0.26f, 1)), alarm = new("alarm", new(1, 0.06f, 0.03f)) { Level = 0 };

    public override GameScene Scene => GameScene.PoliceStation;
    public override int Number => 5;
    public override Patron[] Patrons => PoliceStationPatrons.All;
    public override int[] Waves => [5, 3, 11, 8, 4, 6, 0, 7, 9, 10, 2, 1];
    public override (Patron Who, Vector3 At, float Degrees)[] Extras => PoliceStationPatrons.Extras;
    public override IEnumerable<string> Models =>
        [Scrap.Machine, "cast/Cyril.glb", "things/CellDoor.glb", "things/RiotHelmet.glb", "things/Goldfish.glb", "things/BlueFish.glb",
            "things/StripedFish.glb"];
    protected override VenueRules Rules => new() { breath = 9, mercies = 6, sight = 120 };
    protected override (int, Vector3)[] FriendsBegin => [(1, new(-16, 0, 2.4f)), (2, new(-16, 0, -1.6f)), (3, new(-16, 0, -3.8f))];
    protected override int Station => Stations.Midnight;
    protected override RoomEcho Echo => new() { size = 1.9f, seconds = 1.2f, share = 0.08f };

    /// <summary>Behind the gate that shuts later.</summary>
    protected override Vector3 FloorBegins(Markers place) => Vector3.Zero;

    /// <summary>The counter, where they take one's things away.</summary>
    protected override Vector3[] Shelf => [new(-9, 3.3f, -4.2f), new(-9, 3.3f, -1.8f), new(-9, 3.3f, 2.8f), new(-9, 3.3f, 8.3f)];

    protected override void Furnish(Markers room)
    {
        room["Grenade"][0].LocalPosition += new Vector3(-0.4f, 0, -0.5f); // beside the reports: among them it could only be felt
        base.Furnish(room);
        Manager.actionDataFiles = [.. Manager.actionDataFiles, "controllers/boss.txt"];
        foreach (var thing in RecruitsCell.In(room, Manager)) Add(thing);
        Add(CounterGlass());
        foreach (var thing in Furniture.Laid(Arrest.Handcuffs, new(-9.75f, 3.2f, -1.1f), 75)) Add(thing);
        foreach (var thing in Furniture.Laid(Toys.AlarmClock, new(-8.45f, 3.2f, 7.2f), -100)) Add(thing); // beside somebody who should have gone home hours ago
        foreach (var thing in Furniture.Laid(Household.TableFan, new(14.2f, 2.45f, -11.7f), 0)) Add(thing); // the chief sweats
        foreach (var thing in Panes.Bat(new(-5.4f, 1.5f, 17.75f), yaw: MathF.PI)) Add(thing);
        Add(new SceneObject("Lights", new StationLights { beacon = beacon, alarm = alarm }));
        Cameras(room["screen"]);
        Add(new SceneObject("ceiling", new BoxCollider { Size = new(72, 1, 40) }, new RigidBody { IsKinematic = true })
        {
            LocalPosition = new(7, 13.1f, 0), Layer = Layers.Scene,
        });
        foreach (var fan in Parts("fan")) fan.Add(new SpinBehaviour { speed = 2.4f });
        List<SceneObject> evidence = [];
        foreach (var (at, holds) in Drawers())
            foreach (var part in Desks.Built(Desks.Wooden, at, yaw: 0, holds))
                if (Add(part).Name == Guns.Revolver.Name || part.Name == Fireworks.Grenade.Name) evidence.Add(part);
        Add(new SceneObject("Evidence",
            new AgentPost
            {
                who = Cyril.Template, guards = evidence,
                Came = static sergeant => BossManager.instance?.onBossAnticipation.Add(() => Cyril.Resign(sergeant)),
            })
        {
            LocalPosition = new(6.9f, 0, -11.4f), // between the two desks with drawers
        });
        foreach (var part in FishTanks.Standing(new(22.8f, 0, -17.05f), yaw: 0)) Add(part); // in his office the chief has friends
        Watch(from: new(-17, 10, -16.5f), middle: new(-7, 3, 0), size: new(20, 6, 36));
        Watch(from: new(26, 10, 9.5f), middle: new(15, 3, 0), size: new(24, 6, 36));
    }

    /// <summary>It stops fists and rings. Only words go through, by the hole in its middle.</summary>
    private static SceneObject CounterGlass()
    {
        const float Thick = 0.06f, Side = 1.77f, Top = 5.1f;
        return new SceneObject("counter glass",
            new BoxCollider { Size = new(Thick, Top - 3.24f, Side), Center = new(0, (Top + 3.24f) / 2, -1.9f) },
            new BoxCollider { Size = new(Thick, Top - 3.9f, 1.8f), Center = new(0, (Top + 3.9f) / 2, 0) },
            new BoxCollider { Size = new(Thick, Top - 3.24f, Side), Center = new(0, (Top + 3.24f) / 2, 1.9f) },
            new RigidBody { IsKinematic = true },
            new DamageOnHitBase { minVelocityForDamage = float.MaxValue, minVelocityForSound = 2, nonBreakableHitSound = Stuff.Glass.Knocks })
        {
            LocalPosition = new(-9.6f, 0, 2.1f), Layer = Layers.Scene,
        };
    }

    /// <summary>What was taken from people like you.</summary>
    private static (Vector3 At, (Template, Vector3, Quaternion)[] Holds)[] Drawers() =>
    [
        (new(-2.01f, 1.88f, -9.6f), [(Gadgets.RubberStamp, new(-0.2f, 0.1f, 0.1f), Yaw.Turn(0.4f)), (Gadgets.Pencil, new(0.25f, 0.05f, 0), Yaw.Turn(-0.2f))]),
        (new(1.41f, 1.88f, -9.6f), [(Guns.Revolver, new(0, 0.08f, -0.1f), Desks.OnItsSide)]),
        (new(12.09f, 1.88f, -13.2f), [(Food.Donut, new(-0.15f, 0, 0.35f), Quaternion.Identity), (Food.Donut, new(0.12f, 0, -0.25f), Quaternion.Identity)]),
        (new(15.51f, 1.88f, -13.2f),
            [(Fireworks.Grenade, new(0, 0.16f, -0.2f), Desks.OnItsBack), (Gadgets.PepperSpray, new(-0.3f, 0.08f, -0.2f), Desks.OnItsBack)]),
    ];

    /// <summary>One sees oneself being seen.</summary>
    private void Cameras(SceneObject[] screens)
    {
        Add(new SceneObject("SecurityCamManager", new SecurityCamManager()));
        Add(Surveillance.OnWall(new(-4.2f, 6.8f, 17.95f), MathF.PI, watches: true));
        Add(Surveillance.OnWall(new(0.4f, 7.4f, -17.95f), 0, watches: true));
        Add(Surveillance.OnWall(new(26.95f, 6.8f, 8.2f), -MathF.PI / 2, low: -60, high: 20, watches: true));
        Add(Surveillance.OnWall(new(-16, 9.4f, -17.95f), 0, low: 5, high: 80, down: 24, watches: true));
        foreach (var part in Furniture.Laid(Surveillance.Monitor, new(-9.2f, 3.2f, 5.5f), -90)) Add(part);
        for (int i = 0; i < screens.Length; i++)
        {
            var glass = new PictureView { size = new(screens[i].Scale.X, screens[i].Scale.Y), colour = Surveillance.Phosphor };
            var monitor = new CRTmonitor { monitorRender = glass, currentCamera = i, changeCameraTimer = 3 + i * 0.4f };
            Add(new SceneObject("CRTmonitor", glass, monitor) { LocalPosition = screens[i].Position, LocalRotation = screens[i].Rotation });
        }
    }

    protected override void Shine(PlaceLight light)
    {
        light.groups = [beacon, alarm];
        light.fog = new(0.012f, 0.020f, 0.022f);
        light.fogDensity = 0.003f;
    }
}
