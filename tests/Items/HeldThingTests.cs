using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>Things in the player's hands, taken and used by the keys of the desk.</summary>
public sealed class HeldThingTests : IDisposable
{
    private readonly Night night = Night.In(GameScene.ModernBar);

    public HeldThingTests()
    {
        night.Run(2.5);     // in the first two seconds everything falls into place
        night.SendEverybodyHome();
        CameraRigs.SetCameraTfm(new(0, 0, -2), Quaternion.Identity);
        night.Run(1);
    }

    public void Dispose() => night.Dispose();

    private EntityGrabber Hand => night.Manager.playerBip!.rightEntityGrabber!;

    /// <summary>Things made of parts may have a will of their own.</summary>
    [Fact]
    public void EverySimpleThingCanBeTakenAndThrownAhead()
    {
        List<string> faults = [];
        foreach (var template in Catalogue.All.Where(IsSimple))
        {
            CameraRigs.SetCameraTfm(new(0, 0, -2), Quaternion.Identity);
            night.Run(0.3);
            var thing = Make(template);
            if (!TryTake(thing))
            {
                faults.Add($"{template} can't be taken.");
                thing.DestroyNow();
                continue;
            }
            Vector3 thrown = default;
            thing.Get<GrabbableEntity>()!.OnReleaseObject += () => thrown = thing.Get<RigidBody>()!.Velocity;
            night.LookAt(new(0, 4.2f, 9));
            night.Hold(0.45, Key.E);
            night.Run(0.3);
            if (Hand.GetCurrentGrabbableEntity()?.Object == thing || thrown.Z < 4) faults.Add($"{template} leaves the hand with {thrown}.");
            if (thing.Exists()) thing.DestroyNow();
        }
        Assert.Empty(faults);
    }

    /// <summary>Light things that are held by one end are the hardest, and those that come into the hand from a little beside it.</summary>
    [Fact]
    public void NothingTremblesInTheHand()
    {
        List<string> faults = [];
        night.LookAt(new(0, 4.4f, 6));
        foreach (var template in Catalogue.All.Where(static thing => thing.Prototype.Get<GrabbableEntity>() is { itemGrabData: not null }))
        {
            var thing = template.Make(Hand.Object.Position + new Vector3(0.3f, 0, 0.3f), Hand.Object.Rotation);
            Hand.StartGrab(thing.Get<GrabbableEntity>()!);
            night.Run(0.8);
            for (int i = 0; i < 8 && thing.Exists() && Hand.GetCurrentGrabbableEntity()?.Object == thing; i++)
            {
                night.World.RunFrames();
                if (thing.Get<RigidBody>()!.Velocity.Length() is > 6 and var speed)
                {
                    faults.Add($"{template} goes to and fro at {speed:0}");
                    break;
                }
            }
            Hand.EndGrab();
            if (thing.Exists()) thing.DestroyNow();
        }
        Assert.Empty(faults);
    }

    /// <summary>Wide things hang low, so that one sees past them, but not below the picture.</summary>
    [Fact]
    public void WhatIsCarriedIsSeen()
    {
        const float Least = 0.12f; // of its corners: a mop's pole is all that one sees of it
        List<string> faults = [];
        night.LookAt(new(0, 4.4f, 6));
        foreach (string name in (string[])["CowboyHat", "HeadLamp", "SecurityTray", "BeeHive", "Alligator", "SingingTrout", "Lifebuoy", "Boombox", "ToyArrow",
            "BarStool"])
        {
            var thing = night.Give(Catalogue.Named(name), then: 1.2);
            var corners = thing.GetAllBelow<MeshView>().SelectMany(static view => view.Mesh!.Vertices.Select(corner => view.Object.ToWorld(corner.Position)))
                .ToArray();
            float seen = corners.Count(static corner => Camera.Main!.ToPicture(corner) is { X: > 0 and < 1, Y: > 0 and < 1, Z: > 0 }) / (float)corners.Length;
            if (seen < Least) faults.Add($"{name}: {seen:0.00}");
            Hand.EndGrab();
            thing.DestroyNow();
        }
        Assert.Empty(faults);
    }

    [Fact]
    public void NothingInTheHandHidesWhomOneFights()
    {
        const float Most = 0.22f, MostOfHim = 0.24f, WithBothHands = 0.45f; // of the picture, and of its middle, where his head and chest are
        const float Heavy = 40;
        List<string> faults = [];
        night.LookAt(new(0, 4.4f, 6));
        foreach (var template in Catalogue.All.Where(static thing => thing.Prototype.Get<GrabbableEntity>() is { itemGrabData: not null }))
        {
            if (template.Prototype.Get<RigidBody>() is { Mass: > Heavy } || template.Prototype.Has<ShoppingCartLogic>()) continue; // hardly lifted, or pushed
            var thing = night.Give(template, then: 1.2);
            if (thing.Exists() && Hand.GetCurrentGrabbableEntity()?.Object == thing)
            {
                var (all, him) = Hidden(thing);
                bool isCarried = thing.Get<GrabbableEntity>()!.itemGrabData!.use == ItemUse.Carry;
                if (all > Most || him > (isCarried ? WithBothHands : MostOfHim)) faults.Add($"{template}: {all:0.00}, {him:0.00} of him");
            }
            Hand.EndGrab();
            if (thing.Exists()) thing.DestroyNow();
            night.World.RunFrames();
        }
        Assert.Empty(faults);
    }

