using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

/// <summary>The town makes peace and sells tickets: eight games round a square, a wheel to be tied to, and a pit full of balls.</summary>
public sealed class Carnival : Bar
{
    private static readonly string[] Specials = ["TODAY<br>BEER", "TOMORROW<br>FREE BEER", "YESTERDAY<br>SOLD OUT"];

    public override GameScene Scene => GameScene.Carnival;
    public override int Number => 7;
    public override Patron[] Patrons => CarnivalPatrons.All;
    public override (Patron Who, Vector3 At, float Degrees)[] Extras => CarnivalPatrons.Extras;
    public override IEnumerable<string> Models => ["things/Popcorn.glb"];
    protected override (int, Vector3)[] FriendsBegin => [(3, new(4.8f, 0, -28.5f))];
    protected override string Player => "organ";
    protected override int Station => Stations.Oompah;
    private protected override (string Word, Floor Floor)[] Floors => [("street", Floor.Asphalt), ("", Floor.Straw)];
    protected override RoomEcho Echo => new() { size = 3, seconds = 0.5f };
    protected override VenueRules Rules => new() { breath = 2, crawlsAllTheWay = true };

    /// <summary>On the straw.</summary>
    protected override Vector3[] Shelf => [new(-10.5f, 1.3f, -19.5f), new(-8.9f, 1.3f, -19.5f), new(8.9f, 1.3f, -19)];

    protected override void Furnish(Markers fair)
    {
        base.Furnish(fair);
        OtherDoors(fair);
        foreach (var game in FairGame.All)
            foreach (var thing in FairStand.Build(game, fair)) Add(thing);
        WheelOfDeath(Part("wheel")!, fair.One("wheel"));
        Pile(fair.Area("pile"), fair["prize"], [Fair.PrizeBear, Fair.PrizeRabbit], new ToyPileLogic { toyPileFallSFX = Sounds.Falls[0] });
        Pile(fair.Area("pit"), fair["pit.ball"], [Fair.PitBallRed, Fair.PitBallYellow, Fair.PitBallBlue, Fair.PitBallYellow, Fair.PitBallRed],
            new BallContainerLogic());
        Add(DunkSeat.Over(fair.One("pit"), Array.IndexOf(Patrons, CarnivalPatrons.Benny)));
        foreach (float x in (ReadOnlySpan<float>)[9.2f, 9.9f, 10.6f])
            foreach (var part in Furniture.Laid(Fair.Ball, new(x, 1.34f, -18.6f + (x - 9.9f) * 0.3f), x * 80)) Add(part); // on the straw, a throw away from him
        for (int i = 0; i < 3; i++)
            foreach (var part in Furniture.Hung(Food.CandyFloss, new(12.12f - 0.54f * i, 3.72f, -29.6f), Quaternion.Identity)) Add(part);
        Slate(fair.One("slate"));
        foreach (var part in GrandPrize.Over(Part("bigWheel")!)) Add(part);
        Add(Roundabout(new(0, 15, -7.5f)));
        Bunting();
        for (int i = 0; i < 2; i++) Put(Fair.Stilt, fair["spot"][0]).Get<RigidBody>()!.IsKinematic = true;
        Watch(from: new(-7.8f, 7.8f, -28.5f), middle: new(0, 3, -22), size: new(40, 6, 20));
        Watch(from: new(0, 10, 12), middle: new(0, 3, 0), size: new(40, 6, 20));
    }

    /// <summary>Coloured lamps that chase one another over the square.</summary>
    private static SceneObject Roundabout(Vector3 above)
    {
        Vector3[] colours = [new(1, 0.22f, 0.30f), new(1, 0.72f, 0.22f), new(0.20f, 0.66f, 1)];
        var ring = new SceneObject("Roundabout", new SpinBehaviour { speed = 0.32f }) { LocalPosition = above };
        for (int i = 0; i < colours.Length; i++)
            ring.Add(new SceneObject("lamp", new LightCone { colour = colours[i], angle = 28, reach = 40, strength = 5, haze = 0.1f })
            {
                LocalRotation = Yaw.Turn(i * MathF.Tau / colours.Length) * Rotations.Facing(new(0, -1, 0.85f)),
            });
        return ring;
    }

