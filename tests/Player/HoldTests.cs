/*
 * Checks how things behave in the player's hands: where they hang, what they collide with, what
 * they hide from the eye and how they leave the hand again. The constructor puts a bottle on a
 * stand and has the right hand take it, so each test starts with that hand full. Tests about other
 * things hand them over themselves, often after removing the stand. An action is given simulated
 * time on the shared night before its effect is measured.
 */
using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>A held thing is a body of its own that behaves as if it were a part of the hand.</summary>
public sealed class HoldTests : IDisposable
{
    private readonly Night night = Night.In(GameScene.DebugItems);
    private readonly RigidBody bottle;

    public HoldTests()
    {
        night.Run(2.5);
        // The box is 2.4 high and centred at 1.2, so its top lies at 2.4; the bottle is made just
        // above, at 2.42, and has 0.3 seconds to settle before it is looked at and taken.
        Scenes.Add(new SceneObject("stand", new BoxCollider { Size = new(2, 2.4f, 1) }) { Position = Ahead(1.8f) with { Y = 1.2f } });
        var thing = Barware.BeerBottle.Make(Ahead(1.6f) with { Y = 2.42f }, Quaternion.Identity);
        bottle = thing.Get<RigidBody>()!;
        night.Run(0.3);
        night.LookAt(thing.Position + Vector3.UnitY * 0.4f);
        night.Tap(Key.E, then: 1.5);
        // If the pick-up fails, the case stops here and not at some later, misleading assertion.
        Assert.Equal(thing, Hand.GetCurrentGrabbableEntity()?.Object);
    }

    public void Dispose() => night.Dispose();

    /// <summary>
    /// E works this hand: the constructor's tap fills it, and another tap empties it.
    /// </summary>
    private EntityGrabber Hand => night.Manager.playerBip!.rightEntityGrabber!;

    /// <summary>
    /// Gives a point at eye height, so callers replace Y where height matters. Flattening the gaze
    /// before normalising keeps the distance horizontal however far the head is tilted; a vertical
    /// gaze would leave no direction to normalise.
    /// </summary>
    private static Vector3 Ahead(float way)
    {
        var eye = CameraRigs.cameraTransform!;
        return eye.Position + Vector3.Normalize(eye.Forward with { Y = 0 }) * way;
    }

    [Fact]
    public void ItHangsStillInTheHand()
    {
        var grip = Hand.GetCurrentGrabbableEntity()!.GetClosestGrabPoint(Hand.Object, PlayerHand.RightHand)!;
        // Thirty samples over 1.5 seconds catch a lag that comes and goes, which one look at the
        // end could miss.
        for (int i = 0; i < 30; i++)
        {
            night.Run(0.05);
            Assert.True(Vector3.Distance(grip.Position, Hand.GetAttachSocket().Position) < 0.003f, "It sags or lags."); // a millimetre of ours
        }
    }

    [Fact]
    public void ItNeverPassesAWall()
    {
        var eye = CameraRigs.cameraTransform!;
        var (place, turn) = (Ahead(3), Yaw.Turn(Yaw.Of(eye.Forward)));
        var wall = Scenes.Add(new SceneObject("wall", new BoxCollider { Size = new(8, 10, 0.1f) }) { Position = place, Rotation = turn });
        for (int i = 0; i < 4; i++)
        {
            night.Tap(Key.MouseRight, then: 0.4);
            // The dot product is the bottle's signed distance beyond the wall's middle plane,
            // since the wall is turned the way the eye looks. The wall is 0.1 thick, so its far
            // face lies at 0.05 and the limit lets the bottle's origin be 0.05 past that. A bottle
            // that no longer exists has no position to check.
            if (bottle.Exists()) Assert.True(Vector3.Dot(bottle.Object.Position - wall.Position, wall.Forward) < 0.1f);
        }
    }

