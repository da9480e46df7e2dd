using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>With friends the night there ends without him. If he is ever called, everybody sees him.</summary>
public sealed class BossCompanyTests
{
    [Fact]
    public void EverybodySeesHimWhereTheHostHasHim()
    {
        using var table = Table.Of(2, scene: GameScene.PoliceStation);
        var (host, guest) = (table[0], table[1]);
        table.Run(1);
        host.Do(static () => BossManager.instance!.SpawnBoss());
        table.Run(0.5);
        host.Do(static () => Scenes.Find<BossDoor>()!.OpenDoor());
        table.Run(7);
        var there = host.Ask(static () => Scenes.Find<BossBip>()!.animator!.Object.Position);
        var seen = guest.Ask(static () => Scenes.Find<BossBip>()!.animator!.Object.Position);
        Assert.True(there.X < 30, $"he hasn't come out: {there}");
        Assert.True(Vector3.Distance(there, seen) < 1, $"host {there}, guest {seen}");

        // What falls off him is one thing for all: else a friend would see it in nobody's hand.
        host.Do(static () =>
        {
            var arm = Scenes.FindAll<DamageableBodyPart>().First(static part => part.partType == DestructibleBodyPartType.rightArm);
            for (int i = 0; i < 20 && !arm.isBroken; i++) BreakOff(arm);
        });
        table.Run(1);
        Assert.Equal(host.Ask(static () => Arm?.NetworkId), guest.Ask(static () => Arm?.NetworkId));
        Assert.NotNull(host.Ask(static () => Arm?.NetworkId));
    }

    [Fact]
    public void TheSergeantMindsAGuestsWaterToo()
    {
        using var table = Table.Of(2, scene: GameScene.PoliceStation);
        var (host, guest) = (table[0], table[1]);
        table.Run(3);
        int pistol = host.Ask(static () => Peer.Put(Fair.WaterPistol, Peer.Friend.getPlayerHeadPosition() - Vector3.UnitY));
        table.RunUntil(() => guest.Ask(() => Peer.Thing(pistol) is not null), within: 0.5);
        guest.Do(() => Peer.MyHand.StartGrab(Peer.Thing(pistol)!.Get<GrabbableEntity>()!));
        guest.Do(static () => Peer.StandBefore(Sergeant.animator!.Object.Position, 5));
        for (int i = 0; i < 4; i++)
        {
            table.Run(0.2);
            guest.Do(static () => Peer.LookAt(Sergeant.getBodyByName("torso")!.Object.Position));
        }
        Assert.False(host.Ask(static () => Sergeant.isInCombat()));
        guest.Do(static () => Input.Press(Key.MouseRight));
        table.RunUntil(() => host.Ask(static () => Sergeant.isInCombat()), within: 3);
    }

    private static AIBip Sergeant => Bipedal.Known.OfType<AIBip>().First(static body => body is not BossBip);

    private static ConduitEntity? Arm =>
        GrabbableEntity.Known.FirstOrDefault(static thing => thing.Object.Name == "Police.rightArm")?.Get<ConduitEntity>();

    private static void BreakOff(DamageableBodyPart part)
    {
        part.minTimeBetweenHits = 0;
        part.DealDamage(100, default);
    }
}
