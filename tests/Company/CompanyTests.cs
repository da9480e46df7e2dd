using static LastOrders.Rehearsals.Peer;

namespace LastOrders.Tests;

/// <summary>What friends see and hear of one another. Seat 0 is the host's.</summary>
public sealed class CompanyTests
{
    /// <summary>Nobody lifts him up yet.</summary>
    [Fact]
    public void ABeginnerWhoWaitsForFriendsHasHisHelmetAndTheySeeIt()
    {
        using var table = Table.Of(1, Wire.Bad());
        table[0].Do(static () => PlayerProgressionManager.instance!.knowsHisWay = false);
        table[0].Do(static () => GameManager.instance!.RestartBar());
        table.Run(4);
        table.RunUntil(() => table[0].Ask(static () => Peer.IsReady && BaseWearable.Of(PlayerBip.Local!).Any()), within: 60);
        var friend = table.Join();
        table.RunUntil(() => friend.Ask(static () => Peer.IsReady && BaseWearable.Of(Friend).Any()), within: 60);
        Assert.False(friend.Ask(static () => BaseWearable.Of(PlayerBip.Local!).Any()));
    }

    /// <summary>Made to measure on the body that the others see, a moment later; and taken off again.</summary>
    [Fact]
    public void WhatSomebodyPutsOnIsSeenByHisFriend()
    {
        using var table = Table.Of(2, Wire.Bad());
        var (host, guest) = (table[0], table[1]);
        table.Run(2);
        host.Do(static () => PlayerBip.Local!.costumization!.SelectCustomizeItem(CustomizationItemsType.bracelet, 0));
        host.Do(static () => PlayerBip.Local!.costumization!.SelectCustomizeItem(CustomizationItemsType.tatto, 0));
        table.RunUntil(() => guest.Ask(static () => Wears("row") && Wears("tattoo")), within: 5);
        host.Do(static () => PlayerBip.Local!.costumization!.SelectCustomizeItem(CustomizationItemsType.bracelet, -1));
        table.RunUntil(() => guest.Ask(static () => !Wears("row") && Wears("tattoo")), within: 5);

        static bool Wears(string name) =>
            Friend.Object.Root.GetAllBelow<View>(inactive: true).Any(view => view.Object.Name == name || view.Object.Parent?.Name == name);
    }

    /// <summary>An arm that strikes is longer for that moment; what is made to measure then shall fit it at rest.</summary>
    [Fact]
    public void BeadsFitWhoeverStrikesWhileHisFriendMeetsHim()
    {
        using var table = Table.Of(2);
        var (host, guest) = (table[0], table[1]);
        table.Run(2);
        float atRest = guest.Ask(Width);
        host.Do(static () => Input.Press(Key.MouseRight)); // a swing: a jab that meets nobody hardly stretches the arm
        table.Run(0.8);
        host.Do(static () => Input.Release(Key.MouseRight));
        table.RunUntil(() => guest.Ask(static () => Friend.animator!.Bone("rHand").LocalPosition.Length() > 1), within: 1);
        Assert.Equal(atRest, guest.Ask(Width), 0.001f);

        static float Width()
        {
            Friend.costumization!.ChangeCosmeticObject(CustomizationItemsType.bracelet, 0);
            return Friend.animator!.Bone("rLowerArm").Children.Last(static worn => worn.Name == "row").Children.Max(static bead => bead.LocalPosition.Length());
        }
    }

    [Fact]
    public void WhoComesLaterSeesWhatAnotherGuestWears()
    {
        using var table = Table.Of(2, Wire.Bad(), GameScene.SaloonBar);
        table.Run(2);
        table[1].Do(static () => PlayerBip.Local!.costumization!.SelectCustomizeItem(CustomizationItemsType.bracelet, 1));
        table[1].Do(static () => Scenes.FindAll<HatProp>().First(static hat => !hat.isBeingWorn).PutOn(PlayerBip.Local!));
        table.RunUntil(() => table[0].Ask(static () => BaseWearable.Of(Friend).Any()), within: 1);
        var late = table.Join();
        table.RunUntil(() => late.Ask(static () => Peer.IsReady), within: 60);
        table.RunUntil(() => late.Ask(static () => GameManager.instance!.players.Exists(static player => BaseWearable.Of(player).Any())), within: 5);
        table.RunUntil(() => late.Ask(static () => GameManager.instance!.players.Exists(static player =>
            player.costumization!.GetCustomizationItemObject(CustomizationItemsType.bracelet)[1].isSelected)), within: 5);
    }