    [Fact]
    public void ItIsDroppedWithoutAPushAndTouchesTheArmAgain()
    {
        var (own, arm) = (bottle.Get<GrabbableEntity>()!.colliders[0], night.Manager.playerBip!.getBodyByName("rHand")!.Get<Collider>()!);
        Assert.True(Physics.IsIgnored(own, arm));
        night.Tap(Key.E, then: 0.05);
        Assert.Null(Hand.GetCurrentGrabbableEntity());
        Assert.True(bottle.Velocity.Length() < 3);
        // The hand is empty at once, but contact with the arm is only required to be back after
        // this further half second.
        night.Run(0.5);
        Assert.False(Physics.IsIgnored(own, arm));
    }

    /// <summary>A mallet of which one sees only the handle is a plank.</summary>
    [Theory]
    [InlineData("Mallet")]
    [InlineData("BaseballBat")]
    [InlineData("Racket")]
    [InlineData("PoolCue")]
    public void OneSeesTheEndThatStrikes(string name)
    {
        const float Edge = 0.67f; // slope, of the picture's upper edge
        var eye = CameraRigs.cameraTransform!;
        night.LookAt(eye.Position + Vector3.Normalize(eye.Forward with { Y = 0 }));
        var club = night.Give(Catalogue.Named(name), night.Manager.playerBip!.leftTEntityGrabber);
        night.Run(1);
        // A point far overhead makes ClosestPoint return roughly the highest spot of each
        // collider; the largest share along eye.Up then picks the top of the whole club.
        var above = eye.Position + eye.Up * 10;
        var end = club.GetAllBelow<Collider>().Where(static part => !part.IsTrigger).Select(part => part.ClosestPoint(above) - eye.Position)
            .MaxBy(way => Vector3.Dot(way, eye.Up));
        // Height over distance is the slope at which the end is seen: 0.4 up and 1 ahead gives
        // 0.4, which is in the picture; below 0 it would be under the centre of view, above 0.67
        // out of sight.
        Assert.InRange(Vector3.Dot(end, eye.Up) / Vector3.Dot(end, eye.Forward), 0, Edge);
    }

    /// <summary>Its handle lies between knuckles and fingertips, with the thumb on it: a shaft that lies on open fingers would fall.</summary>
    [Theory]
    [InlineData("Mallet", 'r')]
    [InlineData("Plunger", 'r')]
    [InlineData("Mop", 'l')]
    [InlineData("BaseballBat", 'l')]
    [InlineData("Sword", 'r')]
    public void FingersCloseRoundAHandle(string name, char side)
    {
        const float Tip = 0.06f;
        var body = night.Manager.playerBip!;
        var hand = (side == 'l' ? body.leftTEntityGrabber : body.rightEntityGrabber)!;
        var thing = night.Give(Catalogue.Named(name), hand, then: 1);
        var grip = thing.Get<GrabbableEntity>()!.GetClosestGrabPoint(hand.Object, hand.playerHand)!;
        foreach (string finger in (string[])["Index", "Middle", "Ring"])
        {
            var knuckle = FromShaft(body.animator!.Bone($"{side}{finger}1").Position);
            var end = FromShaft(body.animator.Bone($"{side}{finger}3").ToWorld(new(0, Tip, 0)));
            // A negative dot product means more than 90 degrees between the two offsets, so
            // knuckle and fingertip lie on opposite sides of the shaft. Offsets of (0.05, 0, 0)
            // and (-0.04, 0, 0.03) give -0.8 and pass.
            Assert.True(Vector3.Dot(Vector3.Normalize(knuckle), Vector3.Normalize(end)) < 0, $"{finger}: {knuckle}, {end}");
            Assert.InRange(end.Length(), 0.03f, 0.22f);
        }

        // Takes away the part of the offset that runs along the grip, leaving the shortest way
        // from the shaft's axis to the point; where along the handle a finger lies thus makes no
        // difference.
        Vector3 FromShaft(Vector3 point) => point - grip.Position - grip.Up * Vector3.Dot(point - grip.Position, grip.Up);
    }

