using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>What hangs on something and is swung with the button of the hand that holds it.</summary>
public sealed class SwungThingTests : IDisposable
{
    private readonly Night night = Night.In(GameScene.ModernBar);

    public SwungThingTests()
    {
        night.Run(2.5);
        CameraRigs.SetCameraTfm(new(0, 0, -4), Quaternion.Identity);
        night.Run(0.5);
    }

    public void Dispose() => night.Dispose();

    private EntityGrabber Hand => night.Manager.playerBip!.rightEntityGrabber!;

    [Fact]
    public void APressOfTheButtonIsOneCrackOfTheWhipRightAhead()
    {
        night.LookAt(new(0, 6, 30));
        var whip = Give(Ropes.Whip).GetBelow<VerletChain>()!;
        List<Vector3> cracks = [];
        whip.Cracked += cracks.Add;
        night.Run(2);
        Assert.Empty(cracks);   // taking it is no stroke
        int good = 0;
        for (int i = 0; i < 12; i++)
        {
            cracks.Clear();
            night.Tap(Key.MouseRight, then: i % 2 == 0 ? 0.7 : 1.2);
            if (cracks is [var at] && (at - CameraRigs.cameraTransform!.Position) is { Z: > 2, X: > -2 and < 2 }) good++;
        }
        Assert.InRange(good, 11, 12);
    }

    [Theory]
    [InlineData("Whip", 5)]
    [InlineData("Mace", 4)]
    [InlineData("Nunchaku", 3.5)]
    public void ItStrikesWhoeverIsMeant(string name, float distance)
    {
        Give(Catalogue.Named(name));
        night.Run(1.5);
        int struck = 0;
        foreach (var patron in night.Manager.currentAliveEnemies.Take(6).ToArray())
        {
            CameraRigs.SetCameraTfm(new(0, 0, -4), Quaternion.Identity);
            night.Run(0.5);
            Sparring.Face(patron, distance);
            night.Run(0.3);
            night.LookAt(patron.getBodyByName("torso")!.Object.Position);
            float life = patron.life;
            night.Tap(Key.MouseRight, then: 1.2);
            if (patron.life < life) struck++;
            Sparring.Beat(patron);
            night.Run(0.5);
            patron.Object.Root.DestroyNow();
        }
        Assert.InRange(struck, 4, 5);
    }

    [Theory]
    [InlineData("Whip")]
    [InlineData("Nunchaku")]
    public void TheFreeHandTakesItsOtherEndAndLetsGoOfIt(string name)
    {
        var thing = Give(Catalogue.Named(name));
        night.Run(2);
        var other = thing.Get<objectController>()!.OtherGrip!;
        var left = night.Manager.playerBip!.leftTEntityGrabber!;
        night.Hold(0.05, Key.Q);
        night.Run(1);
        Assert.Equal(other, left.GetCurrentGrabbableEntity());
        Assert.InRange(Vector3.Distance(other.Object.Position, left.Object.Position), 0, 1);

        night.Hold(0.05, Key.Q);
        night.Run(1);
        Assert.Null(left.GetCurrentGrabbableEntity());
        Assert.Equal(thing, Hand.GetCurrentGrabbableEntity()!.Object);
    }

    private SceneObject Give(Template template)
    {
        var thing = template.Make(Hand.Object.Position, Quaternion.Identity);
        Hand.StartGrab(thing.Get<GrabbableEntity>()!);
        return thing;
    }
}
