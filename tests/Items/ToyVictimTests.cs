using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>What toys do to people. Gus stands before the player and has a drink.</summary>
public sealed class ToyVictimTests : IDisposable
{
    private readonly Night night = Night.InShowroom("Gus");
    private readonly EnemyBip gus;

    public ToyVictimTests()
    {
        night.Run(2.5);
        gus = Scenes.Find<Stand>()!.Shown!.GetBelow<EnemyBip>(inactive: true)!;
        CameraRigs.SetCameraTfm(gus.GetRootPosition().SubtractZ(2.4f) with { Y = 0 }, Quaternion.Identity);
        night.LookAt(Head);
        night.Run(0.3);
    }

    public void Dispose() => night.Dispose();

    private EntityGrabber Hand => night.Manager.playerBip!.rightEntityGrabber!;
    private float Lost => gus.maxLife - gus.life;
    private Vector3 Head => gus.getBodyByName("head")!.Object.Position;

    [Fact]
    public void AClownNoseStaysOnWhomItTouched()
    {
        var nose = night.Give(Toys.ClownNose);
        for (int i = 0; i < 2; i++)
        {
            night.LookAt(Head);
            night.Hold(1, Key.MouseRight);
            night.Run(1);
            Assert.Null(Hand.GetCurrentGrabbableEntity());
            Assert.True(Vector3.Distance(nose.Position, Head) < 0.8f, $"{nose.Position} {Head}");
            Hand.StartGrab(nose.Get<GrabbableEntity>()!);
            night.Run(0.5);
        }
    }

    /// <summary>It is thrown at him, and bursts on him.</summary>
    [Fact]
    public void OfAPiggyBankThePigHurtsAndNotItsCoins()
    {
        var pig = Toys.PiggyBank.Make(Head - Vector3.UnitZ * 1.4f, Quaternion.Identity);
        pig.Get<RigidBody>()!.Velocity = Vector3.UnitZ * 14;
        int blows = 0;
        for (float end = Time.Now + 0.7f, before = gus.life; Time.Now < end; before = gus.life)
        {
            night.World.RunFrames();
            if (gus.life < before) blows++;
        }
        Assert.False(pig.Exists());
        Assert.Equal(1, blows);
    }

    [Fact]
    public void AMusicBoxPutsNotesOverTheHeadOfWhoeverHearsIt()
    {
        night.Give(Toys.MusicBox);
        night.Hold(0.1, Key.MouseRight);
        var face = gus.emotionSystem!.expression;
        night.RunUntil(() => face.currentEmotionID == face.enthralledID, within: 5);
        night.RunUntil(() => Scenes.FindAll<ParticleSystem>()
            .Any(notes => notes.IsPlaying && notes.Object.Name == "notes" && Vector3.Distance(notes.Object.Position, Head) < 1.2f), within: 1);
    }

    [Fact]
    public void AJoyBuzzerShocksThreeTimes()
    {
        night.Manager.playerBip!.CanPlayerBeHurt += static () => false;     // he won't like it
        var buzzer = night.Give(Toys.JoyBuzzer);
        var shock = buzzer.GetBelow<CreateDamageComponent>()!;
        night.LookAt(Head); // he shifts his weight
        night.Hold(1, Key.MouseRight);
        Assert.Equal(15, Lost);
        for (int i = 0; i < 8 && shock.Exists(); i++)
        {
            night.Run(1);
            night.LookAt(gus.getBodyByName("torso")!.Object.Position);
            night.Hold(1, Key.MouseRight);
        }
        Assert.False(shock.Exists());
        Assert.True(Lost >= 45);

        night.Run(2);
        float lost = Lost;
        buzzer.Get<BaseItem>()!.InvokeItemAction(ItemComponent.ActivationEventType.OnCollisionTriggerEnter, new[] { gus.getBodyByName("torso")!.Object });
        Assert.Equal(lost, Lost);
    }

