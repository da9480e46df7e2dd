using System.Diagnostics;
using System.Globalization;

namespace LastOrders.Bench;

/// <summary>
/// Whether an evening is a brawl, and fair: how often somebody wins, whether he always has somebody to fight, how many at once, where,
/// who stands in his way, and how many blows come at him.
/// </summary>
internal sealed class Brawls
{
    private const float Longest = 420, Doorway = 4; // seconds, units
    private const float Close = 3.4f, Room = 4, Chests = 1.2f, InHisEyes = 1.3f; // units: from the eyes, and from chest to chest
    private const float QuietSeconds = 150;

    private readonly HashSet<EnemyBip> swinging = [];
    private readonly BrawlSums seen = new();
    private float aloneFor;

    /// <summary>So many nights, spread over some processes. Everywhere: all places one after the other.</summary>
    public static void Run(string manner, string venue, int nights, int first)
    {
        const int AtOnce = 8, Least = 4;
        string[] places = venue == "all"
            ? ["ModernBar", "SaloonBar", "RooftopBar", "AlleyBar", "WallMart", "Carnival", "Airport", "PoliceStation"] : venue.Split(',');
        int share = Math.Max(Least, (nights + AtOnce - 1) / AtOnce);
        var parts = from place in places from at in Enumerable.Range(0, (nights + share - 1) / share) select (place, From: first + at * share,
            Count: Math.Min(share, nights - at * share));
        var all = places.ToDictionary(static place => place, static _ => new BrawlSums());
        Parallel.ForEach(parts.ToArray(), new ParallelOptions { MaxDegreeOfParallelism = AtOnce }, part =>
        {
            var start = new ProcessStartInfo(Environment.ProcessPath!,
                ["brawl", manner, part.place, $"{part.Count}", $"{part.From}"])
            { RedirectStandardOutput = true };
            using var player = Process.Start(start)!;
            while (player.StandardOutput.ReadLine() is { } line)
                if (line.StartsWith('{'))
                    lock (all) all[part.place].Add(BrawlSums.Read(line));
        });
        foreach (string place in places) Console.WriteLine($"{place}, {manner}: {all[place]}");
    }

    /// <summary>Plays some nights here, and writes down what was counted in each.</summary>
    /// <param name="venue">
    /// With another breath than its own, and a helmet that takes so many blows, if one wants to know: "SaloonBar:3.1:99". Whoever wears that one
    /// always wins, and how many arrived tells for any other helmet whether he would have.
    /// </param>
    public static void Play(string manner, string venue, int nights, int first)
    {
        string[] words = venue.Split(':');
        var place = Enum.Parse<GameScene>(words[0]);
        Action<VenueRules> tune = rules =>
        {
            if (words.Length > 1) rules.breath = float.Parse(words[1], CultureInfo.InvariantCulture);
            if (words.Length > 2) rules.mercies = int.Parse(words[2]);
        };
        for (int seed = first; seed < first + nights; seed++)
        {
            var night = new Brawls();
            if (manner == "quiet") night.WatchQuietly(place, seed);
            else night.Play(manner, place, tune, seed);
            Console.WriteLine(night.seen.Write());
        }
    }

