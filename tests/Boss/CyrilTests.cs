namespace LastOrders.Tests;

/// <summary>He isn't part of the brawl, as long as nobody touches the evidence.</summary>
public sealed class CyrilTests
{
    private static AIBip He => Scenes.FindAll<AIBip>(inactive: true).First(static body => body is not BossBip);

    private static Night AtHisDesk()
    {
        var night = Night.In(GameScene.PoliceStation, seed: 5);
        night.Run(3);
        night.Manager.transferPlayerPosition(new(6.9f, 0, -6), Quaternion.Identity, movePuppet: true);
        night.Run(0.5);
        GameGlobeData.SetGodModeOn(true);
        return night;
    }

    /// <summary>He stands there for both.</summary>
    private static Table WithAFriend(Wire? wire = null)
    {
        var table = Table.Of(2, wire, GameScene.PoliceStation);
        table.Run(4);
        table.RunUntil(() => table[1].Ask(static () => Scenes.FindAll<AIBip>() is [{ characterIsReady: true }]), within: 10);
        return table;
    }

    private static GrabbableEntity Evidence(string name) => He.AIagent.guards.First(thing => thing.Name == name).Get<GrabbableEntity>()!;

    [Fact]
    public void TheBrawlLeavesHimCold()
    {
        using var night = AtHisDesk();
        night.Manager.StartCombat();
        for (float end = Time.Now + 30; Time.Now < end; night.World.RunFrames()) Assert.False(He.isInCombat());
        Assert.False(night.Manager.EnemyCountsScore(night.Manager.currentAliveEnemies[0])
            && night.Manager.currentAliveEnemies.Exists(static guest => guest.realName == "Cyril"));
    }

    [Theory, InlineData(true), InlineData(false)]
    public void WhoeverPutsItBackInTimeIsLetOff(bool putsItBack)
    {
        using var night = AtHisDesk();
        var hand = night.Manager.playerBip!.rightEntityGrabber!;
        hand.StartGrab(Evidence("Revolver"));
        night.Run(0.4);
        Assert.IsType<IdleState>(He.AIagent.currentState);
        Assert.Equal("Put that back.", He.AIagent.actionController.soundsController!.Lip!.Line?.Text);
        Assert.Contains(Camera.Main!.Object.Child("glass")!.Children, static strip => strip.Name == "speech" && strip.IsActive);
        night.Run(1.5);
        if (putsItBack) hand.EndGrab();
        night.Run(2);
        Assert.Equal(!putsItBack, He.isInCombat());
    }

    /// <summary>Each third of his life he fights in another way, and in the end he doesn't.</summary>
    [Fact]
    public void TwelveBlowsAndThreeWaysToFight()
    {
        using var night = AtHisDesk();
        var (he, player) = (He, night.Manager.playerBip!);
        HashSet<int> stages = [];
        HashSet<string> seen = [], heard = [];
        for (int blow = 0; blow < 12; blow++)
        {
            night.RunUntil(() => !he.isGuarding, within: 5);
            var chest = he.getBodyByName("torso")!;
            new Blow(chest, chest.Object.Position, Vector3.UnitZ * -60, 10) { By = player }.Land();
            Assert.Equal(11 - blow, he.life);
            for (float end = Time.Now + (blow is 1 or 6 or 10 ? 14 : 1.5f); Time.Now < end; night.World.RunFrames())
            {
                seen.Add(he.animator!.State);
                heard.Add(he.AIagent.actionController.soundsController!.Lip!.Line?.Text ?? "");
            }
            stages.Add(he.AIagent.currentBattleStage);
        }
        Assert.Superset(new HashSet<int> { -1, 0, 1 }, stages);
        Assert.True(seen.Contains("FlyingPunchR") && seen.Overlaps(["PunchCrossR", "fp_off_punch_l_jab"])
            && seen.Overlaps(["DodgeLeft", "DodgeRight", "loc_fullStep_back"]), string.Join(" ", seen));
        Assert.True(heard.Overlaps(["Ow!", "Oof!", "Ugh!", "Ouch!"]) && heard.Overlaps(["Ha!", "Take that!", "Here!", "Have some!"])
            && heard.Overlaps(["Now I have to fill in a form.", "In triplicate!"]), string.Join(" ", heard));
        night.RunUntil(() => he.AIagent.IsLeaving && he.currentAnimation == "Run", within: 12);
        night.RunUntil(() => !he.Exists(), within: 30);
    }