    [Theory]
    [InlineData('l')]
    [InlineData('r')]
    public void AGuardSpillsNothing(char side)
    {
        var body = night.Manager.playerBip!;
        var pint = night.Give(Barware.Pint, side == 'l' ? body.leftTEntityGrabber : body.rightEntityGrabber, then: 1);
        float before = pint.Get<objectController>()!.DrinkLeft;
        night.Hold(1.5f, Key.Space);
        Assert.Equal(before, pint.Get<objectController>()!.DrinkLeft);
        // 0.85 is the cosine of about 32 degrees, the furthest the glass may lean.
        Assert.InRange(pint.Up.Y, 0.85f, 1);
    }

    /// <summary>Whatever stands up on a gun, who aims carefully sees the point that he aims at, and what is right below it.</summary>
    [Theory]
    [InlineData("NailGun")]
    [InlineData("WaterPistol")]
    [InlineData("Revolver")]
    [InlineData("Taser")]
    public void SightsLeaveTheMarkFree(string name)
    {
        const float Free = 0.03f; // slope
        var eye = CameraRigs.cameraTransform!;
        Scenes.Find("stand")!.DestroyNow();
        night.LookAt(eye.Position + Vector3.Normalize(eye.Forward with { Y = 0 }));
        var gun = night.Give(Catalogue.Named(name));
        Input.Press(Key.LeftShift);
        night.Run(1);
        // No frame runs between this and the measurement, so the gun is still posed as it was
        // while aiming.
        Input.Release(Key.LeftShift);
        // Takes each vertex through world space into the eye's, where Y over Z is its slope. At
        // 0.5 ahead, a vertex 0.02 below the centre gives -0.04 and passes, one 0.01 below gives
        // -0.02 and fails.
        float highest = gun.GetAllBelow<MeshView>().SelectMany(static view => view.Mesh!.Vertices.Select(point => view.Object.ToWorld(point.Position)))
            .Select(point => eye.ToLocal(point)).Max(static seen => seen.Y / seen.Z);
        Assert.InRange(highest, -0.3f, -Free);
    }

    /// <summary>Whatever he has in his hands, he sees head and shoulders of whoever stands before him.</summary>
    [Fact]
    public void NothingHidesWhomHeFights()
    {
        const int Most = 15; // hundredths
        var (eye, hand) = (CameraRigs.cameraTransform!, night.Manager.playerBip!.leftTEntityGrabber!);
        List<string> hidden = [];
        Scenes.Find("stand")!.DestroyNow();
        foreach (var template in Catalogue.All)
        {
            night.LookAt(eye.Position + Vector3.Normalize(eye.Forward with { Y = 0 }));
            var thing = template.Make(Ahead(1.5f), Quaternion.Identity);
            if (thing.Get<GrabbableEntity>() is { isGrabbable: true } grabbable)
            {
                hand.StartGrab(grabbable);
                night.Run(1.2);
                bool isHeld = hand.GetCurrentGrabbableEntity() == grabbable; // some leap out of it
                // Offenders are collected rather than asserted one by one, so a single run names
                // them all with their shares.
                if (isHeld && HiddenBehind(thing, eye) is var share and > Most) hidden.Add($"{template.Name} {share} %");
            }
            if (thing.Exists()) thing.Root.DestroyNow();
            night.Run(0.1);
        }
        Assert.True(hidden.Count == 0, string.Join(", ", hidden));
    }

