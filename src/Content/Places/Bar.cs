namespace LastOrders.Content;

/// <summary>
/// A venue with a fight in it: who comes and where he stands, the music, and who drives up in the end. The markers that it reads are
/// the same everywhere (art/places/README.md); a place that lacks one it can't do without says so when it is built.
/// </summary>
public abstract class Bar : Venue
{
    private static readonly Vector3 CarDoor = new(3.4f, 0, 0.5f);

    /// <summary>What is on when the evening begins.</summary>
    protected virtual int Station => Stations.Smoke;

    /// <summary>The marker from which the music is heard, where no jukebox stands.</summary>
    protected virtual string Player => "jukebox";

    /// <summary>Units; none where a radio's own reach is enough.</summary>
    protected virtual float? MusicReaches => null;

    /// <summary>Who gets out of the police car when it is all over.</summary>
    protected virtual Patron? Officer => null;

    /// <summary>Child i is where patron i belongs.</summary>
    protected SceneObject Homes { get; private set; } = null!;

    /// <summary>What differs here from the other bars.</summary>
    protected virtual VenueRules Rules => new();

    /// <summary>Where something that was won may lie, if there is no room for it among the glasses.</summary>
    protected virtual Vector3[] Shelf => [];

    /// <summary>What lies here only for those who have won often enough.</summary>
    protected virtual IEnumerable<SceneObject> Rewards(Markers room) =>
        Prizes.For(Number).Zip(Shelf).Select(static prize => Prizes.At(prize.Second, prize.First.Thing, prize.First.Victories));

    protected override void Furnish(Markers room)
    {
        base.Furnish(room);
        Manager.rules = Rules;
        Manager.Waves.list = Arrivals;
        Manager.boundFightArea = Add(room.Area("fightArea"));
        Manager.streetSideArea = Add(room.Area("streetSide"));
        Manager.EnemySpawnPos = room.One("enemySpawn");
        Manager.nearTheDoorPos = room.One("nearTheDoor");
        Manager.outTheBarPos = Add(room.Area("outTheBar", new EnemyOutTheBarPosition()));

        Add(room.Area("engagement", new EngagementArea()));
        Add(Exit(room));
        Add(new SceneObject("Help", new BeginnersHelmet { helmet = RiotGear.Helmet }));
        Invite(room["spot"], room.One("nearTheDoor"));
        if (Part("scoreBoard") is { } board) Add(Boards.ScoreBoard(board, new(7.2f, 3.75f), Scores));
        if (room.Has("egg")) Add(PickledEgg.In(Scene)).SetPose(room.One("egg").Position, room.One("egg").Rotation);
        SceneObject[] rewards = [.. Rewards(room)];
        var others = rewards.Length > 0 ? [] : Prizes.For(Number);
        foreach (var thing in rewards.Concat(Treats.On(room, others, rewards.Select(static reward => reward.Position)))) Add(thing);
        Play(room.One(Player));
        if (room.Has("car")) Manager.policeCar = PoliceCar(room.One("car"));
    }

    private SceneObject Exit(Markers room)
    {
        var (door, from) = (room.One("exit"), room["player"][0].Position);
        var loader = new BarLoader { isBarExit = true };
        return room.Area("exit", loader, new WalkOut
        {
            door = loader, house = Scene, outward = door.Forward * MathF.Sign(Vector3.Dot(door.Position - from, door.Forward)),
            others = [.. Venues.All.Where(venue => room.Has("glimpse." + venue.Scene)).Select(venue => (venue.Scene, room.One("glimpse." + venue.Scene)))],
        });
    }