    [Fact]
    public void ASpiderSitsOnHisHeadAndHeRuns()
    {
        PatronTests.Strike(gus, 5);
        night.Run(1);
        Over(Toys.Spider);
        night.RunUntil(() => gus.State is EnemyState.GoingToBarExit or EnemyState.LeavingLevel, within: 3);
        night.Run(1);
        var spider = Scenes.FindAll<BaseItem>().Single(static item => item.Object.Name == "Spider").Object;
        var seat = gus.getBodyByName("head")!.Object.ToLocal(spider.Position);
        Assert.True(seat.Y > 0.6f && seat.Length() < 1, $"It is at {seat}.");
    }

    [Fact]
    public void ACactusCostsHimALittle()
    {
        Over(Toys.Cactus);
        night.Run(1);
        Assert.InRange(Lost, 5, 40);
    }

    [Fact]
    public void WhoeverHangsOnAPlungerIsSwungRoundFlungAndReelsOnAfterThePlop()
    {
        night.Give(Toys.Plunger);
        night.LookAt(Head);
        night.Tap(Key.MouseRight);
        night.RunUntil(() => gus.IsAttached, within: 1);
        var stood = gus.GetRootPosition();
        float farthest = 0;
        for (int i = 0; i < 150; i++)
        {
            Input.MoveMouse(14, 0);
            night.Run(1.0 / 60);
            farthest = Math.Max(farthest, Vector3.Distance(stood, gus.GetRootPosition()));
        }
        Assert.True(gus.IsAttached && farthest > 2, $"{gus.IsAttached} {farthest}");
        Hand.OpenHand(ForceDropObject.force, true);
        night.RunUntil(() => !gus.IsAttached, within: 4);
        Assert.True(gus.isDragging);
        night.RunUntil(() => !gus.isDragging, within: 3);
    }

    /// <summary>The plunger or the hook came off him, and from then on nobody could take him.</summary>
    [Fact]
    public void WhoeverIsBeatenIsLeftToTheHandsWhenAThingLetsGoOfHim()
    {
        var thing = Toys.Plunger.Make(Head.AddX(3), Quaternion.Identity);
        Sparring.Beat(gus);
        night.Run(2);
        Had();
        Assert.All(gus.grabbableBodyController!.grabbableEntities, static limb => Assert.True(limb.isGrabbable));
        Hand.StartGrab(gus.grabbableBodyController.grabbableEntities[0]);
        Had();
        Assert.True(gus.isDragging);
        Assert.All(gus.grabbableBodyController.grabbableEntities, static limb => Assert.True(limb.isGrabbable));

        void Had()
        {
            gus.StartDrag(thing);
            night.Run(0.2);
            gus.EndDrag(thing);
        }
    }

    [Theory]
    [InlineData(0.7f)]
    [InlineData(-0.7f)]
    public void FlyPaperHangsOnABackOrANose(float ahead)
    {
        var (chest, body) = (gus.getBodyByName("torso")!.Object, gus.animator!.Object);
        var paper = Toys.FlyPaper.Make(chest.Position.AddY(1.2f) + body.Forward * ahead, Quaternion.Identity);
        night.Run(1.2);
        Assert.Equal(ahead > 0, paper.Get<Clinging>() is { IsStuck: true });
        Assert.Equal(ahead < 0, gus.IsAttached);
        Assert.Equal(ahead > 0, Vector3.Dot(paper.Position - chest.Position, body.Forward) > 0);
        Assert.True(paper.Up.Y > 0.8f);
        Hand.StartGrab(paper.Get<GrabbableEntity>()!);
        night.Run(1);
        Assert.True(Hand.GetCurrentGrabbableEntity() == paper.Get<GrabbableEntity>() && !gus.IsAttached, "It can't be taken off him.");
    }

    /// <summary>A plunger that fly paper has caught sticks to him, and then the paper comes to his back: he was whirled round, or flew away.</summary>
    [Fact]
    public void WhatHangsOnSomebodyAlreadyDoesNotCatchHimOnceMore()
    {
        var (chest, body) = (gus.getBodyByName("torso")!.Object, gus.animator!.Object);
        var plunger = Toys.Plunger.Make(chest.Position + body.Forward * 1.2f, Quaternion.Identity);
        var paper = Toys.FlyPaper.Make(chest.Position - body.Forward * 2, Quaternion.Identity);
        night.Run(0.1);
        Meet(paper, plunger);
        Meet(plunger, chest);
        Assert.True(gus.IsAttached);
        paper.Get<BaseItem>()!.InvokeItemAction(ItemComponent.ActivationEventType.OnCustomActionOne, new[] { chest });
        Assert.Equal(2, Scenes.FindAll<JointManager>().Count);

        static void Meet(SceneObject item, SceneObject thing) =>
            item.Get<BaseItem>()!.InvokeItemAction(ItemComponent.ActivationEventType.OnCollisionTriggerEnter, new[] { thing });
    }

