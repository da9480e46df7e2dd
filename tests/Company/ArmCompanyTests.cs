using static LastOrders.Rehearsals.Peer;

namespace LastOrders.Tests;

/// <summary>What friends see of one another's arms. Seat 0 is the host's.</summary>
public sealed class ArmCompanyTests
{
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
}
