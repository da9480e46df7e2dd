namespace LastOrders.Content;

/// <summary>The first bar: a counter, two booths, a pool table, and a street to be thrown out on.</summary>
public sealed class ModernBar : Bar
{
    public override GameScene Scene => GameScene.ModernBar;
    public override int Number => 0;
    public override Patron[] Patrons => ModernBarPatrons.All;
    public override IEnumerable<string> Models => ["cast/Murphy.glb"];
    public override int[] Waves => [0, 1, 2, 3, 4, 5, 6, 0, 1, 7, 8, 2, 9, 3, 10, 11, 12];
    protected override VenueRules Rules => new() { breath = 1.75f, mercies = 3, carComes = SlideIn };
    protected override Patron? Officer => PoliceStationPatrons.Murphy.Sent();
    protected override (int, Vector3)[] FriendsBegin => [(1, new(-13.7f, 0, 4.1f)), (2, new(-13.7f, 0, -4.1f)), (3, new(-13.7f, 0, 6.5f))];
    public override (Patron Who, Vector3 At, float Degrees)[] Extras => ModernBarPatrons.Extras;

    protected override void Furnish(Markers room)
    {
        base.Furnish(room);
        Neighbours(room);
        Add(Passerby("Bruno", new(-45, 0, -26), new(-41, 0, 33)));   // from the police station into the alley
        Add(Passerby("Sylvia", new(-38.6f, 0, 33), new(-46, 0, -26), since: 19));
        SceneObject[] shocks = [.. Sparks.Case(new(-14.8f, 4.1f, 3.66f), yaw: MathF.PI / 2)];
        foreach (var part in shocks) Add(part);
        Add(new SceneObject("Case", new ScenarioSpawner { scenario = shocks, UnlockCondition = Prizes.Defibrillator }));
        foreach (var part in Furniture.Hung(Blades.Sword, new(16.62f, 6.2f, 0.2f), Quaternion.CreateFromAxisAngle(Vector3.UnitX, 2.6f))) Add(part);
        foreach (var part in Furniture.Laid(Food.Jelly, new(4.6f, 3.25f, 8.9f), 0)) Add(part);
        foreach (var part in Furniture.Laid(Gadgets.TrashCan, new(3.2f, 0, 10.9f), 20)) Add(part);
        foreach (var part in Furniture.Laid(Gadgets.CreamPie, new(-3.4f, 3.25f, 9), 0)) Add(part);
        foreach (var part in Furniture.Laid(Gadgets.RubberStamp, new(8.4f, 3.4f, 8.8f))) Add(part);
        foreach (var part in Furniture.Laid(Gadgets.Pencil, new(1.9f, 3.25f, 8.9f), 70)) Add(part);
        foreach (var part in Furniture.Laid(Household.TableFan, new(-0.7f, 3.25f, 9), 180)) Add(part);
        foreach (var part in Furniture.Laid(Household.FryingPan, new(6.9f, 3.27f, 8.75f), Household.OnTheStove(-1.9f))) Add(part); // the cook misses it
        Round(new(-8, 3.22f, 8.8f));
        foreach (var part in Furniture.Laid(Motors.HandFan, new(-6.6f, 3.3f, 8.9f), 200)) Add(part);
        foreach (var part in Furniture.Laid(Fireworks.StormLighter, new(-12.2f, 2.25f, -6.1f), 70)) Add(part);
        Add(PhotoTablet.Lying(new(-8.3f, 3.3f, 8.75f), 2.8f, isAmongThem: true));
        foreach (float x in (ReadOnlySpan<float>)[11.2f, 12, 12.8f, 13.6f])
            foreach (var part in Furniture.Laid(Balloons.Balloon, new(x, 0.06f, -6.6f), x * 90)) Add(part);
        Add(Hangings.Curtain(new(12.8f, 9.2f, -7.8f), 7.4f, 8.1f, open: 3.6f, drop: 0.7f)); // before the stage
        foreach (int side in (int[])[-1, 1])
            foreach (var part in Cords.CurtainCord(new(12.8f + side * 3.9f, 6.4f, -7.4f))) Add(part);
        foreach (var part in Ropes.HoseOnWall(new(15.6f, 4.3f, 13.1f), 0)) Add(part);
        foreach (var part in Furniture.Hung(Toys.SingingTrout, new(5.8f, 5.45f, -13.05f), Yaw.Turn(MathF.PI))) Add(part);
        Add(HappyHour.Sign(new(-6.1f, 8.4f, 13.05f), Quaternion.Identity)); // above the bottles
        foreach (var part in PoolTable.Set()) Add(part);
        Darts();
        Add(PickledEgg.In(Scene)).SetPose(new(-5.2f, 0.05f, 10), Quaternion.Identity); // the barkeeper's own, on the floor behind his counter
        Manager.doorLeft = Door("door.left", swing: 165);
        Manager.doorRight = Door("door.right", swing: -165);
    }