    /// <summary>By its leg, too: he sees at whom he throws it.</summary>
    [Theory]
    [InlineData("Chair")]
    [InlineData("SaloonChair")]
    [InlineData("BarStool")]
    public void WhatIsRaisedToBeThrownIsBesideHisFace(string name)
    {
        const float Clear = 0.25f; // slope
        Scenes.Find("stand")!.DestroyNow();
        var (eye, thing) = (CameraRigs.cameraTransform!, night.Give(Catalogue.Named(name), then: 1.5f));
        Input.Press(Key.E);
        night.Run(1);
        // Walks out along the line of sight and asks for a gap that grows with distance, a clear
        // cone: 0.05 at 0.2 ahead, 0.2 at 0.8.
        for (float ahead = 0.2f; ahead < 1.3f; ahead += 0.1f)
        {
            var seen = eye.Position + eye.Forward * ahead;
            Assert.All(thing.GetAllBelow<Collider>().Where(static part => !part.IsTrigger),
                part => Assert.True(Vector3.Distance(part.ClosestPoint(seen), seen) > Clear * ahead, $"{part.Object.Name} at {ahead}"));
        }
        Input.Release(Key.E);
    }

    /// <summary>As it whirls round, another of its grips passes the hand: taken for the one that is held, that would raise the chair before his face.</summary>
    [Theory]
    [InlineData("SaloonChair", -0.27f, 0.07f, 1.7f, -0.47043f, -0.74069f, -0.25723f, 0.40484f)]
    [InlineData("Chair", 0.72f, -1.34f, 1.18f, 0.72164f, -0.45277f, 0.21604f, 0.47704f)]
    public void AFallingChairIsHeldLow(string name, float x, float y, float z, float i, float j, float k, float w)
    {
        Scenes.Find("stand")!.DestroyNow();
        // Frees the right hand for the chair, and removes the bottle so that it can't get in the
        // way.
        night.Tap(Key.E, then: 1);
        bottle.Object.DestroyNow();
        var eye = CameraRigs.cameraTransform!;
        // The chair's offset and rotation are given in world axes, so the gaze must point along a
        // fixed one for them to mean the same each time.
        night.LookAt(eye.Position + Vector3.UnitZ);
        night.Run(0.5);
        var chair = Catalogue.Named(name).Make(eye.Position + new Vector3(x, y, z), Quaternion.Normalize(new(i, j, k, w)));
        chair.Get<RigidBody>()!.Velocity = -4 * Vector3.UnitY;
        Hand.StartGrab(chair.Get<GrabbableEntity>()!);
        night.Run(2);
        Assert.Equal(chair, Hand.GetCurrentGrabbableEntity()?.Object);
        Assert.InRange(chair.GetAllBelow<Collider>().Where(static part => !part.IsTrigger).Max(static part => part.Bounds.Max.Y) - eye.Position.Y, -4, -0.1f);
    }

    /// <summary>
    /// Casts 7 rows of 9 rays and returns the percentage whose first hit is a solid collider of the
    /// thing; what another body covers doesn't count. The division rounds down: 10 of 63 give 15,
    /// which the caller still accepts, and 11 give 17.
    /// </summary>
    private static int HiddenBehind(SceneObject thing, SceneObject eye)
    {
        var parts = thing.GetAllBelow<Collider>().Where(static part => !part.IsTrigger).ToArray();
        var (count, met) = (0, 0);
        for (float up = -0.24f; up < 0.13f; up += 0.06f) // slopes, for somebody two steps away
            for (float aside = -0.2f; aside < 0.21f; aside += 0.05f, count++)
                if (Physics.Ray(eye.Position, eye.Forward + eye.Right * aside + eye.Up * up, 3, out var hit, Layers.Mask(Layers.Default, Layers.PropsLayer))
                    && parts.Contains(hit.Collider)) met++;
        return met * 100 / count;
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheHandIsEmptyWhenItIsGone(bool forGood)
    {
        // Destroyed or merely switched off, the bottle goes without the hand being told to let go;
        // the hand has to notice by itself, and without errors.
        if (forGood) bottle.Object.Destroy();
        else bottle.Object.SetActive(false);
        night.Run(0.5);
        Assert.Null(Hand.GetCurrentGrabbableEntity());
        Assert.False(Hand.IsAttached());
        Assert.Equal(0, night.World.Errors);
    }
}
