using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>
/// Stunts can be found: each is done here as a player does it, with keys and with what lies about. Those that need a place of its own or a
/// friend stand with the tests of that place.
/// </summary>
public sealed class StuntTests : IDisposable
{
    private readonly Night night = Night.In(GameScene.ModernBar);
    private DiscoveryID wanted;

    public StuntTests() => night.Run(2.5);
    public void Dispose() => night.Dispose();

    private bool IsFound => DiscoveryManager.DiscoveredAchievements.Any(found => found.ID == wanted);
    private static Vector3 Ahead => Vector3.Normalize(CameraRigs.cameraTransform!.Forward with { Y = 0 });

    private static readonly Dictionary<DiscoveryID, Action<StuntTests>> ways = new()
    {
        [DiscoveryID.Stitchz] = static player => player.Beat(Barware.BeerBottle),
        [DiscoveryID.Nutz] = static player => player.Beat(null, "pelvis"),
        [DiscoveryID.Splinterz] = static player => player.Beat(Barware.BeerBottle),
        [DiscoveryID.Coconutz] = static player => // head against head
        {
            for (int go = 0; go < 6 && !player.IsFound; go++)
            {
                player.night.LookAt(player.Meet(0, 2.4f, true).headTransform!.Position);
                Input.Press(Key.Space);
                player.night.Run(0.2);
                player.night.Tap(Key.F, then: 0.9);
                Input.Release(Key.Space);
                player.night.Run(0.5);
            }
        },
        [DiscoveryID.Ballz] = static player => player.Throw(Thrown.BouncyBall),
        [DiscoveryID.Bullzeye] = static player => player.Throw(Thrown.Dart),
        [DiscoveryID.Cheapz] = static player => player.Shake(Toys.PiggyBank, turn: 370),
        [DiscoveryID.Collateralz] = static player => player.Beat(Furniture.PoolCue, fights: false),
        [DiscoveryID.Powerupz] = static player => player.Drink(Potions.Strong),
        [DiscoveryID.Giantz] = static player => player.Drink(Potions.Giant),
        [DiscoveryID.Skillz] = static player => player.Beat(Barware.BeerGlass),
        [DiscoveryID.Batz] = static player => player.Beat(Furniture.BaseballBat),
        [DiscoveryID.Chunkz] = static player => player.Drink(PeeJar.Jar),
        [DiscoveryID.Devoz] = static player => player.Beat(Ropes.Whip),
        [DiscoveryID.Antiquez] = static player => player.Beat(Ropes.Mace),
        [DiscoveryID.Boomz] = static player =>
        {
            player.Give(Fireworks.Grenade);
            player.night.Tap(Key.Q, then: 1.2); // the other hand pulls its pin
            player.night.LookAt(player.Meet(0, 6, false).GetRootPosition());
            player.night.Hold(0.5, Key.MouseRight);
            player.night.Run(4);
        },
        [DiscoveryID.Gustz] = static player =>
        {
            player.Give(Gadgets.Extinguisher);
            player.night.Hold(2, Key.MouseRight);
        },
        [DiscoveryID.Bubbliez] = static player =>
        {
            var man = player.Meet(0, 3.5f, false);
            Sparring.Stand(man, man.GetRootPosition() with { Y = 0 } + CameraRigs.cameraTransform!.Right * 0.4f); // where the bottle points
            player.Shake(Champagne.Bottle, turn: 205);
        },
        [DiscoveryID.Highz] = static player =>
        {
            CameraRigs.SetCameraTfm(new(0, 0, -2), Quaternion.Identity); // above the entrance a lintel holds it back
            player.Give(Balloons.Balloon);
            player.night.Tap(Key.E, then: 6);
        },
        [DiscoveryID.Shardz] = static player =>
        {
            var (pane, room) = (Scenes.Find("GlassPane")!.GetBelow<Collider>()!.Bounds.Center, player.night.Manager.boundFightArea!.Position);
            player.night.Manager.transferPlayerPosition((pane + Vector3.Normalize(room - pane) * 5) with { Y = 0 }, Quaternion.Identity, true);
            player.Give(Thrown.BowlingBall);
            player.Toss(pane);
        },
        [DiscoveryID.Hatz] = static player =>
        {
            var hat = Worn.CowboyHat.Make().Get<BaseWearable>()!;
            hat.SetPropUser(player.Meet(0, 3, true));
            hat.OnEnemyWear();
            player.Beat(null);
        },
        [DiscoveryID.Tossz] = static player => // somebody else stands in the way
        {
            var man = player.Meet(0, 4.5f, true);
            Sparring.Stand(player.Men[1], man.GetRootPosition() with { Y = 0 } - Ahead * 2);
            for (int blow = 0; blow < 4 && !player.IsFound; blow++)
            {
                Sparring.Strike(man, "Haymaker");
                player.night.Run(1.5);
            }
        },
    };

