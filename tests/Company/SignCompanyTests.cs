using static LastOrders.Rehearsals.Peer;

namespace LastOrders.Tests;

/// <summary>What friends see of one another's hands, and that they speak.</summary>
public sealed class SignCompanyTests
{
    [Fact]
    public void EachSeesTheOthersGesturesHisPhoneAndThatHeSpeaks()
    {
        using var table = Table.Of(2, Wire.Bad());
        table.Run(3);
        table[0].Do(static () =>
        {
            foreach (var patron in GameManager.instance!.currentAliveEnemies.ToArray()) patron.Object.Root.DestroyNow(); // one of the signs is an insult
        });
        for (int me = 0; me < 2; me++)
        {
            int friend = 1 - me;
            foreach (var (right, down, shown) in ((int, int, int)[])[(0, 0, 2), (0, -12, 3), (12, -12, 1), (12, 0, 8), (12, 12, 10), (-12, 12, 9), (-12, 0, 4),
                (-12, -12, 0)])
            {
                table[me].Do(static () => Input.Press(Key.T));
                for (int i = 0; i < 6; i++)
                {
                    table[me].Do(() => Input.MoveMouse(right, down));
                    table.Step();
                }
                table.Run(0.7);
                Assert.Equal(shown, table[friend].Ask(static () => (int)Friend.GetHandGesture(PlayerHand.RightHand)));
                table[me].Do(static () => Input.Release(Key.T));
                table.Run(0.4);
            }
            Assert.Equal(HandGestures.Fist, table[friend].Ask(static () => Friend.GetHandGesture(PlayerHand.RightHand)));
            table[me].Do(static () => Peer.Tap(Key.Tab));
            table.Run(1);
            Assert.True(table[friend].Ask(static () => Friend.HoldsPhone && Scenes.Find("friend's phone") is { IsActive: true }));
            table[me].Do(static () => Peer.Tap(Key.Tab));
            table.Run(1);
            Assert.False(table[friend].Ask(static () => Friend.HoldsPhone));
            foreach (int screen in (int[])[me, friend])
                Assert.Equal(HandGestures.Fist, table[screen].Ask(() => (screen == me ? PlayerBip.Local! : Friend).GetHandGesture(PlayerHand.RightHand)));

            table[me].Do(static () => PlayerTalkingStatus.Post(PlayerBip.Local!.network!.entity, true));
            table.Run(0.3);
            Assert.True(table[friend].Ask(static () => Friend.isTalking && Scenes.Find<NameCard>()!.ShowsVoice));
        }
    }

    [Fact]
    public void PatronsSayTheSameToEverybody()
    {
        using var table = Table.Of(2, Wire.Bad());
        List<string>[] heard = [[], []];
        for (int i = 0; i < 200; i++)
        {
            table.Run(0.1);
            for (int seat = 0; seat < 2; seat++) heard[seat].AddRange(table[seat].Ask(static () => Heard(DialogType.Casual)).Except(heard[seat]));
        }
        Assert.True(heard[0].Count > 2, $"{heard[0].Count} lines");
        Assert.InRange(heard[0].Except(heard[1]).Count(), 0, 1); // the last one may still be on its way
        Assert.Empty(heard[1].Except(heard[0]));
    }

    /// <summary>Also words that come of what only the host decides.</summary>
    [Fact]
    public void EverybodyHearsHowABeatenPatronTakesIt()
    {
        using var table = Table.Of(2, Wire.Bad());
        table.Run(3);
        table[0].Do(static () => GameManager.instance!.currentAliveEnemies[0].GiveUp());
        string said = table[0].Ask(static () => GameManager.instance!.currentAliveEnemies[0].emotionSystem!.expression.lip!.Line!.Text);
        table.RunUntil(() => table[1].Ask(() => GameManager.instance!.currentAliveEnemies.Exists(one => one.emotionSystem!.expression.lip!.Line?.Text == said)),
            within: 1);
    }

