using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>The phone as the player uses it: with a cursor, with arrows, with a gamepad. It is always the finger that presses.</summary>
public sealed class PhoneTests : IDisposable
{
    private readonly Night night = Night.In(GameScene.ModernBar);

    public PhoneTests() => night.Run(1.5);

    private static PlayerBip Player => PlayerBip.Local!;
    private static CellphoneController Phone => Player.phoneMenu!;

    public void Dispose() => night.Dispose();

    [Theory]
    [InlineData(Key.Tab)]
    [InlineData(Key.Escape)]
    [InlineData(Key.PadStart)]
    public void AKeyTakesItOutAndPutsItAwayAndNobodyMovesMeanwhile(Key key)
    {
        night.Tap(key, then: 0.5);
        Assert.True(Player.isPhoneVisible && GameGlobeData.isGamePaused);
        Assert.False(Input.CursorLocked);
        night.Tap(key, then: 0.5);
        Assert.False(Player.isPhoneVisible || GameGlobeData.isGamePaused);
        Assert.True(Input.CursorLocked);
    }

    [Fact]
    public void TheHandIsHeardThatTakesItOutOrPutsItAway()
    {
        for (int i = 0; i < 4; i++)
        {
            night.Tap(Key.Tab);
            night.RunUntil(static () => Player.leftHandSource is { IsHeard: true }, within: 0.2);
            night.Run(1);
            Assert.False(Player.leftHandSource!.IsHeard);
        }
    }

    [Fact]
    public void WhatTheLeftHandDropsForItIsTakenUpAgain()
    {
        var hand = Player.leftTEntityGrabber!;
        var club = Catalogue.Named("BaseballBat").Make(hand.Object.Position, Quaternion.Identity).Get<GrabbableEntity>()!;
        hand.StartGrab(club);
        night.Run(0.5);
        night.Tap(Key.Tab, then: 2);
        Assert.Null(hand.GetCurrentGrabbableEntity());
        night.Tap(Key.Tab, then: 2);
        Assert.Equal(club, hand.GetCurrentGrabbableEntity());
    }

    [Fact]
    public void RightBeforeAWallItIsStillSeen()
    {
        var eyes = CameraRigs.cameraTransform!;
        var wall = new SceneObject("wall", new BoxCollider { Size = new(4, 20, 1) });
        wall.SetPose(eyes.Position + eyes.Forward * 1.1f, eyes.Rotation);
        wall.Layer = Layers.Scene;
        Scenes.Active.Add(wall);
        night.Run(0.1);
        night.Tap(Key.Tab, then: 1);
        Assert.False(Physics.Line(eyes.Position, Phone.Object.Position, out _, Layers.Mask(Layers.Scene)));
    }

    /// <summary>The hand is as large as he is, and so is what lies in it.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(100)]
    public void HoweverTallHeIsTheFingerPressesWhatIsSeenUnderTheCursor(int height)
    {
        Player.heightController!.UpdateOffsetAndResizePuppet(height);
        night.Run(1.2);
        night.Tap(Key.Tab, then: 0.6);
        Click(PhoneMenuType.Settings.ToString());
        Assert.Equal(PhoneMenuType.Settings, Phone.currentMenu);
    }

    /// <summary>A finger that trembles presses twice, and nobody has read a question as soon as it is there.</summary>
    [Fact]
    public void OneMayPressQuicklyButNotTwiceInTheSamePlace()
    {
        night.Tap(Key.Tab, then: 0.6);
        Click(PhoneMenuType.Settings.ToString());
        Click("Picture quality");
        night.Tap(Key.MouseLeft, then: 0.25); // the page has been built anew
        Assert.Equal(Quality.High, ScreenSettings.Quality);
        Click(PhoneMenuType.Travel.ToString());
        Assert.Equal(PhoneMenuType.Travel, Phone.currentMenu);
        Click("The street");
        Click("Yes");
        Assert.False(GameGlobeData.isLoading);
    }

    [Fact]
    public void TheWheelTurnsThePageWithTheFingerStillOnTheDock()
    {
        night.Tap(Key.Tab, then: 0.6);
        Click(PhoneMenuType.Settings.ToString());
        Input.Scroll(-3);
        night.Run(0.7);
        Assert.True(Phone.Screen.Object.GetBelow<ScrollView>()!.Offset > 100);
    }

