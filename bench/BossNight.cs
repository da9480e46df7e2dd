namespace LastOrders.Bench;

/// <summary>One such night, played by somebody careful, and what it told.</summary>
internal sealed class BossNight
{
    private const float Longest = 400; // seconds

    private readonly List<Vector3> places = [];
    private readonly bool tells;
    private float seconds, began, taunted;
    private int parts = 7;
    private AgentState? before;

    /// <param name="accident">What happens to him some time after he came; "" for nothing.</param>
    /// <param name="tells">Names his states as they change.</param>
    public BossNight(int seed, string accident, bool tells)
    {
        Accident = accident;
        this.tells = tells;
        using var night = Night.In(GameScene.PoliceStation, seed);
        night.ExpectsErrors = true;
        var player = Rehearsal.As("careful");
        player.alertness = Chance.Range(0.5f, 1);
        player.isCautious = Chance.Of(0.8f);
        Scenes.KeepAcrossScenes(new SceneObject("stranger", player));
        Sparring.CallBoss();
        for (bool isDue = accident != ""; seconds < Longest && night.State != GameState.GameEnd; seconds += 1f / World.FramesPerSecond)
        {
            night.World.RunFrames();
            if (BossManager.Boss is not { aiEnabled: true } boss) continue;
            if (began == 0) began = seconds;
            Watch(boss);
            if (!isDue || seconds <= began + 4 + seed % 20) continue;
            Happen(accident, boss);
            isDue = false;
        }
        HasEnded = night.State == GameState.GameEnd;
        IsWon = GameGlobeData.getBarIsFinished(GameScene.PoliceStation);
        Errors = night.World.Errors;
        Tell(seed);
    }

    public string Accident { get; }
    public bool HasEnded { get; }
    public bool IsWon { get; }
    public int Errors { get; }
    public float Length => seconds - began;
    public List<string> Blows { get; } = [];

    /// <summary>So often the blow before came again, though he had others.</summary>
    public int Again { get; private set; }

    public int Taunts { get; private set; }

    /// <summary>Taunts that didn't come to their end.</summary>
    public int Cut { get; private set; }

    /// <summary>The share of the fight, from 0 to 1, in which he was far from the middle of his places.</summary>
    public float Strayed
    {
        get
        {
            if (places.Count == 0) return 0;
            var middle = places.Aggregate(static (sum, one) => sum + one) / places.Count;
            return places.Count(one => Vector3.Distance(one, middle) > 4) / (float)places.Count;
        }
    }

    private void Watch(AIAgent boss)
    {
        parts = BossManager.Machine!.Parts.Count(static part => !part.isBroken);
        if (boss.currentState is BossAttackState && boss.currentState != before)
        {
            string blow = boss.bipedal.currentAnimation.Replace("WindUp", "");
            if (blow == Blows.LastOrDefault() && HasLimbs) Again++;
            Blows.Add(blow);
        }
        if (boss.currentState is TauntState) taunted += 1f / World.FramesPerSecond;
        else if (before is TauntState && !boss.hasGloated)
        {
            Taunts++;
            if (taunted < Movements.All["BossTaunt"].Seconds * 0.9f) Cut++;
            taunted = 0;
        }
        places.Add(boss.bipedal.animator!.Object.Position);
        if (tells && boss.currentState != before)
            Console.WriteLine($"  {seconds,6:0.0} {boss.currentState} {boss.bipedal.currentAnimation} stage {boss.currentBattleStage}, {parts} parts");
        before = boss.currentState;
    }

    /// <summary>His legs and one arm: with less there is only one blow left.</summary>
    private static bool HasLimbs => !BossManager.Machine![DestructibleBodyPartType.legs].isBroken
        && BossManager.Machine.Parts.Any(static part =>
            part is { isBroken: false, partType: DestructibleBodyPartType.leftArm or DestructibleBodyPartType.rightArm });

    private void Tell(int seed)
    {
        if (!HasEnded && BossManager.Boss?.bipedal is { } stuck)
            Console.WriteLine($"  he stands at {stuck.animator!.Object.Position:0.0}, body at {stuck.GetRootPosition():0.0}, "
                + $"{stuck.AIagent.currentState}, way {stuck.agent!.Remaining:0.0} {stuck.agent.Status} {stuck.agent.IsOnMesh}; "
                + $"player at {CameraRigs.cameraTransform!.Position:0.0}");
        Console.WriteLine($"{seed}: {(HasEnded ? IsWon ? "won " : "lost" : "NO END")} {Length:0} s after he came, {Blows.Count} attacks, {parts} "
            + $"parts left, helmet {Scenes.Find<HelmetProp>()?.hitPoints ?? 0}"
            + (Accident != "" ? $", {Accident}" : "") + (Errors > 0 ? $", {Errors} ERRORS" : ""));
    }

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
