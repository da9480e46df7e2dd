namespace LastOrders.Content;

/// <summary>
/// A place that is played: the street and every bar. It has the level manager, the player's points and the body that walks in;
/// what makes one bar differ from the next stands in its own class.
/// </summary>
public abstract class Venue : Place
{
    public abstract GameScene Scene { get; }
    public override string Name => "SP_" + Scene;

    /// <summary>A patron's number is his place in the list.</summary>
    public virtual Patron[] Patrons => [];

    /// <summary>Progress is stored under it, so it never changes.</summary>
    public virtual int Number => 20 + (int)Scene;

    /// <summary>Who comes first, in which order, by his number in the list; twice for somebody who comes back.</summary>
    public virtual int[] Waves => [];

    /// <summary>Everybody: whom no wave names comes once, after them.</summary>
    public int[] Arrivals =>
        [.. Waves, .. Enumerable.Range(0, Patrons.Length).ExceptBy(Waves.Select(id => Patrons[id]), id => Patrons[id])];

    /// <summary>Nobody has beaten the town before he has beaten this place.</summary>
    public virtual bool CountsForTheEnd => Patrons.Any(static patron => patron.MustBeBeaten);

    /// <summary>Who else spends his evening there, and where: looking that many degrees to the right of +z. For a seat, the seat's own place.</summary>
    public virtual (Patron Who, Vector3 At, float Degrees)[] Extras => [];

    /// <summary>What is made there in the middle of the night, beside patrons and furniture: it is read ahead.</summary>
    public virtual IEnumerable<string> Models => [];

    /// <summary>All that can't be reached from there is no floor.</summary>
    protected virtual Vector3 FloorBegins(Markers place) => place["player"][0].Position;

    /// <summary>By number, wherever it isn't where the model says: a friend has the room before his eyes, not the host's back or the frame of a door.</summary>
    protected virtual (int Friend, Vector3 At)[] FriendsBegin => [];

    /// <summary>Set up further by the venue.</summary>
    protected GameManager Manager { get; private set; } = null!;

    protected ScoreManager Scores { get; private set; } = null!;

    protected override void Furnish(Markers place)
    {
        Manager = new GameManager
        {
            actionDataFiles = ["controllers/player.txt", "controllers/patron.txt"],
            bgAudioClips = [Sounds.Countdown, Sounds.Applause, Sounds.Cheer, Sounds.LosingClap, Sounds.ShortCountdown],
            bgAudioSource = new AudioSource(),
        };
        Scores = new ScoreManager();
        Add(new SceneObject("GameManager", Manager, Scores, Manager.bgAudioSource,
            new BodyDeeds(), new HandDeeds(), new DragDeeds(), new ThingDeeds(), new WeaponDeeds(), new MarkDeeds(), new GlueDeeds(Gadgets.GlueGlob)));
        Add(new SceneObject("Scenery", new ScenarioConduitEntityManager()));
        Add(Messages.All.Build());
        Add(new SceneObject("PauseMenu", new PauseMenu()));
        // what comes first keeps its place in the picture, and the rest makes way
        Add(new SceneObject("Glass", new Glass(), new Fray(), new SpectatorView(), new Lessons(), new Hints(), new LastWord(), new Tally(), new NewMoves(),
            new Comings(), new Threats(), new MicrophoneSign(), new KnockOutMarks(), new Captions(), new DebugGameMode(), new GUIManager(), new LanguageWindow()));
        Add(Sounds.Manager.Build());
        foreach (var thing in Furniture.Of(place)) Add(thing);
        foreach (var toy in Oddments.In(Scene)) Add(toy);
        SceneObject[] slates = place.Has("chalkText") ? [place.One("chalkText")] : place["chalkText"];
        foreach (var slate in slates) Add(Boards.ChalkLine(slate, new(slate.Scale.X, slate.Scale.Y), Advice));
        Add(new SceneObject("NavMesh", new NavMesh { insideTheDoor = FloorBegins(place) }));
        Add(new SceneObject("PlayerCharacterSelection", new PlayerCharacterSelection { characters = Players.All }));
        Add(new SceneObject("GameTimeManager", new GameTimeManager()));
        foreach (var (friend, at) in FriendsBegin) place["player"][friend].Position = at;
        Add(new SceneObject("InitBarScene", new InitBarScene
        {
            currentScene = Scene,
            playerInitialPositions = [.. place["player"].Select(FromBehind)],
            outSidePosition = place.Has("outside") ? FromBehind(place.One("outside")) : null,
            carPosition = place.Has("car") ? place.One("car") : null,
            thirdPersonCameraPosition = place.One("thirdPersonCamera"),
        }));
    }