    /// <summary>Each peer drew a line of its own, and two friends at one bar heard him complain of different things.</summary>
    [Fact]
    public void EverybodyHearsTheSameFromWhoeverIsHit()
    {
        using var table = Table.Of(2, Wire.Bad());
        table.Run(3);
        List<string>[] heard = [[], []];
        for (int blow = 0; blow < 6; blow++)
        {
            int striker = blow % 2, victim = blow;
            table[striker].Do(() => Peer.StandBefore(HeadOf(victim), away: 2.6f));
            table.Run(0.3);
            table[striker].Do(() => new Blow(Patron(victim).getBodyByName("torso")!, Patron(victim).GetRootPosition(), new(20, 0, 0), 5)
            {
                By = PlayerBip.Local,
            }.Land());
            for (int i = 0; i < 15; i++)
            {
                table.Run(0.1);
                for (int seat = 0; seat < 2; seat++) heard[seat].AddRange(table[seat].Ask(static () => Heard(DialogType.BeingHit)).Except(heard[seat]));
            }
        }
        Assert.True(heard[0].Count > 2, $"{heard[0].Count} lines");
        Assert.Equal(heard[0].Order(), heard[1].Order());
    }

    /// <summary>Only the host's reacts to a spray or a current, and of what annoys him each peer finds out by itself: he has one mouth for all.</summary>
    [Fact]
    public void EverybodyHearsWhatAPatronSaysToWhatBefallsHim()
    {
        using var table = Table.Of(2, Wire.Bad());
        table.Run(3);
        table[0].Do(static () =>
            Patron(0).PlayReaction(new SimpleReactionData { name = "Sprayed", AnimationName = "Cover", dialogType = DialogType.BeingHit }));
        foreach (var seat in table.Seats) seat.Do(static () => Patron(1).emotionSystem!.startDialog(DialogType.Miss, 0, -1, true));
        table.Run(0.4);
        foreach (var type in (DialogType[])[DialogType.BeingHit, DialogType.Miss])
        {
            Assert.Single(table[0].Ask(() => Heard(type)));
            Assert.Equal(table[0].Ask(() => Heard(type)), table[1].Ask(() => Heard(type)));
        }
    }

    [Fact]
    public void EverybodySeesWhoIsAngry()
    {
        using var table = Table.Of(2, Wire.Bad());
        table.Run(3);
        table[0].Do(static () => GameManager.instance!.Quarrel.MakeEnemyAggressive(GameManager.instance.currentAliveEnemies[0]));
        table.RunUntil(Angry, within: 3);

        bool Angry() => table[1].Ask(static () => GameManager.instance!.currentAliveEnemies.Exists(static one =>
            one is { State: EnemyState.Combat, emotionSystem.expression: { } face }
                && (face.currentEmotionID == face.angryEmotionID || face.currentEmotionID == face.angryEmotion2ID))); // the latter while he says so
    }

    private static List<string> Heard(DialogType type) =>
    [
        .. from guest in GameManager.instance!.currentAliveEnemies
           let face = guest.emotionSystem!.expression
           where face.lip?.Line is { } line && face.Lines(type).Contains(line)
           select $"{guest.Object.Root.Name}: {face.lip!.Line!.Text}",
    ];

    [Fact]
    public void WhoeverStrikesAFriendInTheFaceAgainAndAgainFloorsHim()
    {
        using var table = Table.Of(2, Wire.Bad());
        table[0].Do(static () => GameManager.instance!.transferPlayerPosition(new(0, 0, 0), Yaw.Turn(MathF.PI / 2), true));
        table[1].Do(static () => GameManager.instance!.transferPlayerPosition(new(2.8f, 0, 0), Yaw.Turn(-MathF.PI / 2), true));
        table.Run(2);
        for (int blow = 0; blow < 8 && !table[0].Ask(static () => PlayerBip.Local!.isFallDown); blow++)
        {
            for (int look = 0; look < 2; look++)
            {
                table[1].Do(static () => Peer.LookAt(Friend.getBodyByName("head")!.Object.Position));
                table.Run(0.1);
            }
            table[1].Do(static () => Peer.Tap(Key.MouseLeft));
            table.Run(1);
            if (blow == 0) Assert.InRange(table[0].Ask(static () => PlayerBip.Local!.life), 65, 98);
        }
        table.Run(0.5);
        Assert.True(table[0].Ask(static () => PlayerBip.Local!.isFallDown) && table[1].Ask(static () => Friend.isFallDown));
        table.ExpectNoComplaints();
    }
}
