using LastOrders.Content;
using static LastOrders.Rehearsals.Peer;

namespace LastOrders.Tests;

/// <summary>What friends see of one another's arms. Seat 0 is the host's.</summary>
public sealed class ArmCompanyTests
{
    private static ConduitEntity? Me => PlayerBip.Local!.network!.entity;

    /// <summary>However tall he has made himself: the fists of a tall one are farther from his eyes, those of a small one always near them.</summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(56, 1)]
    [InlineData(100, 0)]
    public void AFriendsFistsStandBeforeHisFaceAsLongAsHeGuards(int height, int who)
    {
        using var table = Table.Of(2, Wire.Bad());
        var (friend, sees) = (table[who], table[1 - who]);
        friend.Do(() => PlayerBip.Local!.heightController!.UpdateOffsetAndResizePuppet(height));
        table.Run(5);
        Assert.False(sees.Ask(static () => Friend.isGuarding));
        Assert.InRange(sees.Ask(LowerFist), -3, -1.5f);

        friend.Do(static () => Input.Press(Key.Space));
        table.Run(0.5);
        for (int i = 0; i < 10; i++)
        {
            Assert.True(sees.Ask(static () => Friend.isGuarding));
            Assert.InRange(sees.Ask(LowerFist), -0.8f, 0);
            table.Run(0.3);
        }

        // from his eyes, as if he were of the usual height
        static float LowerFist() => (Math.Min(Friend.animator!.Bone("lHand").Position.Y, Friend.animator.Bone("rHand").Position.Y)
            - Friend.playerHeadController!.Object.Position.Y) / Friend.Object.Scale.Y;
    }

    /// <summary>Nobody here says it like that, but his friends understand him, and his own body has heard nothing.</summary>
    [Fact]
    public void WhoeverNamesASideInPlaceOfHisHandIsUnderstood()
    {
        using var table = Table.Of(2);
        var (sees, friend) = (table[0], table[1]);
        int bottle = sees.Ask(static () => Put(Barware.BeerBottle, Friend.getPlayerHeadPosition() + Vector3.UnitY));
        table.Run(0.2);
        friend.Do(() => PlayerGrabPC.Post(Me, false, Thing(bottle)!.Get<ConduitEntity>()));
        table.Run(0.2);
        Assert.True(sees.Ask(() => Friend.rightEntityGrabber!.GetCurrentGrabbableEntity()?.Object == Thing(bottle)));
        Assert.Null(friend.Ask(static () => MyHand.GetCurrentGrabbableEntity()?.Object.Name));

        friend.Do(static () => PlayerThrowPC.Post(Me, false, default));
        friend.Do(static () => PlayerPunchPc.Post(Me, 4));
        table.Run(0.2);
        Assert.Null(sees.Ask(static () => Friend.rightEntityGrabber!.GetCurrentGrabbableEntity()?.Object.Name));
        Assert.Equal("fp_off_punch_l_hook", sees.Ask(static () => Friend.animator!.State));
        Assert.NotEqual("fp_off_punch_l_hook", friend.Ask(static () => PlayerBip.Local!.animator!.State));
        table.Run(2);
        Assert.Equal("Idle", sees.Ask(static () => Friend.animator!.State));
    }

    /// <summary>Not across his knuckles: friends see a thing in the hollow of his hand, where he sees it himself.</summary>
    [Theory]
    [InlineData("BeerBottle", 0)]
    [InlineData("PoolCue", 1)]
    [InlineData("Revolver", 1)]
    public void AFriendsThingLiesInHisHandAsHeSeesIt(string name, int who)
    {
        using var table = Table.Of(2);
        var (holder, sees) = (table[who], table[1 - who]);
        int thing = table[0].Ask(() => Put(Catalogue.Named(name), Friend.getPlayerHeadPosition() + Vector3.UnitY));
        table.Run(0.2);
        holder.Do(() => MyHand.StartGrab(Thing(thing)!.Get<GrabbableEntity>()!));
        table.Run(2);
        var (own, seen) = (holder.Ask(() => InHand(PlayerBip.Local!, thing)), sees.Ask(() => InHand(Friend, thing)));
        Assert.True(Vector3.Distance(own, seen) < 0.06f, $"He sees it at {own}, his friend at {seen}.");

        holder.Do(static () => Tap(Key.E));
        table.Run(2);
        Assert.Equal(0, sees.Ask(static () => Vector3.Distance(Friend.animator!.Bone("rHand").Position, Friend.getBodyByName("rHand")!.Object.Position)), 0.03f);

        static Vector3 InHand(PlayerBip body, int thing)
        {
            var wrist = body.animator!.Bone("rHand");
            return Vector3.Transform(Thing(thing)!.Position - wrist.Position, Quaternion.Conjugate(wrist.Rotation));
        }
    }
}
