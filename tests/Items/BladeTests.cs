using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>What goes into people, stays there, and comes out again.</summary>
public sealed class BladeTests : IDisposable
{
    private readonly Night night = Night.In(GameScene.ModernBar);

    public BladeTests()
    {
        night.Run(2.5); // in the first two seconds everything falls into place
        CameraRigs.SetCameraTfm(new(0, 0, -4), Quaternion.Identity);
        night.Run(1);
    }

    public void Dispose() => night.Dispose();

    private EntityGrabber Hand => night.Manager.playerBip!.rightEntityGrabber!;

    [Theory]
    [InlineData("torso", 0.9f, false)]
    [InlineData("torso", 1.1f, true)]
    [InlineData("lLowerArm", 5, false)]
    public void ItGoesInFastEnoughAndNeverIntoAnArm(string part, float speed, bool sticks)
    {
        var victim = Sparring.Face(night.Manager.currentAliveEnemies[0], 8, fights: false);
        night.Run(0.1);
        var goal = victim.getBodyByName(part)!.Get<Collider>()!.Bounds;
        var sword = Blades.Sword.Make(default, Quaternion.CreateFromYawPitchRoll(0, MathF.PI / 2, 0));
        var blade = sword.Get<Sword>()!;
        var (body, tip) = (sword.Get<RigidBody>()!, sword.Below("marker.tip")!);
        sword.Position += goal.Center - Vector3.UnitZ * (goal.Size.Z / 2 + 0.1f) - tip.Position;
        body.UseGravity = false;
        sword.Get<objectController>()!.EnableInteractionWithEnemies = true;
        for (int i = 0; i < 25 && blade.Victim is null && tip.Position.Z < goal.Center.Z + 0.3f; i++) // behind an arm there is a belly
        {
            (body.Velocity, body.AngularVelocity) = (Vector3.UnitZ * speed, default);
            night.Run(0.02);
        }
        Assert.Equal(sticks, blade.Victim == victim);
    }

    [Theory]
    [InlineData(Key.MouseRight, false)]
    [InlineData(Key.MouseRight, true)]
    [InlineData(Key.PadRightTrigger, true)]
    public void AThrustComesOutByItselfUnlessTheButtonIsKeptDown(Key fist, bool keeps)
    {
        var victim = Sparring.Face(night.Manager.currentAliveEnemies[0], 5, fights: false);
        var blade = night.Give(Blades.Sword, then: 0).Get<Sword>()!;
        night.Run(0.3);
        night.LookAt(victim.getBodyByName("head")!.Object.Position);
        night.Tap(fist);
        night.RunUntil(() => blade.Victim == victim, within: 0.5);
        if (!keeps)
        {
            night.RunUntil(() => blade.Victim is null, within: 0.4);
            night.Run(0.5);
            Assert.True(victim is { isDragging: false, handsHolding: 0 });
            Assert.InRange(victim.life, 50, 85);
            return;
        }
        night.Hold(1, fist);
        Assert.True(blade.Victim == victim && victim is { isDragging: true, handsHolding: 1 });
        var from = victim.getBodyByName("pelvis")!.Object.Position;
        night.Hold(1, fist, Key.S);
        Assert.True(Vector3.Distance(from, victim.getBodyByName("pelvis")!.Object.Position) > 2, "he stayed behind");
        night.Tap(Key.E, then: 0.5);
        Assert.True(victim is { isDragging: false, handsHolding: 0, isKeepHurting: false } && blade.Victim == victim);
        blade.Object.DestroyNow();
        night.RunUntil(() => !victim.isFallDown && !victim.isHurting, within: 12);
    }

    /// <summary>One looks at his face again, and hasn't the strength to hoist him.</summary>
    [Theory]
    [InlineData("pelvis")]
    [InlineData("torso")]
    [InlineData("head")]
    public void WhoeverIsOnABladeKeepsHisFeetOnTheFloor(string part)
    {
        var victim = Sparring.Face(night.Manager.currentAliveEnemies[0], 4.5f, fights: false);
        var blade = night.Give(Blades.Sword, then: 0).Get<Sword>()!;
        night.Run(0.3);
        night.LookAt(victim.getBodyByName(part)!.Object.Position);
        night.Tap(Key.MouseRight);
        night.RunUntil(() => blade.Victim == victim, within: 0.5);
        Input.Press(Key.MouseRight);
        night.Run(1);
        for (int i = 0; i < 15; i++)
        {
            Input.MoveMouse(0, -20);
            night.Run(0.1);
            Assert.InRange(victim.Sole(true).Y, -0.1f, 0.35f);
        }
        Assert.Equal(victim, blade.Victim);
    }

