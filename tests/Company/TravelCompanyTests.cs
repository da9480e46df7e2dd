/*
 * Plays the game in several seats at one simulated table and checks how players find, join, follow
 * and leave one another. A test builds a Table and disposes of it at its end, makes a seat act
 * with Do, reads that seat's state with Ask, and lets time pass with Run or RunUntil. Several
 * tests end on a RunUntil, so its condition is the expectation itself and its limit is part of the
 * rule. Lambdas given to Do and Ask capture plain values only, and find players, menus and
 * managers anew within their own seat. Lead, InTheStreet, OpenDoor and Stand set up the places
 * that several tests start from.
 */
using static LastOrders.Rehearsals.Peer;

namespace LastOrders.Tests;

/// <summary>How friends find one another, come in, go on together and go home. Seat 0 is the host's.</summary>
public sealed class TravelCompanyTests
{
    /// <summary>
    /// Numbers by which Patron, Floor and getEnemyWithID find a patron. They aren't seat numbers,
    /// though Otis shares 0 with the host.
    /// </summary>
    private const int Otis = 0, Mia = 2;

    /// <summary>The host takes everybody along.</summary>
    private static void Lead(Table table, GameScene to, double within = 60)
    {
        // Only the host loads the scene. The guests get no command here, so the wait below also
        // proves that they followed.
        table[0].Do(() => SceneLoader.LoadScene(to, 0));
        // Readiness alone wouldn't tell which scene a seat is ready in, and the scene alone
        // wouldn't tell that it can be played.
        table.RunUntil(() => table.All(() => Peer.IsReady && GameGlobeData.currentScene == to), within);
    }

    /// <summary>Somebody plays alone, sees an open bar on his phone, and stands in it a moment later.</summary>
    [Fact]
    public void AnyFightIsFoundAndJoined()
    {
        using var table = Table.Of(1, scene: GameScene.MainMenu);
        // He starts on his own, so what joins him to the host below is his phone, not the table.
        var alone = table.Join(alone: true);
        table.RunUntil(() => alone.Ask(static () => Peer.IsReady), within: 30);
        table.RunUntil(() => alone.Ask(static () => AppReady.IsReady), within: 10);
        alone.Do(static () => PlayerBip.Local!.OpenCellphone(true, true));
        alone.Do(static () => MultiplayerManager.instance!.CallJoinRandomRoomRoutine());
        alone.Do(static () => PlayerBip.Local!.phoneMenu!.Back()); // he has changed his mind
        // The next check is for something that must not happen, so it needs time in which a search
        // that went on in spite of Back would show.
        table.Run(3);
        Assert.False(alone.Ask(static () => Conduit.IsRunning));
        // The same call as before: a search he broke off must not stand in the way of a new one.
        alone.Do(static () => MultiplayerManager.instance!.CallJoinRandomRoomRoutine());
        table.RunUntil(() => alone.Ask(static () => Conduit.IsGuest && Peer.IsReady && Conduit.Connections.Count == 1), within: 30);
        // The host is asked apart from the guest: that the guest is ready doesn't yet say that the
        // host has him among his players.
        table.RunUntil(() => table[0].Ask(static () => GameManager.instance!.players.Count) == 2, within: 10);
    }

    /// <summary>He comes back to the same street, and nothing else there is new.</summary>
    [Fact]
    public void WhoeverOpensHisBarReadsThatFriendsCanCome()
    {
        using var table = Table.Of(1, scene: GameScene.MainMenu, alone: true);
        var host = table[0];
        table.RunUntil(() => host.Ask(static () => AppReady.IsReady), within: 10);
        host.Do(static () => PlayerBip.Local!.OpenCellphone(true, true));
        host.Do(static () => PlayerBip.Local!.phoneMenu!.StartFight());
        table.RunUntil(() => host.Ask(static () => Conduit.IsHost && Peer.IsReady), within: 30);
        // The card has to be seen first. Without this wait the last check would also pass if it
        // had never been shown.
        table.RunUntil(() => host.Ask(IsTold), within: 10);
        table.Join();
        table.RunUntil(() => host.Ask(static () => GameManager.instance!.players.Count) == 2, within: 30);
        table.Run(1);
        Assert.False(host.Ask(IsTold));

        // With no Lessons or no Card the chain gives null, and the comparison with true makes that
        // false: no card counts as not told.
        static bool IsTold() => Scenes.Find<Lessons>()?.Card?.Text.StartsWith("Friends can join") == true;
    }

