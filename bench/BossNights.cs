using System.Runtime.InteropServices;

namespace LastOrders.Bench;

/// <summary>Nights that end with somebody big, from his announcement on: every one has to end, whatever happens to him.</summary>
internal static class BossNights
{
    private const float Longest = 400; // seconds

    /// <returns>False if a night had no end, or threw.</returns>
    public static bool Run(int count, int first, bool tells, bool isCalm)
    {
        if (!tells) Log.Lowest = LogLevel.Error;
        int won = 0, endless = 0, errors = 0;
        List<float> lengths = [];
        Dictionary<string, int> blows = [];
        int again = 0, taunts = 0, cut = 0;
        float strays = 0, whole = 0;
        for (int seed = first; seed < first + count; seed++)
        {
            using var night = Night.In(GameScene.PoliceStation, seed);
            night.ExpectsErrors = true;
            var player = Rehearsal.As("careful");
            player.alertness = Chance.Range(0.5f, 1);
            player.isCautious = Chance.Of(0.8f);
            Scenes.KeepAcrossScenes(new SceneObject("stranger", player));
            Sparring.CallBoss();
            string accident = isCalm ? "" : Accident(seed), planned = accident;
            float seconds = 0, began = 0;
            int parts = 7, hits = 0, attacks = 0;
            AgentState? before = null;
            string last = "";
            float tauntedFor = 0;
            List<Vector3> places = [];
            for (; seconds < Longest && night.State != GameState.GameEnd; seconds += 1f / World.FramesPerSecond)
            {
                night.World.RunFrames();
                if (BossManager.Boss is not { aiEnabled: true } boss) continue;
                if (began == 0) began = seconds;
                parts = BossManager.Machine!.Parts.Count(static part => !part.isBroken);
                if (boss.currentState is BossAttackState && boss.currentState != before)
                {
                    attacks++;
                    string blow = boss.bipedal.currentAnimation.Replace("WindUp", "");
                    CollectionsMarshal.GetValueRefOrAddDefault(blows, blow, out _)++;
                    if (blow == last && !BossManager.Machine![DestructibleBodyPartType.legs].isBroken
                        && BossManager.Machine.Parts.Count(static part =>
                        part is { isBroken: true, partType: DestructibleBodyPartType.leftArm or DestructibleBodyPartType.rightArm }) < 2) again++;
                    last = blow;
                }
                if (boss.currentState is TauntState) tauntedFor += 1f / World.FramesPerSecond;
                else if (before is TauntState && !boss.hasGloated)
                {
                    taunts++;
                    if (tauntedFor < Movements.All["BossTaunt"].Seconds * 0.9f) cut++;
                }
                places.Add(boss.bipedal.animator!.Object.Position);
                if (tells && boss.currentState != before)
                    Console.WriteLine($"  {seconds,6:0.0} {boss.currentState} {boss.bipedal.currentAnimation} stage {boss.currentBattleStage}, {parts} parts");
                before = boss.currentState;
                if (accident != "" && seconds > began + 4 + seed % 20)
                {
                    Happen(accident, boss);
                    accident = "";
                }
            }
            bool ended = night.State == GameState.GameEnd, isWon = GameGlobeData.getBarIsFinished(GameScene.PoliceStation);
            if (isWon) won++;
            if (!ended)
            {
                endless++;
                if (BossManager.Boss?.bipedal is { } stuck)
                    Console.WriteLine($"  he stands at {stuck.animator!.Object.Position:0.0}, body at {stuck.GetRootPosition():0.0}, "
                        + $"{stuck.AIagent.currentState}, way {stuck.agent!.Remaining:0.0} {stuck.agent.Status} {stuck.agent.IsOnMesh}; player at "
                        + $"{CameraRigs.cameraTransform!.Position:0.0}");
            }
            if (ended && isWon && planned == "") lengths.Add(seconds - began);
            if (places.Count > 0 && planned == "")
            {
                whole++;
                var middle = places.Aggregate(static (sum, one) => sum + one) / places.Count;
                strays += places.Count(one => Vector3.Distance(one, middle) > 4) / (float)places.Count;
            }
            hits = Scenes.Find<HelmetProp>()?.hitPoints ?? 0;
            errors += night.World.Errors;
            Console.WriteLine($"{seed}: {(ended ? isWon ? "won " : "lost" : "NO END")} {seconds - began:0} s after he came, {attacks} attacks, {parts} "
                + $"parts left, helmet {hits}"
                + (planned != "" ? $", {planned}" : "") + (night.World.Errors > 0 ? $", {night.World.Errors} ERRORS" : ""));
        }
        lengths.Sort();
        Console.WriteLine($"{count} nights: {won} won, {endless} without an end, {errors} errors; won in {lengths.FirstOrDefault():0} to "
            + $"{lengths.LastOrDefault():0} s, mostly {lengths.ElementAtOrDefault(lengths.Count / 2):0}");
        int all = Math.Max(1, blows.Values.Sum());
        Console.WriteLine($"blows: {string.Join(", ", blows.OrderByDescending(static one => one.Value).Select(one => $"{one.Key} {100 * one.Value / all} %"))}; the same again {again} times");
        Console.WriteLine($"first words cut off {cut} of {taunts} times; farther than 4 from the middle of his places for "
            + $"{100 * strays / MathF.Max(1, whole):0} % of a fight");
        return endless == 0 && errors == 0;
    }

