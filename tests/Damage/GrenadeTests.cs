using LastOrders.Content;

namespace LastOrders.Tests;

public sealed class GrenadeTests
{
    [Theory, InlineData(1), InlineData(4)]
    public void WhoeverStandsBesideAGrenadeIsOutAndWhoeverIsFartherOffFliesThroughTheRoom(int seed)
    {
        using var night = Night.In(GameScene.ModernBar, seed);
        night.Run(3);
        var middle = night.Manager.boundFightArea!.Position with { Y = 0 };
        EnemyBip[] men = [.. night.Manager.currentAliveEnemies.Where(static one => !one.isFemale).Take(4)];
        for (int i = 0; i < men.Length; i++)
        {
            Sparring.Face(men[i], 6);
            men[i].agent!.Warp(middle + Vector3.Transform(Vector3.UnitZ * (i == 3 ? 6 : 2 + i * 0.7f), Yaw.Turn(i * MathF.PI / 2)));
            men[i].marionette!.Rebuild();
        }
        night.Run(0.3);
        Vector3[] stood = [.. men.Select(static man => man.GetRootPosition())];
        var grenade = Fireworks.Grenade.Make(middle + Vector3.UnitY * 0.5f, Quaternion.Identity).Get<GrenadeController>()!;
        night.Run(0.05);
        grenade.SetPinDetached();
        grenade.ExplodeActivate(null);
        night.Run(2);
        Assert.True(men.Take(3).Count(static man => man.isDead) >= 2, string.Join(' ', men.Select(static man => man.life)));
        Assert.All(men, static man => Assert.True(man.isFallDown));
        Assert.True(Vector3.Distance(stood[3], men[3].GetRootPosition()) > 6);
        Assert.False(night.Manager.playerBip!.isFallDown);
    }
}
