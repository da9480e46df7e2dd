namespace LastOrders.Content;

/// <summary>What one sits on, plays with and hits people with.</summary>
public static class Furniture
{
    public static readonly Template Chair = new Thing("Chair", 4, Stuff.Wood)
    {
        BreaksAt = 5, Knocks = 3, Punch = 4, Hurt = 54, Grip = 20,
        Parts = static _ => [new BreakThingsOnCollision(), new Perch(), new NavObstacle { Radius = 0.65f }],
    };
    public static readonly Template BarStool = new Thing("BarStool", 4, Stuff.Wood)
    {
        BreaksAt = 5, Knocks = 3, Punch = 4, Hurt = 32, Grip = 20,
        Parts = static _ =>
        [
            new BreakThingsOnCollision(), new Perch { kind = PerchKind.stool }, new NavObstacle { Radius = 0.48f },
            new InstantiateOnExplode { templates = [StoolLeg!], adjust = 0.3f },
        ],
    };
    public static readonly Template RoundTable = new Thing("RoundTable", 14, Stuff.Wood)
    {
        Use = ItemUse.Carry, BreaksAt = 7, Knocks = 3, Punch = 3, Hurt = 54, Grip = 10,
        Logic = static () => new objectController { freezeVelocityWhileIdle = true }, Parts = static _ => [new NavObstacle { Radius = 1.1f }],
    };
    public static readonly Template PoolCue =
        new Thing("PoolCue", 1, Stuff.Wood)
        {
            BreaksAt = 7, Knocks = 4, Punch = 8, Hurt = 20, Parts = static _ => [new Cue()],
            SecretTonight = static () => Fray.HasFoe ? null : ("ID_HINT_CUE", "Look at a ball.<br>{0}: a stroke. Hold it, let go: a hard one."),
        };

    /// <summary>Rolls as far as the cushions let it, and flies as well as it rolls.</summary>
    public static readonly Template PoolBall =
        new Thing("PoolBall", 0.5f, new(new Surface("ball", 0.3f, 0.75f), Sounds.Blocks, Sounds.Blocks, Sounds.GlassGrips))
        {
            Use = ItemUse.Throw, IsShot = true, Hurt = 12, Parts = static it =>
            {
                it.Get<RigidBody>()!.RollingResistance = 4;
                return [new StrikeTarget { radius = 0.108f, isCued = true }, new PoolPaint(), new CuedBall()];
            },
        };

    public static readonly Template BaseballBat = new Thing("BaseballBat", 1.5f, Stuff.Wood)
    {
        BreaksAt = 9, Knocks = 8, Punch = 8, Hurt = 26, Parts = static _ => [new BreakThingsOnCollision(), new Leans()],
    };
    public static readonly Template StoolLeg = new Thing("StoolLeg", 1, Stuff.Wood) { BreaksAt = 8, Knocks = 4, Punch = 8, Hurt = 22 };
    public static readonly Template Jukebox =
        new Thing("Jukebox", 120, Stuff.Metal)
        {
            Use = ItemUse.Carry, BreaksAt = 8, Knocks = 12, Grip = 3,
            Parts = static it =>
            {
                it.Get<RigidBody>()!.IsKinematic = true; // screwed to the floor
                return [.. Radios.Jukebox(it), new NavObstacle { Radius = 0.2f, HalfSize = new(1.2f, 1.2f), Holds = true }];
            },
        };

    /// <summary>What the markers of a place may ask for: a kind, whose things take turns, or a thing by its name in the catalogue.</summary>
    private static IEnumerable<(string Marker, Template[] Choices)> Kinds =>
    [
        ("stool", [BarStool]), ("chair", [Chair]), ("table", [RoundTable]), ("cue", [PoolCue]), ("bat", [BaseballBat]),
        ("bottle", Barware.Bottles), ("glass", [Barware.BeerGlass]), ("pint", [Barware.Pint]), ("plate", [Barware.Plate]),
        ("ashtray", [Barware.Ashtray]), ("napkins", [Barware.NapkinBox]), .. Catalogue.All.Select(static thing => (thing.Name, new[] { thing })),
    ];

