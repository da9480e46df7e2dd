using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>Somebody boxes the air behind people who only wanted a drink.</summary>
public sealed class PatienceTests
{
    private static readonly Vector3 BehindOtisAndRico = new(-3.4f, 0, 3.3f), OverTheirHeads = new(-3.4f, 12, 5.5f);

    [Fact]
    public void WhoeverBoxesTheAirBesidePeopleGetsLooksThenWordsThenAFight()
    {
        using var night = Night.In(GameScene.ModernBar, seed: 7);
        night.Run(1);
        night.Manager.transferPlayerPosition(BehindOtisAndRico, Quaternion.Identity, true);
        night.Run(1);
        night.LookAt(OverTheirHeads);
        EnemyBip otis = night.Manager.getEnemyWithID(0)!, rico = night.Manager.getEnemyWithID(1)!;

        for (int i = 0; i < 3; i++) night.Tap(Key.MouseLeft, then: 0.5);
        Assert.All([otis, rico], static guest => Assert.True(guest is { patience.IsUneasy: true, company.IsLooking: true, State: EnemyState.Hangingout }));

        bool isFighting = false;
        for (int blows = 3; blows < 20 && !isFighting; blows++)
        {
            night.Tap(Key.MouseLeft, then: 0.5);
            isFighting = otis.isInCombat() || rico.isInCombat();
            Assert.False(isFighting && blows < 8, "That was no warning.");
        }
        Assert.Equal(1, night.Manager.Quarrel.getFightingEnemyCount());
        Assert.Equal((100, 100), (otis.life, rico.life));
    }

    /// <summary>Now and then a few blows, and a rest: nobody adds them up.</summary>
    [Fact]
    public void WhoeverBoxesTheAirNowAndThenIsForgivenEachTime()
    {
        using var night = Night.In(GameScene.ModernBar, seed: 7);
        night.Run(1);
        night.Manager.transferPlayerPosition(BehindOtisAndRico, Quaternion.Identity, true);
        night.Run(1);
        night.LookAt(OverTheirHeads);
        for (int round = 0; round < 4; round++)
        {
            for (int i = 0; i < 5; i++) night.Tap(Key.MouseLeft, then: 0.5);
            Assert.Equal(0, night.Manager.Quarrel.getFightingEnemyCount());
            Assert.True(AnybodyIsUneasy);
            night.Run(7);
        }
    }

