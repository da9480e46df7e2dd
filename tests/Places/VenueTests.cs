using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>What every place must have, whoever builds it.</summary>
public sealed class VenueTests
{
    /// <summary>A place that is still closed may wait for its people.</summary>
    public static TheoryData<GameScene> Bars =>
        [.. Venues.All.Where(static v => v.Patrons.Length > 0 && (!v.IsClosed || v.Patrons.All(HasBody))).Select(static v => v.Scene)];

    public static TheoryData<GameScene> Doors => [.. Venues.All.Where(static v => !v.IsClosed && v.Patrons.Length > 0).Select(static v => v.Scene)];

    private static bool HasBody(Patron patron) => File.Exists(Assets.PathOf($"cast/{patron.Name}.glb"));

    [Theory, MemberData(nameof(Bars))]
    public void EveryPatronHasABodyAHomeAndAWave(GameScene scene)
    {
        var venue = Venues.All.First(v => v.Scene == scene);
        var homes = Model.Load($"places/{venue.Name}.glb").Nodes.Select(static node => node.Name).ToHashSet();
        int[] waves = venue.Arrivals;

        Assert.All(waves, id => Assert.True(id < venue.Patrons.Length, $"{scene}: a wave sends number {id}, and there are {venue.Patrons.Length} patrons"));
        Assert.All(venue.Patrons.Index(), patron =>
        {
            var (id, name) = (patron.Index, patron.Item.Name);
            Assert.True(HasBody(patron.Item), $"{scene}: {name} has no body: build assets/cast/{name}.glb");
            Assert.True(homes.Contains($"marker.spot.{id}"), $"{scene}: {name} has no home: the place lacks 'marker.spot.{id}'");
            Assert.True(waves.Contains(id) || venue.Patrons.Count(g => g.Name == name) > 1, $"{scene}: no wave ever sends {name}, number {id}");
        });
    }

    private sealed class Cellar : Bar
    {
        public override GameScene Scene => GameScene.SaloonBar;
        public override Patron[] Patrons => [ModernBarPatrons.Otis, ModernBarPatrons.Rico, ModernBarPatrons.Mia, ModernBarPatrons.Otis];
        public override int[] Waves => [1, 0, 1];
    }

    /// <summary>Who adds somebody to a place's list needn't know of another one.</summary>
    [Fact]
    public void WhomNoWaveNamesComesLast() => Assert.Equal([1, 0, 1, 2], new Cellar().Arrivals);

    /// <summary>Finds bad furniture before players do: a place that nobody can get to stalls the night.</summary>
    [Theory, MemberData(nameof(Bars))]
    public void AFighterGetsEverywhereHeIsSent(GameScene scene)
    {
        using var night = Night.In(scene);
        var places = Homes(CharacterSpawnManager.instance!).Select(static spot => (spot.Name, spot.Position)).ToList();
        places.Add(("way in", night.Manager.EnemySpawnPos!.Position));
        places.Add(("door", night.Manager.nearTheDoorPos!.Position));
        places.Add(("way out", night.Manager.outTheBarPos!.Position with { Y = 0 }));
        places.Add(("fight", night.Manager.boundFightArea!.Position with { Y = 0 }));

        foreach (var (name, position) in places)
            Assert.True(NavMesh.Nearest(position, 0.6f, out _, radius: 0.95f),
                $"{name} at {position} has a way {NavMesh.WayTo(position):0.00} wide, room {NavMesh.RoomAt(position):0.00}");
    }

    /// <summary>Whoever is thrown in there would never come out again.</summary>
    [Theory, MemberData(nameof(Bars))]
    public void WhereverSomebodyFitsAWayLeadsOut(GameScene scene)
    {
        const float Fits = 0.45f, Far = 30, Step = 0.25f; // units
        using var night = Night.In(scene);
        foreach (var door in Scenes.FindAll<NavObstacle>()) door.Enabled = false;
        var middle = night.Manager.boundFightArea!.Position with { Y = 0 };
        for (float x = -Far; x < Far; x += Step)
            for (float z = -Far; z < Far; z += Step)
            {
                var place = middle + new Vector3(x, 0, z);
                if (NavMesh.RoomAt(place) >= Fits && !NavMesh.LeadsOut(place))
                    Assert.True(NavMesh.Nearest(place, 3, out _, radius: 0.95f), $"nobody gets away from {place:0.0}, with room for {NavMesh.RoomAt(place):0.00}");
            }
    }

