using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>What is done to patrons beside a blow, the sergeant and the machine don't put up with either.</summary>
public sealed class BotheredTests : IDisposable
{
    private readonly Night night = Night.In(GameScene.PoliceStation, seed: 5);

    public BotheredTests() => GameGlobeData.SetGodModeOn(true);

    public void Dispose() => night.Dispose();

    private PlayerBip Player => night.Manager.playerBip!;
    private static AIBip Sergeant => Bipedal.Known.OfType<AIBip>().First(static body => body is not BossBip);

    private BossBip CallMachine()
    {
        Sparring.CallBoss();
        night.Run(0.5);
        BossManager.instance!.enableBoss();
        Scenes.Find<BossDoor>()!.oldDoor!.SetActive(false);
        night.RunUntil(static () => BossManager.Boss is { bipedal.characterIsReady: true }, within: 5);
        return (BossBip)BossManager.Boss!.bipedal;
    }

    private void StandBefore(Bipedal somebody, float distance)
    {
        var ahead = somebody.animator!.Object.Forward with { Y = 0 };
        night.Manager.transferPlayerPosition(somebody.animator.Object.Position + Vector3.Normalize(ahead) * distance, Quaternion.Identity, movePuppet: true);
        for (int i = 0; i < 8; i++)
        {
            night.LookAt(somebody.getBodyByName("torso")!.Object.Position);
            night.Run(0.04);
        }
    }

    private static int Health => BossManager.Machine!.Parts.Sum(static part => part.health);

    [Fact]
    public void ACurrentDazesTheMachineAndCostsAPart()
    {
        var machine = CallMachine();
        night.Give(Sparks.Taser);
        int before = Health;
        bool isDazed = false;
        for (int tries = 0; tries < 6 && !isDazed; tries++)
        {
            StandBefore(machine, 5);
            Input.Press(Key.MouseRight);
            for (int i = 0; i < 12; i++)
            {
                night.Run(0.1);
                isDazed |= machine.IsReacting;
            }
            Input.Release(Key.MouseRight);
            night.Run(0.2);
        }
        Assert.True(isDazed);
        Assert.True(Health < before);
    }

    [Fact]
    public void ABlastTakesMoreThanDustOffIt()
    {
        var machine = CallMachine();
        night.Run(1);
        int before = Health;
        var grenade = Fireworks.Grenade.Make(machine.GetRootPosition() + machine.animator!.Object.Forward * 2.5f, Quaternion.Identity);
        night.Run(0.05);
        grenade.Get<GrenadeController>()!.SetPinDetached();
        grenade.Get<GrenadeController>()!.ExplodeActivate(null);
        night.Run(1);
        Assert.True(Health < before);
    }

    /// <summary>He counts blows, and its splinters are dozens.</summary>
    [Fact]
    public void AGrenadeIsOneBlowForTheSergeant()
    {
        night.Run(3);
        float before = Sergeant.life;
        var grenade = Fireworks.Grenade.Make(Sergeant.GetRootPosition() + Sergeant.animator!.Object.Forward * 2, Quaternion.Identity);
        night.Run(0.05);
        grenade.Get<GrenadeController>()!.SetPinDetached();
        grenade.Get<GrenadeController>()!.ExplodeActivate(null);
        night.Run(1);
        Assert.Equal(before - 1, Sergeant.life);
    }

    [Fact]
    public void AHatSuitsItAndAThingThatSticksGoesAlong()
    {
        var machine = CallMachine();
        var hat = Worn.TopHat.Make(machine.hatPoint!.Position, Quaternion.Identity).Get<BaseWearable>()!;
        hat.SetPropUser(machine);
        hat.OnEnemyWear();
        var gum = Scenes.Add(new SceneObject("gum", new SphereCollider { Radius = 0.05f }, new RigidBody { Mass = 0.05f }, new SimpleStickyObjectLogic())
        {
            Layer = Layers.PropsLayer,
        });
        gum.Position = machine.getBodyByName("torso")!.Object.Position + machine.animator!.Object.Forward * 1.1f;
        night.Run(0.3);
        Assert.True(hat.isBeingWorn);
        Assert.Equal(machine, gum.Get<SimpleStickyObjectLogic>()!.enemyBip);
        night.Run(3);
        Assert.True(Vector3.Distance(gum.Position, machine.getBodyByName("torso")!.Object.Position) < 3);
        Sparring.Break(DestructibleBodyPartType.head);
        Assert.False(hat.isBeingWorn);
    }