    /// <summary>
    /// Whoever invites opens his bar for it; the other's phone rings. After a No nobody waits for him, Yes is enough, and who has left finds the
    /// way back, though that bar isn't for strangers.
    /// </summary>
    [Fact]
    public void AnInvitationLeadsToTheFriendsBar()
    {
        using var friends = Table.Of(2, scene: GameScene.MainMenu, alone: true);
        var (ann, bob) = (friends[0], friends[1]);
        // Both look before Ann counts: she waits until exactly one person is there, and First
        // below then can only be Bob.
        bob.Do(static () => Lobby.instance!.Look());
        ann.Do(static () => Lobby.instance!.Look());
        friends.RunUntil(() => ann.Ask(static () => Lobby.instance!.People.Count()) == 1, within: 3);
        ann.Do(static () => MultiplayerManager.instance!.inviteFriend(Lobby.instance!.People.First().Id));
        friends.RunUntil(() => bob.Ask(IsInvited), within: 30);
        bob.Do(static () => PlayerBip.Local!.phoneMenu!.ButtonNo());
        // Asked straight after the No, with no time run in between, so the phone has to go away at
        // once.
        Assert.False(bob.Ask(static () => PlayerBip.Local!.isPhoneVisible)); // it came out for that
        friends.RunUntil(() => ann.Ask(static () => Scenes.Find<Comings>()?.Card?.Text.Contains("isn't coming") == true), within: 3);
        // The first invitation was sent without a phone in her hand. The next ones start from its
        // Social page, to see where a No leaves her there.
        friends.RunUntil(() => ann.Ask(static () => AppReady.IsReady), within: 10);
        ann.Do(static () => PlayerBip.Local!.OpenCellphone(true, true));
        ann.Do(static () => PlayerBip.Local!.phoneMenu!.SwitchMenu(PhoneMenuType.Social));
        ann.Do(static () => MultiplayerManager.instance!.inviteFriend(Lobby.instance!.People.First().Id));
        friends.RunUntil(() => bob.Ask(IsInvited), within: 30);
        bob.Do(static () => PlayerBip.Local!.phoneMenu!.ButtonNo());
        // After his No her phone must be back on the page she invited from. The third invitation
        // follows without another step in the menu.
        friends.RunUntil(() => ann.Ask(static () => PlayerBip.Local!.phoneMenu!.currentMenu == PhoneMenuType.Social), within: 3);
        ann.Do(static () => MultiplayerManager.instance!.inviteFriend(Lobby.instance!.People.First().Id));
        friends.RunUntil(() => bob.Ask(IsInvited), within: 30);
        bob.Do(static () => PlayerBip.Local!.phoneMenu!.ButtonYes());
        friends.RunUntil(() => bob.Ask(static () => Conduit.IsGuest && Peer.IsReady && Conduit.Connections.Count == 1), within: 40);
        // A Yes must bring her back to that page as well, not leave her phone waiting for an
        // answer that has come.
        Assert.Equal(PhoneMenuType.Social, ann.Ask(static () => PlayerBip.Local!.phoneMenu!.currentMenu));

        friends.RunUntil(() => bob.Ask(static () => Lobby.instance!.Friends.Count) == 1, within: 30);
        // Kept as a plain number while he is a guest, to compare once he is home: going away must
        // not change who he is.
        int asAGuest = bob.Ask(static () => GameGlobeData.currentPlayerCharacterID);
        bob.Do(static () => SceneLoader.Instance.DisconnectAndReturnToMenu());
        friends.RunUntil(() => bob.Ask(static () => !Conduit.IsRunning && Peer.IsReady && AppReady.IsReady), within: 60);
        Assert.Equal(asAGuest, bob.Ask(static () => GameGlobeData.currentPlayerCharacterID)); // he has never chosen another body
        bob.Do(static () => PlayerBip.Local!.OpenCellphone(true, true));
        bob.Do(static () => PlayerBip.Local!.phoneMenu!.SwitchMenu(PhoneMenuType.Social));
        // Looks through the text of the whole scene, so the offer may stand anywhere on the page,
        // but it must read exactly "Join".
        friends.RunUntil(() => bob.Ask(static () => Scenes.FindAll<TextView>().Any(static text => text.Text == "Join")), within: 5);
        bob.Do(static () => MultiplayerManager.instance!.Join(Lobby.instance!.People.First()));
        friends.RunUntil(() => bob.Ask(static () => Conduit.IsGuest && Peer.IsReady && Conduit.Connections.Count == 1), within: 40);

        // Both properties count, because the Alert menu also serves other questions, such as
        // Teleport and ConfirmExit. A missing phone menu matches nothing and gives false.
        static bool IsInvited() => PlayerBip.Local!.phoneMenu.OrNull() is
        { currentMenu: PhoneMenuType.Alert, currAlertType: AlertType.InviteReceived };
    }