    /// <summary>Also with friends, when a warning stands above every page.</summary>
    [Theory]
    [InlineData(PhoneMenuType.Social, false)]
    [InlineData(PhoneMenuType.Avatar, false)]
    [InlineData(PhoneMenuType.Avatar, true)]
    [InlineData(PhoneMenuType.Travel, true)]
    [InlineData(PhoneMenuType.Settings, true)]
    [InlineData(PhoneMenuType.Languages, true)]
    public void TheEndOfAPageComesOutFromUnderTheDock(PhoneMenuType page, bool inCompany)
    {
        night.Tap(Key.Tab, then: 0.6);
        GameGlobeData.SetIsNetwork(inCompany);
        Phone.SwitchMenu(page);
        night.Run(0.5);
        var list = Phone.Screen.Object.GetBelow<ScrollView>()!;
        list.JumpTo(list.Farthest);
        night.Run(0.2);
        float lowest = list.Object.GetAllBelow<TextView>().Select(Phone.Screen.PlaceOf).OfType<(Vector2 At, Vector2 Size)>()
            .Min(static text => text.At.Y - text.Size.Y / 2);
        var (dock, high) = Phone.Screen.PlaceOf(Find(PhoneMenuType.Travel.ToString()))!.Value;
        GameGlobeData.SetIsNetwork(false);
        Assert.True(lowest > dock.Y + high.Y / 2, $"{lowest} is hidden below {dock.Y + high.Y / 2}.");
    }

    /// <summary>Also in the very next picture: a list of who is about is built anew whenever somebody comes.</summary>
    [Theory]
    [InlineData(PhoneMenuType.Social)]
    [InlineData(PhoneMenuType.Settings)]
    [InlineData(PhoneMenuType.Volume)]
    [InlineData(PhoneMenuType.Themes)]
    public void APageThatIsBuiltAnewLooksAsBefore(PhoneMenuType page)
    {
        night.Tap(Key.Tab, then: 0.6);
        Phone.SwitchMenu(page);
        night.Run(3);
        var before = Look();
        Phone.Refresh();
        Assert.Equal(before, Look());

        static string[] Look() =>
            [.. Phone.Screen.Object.GetAllBelow<PanelPart>().Select(static part => $"{part.Object.Name} {Phone.Screen.PlaceOf(part)} {part.colour:0.00}")];
    }

    [Theory]
    [InlineData(Key.Down, Key.Right, Key.Enter)]
    [InlineData(Key.PadDown, Key.PadRight, Key.PadSouth)]
    public void ItIsUsedWithoutAMouse(Key down, Key right, Key press)
    {
        night.Tap(Key.Tab, then: 0.6);
        for (int i = 0; i < 8; i++) night.Tap(down, then: 0.15); // as far as it goes: to the dock
        for (int i = 0; i < 4; i++) night.Tap(right, then: 0.15);
        night.Tap(press, then: 0.5);
        Assert.Equal(PhoneMenuType.Settings, Phone.currentMenu);
    }

    /// <summary>Whatever line of a long page lies above them.</summary>
    [Fact]
    public void InTheDockOneGoesFromKeyToKey()
    {
        night.Tap(Key.PadStart, then: 0.7);
        for (int i = 0; i < PhonePages.InDock.Length - 1; i++) night.Tap(Key.PadRightShoulder, then: 1.2);
        Assert.Equal(PhoneMenuType.Settings, Phone.currentMenu);
        var list = Phone.Screen.Object.GetBelow<ScrollView>()!;
        Control[] keys = [.. PhonePages.InDock.Select(static page => Phone.Screen.Controls().Single(key => key.Object.Name == page.Page.ToString()))];
        for (float offset = 0; offset < list.Farthest; offset += 15)
        {
            list.JumpTo(offset);
            for (int i = 1; i < keys.Length; i++) Assert.Same(keys[i - 1], Phone.Screen.Next(Phone.Screen.PlaceOf(keys[i])!.Value.At, -Vector2.UnitX, keys[i]));
        }
    }