    /// <summary>On its way it brushes the player himself, or what he has in his other hand.</summary>
    [Theory]
    [InlineData("Chair", 3.5f, Key.E, 0.45)]
    [InlineData("Chair", 3.2f, Key.MouseRight, 0.8)]
    [InlineData("Pint", 2.5f, Key.E, 0.45)]
    public void WhoeverHasAThingBrokenOnHisBackTurnsRoundAndFights(string name, float distance, Key key, double held)
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(2.5);
        CameraRigs.SetCameraTfm(new(0, 0, -4), Quaternion.Identity);
        night.Run(1);
        var victim = Sparring.Face(night.Manager.currentAliveEnemies[1], distance, fights: false);
        victim.animator!.Object.Rotation = Yaw.Turn(Yaw.Of(CameraRigs.cameraTransform!.Forward));
        if (key != Key.E) night.Give(Motors.HandFan, night.Manager.playerBip!.leftTEntityGrabber, then: 0);
        var thing = night.Give(Catalogue.Named(name)).Get<objectController>()!;
        for (int knock = 1; knock < thing.shieldMax; knock++)
        {
            thing.Knock();
            night.Run(0.6);
        }
        night.LookAt(victim.getBodyByName("head")!.Object.Position);
        night.Hold(held, key);
        night.Run(1);
        night.RunUntil(() => !victim.isFallDown || victim.isDead, within: 14); // how long he lies hangs on how he has fallen
        night.RunUntil(() => victim.isInCombat() || victim.isDead, within: 4);
    }

    [Theory]
    [InlineData("Otto", "Revolver", 0.8f)]
    [InlineData("Otto", "GraffitiSpray", 0)]
    [InlineData("Hugo", "Revolver", 0.8f)]
    [InlineData("Paloma", "GraffitiSpray", 0)]
    [InlineData("Otto", "MistSpray", 0)]
    [InlineData("Paloma", "WaterPistol", 0)]
    public void NobodyStaysCalmWhenHeIsShotPastOrGetsPaintOrWaterInHisFace(string name, string tool, float beside)
    {
        using var night = Night.In(GameScene.WallMart);
        night.Run(3);
        var patron = Bipedal.Known.OfType<EnemyBip>().First(body => body.Object.Root.Name == name);
        var face = patron.headTransform!;
        night.Manager.transferPlayerPosition(new(-3, 0, 0), Yaw.Turn(MathF.PI), true);
        night.Give(Catalogue.Named(tool), then: 0.5);
        Sparring.Face(patron, 4, fights: false);
        night.Run(0.2);
        night.LookAt(face.Position.AddY(0.2f + beside) + CameraRigs.cameraTransform!.Right * beside);
        night.World.RunFrames(3);
        bool answers = false;
        Input.Press(Key.MouseRight);
        for (int i = 0; i < 60 && !answers; i++)
        {
            night.World.RunFrames();
            answers = patron.reactionSystem.IsReacting && patron.patience.IsUneasy;
        }
        Assert.True(answers, $"{patron.State}, seen from {CameraRigs.cameraTransform!.Position:0.0}, his face at {face.Position:0.0}");
    }

    /// <summary>Something rolls off a table, or is carried past.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void WhomAThingOnlyBrushesStumblesAndStaysCalm(int number)
    {
        using var night = Night.In(GameScene.ModernBar, seed: 7);
        night.Run(2);
        var guest = Sparring.Face(night.Manager.currentAliveEnemies.Where(who => who.isFemale == (number == 1)).First(), 5, fights: false);
        night.Run(1);
        guest.Stumble(new HitFeedback { feedbackARB = guest.getBodyByName("pelvis") }, night.Manager.playerBip);
        Assert.True(guest.isHurting);
        night.Run(8);
        Assert.Equal(0, night.Manager.Quarrel.getFightingEnemyCount());
        Assert.Equal(EnemyState.Hangingout, guest.State);
    }

    /// <summary>Whoever is floored sweeps things off a table, and they come down on him.</summary>
    [Fact]
    public void WhatFallsOnHimAfterwardsAppeasesNobody()
    {
        using var night = Night.In(GameScene.ModernBar, seed: 7);
        night.Run(2);
        var guest = Sparring.Face(night.Manager.currentAliveEnemies.First(static who => !who.isFemale), 5, fights: false);
        night.Run(1);
        PatronTests.Strike(guest, 20);
        guest.FallDown();
        night.Run(1);
        var chest = guest.getBodyByName("torso")!;
        Assert.True(new Blow(chest, chest.Object.Position, default, 5) { Kind = BlowKind.Thing, IsAccident = true }.Land());
        night.RunUntil(() => guest is { isHurting: false, isFallDown: false }, within: 12);
        Assert.Equal(EnemyState.Combat, guest.State);
    }

    /// <summary>Or a crate would floor whoever pushes it away as he gets up.</summary>
    [Theory]
    [InlineData(6, false)]
    [InlineData(-6, true)]
    public void WhatHeKicksAwayDoesntStrikeHim(float speed, bool strikes)
    {
        using var night = Night.In(GameScene.ModernBar, seed: 7);
        night.Run(2);
        var guest = Sparring.Face(night.Manager.currentAliveEnemies.First(static who => !who.isFemale), 5, fights: false);
        night.Run(1);
        var (shin, ahead, life) = (guest.getBodyByName("rLowerLeg")!.Object.Position, guest.animator!.Object.Forward, guest.life);
        Toys.BeerCrate.Make(shin + ahead * 0.7f, Quaternion.Identity).Get<RigidBody>()!.Velocity = ahead * speed;
        night.Run(0.5);
        Assert.Equal(strikes, guest.life < life);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ARoomOnlyBoosForAWomanWhoWasMeant(bool isMeant)
    {
        using var night = Night.In(GameScene.ModernBar, seed: 7);
        night.Run(2);
        var mia = Sparring.Face(night.Manager.currentAliveEnemies.First(static who => who.isFemale), 3, fights: false);
        night.Run(0.5);
        var (player, head) = (night.Manager.playerBip!, mia.getBodyByName("head")!);
        player.rightEntityGrabber!.GetHandPoint()!.meant = isMeant ? mia : night.Manager.getEnemyWithID(0);
        new Blow(head, head.Object.Position, default, 5) { By = player }.Land();
        night.Run(0.2);
        Assert.Equal(isMeant, NotificationsManager.instance!.notificationList.Exists(static told => told.notificationTitle == NotificationTitle.HITGIRL));
        Assert.Equal(isMeant, night.Manager.Quarrel.getFightingEnemyCount() > 0);
    }

    /// <summary>Or he would have to strike back at her, and be booed for it.</summary>
    [Theory]
    [InlineData(BlowAnswer.Reel)]
    [InlineData(BlowAnswer.Fall)]
    public void AWomanWhomAnotherPatronHasStruckLetsThePlayerAlone(BlowAnswer answer)
    {
        using var night = Night.In(GameScene.ModernBar, seed: 7);
        night.Run(2);
        var mia = Sparring.Face(night.Manager.currentAliveEnemies.First(static who => who.isFemale), 3, fights: false);
        night.Run(0.5);
        var torso = mia.getBodyByName("torso")!;
        new Blow(torso, torso.Object.Position, Vector3.UnitX * 60, 0) { By = night.Manager.getEnemyWithID(0), Answer = answer }.Land();
        for (int i = 0; i < 40; i++)
        {
            night.Run(0.25);
            Assert.NotEqual(EnemyState.Combat, mia.State);
        }
    }

    /// <summary>She walks into the water that was for Otis; or it is for her, and he reads at once why all are against him.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AWomanWhoWalksIntoAJetTurnsNobodyAgainstThePlayer(bool isMeant)
    {
        using var night = Night.In(GameScene.ModernBar, seed: 7);
        night.Run(2.5);
        CameraRigs.SetCameraTfm(new(0, 0, -4), Quaternion.Identity);
        night.Run(1);
        night.Give(Catalogue.Named("FireHose"));
        EnemyBip otis = night.Manager.getEnemyWithID(0)!, mia = night.Manager.currentAliveEnemies.First(static who => who.isFemale);
        Sparring.Face(isMeant ? mia : otis, 5, fights: false);
        night.Run(0.1);
        night.LookAt((isMeant ? mia : otis).getBodyByName("torso")!.Object.Position);
        night.Run(1);
        Input.Press(Key.MouseRight);
        night.RunUntil(() => (isMeant ? mia : otis).life < 100, within: 3);
        if (!isMeant) Sparring.Face(mia, 2.5f, fights: false);
        night.RunUntil(() => mia.life < 100, within: 2);
        Input.Release(Key.MouseRight);
        Assert.Equal(isMeant, NotificationsManager.instance!.notificationList.Exists(static told => told.notificationTitle == NotificationTitle.HITGIRL));
        night.Run(1.5);
        Assert.Equal(isMeant, Scenes.Find<Lessons>()!.Card?.Text.StartsWith("Hit a woman", StringComparison.Ordinal) == true);
    }

    /// <summary>A friend's hands are known by where he holds them; that the host turns his own head moves nobody's fist.</summary>
    [Fact]
    public void AGuestBoxesTheAirInTheHostsBar()
    {
        using var table = Table.Of(2, Wire.Bad());
        var (host, guest) = (table[0], table[1]);
        host.Do(static () => GameManager.instance!.transferPlayerPosition(new(-12, 0, -5), Quaternion.Identity, true));
        guest.Do(static () => GameManager.instance!.transferPlayerPosition(BehindOtisAndRico, Quaternion.Identity, true));
        table.Run(1);
        for (int i = 0; i < 30; i++)
        {
            host.Do(static () => Input.MoveMouse(400, 0));
            table.Run(0.1);
        }
        Assert.False(host.Ask(static () => AnybodyIsUneasy));

        guest.Do(static () => Peer.LookAt(OverTheirHeads));
        for (int i = 0; i < 24 && !host.Ask(static () => GameManager.instance!.Quarrel.getFightingEnemyCount() > 0); i++)
        {
            guest.Do(static () => Peer.Tap(Key.MouseLeft));
            table.Run(0.5);
        }
        Assert.Equal(1, host.Ask(static () => GameManager.instance!.Quarrel.getFightingEnemyCount()));
        table.RunUntil(() => guest.Ask(static () => GameManager.instance!.Quarrel.getFightingEnemyCount() > 0), within: 2);
    }

    private static bool AnybodyIsUneasy => GameManager.instance!.currentAliveEnemies.Any(static guest => guest.patience.IsUneasy);

    [Fact]
    public void WalkingIntoEverybodyBeginsNoFight()
    {
        using var night = Night.In(GameScene.ModernBar, seed: 3); // on the way he pushes a table into somebody's chair
        night.Run(1);
        Input.Press(Key.W);
        foreach (var patron in night.Manager.currentAliveEnemies.ToArray())
            for (float until = Time.Now + 4; Time.Now < until && patron.Exists(); night.World.RunFrames())
                night.LookAt(patron.headTransform!.Position);
        Input.Release(Key.W);

        Assert.Equal(GameState.Fighting, night.State); // they have noticed him
        Assert.Equal(0, night.Manager.Quarrel.getFightingEnemyCount());
    }

    /// <summary>He leans back from whoever stands chest to chest with him, but not for the rest of the night.</summary>
    [Fact]
    public void WhoeverIsCrowdedHoldsThePlayerOffAndStandsStraightToFight()
    {
        using var night = Night.In(GameScene.ModernBar, seed: 3);
        night.Run(1);
        var hank = Sparring.Face(night.Manager.currentAliveEnemies.First(static one => one.Hangingout == "BarArmsCrossed"), 1.6f, fights: false);
        PlayerBip.Local!.ComeClose(60); // there is a wall behind him
        CameraRigs.trackingBase!.Position += (hank.animator!.Object.Position - CameraRigs.cameraTransform!.Position) with { Y = 0 } * 0.3f;
        night.RunUntil(() => hank.controller!.IsSpineAsked, within: 4);
        night.Run(2);
        Assert.True(hank.controller!.IsSpineAsked && hank.touching.IsTouching);
        night.Manager.Quarrel.MakeEnemyAggressive(hank);
        night.Run(1);
        Assert.False(hank.controller.IsSpineAsked);
    }
}
