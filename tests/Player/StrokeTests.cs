using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>What the keys make of a blow: it has to be as hard as it looks.</summary>
public sealed class StrokeTests
{
    /// <summary>Whoever has to step up to him strikes no weaker, and who draws back strikes twice as hard.</summary>
    [Theory]
    [InlineData(0.02, 2.6f, BlowWeight.Light)]
    [InlineData(0.02, 3.45f, BlowWeight.Light)]
    [InlineData(1.2, 2.6f, BlowWeight.Heavy)]
    [InlineData(1.2, 4, BlowWeight.Heavy)]
    public void ABlowIsAsHardFromFarAsFromNear(double held, float distance, BlowWeight weight)
    {
        using var night = Night.In(GameScene.ModernBar, seed: 1);
        night.Run(1);
        night.Manager.transferPlayerPosition(new(-2, 0, 0), Quaternion.Identity, true);
        night.Run(1);
        night.Manager.Quarrel.hasAgressionString = false; // nobody calls him to a fight meanwhile
        var patron = Sparring.Face(night.Manager.getEnemyWithID(0)!, distance, fights: false);
        night.Run(0.25);
        var head = patron.getBodyByName("head")!.Object;
        bool isSwing = held > 0.1;
        night.LookAt(head.Position + Vector3.UnitY * (isSwing ? 6 : 0)); // the jab on the press goes over him
        HitFeedback? felt = null;
        night.Manager.playerBip!.rightEntityGrabber!.handPoint!.Landed += (_, blow) => felt = blow;
        Input.Press(Key.MouseRight);
        if (isSwing)
        {
            night.Run(held - 0.2);
            Sparring.Face(patron, distance, fights: false); // he was about to go back to his place
            night.LookAt(head.Position);
            night.Run(0.2);
        }
        Input.Release(Key.MouseRight);
        night.RunUntil(() => felt is not null, within: 0.3);
        Assert.Equal(weight, felt!.Weight);
        Assert.InRange(felt.force.Length(), 60, 251);
    }

    /// <summary>Small people's bottles once fell short of whoever stood two steps away.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(50)]
    [InlineData(100)]
    public void ABottleMeetsWhoeverIsInReachAtEveryHeight(int height)
    {
        foreach (float distance in (float[])[2.2f, 3, 3.8f])
        {
            using var night = Night.In(GameScene.ModernBar, seed: 1);
            night.Run(1);
            night.Manager.playerBip!.heightController!.UpdateOffsetAndResizePuppet(height);
            night.Manager.transferPlayerPosition(new(-2, 0, 0), Quaternion.Identity, true);
            night.Run(1.5); // he grows, or shrinks
            night.Give(Barware.BeerBottle);
            night.Run(1);
            night.Manager.Quarrel.hasAgressionString = false;
            var patron = Sparring.Face(night.Manager.getEnemyWithID(0)!, distance, fights: false);
            night.Run(0.25);
            for (int i = 0; i < 3; i++) night.LookAt(patron.getBodyByName("head")!.Object.Position); // eyes move with the head
            bool hasMet = false;
            night.Manager.playerBip.rightEntityGrabber!.handPoint!.Landed += (_, _) => hasMet = true;
            night.Tap(Key.MouseRight, then: 0.6);
            Assert.True(hasMet, $"from {distance}");
        }
    }

