using LastOrders.Content;

namespace LastOrders.Rehearsals;

/// <summary>Puts one opponent before the player, on his feet and ready, to try blows on.</summary>
public static class Sparring
{
    /// <param name="distance">From the player's eyes, over the floor.</param>
    /// <param name="aside">To the player's right.</param>
    /// <param name="fights">He is ready, steps about and saves himself, but doesn't begin. Otherwise he stands there as he stood at the bar.</param>
    public static EnemyBip Face(EnemyBip opponent, float distance, bool fights = true, float aside = 0)
    {
        var fight = GameManager.instance!;
        if (fights)
        {
            if (fight.GameState != GameState.Fighting) fight.StartCombat();
            fight.Quarrel.MakeEnemyAggressive(opponent);
            (opponent.difficulty, opponent.Threatening) = (0, []);
        }
        if (opponent.isFallDown) GetUp(opponent);
        opponent.EndWalkToAim();
        opponent.StopCombatWalk();
        var eye = CameraRigs.cameraTransform!;
        var ahead = Vector3.Normalize(eye.Forward with { Y = 0 });
        opponent.agent!.ResetPath();
        opponent.agent.Warp((eye.Position + ahead * distance + eye.Right * aside) with { Y = 0 });
        if (!fights)
        {
            if (opponent.seating.Exists()) opponent.Hangingout = opponent.seating.stands;
            // on his feet, and he belongs here now
            (opponent.seating, opponent.strolls, opponent.OriginalPosition) = (null, false, opponent.agent.Object.Position);
            opponent.startHangingout();
            opponent.WakeUp();
        }
        opponent.animator!.Object.Rotation = Yaw.Turn(Yaw.Of(-ahead));
        opponent.marionette!.Rebuild();
        return opponent;
    }

    /// <summary>Whether somebody's blow floors a player who just stands there. Everybody else has gone home.</summary>
    /// <param name="whose">From any place.</param>
    /// <param name="height">Of the player, as the setting has it: 0 to 100.</param>
    public static bool Lands(Patron whose, AIAnimation blow, float from, int height = 50)
    {
        using var night = Night.In(GameScene.ModernBar, seed: 1);
        night.Run(0.5);
        if (height != GameGlobeData.GetPlayerHeight()) night.Manager.playerBip!.heightController!.UpdateOffsetAndResizePuppet(height);
        night.SendEverybodyHome();
        var (people, floor) = (CharacterSpawnManager.instance!, night.Manager.boundFightArea!);
        people.characters[0].characterPrefab = (whose with { IsAsleep = false }).Template(0);
        people.createCharacter(people.characters[0].characterPrefab, people.GetHangOutTransform(0), 0);
        night.Run(0.2);
        var he = people.GetEnemyList()[^1];
        he.initCharacter(night.Manager.getActionsData(1)!);
        night.Manager.transferPlayerPosition(floor.Position with { Y = GameGlobeData.planeLevel }, floor.Rotation, true);
        night.Run(0.5);
        Face(he, from);
        night.Run(1); // off his seat
        Face(he, from);
        night.Run(0.2);
        he.actions.startPunch(blow, isForce: true);
        night.Run(1.2);
        return night.Manager.playerBip!.isFallDown;
    }

    /// <summary>At once: whoever lies there and is put elsewhere would hang in the air.</summary>
    private static void GetUp(EnemyBip opponent)
    {
        opponent.isFallDown = false;
        opponent.SetHealthToFull();
        opponent.endHurt();
        opponent.startStand(true);
        (opponent.actingThroughPhysics, opponent.marionette!.PinWeight) = (false, 1);
    }

    /// <summary>Somewhere else than he would like, awake and calm. He stays there.</summary>
    public static EnemyBip Stand(EnemyBip patron, Vector3 at)
    {
        patron.WakeUp();
        patron.SetCharacterSpotRepositionFallBack(false); // or he walks home
        patron.strolls = false;
        patron.EndWalkToAim();
        patron.agent!.Warp(at);
        patron.marionette!.Rebuild(); // he may have been awake before
        return patron;
    }

    /// <param name="clip">One of the blows among the movements.</param>
    public static void Strike(EnemyBip opponent, string clip)
    {
        var limb = Movements.All[clip].Tip switch
        {
            "lHand" => PunchBody.leftHand,
            "lFoot" => PunchBody.leftFoot,
            "rFoot" => PunchBody.rightFoot,
            "head" => PunchBody.head,
            _ => PunchBody.rightHand,
        };
        opponent.actions.startPunch(new AIAnimation(clip, 0, limb), isForce: true);
    }

    /// <summary>Everybody has gone home, and somebody big is announced. The player stands in the middle of the room.</summary>
    public static void CallBoss()
    {
        var night = GameManager.instance!;
        foreach (var patron in night.currentSceneEnemies.ToArray()) patron.Object.Root.Destroy();
        night.currentSceneEnemies.Clear();
        night.currentAliveEnemies.Clear();
        night.Waves.CurrentPhase = night.Waves.getEnemiesIDsList().Length;
        BossManager.instance!.bossCount = 1;
        night.StartCombat();
        night.transferPlayerPosition(night.boundFightArea!.Position with { Y = GameGlobeData.planeLevel }, night.boundFightArea.Rotation, false);
        night.callBoss();
    }

    /// <summary>Beats a part off him; if it has gone already, he only takes the blow.</summary>
    public static void Break(DestructibleBodyPartType type)
    {
        var (boss, machine) = (BossManager.Boss!, BossManager.Machine!);
        var part = machine[type];
        part.minTimeBetweenHits = 0;
        do machine.DamagePart(part, part.Where, HitWeight.Heavy);
        while (!part.isBroken);
        boss.OnHit(HitWeight.Heavy);
    }

    /// <summary>One blow of the player that nobody survives.</summary>
    public static void Beat(EnemyBip opponent)
    {
        var head = opponent.getBodyByName("head")!;
        var way = Vector3.Normalize((head.Object.Position - CameraRigs.cameraTransform!.Position) with { Y = 0 });
        new Blow(head, head.Object.Position, way * 150, opponent.life + 1) { By = PlayerBip.Local, Answer = BlowAnswer.Fall }.Land();
    }
}