    private static EnemyBip? hank;

    [Fact]
    public void WhoeverGetsANewFaceIsMadeAnewForAll()
    {
        using var table = Table.Of(2, Wire.Bad());
        table.Run(3);
        foreach (var seat in table.Seats) seat.Do(static () => hank = Patron(3));
        int before = table[0].Ask(static () => GameManager.instance!.currentAliveEnemies.Count);
        table[0].Do(static () => CharacterSpawnManager.instance!.ResetCharacter("Hank"));
        table.RunUntil(() => table.All(static () => GameManager.instance!.getEnemyWithID(3) is { characterIsReady: true } other && other != hank), within: 4);
        table.Run(1);
        foreach (var seat in table.Seats) Assert.Equal(before, seat.Ask(static () => GameManager.instance!.currentAliveEnemies.Count));
        table.ExpectNoComplaints();
    }

    /// <summary>Bodies that nobody plays tonight are out for a drink. Two of one kind, and nobody would know which is his friend.</summary>
    [Fact]
    public void NobodyMeetsHisFriendsTwin()
    {
        using var table = Table.Of(3, Wire.Bad(), GameScene.Carnival);
        table.Run(3);
        foreach (var seat in table.Seats) Assert.Equal("Kai, Paloma, Todd | Tracy", seat.Ask(Doubles));

        static string Doubles()
        {
            string[] bodies = [.. PlayerCharacterSelection.instance!.characters.Select(static one => one.characterPrefab.Name)];
            var patrons = Bipedal.Known.OfType<EnemyBip>().Where(static one => one.Exists()).Select(static one => one.realName);
            return string.Join(", ", GameManager.instance!.players.Select(static player => player.network!.Object.Name).Order())
                + " | " + string.Join(", ", patrons.Where(bodies.Contains).Order());
        }
    }

    /// <summary>After he has read with whom he is. Whoever never chose a body misses nothing.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void WhoeverHasToBeSomebodyElseThanHeChoseReadsIt(bool hasChosen)
    {
        using var table = Table.Of(2);
        var guest = table[1];
        if (hasChosen) guest.Do(static () => GameGlobeData.currentSelectedCharacter = 0);
        guest.Do(static () => GameGlobeData.currentPlayerCharacterID = 0);
        guest.Do(static () => MultiplayerManager.instance!.connectHost($"{GameGlobeData.RoomInvitePrefix}_table"));
        table.RunUntil(() => guest.Ask(static () => Conduit.Connections.Count == 0), within: 5);
        List<string> read = [];
        table.RunUntil(() =>
        {
            string card = guest.Ask(static () => Conduit.Connections.Count == 1 ? Scenes.Find<Comings>()?.Card?.Text ?? "" : "");
            if (card != "" && !read.Contains(card)) read.Add(card);
            return read.Count > 0 && card == "";
        }, within: 40);
        Assert.EndsWith(" is here.", read[0]);
        Assert.Equal(hasChosen ? ["Todd is taken. You are Kai here."] : [], read[1..]);
    }

    [Fact]
    public void WhoeverIsTheOnlyOneOfHisKindStaysHimself()
    {
        using var table = Table.Of(1);
        table[0].Do(static () => PlayerCharacterSelection.instance!.switchPlayerCharacter(2));
        table.Run(5);
        var friend = table.Join();
        table.RunUntil(() => friend.Ask(static () => Peer.IsReady), within: 60);
        Assert.Equal("Todd", friend.Ask(static () => PlayerBip.Local!.Object.Root.Name));
    }

