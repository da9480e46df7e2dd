namespace LastOrders.Content;

/// <summary>The cell at the back, with somebody in it who waits for the end of the night; and what one had better put on before.</summary>
internal static class RecruitsCell
{
    private const float DoorsMiddle = 3.4f; // units above the floor

    public static IEnumerable<SceneObject> In(Markers room, GameManager night)
    {
        var manager = new BossManager
        {
            activateBoss = true, bossPrefab = Constable.Template, bossSpawnPos = room.One("bossSpawnPos"), bossInitialWalkPos = room.One("bossInitialWalkPos"),
        };
        manager.onBossAnticipation.Add(manager.SpawnBoss);
        var warning = new BossWarning { door = room.One("bossDoor") };
        night.Object.Add(warning);
        manager.onBossAnticipation.Add(() => Flee(warning));
        night.Object.Add(manager);
        yield return Door(room);
        var before = room.One("bossTrigger");
        yield return new SceneObject("BossTrigger", new BossTrigger(), new BoxCollider { Size = before.Scale * new Vector3(2.5f, 1, 3), IsTrigger = true })
        {
            LocalPosition = before.Position, LocalRotation = before.Rotation,
        };
        var helmet = room.One("helmet");
        var gear = RiotGear.Helmet.Build();
        gear.SetPose(helmet.Position, helmet.Rotation);
        yield return gear;
        var gate = Gate();
        yield return gate;
        yield return Buzzer([.. gate.GetAllBelow<EntranceDoor>()], new(-9.95f, 3.2f, 3.6f));
    }

    /// <summary>Whoever only came to complain has heard enough.</summary>
    private static void Flee(BossWarning warning)
    {
        EnemyBip[] bystanders = [.. GameManager.instance!.currentSceneEnemies.Where(static patron => patron is { isNetworked: false, isDead: false })];
        var stays = warning.Begin(bystanders);
        foreach (var bystander in bystanders)
        {
            if (bystander == stays) continue;
            bystander.WakeUp();
            bystander.StartRunAway();
        }
    }

    /// <summary>Nobody leaves before the recruit has had his turn.</summary>
    private static SceneObject Gate()
    {
        const float Wide = 3, High = 7.6f, Thick = 0.16f, Clear = 0.2f; // above the floor
        var gate = Model.Load("things/StationGate.glb").Build();
        gate.SetPose(new(-18.5f, 0, 0), Rotations.Facing(-Vector3.UnitX));
        foreach (var post in gate.GetAllBelow<Collider>()) post.Object.Layer = Layers.Scene;
        Hang(gate.Child("part.left")!, 1);
        Hang(gate.Child("part.right")!, -1);
        return gate;

        static void Hang(SceneObject leaf, int side)
        {
            leaf.Layer = Layers.PropsLayer;
            leaf.Add(new BoxCollider { Size = new(Wide - 0.1f, High - Clear, Thick), Center = new(side * Wide / 2, High / 2 + Clear, 0) });
            leaf.Add(new RigidBody { Mass = 30, AngularDamping = 0.8f, IsKinematic = true, Freeze = Freeze.TurnX | Freeze.TurnZ }); // no hand twists it off
            var barrier =
                leaf.Add(new SceneObject("obstacle", new NavObstacle { HalfSize = new(Wide / 2, Thick), Holds = true })
                {
                    LocalPosition = new(side * Wide / 2, 0, 0),
                });
            GrabPoints.AddTo(leaf, new(side * (Wide - 0.3f), 3.6f, 0));
            var door = leaf.Add(new EntranceDoor
            {
                openRotation = side * -172, slam = Sounds.MetalBreaks[side > 0 ? 0 : 1], barrier = barrier,
                hinge = leaf.Add(new HingeJoint { Enabled = false }),
                grip = leaf.Add(new GrabbableEntity { itemGrabData = new ItemGrabData { objectGrabStrength = 8, snapRotation = false } }),
            });
            leaf.Child("part.board." + (side > 0 ? "left" : "right"))?.Add(new TurningBoard { leaf = door });
        }
    }