    /// <summary>Those that never come back.</summary>
    private static IEnumerable<(string Marker, Template Thing)> Fixtures => [("register", Barware.CashRegister), ("pane", Panes.Window), ("jukebox", Jukebox)];

    /// <summary>What will stand in a place, by its markers alone.</summary>
    public static IEnumerable<Template> NeededBy(Model place) =>
        from kind in Kinds.Concat(Fixtures.Select(static fixture => (fixture.Marker, new[] { fixture.Thing })))
        where place.Nodes.Any(node => node.Name.StartsWith($"marker.{kind.Item1}", StringComparison.Ordinal))
        from thing in kind.Item2
        select thing;

    /// <summary>Where something will stand or lie.</summary>
    public static IEnumerable<Vector3> Places(Markers room) => Kinds.SelectMany(kind => room[kind.Marker]).Select(static place => place.Position);

    /// <summary>Puts everything where the place's author has marked it. What is used up comes back while nobody looks.</summary>
    public static IEnumerable<SceneObject> Of(Markers room)
    {
        foreach (var (kind, choices) in Kinds)
        {
            var places = room[kind];
            for (int i = 0; i < places.Length; i++)
            {
                var thing = Put(choices[i % choices.Length], places[i]);
                yield return thing;
                yield return Restock(choices[i % choices.Length], thing);
            }
        }
        foreach (var (name, thing) in Fixtures)
            foreach (var place in room.Has(name) ? [room.One(name)] : room[name]) yield return Put(thing, place);
    }

    /// <summary>On a wall, until somebody takes it or knocks it down; another one comes while nobody looks.</summary>
    public static SceneObject[] Hung(Template thing, Vector3 at, Quaternion turn)
    {
        var made = OnHook(thing, at, turn);
        return [made, Restock(thing, made, hangs: true)];
    }

    /// <summary>Where its author has marked nothing. It comes back, as everything does.</summary>
    /// <param name="victories">Bars that must have been won before it lies there.</param>
    public static SceneObject[] Laid(Template thing, Vector3 at, float degrees = 0, int victories = 0)
    {
        if (victories > 0)
            return [new("spawner",
                new ObjectSpawner { spawnPrefabs = [new(thing)], UnlockCondition = victories, respawn = true, respawnOnlyInFreeSpace = true })
            {
                LocalPosition = at, LocalRotation = Yaw.Turn(float.DegreesToRadians(degrees)),
            }];
        return Laid(thing, at, Yaw.Turn(float.DegreesToRadians(degrees)));
    }

    /// <summary>For what wouldn't stand.</summary>
    public static SceneObject[] Laid(Template thing, Vector3 at, Quaternion turn)
    {
        var made = thing.Build();
        made.SetPose(at, turn);
        return [made, Restock(thing, made)];
    }

    private static SceneObject Put(Template thing, SceneObject place)
    {
        if (thing == PoolCue) return OnHook(thing, place.Position, place.Rotation);
        var made = thing.Build();
        made.SetPose(place.Position, place.Rotation);
        return made;
    }

    private const float Hook = 900; // N: a blow, and not whoever brushes past

    private static SceneObject OnHook(Template thing, Vector3 at, Quaternion turn)
    {
        var made = thing.Build();
        made.SetPose(at, turn);
        var hook = made.Add(new FixedJoint { BreakForce = Hook });
        made.Add(new DestroyComponentOnGrab { components = [hook] });
        return made;
    }

    private static SceneObject Restock(Template kind, SceneObject first, bool hangs = false)
    {
        const float Missed = 25, Remembered = 60; // seconds: as long as its pieces lie about; and a table one knows to be broken
        var spawner = new ObjectSpawner
        {
            spawnPrefabs = [new(kind)], respawn = true, respawnOnlyInFreeSpace = true, missedFor = Missed, staticSpawner = hangs || kind == PoolCue,
            forgottenAfter = kind == RoundTable || kind == Frontier.CardTable ? Remembered : 0,
        };
        spawner.SetSpawnedObject(first);
        return new SceneObject("spawner", spawner) { LocalPosition = first.Position, LocalRotation = first.Rotation };
    }
}