    private void Play(string manner, GameScene venue, Action<VenueRules> tune, int seed)
    {
        using var night = Night.In(venue, seed);
        night.ExpectsErrors = true;
        Log.Lowest = LogLevel.Error;
        PlayerProgressionManager.instance!.knowsHisWay = false;
        Scenes.Find<BeginnersHelmet>()!.Enabled = true;
        if (manner == "steady") GameGlobeData.SetGodModeOn(true);
        Component stranger = manner switch
        {
            "steady" => new Rehearsal(),
            "careful" or "thrower" or "dodger" or "dawdler" => Rehearsal.As(manner),
            _ => Newcomer.As(manner, seed),
        };
        Scenes.KeepAcrossScenes(new SceneObject("stranger", stranger));
        tune(night.Manager.rules);
        night.Run(0.5);
        var (room, player) = (night.Manager, night.Manager.playerBip!);
        var helmet = BaseWearable.Of(player).OfType<HelmetProp>().FirstOrDefault();
        seen.ToBeat = room.getTotalEnemiesToBeat();
        float began = -1, firstBlow = -1, firstMan = -1;
        int most = 0, before = seen.Blows;
        aloneFor = 0;
        for (float end = Time.Now + Longest; Time.Now < end && room.GameState != GameState.GameEnd && !player.isFallDown;)
        {
            night.World.RunFrames();
            if (!room.Exists()) break; // he has walked out
            most = Math.Max(most, room.defeatedEnemies);
            if (room.GameState != GameState.Fighting) continue;
            if (began < 0) began = Time.Now;
            Look(room);
            if (firstBlow < 0 && seen.Blows > before) firstBlow = Time.Now - began;
            if (firstMan < 0 && room.currentAliveEnemies.Exists(e => e.Exists() && e.isDead)) firstMan = Time.Now;
        }
        bool wins = room.Exists() && room.GameState == GameState.GameEnd && !player.isFallDown;
        seen.Nights++;
        if (helmet is not null) seen.Taken.Add(room.rules.mercies - helmet.hitPoints + (player.isFallDown ? 1 : 0));
        if (wins) seen.Wins++;
        (wins ? seen.Won : seen.Lost).Add(Time.Now - began);
        if (firstBlow >= 0) seen.FirstBlows.Add(firstBlow);
        if (firstMan >= 0) seen.FirstMen.Add(firstMan);
        if (!wins && player.isFallDown && player.punchEnemy is EnemyBip victor) BrawlSums.Count(seen.Victors, victor.realName);
        seen.Beaten += wins ? seen.ToBeat : most;
        GameGlobeData.SetGodModeOn(false);
    }

    /// <summary>Nobody comes in: do they talk?</summary>
    private void WatchQuietly(GameScene venue, int seed)
    {
        using var night = Night.In(venue, seed);
        for (float end = Time.Now + QuietSeconds; Time.Now < end;)
        {
            night.World.RunFrames();
            foreach (var patron in night.Manager.currentAliveEnemies)
                if (patron is { State: EnemyState.Hangingout }) LookAtCalm(patron);
        }
        seen.Nights++;
    }

    private void LookAtCalm(EnemyBip patron)
    {
        seen.Calm += Time.Delta;
        if (patron.company.Partner.Exists()) seen.Talking += Time.Delta;
    }

    private void Look(GameManager room)
    {
        seen.Fought += Time.Delta;
        var here = room.currentAliveEnemies.Where(static e => e.Exists() && !e.isDead).ToList();
        if (aloneFor > 3)
            BrawlSums.Count(seen.Absent, string.Join(" ",
                room.currentAliveEnemies.Where(static e => e.Exists()).Select(static e => $"{e.realName}:{e.State}{(e.isDead ? " beaten" : "")}")
                    .Append($"{room.Waves.CurrentPhase}/{room.Waves.getEnemiesIDsList().Length}")));
        aloneFor = here.Exists(e => room.EnemyCountsScore(e) && e.State != EnemyState.Coming) ? 0 : aloneFor + Time.Delta;
        if (aloneFor > 0) seen.Alone += Time.Delta;
        seen.LongestAlone = MathF.Max(seen.LongestAlone, aloneFor);
        var fighters = here.FindAll(static e => e is { State: EnemyState.Combat, isFemale: false });
        if (fighters.Count(static e => !e.isFallDown) > 1) seen.Several += Time.Delta;
        if (fighters is [{ role: EnemyRole.Bartender }]) seen.OnlyBarkeeper += Time.Delta;
        foreach (var patron in fighters) BrawlSums.Count(seen.Doings, Doing(patron));
        var eye = CameraRigs.cameraTransform!;
        foreach (var patron in here)
        {
            if (!patron.IsStriking) swinging.Remove(patron);
            else if (swinging.Add(patron)) CountBlow(patron, eye);
            if (patron.State == EnemyState.Hangingout) LookAtCalm(patron);
        }
        var at = eye.Position with { Y = GameGlobeData.planeLevel };
        if (IsIn(room.streetSideArea, at) && !IsIn(room.boundFightArea, at)) seen.Outside += Time.Delta;
        else if (IsNear(room.nearTheDoorPos, at) || IsNear(room.EnemySpawnPos, at)) seen.InTheDoor += Time.Delta;
        LookAtTheCrowd(room, eye);
    }

