namespace LastOrders.Content;

/// <summary>The first bar: a counter, two booths, a pool table, and a street to be thrown out on.</summary>
public sealed class ModernBar : Venue
{
    public override string Name => "SP_ModernBar";
    protected override GameScene Scene => GameScene.ModernBar;

    protected override void Furnish(Markers room)
    {
        base.Furnish(room);
        Manager.boundFightArea = Add(room.Area("fightArea"));
        Manager.streetSideArea = Add(room.Area("streetSide"));
        Manager.EnemySpawnPos = room.One("enemySpawn");
        Manager.nearTheDoorPos = room.One("nearTheDoor");
        Manager.outTheBarPos = Add(room.Area("outTheBar", new EnemyOutTheBarPosition()));
        Manager.alleyCrawlPositions = [.. room["crawl"]];
        Manager.playerKoCountDelay = 4; // nobody is there to help a single player up
        Manager.doorLeft = Door("door.left", swing: 165);
        Manager.doorRight = Door("door.right", swing: -165);

        Add(room.Area("engagement", new EngagementArea()));
        Add(room.Area("exit", new BarLoader { isBarExit = true }));
        Patrons(room["spot"], Regulars.ModernBar);
        if (Part("scoreBoard") is { } board) Add(Boards.ScoreBoard(board, new(7.2f, 3.75f), Scores));
        Music(room.One("jukebox"));
        Manager.policeCar = PoliceCar(room.One("car"));
    }

    /// <summary>One tune from the jukebox, and the talk of the guests under it.</summary>
    private void Music(SceneObject from)
    {
        Manager.RadioPlayer = new AudioSource
        {
            Clip = Sounds.BarMusic, Group = AudioGroup.Music, Loop = true, PlayOnStart = true, Volume = 0.35f,
            SpatialBlend = 0.6f, MinDistance = 12, MaxDistance = 80,
        };
        Add(new SceneObject("Music", Manager.RadioPlayer) { LocalPosition = from.Position });
        Add(new SceneObject("Murmur", new AudioSource
        {
            Clip = Sounds.Murmur, Group = AudioGroup.Environmental, Loop = true, PlayOnStart = true, Volume = 0.25f,
        }));
    }

    /// <summary>It comes when everything is over.</summary>
    private SceneObject PoliceCar(SceneObject start)
    {
        var car = Add(Engine.Model.Load("things/PoliceCar.glb").Build());
        car.Add(new AudioSource { Clip = Sounds.Siren, SpatialBlend = 1, MinDistance = 10 });
        car.SetPose(start.Position, start.Rotation);
        car.SetActive(false);
        return car;
    }

    private SceneObject? Door(string name, float swing)
    {
        if (Part(name) is not { } door) return null;
        door.Add(new RigidBody { IsKinematic = true });
        door.Add(new DoorOpening { swing = swing });
        var leaf = door.GetBelow<BoxCollider>()!;
        leaf.Object.Add(new NavObstacle { HalfSize = new(leaf.Size.X / 2, leaf.Size.Z / 2), Holds = true });
        door.LocalRotation *= Yaw.Turn(float.DegreesToRadians(swing)); // it is only shut on somebody big
        return door;
    }

    /// <summary>Child i of the spawner is the home of patron i.</summary>
    private void Patrons(SceneObject[] homes, Template[] templates)
    {
        var spawner = new CharacterSpawnManager();
        var patrons = Add(new SceneObject("Patrons", spawner));
        foreach (var home in homes)
            patrons.Add(new SceneObject(home.Name, new CharacterSpot()) { LocalPosition = home.Position, LocalRotation = home.Rotation });
        spawner.characters =
        [
            .. templates.Select((template, id) => new CharacterContainers
            {
                id = id, characterPrefab = template, spot = patrons.Children[id].Get<CharacterSpot>(),
            }),
        ];
    }
}