    /// <summary>In their board, from the first victory on. Whoever threw them was no good at it.</summary>
    private void Darts()
    {
        (float Up, float Aside)[] stuck = [(0.05f, -0.1f), (0.42f, 0.2f), (-0.3f, 0.35f)];
        SceneObject[] thrown = [.. stuck.SelectMany(static dart =>
            Furniture.Hung(Thrown.Dart, new(16.37f, 5.25f + dart.Up, 4.35f + dart.Aside), Yaw.Turn(MathF.PI / 2)))];
        foreach (var part in thrown) Add(part);
        Add(new SceneObject("Darts", new ScenarioSpawner { scenario = thrown, UnlockCondition = Prizes.Darts }));
    }

    /// <summary>Everybody has a pint waiting, and only friends need a tray for them.</summary>
    private void Round(Vector3 at)
    {
        SceneObject[] tray = [.. Furniture.Laid(Barware.Tray, at)];
        tray[0].Add(new HideObjectIfOffline());
        tray[1].Add(new HideObjectIfOffline());
        foreach (var part in tray) Add(part);
        for (int i = 0; i < Session.Most; i++)
        {
            var (aside, ahead) = MathF.SinCos((i + 0.5f) * MathF.Tau / Session.Most);
            foreach (var part in Furniture.Laid(Barware.Pint, at + new Vector3(aside * 0.3f, 0.05f, ahead * 0.3f), i * 90))
            {
                if (i > 0) part.Add(new HideObjectIfOffline());
                Add(part);
            }
        }
    }

    /// <summary>The police car comes down the street, its siren on, and skids to a halt before the door.</summary>
    private static void SlideIn(SceneObject car)
    {
        var halt = new Vector3(-35.1f, car.Position.Y, 3);
        car.LocalRotation = Rotations.Facing(halt - car.Position);
        car.Get<AudioSource>()?.Play();
        Tween.Move(car, halt, 5).Ease = Eases.OutCirc;
        Tween.Turn(car, Quaternion.Identity, 2.2f, delay: 1.4f).Ease = Eases.InOutSine;
    }

    protected override IEnumerable<SceneObject> Rewards(Markers room) =>
        [.. Prizes.Beside(room["bottle"], aside: new(0.35f, 0.15f, 0.4f)), Prizes.At(new(-14.3f, 0, 3.8f), Gadgets.Extinguisher, victories: 5)];

    private SceneObject? Door(string name, float swing)
    {
        if (Part(name) is not { } door) return null;
        door.Add(new RigidBody { IsKinematic = true });
        door.Add(new DoorOpening { swing = swing });
        var leaf = door.GetBelow<BoxCollider>()!;
        leaf.Object.Add(new NavObstacle { HalfSize = new(leaf.Size.X / 2, leaf.Size.Z / 2), Holds = true });
        door.LocalRotation *= Yaw.Turn(float.DegreesToRadians(swing)); // it is only shut on somebody big
        return door;
    }
}