    /// <summary>Music from its place in the room, and the talk of the patrons under it.</summary>
    private void Play(SceneObject from)
    {
        Add(new SceneObject("Stations", new MusicSourceStatic { musicData = Stations.All }, new AudioSync()));
        Manager.RadioPlayer = Placed<JukeboxPlayer>() ?? Add(Radios.Loudspeaker(from.Position)).Get<JukeboxPlayer>();
        Manager.RadioPlayer!.firstStation = Station;
        Manager.RadioPlayer.Object.Add(new BossMusicController());
        if (MusicReaches is { } units) Manager.RadioPlayer.radioMusicSource!.MaxDistance = units;
        var murmur = new AudioSource { Clip = Sounds.MurmurOf(Scene), Group = AudioGroup.Environmental, Loop = true, PlayOnStart = true, Volume = 0.25f };
        Add(new SceneObject("Murmur", murmur, new CrowdMood { murmur = murmur, oohs = Sounds.Oohs, bigOohs = Sounds.BigOohs, cheers = Sounds.Yeahs }));
    }

    /// <summary>What is across the street: through every door one sees a little of the place behind it, and the fair's wheel turns.</summary>
    protected void Neighbours(Markers room)
    {
        OtherDoors(room);
        var wheel = Part("bigWheel")!;
        wheel.Add(new SpinBehaviour { axis = Vector3.UnitZ, speed = 0.11f });
        foreach (var view in wheel.GetAllBelow<MeshView>()) view.CastsShadow = false; // it is behind everything
    }

    protected void OtherDoors(Markers room)
    {
        foreach (var venue in Venues.All)
            if (room.Has("glimpse." + venue.Scene)) Add(MainMenu.Glimpse(room.One("glimpse." + venue.Scene), venue.Scene)).Add(new OtherDoor());
    }

    /// <summary>What the police come in.</summary>
    protected virtual string Patrol => "PoliceCar";

    /// <summary>Along the street, with the siren on, and slower towards the end.</summary>
    protected static Action<SceneObject> DriveTo(float z) => car =>
    {
        car.Get<AudioSource>()?.Play();
        Tween.Move(car, car.Position with { Z = z }, 5).Ease = Eases.OutCirc;
    };

    /// <summary>It comes when everything is over.</summary>
    private SceneObject PoliceCar(SceneObject start)
    {
        var car = Add(Model.Load($"things/{Patrol}.glb").Build());
        car.Add(new AudioSource { Clip = Sounds.Siren, SpatialBlend = 1, MinDistance = 10 });
        car.Add(new SirenLights { blue = car.Below("part.siren.blue"), red = car.Below("part.siren.red") });
        car.SetPose(start.Position, start.Rotation);
        var door = CarDoor with { X = start.Forward.Z < 0 ? -CarDoor.X : CarDoor.X }; // on the bar's side
        if (Officer is not null) car.Add(new PoliceVisit { officer = Patrons.Length, door = car.Add(new SceneObject("door") { LocalPosition = door }) });
        car.SetActive(false);
        return car;
    }

    /// <summary>How a patron is made here.</summary>
    protected virtual Template Invitation(Patron patron, int id) => patron.Template(id);

    /// <summary>Child i of the spawner is the home of patron i. After them come the officer and the extras, whom no wave sends.</summary>
    private void Invite(SceneObject[] homes, SceneObject inTheDoor)
    {
        if (homes.Length < Patrons.Length)
            throw new InvalidDataException($"{Patrons[homes.Length].Name} has no home: assets/places/{Name}.glb has no 'marker.spot.{homes.Length}'.");
        var patrons = Patrons.Select((patron, i) => (Invitation(patron, i), homes[i].Position, homes[i].Rotation, false));
        var officer = Officer is null ? [] : new[] { (Invitation(Officer, Patrons.Length), inTheDoor.Position, inTheDoor.Rotation, false) };
        int first = Patrons.Length + officer.Length;
        var extras = Extras.Select((extra, i) => (Invitation(extra.Who, first + i), extra.At, Yaw.Turn(float.DegreesToRadians(extra.Degrees)), true));
        Homes = Settle([.. patrons, .. officer, .. extras]);
    }
}