    /// <summary>Shares of the whole picture, and of where somebody stands who is about to strike.</summary>
    private static (float All, float Him) Hidden(SceneObject thing)
    {
        const int Wide = 64, High = 36;
        bool[,] dots = new bool[Wide, High];
        foreach (var view in thing.GetAllBelow<MeshView>())
        {
            if (view is not { IsShown: true, Mesh: { } mesh }) continue;
            var corners = Array.ConvertAll(mesh.Vertices, corner => Camera.Main!.ToPicture(view.Object.ToWorld(corner.Position)) * new Vector3(Wide, High, 1));
            for (int i = 0; i < mesh.Indices.Length; i += 3) Fill(corners[mesh.Indices[i]], corners[mesh.Indices[i + 1]], corners[mesh.Indices[i + 2]]);
        }
        int all = 0, him = 0, his = 0;
        for (int x = 0; x < Wide; x++)
            for (int y = 0; y < High; y++)
            {
                bool isHis = x is >= Wide * 4 / 10 and < Wide * 6 / 10 && y is >= High * 4 / 10 and < High * 7 / 10;
                if (isHis) his++;
                if (!dots[x, y]) continue;
                all++;
                if (isHis) him++;
            }
        return (all / (float)dots.Length, him / (float)his);

        void Fill(Vector3 a, Vector3 b, Vector3 c)
        {
            if (a.Z <= 0 || b.Z <= 0 || c.Z <= 0) return;
            var (low, high) = (Vector3.Min(a, Vector3.Min(b, c)), Vector3.Max(a, Vector3.Max(b, c)));
            for (int x = Math.Max(0, (int)low.X); x <= Math.Min(Wide - 1, high.X); x++)
                for (int y = Math.Max(0, (int)low.Y); y <= Math.Min(High - 1, high.Y); y++)
                {
                    float one = Side(a, b), two = Side(b, c), three = Side(c, a);
                    if (one >= 0 && two >= 0 && three >= 0 || one <= 0 && two <= 0 && three <= 0) dots[x, y] = true;

                    float Side(Vector3 from, Vector3 to) => (to.X - from.X) * (y + 0.5f - from.Y) - (to.Y - from.Y) * (x + 0.5f - from.X);
                }
        }
    }

    /// <summary>Taken from the floor, carried and put down again by the keys.</summary>
    [Theory]
    [InlineData("FloatingTray")]
    [InlineData("ServingTray")]
    public void DrinksOnATrayAreCarriedAlong(string name)
    {
        var tray = Catalogue.Named(name).Make(new(0, 0.05f, 0.6f), Quaternion.Identity);
        if (name == "ServingTray")
            for (int i = -1; i < 2; i += 2) Barware.Pint.Make(tray.Position + new Vector3(0.25f * i, 0.06f, 0), Quaternion.Identity);
        night.Run(0.5);
        var drinks = GrabbableEntity.Known.Where(thing => thing.Object != tray && Vector3.Distance(thing.Object.Position, tray.Position) < 0.7f).ToArray();
        Assert.InRange(drinks.Length, 2, 3);
        Assert.True(TryTake(tray));
        night.Run(1);
        night.LookAt(new(0, 4.5f, 9));
        night.Hold(0.5, Key.W);
        night.Run(0.5);
        Assert.True(tray.Position.Y > 2.5f);
        Assert.All(drinks,
            drink =>
            Assert.True(drink.Exists() && drink.Object.Up.Y > 0.9f && Vector3.Distance(drink.Object.Position, tray.Position) < 0.7f, $"{drink} is spilt"));

        night.Tap(Key.MouseRight, then: 0.5);   // whoever strikes with it serves nobody
        Assert.Contains(drinks, drink => !drink.Exists() || Vector3.Distance(drink.Object.Position, tray.Position) > 0.7f);
    }

    [Fact]
    public void APintIsDrunkUntilTheRoomSways()
    {
        var pint = Make(Barware.Pint).Get<objectController>()!;
        Assert.True(TryTake(pint.Object));
        Assert.Equal(1, pint.DrinkLeft);    // nothing is spilt on the way
        night.Hold(3, Key.C);
        Assert.True(night.Manager.playerBip!.MagicManager.IsDrunk);
        Assert.True(pint.DrinkLeft < 0.7f);
        var sway = CameraRigs.GetDrunkEffect()!.Object;
        Assert.True(Rotations.Between(Quaternion.Identity, sway.LocalRotation).Length() > 0.02f);
    }

    private static bool IsSimple(Template thing) =>
        thing.Prototype.Has<objectController>() && thing.Prototype.Get<GrabbableEntity>() is { itemGrabData.use: ItemUse.Strike };

    /// <summary>On a stand right before the player.</summary>
    private SceneObject Make(Template template)
    {
        if (Scenes.Find("stand") is null) Scenes.Add(new SceneObject("stand", new BoxCollider { Size = new(2, 2, 1.4f) }) { LocalPosition = new(0, 1, 1) });
        var thing = template.Make(new(0, 2.02f, 0.7f), Quaternion.Identity);
        night.Run(0.3);
        return thing;
    }

    private bool TryTake(SceneObject thing)
    {
        night.LookAt(thing.Get<GrabbableEntity>()!.GetClosestGrabPoint(Hand.Object, PlayerHand.RightHand)!.Position);
        night.Hold(0.05, Key.E);
        night.Run(1.2);
        return Hand.GetCurrentGrabbableEntity()?.Object == thing;
    }
}