    /// <summary>Each page begins with its first line, the dock is one step above that, and a glass of loudness doesn't hold him.</summary>
    [Fact]
    public void APadAloneFindsInAndOut()
    {
        night.Tap(Key.PadStart, then: 0.7);
        Press(Key.PadUp, Key.PadRight, Key.PadRight, Key.PadRight, Key.PadRight, Key.PadSouth);
        Assert.Equal(PhoneMenuType.Settings, Phone.currentMenu);
        Press(Key.PadSouth);
        Assert.Equal(PhoneMenuType.Volume, Phone.currentMenu);
        float before = Master;
        Press(Key.PadUp, Key.PadSouth);
        Assert.True(Master > before && Master < before + 6); // decibels
        for (before = 0; Master != before; night.Tap(Key.PadUp, then: 0.15)) before = Master; // over its rim
        Press(Key.PadSouth);
        Assert.Equal(PhoneMenuType.Settings, Phone.currentMenu);
        Phone.SwitchMenu(PhoneMenuType.Avatar);
        Phone.SwitchSubMenu(PhoneSubMenuType.UnlockList); // nothing in it can be chosen
        night.Run(0.5);
        Press(Key.PadDown);
        Assert.True(Phone.Screen.Object.GetBelow<ScrollView>()!.Offset > 100);
        Press(Key.PadEast);
        Assert.False(Player.isPhoneVisible);

        void Press(params ReadOnlySpan<Key> keys)
        {
            foreach (var key in keys) night.Tap(key, then: 0.15);
            night.Run(1);
        }
    }

    private static float Master => MenuVolumeControlLogic.GetVolumeLevel(MenuVolumeControlLogic.VolumeType.MAIN);

    [Fact]
    public void NoLeadsBackToThePageThatOneCameFrom()
    {
        night.Tap(Key.Tab, then: 0.5);
        Phone.SwitchMenu(PhoneMenuType.Avatar);
        Phone.SwitchSubMenu(PhoneSubMenuType.UnlockList);
        Phone.ConfirmDelete();
        Phone.Teleport(GameScene.MainMenu);
        Phone.ConfirmDelete();
        night.Run(0.3);
        Click("No");
        Assert.Equal((PhoneMenuType.Avatar, PhoneSubMenuType.UnlockList), (Phone.currentMenu, Phone.currentSubMenu));
    }

    [Fact]
    public void TheGameIsLeftOnlyByAYes()
    {
        night.Tap(Key.Tab, then: 0.6);
        Phone.SwitchMenu(PhoneMenuType.Settings);
        night.Run(0.1);
        Phone.Screen.Reveal(Find("Call it a night"));
        night.Run(0.8);
        Click("Call it a night");
        night.Run(0.8);
        Assert.False(night.World.LeavingAsked);
        Click("Yes");
        Assert.True(night.World.LeavingAsked);
    }

    [Fact]
    public void TheTaxiGoesToTheStreetAndNobodyIsFrozenThere()
    {
        night.Tap(Key.Escape, then: 0.6);
        Phone.SwitchMenu(PhoneMenuType.Travel);
        night.Run(0.2);
        Click("The street");
        night.Run(0.8);
        Click("Yes");
        night.RunUntil(static () => GameGlobeData.currentScene == GameScene.MainMenu && !GameGlobeData.isLoading, within: 20);
        night.Run(2);
        Assert.False(GameGlobeData.isGamePaused);
        Assert.True(GameGlobeData.enableMovement && Input.CursorLocked);
        Assert.True(night.Manager.AllEntitiesLoaded());
        night.Tap(Key.Tab, then: 0.5);
        Assert.True(Player.isPhoneVisible);
    }

    [Fact]
    public void ASwitchIsStoredAndAKeyChanged()
    {
        night.Tap(Key.Tab, then: 0.6);
        Phone.SwitchMenu(PhoneMenuType.Settings);
        night.Run(0.1);
        Phone.Screen.Reveal(Find("Unbreakable things"));
        night.Run(0.8);
        Click("Unbreakable things");
        Assert.True(GameGlobeData.GetWeaponsModeOn() && ((Toggle)Find("Unbreakable things")).IsOn);
        night.Run(1.5); // all is black
        Assert.Equal("\"Unbreakable things\" is on now.", Scenes.Find<Interlude>()!.Get<TextView>()!.Text);
        night.Run(3.5);
        Assert.Null(Scenes.Find<Interlude>());

        Phone.SwitchMenu(PhoneMenuType.Keys);
        Phone.AskForKey(DeskAction.Guard);
        night.Tap(Key.G, then: 0.2);
        Assert.Equal([Key.G, Key.PadSouth], Phone.Keys![DeskAction.Guard]);
    }

