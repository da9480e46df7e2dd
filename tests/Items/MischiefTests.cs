using LastOrders.Content;
using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Tests;

/// <summary>Toys that bite, burst, stink and rain.</summary>
public sealed class MischiefTests : IDisposable
{
    private static readonly Vector3 Free = new(27, 0, -7);

    private readonly Night night = Night.In(GameScene.DebugItems);

    public MischiefTests()
    {
        night.Run(2.5);     // in the first two seconds everything falls into place
        CameraRigs.SetCameraTfm(Free, Quaternion.Identity);
        night.Run(0.5);
    }

    public void Dispose() => night.Dispose();

    private EntityGrabber Hand => night.Manager.playerBip!.rightEntityGrabber!;

    /// <summary>Also thrown so hard that it is in the floor before anybody knows.</summary>
    [Theory, InlineData(0), InlineData(22)]
    public void AFishBowlThatFallsLeavesAPuddleAndAFishThatFlops(float speed)
    {
        var bowl = Toys.FishBowl.Make(Free + new Vector3(-2, 3, 0), Quaternion.Identity);
        bowl.Get<objectController>()!.SetEnableFullUpdate();
        bowl.Get<RigidBody>()!.Velocity = -Vector3.UnitY * speed;
        int before = Count("Goldfish");
        night.Run(1.2);
        Assert.NotNull(Scenes.Find("Puddle"));
        Assert.Equal(before + 1, Count("Goldfish"));
        var fish = All("Goldfish").MinBy(static f => Vector3.Distance(f.Position, Free.SubtractX(2)))!;
        float highest = 0;
        for (int i = 0; i < 60; i++)
        {
            night.Run(0.05);
            highest = Math.Max(highest, fish.Position.Y);
        }
        Assert.True(highest > 0.3f, $"{highest}");
    }

    [Theory]
    [InlineData(0, 1, Damage.SourceType.Enemy, Damage.DamageResult.Success, "Bong")]
    [InlineData(0, -1, Damage.SourceType.Enemy, Damage.DamageResult.Success, "Bonk")]
    [InlineData(0, 1, Damage.SourceType.Enemy, Damage.DamageResult.Failure, "Metal")]
    [InlineData(1, 0, Damage.SourceType.Item, Damage.DamageResult.Success, "Metal")]
    public void APanRingsWithItsFlatSideOnly(float aside, float ahead, Damage.SourceType struck, Damage.DamageResult result, string sound)
    {
        var pan = Household.FryingPan.Make(Free.AddY(4), Quaternion.Identity);
        var where = pan.Child("marker.face")!.Position + new Vector3(aside, 0, ahead);
        pan.Get<DamageDealer>()!.PlayCollisionSound(where, result, struck);
        Assert.Contains(SoundManager.instance!.audioSourcesObjectsList, source => source.IsActive
            && source.Get<AudioSource>()!.Clip!.Name.StartsWith(sound, StringComparison.Ordinal));
    }

    [Fact]
    public void ABagOfMarblesBurstsOnTheFloorOnly()
    {
        int before = Count("Marble");
        Toys.MarbleBag.Make(Free + new Vector3(-2, 3, 0), Quaternion.Identity);
        night.Run(1);
        Assert.Equal(before + 14, Count("Marble"));
    }

