namespace LastOrders.Content;

/// <summary>What is swung and hangs on something.</summary>
public static partial class Ropes
{
    private static readonly Vector3 AtRest = new(0.62f, -0.62f, 1.25f);
    private static readonly Material Leather = new("leather") { Colour = new(0.2f, 0.085f, 0.035f, 1), Roughness = 0.45f };

    /// <summary>Reaches over a table, and is heard in the whole bar.</summary>
    public static readonly Template Whip = new Thing("Whip", 0.8f, Stuff.Soft)
    {
        Punch = 3, Hurt = 8, BreaksAt = 7, Knocks = 40, Logic = static () => new LashHandle(),
        Parts = static it =>
        {
            var lash = new VerletChain
            {
                controller1 = it.Child("marker.lash")!, material = Leather, crack = Sounds.WhipCracks, broken = Sounds.WhipCracks[1], star = Blasts.Crack,
                swish = new AudioSource { Clip = Bangs.Woosh, Loop = true, PlayOnStart = true, Volume = 0, SpatialBlend = 1 },
            };
            var knot = new SceneObject("knot", new SphereCollider { Radius = 0.08f }, new RigidBody { Mass = 0.3f, AngularDamping = 0.9f })
            {
                Layer = Layers.Debris,
            };
            knot.SetActive(false);
            lash.backController1 = knot;
            it.Add(new SceneObject("lash", lash, lash.swish)).Add(knot);
            return [new Swung { reach = 8, keepsOff = 3.5f, keys = Lashing }];
        },
    };

    /// <summary>The bull's. With a handle at either end: one hand lashes out with the other end, two hold somebody off.</summary>
    public static readonly Template Reins = new Thing("Reins", 0.6f, Stuff.Soft)
    {
        Punch = 3, Hurt = 6, BreaksAt = 7, Knocks = 30, Logic = static () => new LashHandle(), Shape = static () => ReinHandle(new SceneObject("marker.lash")
        {
            LocalPosition = new(0, 0.26f, 0), LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, -MathF.PI / 2),
        }),
        Parts = static it =>
        {
            var end = ReinHandle();
            (end.Name, end.Layer) = ("rein", Layers.PropsLayer);
            foreach (var part in (Component[])[
                new RigidBody { Mass = 0.5f, MaxSpeed = 30, AngularDamping = 0.5f, RollingResistance = 25 }, new objectController
                {
                    hitSoundClip = Stuff.Wood.Knocks[0], groundHitSounds = Stuff.Wood.Knocks, extraForceOnHit = 3, extraDamageOnHit = 6,
                },
                new GrabbableEntity { hasObjectController = true }]) end.Add(part);
            var strap = new VerletChain
            {
                controller1 = it.Child("marker.lash")!, controller2 = end, WHIP_LENGTH = 3.4f, WHIP_SEGMENTS = 9, material = Leather,
                look = new Tube.Look(0.05f, Sides: 8, Cuts: 3, Corners: 2, Dents: 0.7f), crack = Sounds.WhipCracks, broken = Sounds.WhipCracks[1],
            };
            it.Add(new SceneObject("strap", strap));
            return [new Swung { reach = 4.6f, stepsTo = 2.6f, keepsOff = 2.4f, keys = Lashing }];
        },
    };

    /// <summary>One crack, a third of a second after the press, in front of the player: found by trying, so nothing here may be rounded off.</summary>
    private static Swung.Key[] Lashing =>
    [
        new(0, AtRest, 50), new(0.13f, new(0.4f, -0.03f, -0.08f), 156, -5.7f), new(0.26f, new(0.6f, -0.45f, 2.3f), -5, -5.7f),
        new(0.34f, new(0.6f, -0.55f, 2.07f), -5, -5.7f), new(0.76f, AtRest, 50),
    ];

    private static SceneObject ReinHandle(params ReadOnlySpan<SceneObject> markers)
    {
        var handle = new SceneObject("handle",
            new MeshView(Shapes.Turned(Leather, 10, (-0.26f, 0), (-0.26f, 0.05f), (-0.1f, 0.038f), (0.1f, 0.038f), (0.26f, 0.05f), (0.26f, 0))),
                new CapsuleCollider { Radius = 0.05f, Height = 0.52f });
        foreach (var marker in markers) handle.Add(marker);
        return GrabPoints.AddTo(handle);
    }
}
