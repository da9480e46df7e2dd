using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>Whatever stands in the catalogue can be taken, used, thrown, broken and lost. A new thing is tested by its line in the list.</summary>
public sealed class CatalogueTests : IDisposable
{
    private readonly Night night = Night.In(GameScene.ModernBar);

    public CatalogueTests()
    {
        night.Run(2.5);     // in the first two seconds everything falls into place
        night.SendEverybodyHome();
        CameraRigs.SetCameraTfm(new(0, 0, -2), Quaternion.Identity);
        night.Run(0.5);
    }

    public void Dispose()
    {
        Assert.Equal(0, night.World.Errors);
        night.Dispose();
    }

    /// <summary>But for what no hand can lift.</summary>
    public static TheoryData<string> Everything => [.. Catalogue.All.Where(static t => t != Furniture.Jukebox).Select(static t => t.Name)];

    private EntityGrabber Hand => night.Manager.playerBip!.rightEntityGrabber!;

    [Theory, MemberData(nameof(Everything))]
    public void ItIsTakenUsedThrownAndBroken(string name)
    {
        var thing = Take(name);
        for (int i = 0; i < 3; i++)
        {
            Hand.OnTriggerInputDown();
            night.Run(0.4);
            Hand.OnTriggerInputUp();
            night.Run(0.1);
        }
        night.Hold(0.1, Key.MouseRight);
        night.Run(0.5);
        night.Hold(0.5, Key.E);
        night.Run(2);
        Assert.Null(Hand.GetCurrentGrabbableEntity());
        if (thing.Exists() && thing.Get<IItem>() is { } item) item.BreakItem();
        night.Run(1);
    }

    /// <summary>Food is eaten, cigars burn down, grenades go off: the hand must not hold what is no more.</summary>
    [Theory, MemberData(nameof(Everything))]
    public void ItCanGoWhileItIsHeld(string name)
    {
        var thing = Take(name);
        int others = Things() - 1;
        thing.SetActive(false);
        night.Run(0.1);
        Assert.Null(Hand.GetCurrentGrabbableEntity());
        thing.SetActive(true);
        Hand.StartGrab(thing.Get<GrabbableEntity>()!);
        night.Run(0.3);
        thing.DestroyNow();
        night.Run(0.5);
        Assert.Null(Hand.GetCurrentGrabbableEntity());
        Assert.InRange(Things(), 0, others); // a pin or a chain goes with it

        // popcorn, dust where something falls, and what all knocks share
        static int Things() =>
            Scenes.Active.Roots.Count(static root => !root.Has<ProjectileBehavior>() && !root.Has<AutoDeleteParticleEmitter>() && root.Name != "knocks");
    }

    /// <returns>What is in the hand then: a crate gives a bottle.</returns>
    private SceneObject Take(string name)
    {
        var thing = Catalogue.Named(name).Make(Hand.Object.Position, Hand.Object.Rotation);
        night.Run(0.05);
        Hand.StartGrab(thing.Get<GrabbableEntity>()!);
        night.Run(0.5);
        return Hand.GetCurrentGrabbableEntity()!.Object;
    }
}
