namespace LastOrders.Tests;

/// <summary>What friends see of one another's hands, and that they speak.</summary>
public sealed class SignCompanyTests
{
    [Fact]
    public void EachSeesTheOthersGesturesHisPhoneAndThatHeSpeaks()
    {
        using var table = Table.Of(2, Wire.Bad());
        table.Run(3);
        for (int me = 0; me < 2; me++)
        {
            int friend = 1 - me;
            foreach (var (right, down, shown) in ((int, int, int)[])[(0, 0, 2), (0, -12, 3), (12, -12, 1), (12, 0, 8), (12, 12, 10), (-12, 12, 9), (-12, 0, 4), (-12, -12, 0)])
            {
                table[me].Do(static () => Input.Press(Key.T));
                for (int i = 0; i < 6; i++)
                {
                    table[me].Do(() => Input.MoveMouse(right, down));
                    table.Step();
                }
                table.Run(0.7);
                Assert.Equal(shown, table[friend].Ask(static () => (int)Friend().GetHandGesture(PlayerHand.RightHand)));
                table[me].Do(static () => Input.Release(Key.T));
                table.Run(0.4);
            }
            table[me].Do(static () => Peer.Tap(Key.Tab));
            table.Run(1);
            Assert.True(table[friend].Ask(static () => Friend().HoldsPhone && Scenes.Find("friend's phone") is { IsActive: true }));
            table[me].Do(static () => Peer.Tap(Key.Tab));
            table.Run(1);
            Assert.False(table[friend].Ask(static () => Friend().HoldsPhone));

            table[me].Do(static () => PlayerTalkingStatus.Post(GameManager.instance!.playerBip!.network!.entity, true));
            table.Run(0.3);
            Assert.True(table[friend].Ask(static () => Friend().isTalking && Scenes.Find<NameCard>()!.ShowsVoice));
        }
    }

    private static PlayerBip Friend() => GameManager.instance!.players.Find(static player => player is { isNetworked: true })!;
}