    /// <summary>Things that were put into one another, or on nothing, jump or fall before the player's eyes.</summary>
    [Theory, MemberData(nameof(Bars))]
    public void WhatLiesThereWaitsUntilSomebodyTakesIt(GameScene scene)
    {
        // pulled, tumbled, carried, or far from everybody
        string[] lively = ["TinDuck", "Popcorn", "BigJaw", "Bucket", "Sock", "Suitcase", "SuitcaseRed", "SuitcaseTeal", "PickledEgg", "lash"];
        using var night = Night.In(scene);
        var things = Scenes.FindAll<objectController>().Where(it => !lively.Contains(it.Object.Name)).Select(static it => (it, it.Object.Position)).ToList();
        night.Run(1.2);
        Assert.All(things.Where(static thing => thing.it.Exists()), static thing =>
            Assert.True(Vector3.Distance(thing.it.Object.Position, thing.Position) < 0.8f,
                $"{thing.it.Object.Name} went from {thing.Position:0.0} to {thing.it.Object.Position:0.0}"));
    }

    /// <summary>Extras may sit where nobody walks.</summary>
    private static IEnumerable<SceneObject> Homes(CharacterSpawnManager all) =>
        all.Object.Children.SkipLast(all.characters.Count(static patron => patron.isExtra));

    /// <summary>At the fair the fourth player once hid the square from the first.</summary>
    [Theory, MemberData(nameof(Doors))]
    public void NoFriendBeginsBeforeTheHostsEyes(GameScene scene)
    {
        const float Far = 6, Beside = 50; // units; degrees from the middle to the picture's edge
        using var night = Night.In(scene);
        var eye = CameraRigs.cameraTransform!;
        Assert.All(GameGlobeData.playerInitialPositions[1..], place =>
        {
            var way = (place.Position - eye.Position) with { Y = 0 };
            Assert.True(way.Length() > Far || MathLib.Angle(way, eye.Forward with { Y = 0 }) > Beside, $"{way:0.0}");
        });
    }

    /// <summary>Who has just come in may look back at where he came from, and go there.</summary>
    [Theory, MemberData(nameof(Doors))]
    public void WhoeverTurnsRoundAtTheDoorLeavesOnlyWhenHeWalks(GameScene scene)
    {
        using var night = Night.In(scene);
        var (eye, ahead) = (CameraRigs.cameraTransform!.Position, CameraRigs.cameraTransform.Forward);
        foreach (float degrees in (ReadOnlySpan<float>)[90, 180, 270])
        {
            night.LookAt(eye + Vector3.Transform(ahead, Yaw.Turn(float.DegreesToRadians(degrees))) * 20);
            night.Run(0.8);
        }
        night.Run(0.5); // a door takes so long
        Assert.True(GameGlobeData.currentScene == scene, $"he left from {eye:0.0}");
        var exit = Scenes.FindAll<BarLoader>().First(static door => door.isBarExit).Object.Position with { Y = eye.Y - 3 }; // his fists are as low as his eyes
        Input.Press(Key.W);
        for (int quarter = 0; quarter < 40 && GameGlobeData.currentScene == scene; quarter++)
        {
            night.LookAt(exit);
            night.Run(0.25);
        }
        Input.Release(Key.W);
        Assert.NotEqual(scene, GameGlobeData.currentScene);
    }

    [Theory, MemberData(nameof(Doors))]
    public void WhoeverWalksThroughItsDoorCanWinThere(GameScene scene) => Assert.Contains(Enumerable.Range(1, 5), evening =>
    {
        using var night = FromItsDoor(scene, new Rehearsal { venue = scene }, evening);
        return GameGlobeData.getBarIsFinished(scene);
    });

    [Theory, MemberData(nameof(Doors))]
    public void WhoeverNeverGuardsLosesThere(GameScene scene)
    {
        using var night = FromItsDoor(scene, new Rehearsal { venue = scene, alertness = 0, boldness = 0.15f }, evening: 3);
        Assert.False(GameGlobeData.getBarIsFinished(scene));
    }

    /// <summary>From the program's start to the end of the evening.</summary>
    private static Night FromItsDoor(GameScene scene, Rehearsal player, int evening)
    {
        var night = Night.FromTheStart(evening);
        try
        {
            Scenes.KeepAcrossScenes(new SceneObject("rehearsal", player));
            night.RunUntil(() => GameGlobeData.currentScene == scene, within: 40);
            night.RunUntil(static () => GameManager.instance.OrNull()?.GameState == GameState.GameEnd, within: 400);
        }
        catch
        {
            night.Dispose(); // or no other trial could begin
            throw;
        }
        return night;
    }
}