    /// <summary>What hangs from the fist is swung up: its far end goes ahead of the hand, and doesn't come back into his own face.</summary>
    [Theory]
    [InlineData("Mop", 4.6f)]
    [InlineData("BarrierPost", 3.8f)]
    [InlineData("BarStool", 2.4f)]
    public void ALongThingStrikesWithItsEnd(string name, float least)
    {
        using var night = Night.In(GameScene.DebugItems);
        night.Run(2.5);
        CameraRigs.SetCameraTfm(new(27, 0, -7), Quaternion.Identity);
        night.Run(0.5);
        var thing = night.Give(Catalogue.Named(name));
        night.Run(1);
        var eye = CameraRigs.cameraTransform!;
        var grip = night.Manager.playerBip!.rightEntityGrabber!.Object;
        night.Tap(Key.MouseRight);
        float farthest = 0;
        for (int i = 0; i < 25; i++)
        {
            night.Run(0.02);
            var end = thing.GetAllBelow<Collider>().Where(static part => !part.IsTrigger).Select(static part => part.Bounds.Center)
                .MaxBy(at => Vector3.DistanceSquared(at, grip.Position));
            farthest = Math.Max(farthest, Vector3.Dot(end - eye.Position, eye.Forward));
        }
        Assert.True(farthest > least, $"{farthest}");
    }

    /// <summary>A weapon's length farther off than a fist, and nearer, too: the end of a long one is fast enough to be past him between two steps.</summary>
    [Theory]
    [InlineData("PoolCue", 0.8, 3.6f)]
    [InlineData("PoolCue", 0.8, 6.2f)]
    [InlineData("PoolCue", 0.02, 6.2f)]
    [InlineData("BaseballBat", 0.8, 5.8f)]
    [InlineData("BaseballBat", 0.02, 5.4f)]
    [InlineData("Mallet", 0.02, 5.1f)]
    [InlineData("Mop", 0.02, 3.6f)]
    [InlineData("Chair", 0.02, 4.8f)]
    public void ALongThingReachesWhoeverAFistDoesNot(string name, double held, float distance)
    {
        using var night = Night.In(GameScene.ModernBar, seed: 1);
        night.Run(1);
        var patron = night.Manager.getEnemyWithID(1)!;
        foreach (var other in night.Manager.currentAliveEnemies.ToArray())
            if (other != patron) other.Object.Root.DestroyNow();
        night.Manager.transferPlayerPosition(new(-2, 0, -1.5f), Quaternion.Identity, true);
        night.Run(0.3);
        night.Give(Catalogue.Named(name), then: 1);
        var head = Sparring.Face(patron, distance, fights: false).getBodyByName("head")!.Object;
        night.Run(0.25);
        night.LookAt(head.Position);
        Input.Press(Key.MouseRight);
        night.Run(held);
        night.LookAt(head.Position);
        if (held > 0.1) night.Run(0.25); // or the turn of the view would choose the side
        Input.Release(Key.MouseRight);
        night.Run(0.8);
        Assert.InRange(patron.life, 0, 90);
    }

    /// <summary>Whoever is about to strike can be struck, also from high above him. He goes on: only arms save from his blow.</summary>
    [Theory]
    [InlineData(50)]
    [InlineData(90)]
    public void AFistMeetsWhoeverStrikes(int height)
    {
        using var night = Before(3.4f, out var patron, height);
        bool hasLanded = false;
        night.Manager.playerBip!.rightEntityGrabber!.handPoint!.Landed += (_, _) => hasLanded = true;
        Sparring.Strike(patron, "Haymaker");
        night.Run(0.15);
        night.LookAt(patron.getBodyByName("torso")!.Object.Position);
        night.Tap(Key.MouseRight);
        night.RunUntil(() => hasLanded, within: 0.4);
        Assert.True(hasLanded && patron is { isAttacking: true, life: < 100 });
    }

    /// <summary>One hits back when a blow was caught: a fist costs him then what it costs anybody. Into his blow it hardly hurts, and is felt so.</summary>
    [Theory]
    [InlineData(false, 90, 100)]
    [InlineData(true, 79, 81)]
    public void WhoseBlowWasCaughtIsOpen(bool isCaught, float least, float most)
    {
        using var night = Before(3.2f, out var patron);
        HitFeedback? felt = null;
        night.Manager.playerBip!.rightEntityGrabber!.handPoint!.Landed += (_, blow) => felt = blow;
        bool isOpen = false;
        night.Manager.playerBip!.Blocked += _ => isOpen = true;
        if (isCaught) Input.Press(Key.Space);
        Sparring.Strike(patron, "Haymaker");
        if (isCaught) night.RunUntil(() => isOpen, within: 2);
        else night.Run(0.15);
        Input.Release(Key.Space);
        night.LookAt(patron.getBodyByName("head")!.Object.Position);
        night.Tap(Key.MouseRight);
        night.RunUntil(() => felt is not null, within: 0.45);
        Assert.InRange(patron.life, least, most);
        Assert.Equal(isCaught, felt!.force.Length() > 50);
    }

