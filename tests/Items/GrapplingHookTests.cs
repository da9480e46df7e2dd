using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>An arm two units longer than the own one, for as long as it has air in it.</summary>
public sealed class GrapplingHookTests : IDisposable
{
    private readonly Night night = Night.In(GameScene.ModernBar);
    private readonly grapplingHook hook;

    public GrapplingHookTests()
    {
        night.Run(3);
        var made = Guns.GrapplingHook.Make(CameraRigs.cameraTransform!.Position + CameraRigs.cameraTransform.Forward, Quaternion.Identity);
        Hand.StartGrab(made.Get<GrabbableEntity>()!);
        hook = made.Get<grapplingHook>()!;
    }

    public void Dispose() => night.Dispose();

    private EntityGrabber Hand => night.Manager.playerBip!.rightEntityGrabber!;

    [Fact]
    public void WhomItCatchesComesAndFallsWhenItOpens()
    {
        var otis = Sparring.Face(night.Manager.getEnemyWithID(0)!, 4.4f);
        night.Run(0.6);
        Vector3 Hips() => otis.getBodyByName("pelvis")!.Object.Position;
        Peer.LookAt(otis.getBodyByName("torso")!.Object.Position);
        night.Run(0.3);
        Input.Press(Key.MouseRight);
        for (int i = 0; i < 24 && !hook.Claw.isHoldingSomething; i++) night.Run(0.05);
        Assert.True(hook.Claw.isHoldingSomething && otis.isDragging);
        float far = Vector3.Distance(Hips(), Hand.Object.Position);
        Input.Release(Key.MouseRight);
        night.RunUntil(() => Vector3.Distance(Hips(), Hand.Object.Position) < far - 0.5f, within: 1.2); // then he swings to and fro
        Assert.Equal(6, hook.currentBulletCount);
        night.Hold(0.3, Key.MouseRight);
        Assert.False(hook.Claw.isHoldingSomething || otis.isDragging);
        Assert.True(otis.isFallDown);
    }

    [Fact]
    public void WithItsTimerItLetsGoByItself()
    {
        var otis = Sparring.Face(night.Manager.getEnemyWithID(0)!, 4.4f);
        night.Run(0.6);
        hook.Claw.activeTimer = true;
        Peer.LookAt(otis.getBodyByName("torso")!.Object.Position);
        night.Run(0.3);
        night.Hold(1.2, Key.MouseRight);
        Assert.True(hook.Claw.isHoldingSomething);
        night.Run(2.5);
        Assert.True(hook.Claw.isHoldingSomething);
        night.Run(1);
        Assert.False(hook.Claw.isHoldingSomething || otis.isDragging);
    }

    /// <summary>It is turned against somebody, and then swung at him on its way back.</summary>
    [Fact]
    public void WhatStopsItsShaftDoesNotDrawItOutOfTheHand()
    {
        var eye = CameraRigs.cameraTransform!;
        Peer.LookAt(eye.Position + eye.Forward * 3 + eye.Right * 3);
        Sparring.Face(night.Manager.getEnemyWithID(0)!, 2.6f, aside: -2.6f);
        night.Run(0.5);
        Input.Press(Key.MouseRight);
        night.Run(1.1);
        bool isStopped = false;
        for (int i = 0; i < 120; i++)
        {
            if (i < 40) Input.MoveMouse(-30, 0);
            if (i == 70) Input.Release(Key.MouseRight);
            if (i == 71) Input.Press(Key.F);
            if (i == 75) Input.Release(Key.F);
            night.Run(1 / 60.0);
            isStopped |= i < 70 && hook.Get<RigidBody>()!.IsTouching;
            float away = Vector3.Distance(hook.Object.Child(GrabbableEntity.GrabPointRight)!.Position, Hand.GetAttachSocket().Position);
            Assert.True(away < 0.4f, $"{away} at {i}");
        }
        Assert.True(isStopped);
    }

    [Fact]
    public void NobodyHangsForEverInOneThatWasDropped()
    {
        var otis = Sparring.Face(night.Manager.getEnemyWithID(0)!, 4.4f);
        night.Run(0.6);
        Peer.LookAt(otis.getBodyByName("torso")!.Object.Position);
        night.Run(0.3);
        Input.Press(Key.MouseRight);
        for (int i = 0; i < 24 && !hook.Claw.isHoldingSomething; i++) night.Run(0.05);
        Hand.OpenHand(ForceDropObject.force, true);
        night.Run(1);
        Assert.True(otis.isDragging);
        night.Run(3);
        Assert.False(otis.isDragging || hook.Claw.isHoldingSomething);
    }

    [Fact]
    public void AnEmptyOneDropsOutOfTheHand()
    {
        CameraRigs.SetCameraTfm(new(0, 0, -4), Quaternion.Identity);
        Peer.LookAt(CameraRigs.cameraTransform!.Position + new Vector3(0, 4, 6));
        night.Run(0.5);
        for (int i = 0; i < 6; i++)
        {
            Assert.NotNull(Hand.GetCurrentGrabbableEntity());
            night.Hold(1.2, Key.MouseRight);
            night.Run(1.1);
        }
        Assert.Equal(0, hook.currentBulletCount);
        night.Hold(0.2, Key.MouseRight);
        Assert.Null(Hand.GetCurrentGrabbableEntity());
    }
}
