namespace LastOrders.Content;

public static partial class Ropes
{
    private static readonly Material Latex = new("latex") { Colour = new(0.88f, 0.46f, 0.02f, 1), Roughness = 0.45f };

    internal static readonly AudioClip Stretch = new("Stretch", 0.5f, static () =>
    {
        var s = new Sketch(0.5);
        for (int i = 0; i < 26; i++) s.Strike(0.018 * i + s.Noise.Range(0, 0.006), 380 + 16 * i, 0.012, s.Noise.Range(0.2, 0.7));
        return s.Burst(0, 900, 0.8, 0.15, 0.2, 0.5, glideTo: 1700).Faded().Loud(-23).Samples;
    });

    internal static readonly AudioClip[] Twangs = Sounds.Takes("Twang", 3, 0.5f, static take => new Sketch(0.5, take)
        .Burst(0, 2600, 0.6, 0.0004, 0.02, 1.4).Sine(0, 210 + 15 * take, 130, 0.06, 0.001, 0.11, 1).Sine(0, 430 + 30 * take, 270, 0.06, 0.001, 0.06, 0.5)
        .Burst(0.02, 1500, 0.6, 0.02, 0.08, 0.8, glideTo: 500).Driven(1.6).Faded().Loud(-14).Samples);

    /// <summary>For marbles, coins, darts, and whatever else is small and shall be far away.</summary>
    public static readonly Template Slingshot = new Thing("Slingshot", 0.5f, Stuff.Wood)
    {
        Use = ItemUse.Draw, Punch = 3, Hurt = 8,
        Logic = static () => new Slingshot(),
        Parts = static it =>
        {
            var pouch = it.Child("part.pouch")!;
            pouch.Layer = Layers.Debris;
            pouch.Add(new SphereCollider { Radius = 0.06f });
            pouch.Add(new SphereCollider { Radius = 0.24f, IsTrigger = true });
            pouch.Add(new RigidBody { Mass = 0.15f, MaxSpeed = 30, MaxAngularSpeed = 20, Damping = 0.9f, AngularDamping = 0.95f });
            pouch.Add(new GrabbableEntity { itemGrabData = new ItemGrabData { objectGrabStrength = 99 } });
            pouch.Add(new SlingshotRubber
            {
                HoldPoint = pouch.Child("marker.hold")!, HoldPointFlat = pouch.Child("marker.hold.flat")!, ShootPoint = it.Child("marker.muzzle")!,
                rubber = Latex,
                bands = [(it.Child("marker.band.left")!, pouch.Child("marker.end.left")!), (it.Child("marker.band.right")!, pouch.Child("marker.end.right")!)],
                shootSound = Twangs, rubberSound = [Stretch],
            });
            return [];
        },
    };
}
