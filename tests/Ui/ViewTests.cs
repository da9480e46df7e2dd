namespace LastOrders.Tests;

/// <summary>What hangs before the player's eyes: he shall see it, and it shall cover nobody's face.</summary>
public sealed class ViewTests
{
    [Theory]
    [InlineData(GameScene.ModernBar, -4, 3, 60)]        // among the patrons at the bar
    [InlineData(GameScene.ModernBar, 12, -9, 180)]      // nose to the wall behind the pool table
    [InlineData(GameScene.ModernBar, -9, -9, 90)]       // between two booths
    [InlineData(GameScene.ModernBar, -20, 3, -90)]      // out on the pavement, his back to the bar
    [InlineData(GameScene.ModernBar, -20, 0, 0)]
    [InlineData(GameScene.ModernBar, 6.5f, 2, 110)]     // the pool table before him
    [InlineData(GameScene.SaloonBar, 20.5f, 5.6f, 200)] // at the piano
    [InlineData(GameScene.RooftopBar, -17, -33, 250)]   // beside the scaffold
    [InlineData(GameScene.PoliceStation, -16, -16, 240)]
    [InlineData(GameScene.WallMart, 14, -13, 140)]
    [InlineData(GameScene.Airport, -18, 4, 45)]
    public void TheBoardComesDownWhereOneCanReadIt(GameScene place, float x, float z, float degrees)
    {
        using var night = Night.In(place);
        night.Manager.transferPlayerPosition(new(x, CameraRigs.trackingBase!.Position.Y, z), Yaw.Turn(float.DegreesToRadians(degrees)), true);
        night.Manager.StartCombat();
        night.Run(0.5);
        night.Manager.CallVictory();
        night.Run(3);

        var (eye, board) = (Camera.Main!, ScoreManager.instance!.ScoreMenu!);
        foreach (var corner in (Vector3[])[new(-3, 1.8f, 0), new(3, 1.8f, 0), new(-3, -1.8f, 0), new(3, -1.8f, 0), default])
        {
            var (spot, from) = (board.ToWorld(corner), eye.Object.Position);
            Assert.True(eye.ToPicture(spot) is { X: > 0 and < 1, Y: > 0 and < 1, Z: > 0 }, $"{corner} is seen at {eye.ToPicture(spot)}");
            bool isHidden = Physics.Ray(from, spot - from, Vector3.Distance(from, spot) - 0.05f, out var wall, Layers.Mask(Layers.Scene));
            Assert.False(isHidden, isHidden ? $"{wall.Object.Name} hides {corner}" : "");
        }
        var (left, right) = (eye.ToPicture(board.ToWorld(new(-3, 0, 0))), eye.ToPicture(board.ToWorld(new(3, 0, 0))));
        Assert.InRange(right.X - left.X, 0.25f, 0.7f);
    }

    /// <summary>No corner of a cabinet on the wall may come through.</summary>
    [Fact]
    public void NothingThatJutsOutCoversACornerOfTheBoard()
    {
        using var night = Night.In(GameScene.ModernBar);
        var (cabinet, scores) = (new Vector3(-13.85f, 5.67f, 7.1f), ScoreManager.instance!);
        Scenes.Add(new SceneObject("cabinet", new BoxCollider { Size = new(2.3f, 1.4f, 2.1f) }) { LocalPosition = cabinet, Layer = Layers.Scene });
        night.Run(1);
        for (int round = -2; round <= 2; round++)
            for (int aside = -3; aside <= 3; aside++)
            {
                var way = Vector3.Transform(Vector3.UnitX, Yaw.Turn(round * 0.4f));
                var floor = (cabinet + way * 4) with { Y = CameraRigs.trackingBase!.Position.Y };
                night.Manager.transferPlayerPosition(floor, Yaw.Turn(Yaw.Of(-way) + aside * 0.3f), true);
                night.Run(0.04);
                new BoardPlace(scores).HangInSight();
                var eye = Camera.Main!.Object.Position;
                for (float x = -3.8f; x < 4; x += 0.38f)
                    for (float y = -2; y < 2.1f; y += 0.4f)
                    {
                        var spot = scores.ScoreMenu!.ToWorld(new(x, y, 0)) - eye;
                        bool isHidden = Physics.Ray(eye, spot, spot.Length() - 0.03f, out _, Layers.Mask(Layers.Scene, Layers.PropsLayer));
                        Assert.False(isHidden, $"{round} {aside}: {x} {y}");
                    }
            }
    }