    [Fact]
    public void AToyArrowStaysOnAHeadThreeTimes()
    {
        var arrow = Toys.ToyArrow.Make(Head.SubtractZ(3), Quaternion.Identity);
        for (int time = 1; time <= 4; time++)
        {
            night.Run(0.1);
            arrow.Get<BaseItem>()!.InvokeItemAction(ItemComponent.ActivationEventType.OnDrop);
            arrow.Get<RigidBody>()!.Teleport(Head + new Vector3(0, 0.2f, 1.5f), Yaw.Turn(MathF.PI)); // from behind: before his face he has a glass
            arrow.Get<RigidBody>()!.Velocity = new(0, 0, -18);
            night.Run(0.5);
            Assert.Equal(time <= 3, gus.IsAttached);
            if (time > 3) return;
            Assert.True(Vector3.Distance(arrow.Child("marker.tip")!.Position, Head) < 1);
            Hand.StartGrab(arrow.Get<GrabbableEntity>()!);
            night.Run(1.2);
            Assert.False(gus.IsAttached);
            Hand.OpenHand(ForceDropObject.force, true);
        }
    }

    [Fact]
    public void ASaucerHoversOverHisHead()
    {
        night.Manager.playerBip!.CanPlayerBeHurt += static () => false;
        var saucer = night.Give(Toys.Saucer);
        for (int i = 0; i < 2; i++)
        {
            if (i > 0) Hand.StartGrab(saucer.Get<GrabbableEntity>()!);
            night.Run(0.5);
            night.Tap(Key.E);
            night.Run(1);
            night.RunUntil(() => Vector3.Distance(saucer.Position, Head) < 2.5f, within: 6);
            Assert.False(saucer.Get<RigidBody>()!.UseGravity);
        }
        night.Run(16);
        Assert.True(!saucer.Exists() || saucer.Get<RigidBody>()!.UseGravity, "It has seen enough.");
    }

    [Fact]
    public void WhoeverStandsInAPortableHoleIsGone()
    {
        var hole = Toys.PortableHole.Make(gus.GetRootPosition() with { Y = 0.3f }, Quaternion.Identity);
        hole.Get<BaseItem>()!.InvokeItemAction(ItemComponent.ActivationEventType.OnDrop);
        night.RunUntil(() => !gus.Exists() || !gus.Object.Root.IsActive, within: 5);
    }

    [Fact]
    public void ChatteringTeethBiteOnlyWhileTheyChatter()
    {
        var teeth = Toys.ChatteringTeeth.Make(gus.GetRootPosition().SubtractZ(1.2f) with { Y = 0.1f }, Quaternion.Identity);
        var dealer = teeth.Get<DamageDealer>()!;
        night.Run(0.3);
        Assert.False(dealer.canDealDamage);
        teeth.Get<BaseItem>()!.InvokeItemAction(ItemComponent.ActivationEventType.OnDrop);
        night.Run(1);
        Assert.True(dealer.canDealDamage);
        night.Run(12);
        Assert.False(dealer.canDealDamage);
    }

    [Fact]
    public void ChatteringTeethHopToALegAndBiteItUntilTheirSpringBreaks()
    {
        var teeth = Toys.ChatteringTeeth.Make(gus.GetRootPosition() with { Y = 0.1f } + new Vector3(2.5f, 0, -2.5f), Quaternion.Identity);
        night.Run(0.3);
        teeth.Get<BaseItem>()!.InvokeItemAction(ItemComponent.ActivationEventType.OnDrop);
        night.RunUntil(() => Lost > 10, within: 6);
        Assert.True(gus.isHurting, "He hasn't felt it.");
        night.RunUntil(() => !teeth.Exists(), within: 7);
    }