    [Fact]
    public void OneMarkStandsForMessagesAndAnotherForNewOnes()
    {
        var messages = NotificationsManager.instance!;
        night.Tap(Key.Tab, then: 0.6);
        messages.resetNotifications();
        Assert.Equal((false, false), Marks());
        messages.CallNotification(NotificationTitle.GOAL);
        Assert.Equal((true, true), Marks());
        messages.notificationList.ForEach(messages.SetNotificationAsViewed);
        Assert.Equal((true, false), Marks());

        (bool Any, bool New) Marks()
        {
            night.Run(0.1);
            return (Scenes.Find("newNotification") is { IsActive: true }, Scenes.Find("unread") is { IsActive: true });
        }
    }

    /// <summary>It rings in the pocket, and what was won stands in its list, in the next place, too.</summary>
    [Fact]
    public void AFirstVictoryIsReadOnThePhone()
    {
        PlayerProgressionManager.instance!.updateBarFinish();
        Assert.False(Player.isPhoneVisible);
        string[] won = ["ID_CELLPHONE_NOTIFICATION_43", "ID_CELLPHONE_NOTIFICATION_45", "ID_UNLOCK_DART"];
        Assert.Equal(won, Messages.TakeLast(3));
        SceneLoader.LoadScene(GameScene.MainMenu, 0);
        night.RunUntil(static () => GameGlobeData.currentScene == GameScene.MainMenu && !GameGlobeData.isLoading
            && PlayerBip.Local is not null, within: 20);
        Assert.Superset(won.ToHashSet(), Messages.ToHashSet());

        night.Run(2);
        night.Tap(Key.Tab, then: 0.6);
        Click("Darts");
        Assert.Equal(PhoneMenuType.Alert, Phone.currentMenu);
        night.Run(0.8);
        Click("OK");
        Assert.True(NotificationsManager.instance!.notificationList.Single(static message => message.TitleID == "ID_UNLOCK_DART").WasRead);
    }

    /// <summary>One answer is lit, and that one is given, whatever he presses: also when the cursor lies on the other one since before.</summary>
    [Theory]
    [InlineData("Enter", "Yes")]
    [InlineData("PadSouth", "Yes")]
    [InlineData("Left Enter", "No")]
    [InlineData("PadLeft PadSouth", "No")]
    [InlineData("Left Right Enter", "Yes")]
    [InlineData("No Enter", "No")]
    [InlineData("No MouseLeft", "No")]
    [InlineData("No Right Enter", "Yes")]
    [InlineData("No Right tremble MouseLeft", "Yes")]
    [InlineData("Left Yes PadSouth", "Yes")]
    public void WhatIsLitIsWhatHeAnswers(string does, string answer)
    {
        night.Tap(Key.Tab, then: 0.8);
        Phone.SwitchMenu(PhoneMenuType.Travel);
        night.Run(0.5);
        Phone.Teleport(GameScene.SaloonBar);
        night.Run(0.8);
        string[] steps = does.Split(' ');
        foreach (string step in steps[..^1])
        {
            if (step == "tremble") Input.MoveMouse(2, 1);
            else if (Enum.TryParse<Key>(step, out var key)) Input.Tap(key);
            else Point(step);
            night.Run(0.3);
        }
        Assert.Equal(Find(answer), Phone.Lit);
        night.Tap(Enum.Parse<Key>(steps[^1]), then: 0.8);
        Assert.Equal(answer == "Yes", GameGlobeData.isLoading);
        Assert.True(GameGlobeData.isLoading || Phone.currentMenu == PhoneMenuType.Travel);
    }

    /// <summary>Who hammers on a key forgets nothing that way.</summary>
    [Fact]
    public void WhatCantBeUndoneHasToBeChosen()
    {
        night.Tap(Key.PadStart, then: 0.8);
        Phone.ConfirmDelete();
        night.Run(0.8);
        Assert.Equal(Find("No"), Phone.Lit);
        night.Tap(Key.PadSouth, then: 0.5);
        Assert.NotEqual(PhoneMenuType.Alert, Phone.currentMenu);
    }

