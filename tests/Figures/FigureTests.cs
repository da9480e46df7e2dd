namespace LastOrders.Tests;

/// <summary>Physical people: they stand, reel, step, fall and get up.</summary>
public class FigureTests
{
    [Theory]
    [InlineData("Idle")]
    [InlineData("BarDrink")]
    [InlineData("IdleDefense")]
    public void WhoStandsKeepsToHisClipAndHisFeet(string clip)
    {
        using var ring = new Ring();
        var otis = ring.Enter();
        otis.animator!.Play(clip);
        ring.Run(2);
        var (left, right) = (otis.Sole(true), otis.Sole(false));
        float off = 0, slide = 0, fastest = 0;
        ring.Watch(30, _ =>
        {
            off = MathF.Max(off, otis.OffPose());
            slide = MathF.Max(slide, MathF.Max(Flat(otis.Sole(true) - left), Flat(otis.Sole(false) - right)));
            fastest = MathF.Max(fastest, otis.controller!.torso.getCMVelocity().Length());
        });
        Assert.True(off < 0.2f, $"A segment is {off:F2} off its bone.");
        Assert.True(slide < 0.1f, $"His feet slide by {slide:F2}.");
        Assert.True(fastest < 1, $"His chest trembles at {fastest:F1} a second.");
    }

    /// <summary>Each side is set for itself, unless the joint's author has the last word.</summary>
    [Theory]
    [InlineData(JointMotion.Limited, JointMotion.Locked, false, JointMotion.Limited)]
    [InlineData(JointMotion.Limited, JointMotion.Free, false, JointMotion.Free)]
    [InlineData(JointMotion.Locked, JointMotion.Locked, false, JointMotion.Locked)]
    [InlineData(JointMotion.Free, JointMotion.Free, true, JointMotion.Limited)]
    public void AKneeIsAsFreeAsItsFreestSide(JointMotion ahead, JointMotion aside, bool isSetByHand, JointMotion expected)
    {
        using var ring = new Ring();
        var knee = ring.Enter().controller!.leftKnee;
        knee.overridePuppetConstraints = isSetByHand;
        knee.setAngularXMotion(ahead);
        knee.setAngularYMotion(aside);
        knee.setAngularZMotion(aside);
        Assert.Equal(expected, knee.joint!.Motion);
    }

    [Fact]
    public void OnAStepHeStandsWithBothFeet()
    {
        using var ring = new Ring();
        ring.Put(new(2, 0.4f, 4), new(-1.05f, 0.2f, 0)); // under his left foot alone
        var otis = ring.Enter();
        ring.Run(1.5f);
        Assert.Equal(0.4f, otis.Sole(true).Y, 0.08f);
        Assert.Equal(0, otis.Sole(false).Y, 0.05f);
        Assert.True(otis.OffPose() < 0.1f);
    }

    /// <summary>His hips are over a bench when he has caught himself, and his feet are still beside it.</summary>
    [Fact]
    public void WhatHeOnlyLeansOverLiftsNobody()
    {
        using var ring = new Ring();
        var otis = ring.Enter();
        var seat = ring.Put(new(20, 0.1f, 20), new(0, 1.35f, 0)).Get<Collider>()!;
        otis.IgnoreCollisionWithColliders([seat], true);
        ring.Run(0.5f);
        Ring.Strike(otis, 90, 100);
        Assert.False(otis.IsHeld());
        float highest = 0, stands = 0;
        ring.Watch(6, _ =>
        {
            highest = MathF.Max(highest, MathF.Min(otis.Sole(true).Y, otis.Sole(false).Y));
            if (otis.IsHeld()) stands += World.StepSeconds;
        });
        Assert.True(stands > 1 && !otis.isFallDown);
        Assert.True(highest < 0.2f, $"He stands {highest:F1} above the floor.");
    }