    /// <summary>
    /// Changes the night before a third player comes and again while he is loading, then compares
    /// his seat with the host's: things, patrons, score, state and players. The connection is a bad
    /// one, so places may differ a little, but counts and states may not.
    /// </summary>
    [Fact]
    public void WhoComesLaterSeesTheNightAsItIs()
    {
        using var table = Table.Of(2, Wire.Bad());
        var host = table[0];
        host.Do(static () => GameManager.instance!.transferPlayerPosition(new Vector3(-25, 0, 0), Yaw.Turn(MathF.PI / 2), true));
        host.Do(static () => GameGlobeData.SetGodModeOn(true)); // Otis won't let the blow pass
        table.Run(2);
        // Asked of the host, yet used in the late seat too: the same number must lead to the same
        // thing in both.
        int glass = host.Ask(static () => Peer.NumberOf("Pint")), bottle = host.Ask(static () => Peer.NumberOf("Beer"));
        host.Do(() => Peer.Thing(glass)!.Get<objectController>()!.ExplodeActivate(null));
        host.Do(() => Peer.Thing(bottle)!.Get<RigidBody>()!.Teleport(new Vector3(0, 0.05f, 2), Quaternion.Identity));
        host.Do(static () => new Blow(Patron(Otis).getBodyByName("head")!, HeadOf(Otis), new Vector3(0, 20, 60), 40).Land());
        host.Do(static () => ScoreManager.instance!.AddHit());
        // Gives the broken glass, the bottle and the struck patron time to settle before anybody
        // comes to see them.
        table.Run(6);

        // She must be the one player the newcomer finds on the floor further down.
        table[1].Do(static () => PlayerBip.Local!.DealLethalDamage());

        var late = table.Join();
        // Waits for his GameManager and not for Peer.IsReady, so that what happens to Mia next
        // falls into the time when he is still coming in.
        table.RunUntil(() => late.Ask(static () => GameManager.instance.Exists()), within: 30); // on his way, and nobody tells him anything
        host.Do(static () => Patron(Mia).WakeUp()); // where so many are awake, no blow wakes one more
        host.Do(static () => Floor(Mia));
        table.RunUntil(() => late.Ask(static () => Peer.IsReady), within: 30);
        // Keeps him on his feet. If he were knocked down as well, the count of fallen players
        // below could be two.
        late.Do(static () => GameGlobeData.SetGodModeOn(true));
        table.RunUntil(() => late.Ask(static () => GameManager.instance!.getEnemyWithID(Mia) is { isFallDown: true }), within: 1);
        table.Run(3);
        Assert.True(late.Ask(() => Peer.Thing(glass) is null));
        // somebody's foot may just have sent it across the floor: it ends where the host's does
        table.RunUntil(() => host.Ask(() => Peer.Thing(bottle)!.Get<RigidBody>()!.Velocity.Length()) < 0.1f
            && Vector3.Distance(late.Ask(() => Peer.Thing(bottle)!.Position), host.Ask(() => Peer.Thing(bottle)!.Position)) < 0.2f, within: 8);
        Assert.Equal(host.Ask(static () => GameManager.instance!.GameState), late.Ask(static () => GameManager.instance!.GameState));
        Assert.Equal(host.Ask(static () => ScoreManager.GameHits), late.Ask(static () => ScoreManager.GameHits));
        // Compares whole points of life: 57.2 and 57.9 pass as 57, while 57.9 and 58.1 don't.
        Assert.Equal((int)host.Ask(static () => Patron(Otis).life), (int)late.Ask(static () => Patron(Otis).life));
        Assert.InRange(Vector3.Distance(late.Ask(static () => Patron(Otis).GetRootPosition()), host.Ask(static () => Patron(Otis).GetRootPosition())), 0, 1);
        Assert.InRange(Vector3.Distance(late.Ask(static () => Patron(Mia).GetRootPosition()), host.Ask(static () => Patron(Mia).GetRootPosition())), 0, 0.6f);
        // The number 0 must mean the same patron in every seat, the newcomer's included; equal
        // life and place alone wouldn't show that.
        Assert.All(table.Seats, static seat => Assert.Equal("Otis", seat.Ask(static () => Patron(Otis).Object.Root.Name)));
        Assert.Equal(3, late.Ask(static () => GameManager.instance!.players.Count));
        // Each fallen player gives true if his root is lower than 1. Exactly one true is wanted:
        // [true] passes, while [false], somebody fallen who doesn't lie low, fails, and so does
        // [true, true].
        Assert.Single(late.Ask(static () => GameManager.instance!.players.Where(static p => p.isFallDown).Select(static p => p.GetRootPosition().Y < 1)
            .ToArray()), true);
        table.ExpectNoComplaints();

        table.Leave(1);
        table.Run(1);
        // Counts those who still exist, so an entry that stays in the list without its player does
        // no harm.
        Assert.Equal(2, host.Ask(static () => GameManager.instance!.players.Count(static p => p.Exists())));
        Assert.Equal(2, late.Ask(static () => GameManager.instance!.players.Count(static p => p.Exists())));
    }