    /// <summary>Whatever can be chosen with arrows is what the finger then lies on, and nothing hides it.</summary>
    [Theory]
    [InlineData(PhoneMenuType.Notification)]
    [InlineData(PhoneMenuType.Social)]
    [InlineData(PhoneMenuType.Avatar)]
    [InlineData(PhoneMenuType.Travel)]
    [InlineData(PhoneMenuType.Settings)]
    [InlineData(PhoneMenuType.Volume)]
    [InlineData(PhoneMenuType.Themes)]
    [InlineData(PhoneMenuType.Languages)]
    [InlineData(PhoneMenuType.Keys)]
    [InlineData(PhoneMenuType.NPC)]
    [InlineData(PhoneMenuType.CustomizationStart)]
    public void TheFingerLiesOnWhatArrowsChoose(PhoneMenuType page)
    {
        night.Tap(Key.PadStart, then: 0.8);
        Phone.SwitchMenu(page);
        night.Run(0.8);
        var met = new HashSet<Control>();
        Walk(Key.PadDown, 40);
        Walk(Key.PadUp, 40);
        foreach (var way in (Key[])[Key.PadRight, Key.PadDown, Key.PadLeft, Key.PadDown, Key.PadRight, Key.PadDown]) Walk(way, 3);
        Assert.True(met.Count > 5);

        void Walk(Key way, int steps)
        {
            for (int i = 0; i < steps; i++)
            {
                night.Tap(way, then: 0.4);
                Assert.Equal(Phone.Lit, Phone.Screen.PointedAt);
                if (Phone.Lit is { } one) met.Add(one);
            }
        }
    }

    /// <summary>Whoever lies on the floor has no hand for his phone. Enter would also leave the night; while it answers the board it doesn't.</summary>
    [Theory]
    [InlineData(Key.Escape, Key.Down, Key.Enter)]
    [InlineData(Key.PadSelect, Key.PadDown, Key.PadSouth)]
    public void TheBoardForWhoeverLiesThereIsAnsweredWithoutAMouse(Key open, Key down, Key press)
    {
        Player.DealLethalDamage();
        night.RunUntil(static () => ScoreManager.instance.OrNull() is { scoreMenuShown: true }, within: 20);
        night.Run(2);
        night.Tap(open, then: 0.3);
        Assert.True(GameGlobeData.isGamePaused);
        night.Hold(0.3, press);
        night.Run(1);
        Assert.False(GameGlobeData.isGamePaused || GameGlobeData.isLoading);
        night.Tap(open, then: 0.3);
        night.Tap(down, then: 0.1);
        night.Tap(press, then: 0.1);
        night.RunUntil(static () => GameGlobeData.currentScene == GameScene.MainMenu, within: 20);
    }

    [Fact]
    public void WhomOneHasChosenToBeOneIsTheNextTime()
    {
        night.Tap(Key.Tab, then: 0.6);
        Phone.SelectCharacter(Phone.playerAvatars.Single(static one => one.title == "Kai"));
        night.RunUntil(static () => Player.Object.Root.Name == "Kai", within: 5);
        night.RunUntil(static () => Player.isPhoneVisible && Phone.currentMenu == PhoneMenuType.Avatar, within: 5); // he may want to try another one
        var before = night.Manager;
        GameGlobeData.currentPlayerCharacterID = 0; // as the program begins
        MultiplayerManager.instance!.connectHost("");
        night.RunUntil(() => GameManager.instance.OrNull() is { } next && next != before && !GameGlobeData.isLoading, within: 20);
        Assert.Equal("Kai", Player.Object.Root.Name);
    }

    /// <summary>It lies on the right arm alone, though both arms have the same picture, and goes when it is taken off.</summary>
    [Fact]
    public void ATattooIsOnOneArmAndComesOff()
    {
        Player.costumization!.SelectCustomizeItem(CustomizationItemsType.tatto, 0);
        var inked = Player.SeenHands.Object.Children.Single(static child => child.Name == "tattoo");
        var corners = inked.Get<SkinView>()!.Skin.Mesh.Vertices;
        Assert.NotEmpty(corners);
        Assert.Single(corners.Select(static corner => MathF.Sign(corner.Position.X)).Distinct());
        Player.costumization.SelectCustomizeItem(CustomizationItemsType.tatto, -1);
        night.Run(0.1);
        Assert.DoesNotContain(Player.SeenHands.Object.Children, static child => child.Name == "tattoo");
    }

