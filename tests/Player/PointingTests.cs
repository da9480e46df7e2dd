/*
 * Checks that what lights up under the crosshair is the thing looked at, and that the hand then
 * takes it. The tests place the player, turn his gaze, run a few frames so that the highlight can
 * follow, and compare the thing with Lit or Outlined, which read the highlight of the known
 * grabbables. The two surveys of whole scenes first cast a ray of their own, skip views in which
 * something else is in front, and require a minimum number of looks so that they can't pass by
 * skipping everything.
 */
using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>What the crosshair lies on is what lights up, and what the hand takes.</summary>
public sealed class PointingTests
{
    private static readonly uint Seen = Layers.Mask(Layers.Default, Layers.PropsLayer, Layers.Darts, Layers.Scene);

    /// <summary>
    /// Read anew at each use, since each test opens a night of its own.
    /// </summary>
    private static SceneObject Eye => CameraRigs.cameraTransform!;

    /// <summary>The store's low shelves are the fullest places of all.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void OnAFullShelfItIsNeverTheNeighbour(bool ducks)
    {
        using var night = Night.In(GameScene.WallMart);
        night.Run(3);
        if (ducks) Input.Press(Key.LeftControl);
        List<string> wrong = [];
        int looks = 0;
        // The copy keeps the loop independent of Known, which may change while frames run.
        foreach (var thing in GrabbableEntity.Known.Where(IsOnAShelf).ToArray())
        {
            night.SendEverybodyHome();
            var box = thing.GetPhysicalColliders().First().Bounds;
            Peer.StandBefore(box.Center, 2);
            night.World.RunFrames(2);
            // Looks at the centre and at two points on the box's diagonal, 35 % of its size to
            // either side: 0.07 off in each direction for a box of 0.2.
            foreach (float share in (float[])[-0.35f, 0, 0.35f])
            {
                night.LookAt(box.Center + box.Size * share);
                if (!Physics.Ray(Eye.Position, Eye.Forward, 5, out var hit, Seen) || hit.Object.GetAbove<GrabbableEntity>() != thing) continue;
                night.World.RunFrames(7);
                looks++;
                // Nothing lit is no mistake here; only a different thing is.
                if (Lit is { } lit && lit != thing) wrong.Add($"{thing.Object.Name} at {hit.Point:0.0} from {Eye.Position:0.0}: {lit.Object.Name}");
            }
        }
        Assert.True(looks > 80, $"only {looks} things could be looked at");
        Assert.True(wrong.Count == 0, $"{wrong.Count} of {looks} times another one lit up:\n{string.Join('\n', wrong)}");
    }

    [Theory]
    [InlineData(Key.Q)]
    [InlineData(Key.E)]
    [InlineData(Key.PadLeftShoulder)]
    [InlineData(Key.PadRightShoulder)]
    public void TheHandTakesWhatLitUp(Key key)
    {
        using var night = Night.In(GameScene.WallMart);
        night.Run(3);
        night.SendEverybodyHome();
        var gun = GrabbableEntity.Known.First(static thing => thing.Object.Name == "FlareGun");
        Peer.StandBefore(gun.colliders[0].Bounds.Center, 2);
        night.World.RunFrames(2);
        night.LookAt(gun.colliders[0].Bounds.Center);
        night.World.RunFrames(7);
        Assert.Equal(gun, Lit);
        night.Tap(key, then: 0.8);
        // Each key need only bring the gun into a hand; which one isn't checked.
        Assert.True(gun.IsGrabbed);
    }