    [Fact]
    public void HeHasAWordForWhatHeCatches()
    {
        using var night = AtHisDesk();
        var (he, player) = (He, night.Manager.playerBip!);
        Land(); // now he is angry
        night.RunUntil(() =>
        {
            if (he.isGuarding) Land();
            return he.AIagent.actionController.soundsController!.Lip!.Line?.Text is "Denied." or "Next window, please.";
        }, within: 30);

        void Land()
        {
            var chest = he.getBodyByName("torso")!;
            new Blow(chest, chest.Object.Position, he.animator!.Object.Forward * -60, 10) { By = player }.Land();
        }
    }

    [Fact]
    public void HeSlipsToTheSideThatHisFeetShow()
    {
        using var night = AtHisDesk();
        var he = He;
        new CombatStateData { evades = true, idealRange = 30, waitChance = 1, strafeChance = 0, attackChance = 0, maxCyclesWithoutAttack = int.MaxValue }
            .initStateFromData(he.AIagent);
        he.AIagent.SeeEnemy(PlayerBip.Local!);
        var desk = he.Walk.Place; // with room on both sides: each step begins there
        Dictionary<string, float> aside = []; // how far to his right each movement has brought him
        night.RunUntil(() =>
        {
            if (he.Walk.IsDashing) aside[he.currentAnimation] = Vector3.Dot(he.Walk.Place - desk, he.animator!.Object.Right);
            else he.agent!.Warp(desk);
            return !he.Walk.IsDashing && aside.ContainsKey("DodgeLeft") && aside.ContainsKey("DodgeRight");
        }, within: 60);
        Assert.True(aside["DodgeLeft"] < -1 && aside["DodgeRight"] > 1, string.Join(' ', aside));
    }

    [Theory, InlineData(3), InlineData(7.5f)]
    public void HeKeepsTheDistanceThatHeShall(float from)
    {
        using var night = AtHisDesk();
        var he = He;
        new CombatStateData { idealRange = 5, waitChance = 1, strafeChance = 0, attackChance = 0, maxCyclesWithoutAttack = int.MaxValue }
            .initStateFromData(he.AIagent);
        he.AIagent.hasTaunted = true;
        he.AIagent.SeeEnemy(PlayerBip.Local!);
        night.Run(4);
        var head = PlayerBip.Local!.getPlayerHeadPosition() with { Y = 0 };
        he.agent!.Warp(head + MathLib.Direction((he.Walk.Place - head) with { Y = 0 }) * from);
        night.Run(4);
        Assert.InRange(he.DistanceTo(PlayerBip.Local!), 4.7f, 5.3f);
    }

    [Theory, InlineData(AIStateType.stun), InlineData(AIStateType.blocking)]
    public void ADazeOrACaughtBlowCanBeSeveralMovementsInARow(AIStateType kind)
    {
        using var night = AtHisDesk();
        var he = He;
        new ActionSequenceStateData(kind, "IdleTired", "TauntChest").initStateFromData(he.AIagent);
        he.AIagent.hasTaunted = true;
        he.AIagent.SeeEnemy(PlayerBip.Local!);
        night.Run(0.1);
        if (kind == AIStateType.blocking) he.AIagent.OnBlock();
        else
        {
            he.AIagent.stunned = true;
            he.AIagent.OnHit(HitWeight.Heavy);
        }
        List<string> seen = [];
        night.RunUntil(() =>
        {
            if (seen.LastOrDefault() != he.currentAnimation) seen.Add(he.currentAnimation);
            return seen.Contains("TauntChest") && he.AIagent.currentState is CombatState;
        }, within: 15);
        Assert.Equal(1, seen.Count(static one => one == "IdleTired"));
    }