    [Fact]
    public void ABlowFromTheSideCostsAStepAndNoMore()
    {
        using var ring = new Ring();
        var otis = ring.Enter();
        ring.Run(1);
        Ring.Strike(otis, 90, 200);
        Assert.False(otis.IsHeld(), "The clip still holds him: it swallows the blow.");

        var (start, lifted, step, lean, back, pop) = (Sole(), false, 0f, 0f, 0f, 0f);
        ring.Watch(4, time =>
        {
            lifted |= otis.Sole(true).Y > 0.1f || otis.Sole(false).Y > 0.1f;
            lean = MathF.Max(lean, otis.controller!.fallDownAngle);
            if (!otis.IsHeld()) step = MathF.Max(Flat(Sole().Left - start.Left), Flat(Sole().Right - start.Right));
            else if (back == 0) back = time;
            if (back > 0) pop = MathF.Max(pop, otis.Fastest());
        });
        Assert.False(otis.isFallDown);
        Assert.True(lifted && step > 0.5f, $"No real step: {step:F2}.");
        Assert.InRange(lean, 5, 45);
        Assert.InRange(back, 0.3f, 2);
        Assert.True(pop < 10, $"He snaps back into his clip at {pop:F0} a second.");
        Assert.True(otis.OffPose() < 0.1f);

        (Vector3 Left, Vector3 Right) Sole() => (otis.Sole(true), otis.Sole(false));
    }

    [Fact]
    public void AHardBlowFloorsHimAndHeGetsUpWhenItIsTime()
    {
        using var ring = new Ring();
        var otis = ring.Enter();
        ring.Run(1);
        Ring.Strike(otis, 180, 320);
        float fell = 0, rose = 0, upright = 180, flung = 0;
        ring.Watch(14, time =>
        {
            if (fell == 0 && otis.isFallDown) fell = time;
            if (otis.isFallDown && rose > 0 && time > rose + 0.1f) flung = MathF.Max(flung, otis.Fastest());
            if (rose > 0 || fell == 0 || !otis.IsHeld()) return;
            rose = time;
            upright = MathLib.Angle(otis.controller!.torso.Object.Up, Vector3.UnitY);
        });
        Assert.InRange(fell, 0.02f, 0.6f);
        Assert.True(rose - fell >= 1.5f, $"Up again after {rose - fell:F1} s.");
        Assert.True(upright > 50, "He was upright before he began to rise.");
        Assert.InRange(flung, 0.5f, 8); // he has just been knocked down
        Assert.False(otis.isFallDown);
        Assert.True(otis.OffPose() < 0.1f);
    }

    [Fact]
    public void WhoIsFlooredGivesWayInHisKneesAndHips()
    {
        using var ring = new Ring();
        var otis = ring.Enter();
        ring.Run(1);
        Ring.Strike(otis, 180, 420);
        otis.FallDown();
        otis.FallDown(); // whoever notices it tells him
        float bend = 0;
        ring.Watch(0.8f, _ => bend = MathF.Max(bend, MathLib.Angle(otis.getBodyByName("lUpperLeg")!.Object.Up, otis.getBodyByName("lLowerLeg")!.Object.Up)));
        Assert.True(bend > 50, $"He goes down like a plank: his knee bends by {bend:F0} degrees.");
    }

    [Theory]
    [InlineData(90, 200, false)]
    [InlineData(180, 320, true)]
    public void ABlowEndsTheSameWayOnEveryScreen(float way, float impulse, bool falls)
    {
        foreach (int rate in new[] { 50, 72, 144 })
        {
            using var ring = new Ring();
            var otis = ring.Enter();
            ring.Run(1);
            Ring.Strike(otis, way, impulse);
            bool fell = false;
            for (int frame = 0; frame < rate * 3; frame++)
            {
                ring.World.Advance(1.0 / rate);
                fell |= otis.isFallDown;
            }
            Assert.True(fell == falls, $"At {rate} pictures a second it ends otherwise.");
        }
    }