    [Fact]
    public void AStrongboxOpensAtAFistOnItsButton()
    {
        var box = Toys.Strongbox.Make(Free + new Vector3(3, 0.1f, 3), Quaternion.Identity);
        var lid = box.Child("part.lid")!;
        night.Run(0.8);
        Assert.True(Rotations.Between(box.Rotation, lid.Rotation).Length() < 0.1f);
        box.Get<BaseItem>()!.InvokeItemAction(OnCustomActionOne);
        night.Run(0.4);
        Assert.True(Rotations.Between(box.Rotation, lid.Rotation).Length() > 0.5f);
        box.Get<BaseItem>()!.InvokeItemAction(OnTakeDamage);
        night.Run(0.4);
        Assert.Null(lid.Parent);
        Assert.Empty(lid.GetAllBelow<Joint>());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void OnlyWhatIsInAHandKnocksTheLidOffAStrongbox(bool isHeld)
    {
        var box = Toys.Strongbox.Make(Free + new Vector3(3, 0.1f, 3), Quaternion.Identity);
        var lid = box.Child("part.lid")!;
        night.Run(0.8);
        var mallet = Fair.Mallet.Make(lid.Position + new Vector3(0, 4, -0.2f), Quaternion.Identity);
        if (isHeld) mallet.Get<objectController>()!.setIsGrabbed(true);
        mallet.Get<RigidBody>()!.Velocity = new(0, -20, 0);
        night.Run(0.6);
        Assert.Equal(isHeld, lid.Parent is null);
    }

    [Fact]
    public void ARainStickKeepsACloudOverWhoeverCarriesIt()
    {
        var stick = Toys.RainStick.Make(Free + new Vector3(0, 3, 1), Quaternion.Identity);
        night.Run(0.1);
        var cloud = stick.Child("cloud")!;
        Assert.False(cloud.IsActive);
        Hand.StartGrab(stick.Get<GrabbableEntity>()!);
        night.Run(0.5);
        Assert.True(cloud.IsActive);
        Assert.Equal(8.2f, cloud.Position.Y, 0.1f);
    }

    [Fact]
    public void ATrophyStandsFirmUntilItIsTaken()
    {
        var cup = Toys.Trophy.Make(Free + new Vector3(0, 3, 1), Quaternion.Identity);
        night.Run(0.5);
        Assert.Equal(3, cup.Position.Y, 0.001f);
        Assert.NotNull(cup.GetBelow<ParticleSystem>());
        Hand.StartGrab(cup.Get<GrabbableEntity>()!);
        night.Run(0.4);
        Hand.EndGrab();
        night.Run(1);
        Assert.True(cup.Position.Y < 1);
        Assert.Null(cup.GetBelow<ParticleSystem>());
    }

    [Fact]
    public void WhoeverKnocksOutABrickGetsThoseAboveIt()
    {
        var bricks = Scenes.FindAll<DestructibleFragment>();
        var hit = bricks.OrderBy(static b => b.Object.Position.Y).ThenBy(static b => b.Object.Position.X).ElementAt(2);
        Throw(Furniture.BarStool, hit.Object.Position);
        Assert.True(hit.hasExploded);
        Assert.InRange(bricks.Count(static b => b.hasExploded), 6, bricks.Count - 4);
    }

    /// <summary>Whoever comes late hears of those that lie there still, and not in their order.</summary>
    [Fact]
    public void ABrickFallsAlsoWhenOneAboveItIsGone()
    {
        var brick = Scenes.FindAll<DestructibleFragment>().First(static b => b.fragmentsToDrop.Length == 2);
        brick.fragmentsToDrop[0].Object.DestroyNow();
        using var silence = new Silence();
        brick.Explode();
        Assert.True(brick.fragmentsToDrop[1].hasExploded);
        Assert.Empty(silence.Warnings);
    }

    [Fact]
    public void AColumnThatIsStruckCostsThePig()
    {
        Throw(Barware.Ashtray, Scenes.Find("column")!.Position + Vector3.UnitY);
        Assert.Null(Scenes.Find("pig"));
    }

    [Fact]
    public void TheBatCanBeHadOnceItsGlassIsBroken()
    {
        var pane = Scenes.Find<EnableCollidersOnBreak>()!;
        var bat = pane.collidersToEnable[0];
        Assert.False(bat.Enabled);
        pane.Get<StaticDestructibleObject>()!.Explode();
        Assert.True(bat.Enabled);
    }

    private void Throw(Template thing, Vector3 at)
    {
        night.Run(2);
        var thrown = thing.Make(at.SubtractZ(2.5f), Quaternion.Identity);
        thrown.Get<RigidBody>()!.Velocity = new(0, 2, 18);
        night.Run(0.6);
    }

    private static int Count(string name) => All(name).Count();
    private static IEnumerable<SceneObject> All(string name) => Scenes.FindAll<GrabbableEntity>().Select(static e => e.Object).Where(o => o.Name == name);
}