    [Fact]
    public void WhoeverBecomesSomebodyElseInTheStreetDoesntMeetHerThere()
    {
        using var night = Night.In(GameScene.MainMenu);
        night.RunUntil(static () => Palomas == 1, within: 10);
        PlayerCharacterSelection.instance!.switchPlayerCharacter(2);
        night.RunUntil(static () => PlayerBip.Local?.Object.Root.Name == "Paloma", within: 5);
        night.Run(1);
        Assert.Equal(0, Palomas);
    }

    private static int Palomas => Bipedal.Known.OfType<EnemyBip>().Count(static one => one.Exists() && one.realName == "Paloma");

    /// <summary>Some systems open one that isn't there, and never hand on a sound.</summary>
    [Fact]
    public void WhoeverHasNoMicrophoneIsntShownToSpeak()
    {
        using var table = Table.Of(2);
        table[1].Do(static () => Microphone.Open = static _ => new MemoryStream());
        table.Run(2);
        Assert.False(table[1].Ask(static () => VoiceChat.instance!.IsOpen));
        Assert.False(table[0].Ask(static () => Friend.isTalking));
    }

    /// <summary>From where his head is, and only while he wants to be heard.</summary>
    [Fact]
    public void AGuestIsHeardByHisFriends()
    {
        using var table = Table.Of(3, Wire.Bad(), GameScene.MainMenu);
        var (host, guest, other) = (table[0], table[1], table[2]);
        foreach (var seat in (Seat[])[host, other])
            seat.Do(static () => VoiceChat.instance!.Hear(new(1, 30_000, new byte[9]))); // whoever sat there before him talked a lot
        guest.Do(static () => Microphone.Open = static listen => new Hummer(listen));
        guest.Do(static () => GameGlobeData.SetMultiplayerChatSettingOn(true));
        foreach (var seat in (Seat[])[host, other]) Assert.True(Comes(() => seat.Ask(static () => Loudness()) is > 0.05f and < 0.6f));
        Assert.True(Comes(() => host.Ask(static () => Hertz()) is > 180 and < 230));
        guest.Do(static () => PlayerBip.Local!.Voice!.Pitch = 1.7f); // he has breathed something
        Assert.True(Comes(() => host.Ask(static () => Hertz()) is > 310 and < 390));
        guest.Do(static () => GameGlobeData.SetMultiplayerChatSettingOn(false));
        Assert.True(Comes(() => host.Ask(static () => Loudness()) == 0));

        // Sound is packed and unpacked on threads of their own, and gathers before it is played.
        bool Comes(Func<bool> isSo)
        {
            for (int i = 0; i < 30; i++)
            {
                table.Run(1);
                Thread.Sleep(20);
                if (isSo()) return true;
            }
            return false;
        }

        static float Loudness() => Heard().Max();

        static float Hertz()
        {
            var heard = Heard();
            return heard.Zip(heard.Skip(1))
                .Count(static pair => pair.First < 0 && pair.Second >= 0) * (float)AudioClip.Rate
                / Math.Max(1, Array.FindLastIndex(heard, static sample => sample != 0));
        }

        static float[] Heard()
        {
            var samples = new float[24_000];
            foreach (var live in GameManager.instance!.players.Select(static player => player.Voice!.Clip?.Live).OfType<LiveSound>()) live.Read(samples);
            return samples;
        }
    }

    /// <summary>A microphone that hears somebody hum.</summary>
    private sealed class Hummer : IDisposable
    {
        private readonly Timer timer;
        private int at;

        public Hummer(Action<ReadOnlySpan<float>> listen) => timer = new(_ =>
        {
            float[] hum = new float[320];
            lock (this)
            {
                for (int i = 0; i < hum.Length; i++) hum[i] = 0.3f * MathF.Sin(at++ * 0.08f);
                listen(hum);
            }
        }, null, 0, 5);

        public void Dispose() => timer.Dispose();
    }
}
