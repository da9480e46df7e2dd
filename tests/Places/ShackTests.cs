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

        var below = night.Manager.currentAliveEnemies.Take(3).ToArray(); // boards fall past one man
        float life = below.Sum(static man => man.life);
        var table = Furniture.RoundTable.Make(Boards[0].Object.Position - new Vector3(0, 1.5f, 3), Quaternion.Identity);
        table.Get<RigidBody>()!.Velocity = new(0, 1, 18);
        night.Run(0.3);
        for (int i = 0; i < below.Length; i++) // not earlier: they make room for whoever comes near
            Sparring.Stand(below[i], proxy.Object.Position with { Y = 0 } + Vector3.UnitX * 1.5f * (i - 1));
        night.Run(5);
        Assert.True(Boards.Length < whole / 2, $"{Boards.Length} of {whole} boards are still there");
        Assert.True(below.Sum(static man => man.life) < life, $"nothing fell on {string.Join(", ", below.Select(static man => man.realName))}");
    }
}