    [Theory]
    [InlineData(3)]
    [InlineData(6)]
    [InlineData(9)]
    public void NobodyStaysUnderATableOrInAWall(int seed)
    {
        using var ring = new Ring(seed);
        List<PracticeFigure> people = [];
        for (int i = 0; i < 12; i++)
        {
            var at = new Vector3(i % 4 * 12 - 18, 0, i / 4 * 12 - 12);
            float way = i * 0.9f;
            people.Add(ring.Enter(i % 2 == 0 ? "Gus" : "Mia", at, way));
            var beside = at + new Vector3(MathF.Sin(way), 0, MathF.Cos(way)) * -3.4f; // where he will fall
            if (i % 3 == 0) ring.Put(new(1, 8, 1), beside.AddY(4));
            else ring.Put(new(2.6f, 0.2f, 2.6f), beside.AddY(2.4f));
        }
        Scenes.Add(new SceneObject("floor", new NavMesh { insideTheDoor = new(0, 0, 25) }));
        ring.Run(1);
        foreach (var somebody in people) Ring.Strike(somebody, 180, 420);
        ring.Run(2);
        Assert.True(people.Count(static p => p.isFallDown) > 4, "This test needs people on the floor.");
        ring.Run(10);
        foreach (var somebody in people)
        {
            Assert.False(somebody.isFallDown);
            var hips = somebody.marionette!.Muscles[0];
            Assert.True(Vector3.Distance(hips.Body.Object.Position, hips.Last.Position) < 0.2f, $"{somebody} is stuck at {somebody.GetRootPosition()}.");
        }
    }

    [Theory]
    [InlineData("Crawl", 0.4f, 2)]
    [InlineData("Walk", 4, 4)]
    [InlineData("Run", 4, 4)]
    public void WhoGoesAwayLeavesNoPartOfHimselfAtATable(string gait, float wide, float high)
    {
        using var ring = new Ring();
        var otis = ring.Enter();
        Scenes.Add(new SceneObject("floor", new NavMesh { insideTheDoor = new(0, 0, 25) }));
        ring.Run(1);
        ring.Put(new(wide, high, 0.4f), new(0.3f, high / 2, 5)); // his way doesn't know it
        otis.StartWalkToAim(new(0, 0, 12), gait);
        float behind = 0;
        ring.Watch(5, _ => behind = MathF.Max(behind, otis.HorizontalPuppetToColliderDistance()));
        Assert.True(otis.GetRootPosition().Z > 11, $"He hangs at {otis.GetRootPosition()}.");
        Assert.True(behind < 1.5f, $"His hips were {behind:F1} behind.");
    }

    [Fact]
    public void WhoIsTurnedRoundAtOnceDoesntFlingHisArmsAbout()
    {
        using var ring = new Ring();
        var otis = ring.Enter();
        ring.Run(1);
        otis.animator!.Object.Rotation = Yaw.Turn(MathF.PI);
        otis.animator.Play("walk_aggressive1");
        float fastest = 0;
        ring.Watch(1, _ => fastest = MathF.Max(fastest, otis.marionette!.Muscles.Max(static m => m.Body.Velocity.Length())));
        Assert.True(otis.animator.Object.Forward.Z < -0.99f && otis.OffPose() < 0.2f);
        Assert.True(fastest < 24, $"A limb flies at {fastest:F0} a second.");
    }

    [Fact]
    public void WhoHasJustReeledStepsIntoHisNextMovement()
    {
        using var ring = new Ring();
        var otis = ring.Enter();
        ring.Run(1);
        Ring.Strike(otis, 180, 90);
        for (int i = 0; i < 200 && !otis.IsHeld(); i++) ring.Run(World.StepSeconds);
        Assert.True(otis.IsHeld() && !otis.isFallDown);
        otis.animator!.Play("loc_fullStep_back");
        var (left, right, dragged) = (otis.Sole(true), otis.Sole(false), 0f);
        ring.Watch(0.9f, _ => dragged += Drag(ref left, otis.Sole(true)) + Drag(ref right, otis.Sole(false)));
        Assert.True(dragged < 0.4f, $"His feet are dragged {dragged:F2} over the floor.");
    }

