using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>Hats that pile up, noses that honk, strings that are cut.</summary>
public sealed class PileTests
{
    private static BaseWearable PutOn(Template thing, Bipedal wearer)
    {
        var worn = thing.Make(wearer.animator!.Bone("head").Position + Vector3.UnitY * 2, Quaternion.Identity).Get<BaseWearable>()!;
        worn.SetPropUser(wearer);
        worn.OnEnemyWear();
        return worn;
    }

    [Fact]
    public void ThreeHatsStandOnOneHeadAndOneBlowTakesThemAll()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(2.5);
        var otis = Sparring.Face(night.Manager.getEnemyWithID(0)!, 3);
        night.Run(0.3);
        BaseWearable[] hats = [.. new[] { Worn.CowboyHat, Worn.TopHat, Worn.PartyHat, Worn.CowboyHat }.Select(hat => PutOn(hat, otis))];
        Assert.Equal([true, true, true, false], hats.Select(static hat => hat.isBeingWorn));
        Assert.True(hats[0].Object.LocalPosition.Y + 0.2f < hats[1].Object.LocalPosition.Y
            && hats[1].Object.LocalPosition.Y + 0.2f < hats[2].Object.LocalPosition.Y);
        BaseWearable[] masks = [.. new[] { Worn.PigMask, Worn.DevilMask }.Select(mask => PutOn(mask, otis))];
        Assert.Equal([true, false], masks.Select(static mask => mask.isBeingWorn));

        var head = otis.getBodyByName("head")!;
        new Blow(head, head.Object.Position, otis.Object.Forward * -200, 20) { By = night.Manager.playerBip }.Land();
        night.Run(0.3);
        Assert.DoesNotContain(hats, static hat => hat.isBeingWorn);
    }

    [Fact]
    public void APlayerCanWearAClownsNose()
    {
        using var night = Night.In(GameScene.DebugItems);
        night.Run(2.5);
        var hand = night.Manager.playerBip!.rightEntityGrabber!;
        var nose = Toys.ClownNose.Make(hand.Object.Position, Quaternion.Identity);
        hand.StartGrab(nose.Get<GrabbableEntity>()!);
        night.Run(0.8);
        night.Hold(1.2, Key.C);
        Assert.True(nose.Get<WearableComponent>()!.isBeingWorn);
        Assert.NotNull(night.Manager.playerBip.getBodyByName("head")!.Get<DamageReceiver>()!.damageAudio);
    }

    [Fact]
    public void ABunchIsTakenApartByHandAndCutByABlow()
    {
        using var night = Night.In(GameScene.RooftopBar);
        night.Run(3);
        BalloonLogic[] bunch = [.. Scenes.FindAll<BalloonLogic>().Where(static one => one.disableKord)];
        Assert.Equal(12, bunch.Length);
        Assert.All(bunch, static one => Assert.InRange(one.Object.Position.Y, 6.5f, 9));

        var one = bunch.MinBy(static b => b.Object.Position.X)!;
        var gum = one.stickyLogic!.Get<GrabbableEntity>()!;
        var hand = night.Manager.playerBip!.rightEntityGrabber!;
        gum.Object.Position = hand.Object.Position;
        hand.StartGrab(gum);
        night.Run(1.5);
        Assert.InRange(Vector3.Distance(one.Object.Position, gum.Object.Position), 0.5f, 1.4f);
        hand.OpenHand(ForceDropObject.force, true);
        float from = one.Object.Position.Y, highest = from;
        for (int i = 0; i < 120 && one.Exists(); i++)
        {
            night.Run(0.2);
            if (one.Exists()) highest = one.Object.Position.Y;
        }
        Assert.False(one.Exists());
        Assert.Equal(10, highest - from, 1f);

        Scenes.FindAll<BreaksLoose>().ToList().ForEach(static knot => knot.struck.Invoke());
        night.Run(8);
        Assert.Equal(11, bunch.Count(static b => b.Exists() && b.stickyLogic is null && b.Object.Position.Y > 14));
    }

    [Fact]
    public void AGlitteringDonutHasAMagicOrNone()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(2.5);
        var hand = night.Manager.playerBip!.rightEntityGrabber!;
        HashSet<int> seen = [];
        for (int i = 0; i < 60; i++) seen.Add(Food.Donut.Prototype.Get<Donut>()!.GetRandomMagic());
        Assert.Equal([0, 1, 2, 3, 4, 5], seen.Order());
        Assert.Equal(5, Food.Donut.Prototype.Get<Donut>()!.magics.Count);
    }
}