    /// <summary>
    /// Cards about coming and going must appear for a real arrival and a real leaving, but at no
    /// moment of a move to another scene that all make together.
    /// </summary>
    [Fact]
    public void OneReadsWhoComesAndGoesButNotWhoGoesOnWithEverybody()
    {
        using var table = Table.Of(2, Wire.Bad());
        table.RunUntil(() => table[0].Ask(static () => Read().Contains("is here")), within: 5);
        // The cards of the beginning must be gone first, or the check that nothing is shown on the
        // way would fail on them.
        table.RunUntil(() => table.All(static () => Read() == ""), within: 10);
        table[0].Do(static () => SceneLoader.LoadScene(GameScene.SaloonBar, 0));
        // Stands for not yet arrived: no time is later than this plus 3, so the wait can't end
        // before a real time has replaced it.
        double arrived = double.MaxValue;
        table.RunUntil(() =>
        {
            // Stands inside the condition, so it is checked at each look, on the way and for a
            // while after. One wrong card fails the test at once.
            Assert.All(table.Seats, static seat => Assert.Equal("", seat.Ask(Read)));
            // Sets the time only once. If all are there at 12, arrived becomes 12, is no longer
            // greater than Now, and the wait ends when Now has passed 15.
            if (arrived > table.Wire.Now && table.All(static () => Peer.IsReady && GameGlobeData.currentScene == GameScene.SaloonBar))
                arrived = table.Wire.Now;
            return table.Wire.Now > arrived + 3;
        }, within: 60);
        table.Leave(1);
        table.RunUntil(() => table[0].Ask(static () => Read().Contains("has left")), within: 3);

        // A missing Comings, card or text all read as "", so nothing shown is one single value to
        // compare with.
        static string Read() => Scenes.Find<Comings>()?.Card?.Text ?? "";
    }

    [Fact]
    public void TheHostsRulesHoldForWhoeverComesLaterAndOnlyThere()
    {
        using var table = Table.Of(1);
        // Set before the guest exists, so he can't have seen the change happen and must be told of
        // it when he comes in.
        table[0].Do(static () => GameGlobeData.SetWeaponsModeOn(true));
        var guest = table.Join();
        table.RunUntil(() => guest.Ask(static () => Peer.IsReady && GameGlobeData.GetWeaponsModeOn()), within: 60);
        guest.Do(static () => SceneLoader.Instance.DisconnectAndReturnToMenu());
        table.RunUntil(() => guest.Ask(static () => !Conduit.IsRunning && Peer.IsReady), within: 60);
        // The rule was the host's. At home, without a connection, it must not be left over.
        Assert.False(guest.Ask(GameGlobeData.GetWeaponsModeOn));
    }

    /// <summary>Who lost five nights looks for something gentler, and would lie there alone otherwise.</summary>
    [Fact]
    public void AHostWhomNothingHurtsSparesHisFriendsToo()
    {
        using var table = Table.Of(2);
        table.Run(1);
        table[0].Do(static () => PlayerBip.Local!.phoneMenu!.SelectMode(ModeType.God, true));
        // The guest has switched nothing on himself; his own seat must learn of it before the blow
        // below.
        table.RunUntil(() => table[1].Ask(static () => !GameGlobeData.PlayerCanBeDamaged()), within: 2);
        table[1].Do(static () => PlayerBip.Local!.DealLethalDamage());
        Assert.False(table[1].Ask(static () => PlayerBip.Local!.isFallDown));
        table[0].Do(static () => PlayerBip.Local!.phoneMenu!.SelectMode(ModeType.God, false));
        // Switching it off has to reach him as well, or he would stay unhurt for the rest of the
        // night.
        table.RunUntil(() => table[1].Ask(GameGlobeData.PlayerCanBeDamaged), within: 2);
    }

    /// <summary>Nothing happens there, and he would try every door of the street; also when he has been in a bar with him before.</summary>
    [Fact]
    public void AGuestInADoorReadsThatHisHostGoesFirstAndHeReadsWhoWaits()
    {
        using var table = InTheStreet();
        table[1].Do(static () => GameManager.instance!.transferPlayerPosition(OpenDoor.Object.Position with { Y = 0 }, Quaternion.Identity, false));
        table.RunUntil(() => table[1].Ask(static () => Scenes.Find<Lessons>()?.Card is { } card && card.Text.Contains("Your host")), within: 30);
        // Reading the card isn't enough: he must not have gone through the door without his host
        // either.
        Assert.Equal(GameScene.MainMenu, table[1].Ask(static () => GameGlobeData.currentScene));
        table.RunUntil(() => table[0].Ask(static () => Scenes.Find<Comings>()?.Card?.Text.Contains("waiting for you") == true), within: 10);
    }

