namespace LastOrders.Tests;

public sealed class PhysicsTests : IDisposable
{
    private readonly World world = new();
    private readonly List<string> heard = [];

    public PhysicsTests()
    {
        Scenes.Register(new SceneEntry("room", static _ => { }));
        Scenes.Load("room");
    }

    public void Dispose()
    {
        int errors = world.Errors;
        world.Dispose();
        Assert.Equal(0, errors);
    }

    [Fact]
    public void AThingFallsAndRestsOnTheFloor()
    {
        Floor();
        var box = Thing("box", new(0, 3, 0), new BoxCollider(), new RigidBody());
        world.Advance(0.4);
        Assert.InRange(box.Position.Y, 1.2f, 1.6f);      // 20 units/s², not 9.81
        world.Advance(4);
        Assert.InRange(box.Position.Y, 0.48f, 0.502f);
        Assert.True(box.Get<RigidBody>()!.IsSleeping);
    }

    [Fact]
    public void WhatHasNoSpeedOrPlaceThatIsANumberStaysAndTheNightGoesOn()
    {
        Floor();
        var torn = Thing("torn", new(0, 3, 0), new CapsuleCollider { Height = 2 }, new RigidBody());
        var drum = Thing("drum", new(-4, 3, 0), new CylinderCollider(), new RigidBody());
        var barrel = Thing("barrel", new(-8, 3, 0), new CylinderCollider(), new RigidBody());
        var other = Thing("other", new(4, 3, 0), new BoxCollider(), new RigidBody());
        world.Advance(0.1);
        torn.Get<RigidBody>()!.Velocity = new(float.NaN, 0, 0);
        barrel.Get<RigidBody>()!.AngularVelocity = new(0, float.NaN, 0);
        drum.Rotation = new(float.NaN, 0, 0, 1);
        world.Advance(4);
        Assert.InRange(torn.Position.Y, 0.4f, 1.1f);
        Assert.InRange(barrel.Position.Y, 0.4f, 1.1f);
        Assert.InRange(other.Position.Y, 0.48f, 0.502f);
    }

    /// <summary>Each of the three wants the next one elsewhere, and the solver throws them farther with every step.</summary>
    [Fact]
    public void WhatTearsItselfToPiecesStaysInThisWorld()
    {
        Floor();
        SceneObject[] ring = [.. new[] { 16, 0.2f, 0.2f }
            .Select((mass, i) => Thing($"{i}", new(i, 3, 0), new CylinderCollider(), new RigidBody { Mass = mass }))];
        world.Advance(0.05);
        for (int i = 0; i < 3; i++)
        {
            var place = ring[i].Position;
            ring[i].Position += new Vector3(i * 5, 0, 10);
            ring[i].Add(new FixedJoint()).Connected = ring[(i + 1) % 3].Get<RigidBody>();
            ring[i].Position = place;
        }
        for (int i = 0; i < 100; i++, world.Advance(0.1)) Assert.All(ring, static one => Assert.InRange(one.Position.Length(), 0, Physics.Farthest));
    }

    [Fact]
    public void AHitIsToldOnceWithTheSpeedFromBeforeIt()
    {
        var floor = Floor(new Ear(heard, "floor"));
        var ear = new Ear(heard, "box");
        var box = Thing("box", new(0, 0.6f, 0), new BoxCollider(), new RigidBody { Velocity = new(0, -4, 0) }, ear);
        world.Advance(0.3);

        Assert.Equal(["floor begin box", "box begin floor"], heard);
        Assert.InRange(ear.First.RelativeVelocity.Y, 3.9f, 5.5f);    // the floor comes up
        Assert.True(ear.First.Normal.Y > 0.99f);
        Assert.True(ear.Stays > 5);

        world.Advance(4);
        Assert.True(box.Get<RigidBody>()!.IsSleeping);
        Assert.Equal(2, heard.Count);
        floor.Destroy();
        world.Advance(0.1);
        Assert.Equal("box end floor", heard[^1]);
        Assert.False(box.Get<RigidBody>()!.IsSleeping);
    }