    [Fact]
    public void HeIsntPaidForWhoeverComesAtTheEnd()
    {
        using var night = AtHisDesk();
        BossManager.instance!.onBossAnticipation.Invoke();
        night.RunUntil(static () => Scenes.FindAll<AIBip>().Count == 0, within: 30);
    }

    /// <summary>A list is enough: no class, and nothing of the game has to know him.</summary>
    [Fact]
    public void AnybodyCanGuardAnythingByAList()
    {
        using var night = Night.In(GameScene.ModernBar, seed: 5);
        night.Run(2);
        GameGlobeData.SetGodModeOn(true);
        var bottle = GrabbableEntity.Known.MinBy(thing => Vector3.Distance(thing.Object.Position, new(1, 3, 8)))!;
        var states = new GlobalStateData[]
        {
            new WalkInStateData("Walk", walkInSpeed: 5), new IdleStateData { lets = 1 }, new CombatStateData(new BaseEnemyAttackData("PunchCrossR", 4.2f)),
            new HurtStateData("", maxDamageTime: 2), new KnockDownStateData(), new RunAwayStateData(),
        };
        var who = new Template("Bruno", () => Content.Agents.Build("Bruno", life: 1, new AIAgent { states = states }));
        Scenes.Add(new SceneObject("Post", new AgentPost { who = who, guards = [bottle.Object] }) { LocalPosition = new(-3, 0, 0) });
        night.Manager.transferPlayerPosition(new(-3, 0, 5), Quaternion.Identity, movePuppet: true);
        night.Run(1);
        Assert.False(He.isInCombat());
        night.Manager.playerBip!.rightEntityGrabber!.StartGrab(bottle);
        night.RunUntil(static () => He.isInCombat(), within: 3);
        var chest = He.getBodyByName("torso")!;
        new Blow(chest, chest.Object.Position, Vector3.UnitZ * -60, 10) { By = night.Manager.playerBip }.Land();
        night.RunUntil(static () => Scenes.FindAll<AIBip>().Count == 0, within: 40);
    }

    /// <summary>He strikes, changes his mind and runs for everybody, and a friend's blow counts.</summary>
    [Fact]
    public void FriendsSeeHimFightAndTheirBlowsCount()
    {
        using var table = WithAFriend();
        var (host, guest) = (table[0], table[1]);
        guest.Do(static () => Peer.StandBefore(He.animator!.Object.Position, away: 4));
        table.Run(0.3);
        guest.Do(static () =>
        {
            var chest = Scenes.Find<AIBip>()!.getBodyByName("torso")!;
            new Blow(chest, chest.Object.Position, Vector3.UnitZ * -60, 10) { By = PlayerBip.Local }.Land();
        });
        table.Run(1.5);
        Assert.Equal((11, true), host.Ask(static () => (Scenes.Find<AIBip>()!.life, Scenes.Find<AIBip>()!.isInCombat())));
        table.Run(3);
        Assert.Equal(host.Ask(static () => Scenes.Find<AIBip>()!.AIagent.currentBattleStage),
            guest.Ask(static () => Scenes.Find<AIBip>()!.AIagent.currentBattleStage));
        Assert.True(Vector3.Distance(host.Ask(static () => Scenes.Find<AIBip>()!.animator!.Object.Position),
            guest.Ask(static () => Scenes.Find<AIBip>()!.animator!.Object.Position)) < 1.5f);
    }

    /// <summary>He may do nothing else all evening, so nothing else would tell them.</summary>
    [Fact]
    public void FriendsSeeHimStandWithHisArmsCrossedWheneverTheyCome()
    {
        using var table = Table.Of(2, Wire.Bad(), GameScene.PoliceStation);
        table.Run(6);
        var late = table.Join();
        table.RunUntil(() => late.Ask(static () => Peer.IsReady), within: 60);
        table.RunUntil(() => table.All(static () => Scenes.FindAll<AIBip>(inactive: true) is [{ animator.State: "BarArmsCrossed" }]), within: 4);
    }

