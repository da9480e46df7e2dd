using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>Whoever lies there can be taken by a limb and dragged along.</summary>
public sealed class DragTests
{
    [Theory]
    [InlineData("rLowerLeg")]
    [InlineData("torso")]
    public void TheFistIsAtWhatItDrags(string limb)
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(2);
        var patron = Sparring.Face(night.Manager.currentAliveEnemies[0], 3);
        Sparring.Beat(patron);
        night.Run(1.2);
        var hand = night.Manager.playerBip!.rightEntityGrabber!;
        var part = patron.getBodyByName(limb)!.Object;
        CameraRigs.trackingBase!.SetPose(part.Position.AddX(1.2f) with { Y = 0 }, Yaw.Turn(-MathF.PI / 2));
        night.Run(1.3); // he is only asked now and then whether somebody is near
        night.LookAt(part.Position);
        night.Tap(Key.E, then: 1.5);
        var held = hand.GetCurrentGrabbableEntity()!;
        Input.Press(Key.S);
        for (int i = 0; i < 5; i++)
        {
            float gap = Vector3.Distance(held.GetClosestGrabPoint(hand.Object, PlayerHand.RightHand)!.Position, hand.Object.Position);
            Assert.True(gap < 0.15f, $"{gap:F2} beside the fist after {i * 0.3:F1} s");
            night.Run(0.3);
        }
        Input.Release(Key.S);
    }

    private static readonly string[] limbs = ["head", "root", "rUpperLeg", "lUpperArm", "torso", "lFoot"];

    /// <summary>Whatever of him one looks at: he still lies there when one has been busy with others, and can be had while he sits up, too.</summary>
    [Theory]
    [InlineData(GameScene.ModernBar)]
    [InlineData(GameScene.SaloonBar)]
    [InlineData(GameScene.Airport)]
    public void WhoeverWalksUpToABeatenManHasHimAndThrowsHimAtSomebody(GameScene place)
    {
        int met = 0;
        for (int go = 0; go < 3; go++)
        {
            using var night = Night.In(place, seed: go + 1);
            night.Run(1);
            foreach (var other in night.Manager.currentAliveEnemies.Skip(2).ToArray()) other.Object.Root.DestroyNow();
            foreach (var thing in GrabbableEntity.Known.Where(static thing => thing.Get<objectController>() is not null).ToArray())
                thing.Object.DestroyNow(); // he may fall behind a table, and that is taken then
            var (beaten, next) = (night.Manager.currentAliveEnemies[0], night.Manager.currentAliveEnemies[1]);
            var middle = night.Manager.boundFightArea!;
            night.Manager.transferPlayerPosition(middle.Position with { Y = GameGlobeData.planeLevel }, middle.Rotation, false);
            night.Run(0.5);
            Sparring.Face(beaten, 3);
            night.Run(0.3);
            Sparring.Beat(beaten);
            GameGlobeData.SetGodModeOn(true);
            if (go < 2) night.Run(go == 0 ? 0.6 : 4);
            else night.RunUntil(() => beaten.animator!.State.StartsWith("downToCrawl", StringComparison.Ordinal), within: 12);

            string wanted = limbs[(go * 2 + (int)place) % limbs.Length];
            var limb = wanted == "root" ? beaten.controller!.root.Object : beaten.getBodyByName(wanted)!.Object;
            var hand = night.Manager.playerBip!.rightEntityGrabber!;
            Input.Press(Key.W);
            for (int i = 0; i < 60 && DistanceTo(limb) > 4; i++)
            {
                night.LookAt(limb.Position);
                night.Run(0.05);
            }
            Input.Release(Key.W);
            night.LookAt(limb.Position);
            night.Run(0.05);
            night.Tap(Key.E, then: 1.5);
            Assert.True(hand.GetCurrentGrabbableEntity()?.enemyBip == beaten, $"{go}: {wanted}, {DistanceTo(limb):F1} away, {beaten.animator!.State}");

            night.Hold(0.5, Key.S);
            Assert.True(beaten.isDragging);
            Input.Press(Key.E);
            night.Run(0.4);
            var (eye, ahead) = (CameraRigs.cameraTransform!.Position, MathLib.Direction(CameraRigs.cameraTransform.Forward with { Y = 0 }));
            Sparring.Stand(next, (eye + ahead * 4.5f) with { Y = GameGlobeData.planeLevel });
            for (int i = 0; i < 3; i++)
            {
                night.Run(0.05);
                night.LookAt(next.getBodyByName("torso")!.Object.Position);
            }
            float life = next.life;
            Input.Release(Key.E);
            for (int i = 0; i < 40 && !(next.isFallDown || next.life < life - 10); i++) night.Run(0.05);
            if (next.isFallDown || next.life < life - 10) met++;
            GameGlobeData.SetGodModeOn(false);
        }
        Assert.InRange(met, 2, 3); // somebody may just be making room

        static float DistanceTo(SceneObject limb) => ((limb.Position - CameraRigs.cameraTransform!.Position) with { Y = 0 }).Length();
    }

    /// <summary>He would seem to be pulled along by him.</summary>
    [Fact]
    public void NobodyRunsAfterAManWhoStillFlies()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(1);
        var middle = night.Manager.boundFightArea!;
        night.Manager.transferPlayerPosition(middle.Position with { Y = GameGlobeData.planeLevel }, middle.Rotation, false);
        night.Run(0.5);
        var beaten = Sparring.Face(night.Manager.currentAliveEnemies[0], 2.5f);
        Sparring.Beat(beaten);
        night.Run(1.3);
        night.LookAt(beaten.GetRootPosition());
        night.Tap(Key.E, then: 1);
        var hand = night.Manager.playerBip!.rightEntityGrabber!;
        Assert.True(hand.GetCurrentGrabbableEntity()?.enemyBip == beaten);
        night.LookAt(CameraRigs.cameraTransform!.Position + middle.Forward * 8);
        night.Hold(0.5, Key.E);
        night.RunUntil(() => hand.GetCurrentGrabbableEntity() is null, within: 0.5);

        var stood = CameraRigs.trackingBase!.Position;
        while (beaten.IsFlying)
        {
            Assert.InRange(Vector3.Distance(stood, CameraRigs.trackingBase.Position), 0, 0.3f);
            night.LookAt(beaten.GetRootPosition());
            night.Tap(Key.E, then: 0.08);
        }
        Assert.True(Vector3.Distance(stood, beaten.GetRootPosition()) > 4);
        night.Run(0.8);
        if (hand.GetCurrentGrabbableEntity() is null) // he may have landed just in time for the last tap
        {
            Peer.StandBefore(beaten.GetRootPosition(), away: 4);
            night.LookAt(beaten.GetRootPosition());
            night.Tap(Key.E, then: 1);
        }
        Assert.True(hand.GetCurrentGrabbableEntity()?.enemyBip == beaten);
    }

    /// <param name="from">Degrees round him from where his feet are: there the player stands when he takes him by the chest, and walks away backwards.</param>
    [Theory]
    [InlineData(0)]
    [InlineData(290)]
    [InlineData(340)]
    public void NobodyHasTheLegsOfAManWhomHeDragsInHisOwn(float from)
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(1);
        foreach (var other in night.Manager.currentAliveEnemies.Skip(1).ToArray()) other.Object.Root.DestroyNow();
        var (player, middle) = (night.Manager.playerBip!, night.Manager.boundFightArea!);
        night.Manager.transferPlayerPosition(middle.Position with { Y = GameGlobeData.planeLevel }, middle.Rotation, false);
        night.Run(0.5);
        var beaten = Sparring.Face(night.Manager.currentAliveEnemies[0], 2.5f);
        Sparring.Beat(beaten);
        night.Run(1.3);
        var chest = beaten.getBodyByName("torso")!.Object.ToWorld(new(0, 0.5f, 0));
        var feet = MathLib.Direction((beaten.controller!.lFoot.Object.Position - chest) with { Y = 0 });
        var way = Vector3.Transform(feet, Yaw.Turn(float.DegreesToRadians(from)));
        CameraRigs.trackingBase!.SetPose((chest + way * 2) with { Y = CameraRigs.trackingBase.Position.Y }, Yaw.Turn(Yaw.Of(-way)));
        night.Run(0.3);
        night.LookAt(chest);
        night.Run(0.1);
        night.Tap(Key.E, then: 1);
        Assert.True(player.rightEntityGrabber!.GetCurrentGrabbableEntity()?.enemyBip == beaten);

        Input.Press(Key.S);
        for (int i = 0; i < 40; i++)
        {
            if (i == 30) Input.Release(Key.S);
            night.Run(0.05);
            float gap = Along(beaten).Min(theirs => Along(player).Min(own => Vector3.Distance(own, theirs)));
            Assert.True(gap > 0.4f, $"{gap:F2} from bone to bone after {i * 0.05:F2} s");
        }

        static IEnumerable<Vector3> Along(Bipedal who) =>
            from name in (string[])["pelvis", "lUpperLeg", "rUpperLeg", "lLowerLeg", "rLowerLeg"]
            let limb = who.getBodyByName(name)!
            from share in (float[])[0, 0.25f, 0.5f, 0.75f, 1]
            select Vector3.Lerp(limb.Object.Position, limb.getWorldBottomPosition(), share);
    }

    /// <summary>Else the two would pass through each other for the rest of the night.</summary>
    [Fact]
    public void WhoeverIsFlooredWithSomebodyInHisHandsMeetsHimAgainWhenHeIsUp()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(1);
        var player = night.Manager.playerBip!;
        var patron = night.Manager.currentAliveEnemies[0];
        patron.WakeUp();
        night.Run(0.3);
        player.leftTEntityGrabber!.StartGrab(patron.getBodyByName("torso")!.Object.Get<GrabbableEntity>()!);
        var bottle = night.Give(Barware.WhiskeyBottle).Get<GrabbableEntity>()!;
        night.Run(0.5);
        player.FallDown();
        night.Run(1);
        player.EndFallDown();
        night.RunUntil(() => !Physics.IsIgnored(player.getBodyByName("torso")!.Get<Collider>()!, patron.getBodyByName("head")!.Get<Collider>()!), within: 2);
        Assert.False(Physics.IsIgnored(player.rightEntityGrabber!.playerArm.lowArmCollider!, bottle.colliders[0]));
    }
}