    /// <summary>They have come from a bar together.</summary>
    private static Table InTheStreet()
    {
        // Not disposed of here, since it is handed on: the caller holds it with using. When this
        // returns, both seats are ready in the street.
        var table = Table.Of(2);
        table.Run(2);
        Lead(table, GameScene.MainMenu);
        return table;
    }

    /// <summary>
    /// Searched anew at each use, in the seat that asks. First throws if no unlocked door leads to
    /// ModernBar, so a changed street fails here and not in a wrong place.
    /// </summary>
    private static BarLoader OpenDoor => Scenes.FindAll<BarLoader>().First(static door => door is { isLocked: false, destination: GameScene.ModernBar });

    /// <summary>A friend who was there first fills the door: the host walks up to his back, and all go in.</summary>
    [Fact]
    public void AGuestWhoWaitsInADoorIsInNobodysWay()
    {
        using var table = InTheStreet();
        table.Run(2);
        // Below zero is inside the door: he stands half a unit beyond the threshold.
        table[1].Do(static () => Stand(behind: -0.5f));
        table.Run(2);
        // The guest in the door must not have set off the journey by himself, or the host's walk
        // below would prove nothing.
        Assert.Equal(GameScene.MainMenu, table[0].Ask(static () => GameGlobeData.currentScene));
        // He is set down in front of the door with his face to it, so that walking straight on
        // leads him into it, and into whoever stands there.
        table[0].Do(static () => Stand(behind: 4));
        table.Run(0.5);
        table[0].Do(static () => Input.Press(Key.W));
        table.RunUntil(() => table.All(static () => Peer.IsReady && GameGlobeData.currentScene == GameScene.ModernBar), within: 30);

        // Takes the point of the door nearest to the fight area as threshold, and outwards as the
        // level direction from the door's centre to it. For a box from (10, 0, -1) to (11, 2, 1)
        // and an area at the origin that is (10, 0, 0) and (-1, 0, 0): 4 gives (6, 0, 0), and -0.5
        // gives (10.5, 0, 0), inside. The threshold must not lie straight above or below the
        // centre, for then there is no direction.
        static void Stand(float behind)
        {
            var door = OpenDoor.Get<Collider>()!.Bounds;
            var threshold = Vector3.Clamp(GameManager.instance!.boundFightArea?.Position ?? default, door.Min, door.Max) with { Y = 0 };
            var outwards = Vector3.Normalize((threshold - door.Center) with { Y = 0 });
            GameManager.instance.transferPlayerPosition(threshold + outwards * behind, Yaw.Turn(Yaw.Of(-outwards)), false);
        }
    }

    /// <summary>It would end the fight for all of them.</summary>
    [Fact]
    public void AHostInTheDoorIsAskedBeforeHeTakesHisFriendsAlong()
    {
        using var table = Table.Of(2, Wire.Bad());
        table.Run(2);
        table[0].Do(static () => GameManager.instance!.transferPlayerPosition(Scenes.Find("exit")!.Position with { Y = 0 }, Quaternion.Identity, false));
        table.RunUntil(() => table[0].Ask(static () => PlayerBip.Local!.phoneMenu.OrNull() is
        { currentMenu: PhoneMenuType.Alert, currAlertType: AlertType.Teleport }), within: 3);
        // Nobody answers for a while: an unanswered question must not count as a Yes.
        table.Run(3);
        Assert.All(table.Seats, static seat => Assert.Equal(GameScene.ModernBar, seat.Ask(static () => GameGlobeData.currentScene)));
        table[0].Do(static () => PlayerBip.Local!.phoneMenu!.ButtonYes());
        table.RunUntil(() => table.All(static () => Peer.IsReady && GameGlobeData.currentScene == GameScene.MainMenu), within: 60);
    }