    /// <summary>Wherever they have been meanwhile: else no night would be the same twice.</summary>
    [Fact]
    public void WhatIsNearIsFoundInTheOrderInWhichItCame()
    {
        var random = new Random(5);
        Vector3 Somewhere() => new(random.NextSingle() * 12, random.NextSingle() * 12, random.NextSingle() * 12);
        SceneObject[] balls = [.. Enumerable.Range(0, 120).Select(i =>
            Thing($"{i}", Somewhere(), new SphereCollider(), new RigidBody { IsKinematic = true }))];
        Vector3[] places = [.. balls.Select(static ball => ball.Position)];
        var asked = new Bounds(new(2), new(9));
        string[] expected = [.. balls.Where(ball => new Bounds(ball.Position - new Vector3(0.5f), ball.Position + new Vector3(0.5f)).Overlaps(asked))
            .Select(static ball => ball.Name)];
        List<Collider> found = [];
        for (int round = 0; round < 10; round++)
        {
            for (int i = round; i < balls.Length; i += 3) balls[i].Position = Somewhere();
            world.Advance(0.1);
            for (int i = 0; i < balls.Length; i++) balls[i].Position = places[i];
            world.Advance(0.04);
            Physics.Near(asked, found);
            Assert.Equal(expected, found.Select(static ball => ball.Object.Name));
        }
    }

    [Fact]
    public void AmongHundredsOfBallsARayFindsTheNearestAheadAndTriggersOnlyWhenAsked()
    {
        var random = new Random(3);
        float Some(float most) => (random.NextSingle() * 2 - 1) * most;
        List<(Vector3 At, float Radius, bool IsTrigger)> balls = [];
        for (int i = 0; i < 300; i++)
        {
            balls.Add((new(Some(20), Some(20), Some(20)), 0.2f + random.NextSingle(), i % 10 == 0));
            Thing($"ball {i}", balls[i].At, new SphereCollider { Radius = balls[i].Radius, IsTrigger = balls[i].IsTrigger });
        }
        for (int i = 0; i < 400; i++)
        {
            var (from, way) = (new Vector3(Some(25), Some(25), Some(25)), i % 4 == 0 ? -Vector3.UnitY : Vector3.Normalize(new(Some(1), Some(1), Some(1))));
            bool triggers = i % 2 == 0;
            float nearest = balls.Where(ball => triggers || !ball.IsTrigger).Min(ball => Along(ball.At - from, way, ball.Radius));
            Assert.Equal(nearest < 30, Physics.Ray(from, way, 30, out var hit, triggers: triggers));
            if (nearest < 30) Assert.Equal(nearest, hit.Distance, 0.01f);
        }

        static float Along(Vector3 ball, Vector3 way, float radius)
        {
            float middle = Vector3.Dot(ball, way), within = radius * radius - ball.LengthSquared() + middle * middle;
            return within > 0 && middle * middle > within && middle > 0 ? middle - MathF.Sqrt(within) : float.PositiveInfinity; // behind, or around its start
        }
    }

    [Fact]
    public void ABoxThatIsATriggerFeelsWhateverIsInItHoweverBothAreTurned()
    {
        const float Margin = 0.02f;
        var random = new Random(5);
        Vector3 Somewhere(float far) => new Vector3(random.NextSingle() - 0.5f, random.NextSingle() - 0.5f, random.NextSingle() - 0.5f) * far;
        Quaternion Turned() => Quaternion.Normalize(new(Somewhere(2), random.NextSingle()));
        List<(SceneObject Zone, BoxCollider Box, Collider Patron)> pairs = [];
        for (int i = 0; i < 400; i++)
        {
            Collider patron = (i % 4) switch
            {
                0 => new BoxCollider { Size = new(0.3f, 1.5f, 0.8f) },
                1 => new SphereCollider { Radius = 0.4f },
                2 => new CapsuleCollider { Radius = 0.2f, Height = 1.6f },
                _ => new CylinderCollider { Radius = 0.5f, Height = 0.4f },
            };
            patron.Center = Somewhere(1);
            var box = new BoxCollider { Size = new Vector3(0.3f) + Vector3.Abs(Somewhere(4)), Center = Somewhere(2), IsTrigger = true };
            var zone = Thing($"zone {i}", new(i % 20 * 10, 0, i / 20 * 10), box, new Ear(heard, $"{i}"));
            zone.LocalRotation = Turned();
            Thing($"patron {i}", zone.Position + Somewhere(2), patron, new RigidBody { IsKinematic = true }).LocalRotation = Turned();
            pairs.Add((zone, box, patron));
        }
        world.Advance(0.05);

        List<Collider> found = [];
        int inside = 0;
        for (int i = 0; i < pairs.Count; i++)
        {
            var (zone, box, patron) = pairs[i];
            bool Touches(float more)
            {
                Physics.OverlapBox(zone.ToWorld(box.Center), box.Size / 2 + new Vector3(more), zone.Rotation, found);
                return found.Contains(patron);
            }
            if (Touches(-Margin) != Touches(Margin)) continue; // by a hair's breadth
            if (Touches(0)) inside++;
            Assert.True(Touches(0) == heard.Contains($"{i} enter patron {i}"), $"{patron} at {patron.Object.Position - zone.Position}");
        }
        Assert.InRange(inside, 60, 340);
    }

