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
            var knot = new SceneObject("knot", new SphereCollider { Radius = 0.08f }, new RigidBody { Mass = 0.3f, AngularDamping = 0.9f }) { Layer = Layers.Debris };
            knot.SetActive(false);
            lash.backController1 = knot;
            it.Add(new SceneObject("lash", lash, lash.swish)).Add(knot);
            // One crack, a third of a second after the press, in front of the player: found by trying, so nothing here may be rounded off.
            return
            [
                new Swung
                {
                    reach = 8, keepsOff = 3.5f,
                    keys =
                    [
                        new(0, AtRest, 50), new(0.13f, new(0.4f, -0.03f, -0.08f), 156, -5.7f), new(0.26f, new(0.6f, -0.45f, 2.3f), -5, -5.7f),
                        new(0.34f, new(0.6f, -0.55f, 2.07f), -5, -5.7f), new(0.76f, AtRest, 50),
                    ],
                },
            ];
        },
    };
}