    /// <summary>Far above everybody, and only for computers that have time for it.</summary>
    private void Bunting()
    {
        var high = Add(new SceneObject("Bunting", new PlatformActivator(), new SoftSolver { wind = new(4, 0.3f, 2) }));
        foreach (var (from, to) in ((Vector3, Vector3)[])[(new(-21, 14, 11), new(21, 14.3f, 11)), (new(-24, 14.4f, -2), new(24, 14, -2)),
            (new(-21, 14, -16), new(21, 14.4f, -16))])
            high.Add(Linen.Pennants(from, to, 22));
    }

    /// <summary>Two of them look down on everybody.</summary>
    protected override Template Invitation(Patron patron, int id) => new(patron.Name, () =>
    {
        var made = patron.Template(id).Build();
        var who = made.GetBelow<EnemyBip>(inactive: true)!;
        if (patron == CarnivalPatrons.Bobo) PutOnStilts(who, who.animator!.Object);
        if (patron == CarnivalPatrons.Benny) DunkSeat.Tell(who);
        return made;
    });

    private static void PutOnStilts(EnemyBip bobo, SceneObject walker) =>
        walker.Add(new StiltController
        {
            enemy = bobo, height = walker.Add(new Elevation { height = 2.25f }), stilts = Fair.Stilt.Name, timeDropLeftStilt = 1.1f,
            timeDropRightStilt = 0.8f,
        });

    protected override void Shine(PlaceLight light)
    {
        light.fog = new(0.045f, 0.022f, 0.085f);
        light.fogDensity = 0.0022f;
    }

    /// <summary>Its straps are where head, hands, feet and hips will be; by their joints he turns with it.</summary>
    private static void WheelOfDeath(SceneObject disc, SceneObject face)
    {
        AcrossAll(disc, static part => part.Layer = Layers.Scene);
        disc.Add(new BaseItem { canBeDestroyedOffCamera = false });
        disc.Add(new RigidBody { IsKinematic = true });
        var straps = disc.Add(new WheelOfDeathComponent
        {
            enemyAttachPosition = face, useOnAttachActivationEvent = true, onAttachActivationType = OnAttacherJoin,
            headAttacherComponent = Strap(), rightArmAttacherComponent = Strap(), leftArmAttacherComponent = Strap(),
            rightLegAttacherComponent = Strap(), leftLegAttacherComponent = Strap(), hipsAttacherComponent = Strap(),
        });
        face.Position += face.Forward * 0.35f; // his back, not his middle, lies against the boards
        face.Add(new BoxCollider { Size = new(5, 5, 1.2f), IsTrigger = true });
        disc.Add(new TurningWheel { straps = straps, face = face, start = Sounds.Gasps[1] });

        AttacherComponent Strap() => disc.Add(new SceneObject("strap"))
            .Add(new AttacherComponent { enemyCanBreakJointToMove = false, disableEnemyStuckCheck = true, timeForReattach = 0 });
    }

    private static void AcrossAll(SceneObject at, Action<SceneObject> change)
    {
        change(at);
        foreach (var child in at.Children) AcrossAll(child, change);
    }

    /// <summary>Things in turns, which lie still until somebody comes among them.</summary>
    private void Pile(SceneObject area, SceneObject[] places, Template[] what, Component logic)
    {
        area.Get<BoxCollider>()!.Enabled = true;
        for (int i = 0; i < places.Length; i++)
        {
            var thing = what[i % what.Length].Build();
            thing.Get<RigidBody>()!.IsKinematic = true;
            area.Add(thing);
            thing.SetPose(places[i].Position, places[i].Rotation);
        }
        area.Add(logic);
        area.Add(new AdjustClientCollider());
        Add(area);
    }

    /// <summary>Beer is cheaper when one doesn't look.</summary>
    private void Slate(SceneObject place)
    {
        var board = new SceneObject("Slate", new Chalkboard()) { LocalPosition = place.Position, LocalRotation = place.Rotation };
        foreach (string special in Specials)
        {
            var chalk = new TextView
            {
                Text = YOX_LanguageSystem.Sign(special), size = new(place.Scale.X, place.Scale.Y), height = place.Scale.Y * 0.36f,
                colour = new(0.86f, 0.84f, 0.78f, 1), isHeadline = true,
            };
            board.Add(new SceneObject("drawing", chalk)).SetActive(special == Specials[0]);
        }
        Add(board);
    }
}