    [Fact]
    public void ATriggerSeesWhatComesAndGoesAndOtherTriggers()
    {
        Thing("zone", Vector3.Zero, new SphereCollider { Radius = 1, IsTrigger = true }, new Ear(heard, "zone"));
        Thing("other", new(0, 1.2f, 0), new BoxCollider { IsTrigger = true }, new Ear(heard, "other"));
        var hand = Thing("hand", new(-5, 0, 0), new RigidBody { IsKinematic = true }, new Ear(heard, "hand"));
        hand.Add(new SceneObject("finger", new SphereCollider { Radius = 0.1f }));
        world.Advance(0.1);
        Assert.Equal(["zone enter other", "other enter zone"], heard);

        heard.Clear();
        hand.Position = Vector3.Zero;
        world.Advance(0.1);
        hand.Position = new(5, 0, 0);
        world.Advance(0.1);
        hand.Position = Vector3.Zero;
        world.Advance(0.1);
        hand.Destroy();
        world.Advance(0.1);
        Assert.Equal(["zone enter finger", "hand enter zone", "zone exit finger", "hand exit zone", "zone enter finger", "hand enter zone"], heard);
    }

    [Fact]
    public void AZoneAtRestNoticesALateListenerAndWhoIsTakenAway()
    {
        Thing("zone", Vector3.Zero, new SphereCollider { Radius = 1, IsTrigger = true });
        var stone = Thing("stone", Vector3.Zero, new BoxCollider(), new RigidBody { IsKinematic = true });
        world.Advance(1);
        stone.Add(new Ear(heard, "stone"));
        world.Advance(1);
        stone.Position = new(5, 0, 0);
        world.Advance(0.1);
        Assert.Equal(["stone enter zone", "stone exit zone"], heard);
    }

    [Fact]
    public void WhoHeedsOneLayerIsToldOfNoOther()
    {
        Thing("zone", Vector3.Zero, new SphereCollider { Radius = 1, IsTrigger = true }, new PickyEar(heard));
        Thing("plain", Vector3.Zero, new BoxCollider(), new RigidBody { IsKinematic = true });
        Thing("special", Vector3.Zero, new BoxCollider(), new RigidBody { IsKinematic = true }).Layer = 5;
        world.Advance(0.1);
        Assert.Equal(["special"], heard);
    }

    [Heeds(5)]
    private sealed class PickyEar(List<string> heard) : Component
    {
        protected override void OnTriggerEnter(Collider other) => heard.Add(other.Object.Name);
    }

    [Fact]
    public void AFastThingDoesNotPassAThinWall()
    {
        Thing("wall", Vector3.Zero, new BoxCollider { Size = new(20, 10, 0.05f) });
        List<SceneObject> thrown = [];
        for (int i = 0; i < 12; i++)
            thrown.Add(Thing("nut", new(i - 6, 0, -3 - i * 0.07f), new BoxCollider { Size = new(0.1f) },
                new RigidBody { IsContinuous = true, UseGravity = false, Velocity = new(0, 0, 30) }));
        world.Advance(0.5);
        Assert.All(thrown, nut => Assert.True(nut.Position.Z < 0));
    }

