namespace LastOrders.Bench;

/// <summary>
/// What one sees of bodies that don't do what they should in a fight: beaten people whose hips are left behind, limbs that furniture
/// holds back until they whip home, people inside furniture and inside one another, and where the fight is.
/// </summary>
internal sealed class Hangs
{
    // seconds, units, units, units, units a second, seconds, units
    private const float Longest = 240, Left = 1.5f, Off = 1, Lash = 8, Moment = 0.1f, Deep = 0.12f, Tight = 1.5f;

    private readonly Dictionary<string, int> frames = [];
    private readonly Dictionary<string, float> worst = [];
    private readonly Dictionary<string, int> causes = [], lashes = [], melts = [], places = [], people = [];
    private readonly HashSet<Muscle> lashing = [];
    private readonly List<Collider> found = [];
    private readonly Dictionary<Muscle, (float Off, float Since)> farthest = [];
    private float fought;

    public static void Run(string venue, int nights, int first, string manner)
    {
        var seen = new Hangs();
        for (int seed = first; seed < first + nights; seed++)
        {
            using var night = Night.In(Enum.Parse<GameScene>(venue), seed);
            Log.Lowest = LogLevel.Error;
            if (manner == "steady") GameGlobeData.SetGodModeOn(true);
            Scenes.KeepAcrossScenes(new SceneObject("stranger", manner == "steady" ? new Rehearsal() : Rehearsal.As(manner)));
            night.Run(0.5);
            for (float end = Time.Now + Longest; Time.Now < end && GameManager.instance.Exists() && night.State != GameState.GameEnd
                && !night.Manager.playerBip!.isFallDown;)
            {
                night.World.RunFrames();
                if (GameManager.instance.Exists()) seen.Look(night.Manager);
            }
        }
        seen.Tell($"{venue}, {nights} nights, {manner}");
    }

    private void Look(GameManager night)
    {
        var awake = night.currentSceneEnemies.Where(static e => e.Exists() && e is { Object.IsActive: true, isPuppetActive: true, marionette.IsSetUp: true })
            .ToList();
        if (night.GameState == GameState.Fighting)
        {
            fought += Time.Delta;
            var at = CameraRigs.cameraTransform!.Position with { Y = GameGlobeData.planeLevel };
            Add(places, PlaceOf(at, night));
            if (!NavMesh.Nearest(at, 0.1f, out _, radius: Tight)) Add(places, "of it between furniture and wall");
        }
        foreach (var patron in awake) Look(patron);
        var all = night.currentSceneEnemies.Where(static e => e.Exists() && e.animator is { Object.IsActive: true } && e.marionette.Exists()).ToList();
        for (int i = 0; i < all.Count; i++)
            for (int k = i + 1; k < all.Count; k++) LookBetween(all[i], all[k]);
    }

    private static string PlaceOf(Vector3 at, GameManager night)
    {
        if (night.nearTheDoorPos.OrNull() is not { } door) return "here";
        return Vector3.Dot(at - door.Position, door.Forward) switch { < -2.8f => "outside", < 2 => "in the door", _ => "in the room" };
    }

    private void Look(EnemyBip patron)
    {
        Count("awake", true);
        var marionette = patron.marionette!;
        bool follows = marionette is { PinWeight: > 0, Mode: MarionetteMode.Active };
        if (patron.isWalkToAim && patron.walkToAimAnimation == "Crawl")
        {
            Count("crawling", true);
            float behind = patron.HorizontalPuppetToColliderDistance();
            Most("hips left behind", behind);
            Count("hips left behind", behind > Left);
            if (behind > Left) Add(people, $"{patron.realName} {patron.GetRootPosition():0}");
        }
        if (Trunk(marionette).Any(IsInside))
            Count(patron.isFallDown ? "lying in furniture" : patron.isWalkToAim ? "walking through furniture" : "standing in furniture", true);
        if (!follows) return;
        bool isOff = false;
        foreach (var muscle in marionette.Muscles)
        {
            float off = Vector3.Distance(muscle.Body.Object.Position, muscle.Last.Position);
            if (off > Off && !isOff)
            {
                isOff = true;
                Add(causes, $"{patron.animator!.State} ({muscle.Name}{(marionette.SlipsThrough ? ", slips" : "")})");
            }
            if (HasLashed(muscle, off)) Add(lashes, $"{patron.animator!.State} ({muscle.Name})");
        }
        Count("a limb off its place", isOff);
    }

