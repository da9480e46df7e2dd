namespace LastOrders.Content;

/// <summary>Drawers for desks and counters, with what somebody has put away in them.</summary>
internal static class Desks
{
    private const float Travel = 1.3f;

    private static readonly AudioClip Slide = new("DrawerSlide", 0.55f, static () => new Sketch(0.55, 4)
        .Burst(0, 620, 0.8, 0.05, 0.28, 0.8).Burst(0.02, 1900, 1.5, 0.04, 0.2, 0.3).Strike(0.34, [190, 420, 760], 0.05, 0.9, 0.1).InRoom(0.2, 0.1, 0.1).Faded()
        .Loud(-20).Samples);

    private static readonly AudioClip Shut = new("DrawerShut", 0.4f, static () => new Sketch(0.4, 5)
        .Burst(0, 520, 0.8, 0.03, 0.1, 0.6).Strike(0.09, [120, 260, 510, 940], 0.07, 1, 0.1).Burst(0.09, 2600, 0.9, 0.0005, 0.02, 0.4).InRoom(0.2, 0.1, 0.1)
        .Faded().Loud(-16).Samples);

    /// <summary>It shoves and is shoved, and stays where it is left.</summary>
    private static Template Drawer(string name, Stuff of) => new Thing(name, 3, of) { Use = ItemUse.Carry, Grip = 2, Punch = 2, Hurt = 8 };

    /// <summary>Of oak, and of sheet metal.</summary>
    public static readonly Template Wooden = Drawer("DeskDrawer", Stuff.Wood), Tin = Drawer("TillDrawer", Stuff.Metal);

    /// <summary>As guns lie, and as tins do.</summary>
    public static readonly Quaternion OnItsSide = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.PI / 2),
        OnItsBack = Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.PI / 2);

    /// <param name="at">The middle of its front, where the desk ends.</param>
    /// <param name="yaw">The way from the hand that opens it into the desk, in radians.</param>
    /// <param name="holds">What lies in it: how far to the right, how deep, how high its middle is above the bottom, and how it is turned.</param>
    public static IEnumerable<SceneObject> Built(Template kind, Vector3 at, float yaw,
        params IEnumerable<(Template Thing, Vector3 Place, Quaternion Turn)> holds)
    {
        var drawer = kind.Build();
        var desk = new SceneObject("desk", new DeskIgnoreDrawerColliders()) { LocalPosition = at, LocalRotation = Yaw.Turn(yaw) };
        SceneObject shut = new("shut"), open = new("open") { LocalPosition = new(0, 0, -Travel) };
        desk.Add(drawer.Child("part.mouth")!);
        desk.Add(shut);
        desk.Add(open);
        desk.Add(drawer);

        drawer.Get<objectController>()!.isNeeded = true;
        var (grip, body) = (drawer.Get<GrabbableEntity>()!, drawer.Get<RigidBody>()!);
        grip.itemGrabData!.snapRotation = false;
        (body.Damping, body.Freeze) = (4, Freeze.Turn); // a wrist is stronger than any joint
        drawer.Add(new SlideJoint { Limits = (-Travel, 0) });

        var inside = drawer.Child("marker.inside")!;
        var space = inside.Add(new BoxCollider { Size = new(0.96f, 0.3f, 1.4f), Center = new(0, 0.15f, 0), IsTrigger = true });
        var voice = drawer.Add(new AudioSource { SpatialBlend = 1, MinDistance = 3 });
        var trigger = new DrawerTrigger { deskDrawer = null!, grabbableEntity = grip, attachItemsBounds = space };
        var logic = trigger.deskDrawer = new DeskDrawer { startPoint = shut, endPoint = open, drawerTrigger = trigger };
        logic.setDrawerStateDelegate += isOpen =>
        {
            if (GameGlobeData.isSettled) voice.PlayOneShot(isOpen ? Slide : Shut);
        };
        drawer.Add(logic);
        inside.Add(trigger);
        yield return desk;

        foreach (var (thing, place, turn) in holds)
        {
            var made = thing.Build();
            made.SetPose(inside.ToWorld(place), Quaternion.Normalize(desk.Rotation * turn));
            yield return made;
        }
    }
}