    /// <summary>A No holds for as long as he stays there, whatever his arms do: else nobody gets back to his friends.</summary>
    [Fact]
    public void AGuestInTheDoorIsAskedOnceEachTimeHeComesToIt()
    {
        using var table = Table.Of(2);
        var guest = table[1];
        table.Run(2);
        // Twice, because a No must hold while he stays but not for good: after he has gone away
        // and come back he has to be asked again.
        for (int time = 0; time < 2; time++)
        {
            guest.Do(static () => Stand(fromTheDoor: 0));
            table.RunUntil(() => guest.Ask(IsAsked), within: 3);
            guest.Do(static () => PlayerBip.Local!.phoneMenu!.ButtonNo());
            // Looks round in eight steps from 0 to 7. In radians that is more than a full circle,
            // about 6.28, so he faces the door and turns his back to it.
            for (int turn = 0; turn < 8; turn++)
            {
                guest.Do(() => Peer.LookAt(CameraRigs.cameraTransform!.Position + Vector3.Transform(Vector3.UnitZ, Yaw.Turn(turn))));
                table.Run(0.5);
                Assert.False(guest.Ask(static () => PlayerBip.Local!.isPhoneVisible), $"asked again when he had turned {turn} times");
            }
            guest.Do(static () => Stand(fromTheDoor: 6));
            table.Run(1);
        }

        static bool IsAsked() => PlayerBip.Local!.phoneMenu.OrNull() is { currentMenu: PhoneMenuType.Alert, currAlertType: AlertType.ConfirmExit };
    }

    /// <summary>Neither him who helps, nor him who stands again.</summary>
    [Fact]
    public void WhoeverHelpsAFriendUpInTheDoorIsAskedNothing()
    {
        using var table = Table.Of(2);
        var (host, guest) = (table[0], table[1]);
        table.Run(2);
        host.Do(static () => Stand(fromTheDoor: 2.5f));
        table.Run(0.5);
        host.Do(static () => PlayerBip.Local!.DealLethalDamage());
        table.Run(3);
        guest.Do(static () => Stand(fromTheDoor: 0));
        table.Run(0.5);
        guest.Do(static () => MyHand.StartGrab(Friend.getBodyByName("torso")!.Get<GrabbableEntity>()!));
        // The fallen host's own seat must know that he is being dragged before the phones are
        // watched; otherwise the loop could pass with no help given.
        table.RunUntil(() => host.Ask(static () => PlayerBip.Local!.isDragging), within: 1);
        // Twelve steps of 0.5 watch both phones for 6 in all, through the helping and the standing
        // up.
        for (int i = 0; i < 12; i++)
        {
            table.Run(0.5);
            Assert.All(table.Seats, static seat => Assert.False(seat.Ask(static () => PlayerBip.Local!.isPhoneVisible)));
        }
        // Without this the loop might only have watched somebody lying there, and nothing would be
        // said about him who stands again.
        Assert.False(host.Ask(static () => PlayerBip.Local!.isFallDown));
    }

    /// <summary>
    /// Sets the seat's player on the edge of the exit nearest to the origin, or that far from it
    /// towards the origin. For a box from (-1, 0, 8) to (1, 3, 9) the edge is (0, 0, 8): 2.5 gives
    /// (0, 0, 5.5), and 6 gives (0, 0, 2). The exit must not reach over the origin, or the edge has
    /// no direction. The test with the waiting guest has a Stand of its own, which hides this one.
    /// </summary>
    private static void Stand(float fromTheDoor)
    {
        var exit = Scenes.Find("exit")!.Get<Collider>()!.Bounds;
        var edge = Vector3.Clamp(default, exit.Min, exit.Max) with { Y = 0 };
        GameManager.instance!.transferPlayerPosition(edge - Vector3.Normalize(edge) * fromTheDoor, Quaternion.Identity, false);
    }

    /// <summary>Nobody is struck behind a question that he hasn't asked for.</summary>
    [Fact]
    public void WhoeverIsFoughtInTheDoorIsAskedWhenThatIsOver()
    {
        using var table = Table.Of(2);
        var host = table[0];
        table.Run(2);
        host.Do(static () => Stand(fromTheDoor: 0));
        table.RunUntil(() => host.Ask(static () => PlayerBip.Local!.isPhoneVisible), within: 3);
        host.Do(static () => Sparring.Face(Patron(Otis), 3).SetTargetPlayer(PlayerBip.Local!, true));
        // The question was there before the fight, and must be taken away when somebody goes for
        // him.
        table.RunUntil(() => !host.Ask(static () => PlayerBip.Local!.isPhoneVisible), within: 1);
        // Going away and coming back makes a new arrival, this time with a fight going on: now the
        // question must not come up at all.
        host.Do(static () => Stand(fromTheDoor: 6));
        table.Run(0.5);
        host.Do(static () => Stand(fromTheDoor: 0));
        host.Do(static () => Sparring.Face(Patron(Otis), 3).SetTargetPlayer(PlayerBip.Local!, true));
        table.Run(2);
        Assert.False(host.Ask(static () => PlayerBip.Local!.isPhoneVisible));
        host.Do(static () => Sparring.Beat(Patron(Otis)));
        // He hasn't moved since: the end of the fight alone must bring the question.
        table.RunUntil(() => host.Ask(static () => PlayerBip.Local!.isPhoneVisible), within: 10);
    }

