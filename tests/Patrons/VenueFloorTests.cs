namespace LastOrders.Tests;

/// <summary>Finds bad furniture before players do: a place that nobody can get to stalls the night.</summary>
public sealed class VenueFloorTests
{
    [Theory]
    [InlineData(GameScene.ModernBar)]
    public void AFighterGetsEverywhereHeIsSent(GameScene scene)
    {
        using var night = Night.In(scene);
        var places = CharacterSpawnManager.instance!.Object.Children.Select(static spot => (spot.Name, spot.Position)).ToList();
        places.Add(("way in", night.Manager.EnemySpawnPos!.Position));
        places.Add(("door", night.Manager.nearTheDoorPos!.Position));
        places.Add(("way out", night.Manager.outTheBarPos!.Position with { Y = 0 }));
        places.Add(("fight", night.Manager.boundFightArea!.Position with { Y = 0 }));

        foreach (var (name, position) in places)
            Assert.True(NavMesh.Nearest(position, 0.6f, out _, radius: 0.95f), $"{name} at {position} has a way {NavMesh.WayTo(position):0.00} wide, room {NavMesh.RoomAt(position):0.00}");
    }
}