    /// <summary>A blade stays in it and a claw on it, and neither drags it along.</summary>
    [Fact]
    public void ItIsTooHeavyToBeDragged()
    {
        var machine = CallMachine();
        machine.AIagent.SetEnabled(false);
        foreach (var tool in (Template[])[Blades.Sword, Guns.GrapplingHook])
        {
            var (held, stood, holds) = (night.Give(tool), machine.GetRootPosition(), false);
            for (int tries = 0; tries < 6 && !holds; tries++)
            {
                StandBefore(machine, 3.4f);
                Input.Press(Key.MouseRight);
                for (int i = 0; i < 40; i++)
                {
                    if (i == (tool == Blades.Sword ? 1 : 20)) Input.Release(Key.MouseRight);
                    night.Run(0.05);
                    holds |= held.Get<Sword>()?.Victim == machine || held.Get<hookControll>() is { isHoldingSomething: true };
                }
            }
            Assert.True(holds, $"{tool.Name} slips off");
            Assert.True(Vector3.Distance(stood, machine.GetRootPosition()) < 1.5f, $"{tool.Name} drags it along");
            Player.rightEntityGrabber!.EndGrab();
            held.Destroy();
            night.Run(0.5);
        }
    }

    /// <summary>Whoever looks at his phone, or has drunk the right thing, isn't met by a fist meanwhile.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void WhatHoldsTheNightHoldsTheMachine(bool isPause)
    {
        var machine = CallMachine();
        night.RunUntil(() => machine.agent is { IsWalking: true }, within: 10);
        if (isPause) night.Manager.Pause.SetGamePause(Player.Object, true);
        else night.Manager.Pause.SlowEnemies(0);
        night.Run(0.2);
        var (stands, hand) = (machine.GetRootPosition(), machine.getBodyByName("rHand")!.Object.Position);
        night.Run(3);
        Assert.InRange(Vector3.Distance(stands, machine.GetRootPosition()) + Vector3.Distance(hand, machine.getBodyByName("rHand")!.Object.Position), 0, 0.1f);
        if (isPause) night.Manager.Pause.SetGamePause(Player.Object, false);
        else night.Manager.Pause.SlowEnemies(1);
        night.RunUntil(() => Vector3.Distance(stands, machine.GetRootPosition()) > 1, within: 10);
    }

    /// <summary>Whoever turns his back on it sees at the edge of his picture that it strikes.</summary>
    [Fact]
    public void ABlowFromBehindIsSeenComing()
    {
        var machine = CallMachine();
        bool isWarned = false;
        for (int i = 0; i < 600 && !isWarned; i++)
        {
            if (i % 40 == 0) StandBefore(machine, 4);
            var eye = CameraRigs.cameraTransform!.Position;
            night.LookAt(eye + eye - machine.GetRootPosition());
            night.Run(0.05);
            isWarned = machine.BlowComing > 0 && Camera.Main!.Object.Child("glass")!.Children.Any(static sign => sign.Name == "threat" && sign.IsActive);
        }
        Assert.True(isWarned);
    }

    /// <summary>Wet, he has a quarrel with whoever it was; cuffed, he fights with what is left.</summary>
    [Fact]
    public void TheSergeantMindsWaterPepperAndHisOwnCuffs()
    {
        night.Run(3);
        StandBefore(Sergeant, 6);
        night.Give(Fair.WaterPistol);
        StandBefore(Sergeant, 6);
        night.Hold(0.6, Key.MouseRight);
        night.RunUntil(static () => Sergeant.isInCombat(), within: 2);

        Sergeant.PlayReaction(new SimpleReactionData { AnimationName = "LoopBlind", AnimationDuration = 2 });
        Assert.True(Sergeant.IsReacting);
        night.RunUntil(static () => !Sergeant.IsReacting, within: 4);

        var (left, right) = (new BaseEnemyAttackData("fp_off_punch_l_jab", 4), new BaseEnemyAttackData("PunchCrossR", 4));
        Sergeant.leftHandLock = Player.Object;
        Assert.Equal([right], new[] { left, right }.Where(static blow => Sergeant.AIagent.actionController.CanDoAttack(blow, 3)));
    }
}