    [Fact]
    public void WhomAJackInTheBoxMeetsFliesAway()
    {
        var start = gus.GetRootPosition();
        night.Give(Toys.JackInTheBox);
        night.Run(0.5);
        night.LookAt(gus.getBodyByName("torso")!.Object.Position);
        night.Hold(0.45, Key.E);
        float far = 0;
        for (int i = 0; i < 15; i++)
        {
            night.Run(0.2);
            far = Math.Max(far, Vector3.Distance(gus.GetRootPosition(), start));
        }
        Assert.True(far > 1.5f, $"{far}");
    }

    [Fact]
    public void AStinkBombTakesHisBreathAway()
    {
        var bomb = Toys.StinkBomb.Make(gus.GetRootPosition() with { Y = 2 } + new Vector3(0.8f, 0, -1.2f), Quaternion.Identity);
        night.Run(0.05);
        bomb.Get<BaseItem>()!.InvokeItemAction(ItemComponent.ActivationEventType.OnDrop);
        night.RunUntil(() => gus.currentAnimation == "LoopChoke", within: 3);
        night.Run(2);
        Assert.True(gus.reactionSystem.IsReacting, "That was short.");
        Assert.NotNull(Scenes.Find("Fumes"));
        Assert.Null(bomb.Child("part.cork"));
        bomb.Get<BaseItem>()!.InvokeItemAction(ItemComponent.ActivationEventType.OnCollisionEnter);     // thrown again
        night.Run(14);
        Assert.Null(Scenes.Find("Fumes"));
        Assert.False(gus.reactionSystem.IsReacting);
        Assert.NotEqual("LoopChoke", gus.currentAnimation);
    }

    /// <summary>Nothing else would tell him that it is quiet.</summary>
    [Fact]
    public void HeTakesHisHandsFromHisEarsWhenAnAlarmClockIsSmashed()
    {
        var clock = Toys.AlarmClock.Make(gus.GetRootPosition().AddX(1) with { Y = 0.3f }, Quaternion.Identity);
        night.Run(0.05);
        clock.Get<BaseItem>()!.InvokeItemAction(ItemComponent.ActivationEventType.OnDrop);
        night.RunUntil(() => gus.currentAnimation == "Cover", within: 6);
        clock.Destroy();
        night.RunUntil(() => gus.currentAnimation != "Cover", within: 2);
    }

    [Fact]
    public void ABrokenCactusLeavesSpinesInHimForAWhile()
    {
        var eye = CameraRigs.cameraTransform!.Position;
        var cactus = Toys.Cactus.Make(Head + Vector3.Normalize(eye - Head) * 1.5f, Quaternion.Identity);
        night.Run(0.05);
        cactus.Get<BaseItem>()!.InvokeItemAction(ItemComponent.ActivationEventType.OnBreak);
        night.RunUntil(static () => Stuck() > 0, within: 1);
        night.RunUntil(static () => Stuck() == 0, within: 7);

        static int Stuck() => Scenes.FindAll<StickInPlayer>().Count(static spine => spine.Get<Clinging>()!.IsStuck);
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(0.25f, false)]
    public void WhomAThingMakesSpeakIsLeftAloneForAWhile(float rest, bool isAskedAgain)
    {
        var voice = gus.emotionSystem!;
        var duck = Toys.RubberDuck.Make(Head.AddX(3), Quaternion.Identity);
        var asks = duck.GetBelow<NPCExpressionComponent>()!;
        (asks.callDialogue, asks.useDelayToSameCharacter, asks.delayToSameCharacter) = (true, rest > 0, rest);
        night.Run(0.05);
        asks.ActivateComponent(new[] { gus.getBodyByName("head")!.Object });
        Assert.Equal(voice.expression.mildAmusementID, voice.expression.currentEmotionID);
        Assert.True(voice.isDialogPlaying);
        voice.stopDialog(true);
        asks.CallDialog();
        Assert.Equal(isAskedAgain, voice.isDialogPlaying);
    }

    private void Over(Template toy) => toy.Make(Head.AddY(1), Quaternion.Identity);
}