    /// <summary>The second blow of two finds him where the first one has sent him.</summary>
    [Fact]
    public void WhoeverReelsAwayIsFollowed()
    {
        using var night = Before(4.7f, out var patron);
        var head = patron.getBodyByName("head")!;
        int landed = 0;
        night.Manager.playerBip!.rightEntityGrabber!.handPoint!.Landed += (_, _) => landed++;
        night.LookAt(head.Object.Position);
        night.Tap(Key.MouseRight);
        night.Run(0.6);
        Assert.Equal(0, landed); // so far nobody reaches who stands there
        Sparring.Face(patron, 4.4f);
        night.Run(0.25);
        new Blow(head, head.Object.Position, CameraRigs.cameraTransform!.Forward * 95, 1) { By = night.Manager.playerBip }.Land();
        night.Run(0.05);
        night.LookAt(head.Object.Position);
        night.Tap(Key.MouseRight);
        night.RunUntil(() => landed > 0, within: 0.5);
    }

    /// <summary>Hand and eyes tell a jab from a swing, at once.</summary>
    [Fact]
    public void AJabIsFeltInTheHandAndASwingInTheNeck()
    {
        var (jab, swing) = (Feel(0.02), Feel(1.2));
        Assert.True(jab.Hand > 0 && jab.Hand < swing.Hand, $"{jab} {swing}");
        Assert.True(jab.View == 0 && swing.View > 0.005f, $"{jab} {swing}");
    }

    /// <returns>How hard his hand trembles and how far his view has given way, 0.02 s after the contact.</returns>
    private static (float Hand, float View) Feel(double held)
    {
        using var night = Night.In(GameScene.ModernBar, seed: 1);
        night.Run(1);
        night.Manager.transferPlayerPosition(new(-2, 0, 0), Quaternion.Identity, true);
        night.Run(1);
        var hand = night.Manager.playerBip!.rightEntityGrabber!;
        bool hasLanded = false;
        hand.handPoint!.Landed += (_, _) => hasLanded = true;
        var head = Sparring.Face(night.Manager.getEnemyWithID(0)!, 2.6f, fights: false).getBodyByName("head")!.Object;
        night.Run(0.25);
        night.LookAt(head.Position + Vector3.UnitY * (held > 0.1 ? 6 : 0));
        Input.Press(Key.MouseRight);
        night.Run(held);
        Sparring.Face(night.Manager.getEnemyWithID(0)!, 2.6f, fights: false);
        night.LookAt(head.Position);
        Input.Release(Key.MouseRight);
        night.RunUntil(() => hasLanded, within: 0.5);
        night.Run(0.02);
        return (TrackedDevice.Current.Right.Vibration, MathF.Acos(Math.Min(1, MathF.Abs(CameraRigs.ActiveCamera!.Object.LocalRotation.W))));
    }

    /// <summary>Somebody who fights stands so far before the player.</summary>
    private static Night Before(float units, out EnemyBip patron, int? height = null)
    {
        var night = Night.In(GameScene.ModernBar, seed: 1);
        night.Run(1);
        night.Manager.transferPlayerPosition(new(-2, 0, 0), Quaternion.Identity, true);
        if (height is { } tall) night.Manager.playerBip!.heightController!.UpdateOffsetAndResizePuppet(tall);
        night.Run(1.5);
        patron = Sparring.Face(night.Manager.getEnemyWithID(0)!, units);
        night.Run(0.25);
        return night;
    }
}
