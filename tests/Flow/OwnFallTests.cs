using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>One's own knock-out is the best moment of a lost night: he sees himself fly, and then how to go on.</summary>
public sealed class OwnFallTests
{
    private readonly List<Collider> touched = [];

    [Theory]
    [InlineData(GameScene.ModernBar)]
    [InlineData(GameScene.AlleyBar)]
    [InlineData(GameScene.PoliceStation)]
    public void HeSeesHimselfFromTheFreeSide(GameScene place)
    {
        using var night = Night.In(place);
        night.Run(3);
        var (player, area) = (night.Manager.playerBip!, night.Manager.boundFightArea!);
        night.Manager.transferPlayerPosition(area.Position with { Y = GameGlobeData.planeLevel }, area.Rotation, true);
        night.Run(0.5);
        var striker = Sparring.Face(night.Manager.currentAliveEnemies.First(static e => !e.isFemale), 2.2f);
        night.Run(0.3); // until he stands there
        var (head, stood) = (player.getBodyByName("head")!, player.GetRootPosition());
        new Blow(head, head.Object.Position, default, 0) { By = striker }.Land();

        night.Run(0.1);
        Assert.Contains(player.skin, KnockOutView.Veils); // or he would fall through his own eyes
        night.Run(0.3);
        Assert.DoesNotContain(player.skin, KnockOutView.Veils);
        Assert.False(CameraRigs.instance!.colorOverlay!.Enabled);
        Assert.InRange(MathLib.Angle(player.getPlayerHeadPosition() - player.GetRootPosition(), Vector3.UnitY), 25, 120); // he is on his way down
        Assert.All(player.cwRigidBodies, static limb =>
            Assert.True(Camera.Main!.ToPicture(limb.Object.Position) is { Z: > 0, X: > 0 and < 1, Y: > 0 and < 1 }, limb.Object.Name));
        Vector3 From(Vector3 place) => (place - player.GetRootPosition()) with { Y = 0 };
        Assert.InRange(MathLib.Angle(From(Camera.Main!.Object.Position), From(striker.GetRootPosition())), 50, 180); // not over his shoulder
        int frames = 0, seen = 0;
        for (float since = Time.RealNow; Time.RealNow < since + 5; frames++)
        {
            night.World.RunFrames();
            var (eye, hips) = (Camera.Main!, player.GetRootPosition() + Vector3.UnitY * 0.3f);
            if (eye.ToPicture(hips) is { Z: > 0, X: > 0.3f and < 0.7f, Y: > 0.2f and < 0.9f }
                && !Physics.Line(eye.Object.Position, hips, out _, Layers.Mask(Layers.Scene, Layers.EnemyRole, Layers.Character))) seen++;
        }
        Assert.InRange((float)seen / frames, 0.9f, 1);
        Assert.InRange(Vector3.Distance(stood, player.GetRootPosition()), 1.5f, 20);

        night.RunUntil(() => night.Manager.KnockOut.CanGiveUp, within: 4);
        Assert.True(ScoreManager.instance!.Scoreboard[0].HasToldWaysOn); // as soon as the keys count
    }

