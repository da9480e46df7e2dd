using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>The ring that somebody has built in the alley.</summary>
public sealed class ShackTests
{
    private static ShackPart[] Boards => [.. Scenes.FindAll<ShackPart>()];

    [Fact]
    public void ItStandsUntilSomethingIsThrownAtItAndFallsOnWhoeverIsBelow()
    {
        using var night = Night.In(GameScene.AlleyBar);
        var proxy = Scenes.Find<ShacksProxy>()!;
        night.Run(2.5);
        Assert.False(proxy.activated, "nobody is near");
        int whole = Boards.Length;
        night.Manager.transferPlayerPosition(proxy.Object.Position - Vector3.UnitZ * 7, Quaternion.Identity, false);
        night.Run(4);
        Assert.True(proxy.activated);
        Assert.Equal(whole, Boards.Length);

        var below = night.Manager.currentAliveEnemies[0];
        float life = below.life;
        var table = Furniture.RoundTable.Make(Boards[0].Object.Position - new Vector3(0, 1.5f, 3), Quaternion.Identity);
        table.Get<RigidBody>()!.Velocity = new(0, 1, 18);
        night.Run(0.3);
        Sparring.Stand(below, proxy.Object.Position with { Y = 0 }); // not earlier: he makes room for whoever comes near
        night.Run(5);
        Assert.True(Boards.Length < whole / 2, $"{Boards.Length} of {whole} boards are still there");
        Assert.True(below.life < life, $"nothing fell on {below.realName}");
    }
}