    /// <summary>With a keyboard the letters go into the line, not to whatever those keys do in a brawl; with a pad they are chosen below it.</summary>
    [Fact]
    public void ANameIsWrittenByKeyboardAndByPad()
    {
        night.Tap(Key.Tab, then: 0.6);
        Phone.AskForName();
        var line = Phone.Screen.Object.GetBelow<TextField>()!;
        foreach (var letter in "Bo\bea ".EnumerateRunes()) Input.Type(letter);
        night.Run(0.2);
        Assert.Equal("Bea ", line.Text); // in the old one's place

        for (int i = 0; i < 3; i++) night.Tap(Key.PadDown, then: 0.15);
        night.Tap(Key.PadSouth, then: 0.3);
        Assert.Equal(5, line.Text.Length);
        Input.Type(new(Input.Rubout));
        night.Run(0.1);
        Phone.TextDone();
        Assert.Equal(("Bea", PhoneMenuType.Social), (GameGlobeData.playerName, Phone.currentMenu));
    }

    /// <summary>His letters are keys, too: of those who build the game, and of the grenade in his hand.</summary>
    [Fact]
    public void WhoeverWritesPressesNothingElse()
    {
        GameGlobeData.debugMode = true;
        GameGlobeData.setAllBarsFinished();
        night.Tap(Key.Tab, then: 0.6);
        Phone.AskForName();
        foreach (var key in (ReadOnlySpan<Key>)[Key.O, Key.Digit0, Key.Digit5, Key.Digit6, Key.Digit9]) night.Tap(key, then: 0.1);
        Assert.True(GameGlobeData.getAllBarsFinished() && night.Manager.currentAliveEnemies.Count > 0 && !LanguageWindow.LanguageScreenOpen);
        Assert.Equal(GameScene.ModernBar, GameGlobeData.currentScene);
    }

    /// <summary>The cursor is still where he pressed "Your name".</summary>
    [Fact]
    public void EnterEndsTheNameAndBeginsItNotAnew()
    {
        night.Tap(Key.Tab, then: 0.6);
        Phone.SwitchMenu(PhoneMenuType.Social);
        night.Run(0.5);
        Click("Your name");
        Assert.True(Phone.IsWriting);
        Input.Type(new('x'));
        night.Run(0.1);
        night.Hold(0.3, Key.Enter);
        night.Run(0.5);
        Assert.False(Phone.IsWriting);
        Assert.EndsWith("x", GameGlobeData.playerName);
    }

    /// <summary>Nobody has to quit the game for it: the power may fail right after.</summary>
    [Fact]
    public void WhatIsSetIsOnTheDiskAtOnce()
    {
        string file = Path.Combine(Path.GetTempPath(), $"{Guid.NewGuid()}.json");
        Preferences.Open(file);
        night.Tap(Key.Tab, then: 0.6);
        Phone.SelectMode(ModeType.Magic, true);
        var volumes = Enum.GetValues<MenuVolumeControlLogic.VolumeType>()[..5];
        foreach (var (i, type) in volumes.Index()) new MenuVolumeControlLogic().SetVolumeLevel(type, 0.1f + 0.15f * i);
        foreach (var mode in Switches) Phone.SelectMode(mode, true);
        Phone.ChangeColor("Neon");
        night.Run(0.1);
        Assert.True(SpinWait.SpinUntil(() => File.Exists(file) && File.ReadAllText(file).Contains("Neon"), 5000));

        AudioMixer.Master.SetLevel("MusicVolume", 3); // as another program would begin
        Preferences.Open(file);
        MenuVolumeControlLogic.Restore();
        Assert.Equal([-34, -25, -16, -7, 2], volumes.Select(static type => (int)MathF.Round(MenuVolumeControlLogic.GetVolumeLevel(type))));
        Assert.All(Switches, static mode => Assert.True(CellphoneController.IsOn(mode), mode.ToString()));
        Preferences.Open(null);
        File.Delete(file);
    }

    private static readonly ModeType[] Switches =
        [ModeType.Magic, ModeType.Weapon, ModeType.God, ModeType.SnapRotation, ModeType.TriggerHold, ModeType.MultiplayerChat];

    /// <summary>Who listens gets whole lines, and only what the player's own hands did.</summary>
    [Fact]
    public void WhatThePlayerDoesIsReportedToWhoeverListens()
    {
        var told = new List<string>();
        AnalyticsManager.Client = told.Add;
        var pint = Barware.Pint.Make();
        pint.Position = Player.Object.Position + Vector3.UnitY * 4;
        Scenes.Add(pint);
        night.Run(0.1);
        Player.rightEntityGrabber!.StartGrab(pint.Get<GrabbableEntity>()!);
        Player.rightEntityGrabber.EndGrab();
        pint.Get<objectController>()!.BreakItem();
        AnalyticsManager.Client = null;
        Assert.Equal(["Grab", "Drop", "Break"], told.Select(static line => line.Split(':')[3]));
        Assert.All(told, static line => Assert.StartsWith("SinglePlayer:Item:ModernBar:", line));
    }