    /// <summary>One run, one place, a player whom nothing hurts: first three of its patrons fight him, then the machine alone.</summary>
    /// <returns>False if he costs more than they do.</returns>
    public static bool Compare(int seconds)
    {
        Log.Lowest = LogLevel.Error;
        using var night = Night.In(GameScene.PoliceStation, seed: 3);
        GameGlobeData.SetGodModeOn(true);
        night.Run(3);
        var level = night.Manager;
        level.transferPlayerPosition(level.boundFightArea!.Position with { Y = GameGlobeData.planeLevel }, Quaternion.Identity, false);
        level.StartCombat();
        foreach (var patron in level.currentAliveEnemies.Skip(3).ToArray()) patron.Object.Root.Destroy();
        level.CurrentPhase = level.getEnemiesIDsList().Length;
        foreach (var patron in level.currentAliveEnemies.Take(3).ToArray()) level.MakeEnemyAggressive(patron);
        night.Run(6);
        double three = Median("three patrons");
        Sparring.CallBoss();
        night.Run(0.5);
        Scenes.Find<BossDoor>()!.OpenDoor();
        night.Run(12);
        double one = Median("the machine");
        Console.WriteLine($"he costs {one / three:0.00} times as much as they do");
        return one <= three;

        double Median(string who)
        {
            var frames = new double[seconds * World.FramesPerSecond];
            for (int i = 0; i < frames.Length; i++)
            {
                double before = CpuWatch.Milliseconds;
                night.World.RunFrames();
                frames[i] = CpuWatch.Milliseconds - before;
            }
            Array.Sort(frames);
            Console.WriteLine($"{who}: median {frames[frames.Length / 2]:0.00} ms a frame, 99 % below {frames[(int)(frames.Length * 0.99)]:0.0}; "
                + $"{Bipedal.Known.Count(static body => body.Object.IsActive)} bodies");
            return frames[frames.Length / 2];
        }
    }

    /// <summary>Every second night something happens to him that nobody has planned.</summary>
    private static string Accident(int seed) => (seed % 12) switch
    {
        1 => "hidden",
        3 => "fallen out of the level",
        5 => "paused",
        7 => "gone",
        9 => "blown up",
        11 => "beaten as he came",
        _ => "",
    };

    private static void Happen(string accident, AIAgent boss)
    {
        switch (accident)
        {
            case "hidden": boss.Object.SetActive(false); break;
            case "fallen out of the level": boss.bipedal.setRootPosition(new(0, -40, 0), Quaternion.Identity); break;
            case "paused":
                GameManager.instance!.Pause.SetGamePause(boss.Object, true);
                GameManager.instance!.Pause.SetGamePause(boss.Object, false);
                break;
            case "gone": boss.Object.Destroy(); break;
            case "blown up" or "beaten as he came":
                for (int i = 0; i < 4; i++)
                    foreach (string part in (string[])["head", "torso", "lHand", "rHand", "lFoot"])
                        if (boss.bipedal.getBodyByName(part) is { } segment)
                            new Blow(segment, segment.Object.Position, Vector3.UnitY * 300, 40) { Kind = BlowKind.Thing, Answer = BlowAnswer.Fall }.Land();
                break;
        }
    }
}