    /// <summary>Everybody gets his number and his place, in this order.</summary>
    /// <returns>Its child i is the home of number i.</returns>
    protected SceneObject Settle((Template Who, Vector3 At, Quaternion Turn, bool IsExtra)[] people)
    {
        var spawner = new CharacterSpawnManager();
        var homes = Add(new SceneObject("Patrons", spawner));
        spawner.characters =
        [
            .. people.Select((person, id) => new CharacterContainers
            {
                id = id, characterPrefab = person.Who, isExtra = person.IsExtra,
                spot = homes.Add(new SceneObject(person.Who.Name, new CharacterSpot()) { LocalPosition = person.At, LocalRotation = person.Turn })
                    .Get<CharacterSpot>(),
            }),
        ];
        return homes;
    }

    /// <summary>Somebody who walks by outside, where nobody gets to.</summary>
    /// <param name="since">Seconds since he first set out.</param>
    protected static SceneObject Passerby(string name, Vector3 from, Vector3 to, float since = 0)
    {
        const string Gait = "Walk";
        var (movement, model) = (Movements.All.Find(Gait), Figure.ModelOf(name));
        var picture = model.Build();
        var steps = new SceneObject("steps", new Animator(picture.Get<SkinView>()!, Skeleton.Of(model)) { Leisure = 2 },
            new SyncAnimator { movement = Gait, speed = 1 / (movement?.Seconds ?? 1) });
        var body = new SceneObject("body");
        body.Add(steps);
        body.Add(picture);
        var walker = new SceneObject("Passerby", new Passerby { picture = body, from = from, to = to, speed = movement?.Speed ?? 0, since = since });
        walker.Add(body);
        return walker;
    }

    /// <summary>Who is in the area is seen from there.</summary>
    protected void Watch(Vector3 from, Vector3 middle, Vector3 size)
    {
        var eye = new SceneObject("viewpoint") { LocalPosition = from, LocalRotation = Rotations.Facing(middle - from) };
        Add(eye);
        Add(new SceneObject("watched", new BoxCollider { Size = size, IsTrigger = true, LooksEvery = 25 }, new SpectatorCameraSwitcher { cameraPosition = eye })
        {
            LocalPosition = middle,
        });
    }

    /// <summary>Dusty light from a window to where the baked sun lies on the floor. It has no edge in the pane.</summary>
    protected static SceneObject SunBeam(Vector3 from, Vector3 way, float wide, Vector4 colour)
    {
        const int Steps = 6;
        var nothing = colour with { W = 0 };
        var comes = new LineView
        {
            glows = true, startWidth = wide, endWidth = wide, startColour = nothing, endColour = colour, Points = { from, from + way / Steps },
        };
        var goes = new LineView { glows = true, startWidth = wide, endWidth = wide * 1.1f, startColour = colour, endColour = nothing };
        for (int i = 1; i <= Steps; i++) goes.Points.Add(from + way * i / Steps);
        return new SceneObject("sunbeam", comes, goes);
    }

    /// <summary>Stands on every slate while there is nothing new to say: what only this place has, and where everybody begins, the keys.</summary>
    private string Advice => YOX_LanguageSystem.GetText($"ID_SLATE_{Scene.ToString().ToUpperInvariant()}",
        CameraRigs.instance.OrNull()?.Get<DesktopDevice>()?.HowToPlay ?? "");

    /// <summary>The game turns the player's points about, as headsets want them; markers look where the player shall look.</summary>
    private static SceneObject FromBehind(SceneObject marker)
    {
        marker.LocalRotation *= Yaw.Turn(MathF.PI);
        return marker;
    }
}
