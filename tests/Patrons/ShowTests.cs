namespace LastOrders.Tests;

/// <summary>What people do with their bodies beside fists.</summary>
public sealed class ShowTests
{
    [Fact]
    public void WhoHasSeenItInFilmsComesInWithASomersaultAndStands()
    {
        using var night = Night.In(GameScene.ModernBar, seed: 3);
        night.Run(2.5);
        var hank = night.Manager.getEnemyWithID(1)!;
        foreach (var other in night.Manager.currentAliveEnemies.ToArray())
            if (other != hank) other.Object.Root.DestroyNow();
        hank.tumbles = true;
        Sparring.Face(hank, 10.5f);
        hank.startCombat(true);
        var (seen, fell, highest) = (false, false, 0f);
        for (int i = 0; i < 300; i++)
        {
            night.World.RunFrames();
            night.LookAt(hank.GetRootPosition());
            seen |= hank.animator!.State == "Somersault";
            highest = MathF.Max(highest, hank.GetRootPosition().Y);
            fell |= hank.isFallDown;
        }
        Assert.True(seen, "He only walks.");
        Assert.True(highest > 4, $"His hips get no higher than {highest:0.0}.");
        Assert.False(fell);
    }

    [Fact]
    public void ThrownUpHeSpreadsHisArmsAndComesDownWithHisHandsAhead()
    {
        using var night = Night.In(GameScene.Carnival, seed: 3);
        night.Run(2.5);
        night.Manager.transferPlayerPosition(new(-8, 0, -4), Yaw.Turn(MathF.PI), true);
        var maestro = Sparring.Face(night.Manager.currentAliveEnemies.First(static patron => patron.realName == "Maestro"), 6); // nothing to hold on to there
        night.Run(0.3);
        var body = maestro.controller!;
        maestro.FallDown();
        foreach (var limb in maestro.cwRigidBodies) limb.body!.Velocity = Vector3.UnitY * 10;
        float above = float.MinValue, below = float.MinValue;
        for (int i = 0; i < 100; i++)
        {
            night.World.RunFrames();
            float hands = (body.lHand.getWorldBottomPosition().Y + body.rHand.getWorldBottomPosition().Y) / 2 - body.torso.Object.Position.Y;
            if (maestro.reactionType == 1) above = MathF.Max(above, hands);
            if (maestro.reactionType == 2) below = MathF.Max(below, -hands);
        }
        Assert.True(above > 0.8f, $"On his way up his hands are {above:0.0} above his chest.");
        Assert.True(below > 0.4f, $"On his way down they are {below:0.0} below it.");
    }

    [Fact]
    public void WhoIsDraggedGripsTheArmThatPulls()
    {
        using var night = Night.In(GameScene.ModernBar, seed: 3);
        night.Run(2.5);
        var hank = night.Manager.getEnemyWithID(1)!;
        Sparring.Face(hank, 2);
        night.Run(0.3);
        var hand = night.Manager.playerBip!.rightEntityGrabber!;
        hank.enableDrag();
        var collar = hank.grabbableBodyController!.grabbableEntities.MinBy(part =>
            Vector3.Distance(part.Object.Position, hank.controller!.torso.Object.Position))!;
        hand.StartGrab(collar);
        float nearest = 10;
        for (int i = 0; i < 200; i++)
        {
            night.World.RunFrames();
            foreach (var palm in (ReadOnlySpan<CWRigidBody>)[hank.controller!.lHand, hank.controller.rHand])
                nearest = MathF.Min(nearest, Vector3.Distance(palm.getWorldBottomPosition(), hand.Object.ToWorld(new(0, 0, -0.5f))));
        }
        Assert.True(hank.isDragging);
        Assert.True(nearest < 0.5f, $"His hand is {nearest:0.00} from it.");
    }
}