    [Fact]
    public void WhoeverLooksAtSomebodyDoesntTakeTheGlassBehindHim()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(3);
        var otis = Bipedal.Known.First(static body => body.Object.Root.Name == "Otis").getBodyByName("torso")!.Object.Get<Collider>()!;
        Peer.StandBefore(otis.Bounds.Center, 2);
        night.World.RunFrames(2);
        var way = MathLib.Direction(otis.Bounds.Center - Eye.Position);
        var pint = Barware.Pint.Make(otis.Bounds.Center + way * 1.2f, Quaternion.Identity);
        // Kinematic, the glass stays in the air behind him instead of falling out of the line of
        // sight.
        pint.Get<RigidBody>()!.IsKinematic = true;
        night.LookAt(otis.Bounds.Center);
        night.World.RunFrames(7);
        Assert.NotEqual(pint.Get<GrabbableEntity>(), Lit);
        // The counter-check: with him gone the same glass must light up, so it was he who kept it
        // dark, not its distance.
        Bipedal.Known.First(static body => body.Object.Root.Name == "Otis").Object.Root.DestroyNow();
        night.LookAt(pint.Get<GrabbableEntity>()!.colliders[0].Bounds.Center);
        night.World.RunFrames(7);
        Assert.Equal(pint.Get<GrabbableEntity>(), Lit);
    }

    /// <summary>From where the chair itself can't be had, too: then it has a faint line, and nothing else lights up.</summary>
    [Theory]
    [InlineData(GameScene.ModernBar, "Chair", 1.5f)]
    [InlineData(GameScene.SaloonBar, "SaloonChair", 1.4f)]
    public void WhoeverLooksAtASeatDoesntTakeWhatIsOnTheTable(GameScene scene, string name, float high)
    {
        using var night = Night.In(scene);
        night.Run(3);
        night.SendEverybodyHome();
        List<string> wrong = [];
        int looks = 0;
        foreach (var chair in GrabbableEntity.Known.Where(thing => thing.Object.Name == name).ToArray())
            for (int side = 0; side < 12; side++)
            {
                // Goes round the chair in steps of 30 degrees, while the distance cycles through
                // 2.5, 3.5 and 4.5. Side 4, for instance, stands at 120 degrees and 3.5 away.
                var way = Vector3.Transform(Vector3.UnitZ, Yaw.Turn(side * MathF.PI / 6));
                // The player is turned against the way he was moved out, so he faces the chair
                // before the gaze is set exactly.
                night.Manager.transferPlayerPosition((chair.Object.Position + way * (2.5f + side % 3)) with { Y = 0 }, Yaw.Turn(Yaw.Of(-way)), true);
                night.World.RunFrames(2);
                night.LookAt(chair.Object.Position + Vector3.UnitY * high);
                if (!Physics.Ray(Eye.Position, Eye.Forward, 9, out var hit, Seen) || hit.Object.GetAbove<GrabbableEntity>() != chair) continue;
                night.World.RunFrames(7);
                looks++;
                if (Outlined is { } other && other != chair) wrong.Add($"{other.Object.Name} from {Eye.Position:0.0}, not what is at {hit.Point:0.0}");
            }
        Assert.True(looks > 40, $"only {looks} looks");
        // right beside the crosshair, and much nearer, a bottle may be meant
        Assert.True(wrong.Count <= looks / 50, $"{wrong.Count} of {looks} times another one lit up:\n{string.Join('\n', wrong)}");
    }

    /// <summary>It reaches far into the desk, right below what lies there.</summary>
    [Fact]
    public void WhoeverLooksAtADeskDoesntTakeItsDrawer()
    {
        using var night = Night.In(GameScene.PoliceStation);
        night.Run(3);
        night.SendEverybodyHome();
        var drawer = GrabbableEntity.Known.First(static thing => thing.Object.Name == "DeskDrawer" && thing.Object.Position.X > 14);
        CameraRigs.SetCameraTfm(drawer.Object.Position with { Y = 0 } - new Vector3(0.7f, 0, 2.2f), Quaternion.Identity);
        night.World.RunFrames(2);
        night.LookAt(drawer.Object.Position with { Y = 2.4f } + new Vector3(-0.2f, 0, 0.7f));
        night.World.RunFrames(7);
        Assert.NotEqual(drawer, Lit);
        // From the same spot the drawer must light up when its grip is looked at, which shows that
        // it was within reach before, too.
        night.LookAt(drawer.GetClosestGrabPoint(drawer.Object, PlayerHand.RightHand)!.Position);
        night.World.RunFrames(7);
        Assert.Equal(drawer, Lit);
    }

    /// <summary>
    /// Whatever counts as lit also counts as outlined, as both read the same value and differ only
    /// in the threshold.
    /// </summary>
    private static GrabbableEntity? Lit => Brighter(0.5f);

    /// <summary>Also if it can't be had from here.</summary>
    private static GrabbableEntity? Outlined => Brighter(0.01f);

    /// <summary>
    /// Passes over anything that sits below another grabbable, so the answer is the outermost thing
    /// and not a part of it. Returns null if nothing is bright enough; views that no longer exist
    /// are left out before their highlight is read.
    /// </summary>
    private static GrabbableEntity? Brighter(float than) => GrabbableEntity.Known.FirstOrDefault(thing =>
        thing.Object.Parent?.GetAbove<GrabbableEntity>() is null && thing.highlightViews.Any(view => view.Exists() && view.Highlight.W > than));

    /// <summary>
    /// Picks loose, active things by where they are: between 3.3 and 3.7 high and within the given
    /// floor area. The last condition also matters to the caller, which takes the first physical
    /// collider without asking whether there is one.
    /// </summary>
    private static bool IsOnAShelf(GrabbableEntity thing) =>
        thing is
        {
            isEnabled: true, isGrabbable: true, GrabType: GrabbableEntity.GrabbableType.Object, fixture: GrabbableEntity.Fixture.None,
            Object.IsActive: true,
        }
        && thing.Object.Position.Y is > 3.3f and < 3.7f && thing.Object.Position.X is > -1 and < 21 && MathF.Abs(thing.Object.Position.Z) < 7
        && !thing.Object.Name.StartsWith("part.", StringComparison.Ordinal) && thing.GetPhysicalColliders().Any();

    /// <summary>He steps up to the counter, and reaches across it.</summary>
    [Theory]
    [InlineData(GameScene.Carnival, "Mallet", 4.4f)]
    [InlineData(GameScene.RooftopBar, "WeddingCake", 4.2f)]
    public void WhatStandsAcrossATableIsHadFromAStepBeforeIt(GameScene scene, string name, float away)
    {
        using var night = Night.In(scene);
        night.Run(3);
        // Matches the beginning of the name, so an ending after it does no harm.
        var thing = GrabbableEntity.Known.First(one => one.Object.Name.StartsWith(name));
        var at = thing.colliders.First(static part => !part.IsTrigger).Bounds.Center;
        // Moves from the thing towards the scene's origin, along the floor. With the thing at (6,
        // 1, 8) and 4.4 away, the direction is (0.6, 0, 0.8) and he stands at (3.36, 0, 4.48). The
        // rotation doesn't matter, as the gaze is set next.
        night.Manager.transferPlayerPosition((at - Vector3.Normalize(at with { Y = 0 }) * away) with { Y = 0 }, Quaternion.Identity, true);
        night.Run(0.1);
        night.LookAt(at);
        night.Run(0.1);
        night.Tap(Key.E, then: 1.3);
        Assert.Equal(thing, night.Manager.playerBip!.rightEntityGrabber!.GetCurrentGrabbableEntity());
    }
}
