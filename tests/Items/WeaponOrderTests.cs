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

    /// <summary>The middle one of those that meet him: large things sometimes swing past, and some meet him twice.</summary>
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
        night.Run(1);
        return before - patron.life;
    }
}