    /// <summary>So fast they are in it before they touch it. Nobody sees them there.</summary>
    [Fact]
    public void SmallThingsDoNotSinkIntoAFloorOfTriangles()
    {
        Thing("floor", Vector3.Zero, new MeshCollider
        {
            Points = [new(-20, 0, -20), new(20, 0, -20), new(20, 0, 20), new(-20, 0, 20)], Triangles = [0, 1, 2, 0, 2, 3],
        });
        List<(SceneObject Watch, int Below)> fallen = [];
        for (int i = 0; i < 24; i++)
        {
            var watch = Thing("watch", new(i - 12, 3 + i * 0.02f, 0), new BoxCollider { Size = new(0.12f, 0.05f, 0.12f) },
                new RigidBody { Velocity = new(0, -i, 0), AngularVelocity = new(1, 3, 0) });
            watch.Add(new SceneObject("strap", new BoxCollider { Size = new(0.05f, 0.03f, 0.3f), Center = new(0, -0.06f, 0) }));
            fallen.Add((watch, 0));
        }
        for (int step = 0; step < 100; step++)
        {
            world.Advance(0.02);
            fallen = [.. fallen.Select(static one => one with { Below = one.Watch.Position.Y < -0.05f ? one.Below + 1 : 0 })];
            Assert.All(fallen, static one => Assert.InRange(one.Below, 0, 2));
        }
        Assert.All(fallen, static one => Assert.InRange(one.Watch.Position.Y, 0, 0.3f));
    }

