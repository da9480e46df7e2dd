namespace LastOrders.Tests;

/// <summary>What patrons have before them, and at their belts.</summary>
public sealed class ServiceTests
{
    [Fact]
    public void AnEmptyPlaceIsServedWhileNobodyLooks()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(1);
        var service = EnemyAssignedDrinks.instance!;
        int round = service.drinks.Length + 1;
        Assert.All(service.drinks, static place => Assert.True(place.Drink.Exists()));

        var seen = service.drinks.Where(static place => Sight.IsInView(place.SpawnPosition.Position)).ToArray();
        Assert.NotEmpty(seen);
        foreach (var place in seen) place.Drink!.Destroy();
        night.Run(round);
        Assert.All(seen, static place => Assert.False(place.Drink.Exists()));

        Input.MoveMouse(1400, 0); // half a turn
        night.Run(round + 1);
        Assert.Contains(seen, static place => place.Drink.Exists()); // a hand may still lie where the glass stood
    }

    [Fact]
    public void TheBellFallsOnceHeFights()
    {
        using var night = Night.In(GameScene.WallMart);
        night.Manager.Waves.spawnEnemyWalkIn(5, false);
        night.RunUntil(static () => Scenes.Find<SantaBellManager>() is { spawnedBellObject: not null }, within: 5);
        var belt = Scenes.Find<SantaBellManager>()!;
        var nick = belt.Object.Root.GetBelow<EnemyBip>(inactive: true)!;
        night.RunUntil(() => nick.characterIsReady && nick.State == EnemyState.Hangingout, within: 30);
        Assert.True(belt.spawnedBellObject.Exists());

        night.Manager.Quarrel.MakeEnemyAggressive(nick);
        night.RunUntil(() => !belt.spawnedBellObject.Exists(), within: 5);
        night.Run(2);
        var bell = Assert.Single(Scenes.FindAll<objectController>(), static thing => thing.Object.Name == "SantaBell");
        Assert.InRange(bell.Object.Position.Y, 0, 1);
    }
}
