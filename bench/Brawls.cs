namespace LastOrders.Bench;

/// <summary>
/// Whether an evening is a brawl, and fair: how often a newcomer wins, whether he always has somebody to fight, how many at once, where,
/// and how many blows come at him.
/// </summary>
internal sealed class Brawls
{
    private const float Longest = 420, Doorway = 4; // seconds, units

    private readonly HashSet<EnemyBip> swinging = [];
    private readonly List<float> won = [], lost = [], firstBlows = [];
    private readonly SortedDictionary<string, int> victors = [];
    private float fought, alone, several, inTheDoor, outside, calm, talking;
    private int blows, beaten, toBeat;

    public static void Run(string manner, string venue, int nights, int first)
    {
        var all = new Brawls();
        for (int seed = first; seed < first + nights; seed++) all.Play(manner, Enum.Parse<GameScene>(venue), seed);
        all.Tell($"{venue}, {manner}", nights);
    }

    private void Play(string manner, GameScene venue, int seed)
    {
        using var night = Night.In(venue, seed);
        night.ExpectsErrors = true;
        Log.Lowest = LogLevel.Error;
        PlayerProgressionManager.instance!.knowsHisWay = false;
        Scenes.Find<BeginnersHelmet>()!.Enabled = true;
        if (manner == "steady") GameGlobeData.SetGodModeOn(true);
        Scenes.KeepAcrossScenes(new SceneObject("stranger", manner == "steady" ? new Rehearsal() : Newcomer.As(manner, seed)));
        night.Run(0.5);
        var (room, player) = (night.Manager, night.Manager.playerBip!);
        toBeat = room.getTotalEnemiesToBeat();
        float began = -1, firstBlow = -1;
        int most = 0, before = blows;
        for (float end = Time.Now + Longest; Time.Now < end && room.GameState != GameState.GameEnd && !player.isFallDown;)
        {
            night.World.RunFrames();
            if (!room.Exists()) break; // he has walked out
            most = Math.Max(most, room.defeatedEnemies);
            if (room.GameState != GameState.Fighting) continue;
            if (began < 0) began = Time.Now;
            Look(room);
            if (firstBlow < 0 && blows > before) firstBlow = Time.Now - began;
        }
        bool wins = room.Exists() && room.GameState == GameState.GameEnd && !player.isFallDown;
        (wins ? won : lost).Add(Time.Now - began);
        if (firstBlow >= 0) firstBlows.Add(firstBlow);
        if (!wins && player.isFallDown && player.punchEnemy is EnemyBip victor) victors[victor.realName] = victors.GetValueOrDefault(victor.realName) + 1;
        beaten += wins ? toBeat : most;
        GameGlobeData.SetGodModeOn(false);
    }

    private void Look(GameManager room)
    {
        fought += Time.Delta;
        var here = room.currentAliveEnemies.Where(static e => e.Exists() && !e.isDead).ToList();
        if (!here.Exists(e => room.EnemyCountsScore(e) && e.State != EnemyState.Coming)) alone += Time.Delta;
        if (here.Count(static e => e is { State: EnemyState.Combat, isFallDown: false, isFemale: false }) > 1) several += Time.Delta;
        foreach (var guest in here)
        {
            if (!guest.isAttacking || guest.isDefense) swinging.Remove(guest);
            else if (swinging.Add(guest)) blows++;
            if (guest.State != EnemyState.Hangingout) continue;
            calm += Time.Delta;
            if (guest.company.Partner.Exists()) talking += Time.Delta;
        }
        var at = CameraRigs.cameraTransform!.Position with { Y = GameGlobeData.planeLevel };
        if (IsIn(room.streetSideArea, at) && !IsIn(room.boundFightArea, at)) outside += Time.Delta;
        else if (IsNear(room.nearTheDoorPos, at) || IsNear(room.EnemySpawnPos, at)) inTheDoor += Time.Delta;
    }

    private static bool IsNear(SceneObject? door, Vector3 at) => door.Exists() && Vector3.Distance(door!.Position with { Y = at.Y }, at) < Doorway;

    private static bool IsIn(SceneObject? area, Vector3 at)
    {
        if (area.OrNull()?.Get<BoxCollider>() is not { } box) return false;
        var place = Vector3.Abs(Vector3.Transform(at - area!.Position, Quaternion.Conjugate(area.Rotation)));
        return place.X < box.Size.X / 2 && place.Z < box.Size.Z / 2;
    }

    private void Tell(string title, int nights) => Console.WriteLine($"{title}: won {won.Count} of {nights}, beats {beaten / (float)nights:0.0} of {toBeat}; "
        + $"won after {Middle(won):0} s, lost after {Middle(lost):0} s; first blow after {Middle(firstBlows):0.0} s, {blows * 60 / fought:0} a minute; "
        + $"nobody to fight {alone / fought:0%}, several at once {several / fought:0%}, in the door {inTheDoor / fought:0%}, outside {outside / fought:0%}; "
        + $"calm ones talk {talking / MathF.Max(calm, 1):0%}; floored by {string.Join(", ", victors.OrderByDescending(static v => v.Value).Select(static v => $"{v.Key} {v.Value}"))}");

    private static float Middle(List<float> all) => all.Count == 0 ? 0 : all.Order().ElementAt(all.Count / 2);
}
