using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>Whoever wears one goes where the cuffs go.</summary>
public sealed class HandcuffTests : IDisposable
{
    private readonly Night night = Night.In(GameScene.ModernBar);
    private readonly HandCuff cuffs;

    public HandcuffTests()
    {
        night.Run(3);
        var made = Arrest.Handcuffs.Make(CameraRigs.cameraTransform!.Position + CameraRigs.cameraTransform.Forward, Quaternion.Identity);
        night.Manager.playerBip!.rightEntityGrabber!.StartGrab(made.Get<GrabbableEntity>()!);
        cuffs = made.Get<HandCuff>()!;
    }

    public void Dispose() => night.Dispose();

    private EnemyBip Before(int id, float distance)
    {
        var patron = Sparring.Face(night.Manager.getEnemyWithID(id)!, distance);
        night.Run(0.6);
        return patron;
    }

    private void Touch(EnemyBip patron, Func<bool> isDone)
    {
        for (int tries = 0; tries < 6 && !isDone(); tries++) // he steps about
        {
            Peer.LookAt(patron.getBodyByName("torso")!.Object.Position);
            night.Hold(0.8, Key.MouseRight);
            night.Run(0.3);
        }
        Assert.True(isDone());
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void WhoMeansNoHarmWearsOneAtTheFirstTouch(int id)
    {
        var patron = Sparring.Face(night.Manager.getEnemyWithID(id)!, 3, fights: false);
        night.Run(0.2);
        Peer.LookAt(patron.getBodyByName("torso")!.Object.Position);
        night.Hold(0.8, Key.MouseRight);
        Assert.True(patron.leftHandLock.Exists() || patron.rightHandLock.Exists());
    }

    /// <summary>They lie on a desk, between people who lean on it.</summary>
    [Fact]
    public void WhoeverStandsBesideThemIsntCaughtWhenSomebodyTakesThem()
    {
        night.Manager.playerBip!.rightEntityGrabber!.EndGrab();
        var patron = Sparring.Face(night.Manager.getEnemyWithID(1)!, 2, fights: false);
        night.Run(0.3);
        cuffs.Get<RigidBody>()!.IsKinematic = true;
        var arm = patron.getBodyByName("rLowerArm")!.Object.Position;
        var beside = arm + MathLib.Direction(CameraRigs.cameraTransform!.Position - arm) * 0.2f; // not in it, where no hand gets
        cuffs.Object.Position += beside - cuffs.Tip.Position;
        night.Run(0.1);
        night.LookAt(cuffs.Object.Position);
        night.Tap(Key.E, then: 2);
        Assert.True(cuffs.Get<objectController>()!.isGrabbed);
        Assert.False(patron.leftHandLock.Exists() || patron.rightHandLock.Exists());
    }

    /// <summary>Else nobody would strike: the others wait for the one whose turn it is.</summary>
    [Fact]
    public void ABoxerWithoutAFreeHandLeavesHisTurnToOthers()
    {
        night.Manager.playerBip!.rightEntityGrabber!.EndGrab(); // or he wears one already
        var boxer = Before(1, 3);
        boxer.Offense = Styles.Boxer("BarTalk").Offense;
        night.RunUntil(() => boxer.IsReadyToStrike, within: 8);
        boxer.leftHandLock = cuffs.Object;
        Assert.True(boxer.IsReadyToStrike);
        boxer.rightHandLock = cuffs.Object;
        Assert.False(boxer.IsReadyToStrike);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void ACuffedHandDoesntStrikeAndTheOtherOneDoes(bool isLeft)
    {
        var otis = Before(0, 3);
        (otis.leftHandLock, otis.rightHandLock) = (isLeft ? cuffs.Object : null, isLeft ? null : cuffs.Object);
        Assert.Equal(!isLeft, otis.actions.startPunch(new AIAnimation("Jab", 0, PunchBody.leftHand), isForce: true));
        Assert.Equal(isLeft, otis.actions.startPunch(new AIAnimation("Jab", 0, PunchBody.rightHand), isForce: true));
    }

    [Fact]
    public void OneHandAfterTheOtherAndHeGoesAlongUntilHeIsBeaten()
    {
        var otis = Before(0, 3);
        Touch(otis, () => otis.leftHandLock.Exists() || otis.rightHandLock.Exists());
        Touch(otis, () => otis.leftHandLock.Exists() && otis.rightHandLock.Exists());
        Assert.Equal(otis, cuffs.lockedEnemy);
        Assert.Null(cuffs.lockedEnemy2);

        var from = otis.getBodyByName("pelvis")!.Object.Position;
        night.Hold(1.5, Key.S);
        Assert.True(Vector3.Distance(from, otis.getBodyByName("pelvis")!.Object.Position) > 2, "He stayed behind.");
        Assert.True(otis.isHurting);
        foreach (var (hand, cuff) in new[] { ("lHand", otis.leftHandLock!), ("rHand", otis.rightHandLock!) })
            Assert.InRange(Vector3.Distance(otis.getBodyByName(hand)!.Object.Position, cuff.Position), 0, 0.15f);

        otis.setLife(0, false);
        night.Run(0.1);
        Assert.False(otis.leftHandLock.Exists() || otis.rightHandLock.Exists() || otis.isKeepHurting);
        Assert.Null(cuffs.lockedEnemy);
    }

    /// <summary>His other hand is in somebody else's.</summary>
    [Fact]
    public void WhoIsSetFreeTakesNobodyElsesCuffAlong()
    {
        var (otis, rico) = (Before(0, 8), night.Manager.getEnemyWithID(1)!);
        rico.WakeUp();
        night.Run(0.3);
        var others = new SceneObject("another cuff");
        Scenes.Add(others);
        cuffs.LockFromNetwork(otis, "lLowerArm");
        cuffs.LockFromNetwork(rico, "rLowerArm");
        otis.rightHandLock = others;
        cuffs.unlockHand(otis);
        night.Run(0.1);
        Assert.Equal((null, others), (otis.leftHandLock, otis.rightHandLock));
        Assert.Equal(rico, cuffs.lockedEnemy2);
        Assert.True(rico.getBodyByName("rHand")!.Object.Has<DriveJoint>());
    }
}