    private void CountBlow(EnemyBip patron, SceneObject eye)
    {
        seen.Blows++;
        if (MathLib.Angle(eye.Forward with { Y = 0 }, (patron.GetRootPosition() - eye.Position) with { Y = 0 }) > 50) seen.Unseen++;
    }

    /// <summary>Whoever is on his feet and near.</summary>
    private void LookAtTheCrowd(GameManager room, SceneObject eye)
    {
        var near = (from who in room.currentSceneEnemies
                    where who.Exists() && who is { isFallDown: false, isDead: false, animator: not null, headTransform: not null }
                        && Movements.All.Find(who.animator.State) is not { Seat.Length: > 0 } && !(who.isWalkToAim && who.walkToAimAnimation == "Crawl")
                    let away = Vector3.Distance(who.headTransform!.Position, eye.Position)
                    where away < 2 * Room
                    orderby away
                    select (Who: who, Away: away)).ToArray();
        if (near is [(var first, _), (var second, < Close), ..])
        {
            seen.Faces += Time.Delta;
            BrawlSums.Count(seen.Crowders, string.Join("+", new[] { first, second }.Select(Business).Order()));
        }
        var wanted = Scenes.Find<Newcomer>()?.opponent; // whoever is gone for isn't in the way
        if (near.Any(one => one.Away < Room && one.Who != wanted && one.Who is { State: EnemyState.Hangingout, isHurting: false }
            && !one.Who.animator!.State.StartsWith("Sit", StringComparison.Ordinal))) seen.Strangers += Time.Delta;
        if (near is [(_, < InHisEyes), ..]) seen.InHisEyes += Time.Delta;
        for (int i = 0; i < near.Length; i++)
            for (int k = i + 1; k < near.Length; k++)
                if (Vector3.Distance(ChestOf(near[i].Who), ChestOf(near[k].Who)) < Chests)
                {
                    seen.Melted += Time.Delta;
                    BrawlSums.Count(seen.Melts, string.Join("+", new[] { near[i].Who, near[k].Who }.Select(Business).Order()));
                    return;
                }
    }

    private static Vector3 ChestOf(EnemyBip who) => who.animator!.Bone("torso").Position with { Y = 0 };

    private static string Business(EnemyBip he) => he.State == EnemyState.Combat ? Doing(he) : $"{he.State}";

    private static string Doing(EnemyBip he) => he.isFallDown ? "lies" : he.isHurting ? "hurt" : he.IsStriking ? "strikes" : he.isDefense
        ? "dodges"
        : he.isWalkToAim ? "walks" : he.currWalkDirection.ToString();

    private static bool IsNear(SceneObject? door, Vector3 at) => door.Exists() && Vector3.Distance(door!.Position with { Y = at.Y }, at) < Doorway;

    private static bool IsIn(SceneObject? area, Vector3 at)
    {
        if (area.OrNull()?.Get<BoxCollider>() is not { } box) return false;
        var place = Vector3.Abs(Vector3.Transform(at - area!.Position, Quaternion.Conjugate(area.Rotation)));
        return place.X < box.Size.X / 2 && place.Z < box.Size.Z / 2;
    }
}