    /// <summary>On the front desk, for whoever has had enough visitors.</summary>
    private static SceneObject Buzzer(EntranceDoor[] leaves, Vector3 at)
    {
        const float Shut = 6; // seconds
        var box = Model.Load("things/DeskBuzzer.glb").Build();
        box.Name = "Buzzer";
        box.SetPose(at, Yaw.Turn(-MathF.PI / 2));
        var button = Buttons.Press(box.Child("part.button")!, new SharedButton { directionVector = -Vector3.UnitY, takesBlows = true }, radius: 0.12f);
        button.Object.Add(new StrikeTarget { radius = 0.15f }); // large and red: who wouldn't hit it
        button.Pressed += () =>
        {
            foreach (var leaf in leaves) leaf.CloseDoor();
            Scenes.Find<StationLights>()?.Buzz(Shut); // the gate is behind whoever presses it: he shall see that he has done something
            button.After(Shut, () =>
            {
                foreach (var leaf in leaves) leaf.OpenDoor();
            });
        };
        return box;
    }

    private static SceneObject Door(Markers room)
    {
        var marker = room.One("bossDoor");
        var leaf = Model.Load("things/CellDoor.glb").Build();
        leaf.Name = "CellDoor";
        leaf.SetPose(marker.Position, marker.Rotation);
        var pieces = new Pieces(leaf, mass: 60, Stuff.Metal).Container ?? new SceneObject("pieces"); // a crate has none
        foreach (var collider in leaf.GetAllBelow<Collider>()) collider.Object.Layer = Layers.Scene;

        var sign = leaf.Child("part.sign")!;
        var smoke = new[] { Dust(burst: 26, size: 0.6f), Dust(burst: 110, size: 1.3f), Cloud() };
        var area = room.Area("bossTrigger", new BossDoor
        {
            oldDoor = leaf, fragmented_door = pieces, doorBossTR = sign, doorKnockSound = Robots.Knock, doorOpenSound = Robots.DoorBursts,
            smoke = [.. smoke.Select(static puff => puff.Get<ParticleSystem>()!)],
        }, new AudioSource { SpatialBlend = 1, MinDistance = 12, MaxDistance = 120 });
        foreach (var part in (SceneObject[])[leaf, sign, pieces, .. smoke]) area.Add(part, keepWorldPose: true);
        foreach (var puff in smoke) puff.SetPose(marker.Position + Vector3.UnitY * DoorsMiddle, marker.Rotation);
        leaf.Add(new RigidBody { IsKinematic = true });
        leaf.Add(new NavObstacle { HalfSize = new(2.9f, 0.4f), Holds = true });
        return area;
    }

    private static SceneObject Dust(int burst, float size) => new("dust", new ParticleSystem
    {
        shape = ParticleShape.Smoke, playOnStart = false, loop = false, rate = 0, burst = burst, duration = 0.15f, life = (0.9f, 2.2f), speed = (1.5f, 6),
        size = (size * 0.5f, size),
        growth = 2.6f, spread = 65, radius = DoorsMiddle, gravity = -0.03f, drag = 2.4f, startColour = new(0.5f, 0.5f, 0.52f, 0.5f),
        endColour = new(0.4f, 0.4f, 0.42f, 0),
    });

    /// <summary>Fills the doorway until he is there: nobody sees where he comes from.</summary>
    private static SceneObject Cloud() => new("cloud", new ParticleSystem
    {
        shape = ParticleShape.Smoke, playOnStart = false, loop = false, rate = 26, burst = 46, duration = 2.1f, life = (1.3f, 2.4f), speed = (0.1f, 0.9f),
        size = (2.4f, 3.6f),
        growth = 1.5f, spread = 180, radius = DoorsMiddle, gravity = -0.01f, drag = 0.8f, startColour = new(0.42f, 0.42f, 0.45f, 0.85f),
        endColour = new(0.36f, 0.36f, 0.4f, 0),
    });
}