    [Fact]
    public void WhoTurnsOnTheSpotLiftsHisFeetForIt()
    {
        using var ring = new Ring();
        var otis = ring.Enter();
        otis.animator!.Play("Idle");
        ring.Run(2);
        var (left, right, dragged) = (otis.Sole(true), otis.Sole(false), 0f);
        ring.Watch(2.5f, time =>
        {
            otis.animator.Object.Rotation = Yaw.Turn(MathF.Min(time, 1.5f));
            dragged += Drag(ref left, otis.Sole(true)) + Drag(ref right, otis.Sole(false));
        });
        var between = right - left;
        Assert.True(dragged < 0.45f, $"His feet are dragged {dragged:F2} over the floor.");
        Assert.Equal(1.5f, Yaw.Of(new Vector3(-between.Z, 0, between.X)), 0.35f);
    }

    private static float Drag(ref Vector3 before, Vector3 now)
    {
        float way = before.Y < 0.03f && now.Y < 0.03f ? Flat(now - before) : 0;
        before = now;
        return way;
    }

    [Fact]
    public void WhoIsFrozenInHisMovementDoesntTremble()
    {
        using var ring = new Ring();
        var otis = ring.Enter();
        otis.animator!.Play("Dance1");
        ring.Run(1.3f);
        otis.animator.Speed = 0;
        ring.Run(0.5f);
        var hand = otis.animator.Bone("lHand");
        var (last, way) = (hand.Position, 0f);
        ring.Watch(1, _ => (way, last) = (way + Vector3.Distance(last, hand.Position), hand.Position));
        Assert.True(way < 0.05f, $"His hand moves {way:F2} in a second.");
    }

    [Fact]
    public void DroppedFromTheCeilingHeLandsLimpOnTheFloor()
    {
        using var ring = new Ring();
        var otis = ring.Enter();
        ring.Run(1);
        otis.setIsDragging(true);
        var arm = otis.getBodyByName("lLowerArm")!;
        var hand = new SceneObject("hand", new RigidBody { IsKinematic = true }) { LocalPosition = arm.Object.Position };
        var tie = hand.Add(new SpringJoint { Connected = arm.body, ConnectedAnchor = default(Vector3), Spring = 600, Damper = 20, MaxDistance = 1 });
        Scenes.Add(hand);
        ring.Watch(5, time => hand.Get<RigidBody>()!.MoveTo(new(0, MathF.Min(15, 2.5f + 3 * time), 0), Quaternion.Identity));
        Assert.True(otis.GetRootPosition().Y > 6, "He wasn't lifted.");

        tie.Enabled = false;
        otis.setIsDragging(false);
        float fastest = 0;
        ring.Watch(2, _ => fastest = MathF.Max(fastest, otis.Fastest()));
        Assert.True(otis.isFallDown);
        Assert.InRange(otis.GetRootPosition().Y, 0, 1.2f);
        Assert.InRange(fastest, 5, 20.5f);
        Assert.True(otis.Lowest() > -0.05f, $"Something lies {-otis.Lowest():F2} under the floor.");
    }

    [Fact]
    public void BlowsInQuickSuccessionPushButTakeLifeOnce()
    {
        using var ring = new Ring();
        var otis = ring.Enter<Victim>();
        ring.Run(1);
        foreach (var (wait, life) in new[] { (0f, 70f), (0.3f, 70f), (0.3f, 40f) })
        {
            ring.Run(wait);
            float speed = otis.controller!.torso.getCMVelocity().Z;
            Ring.Strike(otis, 0, 60, damage: 30);
            Assert.True(otis.controller.torso.getCMVelocity().Z > speed + 1, "The blow doesn't push.");
            Assert.Equal(life, otis.life);
        }
    }

    [Fact]
    public void ABodyThatIsCarriedTakesTheBlowOneStepLaterAndOnce()
    {
        using var ring = new Ring();
        var otis = ring.Enter<Victim>();
        ring.Run(1);
        otis.marionette!.Mode = MarionetteMode.Kinematic;
        ring.Run(0.2f);
        Ring.Strike(otis, 0, 150, damage: 30);
        ring.Run(0.1f);
        Assert.Equal(70, otis.life);
        Assert.True(otis.isHurting && otis.controller!.comVelocity.Z > 0.5f, "The blow got lost.");
    }

    private static float Flat(Vector3 way) => (way with { Y = 0 }).Length();

    /// <summary>He can be beaten.</summary>
    private sealed class Victim : Bipedal
    {
        public override void startCharacter() => startStand(true);
    }
}
