using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>Somebody sits above the fair's pit of balls until the disc beside him is hit.</summary>
public sealed class DunkSeatTests
{
    private const float UpThere = 3.5f; // units: a head on the ground stands higher, hips don't

    private static EnemyBip Loudmouth => Bipedal.Known.OfType<EnemyBip>().Single(static who => who.realName == "Benny");
    private static SceneObject Disc => Scenes.Find("part.disc")!;

    private static void ThrowAtTheDisc()
    {
        var middle = Disc.ToWorld(new(0, 1.26f, 0));
        var ball = Catalogue.Named("FairBall").Make(middle - Vector3.UnitX * 3, Quaternion.Identity);
        ball.Get<RigidBody>()!.Velocity = Vector3.UnitX * 14;
    }

    [Theory]
    [InlineData("disc")]
    [InlineData("he himself")]
    [InlineData("nothing")]
    public void WhateverHitsHimOrTheDiscSendsHimIntoTheBallsAndAfterThePlayer(string what)
    {
        using var night = Night.In(GameScene.Carnival);
        night.Run(5);
        var benny = Loudmouth;
        var seat = benny.GetRootPosition();
        Assert.True(seat.Y > UpThere, $"his hips are at {seat}");
        HashSet<string> said = [];
        for (int i = 0; i < 60; i++, night.Run(0.5))
            if (benny.emotionSystem?.expression.lip?.Line is { } line) said.Add(line.Text);
        Assert.True(said.Count > 1, $"he says: {string.Join(", ", said)}");
        Assert.True(Vector3.Distance(benny.GetRootPosition(), seat) < 0.3f, $"he has moved to {benny.GetRootPosition()}");

        night.Manager.transferPlayerPosition(seat with { X = seat.X - 6, Y = 0 }, Quaternion.Identity, false);
        if (what == "disc") ThrowAtTheDisc();
        else if (what == "nothing") BeatTheOthers(night);
        else new Blow(benny.controller!.torso, benny.controller.torso.Object.Position, new Vector3(60, 0, 0), 5) { Kind = BlowKind.Thing }.Land();
        night.RunUntil(() => benny.GetRootPosition().Y < 1.6f, within: what == "nothing" ? 24 : 2.5);
        Assert.True(Vector3.Distance(benny.GetRootPosition() with { Y = 0 }, seat with { Y = 0 }) < 3, $"he fell to {benny.GetRootPosition()}");
        Assert.All(benny.grabbableBodyController!.grabbableEntities, static part => Assert.True(part.isGrabbable));
        night.RunUntil(() => benny.isInCombat() && !benny.isFallDown, within: 15);
        night.Run(3);
        Assert.InRange(benny.headTransform!.Position.Y, 2, 6);
    }

    /// <summary>A fortune teller sits right below the disc, and the ball has to go somewhere.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(-1)]
    [InlineData(1)]
    public void WhoeverThrowsAtTheDiscHasOnlyTheLoudmouthAgainstHim(float above)
    {
        using var night = Night.In(GameScene.Carnival);
        night.Run(5);
        night.Manager.transferPlayerPosition(new(9.6f, 0, -21), Quaternion.Identity, false);
        var aim = Disc.ToWorld(new(0, 1.26f + above, 0));
        Scenes.Add(new SceneObject("script",
            Script.Read("throw", "0.1 give right FairBall", $"0.6 look {aim.X} {aim.Y} {aim.Z}", "+0.2 hold MouseRight 0.7")));
        for (int i = 0; i < 60; i++, night.Run(0.1))
            Assert.All(night.Manager.currentAliveEnemies,
                static guest => Assert.False((guest.isHurting || guest.isInCombat()) && guest != Loudmouth, guest.realName));
    }

    /// <summary>Alone he gets bored.</summary>
    private static void BeatTheOthers(Night night)
    {
        night.Manager.Waves.CurrentPhase = night.Manager.Waves.getEnemiesIDsList().Length;
        night.Manager.StartCombat();
        foreach (var other in night.Manager.currentAliveEnemies.Where(static guest => guest != Loudmouth).ToArray())
        {
            night.Manager.currentAliveEnemies.Remove(other);
            other.Object.Root.Destroy();
        }
    }

    [Fact]
    public void WhenAGuestHitsTheDiscHeFallsForEverybody()
    {
        using var table = Table.Of(2, Wire.Bad(), GameScene.Carnival);
        table.Run(5);
        for (int i = 0; i < 2; i++) Assert.True(table[i].Ask(static () => Loudmouth.GetRootPosition().Y) > UpThere, $"seat {i}");
        table[1].Do(ThrowAtTheDisc);
        table.RunUntil(() => table.All(static () => Loudmouth.GetRootPosition().Y < 2), within: 5);
        table.RunUntil(() => table.All(static () => Loudmouth is { isFallDown: false } who && who.isInCombat()), within: 20);
    }
}
