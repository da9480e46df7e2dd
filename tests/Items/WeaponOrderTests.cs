using LastOrders.Content;

namespace LastOrders.Tests;

public sealed class WeaponOrderTests
{
    /// <summary>Whoever reaches for something heavier has something of it.</summary>
    [Fact]
    public void TheHeavierTheWeaponTheMoreOneStrokeTakes()
    {
        float[] taken = [.. new[] { "", "BeerGlass", "BeerBottle", "BaseballBat", "BarStool", "Chair" }.Select(Blow)];
        Assert.Equal(taken.Order(), taken);
        Assert.True(taken[^1] > 2 * taken[0], string.Join(' ', taken));
    }

    /// <summary>It has had its knocks, and the counter is in its way: it breaks on him all the same, and no bare fist arrives instead.</summary>
    [Theory]
    [InlineData("Rico", 64)]
    [InlineData("Rico", 114)]
    public void AWornChairStillMeetsWhoeverStandsAtTheCounter(string name, float from)
    {
        using var night = Night.In(GameScene.ModernBar, seed: 3);
        night.Run(2.5);
        var patron = night.Manager.currentAliveEnemies.First(one => one.realName == name);
        foreach (var other in night.Manager.currentAliveEnemies.ToArray())
            if (other != patron) other.Object.Root.DestroyNow();
        foreach (var stool in Scenes.FindAll<GrabbableEntity>().Where(static one => one.Object.Name == "BarStool").ToArray())
            stool.Object.DestroyNow(); // only the counter shall be in its way
        var head = patron.getBodyByName("head")!.Object;
        var way = Vector3.Transform(Vector3.UnitZ, Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians(from)));
        night.Manager.transferPlayerPosition((head.Position + way * Away) with { Y = 0 }, Yaw.Turn(Yaw.Of(-way)), true);
        night.Run(0.5);
        var hand = night.Manager.playerBip!.rightEntityGrabber!;
        var chair = Catalogue.Named("SaloonChair").Make(hand.Object.Position, hand.Object.Rotation);
        night.Run(0.05);
        hand.StartGrab(chair.Get<GrabbableEntity>()!);
        chair.Get<objectController>()!.Knock();
        night.Run(1.2);
        night.LookAt(head.Position);
        night.Run(0.2);
        float before = patron.life;
        night.Hold(0.06, Key.MouseRight);
        night.Run(1);
        Assert.True(before - patron.life > 35, $"It cost him {before - patron.life:0}.");
    }

    /// <summary>Taken up from the floor, it comes from behind him.</summary>
    [Fact]
    public void NobodysOwnHeadStopsTheChairThatHeSwings()
    {
        using var night = Night.In(GameScene.ModernBar, seed: 3);
        night.Run(2.5);
        night.Manager.transferPlayerPosition(new(-1, 0, 0), Quaternion.Identity, true);
        night.Run(0.3);
        var (eye, own) = (CameraRigs.cameraTransform!.Position, night.Manager.playerBip!);
        var chair = Catalogue.Named("Chair").Make(eye with { Y = 0.9f } + Vector3.UnitZ * 2.4f, Yaw.Turn(180));
        night.Run(0.8);
        night.LookAt(chair.Get<GrabbableEntity>()!.GetClosestGrabPoint(own.rightEntityGrabber!.Object, PlayerHand.RightHand)!.Position);
        night.Run(0.2);
        night.Hold(0.1, Key.E);
        night.Run(1.2);
        Assert.True(chair.Get<GrabbableEntity>()!.IsGrabbed);
        List<string> met = [];
        chair.Get<objectController>()!.collisionGameplayEvent += contact =>
        {
            if (contact.OtherObject.Get<CWRigidBody>()?.ownerBipedal == own) met.Add($"{contact.OtherObject.Name} at {contact.RelativeVelocity.Length():0}");
        };
        var patron = night.Manager.currentAliveEnemies.First(static one => one.realName == "Hank");
        var (head, ahead) = (patron.getBodyByName("head")!.Object, patron.animator!.Object.Forward);
        night.Manager.transferPlayerPosition((head.Position - ahead * 3.4f) with { Y = 0 }, Yaw.Turn(Yaw.Of(ahead)), true); // he has to step in
        night.Run(0.6);
        night.LookAt(head.Position);
        night.Run(0.3);
        met.Clear(); // he was put there with it
        night.Hold(0.06, Key.MouseRight);
        night.Run(1.2);
        Assert.Empty(met);
        Assert.True(patron.life < 50);
    }

    /// <summary>The middle one of those that meet him: large things sometimes swing past.</summary>
    private static float Blow(string weapon)
    {
        float[] met = [.. Enumerable.Range(1, 5).Select(seed => Strike(weapon, seed)).Where(static life => life > 0).Order()];
        return met[met.Length / 2];
    }

    private const float Away = 2.8f; // units

    private static float Strike(string weapon, int seed)
    {
        using var night = Night.In(GameScene.ModernBar, seed);
        night.Run(2.5);
        var patron = night.Manager.getEnemyWithID(1)!; // who stands
        foreach (var other in night.Manager.currentAliveEnemies.ToArray())
            if (other != patron) other.Object.Root.DestroyNow();
        night.Manager.transferPlayerPosition(new(-2, 0, 0), Quaternion.Identity, true);
        night.Run(0.3);
        Sparring.Face(patron, Away, fights: false);
        night.Run(0.6);
        if (weapon != "")
        {
            var hand = night.Manager.playerBip!.rightEntityGrabber!;
            var thing = Catalogue.Named(weapon).Make(hand.Object.Position, hand.Object.Rotation);
            night.Run(0.05);
            hand.StartGrab(thing.Get<GrabbableEntity>()!);
            night.Run(1.2);
        }
        Sparring.Face(patron, Away, fights: false); // he was about to go back to his place
        night.LookAt(patron.getBodyByName("head")!.Object.Position);
        float before = patron.life;
        night.Hold(0.6, Key.MouseRight);
        float met = before;
        for (int i = 0; i < World.FramesPerSecond; i++)
        {
            night.World.RunFrames();
            if (met == before) met = patron.life;
        }
        Assert.Equal(met, patron.life); // on its way back it strikes nobody
        return before - met;
    }
}
