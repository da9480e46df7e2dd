namespace LastOrders.Tests;

/// <summary>The telephone on the store's wall.</summary>
public sealed class StorePhoneTests
{
    /// <summary>Somebody hums, as soon as he is listened to.</summary>
    private sealed class Hum : IDisposable
    {
        public Hum(Action<ReadOnlySpan<float>> listen)
        {
            var sound = new float[Microphone.Rate * 2];
            for (int i = 0; i < sound.Length; i++) sound[i] = 0.4f * MathF.Sin(i * 0.1f);
            listen(sound);
        }

        public void Dispose() { }
    }

    [Theory, InlineData(false), InlineData(true)]
    public void WhoeverSpeaksIntoItIsHeardByTheWholeStore(bool isTorn)
    {
        using var night = Night.In(GameScene.WallMart);
        Microphone.Open = static listen => new Hum(listen);
        CameraRigs.SetCameraTfm(new(-6, 0, 12), Quaternion.Identity);
        night.Run(1);
        var phone = Scenes.FindAll<StorePhoneHandsetLogic>().Single();
        var hook = phone.Object.Position;
        var hand = night.Manager.playerBip!.rightEntityGrabber!;
        hand.StartGrab(phone.Get<GrabbableEntity>()!);
        night.Run(phone.phoneWelcomeAudioClip.Seconds + 2);
        Assert.False(phone.isHungUp);
        Assert.True(Recorder.IsRecording);

        if (isTorn) phone.phoneCordRope.Tear();
        night.RunUntil(() => phone.intercomAudioSource is { IsPlaying: true, Clip.Name: "intercomRecording" }, within: 13);
        Assert.False(Recorder.IsRecording);

        hand.OpenHand(ForceDropObject.force, true);
        phone.Get<RigidBody>()!.Teleport(hook, Quaternion.Identity);
        night.Run(0.1);
        Assert.True(phone.isHungUp);
        hand.StartGrab(phone.Get<GrabbableEntity>()!);
        night.Run(0.5);
        Assert.Equal(!isTorn, phone.Get<AudioSource>()!.IsPlaying); // a torn one has nothing to say
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(2, false)]
    public void WhoeverLooksAtItsHookAndLetsGoHangsItUp(float beside, bool isHungUp)
    {
        using var night = Night.In(GameScene.WallMart);
        night.Run(1);
        var hook = Phone.Object.Position;
        night.Manager.transferPlayerPosition(hook with { Y = 0 } - Vector3.UnitZ * 2.6f, Quaternion.Identity, true);
        night.Run(0.5);
        night.Manager.playerBip!.rightEntityGrabber!.StartGrab(Phone.Get<GrabbableEntity>()!);
        night.Run(1);
        Assert.False(Phone.isHungUp);
        night.LookAt(hook + Vector3.UnitX * beside);
        night.Run(0.1);
        night.Tap(Key.E, then: 0.5);
        Assert.Equal(isHungUp, Phone.isHungUp);
    }

    [Fact]
    public void AFriendsCallOpensNobodyElsesMicrophone()
    {
        using var table = Table.Of(2, Wire.Bad(), GameScene.WallMart);
        foreach (var seat in table.Seats) seat.Do(static () => Microphone.Open = static listen => new Hum(listen));
        table.Run(2);
        table[1].Do(static () => Peer.StandBefore(Phone.Object.Position, 1.2f));
        table.Run(1);
        table[1].Do(static () => PlayerBip.Local!.rightEntityGrabber!.StartGrab(Phone.Get<GrabbableEntity>()!));
        table.RunUntil(() => table[1].Ask(static () => Recorder.IsRecording), within: 12);
        table.Run(0.5);
        Assert.False(table[0].Ask(static () => Phone.isHungUp));
        Assert.False(table[0].Ask(static () => Recorder.IsRecording));
    }

    private static StorePhoneHandsetLogic Phone => Scenes.Find<StorePhoneHandsetLogic>()!;
}