    [Theory]
    [InlineData(0.02f, 0.3f, 50)]   // a nail
    [InlineData(0.035f, 1.4f, 40)]  // an arrow
    [InlineData(0.1f, 0.02f, 60)]   // a coin
    public void AThinThingDoesNotPassThroughAHead(float radius, float height, float speed)
    {
        for (int i = 0; i < 12; i++)
        {
            Thing("head", new(i, 0, 0), new SphereCollider { Radius = 0.25f }, new RigidBody { IsKinematic = true });
            var shot = Thing("shot", new(i + 0.05f, 0.03f, -8 - i * 0.07f), new CylinderCollider { Radius = radius, Height = height },
                new RigidBody { UseGravity = false, Velocity = new(0, 0, speed) });
            shot.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.PI / 2);
            if (i % 2 == 0) world.Advance(0.02);
            shot.Get<RigidBody>()!.IsContinuous = true; // before or after the solver has got it
            world.Advance(0.3);
            Assert.True(shot.Position.Z < 1, $"{i}: {shot.Position}");
        }
    }

    /// <summary>Round things are the hardest to find: their nearest points are never quite the nearest.</summary>
    [Theory]
    [InlineData(5.4f, 0.06f, 50, 17)]  // a cue, swung
    [InlineData(0.3f, 0.08f, 70, 10)]  // a small bottle from a slingshot
    public void WhatIsSwungOrThrownDoesNotPassThroughAHead(float length, float radius, float speed, float spin)
    {
        List<int> missed = [];
        for (int i = 0; i < 60; i++)
        {
            var head = Thing("head", new(i * 8, 0, 0), new CapsuleCollider { Radius = 0.3f, Height = 0.8f }, new RigidBody { UseGravity = false });
            head.LocalRotation = Quaternion.CreateFromYawPitchRoll(i, i * 0.7f, 0);
            var rod = Thing("rod", new(i * 8 - length * 0.3f, 0.1f, -0.5f - i * 0.01f), new CylinderCollider { Radius = radius, Height = length },
                new RigidBody { IsContinuous = true, UseGravity = false, Velocity = new(0, 0, speed), AngularVelocity = new(0, -spin, 0) });
            rod.LocalRotation = Quaternion.CreateFromYawPitchRoll(0, 0, MathF.PI / 2 + i % 8 * 0.01f);
            world.Advance(0.1);
            if (head.Get<RigidBody>()!.Velocity == Vector3.Zero) missed.Add(i);
        }
        Assert.Empty(missed);
    }

    /// <summary>The head behind it was told of a blow, too, in half of all cases.</summary>
    [Fact]
    public void WhatIsCaughtByAHandDoesNotStrikeTheHeadBehindIt()
    {
        List<string> heard = [];
        for (int i = 0; i < 12; i++)
        {
            Thing("hand", new(i * 3, 0, 0.5f), new BoxCollider { Size = new(0.6f, 0.6f, 0.1f) }, new Ear(heard, "hand"));
            Thing("head", new(i * 3, 0, 0.8f), new BoxCollider { Size = new(0.4f) }, new Ear(heard, "head"));
            Thing("ball", new(i * 3, 0, 0), new SphereCollider { Radius = 0.1f },
                new RigidBody { IsContinuous = true, UseGravity = false, Velocity = new(0, 0, 70) });
        }
        world.Advance(0.1);
        Assert.Equal(Enumerable.Repeat("hand begin ball", 12), heard.Where(static news => news.Contains("begin")));
    }

    [Fact]
    public void IgnoredPairsPassThroughEachOtherEvenAfterBeingSwitchedOff()
    {
        var floor = Floor();
        var boxes = Enumerable.Range(0, 40).Select(i => Thing("box", new(i - 20, 0.5f, 0), new BoxCollider { Size = new(0.9f) }, new RigidBody())).ToList();
        world.Advance(3);
        foreach (var box in boxes.Skip(1)) Physics.Ignore(box.Get<Collider>()!, floor.Get<Collider>()!);
        boxes[2].SetActive(false);
        boxes[2].SetActive(true);
        world.Advance(0.5);

        Assert.True(boxes[0].Position.Y > 0.4f);
        Assert.All(boxes.Skip(1), box => Assert.True(box.Position.Y < -0.5f));

        boxes[1].Position = new(0, 2, 3);
        Physics.Ignore(floor.Get<Collider>()!, boxes[1].Get<Collider>()!, false);
        world.Advance(2);
        Assert.InRange(boxes[1].Position.Y, 0.4f, 0.5f);
    }

    [Fact]
    public void LayersDecideWhoMeets()
    {
        Floor();
        Physics.LayersCollide(0, 5, false);
        var ghost = Thing("ghost", new(0, 0.5f, 0), new BoxCollider(), new RigidBody());
        world.Advance(3);
        ghost.Layer = 5;
        world.Advance(0.5);
        Assert.True(ghost.Position.Y < 0);
    }

    [Theory]
    [InlineData(1, 1)]
    [InlineData(1, 99)]
    [InlineData(8, 10)]
    public void AHeldThingFollowsTheHandAndStopsAtTheWall(float mass, float strength)
    {
        Thing("wall", new(2.5f, 0, 0), new BoxCollider { Size = new(1, 10, 10) });
        var bat = Thing("bat", Vector3.Zero, new BoxCollider { Size = new(0.15f, 1.8f, 0.15f) }, new RigidBody { Mass = mass });
        var pull = new Drive(15000 * mass * strength, 50 * mass * strength, 350 * mass * MathF.Min(strength, 3));
        var hand = Thing("hand", Vector3.Zero, new RigidBody { IsKinematic = true }, new DriveJoint
        {
            Connected = bat.Get<RigidBody>(), X = pull, Y = pull, Z = pull,
            AngularX = new(300 * mass * strength, 10 * mass * strength), AngularYZ = new(300 * mass * strength, 10 * mass * strength),
        });
        world.Advance(0.5);
        Assert.True(Vector3.Distance(bat.Position, hand.Position) < 0.01f);      // it doesn't sag

        hand.Add(new Mover { velocity = new(3, 0, 0), until = 2.6f });
        world.Advance(2);
        Assert.Equal(2.6f, hand.Position.X, 2);
        Assert.InRange(bat.Position.X, 1.8f, 2.05f);
    }

    [Fact]
    public void AJointKeepsThePoseThatWasShownToIt()
    {
        var thing = Thing("thing", new(1, 0, 0), new BoxCollider { Size = new(0.3f) }, new RigidBody());
        var joint = new DriveJoint { X = new(20000, 200), Y = new(20000, 200), Z = new(20000, 200), AngularX = new(500, 10), AngularYZ = new(500, 10) };
        var hand = Thing("hand", Vector3.Zero, new RigidBody { IsKinematic = true }, joint);
        world.Advance(0.02);

        var inHand = Quaternion.CreateFromAxisAngle(Vector3.UnitX, 1);
        var (position, rotation) = (thing.Position, thing.Rotation);
        thing.SetPose(new(0, 0.2f, 0), inHand);
        joint.Connected = thing.Get<RigidBody>();
        thing.SetPose(position, rotation);
        world.Advance(1);
        Assert.Equal(0, Vector3.Distance(thing.Position, hand.Position.AddY(0.2f)), 0.01f);
        Assert.Equal(0, Angle(thing.Rotation, inHand), 2f);
    }

    [Fact]
    public void AKinematicBodyPushesWhatIsInItsWay()
    {
        Floor();
        var crate = Thing("crate", new(1, 0.5f, 0), new BoxCollider(), new RigidBody { Mass = 20 });
        var hand = Thing("hand", new(-1, 0.5f, 0), new SphereCollider(), new RigidBody { IsKinematic = true },
            new Mover { velocity = new(2, 0, 0), until = 3 });
        world.Advance(3);
        Assert.Equal(3, hand.Position.X, 3);
        Assert.InRange(crate.Position.X, 3.9f, 4.5f);
    }

    [Fact]
    public void ADoorTurnsWithinItsLimitsAndComesOffWhenTorn()
    {
        var torn = false;
        var hinge = new HingeJoint { Anchor = new(-0.5f, 0, 0), Limits = (-90, 30) };
        var door = Thing("door", Vector3.Zero, new BoxCollider { Size = new(1, 2, 0.1f) }, new RigidBody { Mass = 10, AngularDamping = 2 }, hinge);
        hinge.Broken += () => torn = true;
        var body = door.Get<RigidBody>()!;
        for (int i = 0; i < 100; i++)
        {
            body.AddForceAt(Vector3.Transform(new(0, 0, 100), door.Rotation), door.ToWorld(new(0.5f, 0, 0)));
            world.Advance(0.02);
        }
        Assert.Equal(90, Angle(Quaternion.Identity, door.Rotation), 5f);
        Assert.Equal(0, Vector3.Distance(door.ToWorld(new(-0.5f, 0, 0)), new(-0.5f, 0, 0)), 0.02f);

        hinge.BreakForce = 3000;
        world.Advance(0.1);
        Assert.False(torn);
        body.AddImpulse(new(0, 400, 0));
        world.Advance(0.5);
        Assert.True(torn);
        Assert.True(Vector3.Distance(door.ToWorld(new(-0.5f, 0, 0)), new(-0.5f, 0, 0)) > 0.5f);
    }

    /// <summary>What a hand holds is eaten, spent or switched off; or the hand itself goes.</summary>
    [Theory]
    [InlineData("held", true)]
    [InlineData("held", false)]
    [InlineData("hand", true)]
    [InlineData("hand", false)]
    public void AJointLetsGoOfWhatIsGone(string goes, bool forGood)
    {
        Floor();
        var held = Thing("held", new(0, 3, 0), new BoxCollider(), new RigidBody());
        var joint = new DriveJoint { Connected = held.Get<RigidBody>(), BreakForce = 1e6f, X = new(2000, 100), Y = new(2000, 100), Z = new(2000, 100) };
        var hand = Thing("hand", new(0, 3, 0), new RigidBody { IsKinematic = true }, joint);
        world.Advance(0.5);
        Assert.InRange(held.Position.Y, 2.9f, 3.1f);

        var gone = goes == "held" ? held : hand;
        if (forGood) gone.Destroy();
        else gone.SetActive(false);
        world.Advance(2);
        if (goes == "hand") Assert.InRange(held.Position.Y, 0.4f, 0.6f);
        else if (!forGood)
        {
            held.SetActive(true);
            world.Advance(0.5);
            Assert.InRange(held.Position.Y, 2.9f, 3.1f);
        }
    }

    [Fact]
    public void ABeltCarriesWhatLiesOnIt()
    {
        var belt = Thing("belt", new(0, -1, 0), new BoxCollider { Size = new(40, 2, 4) },
            new RigidBody { IsKinematic = true, SurfaceVelocity = new(2.4f, 0, 0) });
        var crate = Thing("crate", new(-8, 0.5f, 0), new BoxCollider(), new RigidBody());
        world.Advance(1);
        float from = crate.Position.X;
        world.Advance(3);
        Assert.Equal(2.4f, (crate.Position.X - from) / 3, 0.1f);
        Assert.Equal(new Vector3(0, -1, 0), belt.Position);
        Assert.True(Physics.Ray(new(-19.9f, 3, 0), -Vector3.UnitY, 5, out _));

        belt.Get<RigidBody>()!.SurfaceVelocity = default;
        world.Advance(1);
        from = crate.Position.X;
        world.Advance(3);
        Assert.Equal(from, crate.Position.X, 0.01f);
        belt.Get<RigidBody>()!.SurfaceVelocity = new(0, 0, 1);
        world.Advance(1);
        Assert.True(crate.Position.Z > 0.5f);       // it had fallen asleep there
    }

    [Fact]
    public void WhoIsFrozenStaysFrozenUntilHeIsReleased()
    {
        var statue = Thing("statue", new(0, 5, 0), new BoxCollider(), new RigidBody { StaysKinematic = true });
        var body = statue.Get<RigidBody>()!;
        body.IsKinematic = true;
        body.IsKinematic = false;
        body.AddImpulse(new(100, 0, 0));
        world.Advance(1);
        Assert.Equal(new Vector3(0, 5, 0), statue.Position);
        body.StaysKinematic = false;
        world.Advance(0.3);
        Assert.InRange(statue.Position.Y, 3.5f, 4.5f);
    }

    [Fact]
    public void ABodyFollowsItsObjectItsCollidersAndItsSize()
    {
        Floor();
        var thing = Thing("thing", new(0, 0.5f, 0), new BoxCollider(), new RigidBody());
        world.Advance(0.2);
        thing.Position = new(3, 4, 0);
        Assert.True(Physics.Ray(new(3, 10, 0), -Vector3.UnitY, 20, out var hit));
        Assert.Same(thing, hit.Object);
        Assert.Equal(5.5f, hit.Distance, 3);

        thing.LocalScale = new(2);
        thing.Get<BoxCollider>()!.Size = new(1, 0.5f, 1);
        world.Advance(3);
        Assert.InRange(thing.Position.Y, 0.47f, 0.51f);

        thing.Add(new SceneObject("lead", new BoxCollider { Size = new(0.2f, 3, 0.2f) }) { LocalPosition = new(2, 0, 0) });
        world.Advance(3);
        Assert.True(Vector3.Distance(thing.Up, Vector3.UnitY) > 0.3f);       // it fell over to the heavy side
    }

    [Fact]
    public void TheSameNightTwiceEndsTheSame()
    {
        var first = Tumble();
        world.Dispose();
        using var again = new World();
        Scenes.Register(new SceneEntry("room", static _ => { }));
        Scenes.Load("room");
        Assert.Equal(first, Tumble());

        static List<Vector3> Tumble()
        {
            Floor();
            var things = Enumerable.Range(0, 60).Select(i => Thing("thing", new(i % 3 * 0.3f, 1 + i * 0.4f, i % 5 * 0.2f),
                i % 2 == 0 ? new BoxCollider { Size = new(0.5f) } : new SphereCollider { Radius = 0.3f }, new RigidBody())).ToList();
            World.Current.Advance(6);
            return things.ConvertAll(t => t.Position);
        }
    }

    private static SceneObject Floor(params ReadOnlySpan<Component> parts) =>
        Thing("floor", new(0, -1, 0), [new BoxCollider { Size = new(80, 2, 40) }, .. parts]);

    private static SceneObject Thing(string name, Vector3 position, params ReadOnlySpan<Component> parts) =>
        Scenes.Add(new SceneObject(name, parts) { Position = position });

    private static float Angle(Quaternion a, Quaternion b) => float.RadiansToDegrees(Rotations.Between(a, b).Length());

    private sealed class Mover : Component
    {
        public Vector3 velocity;
        public float until;

        protected override void OnStep()
        {
            if (Object.Position.X < until)
                Get<RigidBody>()!.MoveTo(Vector3.Min(Object.Position + velocity * 0.02f, new(until, 100, 100)), Object.Rotation);
        }
    }

    private sealed class Ear(List<string> heard, string name) : Component
    {
        public Contact First { get; private set; }
        public int Stays { get; private set; }

        protected override void OnContactBegin(Contact contact)
        {
            First = contact;
            heard.Add($"{name} begin {contact.OtherObject.Name}");
        }

        protected override void OnContactStay(Contact contact) => Stays++;
        protected override void OnContactEnd(Contact contact) => heard.Add($"{name} end {contact.OtherObject.Name}");
        protected override void OnTriggerEnter(Collider other) => heard.Add($"{name} enter {other.Object.Name}");
        protected override void OnTriggerExit(Collider other) => heard.Add($"{name} exit {other.Object.Name}");
    }
}