    /// <summary>Chosen in the back room: first a file, then an address, which has to be a safe one.</summary>
    [Fact]
    public void WhatThePlayerDoesIsWrittenDownOnlyWhereHeWantsIt()
    {
        string folder = Directory.CreateTempSubdirectory("last-orders-phone-").FullName, file = Path.Combine(folder, "analytics.txt");
        Preferences.Open(Path.Combine(folder, "game.json"));
        night.Tap(Key.Tab, then: 0.6);
        night.Run(11);
        Assert.False(File.Exists(file));
        Phone.SwitchMenu(PhoneMenuType.Debug);
        Phone.NextListener();
        AnalyticsManager.Instance!.SendPhoneEvent("Hello");
        night.Run(11);
        Assert.Contains("SinglePlayer:ModernBar:Phone:Hello\n", File.ReadAllText(file));

        Phone.NextListener();
        Answer("http://example.org/lines");
        Assert.Equal("", AnalyticsManager.Listener);
        Preferences.Open(null);
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void TheTabletLooksIntoAnotherFolderAndShowsWhatLiesThere()
    {
        string folder = Directory.CreateTempSubdirectory("last-orders-phone-").FullName;
        File.Copy(Path.Combine(AppContext.BaseDirectory, "Photos", "Stranger.jpg"), Path.Combine(folder, "One.jpg"));
        night.Tap(Key.Tab, then: 0.6);
        Phone.SwitchMenu(PhoneMenuType.LocalModels);
        Phone.AskForFolder();
        Answer(folder);
        Assert.True(SpinWait.SpinUntil(() => Phone.booth is { Photos.Count: 1, Read: 1 }, 20_000));
        night.RunUntil(static () => Shown.Any(static picture => picture.size == new Vector2(FaceBooth.Thumb)), within: 5);

        Phone.AskForFolder();
        Answer(Directory.CreateDirectory(Path.Combine(folder, "empty")).FullName);
        night.Run(0.2);
        Assert.DoesNotContain(Shown, static picture => picture.size == new Vector2(FaceBooth.Thumb));
        Phone.AskForFolder();
        Answer(Path.Combine(folder, "gone"));
        Assert.Equal(PhoneMenuType.Alert, Phone.currentMenu);
        Assert.EndsWith("empty", FaceBooth.Folder);

        PictureSearch.Use("https://localhost");
        Phone.SwitchMenu(PhoneMenuType.LocalModels);
        Phone.SearchPictures();
        Answer("Ann");
        Assert.True(SpinWait.SpinUntil(() => Phone.booth.FoundNothing, 20_000));
        Phone.SearchPictures(); // and he can mend the address
        night.Run(0.2);
        Assert.StartsWith("https://localhost", Phone.Screen.Object.GetBelow<TextField>()!.Text);
        Directory.Delete(folder, recursive: true);
    }

    private static IEnumerable<PictureView> Shown => Phone.Object.GetAllBelow<PictureView>();

    private void Answer(string text)
    {
        night.Run(0.2);
        Phone.Object.GetAllBelow<TextField>().Single().Text = text;
        Phone.TextDone();
    }

    private static IEnumerable<string> Messages => NotificationsManager.instance!.notificationList.Select(static message => message.TitleID);

    private static Control Find(string name) => Phone.Screen.Controls().First(control =>
        control.Object.Name == name || control.Object.GetAllBelow<TextView>().Exists(text => text.Text == name));

    private void Click(string name)
    {
        Point(name);
        night.Run(0.1);
        night.Tap(Key.MouseLeft, then: 0.25);
    }

    /// <summary>With the cursor, where the thing is seen.</summary>
    private static void Point(string name)
    {
        var at = Phone.Screen.PlaceOf(Find(name))!.Value.At;
        var seen = Camera.Main!.ToPicture(Phone.Object.ToWorld(new(at, 0)));
        Input.Pointer = new(seen.X, seen.Y);
        Input.MoveMouse(20, 0);
    }
}
