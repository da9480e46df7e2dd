using LastOrders.Content;
using LastOrders.Rehearsals;

namespace LastOrders.Tests;

/// <summary>Balloons and bees.</summary>
public sealed class FloatingTests
{
    private static void Tie(EnemyBip victim, string limb) =>
        Balloons.Balloon.Make(victim.getBodyByName(limb)!.Object.ToWorld(new(0, 0.3f, 0)), Quaternion.Identity);

    [Fact]
    public void TwoBalloonsLiftNobodyAndThreeDoUntilOnePops()
    {
        using var night = Night.In(GameScene.AlleyBar); // under the open sky
        night.Run(3);
        var man = Sparring.Face(night.Manager.currentAliveEnemies[0], 3, fights: false);
        night.Run(0.5);
        float floor = man.GetRootPosition().Y, highest = 0;
        Tie(man, "lLowerArm");
        Tie(man, "rLowerArm");
        night.Run(4);
        Assert.Equal(2, man.attachedObjects.Count);
        Assert.Equal(floor, man.GetRootPosition().Y, 0.5f);

        Tie(man, "torso");
        for (int i = 0; i < 40; i++)
        {
            night.Run(0.5);
            highest = Math.Max(highest, man.GetRootPosition().Y - floor);
        }
        Assert.InRange(highest, 5, 14);
        Assert.True(man.GetRootPosition().Y < floor + 1 && man.attachedObjects.Count < 3);
    }
}