    /// <summary>From the street, where they came after another night.</summary>
    [Fact]
    public void TheTaxiTakesFriendsToANightThatBegins()
    {
        using var table = Table.Of(2, Wire.Bad());
        table.Run(1);
        Lead(table, GameScene.MainMenu);
        Lead(table, GameScene.ModernBar);
        table.Run(1);
        // Only the host begins. That both seats are then fighting shows that after two journeys
        // they still share one night.
        table[0].Do(static () => GameManager.instance!.StartCombat());
        table.RunUntil(() => table.All(static () => GameManager.instance!.GameState == GameState.Fighting), within: 1);
    }

    [Fact]
    public void EverybodyFollowsTheHostAndGoesHomeWithoutHim()
    {
        using var table = Table.Of(3, Wire.Bad());
        table.Run(1);
        table[0].Do(static () => GameManager.instance!.CallVictory());
        table.RunUntil(() => table.All(static () => GameManager.instance!.GameState == GameState.GameEnd), within: 0.5);

        Lead(table, GameScene.MainMenu, within: 8); // nobody to wait for
        Lead(table, GameScene.DebugItems, within: 30);
        table.RunUntil(() => table.All(static () => GameManager.instance!.players.Count == 3), within: 3);
        table.ExpectNoComplaints();

        // Read before the host goes, one name for each seat in order, so that known[1] belongs to
        // table[1]. The seats keep their numbers when seat 0 is empty.
        string[] known = [.. table.Seats.Select(static seat => seat.Ask(static () => PlayerBip.Local!.Object.Root.Name))];
        table.Leave(0);
        foreach (int guest in (int[])[1, 2])
        {
            // The scene's name alone isn't enough: isNetwork must be off as well, so that he is at
            // home and no longer a guest.
            table.RunUntil(() => table[guest].Ask(static () => Peer.IsReady && Scenes.Active.Name == "SP_MainMenu" && !GameGlobeData.isNetwork), within: 30);
            Assert.Equal(known[guest], table[guest].Ask(static () => PlayerBip.Local!.Object.Root.Name)); // he has never chosen another body
        }
    }

    /// <summary>A changed program could send that message at any time.</summary>
    [Fact]
    public void OnlyAfterTheNightCanAGuestAskForAnotherGo()
    {
        using var table = Table.Of(2, Wire.Bad());
        var (host, guest) = (table[0], table[1]);
        host.Do(static () => DiscoveryManager.DiscoveryFound(DiscoveryID.Batz));
        table.Run(2);
        Assert.True(guest.Ask(static () => DiscoveryManager.DiscoveredAchievements.Any(static found => found.ID == DiscoveryID.Batz)));
        // Stands for this night: a restart is recognised by a GameManager with another hash code.
        // Being a plain number, it can be compared outside the seat.
        int night = host.Ask(static () => GameManager.instance!.GetHashCode());
        guest.Do(static () => GameManager.instance!.sendRestartEvent(true));
        // Time for the guest's message to arrive and be obeyed, were it obeyed; only then does the
        // unchanged night mean anything.
        table.Run(3);
        Assert.Equal(night, host.Ask(static () => GameManager.instance!.GetHashCode()));

        host.Do(static () => GameManager.instance!.CallVictory());
        // The guest's key is pressed only when his board has told him the ways on, so that the
        // press is an answer to it.
        table.RunUntil(() => guest.Ask(static () => ScoreManager.instance!.Scoreboard[0].HasToldWaysOn), within: 10);
        guest.Do(static () => Peer.Tap(Key.Tab));
        table.Run(5);
        Assert.Equal(night, host.Ask(static () => GameManager.instance!.GetHashCode())); // he still reads his board
        // Between two nights there is no manager, which reads as 0 and must not pass for a new
        // one. The host does nothing here, so the guest's wish must be enough in the end.
        table.RunUntil(() => host.Ask(static () => GameManager.instance.OrNull()?.GetHashCode() ?? 0) is var now && now != 0 && now != night, within: 30);
        table.RunUntil(() => table.All(static () => Peer.IsReady), within: 60);
        table.ExpectNoComplaints();
    }

    [Fact]
    public void AHostWhomNothingHurtReadsThatItDoesAgainInTheNextPlace()
    {
        using var table = Table.Of(2);
        // Both in one go, so the place is left with the mode still on.
        table[0].Do(static () =>
        {
            GameGlobeData.SetGodModeOn(true);
            GameManager.instance!.RestartBar();
        });
        table.RunUntil(() => table[0].Ask(static () => Scenes.Find<Comings>()?.Card?.Text) == "\"Nothing hurts me\" is off now.", within: 60);
        Assert.False(table[0].Ask(GameGlobeData.GetGodModeOn));
    }

