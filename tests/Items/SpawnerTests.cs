using LastOrders.Content;

namespace LastOrders.Tests;

public sealed class SpawnerTests
{
    [Fact]
    public void WhatWasBrokenStandsThereAgainOnceNobodyLooks()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(6);
        night.SendEverybodyHome();
        CameraRigs.SetCameraTfm(new(0, 0, -2), Quaternion.Identity);
        var bottles = Scenes.FindAll<objectController>().FindAll(static t => t.kind.HasFlag(ThingKind.Bottle)).ConvertAll(static t => t.Object);
        var place = bottles.MaxBy(static b => b.Position.Z)!.Position;
        night.LookAt(place);
        foreach (var bottle in bottles) bottle.Get<objectController>()!.ExplodeActivate(null);
        night.Run(3);
        Assert.DoesNotContain(Scenes.FindAll<objectController>(), t => Vector3.Distance(t.Object.Position, place) < 0.1f);

        night.LookAt(new(0, 5, -60));
        night.Run(10); // no more than a glance elsewhere
        Assert.DoesNotContain(Scenes.FindAll<objectController>(), t => Vector3.Distance(t.Object.Position, place) < 0.1f);
        night.Run(15);
        Assert.Contains(Scenes.FindAll<objectController>(), t => Vector3.Distance(t.Object.Position, place) < 0.1f && t.kind.HasFlag(ThingKind.Bottle));
        Assert.Equal(0, night.World.Errors);
    }

    /// <summary>What stood on it lies on the floor then, and must neither keep it away nor come back before it.</summary>
    [Fact]
    public void ABrokenTableComesBackWithWhatStoodOnIt()
    {
        using var night = Night.In(GameScene.SaloonBar);
        night.Run(6);
        var table = Scenes.FindAll<LooseGame>().ConvertAll(static t => t.Object).MaxBy(static t => t.Position.X)!;
        var place = table.Position;
        int stood = OnIt();
        table.Get<objectController>()!.ExplodeActivate(null);
        night.Run(1);
        CameraRigs.SetCameraTfm(new(-8, 0, 0), Quaternion.Identity);
        night.LookAt(new(-60, 5, 0));
        night.SendEverybodyHome();
        night.Run(60);
        night.LookAt(place); // a glance, and he remembers for another minute that it is broken
        night.Run(0.5);
        night.LookAt(new(-60, 5, 0));
        night.Run(50);
        Assert.InRange(Scenes.FindAll<LooseGame>().Min(t => Vector3.Distance(t.Object.Position, place)), 2, 100);
        night.Run(20);
        Assert.InRange(Scenes.FindAll<LooseGame>().Min(t => Vector3.Distance(t.Object.Position, place)), 0, 0.4f);
        Assert.InRange(OnIt(), stood / 2 + 1, stood); // potions don't come back

        int OnIt() => Scenes.FindAll<objectController>().Count(t =>
            t.Object.Position.Y > place.Y + 2 && Vector3.Distance(t.Object.Position with { Y = place.Y }, place) < 1.4f);
    }

    /// <summary>From near by one sees the end of a cue, and not where it stands.</summary>
    [Fact]
    public void NothingComesBackWhileAnyOfItWouldBeSeen()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(6);
        night.SendEverybodyHome();
        var cue = Scenes.FindAll<Cue>().First(static cue => cue.Object.Position.X > 15).Object;
        var (foot, end) = (cue.Position, cue.Position + cue.Up * 4.2f);
        Peer.StandBefore(foot, 1.6f);
        night.World.RunFrames(2);
        night.LookAt(end);
        Assert.False(Sight.IsInView(foot));
        Assert.True(Sight.IsInView(end));
        cue.DestroyNow();
        night.Run(4);
        Assert.False(IsBack());

        night.LookAt(new(-60, 5, 0));
        night.Run(4);
        Assert.True(IsBack());

        bool IsBack() => Scenes.FindAll<Cue>().Exists(cue => Vector3.Distance(cue.Object.Position, foot) < 0.1f);
    }

    [Fact]
    public void AnOccupiedPlaceWaits()
    {
        using var night = Night.In(GameScene.DebugItems);
        var spawner = new ObjectSpawner { spawnPrefabs = [new(Barware.Pint)], respawn = true, respawnOutOfSight = false, respawnOnlyInFreeSpace = true };
        Scenes.Add(new SceneObject("shelf", new BoxCollider { Size = new(1, 1, 1) }) { LocalPosition = new(20, 0.5f, 0) });
        Scenes.Add(new SceneObject("spawner", spawner) { LocalPosition = new(20, 1.01f, 0) });
        night.Run(6);
        var first = spawner.GetSpawnedObject()!;
        var intruder = Barware.Pint.Make(new(20, 1.01f, 0), Quaternion.Identity);
        first.DestroyNow();
        night.Run(2);
        Assert.Null(spawner.GetSpawnedObject());
        intruder.DestroyNow();
        night.Run(0.5);
        Assert.NotNull(spawner.GetSpawnedObject());
    }

    /// <summary>In the storeroom there is another one for whoever has taken the first, however often he puts that down and takes it up again.</summary>
    [Fact]
    public void WhoTakesUpHisOwnAgainGetsNoOther()
    {
        using var night = Night.In(GameScene.DebugItems);
        night.Run(6);
        var hand = night.Manager.playerBip!.rightEntityGrabber!;
        var duck = Ducks()[0];
        for (int i = 0; i < 3; i++)
        {
            hand.StartGrab(duck);
            night.Run(2);
            hand.OpenHand(ForceDropObject.force, true);
            night.Run(0.5);
            Assert.Equal(2, Ducks().Count);
        }
        Ducks().Find(other => other != duck)!.Object.DestroyNow();
        night.Run(2);
        Assert.Equal(2, Ducks().Count);

        static List<GrabbableEntity> Ducks() => Scenes.FindAll<GrabbableEntity>().FindAll(static thing => thing.Object.Name == "RubberDuck");
    }
}