    /// <summary>It was off its place, and has come home faster than anybody moves.</summary>
    private bool HasLashed(Muscle muscle, float off)
    {
        if (!farthest.TryGetValue(muscle, out var way) || off > way.Off || Time.Now - way.Since > Moment) farthest[muscle] = way = (off, Time.Now);
        float speed = (way.Off - off) / Moment;
        if (speed < Lash / 2) lashing.Remove(muscle);
        return speed > Lash && lashing.Add(muscle);
    }

    private static IEnumerable<Muscle> Trunk(Marionette whose) => whose.Muscles.Take(4);

    private bool IsInside(Muscle muscle)
    {
        Physics.OverlapSphere(muscle.Body.Object.ToWorld(muscle.Middle), 0.05f, found, Layers.Mask(Layers.Scene));
        return found.Any(static c => c.Body is null or { IsKinematic: true, Figure: null });
    }

    private void LookBetween(EnemyBip one, EnemyBip other)
    {
        if (Vector3.Distance(one.animator!.Bone("pelvis").Position, other.animator!.Bone("pelvis").Position) > 4) return;
        float deepest = 0;
        string which = "";
        foreach (var mine in one.marionette!.Muscles)
            foreach (var his in other.marionette!.Muscles)
                if (mine.Body.Get<CapsuleCollider>() is { } a && his.Body.Get<CapsuleCollider>() is { } b)
                {
                    float deep = a.Radius + b.Radius - Between(Ends(a, mine.Bone), Ends(b, his.Bone));
                    if (deep > deepest)
                        (deepest, which) =
                            (deep, $"{mine.Name}/{his.Name} {one.animator.State} {(one.isPuppetActive ? "" : "parked")}/{other.animator.State} "
                                + $"{(other.isPuppetActive ? "" : "parked")}");
                }
        Most("deep in another", deepest);
        if (deepest > 2 * Deep) Add(melts, which);
        Count("in another", deepest > Deep);
        Count("deep in another", deepest > 2 * Deep);
    }

    private static (Vector3, Vector3) Ends(CapsuleCollider capsule, SceneObject bone)
    {
        var half = Vector3.Transform(Vector3.UnitY, capsule.Turn) * MathF.Max(0, capsule.Height / 2 - capsule.Radius);
        return (bone.ToWorld(capsule.Center - half), bone.ToWorld(capsule.Center + half));
    }

    /// <summary>The shortest way between two lines.</summary>
    private static float Between((Vector3 From, Vector3 To) one, (Vector3 From, Vector3 To) other)
    {
        var (a, b, gap) = (one.To - one.From, other.To - other.From, one.From - other.From);
        float aa = a.LengthSquared() + 1e-6f, bb = b.LengthSquared() + 1e-6f, ab = Vector3.Dot(a, b), ag = Vector3.Dot(a, gap), bg = Vector3.Dot(b, gap);
        float s = Math.Clamp((ab * bg - ag * bb) / MathF.Max(1e-6f, aa * bb - ab * ab), 0, 1);
        float t = Math.Clamp((ab * s + bg) / bb, 0, 1);
        s = Math.Clamp((ab * t - ag) / aa, 0, 1);
        return (gap + a * s - b * t).Length();
    }

    private void Count(string what, bool isSo) => frames[what] = frames.GetValueOrDefault(what) + (isSo ? 1 : 0);
    private void Most(string what, float much) => worst[what] = MathF.Max(worst.GetValueOrDefault(what), much);
    private static void Add(Dictionary<string, int> to, string what) => to[what] = to.GetValueOrDefault(what) + 1;

    private void Tell(string title)
    {
        float awake = Math.Max(1, frames.GetValueOrDefault("awake"));
        Console.WriteLine($"{title}: {fought:0} s of fighting, {awake / World.FramesPerSecond:0} patron-seconds");
        foreach (var (what, count) in frames.OrderBy(static f => f.Key))
            Console.WriteLine($"  {what}: {count * 100 / awake:0.00} %, {(float)count / World.FramesPerSecond:0.0} s");
        foreach (var (what, much) in worst) Console.WriteLine($"  {what}: {much:0.00} at most");
        Console.WriteLine($"  lashes: {lashes.Values.Sum()}");
        Tell("lashed", lashes, lashes.Values.Sum());
        Tell("deep in another", melts, awake);
        Tell("off", causes, awake);
        Tell("left behind", people, awake);
        Tell("the player fights", places, fought * World.FramesPerSecond);
    }

    private static void Tell(string what, Dictionary<string, int> counted, float of)
    {
        if (counted.Count == 0) return;
        var most = counted.OrderByDescending(static c => c.Value).Take(14);
        Console.WriteLine($"  {what}: {string.Join("; ", most.Select(c => $"{c.Key} {c.Value * 100 / of:0.00} %"))}");
    }
}