    /// <summary>Or he would strike somebody who was never told to put it back.</summary>
    [Fact]
    public void AFriendWhoTakesTheEvidenceIsWarned()
    {
        using var table = WithAFriend(Wire.Bad());
        var guest = table[1];
        guest.Do(static () => GameManager.instance!.transferPlayerPosition(new(6.9f, 0, -6), Quaternion.Identity, movePuppet: true));
        table.Run(1);
        guest.Do(static () => PlayerBip.Local!.rightEntityGrabber!.StartGrab(Evidence("Revolver")));
        table.RunUntil(() => guest.Ask(static () => He.AIagent.actionController.soundsController!.Lip!.Line?.Text == "Put that back."), within: 2);
    }

    [Fact]
    public void HeLiesAtTheSamePlaceForEverybody()
    {
        using var table = WithAFriend(Wire.Bad());
        var (host, guest) = (table[0], table[1]);
        host.Do(static () =>
        {
            He.WakeUp();
            var chest = He.getBodyByName("torso")!;
            new Blow(chest, chest.Object.Position, new(0, 60, -260), 40)
            {
                By = PlayerBip.Local, Kind = BlowKind.Thing, Answer = BlowAnswer.Fall,
            }.Land();
        });
        table.RunUntil(() => guest.Ask(static () => He.isFallDown), within: 2);
        table.Run(1.5);
        Assert.True(host.Ask(static () => He.isFallDown), "he is up again");
        Assert.InRange(Vector3.Distance(host.Ask(Chest), guest.Ask(Chest)), 0, 0.6f);

        static Vector3 Chest() => He.getBodyByName("torso")!.Object.Position;
    }

    /// <summary>What he does next, and that he has had enough, is seen at once by everybody, over a bad line too.</summary>
    [Fact]
    public void FriendsSeeWhatHeDoesWithinAThirdOfASecond()
    {
        using var table = WithAFriend(Wire.Bad());
        var (host, guest) = (table[0], table[1]);
        foreach (var seat in table.Seats) seat.Do(static () => GameGlobeData.SetGodModeOn(true));
        host.Do(static () => GameManager.instance!.transferPlayerPosition(new(6.9f, 0, -5), Yaw.Turn(MathF.PI), movePuppet: true));
        table.Run(0.5);
        host.Do(static () => He.AIagent.SeeEnemy(PlayerBip.Local!));
        Dictionary<string, (double Host, double Guest)> firsts = [];
        for (double end = table.Wire.Now + 70, next = table.Wire.Now + 2; table.Wire.Now < end && host.Ask(Doing) != "gone"; table.Step())
        {
            Note(host.Ask(Doing), isHost: true);
            Note(guest.Ask(Doing), isHost: false);
            if (table.Wire.Now < next) continue;
            next = table.Wire.Now + 1.5;
            host.Do(static () =>
            {
                if (He is { life: > 0 } he && he.getBodyByName("torso") is { } chest)
                    new Blow(chest, chest.Object.Position, Vector3.UnitZ * -60, 10) { By = PlayerBip.Local, Kind = BlowKind.Thing }.Land();
            });
        }
        Assert.Superset(new HashSet<string> { "stage0", "stage1", "Run" }, firsts.Keys.ToHashSet());
        Assert.All(firsts.Where(static one => one.Key is "Run" or "stage0" or "stage1" || Movements.All.Find(one.Key) is { ImpactSeconds: > 0 }),
            static one => Assert.InRange(one.Value.Guest - one.Value.Host, -0.05, 0.3));

        void Note(string what, bool isHost)
        {
            foreach (string one in what.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            {
                var (his, hers) = firsts.GetValueOrDefault(one);
                firsts[one] = isHost ? (his == 0 ? table.Wire.Now : his, hers) : (his, hers == 0 ? table.Wire.Now : hers);
            }
        }

        static string Doing() => Scenes.Find<AIBip>() is { } he ? $"{he.currentAnimation} stage{he.AIagent.currentBattleStage}" : "gone";
    }
}