    [Fact]
    public void LinesEndBetweenPhrases()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(1);
        string[] phrases =
            ["Atlas knocked you out. Hit one at a time, and keep your guard up.", "Your host decides where to go next.", "Tab: ask for another go"];
        var note = new GlassNote(Scenes.Find<Glass>()!, 0.065f, 2.6f, Vector4.One);
        note.Say(phrases[1..]);
        Assert.DoesNotContain("<br>", note.Text);
        float line = note.Size.Y;
        note.Say(phrases);
        Assert.EndsWith("<br>" + phrases[2], note.Text);
        Assert.InRange(note.Size.Y, line * 1.3f, line * 2);
    }

    [Fact]
    public void WhoeverLooksAtTheBeatenSeesTheBoardToo()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Manager.transferPlayerPosition(new(0, 0, -2), Yaw.Turn(1), true);
        night.Manager.StartCombat();
        night.Run(0.5);
        var eye = Camera.Main!;
        night.LookAt(eye.Object.Position + eye.Object.Forward * 4 - Vector3.UnitY * 4);
        night.Manager.CallVictory();
        night.Run(2);
        Assert.True(eye.ToPicture(ScoreManager.instance!.ScoreMenu!.Position) is { X: > 0.3f and < 0.7f, Y: > 0.25f and < 0.75f, Z: > 0 });
    }

    /// <summary>The last blow carries him on, and he would have its back.</summary>
    [Fact]
    public void WhoeverRunsOnPastHisBoardFindsItBeforeHimAgain()
    {
        using var night = Night.In(GameScene.ModernBar);
        float floor = CameraRigs.trackingBase!.Position.Y;
        night.Manager.transferPlayerPosition(new(-4, floor, 3), Yaw.Turn(1), true);
        night.Manager.StartCombat();
        night.Run(0.5);
        night.Manager.CallVictory();
        var (eye, board) = (Camera.Main!.Object, ScoreManager.instance!.ScoreMenu!);
        night.Manager.transferPlayerPosition((board.Position + eye.Forward * 0.5f) with { Y = floor }, Yaw.Turn(1), true);
        night.Run(0.1);
        Assert.True(board.ToLocal(eye.Position).Z > 0);
        night.Run(2);
        Assert.True(board.ToLocal(eye.Position).Z < 0);
        Assert.True(Camera.Main!.ToPicture(board.Position) is { X: > 0.3f and < 0.7f, Y: > 0.25f and < 0.75f, Z: > 0 });
    }

    [Theory]
    [InlineData(-3.4f, 7.4f)]   // among the patrons at the bar
    [InlineData(-6.5f, 7.4f)]
    [InlineData(14, -3.5f)]     // in the corner behind the pool table
    [InlineData(-6, -5)]        // beside a booth
    public void WhoeverIsKnockedOutSeesHimselfLie(float x, float z)
    {
        using var night = Night.In(GameScene.ModernBar);
        night.RunUntil(() => night.Manager.playerBip.Exists(), within: 10);
        night.Manager.transferPlayerPosition(new(x, 0, z), Yaw.Turn(1), true);
        night.Run(1);
        night.Manager.StartCombat();
        var player = night.Manager.playerBip!;
        player.FallDown();
        night.Run(4.5);
        var (eye, body) = (Camera.Main!, player.getBodyByName("torso")!.Object.Position);
        Assert.True(eye.ToPicture(body) is { X: > 0.2f and < 0.8f, Y: > 0.1f and < 0.9f, Z: > 2 }, $"{eye.ToPicture(body)}");
        bool isHidden = Physics.Line(eye.Object.Position, body, out var hit, Layers.Mask(Layers.Scene, Layers.EnemyRole, Layers.Character));
        Assert.False(isHidden, isHidden ? $"behind {hit.Object.Root.Name}" : "");
        Assert.Equal((1, 1), (player.skin!.Shapes[5], player.skin.Shapes[6])); // eyelids

        night.RunUntil(() => night.State == GameState.GameEnd, within: 25);
        night.Run(2.6);
        var board = eye.ToPicture(ScoreManager.instance!.ScoreMenu!.Position);
        Assert.True(board is { X: > 0.3f and < 0.7f, Z: > 1 }, $"the board hangs at {board}");
    }

    [Fact]
    public void TheBoardNamesTheWinnerAndWhatWouldHaveHelpedAndStaysInSight()
    {
        using var night = Night.In(GameScene.ModernBar);
        Preferences.Set("ZUP_Lesson_ID_LESSON_GUARD", 1);
        night.Run(2);
        var head = night.Manager.playerBip!.getBodyByName("head")!;
        new Blow(head, head.Object.Position, default, 0) { By = Sparring.Face(night.Manager.getEnemyWithID(0)!, 3) }.Land();
        night.RunUntil(static () => ScoreManager.instance is { scoreMenuShown: true }, within: 15);
        night.Run(3);
        var board = ScoreManager.instance!.Scoreboard[0];
        Assert.StartsWith("Otis knocked you out. Better than fists", board.VictoryText!.Text);
        var before = Camera.Main!.Object.Position;
        Input.Press(Key.W);
        night.Run(1);
        Input.Release(Key.W);
        Assert.InRange(Vector3.Distance(before, Camera.Main!.Object.Position), 0, 0.2f);
    }

    [Fact]
    public void WhoeverHasWonSeesHisFistsBelowTheBoard()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(2);
        night.Manager.CallVictory();
        night.Run(5);
        var score = ScoreManager.instance!;
        Assert.True(score.IsRead);
        var (eye, board) = (Camera.Main!, score.Scoreboard[0]);
        float edge = eye.ToPicture(board.Object.ToWorld(new(0, -board.size.Y / 2, 0))).Y;
        foreach (string hand in (string[])["rIndex1", "lIndex1"])
            Assert.InRange(eye.ToPicture(PlayerBip.Local!.animator!.Bone(hand).Position).Y, edge, 1);
    }

    [Theory]
    [InlineData(GameState.Starting, 2)]
    [InlineData(GameState.Fighting, 1)]
    public void AFewAtATimeSpeakInTheViewAndOverNobodysFace(GameState state, int most)
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Manager.transferPlayerPosition(new(-4, 0, 2), Yaw.Turn(1), true);
        night.Run(1);
        foreach (var patron in night.Manager.currentAliveEnemies)
            patron.emotionSystem!.startDialog(patron.emotionSystem.expression.Lines(DialogType.Casual)[0], 0, true);
        if (night.State != state) night.Manager.changeGameState(state);
        night.Run(0.5);

        var glass = Scenes.Find<Glass>()!;
        var strips = Camera.Main!.Object.Child("glass")!.Children.Where(static c => c.Name == "speech" && c.IsActive).ToArray();
        Assert.Equal(most, strips.Length);
        foreach (var strip in strips)
        {
            var half = strip.Get<PictureView>()!.size / 2;
            var at = new Vector2(strip.LocalPosition.X, strip.LocalPosition.Y);
            Assert.True(Math.Abs(at.X) + half.X <= glass.Edge && Math.Abs(at.Y) + half.Y <= 1, $"{at} {half} is cut off");
            foreach (var person in Bipedal.Known)
                if (glass.Find(person.getBodyByName("head")!.Object.Position) is { } face)
                    Assert.False(Math.Abs(face.X - at.X) < half.X && Math.Abs(face.Y - at.Y) < half.Y, $"{person.Object.Root.Name}'s face is covered");
        }
    }

    [Theory]
    [InlineData(0, "Mia: ")]
    [InlineData(2.2f, "")]
    [InlineData(3f, "")]
    public void WhoeverSpeaksFromBehindSomebodyIsNamed(float aside, string name)
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(2);
        var mia = Patron("Mia");
        var area = night.Manager.boundFightArea!;
        night.Manager.transferPlayerPosition(area.Position with { Y = GameGlobeData.planeLevel }, area.Rotation, true);
        foreach (var other in night.Manager.currentAliveEnemies.ToArray())
            if (other != mia && other != Patron("Otis")) CharacterSpawnManager.instance!.SendHome(other.Object.Root.Name);
        night.Run(0.5);
        Sparring.Face(Patron("Otis"), 3, fights: false);
        var eye = CameraRigs.cameraTransform!;
        Sparring.Stand(mia, (eye.Position + eye.Forward * 5.5f + eye.Right * aside) with { Y = GameGlobeData.planeLevel });
        night.Run(0.5);
        night.RunUntil(() => !Spoken().Any(), within: 12);
        var line = mia.emotionSystem!.expression.Lines(DialogType.Casual)[0];
        mia.emotionSystem.startDialog(line, 0, true);
        night.Run(0.5);
        Assert.Contains(name + mia.emotionSystem.expression.lip!.Line!.Text, Spoken());

        static IEnumerable<string> Spoken() => Camera.Main!.Object.Child("glass")!.Children
            .Where(static c => c.Name == "speech" && c.IsActive).Select(static strip => strip.Child("text")!.Get<TextView>()!.Text);

        EnemyBip Patron(string name) => night.Manager.currentAliveEnemies.First(patron => patron.Object.Root.Name == name);
    }

    [Fact]
    public void WordsNeverStandOnWords()
    {
        using var night = Night.In(GameScene.AlleyBar);
        Scenes.KeepAcrossScenes(new SceneObject("newcomer", new Rehearsal()));
        int together = 0;
        for (int quarter = 0; quarter < 160; quarter++)
        {
            night.Run(0.25);
            var notes = Camera.Main!.Object.Child("glass")!.Children.Where(static c => c.IsActive && c.Name != "threat"
                && c.Get<PictureView>() is { size.X: > 0 }).ToArray();
            for (int i = 0; i < notes.Length; i++)
                for (int other = 0; other < i; other++)
                {
                    together++;
                    var room = (notes[i].Get<PictureView>()!.size + notes[other].Get<PictureView>()!.size) / 2;
                    var apart = Vector3.Abs(notes[i].LocalPosition - notes[other].LocalPosition);
                    Assert.False(apart.X < room.X * 0.95f && apart.Y < room.Y * 0.95f,
                        $"{notes[i].Name} and {notes[other].Name} at {notes[i].LocalPosition}, {room}");
                }
        }
        Assert.True(together > 0, "nothing was ever written beside anything");
    }

    [Fact]
    public void WhoeverHangsACardLaterMakesWay()
    {
        using var world = new World(1);
        var glass = Scenes.Add(new SceneObject("", new Glass())).Get<Glass>()!;
        var cards = Enumerable.Range(0, 5).Select(number => new GlassNote(glass, 0.1f, 2, Vector4.One) { Text = $"number {number}" }).ToArray();
        var (high, low, tall) = (new Vector2(0, 0.4f), new Vector2(0, -0.4f), cards[0].Size.Y);
        cards[0].Panel.SetActive(false);
        cards[0].HangAt(high); // nobody sees it
        cards[1].HangFrom(high, up: 1);
        cards[2].HangFrom(high, up: 1);
        cards[3].HangAt(high, low);
        glass.Take(new(0, 0.9f), new(0.3f)); // the picture is full above them
        cards[4].HangFrom(high, up: 1);
        Assert.Equal((high, low), (cards[1].At, cards[3].At));
        Assert.InRange(cards[2].At.Y, high.Y + tall, high.Y + tall * 1.5f);
        Assert.InRange(cards[4].At.Y, high.Y - tall * 1.5f, high.Y - tall);
    }

    [Theory]
    [InlineData(GameScene.WallMart, -10, 6)]
    [InlineData(GameScene.WallMart, 18, -4)]    // seen from the other end
    [InlineData(GameScene.AlleyBar, 9, 0)]
    [InlineData(GameScene.AlleyBar, 60, 0)]     // it has come along
    public void HeSeesHimselfFromOutside(GameScene place, float x, float z)
    {
        using var night = Night.In(place);
        Input.Press(Key.L);
        night.Run(0.1);
        Input.Release(Key.L);
        night.Manager.transferPlayerPosition(new(x, 0, z), Quaternion.Identity, true);
        night.Run(6); // for three seconds it shows the place

        var lens = CameraRigs.RpgCamera!.Get<Camera>()!;
        var head = night.Manager.playerBip!.getBodyByName("head")!.Object.Position;
        var seen = lens.ToPicture(head);
        Assert.True(seen is { X: > 0.3f and < 0.7f, Y: > 0.2f and < 0.8f, Z: > 1 and < 32 }, $"{seen}");
        Assert.False(Physics.Line(lens.Object.Position, head, out _, Layers.Mask(Layers.Scene)));
    }

    [Theory, InlineData(false), InlineData(true)]
    public void TheViewFromOutsideGoesAlongWithItsPlaceOnlyWhereItShall(bool goesAlong)
    {
        using var night = Night.In(GameScene.RooftopBar);
        night.Tap(Key.L, then: 0.1);
        night.Manager.transferPlayerPosition(new(-45, 0, -18), Quaternion.Identity, true);
        night.Run(1);
        var view = CameraRigs.RpgCamera!.Object;
        var area = Scenes.FindAll<SpectatorCameraSwitcher>().MinBy(area => Vector3.Distance(area.cameraPosition!.Position, view.Position))!;
        area.continuousUpdatePosition = goesAlong;
        var before = view.Position;
        area.cameraPosition!.Position += new Vector3(3, 0, 0);
        night.Run(0.5);
        Assert.Equal(goesAlong ? 3 : 0, view.Position.X - before.X, 0.1f);
    }

    [Theory]
    [InlineData(GameScene.ModernBar)]
    [InlineData(GameScene.SaloonBar)]
    [InlineData(GameScene.RooftopBar)]
    public void InAFightBothAreSeenFromTheSide(GameScene place)
    {
        using var night = Night.In(place);
        night.Tap(Key.L, then: 1);
        var foe = Sparring.Face(night.Manager.getEnemyWithID(0)!, 3);
        night.Manager.Quarrel.MakeEnemyAggressive(foe);
        night.Run(3);

        var lens = CameraRigs.RpgCamera!.Get<Camera>()!;
        Vector3 he = lens.ToPicture(night.Manager.playerBip!.getPlayerHeadPosition()), other = lens.ToPicture(foe.getBodyByName("head")!.Object.Position);
        Assert.True(he is { X: > 0 and < 1, Y: > 0 and < 1, Z: > 1 } && other is { X: > 0 and < 1, Y: > 0 and < 1, Z: > 1 }, $"{he} {other}");
        Assert.True(MathF.Abs(he.X - other.X) > 0.1f, $"{he} {other}");
    }

    [Fact]
    public void WhoSwingsFromBehindIsAnnouncedAtTheEdge()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Manager.transferPlayerPosition(new(0, 0, -2), Yaw.Turn(MathF.PI / 2), true);
        night.Run(1);
        var otis = Sparring.Face(night.Manager.getEnemyWithID(0)!, 3);
        night.Run(1);
        Sparring.Strike(otis, "Haymaker");
        night.Run(0.3);
        Assert.False(IsAnnounced());

        CameraRigs.trackingBase!.Rotation *= Yaw.Turn(MathF.PI);
        night.Run(0.1);
        Assert.True(IsAnnounced());
        night.Run(3);
        Assert.False(IsAnnounced());

    }

    /// <summary>From the swing on there is only half a second left.</summary>
    [Fact]
    public void WhoMeansToStrikeFromBehindIsAnnouncedBeforeHeSwings()
    {
        using var night = Night.In(GameScene.ModernBar, seed: 4);
        GameGlobeData.SetGodModeOn(true);
        night.Run(1);
        night.Manager.StartCombat();
        var otis = night.Manager.getEnemyWithID(0)!;
        night.Manager.Quarrel.MakeEnemyAggressive(otis);
        otis.difficulty = 1000; // he takes the first chance that he has
        float announced = -1;
        night.RunUntil(() =>
        {
            CameraRigs.trackingBase!.Rotation = Yaw.Turn(Yaw.Of(Camera.Main!.Object.Position - otis.GetRootPosition()));
            if (!IsAnnounced()) announced = -1;
            else if (announced < 0) announced = Time.Now;
            return otis.BlowComing > 0;
        }, within: 60);
        Assert.True(announced > 0 && Time.Now > announced + 0.25f, $"since {announced}, at {Time.Now}");
    }

    private static bool IsAnnounced() => Camera.Main!.Object.Child("glass")!.Children.Any(static c => c.Name == "threat" && c.IsActive);

    [Fact]
    public void OneThingAtATimeIsAskedUntilItIsDoneAndTheGuardComesFirst()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(2);
        string first = Asked()!;
        Assert.NotNull(first);

        Sparring.Face(night.Manager.getEnemyWithID(0)!, 6);
        night.Run(2);
        Assert.Contains("Space", Asked());
        night.Hold(0.2, Key.Space);
        night.Run(3);
        Assert.DoesNotContain("Space", Asked() ?? "");

        static string? Asked() => Scenes.Find<Lessons>()!.Card?.Text;
    }

    [Fact]
    public void AMessageStaysUntilItHasBeenRead()
    {
        using var night = Night.In(GameScene.ModernBar);
        var messages = NotificationsManager.instance!;
        night.Run(34); // first he is asked to try something
        int unread = Unread();
        Assert.NotEqual(0, unread);

        Input.Press(Key.Enter);
        night.Run(0.1);
        Input.Release(Key.Enter);
        night.Run(0.1);
        Assert.Equal(unread - 1, Unread());

        int Unread() => messages.notificationList.Count(static message => message.Locked);
    }
}