    /// <summary>At home he is again whom he has chosen there.</summary>
    [Fact]
    public void WhoeverComesBackToTheSameFriendIsWhoHeWasThere()
    {
        using var table = Table.Of(2);
        var guest = table[1];
        // Fixes whom he has chosen at home, whose name is Todd further down, so that the test
        // doesn't depend on an earlier choice.
        guest.Do(static () => GameGlobeData.currentSelectedCharacter = 0);
        Visit();
        guest.Do(static () =>
        {
            PlayerBip.Local!.OpenCellphone(true, true);
            var phone = PlayerBip.Local.phoneMenu!;
            // Single throws if nobody or more than one is called Paloma, so the test can't go on
            // with the wrong body.
            phone.SelectCharacter(phone.playerAvatars.Single(static one => one.title == "Paloma"));
        });
        table.RunUntil(() => guest.Ask(Name) == "Paloma", within: 8);
        guest.Do(static () => SceneLoader.Instance.DisconnectAndReturnToMenu());
        table.RunUntil(() => guest.Ask(static () => Peer.IsReady && !GameGlobeData.isNetwork), within: 30);
        Assert.Equal("Todd", guest.Ask(Name));
        Visit();
        // He has chosen nobody on this second visit, so the name can only come from the first.
        Assert.Equal("Paloma", guest.Ask(Name));

        void Visit()
        {
            guest.Do(static () => MultiplayerManager.instance!.connectHost($"{GameGlobeData.RoomInvitePrefix}_table"));
            // On the first visit he already sits at a table. Without waiting for that connection
            // to end, the next wait could be satisfied by the old one.
            table.RunUntil(() => guest.Ask(static () => Conduit.Connections.Count == 0), within: 5);
            table.RunUntil(() => guest.Ask(static () => Conduit.Connections.Count == 1 && Peer.IsReady && PlayerBip.Local.Exists()), within: 30);
            table.Run(1);
        }

        // Between two scenes he has no player; that reads as "" and lets a wait go on instead of
        // throwing.
        static string Name() => PlayerBip.Local.OrNull()?.Object.Root.Name ?? "";
    }

    /// <summary>He has just left another one, and still sees a loading screen.</summary>
    [Fact]
    public void AHostWhoClosesWhileSomebodyComesInDoesntLeaveHimInTheDark()
    {
        using var table = Table.Of(2, Wire.Bad());
        table.Run(1);
        var guest = table[1];
        guest.Do(static () => MultiplayerManager.instance!.connectHost($"{GameGlobeData.RoomInvitePrefix}_table"));
        table.RunUntil(() => guest.Ask(static () => Conduit.Connections.Count == 0), within: 5);
        // Doesn't wait for Peer.IsReady, on purpose: the host has to go while the guest is
        // connected but may still be loading.
        table.RunUntil(() => guest.Ask(static () => Conduit.Connections.Count == 1), within: 10);
        table.Leave(0);
        table.RunUntil(() => guest.Ask(static () => Peer.IsReady && Scenes.Active.Name == "SP_MainMenu" && !GameGlobeData.isNetwork), within: 60);
    }

    /// <summary>A friend who has beaten other bars finds the same doors closed, and open when the host has broken a sign.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void TheStreetIsAsItsHostHasLeftIt(bool hasHostBeatenIt)
    {
        using var table = Table.Of(2, Wire.Bad());
        table[0].Do(() => GameGlobeData.setBarIsFinished(GameScene.SaloonBar, hasHostBeatenIt));
        // The opposite of the host's value, so the result tells whose counts: with true both seats
        // must see the sign, though the guest hasn't beaten the bar, and with false neither,
        // though he has.
        table[1].Do(() => GameGlobeData.setBarIsFinished(GameScene.SaloonBar, !hasHostBeatenIt));
        Lead(table, GameScene.MainMenu);
        Assert.Equal(hasHostBeatenIt ? ["SaloonBar", "SaloonBar"] : ["", ""], table.Seats.Select(static seat => seat.Ask(Closed)));
        // Where the bar is open there is no sign and nothing is broken; the check below then says
        // that the street stays as it was.
        table[0].Do(static () => Scenes.Find<CloseSignLogic>()?.Get<StaticDestructibleObject>()!.Explode());
        table.Run(1);
        Assert.All(table.Seats, static seat => Assert.Equal("", seat.Ask(Closed)));

        // No sign gives "", one gives its destination, and two would give both names with a comma,
        // so a sign too many fails the comparison as well.
        static string Closed() => string.Join(", ", Scenes.FindAll<CloseSignLogic>().Select(static sign => sign.destination));
    }
}