    /// <summary>However long one goes on pushing; then one lets go of the blade, or keeps it in the hand.</summary>
    [Theory]
    [InlineData(0, true), InlineData(1, true), InlineData(2, true), InlineData(3, true), InlineData(4, true)]
    [InlineData(0, false)]
    public void WhoeverIsPushedOnIntoAWallIsNailedThereUntilTheBladeIsDrawnOut(int who, bool letsGo)
    {
        var (victim, blade) = PushOn(who, from: new(4, 0, -6), way: -Vector3.UnitZ);
        var chest = victim.getBodyByName("torso")!.body!;
        Assert.True(blade.IsNail && blade.Get<GrabbableEntity>()!.IsGrabbed);
        Assert.InRange(blade.Edge.Point.Z, -14, -13); // the wall
        Input.Release(Key.MouseRight);
        if (letsGo)
        {
            LetGo();
            float trembles = 0;
            for (int i = 0; i < 200; i++, night.Run(0.02)) trembles += chest.Velocity.Length() / 200;
            Assert.InRange(trembles, 0, 1); // units a second
            Assert.True(blade.IsNail && !blade.Get<GrabbableEntity>()!.IsGrabbed);
            Hand.StartGrab(blade.Get<GrabbableEntity>()!);
            night.Run(1);
            night.Tap(Key.MouseRight);
        }
        night.Run(1);
        Assert.True(blade.Victim is null && !blade.IsStuck && victim is { isDragging: false, handsHolding: 0, isKeepHurting: false });
        night.RunUntil(() => !victim.isFallDown && !victim.isHurting, within: 25);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void WhoeverIsNailedToADoorFallsWhenItOpensOrComesDown(bool opens)
    {
        var door = new RigidBody { IsKinematic = true, Mass = 40 };
        Scenes.Add(new SceneObject("door", new BoxCollider { Size = new(6, 8, 0.3f) }, door) { LocalPosition = new(4, 4, -12.5f), Layer = Layers.Scene });
        var (victim, blade) = PushOn(0, from: new(4, 0, -5), way: -Vector3.UnitZ);
        LetGo();
        Assert.True(blade.IsNail);
        if (opens) door.Object.Position += Vector3.UnitX * 6;
        else door.IsKinematic = false;
        night.RunUntil(() => !blade.IsNail && victim.getBodyByName("pelvis")!.Object.Position.Y < 1.5f, within: 4);
    }

    /// <summary>Somebody on a blade, for four seconds. Everybody else has gone home.</summary>
    private (EnemyBip Victim, Sword Blade) PushOn(int who, Vector3 from, Vector3 way)
    {
        var victim = night.Manager.currentAliveEnemies[who];
        foreach (var other in night.Manager.currentSceneEnemies.ToArray())
            if (other != victim) other.Object.Root.Destroy();
        CameraRigs.SetCameraTfm(from, Yaw.Turn(Yaw.Of(way)));
        night.Run(0.5);
        Sparring.Face(victim, 4.2f, fights: false);
        var blade = night.Give(Blades.Sword, then: 0).Get<Sword>()!;
        night.Run(0.3);
        night.LookAt(victim.getBodyByName("torso")!.Object.Position);
        for (int i = 0; i < 80 && blade.Victim is null; i++, night.Run(0.05))
            if (i % 20 == 0) night.Tap(Key.MouseRight, then: 0);
        Input.Press(Key.MouseRight); // or it would come out again
        Assert.Equal(victim, blade.Victim);
        night.Run(0.8);
        night.Hold(4, Key.W);
        return (victim, blade);
    }

    /// <summary>Of the blade, with its point where it is.</summary>
    private void LetGo()
    {
        Input.Press(Key.MouseRight);
        night.Tap(Key.E, then: 0.1);
        Input.Release(Key.MouseRight);
        night.Run(2);
    }

    /// <summary>The first one was out of the door, or over the edge, with the blade still in him.</summary>
    [Fact]
    public void WhoeverIsStabbedAfterSomebodyWhoIsGoneIsDraggedAsWell()
    {
        var blade = night.Give(Blades.Sword).Get<Sword>()!;
        foreach (var victim in night.Manager.currentAliveEnemies.Take(2).ToArray())
        {
            Sparring.Face(victim, 5, fights: false);
            night.Run(0.3);
            night.LookAt(victim.getBodyByName("head")!.Object.Position);
            night.Tap(Key.MouseRight);
            night.RunUntil(() => blade.Victim == victim, within: 0.5);
            Input.Press(Key.MouseRight);
            night.Run(1);
            Assert.True(blade.Victim == victim && victim is { isDragging: true, handsHolding: 1 });
            victim.Object.Root.DestroyNow();
            Input.Release(Key.MouseRight);
            night.Run(1);
        }
    }

    [Fact]
    public void WhoLooksRoundStabsNobody()
    {
        var victim = Sparring.Face(night.Manager.currentAliveEnemies[0], 3.2f);
        var blade = night.Give(Blades.Sword, then: 0).Get<Sword>()!;
        for (int i = 0; i < 100; i++)
        {
            Sparring.Face(victim, 3.2f);
            Input.MoveMouse(i / 10 % 2 == 0 ? 40 : -40, i / 7 % 2 == 0 ? 15 : -15);
            night.Run(0.02);
            Assert.Null(blade.Victim);
        }
    }

    /// <summary>He isn't meant, and only the bare point passes through him.</summary>
    [Fact]
    public void ASwingStrikesWhoeverItIsSeenToPassThrough()
    {
        var victim = Sparring.Face(night.Manager.currentAliveEnemies[0], 3.6f, fights: false);
        night.Give(Blades.Sword, then: 0.3);
        var (eye, head) = (CameraRigs.cameraTransform!.Position, victim.getBodyByName("head")!.Object);
        night.LookAt(eye + Vector3.Transform(head.Position - eye, Yaw.Turn(-0.45f)));
        night.Hold(0.5, Key.MouseRight);
        night.Run(0.5);
        Assert.InRange(victim.life, 30, 90);
    }

    [Fact]
    public void AThrustIsFeltInTheHandThatHoldsTheBlade()
    {
        var victim = Sparring.Face(night.Manager.currentAliveEnemies[0], 3.6f, fights: false);
        night.Give(Blades.Sword, then: 0.3);
        List<float> felt = [];
        Hand.handPoint!.Landed += (_, blow) => felt.Add(blow.force.Length());
        night.LookAt(victim.getBodyByName("head")!.Object.Position);
        night.Tap(Key.MouseRight, then: 0.6);
        Assert.True(victim.life < 100);
        Assert.Single(felt);
    }

    [Fact]
    public void ANailBatComesOffByItself()
    {
        var victim = Sparring.Face(night.Manager.currentAliveEnemies[0], 5);
        var bat = night.Give(Blades.StickBat, then: 0).Get<StickBat>()!;
        night.Run(0.3);
        night.LookAt(victim.getBodyByName("head")!.Object.Position);
        night.Tap(Key.MouseRight, then: 0.5);
        Assert.Equal(victim, bat.Victim);
        night.Run(1.2);
        Assert.Null(bat.Victim);
    }

    /// <summary>Thrown by the key that lets go of anything, from a few steps away.</summary>
    [Theory]
    [InlineData("Sword", 3.5f)]
    [InlineData("Sword", 7)]
    [InlineData("NinjaStar", 3.5f)]
    [InlineData("NinjaStar", 7)]
    public void ThrownAtSomebodyItStaysInHim(string name, float distance)
    {
        var thing = night.Give(Catalogue.Named(name), then: 0);
        night.Run(0.5);
        var victim = Sparring.Face(night.Manager.currentAliveEnemies[0], distance, fights: false);
        night.Run(0.3);
        night.LookAt(victim.getBodyByName("torso")!.Object.Position);
        night.Hold(0.45, Key.E);
        night.Run(1.2);
        Assert.Null(Hand.GetCurrentGrabbableEntity());
        Assert.True(IsStuck(thing) && victim.life < 100, $"{thing.Position}, {victim.life}");
        if (thing.Get<Sword>() is { } blade) Assert.Equal(victim, blade.Victim);
    }

    [Theory]
    [InlineData("Sword")]
    [InlineData("NinjaStar")]
    public void ThrownAtTheCounterItStaysInTheWood(string name)
    {
        night.SendEverybodyHome();
        CameraRigs.SetCameraTfm(new(1.4f, 0, 0), Quaternion.Identity);
        var thing = night.Give(Catalogue.Named(name), then: 0);
        night.Run(0.5);
        night.LookAt(new(1.4f, 1.8f, 6.8f));
        night.Hold(0.45, Key.E);
        night.Run(1.5);
        Assert.True(IsStuck(thing), $"{thing.Position}");
        Assert.InRange(thing.Position.Z, 5.5f, 8);
    }

    private static bool IsStuck(SceneObject thing) => thing.Get<Sword>()?.IsStuck ?? thing.Get<DartGrab>()!.IsStuck;

    [Fact]
    public void ASwordIsTakenOffTheWallByWhoeverLooksAtItsPointAndIsNotBackThereAsSoonAsHeTurnsRound()
    {
        night.SendEverybodyHome();
        var (sword, eye) = (Scenes.Find("Sword")!, CameraRigs.cameraTransform!);
        night.Manager.transferPlayerPosition(new(sword.Position.X - 1.2f, 0, 0.8f), Quaternion.Identity, true);
        night.Run(0.3);
        for (int i = 0; i < 2; i++) night.LookAt(Vector3.Lerp(sword.Below("marker.tip")!.Position, sword.Below("marker.end")!.Position, 0.1f));
        night.Tap(Key.E, then: 1);
        Assert.Equal(sword, Hand.GetCurrentGrabbableEntity()?.Object);

        night.Manager.transferPlayerPosition(night.Manager.boundFightArea!.Position with { Y = 0 }, Quaternion.Identity, true);
        night.Run(0.5);
        night.Tap(Key.E, then: 1);
        Assert.False(sword.Get<GrabbableEntity>()!.IsGrabbed);
        night.LookAt(eye.Position - eye.Forward * 5);
        night.Run(20);
        Assert.True(sword.Exists());
    }
}
