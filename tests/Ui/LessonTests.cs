using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>Nobody reads while he fights.</summary>
public sealed class LessonTests
{
    [Fact]
    public void InAFightOnlyWhatHelpsToFightIsTaught()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Manager.transferPlayerPosition(new(0, 0, -2), Yaw.Turn(MathF.PI / 2), true);
        night.Run(1);
        Sparring.Face(night.Manager.getEnemyWithID(0)!, 5);
        NotificationsManager.instance!.CallNotification(NotificationTitle.POTION);
        for (int second = 0; second < 25; second++)
        {
            night.Run(1);
            string asked = Scenes.Find<Lessons>()!.Card?.Text ?? "";
            Assert.True(asked == "" || asked.Contains("fist") || asked.Contains("jab"), asked);
            Assert.Null(Scenes.Find<Hints>()!.Card);
        }
    }

    [Fact]
    public void WhoeverGuardsForTooLongSeesItAndIsToldOnce()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.RunUntil(static () => AppReady.IsReady, within: 5);
        var guard = night.Manager.playerBip!.getBodyByName("lHand")!.Object;
        Sparring.Face(night.Manager.getEnemyWithID(0)!, 5);
        Input.Press(Key.Space);
        night.Run(3);
        float raised = guard.Position.Y;
        night.RunUntil(static () => Scenes.Find<Lessons>()!.Card?.Text.StartsWith("Tired") == true, within: 6);
        night.Run(3);
        Assert.InRange(raised - guard.Position.Y, 0.2f, 0.8f); // in sight, but below his face
        Input.Release(Key.Space);
        night.Run(2);
        Input.Press(Key.Space);
        for (int second = 0; second < 9; second++)
        {
            night.Run(1);
            Assert.DoesNotContain("Tired", Scenes.Find<Lessons>()!.Card?.Text ?? "");
        }
    }

    /// <summary>On two evenings at the first blow, and always at the last: the cracks go with it, and he would think that he is well again.</summary>
    [Fact]
    public void WhoeverHasAHelmetIsToldWhatItTakes()
    {
        for (int evening = 1; evening <= 3; evening++)
        {
            using var night = Night.In(GameScene.ModernBar);
            foreach (string told in (string[])["SPARED", "HELMET"]) if (evening > 1) Preferences.Set("ZUP_Lesson_ID_LESSON_" + told, evening - 1);
            night.Run(1);
            var player = night.Manager.playerBip!;
            Sparring.Face(night.Manager.getEnemyWithID(0)!, 5);
            var helmet = Catalogue.Named("RiotHelmet").Make(player.playerHeadController!.Object.Position, Quaternion.Identity).GetBelow<HelmetProp>()!;
            helmet.hitPoints = 2;
            helmet.PutOn(player);
            player.DealLethalDamage();
            night.Run(2);
            Assert.Equal(evening <= 2, Asked.Contains("helmet took"));
            player.DealLethalDamage();
            night.Run(1.5);
            Assert.DoesNotContain("helmet", Asked); // one thing at a time
            night.Run(2);
            Assert.Contains("helmet is gone", Asked);
            night.Run(8);
            Assert.DoesNotContain("helmet", Asked);
        }
    }

    /// <summary>Both lie there alike, and only one of them counts.</summary>
    [Fact]
    public void ABeginnerSeesWhoIsOnlyDownAndWhoIsOut()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(3);
        var otis = Sparring.Face(night.Manager.getEnemyWithID(0)!, 4);
        otis.FallDown();
        night.Run(1);
        Assert.Equal(["Down, not out"], Marks);
        var words = Scenes.Find<KnockOutMarks>()!.Marks[0].Note.Panel;
        Assert.True(words.ActiveSelf);
        var hank = Sparring.Face(night.Manager.getEnemyWithID(3)!, 2.2f); // he would wear them
        night.Run(0.1);
        Assert.False(words.ActiveSelf);
        Sparring.Beat(otis);
        night.Run(0.3);
        Assert.Equal(["KO +10"], Marks);
        night.RunUntil(static () => !Marks.Any(), within: 4);
        Sparring.Face(hank, 4);
        hank.setLife(40, false);
        hank.FallDown();
        night.Run(1);
        Assert.Equal(["Nearly out!"], Marks);

        ScoreManager.AllTimeKOs = 8;
        Sparring.Face(night.Manager.getEnemyWithID(1)!, 4).FallDown();
        night.RunUntil(static () => !Marks.Any(), within: 4);
        night.Run(0.6);
        Assert.Empty(Marks);
    }

    [Fact]
    public void WordsAboveTwoWhoLieSideBySideCanBeRead()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(3);
        EnemyBip[] pair = [Sparring.Face(night.Manager.getEnemyWithID(0)!, 6), Sparring.Face(night.Manager.getEnemyWithID(3)!, 6.3f)];
        foreach (var one in pair) Sparring.Beat(one);
        for (int i = 0; i < 10; i++)
        {
            night.Run(0.2);
            var marks = Scenes.Find<KnockOutMarks>()!.Marks;
            Assert.Equal(2, marks.Count);
            var (first, second) = (marks[0].Note, marks[1].Note);
            var (apart, room) = (Vector2.Abs(first.At - second.At), (first.Size + second.Size) / 2);
            Assert.True(apart.X >= room.X || apart.Y >= room.Y, $"{apart} of {room} after {i} steps");
        }
    }

    private static IEnumerable<string> Marks => Scenes.Find<KnockOutMarks>()!.Marks.Select(static mark => mark.Note.Text);

    [Fact]
    public void InAFightOneThingIsSaidAtATimeInOnePlace()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.RunUntil(static () => AppReady.IsReady, within: 5);
        var otis = Sparring.Face(night.Manager.getEnemyWithID(0)!, 3);
        night.RunUntil(static () => Asked.Contains("Space"), within: 5);
        float top = Top();
        Input.Press(Key.Space);
        string before = Asked;
        float gone = 0;
        int others = 0;
        for (int i = 0; i < 200; i++)
        {
            night.Run(0.1);
            if (i == 80) Input.Release(Key.Space);
            if (i % 20 == 0) Sparring.Face(otis, i % 40 == 0 ? 2 : 5); // his face comes near, and goes
            if (Asked == "") gone += 0.1f;
            else
            {
                Assert.Equal(top, Top(), 0.001f);
                if (Asked != before) Assert.True(gone > 1, $"{Asked} {gone} s after {before}");
                if (Asked != before) others++;
                (before, gone) = (Asked, 0);
            }
        }
        Assert.Equal(2, others); // tired arms, and how to strike

        static float Top() => Scenes.Find<Lessons>()!.Card is { } card ? card.At.Y + card.Size.Y / 2 : 0;
    }

    /// <summary>Nothing is to be done about it, so nobody waits for him.</summary>
    [Fact]
    public void NewsGoWhenTheyAreReadAndTheNextLessonComesAtOnce()
    {
        using var table = Table.Of(1, Wire.Bad());
        table.RunUntil(() => Says("join you now"), within: 15);
        table.Run(4.5);
        Assert.True(Says("join you now"));
        table.RunUntil(() => Says("bottle"), within: 5);

        bool Says(string words) => table[0].Ask(() => Asked.Contains(words));
    }

    [Fact]
    public void WhatTheLeftHandHoldsFliesByTheLeftHandsKey()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(1);
        night.Give(Barware.BeerBottle, night.Manager.playerBip!.leftTEntityGrabber);
        night.RunUntil(static () => Asked.Contains("flies"), within: 15);
        Assert.Contains("Hold Q", Asked);
    }

    /// <summary>Who fights him comes by himself, and who has just been hit was near enough.</summary>
    [Fact]
    public void OnlyWhoeverStrikesAtSomebodyFarAwayInPeaceIsToldToGoNearer()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.RunUntil(static () => AppReady.IsReady, within: 5);
        night.Manager.playerBip!.CanPlayerBeHurt += static () => false;
        foreach (var other in night.Manager.currentAliveEnemies.Where(static one => one.id != 0).ToArray())
            other.Object.Root.DestroyNow(); // or one stands up for him, and strikes him by mistake
        night.Manager.transferPlayerPosition(new(0, 0, -2), Yaw.Turn(MathF.PI / 2), true);
        night.Run(1);
        Assert.True(IsTold(fights: false, 7));
        night.Run(3);
        Assert.False(IsTold(fights: false, 3.6f)); // near enough, also while he leans back to drink
        night.Run(6);
        Assert.False(IsTold(fights: true, 7));
        Assert.False(IsTold(fights: true, 8));
        Assert.True(IsTold(fights: true, 7)); // the third time in vain

        bool IsTold(bool fights, float distance)
        {
            var otis = Sparring.Face(night.Manager.getEnemyWithID(0)!, distance, fights);
            night.Run(0.3);
            night.LookAt(otis.getBodyByName("head")!.Object.Position);
            night.Tap(Key.MouseRight, then: 0.3);
            return UseHint.Current!.Card?.Text == "Go nearer";
        }
    }

    /// <summary>He sees well that he has missed: whoever stands behind him was never meant.</summary>
    [Theory]
    [InlineData(2.2f, 25, 0)]
    [InlineData(2.8f, 15, 0.3f)]
    [InlineData(3.4f, -20, 0.3f)]
    public void NobodyIsToldToGoNearerWhoStrikesPastSomebodyBeforeHim(float distance, float aside, float over)
    {
        using var night = Night.In(GameScene.ModernBar);
        night.RunUntil(static () => AppReady.IsReady, within: 5);
        night.Manager.playerBip!.CanPlayerBeHurt += static () => false;
        night.Manager.transferPlayerPosition(new(0, 0, -2), Yaw.Turn(MathF.PI / 2), true);
        night.Run(0.3);
        var otis = Sparring.Face(night.Manager.getEnemyWithID(0)!, distance, fights: false);
        night.Run(0.3);
        for (int blow = 0; blow < 5; blow++)
        {
            var eye = CameraRigs.cameraTransform!.Position;
            var way = otis.getBodyByName("head")!.Object.Position - eye;
            night.LookAt(eye + Vector3.Transform(way, Yaw.Turn(float.DegreesToRadians(aside))) + Vector3.UnitY * way.Length() * over);
            night.Tap(Key.MouseRight, then: 0.3);
            Assert.NotEqual("Go nearer", UseHint.Current!.Card?.Text);
        }
    }

    /// <summary>With friends no drink has magic in it, and he may have switched it off.</summary>
    [Theory]
    [InlineData(false, true, "glows")]
    [InlineData(true, true, "while you play alone")]
    [InlineData(false, false, null)]
    public void ThatFlasksGlowIsSaidWhereTheyDo(bool inCompany, bool wantsMagic, string? told)
    {
        using var night = Night.In(GameScene.ModernBar);
        night.RunUntil(static () => AppReady.IsReady, within: 5);
        Preferences.Set("ZUP_Magic_Mode", wantsMagic ? 1 : 0);
        GameGlobeData.SetIsNetwork(inCompany);
        night.Give(Potions.Slow);
        string text = UseHint.Current!.Card?.Text ?? "";
        GameGlobeData.SetIsNetwork(false);
        Assert.Contains("mouth", text);
        Assert.Contains(told ?? "", text);
        Assert.Equal(told is not null, text.Contains("magic", StringComparison.OrdinalIgnoreCase));
    }

    /// <summary>He looks past somebody at a thing: what he reads is about that.</summary>
    [Fact]
    public void WhoeverReachesForAThingBesideSomebodyIsToldToGoNearer()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.RunUntil(static () => AppReady.IsReady, within: 5);
        night.Manager.transferPlayerPosition(new(0, 0, -2), Yaw.Turn(MathF.PI / 2), true);
        night.Run(1);
        var otis = Sparring.Face(night.Manager.getEnemyWithID(0)!, 3, fights: false);
        night.Run(0.3);
        var eye = CameraRigs.cameraTransform!.Position;
        var (part, radius) = otis.AimPoints.First(static aim => aim.Part.Object.Name == "head");
        var way = Vector3.Normalize(part.Object.Position + Vector3.UnitZ * (radius + 0.25f) + Vector3.UnitY * 0.2f - eye);
        var bottle = Barware.BeerBottle.Make(eye + way * 8, Quaternion.Identity);
        bottle.Get<RigidBody>()!.IsKinematic = true;
        night.LookAt(bottle.Get<GrabbableEntity>()!.colliders[0].Bounds.Center);
        night.Run(0.2);
        night.Tap(Key.E, then: 0.2);
        Assert.Equal("Go nearer", UseHint.Current!.Card?.Text);
    }

    /// <summary>What stands behind him isn't meant: one needn't go nearer for it. Floored, he isn't beaten yet.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoeverTakesHoldOfSomebodyWhoIsNotOutIsToldToBeatHimFirst(bool isFloored)
    {
        using var night = Night.In(GameScene.ModernBar);
        night.RunUntil(static () => AppReady.IsReady, within: 5);
        night.Manager.transferPlayerPosition(new(0, 0, -2), Yaw.Turn(MathF.PI / 2), true);
        night.Run(1);
        var otis = Sparring.Face(night.Manager.getEnemyWithID(0)!, 3, fights: false);
        night.Run(0.3);
        var chest = otis.getBodyByName("torso")!.Object.Position + new Vector3(0, 0.2f, 0.5f); // his shoulder
        Barware.BeerBottle.Make(chest + Vector3.Normalize((chest - CameraRigs.cameraTransform!.Position) with { Y = 0 }) * 4, Quaternion.Identity);
        if (isFloored)
        {
            otis.startFallDown("Idle", true, BipedalActions.fall_down);
            night.Run(1);
            chest = otis.getBodyByName("torso")!.Object.Position;
            night.Manager.transferPlayerPosition(chest with { X = chest.X - 2.5f, Y = 0 }, Yaw.Turn(MathF.PI / 2), true);
            night.Run(0.1);
        }
        night.LookAt(chest);
        night.Tap(Key.E, then: 0.2);
        Assert.Equal("Knock them out first", UseHint.Current!.Card?.Text);
    }

    /// <summary>From the first page on, by somebody who fights as well as he can.</summary>
    [Fact]
    public void ANewPlayersFirstEveningHasNothingToReadInAFight()
    {
        using var night = Night.FromTheStart();
        Scenes.KeepAcrossScenes(new SceneObject("newcomer", new Rehearsal()));
        int fought = 0;
        for (int half = 0; half < 300; half++)
        {
            night.Run(0.5);
            if (GameManager.instance.OrNull() is not { } now
                || !now.currentAliveEnemies.Exists(patron => patron.Exists() && patron.State == EnemyState.Combat
                && patron.targetPlayer == now.playerBip)) continue;
            fought++;
            string asked = Scenes.Find<Lessons>()?.Card?.Text ?? "";
            Assert.True(asked == "" || asked.Contains("fist") || asked.Contains("jab") || asked.Contains("helmet"), asked);
            Assert.Null(Scenes.Find<Hints>()?.Card);
        }
        Assert.InRange(fought, 10, 300);
    }

    [Fact]
    public void AMessageThatStillStoodWhenHeLeftComesAgainInTheStreet()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.RunUntil(static () => AppReady.IsReady, within: 5);
        NotificationsManager.instance!.CallNotification(NotificationTitle.GOAL);
        night.RunUntil(static () => Scenes.Find<Hints>()!.Card is not null, within: 30);
        string message = Scenes.Find<Hints>()!.Card!.Text;
        SceneLoader.LoadScene(GameScene.MainMenu, 0);
        night.RunUntil(static () => GameGlobeData.currentScene == GameScene.MainMenu && !GameGlobeData.isLoading, within: 20);
        night.RunUntil(() => Scenes.Find<Hints>()?.Card?.Text == message, within: 30);
    }

    [Fact]
    public void WhoeverTakesUpAPadReadsWhatItsButtonsDo()
    {
        using var night = Night.FromTheStart();
        night.RunUntil(static () => Scenes.Find<Lessons>()?.Card is { Text: var text } && text.Contains("W A S D"), within: 20);
        Input.SetAxis(PadAxis.RightX, 1); // looks about
        night.Run(0.1);
        Assert.Contains("LS", Scenes.Find<Lessons>()!.Card!.Text);
    }

    [Fact]
    public void WhoeverHasHadHisPhoneOutIsNeverToldOfIt()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(1);
        night.Tap(Key.Tab, then: 0.5);
        night.Tap(Key.Tab, then: 0.5);
        Assert.Equal(1, Preferences.GetInt("ZUP_Lesson_ID_LESSON_PHONE"));
    }

    [Fact]
    public void WhatIsUrgentWaitsForTheFightToEndAndOpensThePhone()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.RunUntil(static () => AppReady.IsReady, within: 5);
        var player = night.Manager.playerBip!;
        Sparring.Face(night.Manager.getEnemyWithID(0)!, 6);
        night.Run(1);
        for (int egg = 0; egg < 8; egg++) PlayerProgressionManager.instance!.updateUnlockEggProgress(egg);
        Assert.True(PlayerProgressionManager.instance!.unlockAllItems);
        night.Run(3);
        Assert.False(player.isPhoneVisible);

        SceneLoader.LoadScene(GameScene.MainMenu, 0);
        night.RunUntil(static () => GameGlobeData.currentScene == GameScene.MainMenu
            && PlayerBip.Local is { isPhoneVisible: true }, within: 30);
        var phone = PlayerBip.Local!.phoneMenu!;
        phone.ShowNotification(NotificationsManager.instance!.LastNotification!);
        night.Run(4);
        Assert.Equal(PhoneMenuType.Alert, phone.currentMenu); // nothing takes from him what he reads
        phone.ButtonOK();
        night.Run(8);
        NotificationTitle[] told = [.. NotificationsManager.instance!.notificationList.Select(static message => message.notificationTitle)];
        Assert.Equal([NotificationTitle.EASTEREGG, NotificationTitle.FOURPMP, NotificationTitle.UNLOCKALL], told[^3..]);
    }

    private static string Asked => Scenes.Find<Lessons>()!.Card?.Text ?? "";

    /// <summary>Out of the air, or from the head of whoever wore it last.</summary>
    [Fact]
    public void WhoeverHasACanOverHisEyesIsToldHowToGetItOff()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(3);
        var can = Gadgets.TrashCan.Make(CameraRigs.cameraTransform!.Position + Vector3.UnitY * 0.9f, Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.PI));
        night.RunUntil(static () => Scenes.Find<Lessons>()!.Card?.Text.Contains("E takes it off") == true, within: 3);
        Input.Tap(Key.E);
        night.Run(1);
        Assert.True(can.Get<objectController>()!.isGrabbed);
        Assert.DoesNotContain("takes it off", Scenes.Find<Lessons>()!.Card?.Text ?? "");
    }
}