    /// <summary>However many limbs land: there is room for fifteen sounds.</summary>
    [Fact]
    public void HisFallIsHeardAsOneThud()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(2);
        var player = night.Manager.playerBip!;
        player.punchEnemy = Sparring.Face(night.Manager.currentAliveEnemies.First(static e => !e.isFemale), 2.2f);
        player.DealLethalDamage();
        int most = 0;
        for (float end = Time.Now + 2; Time.Now < end; night.World.RunFrames())
            most = Math.Max(most, SoundManager.instance!.audioSourcesObjectsList.Count(static source => source.IsActive
                && source.Get<AudioSource>()!.Clip?.Name.StartsWith("BodyFall", StringComparison.Ordinal) == true));
        Assert.InRange(most, 1, 3); // he bounces
    }

    [Theory]
    [InlineData(GameScene.ModernBar, 12, 0, 90)]
    [InlineData(GameScene.ModernBar, 8, 6, 90)]
    [InlineData(GameScene.ModernBar, -10.4f, -9.7f, 30)] // beside the jukebox
    [InlineData(GameScene.SaloonBar, 6.8f, 5.8f, 66)]
    [InlineData(GameScene.WallMart, -13, -8.6f, 166)]
    [InlineData(GameScene.RooftopBar, -24.6f, -2.7f, 139)] // before the letters
    public void NobodyLooksOnFromWithinACounter(GameScene place, float x, float z, float degrees)
    {
        using var night = Night.In(place);
        night.Run(2);
        var player = night.Manager.playerBip!;
        night.Manager.transferPlayerPosition(new(x, 0, z), Yaw.Turn(float.DegreesToRadians(degrees)), true);
        night.Run(0.5);
        var striker = Sparring.Face(night.Manager.currentAliveEnemies.First(static e => !e.isFemale), 2.2f);
        var head = player.getBodyByName("head")!;
        new Blow(head, head.Object.Position, default, 0) { By = striker }.Land();
        int crammed = 0;
        for (int i = 0; i < 40; i++)
        {
            night.Run(0.1);
            var (eye, hips) = (Camera.Main!.Object.Position, player.GetRootPosition() + Vector3.UnitY * 0.5f);
            uint walls = Layers.Mask(Layers.Scene);
            Physics.OverlapSphere(eye, 0.3f, touched, Layers.Mask(Layers.Scene, Layers.PropsLayer));
            if (i > 3 && touched.Count > 0) crammed++;
            Assert.False(Physics.Line(hips, eye, out _, walls) && !Physics.Line(eye, hips, out _, walls), $"from within something at {eye}");
        }
        Assert.InRange(crammed, 0, 4); // things fly about
    }

    /// <summary>Over a counter's edge, half of it would fill the picture.</summary>
    [Theory]
    [InlineData(GameScene.Carnival, 13, 5)]
    [InlineData(GameScene.Carnival, 18, 7)]
    [InlineData(GameScene.PoliceStation, 5, -12)]
    public void NobodyLooksOnFromWithinAThing(GameScene place, float x, float z)
    {
        using var night = Night.In(place);
        night.Run(2);
        night.Manager.transferPlayerPosition(new(x, 0, z), Quaternion.Identity, true);
        night.Run(0.2);
        for (int i = 0; i < 12; i++)
        {
            var view = new KnockOutView(night.Manager.playerBip!, Vector3.Transform(Vector3.UnitZ, Yaw.Turn(i * MathF.Tau / 12)) * 4);
            Physics.OverlapSphere(view.Eye, 0.4f, touched, Layers.Mask(Layers.Scene, Layers.PropsLayer));
            Assert.True(touched.Count == 0, $"{view.Eye} is in {touched.FirstOrDefault()?.Object.Name}");
            view.End();
        }
    }

    /// <summary>One hangs from the ceiling at the counter's end, and has no body.</summary>
    [Fact]
    public void NoSlateHangsBeforeHisEyes()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(2);
        var slates = Scenes.FindAll<ChalkBoard>().ToArray();
        List<string> covered = [];
        var player = night.Manager.playerBip!;
        for (float x = -12; x <= -4; x += 2)
            for (float z = 1; z <= 6; z += 2.5f)
                for (int i = 0; i < 4; i++)
                {
                    var (place, towards) = (new Vector3(x, 0, z), Yaw.Turn(i * MathF.Tau / 4));
                    night.Manager.transferPlayerPosition(place, towards, true);
                    night.Run(0.1);
                    player.punchEnemy = Sparring.Face(night.Manager.currentAliveEnemies[0], 2.2f);
                    var view = new KnockOutView(player, Vector3.Transform(-Vector3.UnitZ, towards) * 3);
                    Vector3 ahead = Vector3.Normalize(view.Sight - view.Eye), right = MathLib.Direction(new(ahead.Z, 0, -ahead.X));
                    int rays = 0;
                    for (float aside = -0.9f; aside <= 0.9f; aside += 0.3f)
                        for (float up = -0.5f; up <= 0.5f; up += 0.25f)
                            if (slates.Any(slate => Hides(slate, view.Eye, ahead + right * aside + Vector3.Cross(ahead, right) * up, 4))) rays++;
                    if (rays > 10) covered.Add($"{rays} of 35 from {view.Eye}, at {place}");
                    view.End();
                }
        Assert.Empty(covered);
    }

    /// <summary>Nobody bumps into one, but it hides a man.</summary>
    [Fact]
    public void HeIsNeverBehindACurtain()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(2);
        var (player, flight) = (night.Manager.playerBip!, Vector3.UnitZ * 3);
        night.Manager.transferPlayerPosition(night.Manager.boundFightArea!.Position with { Y = GameGlobeData.planeLevel }, Quaternion.Identity, true);
        night.Run(0.2);
        var lands = player.GetRootPosition() + flight;
        var view = new KnockOutView(player, flight);
        var way = lands - view.Eye;
        view.End();

        var turn = Yaw.Turn(Yaw.Of(way));
        var curtain = Hangings.Curtain((lands - way / 2) with { Y = 8 } + Vector3.Transform(Vector3.UnitX, turn), width: 5, height: 8); // not in its gap
        curtain.LocalRotation = turn;
        Scenes.Add(curtain);
        night.Run(0.2);
        Assert.True(IsHidden(lands - way));
        view = new KnockOutView(player, flight);
        Assert.False(IsHidden(view.Eye));
        view.End();

        bool IsHidden(Vector3 eye) => float.IsFinite(new DrawnWalls(new(eye - new Vector3(12), eye + new Vector3(12)))
            .Ray(eye, lands - eye, Vector3.Distance(eye, lands) - 1));
    }

    /// <summary>The picture is without them for as long as they stand there, and doesn't jump elsewhere.</summary>
    [Fact]
    public void NobodyAndNothingStandsBeforeHim()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(2);
        var player = night.Manager.playerBip!;
        night.Manager.transferPlayerPosition(night.Manager.boundFightArea!.Position with { Y = GameGlobeData.planeLevel }, Quaternion.Identity, true);
        night.Run(0.5);
        player.DealLethalDamage();
        night.Run(3);
        var (eye, hips) = (Camera.Main!.Object.Position, player.GetRootPosition());
        var (guest, between) = (night.Manager.currentAliveEnemies[0], Vector3.Lerp(eye, hips, 0.55f) with { Y = GameGlobeData.planeLevel });
        var place = guest.GetRootPosition() with { Y = GameGlobeData.planeLevel };
        Sparring.Stand(guest, between);
        night.Run(0.3);
        Assert.Contains(KnockOutView.Veils, view => view.Object.Root == guest.Object.Root);
        Assert.InRange(Vector3.Distance(eye, Camera.Main.Object.Position), 0, 1);
        Sparring.Stand(guest, place);
        night.Run(0.3);
        Assert.DoesNotContain(KnockOutView.Veils, view => view.Object.Root == guest.Object.Root);

        var suitcase = Travel.Suitcase.Make(Vector3.Lerp(eye, hips, 0.6f) - Vector3.UnitY, Quaternion.Identity);
        suitcase.Get<RigidBody>()!.UseGravity = false;
        night.Run(0.1);
        Assert.Contains(KnockOutView.Veils, view => view.Object == suitcase || view.Object.Parent == suitcase);
    }

    /// <summary>In the middle of a pool table he is far from where one walks, but not lost.</summary>
    [Fact]
    public void WhoeverLandsOnATableLiesThere()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(2);
        var player = night.Manager.playerBip!;
        night.Manager.transferPlayerPosition(new(7, 0, -1.4f), Quaternion.Identity, true);
        night.Run(0.5);
        player.DealLethalDamage();
        night.Run(0.5);
        var table = new Vector3(10.95f, 4, -1.35f);
        var way = table - player.GetRootPosition();
        foreach (var limb in player.cwRigidBodies) limb.body!.Teleport(limb.Object.Position + way, limb.Object.Rotation);
        night.Run(4);
        Assert.InRange(Vector3.Distance(player.GetRootPosition(), table), 0, 4);
    }

    /// <summary>Signs over stalls, awnings and lamps have no body, either.</summary>
    [Fact]
    public void WhatIsOnlyDrawnHangsNotBeforeHisEyes()
    {
        using var night = Night.In(GameScene.Carnival);
        night.Run(2);
        var (player, area) = (night.Manager.playerBip!, night.Manager.boundFightArea!);
        night.Manager.transferPlayerPosition(area.Position with { Y = GameGlobeData.planeLevel }, Quaternion.Identity, true);
        night.Run(0.2);
        var view = new KnockOutView(player, Vector3.UnitZ * 3);
        var (eye, sight) = (view.Eye, Vector3.Normalize(view.Sight - view.Eye));
        view.End();

        Scenes.Add(new SceneObject("sign", Drawn(3, 3)) { Position = eye + sight, Rotation = Rotations.Facing(sight) });
        view = new KnockOutView(player, Vector3.UnitZ * 3);
        Assert.False(IsHidden(view.Eye, view.Sight));
        view.End();

        static bool IsHidden(Vector3 eye, Vector3 goal) =>
            float.IsFinite(new DrawnWalls(new(eye - new Vector3(5), eye + new Vector3(5))).Ray(eye, goal - eye, Math.Min(4, Vector3.Distance(eye, goal))));
    }

    /// <summary>Not even a thin beam, which would cut its frame.</summary>
    [Theory]
    [InlineData(3, 3, 0)]
    [InlineData(3, 0.05f, 0.4f)]
    [InlineData(0.05f, 3, 0.25f)]
    public void NothingHangsBeforeTheBoard(float wide, float tall, float aside)
    {
        using var night = Night.In(GameScene.Carnival);
        night.Run(2);
        night.Manager.transferPlayerPosition(night.Manager.boundFightArea!.Position with { Y = GameGlobeData.planeLevel }, Quaternion.Identity, true);
        night.Run(0.2);
        var head = Camera.Main!.Object;
        Scenes.Add(new SceneObject("beam", Drawn(wide, tall))
        {
            Position = head.Position + Vector3.Transform(new(aside, aside, 1.5f), head.Rotation), Rotation = head.Rotation,
        });
        night.Manager.CallVictory();
        night.RunUntil(static () => ScoreManager.instance!.scoreMenuShown, within: 10);
        var board = ScoreManager.instance!.ScoreMenu!;
        var drawn = new DrawnWalls(new(head.Position - new Vector3(5), head.Position + new Vector3(5)), without: board);
        Assert.Equal(1, drawn.Before(head.Position, board.Position - head.Position, board.ToWorld(new(3.9f, 0, 0)) - board.Position,
            board.ToWorld(new(0, 2.1f, 0)) - board.Position));
    }

    private static MeshView Drawn(float wide, float tall)
    {
        var box = Shapes.Box(new(wide, tall, 0.05f), new Material("wood"));
        return new MeshView(new Mesh("box", box.Vertices, box.Indices, box.Parts, box.Materials) { HasBakedLight = true });
    }

    /// <summary>Through a front window, or from the door.</summary>
    [Theory]
    [InlineData(GameScene.WallMart, -14, -7)]
    [InlineData(GameScene.ModernBar, -10, -1)]
    [InlineData(GameScene.SaloonBar, -13, 2)]
    [InlineData(GameScene.Airport, -4, 17)]
    public void NobodyLooksInFromOutside(GameScene place, float x, float z)
    {
        using var night = Night.In(place);
        night.Run(2);
        night.Manager.transferPlayerPosition(new(x, 0, z), Quaternion.Identity, true);
        night.Run(0.2);
        Assert.All((Vector3[])[Vector3.UnitX, -Vector3.UnitX, Vector3.UnitZ, -Vector3.UnitZ], way =>
        {
            var view = new KnockOutView(night.Manager.playerBip!, way * 5);
            Assert.True(Physics.Ray(view.Eye, Vector3.UnitY, 30, out _, Layers.Mask(Layers.Scene)), $"under the sky at {view.Eye}");
            view.End();
        });
    }

    /// <summary>He tips over against a counter, and slides off it.</summary>
    [Fact]
    public void NobodyIsOutColdOnHisKnees()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(2);
        var player = night.Manager.playerBip!;
        var feet = night.Manager.boundFightArea!.Position with { Y = GameGlobeData.planeLevel };
        night.Manager.transferPlayerPosition(feet, Quaternion.Identity, true);
        night.Run(0.5);
        Scenes.Add(new SceneObject("counter", new BoxCollider { Size = new(8, 2, 1) }) { Position = feet + new Vector3(0, 1, -1.6f), Layer = Layers.Scene });
        player.DealLethalDamage();
        night.Run(7);
        Assert.InRange(player.getPlayerHeadPosition().Y - GameGlobeData.planeLevel, 0, 1.3f);
    }

    [Fact]
    public void WhoeverIsStruckInTheDoorFallsInwards()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(2);
        var (player, area, door) = (night.Manager.playerBip!, night.Manager.boundFightArea!.Position, night.Manager.nearTheDoorPos!.Position);
        night.Manager.transferPlayerPosition(door with { Y = GameGlobeData.planeLevel }, Yaw.Turn(Yaw.Of(area - door)), true);
        night.Run(0.3);
        var striker = Sparring.Face(night.Manager.currentAliveEnemies.First(static e => !e.isFemale), 2.2f); // who stands inside, and would strike him out
        var head = player.getBodyByName("head")!;
        new Blow(head, head.Object.Position, default, 0) { By = striker }.Land();
        night.Run(3);
        Assert.True(Vector3.Distance(player.GetRootPosition(), area) < Vector3.Distance(door, area));
    }

    [Fact]
    public void WhoeverLiesAmongFriendsWalksHisViewButNotOutOfTheFight()
    {
        using var table = Table.Of(2, Wire.Bad());
        var host = table[0];
        table.Run(2);
        host.Do(static () =>
        {
            var (night, area) = (GameManager.instance!, GameManager.instance!.boundFightArea!);
            night.transferPlayerPosition(area.Position with { Y = GameGlobeData.planeLevel }, area.Rotation, true);
            Sparring.Face(night.currentAliveEnemies.First(static e => !e.isFemale), 2.2f);
        });
        table.Run(0.5);
        host.Do(static () => PlayerBip.Local!.DealLethalDamage());
        table.RunUntil(() => host.Ask(static () => GameManager.instance!.KnockOut.ownFall is { IsOver: true }), within: 14);
        var (began, lies) = host.Ask(Places);

        host.Do(static () => Input.Press(Key.W));
        table.Run(1);
        var (now, body) = host.Ask(Places);
        Assert.True(Vector3.Distance(began, now) > 1);
        Assert.True(Vector3.Distance(lies, body) < 1);
        table.Run(6);
        host.Do(static () => Input.Release(Key.W));
        host.Do(static () =>
        {
            var area = GameManager.instance!.boundFightArea!;
            var (head, half) = (area.ToLocal(CameraRigs.cameraTransform!.Position), area.Get<BoxCollider>()!.Size / 2);
            Assert.InRange(MathF.Abs(head.X), 0, half.X + 0.5f);
            Assert.InRange(MathF.Abs(head.Z), 0, half.Z + 0.5f);
        });

        static (Vector3 View, Vector3 Body) Places() => (CameraRigs.trackingBase!.Position, PlayerBip.Local!.GetRootPosition());
    }

    /// <summary>It stands before the eyes, from either side.</summary>
    private static bool Hides(ChalkBoard slate, Vector3 eye, Vector3 way, float length)
    {
        const float Framed = 0.6f; // of what is written on it, to each side
        Vector3 from = slate.Object.ToLocal(eye), along = slate.Object.ToLocal(eye + Vector3.Normalize(way)) - from;
        float far = -from.Z / along.Z;
        var (at, size) = (from + along * far, slate.text!.size * Framed);
        return far > 0 && far < length && MathF.Abs(at.X) < size.X && MathF.Abs(at.Y) < size.Y;
    }
}