    public static TheoryData<DiscoveryID> Stunts => [.. ways.Keys];

    [Theory, MemberData(nameof(Stunts))]
    public void APlayerFindsIt(DiscoveryID stunt)
    {
        wanted = stunt;
        ways[stunt](this);
        Assert.True(IsFound, $"only {string.Join(' ', DiscoveryManager.DiscoveredAchievements.Select(static found => found.ID))}");
    }

    /// <summary>One in every place that counts; whoever breaks all in one sitting has everything, and is told.</summary>
    [Fact]
    public void TheEighthEggUnlocksEverything()
    {
        var places = Venues.All.Where(static venue => venue.CountsForTheEnd).Select(static venue => venue.Scene).ToArray();
        Assert.Equal(8, places.Length);
        foreach (var place in places)
        {
            Assert.False(PlayerProgressionManager.instance!.unlockAllItems);
            Scenes.Load("Loading");
            Scenes.Load(SceneLoader.GetLevelName(place));
            night.World.RunFrames(10);
            var egg = Assert.Single(Scenes.FindAll<EasterEgg>(true));
            egg.Object.SetActive(true); // one lies hidden until somebody cuts a cake
            night.World.RunFrames(3);
            egg.Get<objectController>()!.ExplodeActivate(null);
            night.World.RunFrames(3);
        }
        var progress = PlayerProgressionManager.instance!;
        Assert.True(progress.unlockAllItems);
        for (int missing = 0; missing < places.Length; missing++)
        {
            Preferences.Set("Egg" + missing, 0);
            Assert.False(progress.GotAllEggs(places.Length), $"without the egg {missing}");
            Preferences.Set("Egg" + missing, 1);
        }
        night.RunUntil(static () =>
            NotificationsManager.instance!.notificationList.Exists(static message => message.notificationTitle == NotificationTitle.UNLOCKALL), within: 20);
    }

    private EnemyBip[] Men => [.. night.Manager.currentAliveEnemies.Where(static patron => !patron.isFemale && patron is { isFallDown: false, isDead: false })];

    private EnemyBip Meet(int number, float distance, bool fights)
    {
        var man = Sparring.Face(Men[number], distance, fights);
        night.Run(0.3);
        return man;
    }

    private void Give(Template thing)
    {
        var hand = night.Manager.playerBip!.rightEntityGrabber!;
        hand.StartGrab(thing.Make(hand.Object.Position, hand.Object.Rotation).Get<GrabbableEntity>()!);
        night.Run(1);
    }

    /// <summary>One man after the other, until it is found.</summary>
    private void Beat(Template? with, string part = "head", bool fights = true)
    {
        if (with is not null) Give(with);
        for (int go = 0; go < 3 && !IsFound; go++)
        {
            var man = Meet(0, 3, fights);
            for (int blow = 0; blow < 5 && !IsFound && man.life > 0; blow++)
            {
                night.LookAt(man.getBodyByName(part)!.Object.Position);
                night.Hold(0.05, Key.MouseRight);
                night.Run(0.8);
            }
        }
    }

    private void Throw(Template thing)
    {
        for (int go = 0; go < 8 && !IsFound; go++)
        {
            Give(thing);
            var man = Meet(0, 4, false);
            Toss(man.mouthPoint!.Position + Vector3.UnitY * 0.25f);
        }
    }

    private void Toss(Vector3 at)
    {
        night.LookAt(at);
        night.Hold(0.8, Key.E);
        night.Run(1);
    }

    private void Drink(Template thing)
    {
        Give(thing);
        Scenes.FindAll<MagicComponent>(true).LastOrDefault()?.AddGlow(); // of five bottles in a bar one does
        night.Hold(4, Key.C);
        night.Run(1.5);
    }

    /// <summary>Held freely, turned, and then up and down with it.</summary>
    /// <param name="turn">Pixels that the mouse moves down meanwhile.</param>
    private void Shake(Template thing, float turn)
    {
        Give(thing);
        Input.Press(Key.R);
        Input.Press(Key.MouseRight);
        for (int i = 0; i < 20; i++)
        {
            night.World.RunFrames();
            Input.MoveMouse(0, turn / 20);
        }
        Input.Release(Key.MouseRight);
        night.Run(0.3);
        for (int i = 0; i < 200 && !IsFound; i++)
        {
            Input.MoveMouse(0, i / 8 % 2 == 0 ? 40 : -40);
            night.World.RunFrames();
        }
        Input.Release(Key.R);
    }
}
