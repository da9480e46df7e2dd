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

    /// <summary>The first that meets him: large things sometimes swing past.</summary>
    private static float Blow(string weapon) => Enumerable.Range(1, 5).Select(seed => Strike(weapon, seed)).FirstOrDefault(static life => life > 0);

    private static float Strike(string weapon, int seed)
    {
        using var night = Night.In(GameScene.ModernBar, seed);
        night.Run(2.5);
        var patron = night.Manager.getEnemyWithID(0)!;
        foreach (var other in night.Manager.currentAliveEnemies.ToArray())
            if (other != patron) other.Object.Root.DestroyNow();
        float facing = Yaw.Of(patron.animator!.Object.Forward);
        night.Manager.transferPlayerPosition(patron.GetRootPosition() with { Y = 0 } + Vector3.Transform(new(0, 0, 2.8f), Yaw.Turn(facing)),
            Yaw.Turn(facing + MathF.PI), true);
        night.Run(0.6);
        if (weapon != "")
        {
            var hand = night.Manager.playerBip!.rightEntityGrabber!;
            var thing = Catalogue.Named(weapon).Make(hand.Object.Position, hand.Object.Rotation);
            night.Run(0.05);
            hand.StartGrab(thing.Get<GrabbableEntity>()!);
            night.Run(1.2);
        }
        night.LookAt(patron.getBodyByName("head")!.Object.Position);
        float before = patron.life;
        night.Hold(0.6, Key.MouseRight);
        night.Run(1);
        return before - patron.life;
    }
}
