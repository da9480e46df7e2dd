namespace LastOrders.Content;

/// <summary>What hangs in a place and moves when somebody meets it: curtains, cords, whatever is on a rope. A place adds what it gets.</summary>
public static class Hangings
{
    /// <summary>Who and what moves them.</summary>
    public static readonly uint Loose = Layers.Mask(Layers.PlayerRole, Layers.EnemyRole, Layers.Character, Layers.PropsLayer);

    private static readonly Material Velvet = new("velvet") { Colour = new(0.3f, 0.012f, 0.035f, 1), Roughness = 0.9f };
    internal static readonly Material Hemp = new("hemp") { Colour = new(0.62f, 0.44f, 0.24f, 1), Roughness = 0.9f };
    private static readonly Material Brass = new("brass") { Colour = new(0.85f, 0.55f, 0.16f, 1), Roughness = 0.3f, Metal = 0.8f };

    /// <summary>Two halves on a rail of brass: whoever walks at the gap parts them.</summary>
    /// <param name="middle">Of the rail.</param>
    /// <param name="open">How much of the rail is free between the halves.</param>
    /// <param name="drop">How far the rail hangs below the ceiling.</param>
    public static SceneObject Curtain(Vector3 middle, float width, float height, float open = 0, float drop = 0)
    {
        float end = width / 2 + 0.4f;
        var curtain = new SceneObject("curtain") { LocalPosition = middle };
        var rail = Shapes.Turned(Brass, 10, (-end, 0), (-end, 0.13f), (-end + 0.2f, 0.13f), (-end + 0.2f, 0.06f), (end - 0.2f, 0.06f), (end - 0.2f, 0.13f),
            (end, 0.13f), (end, 0));
        curtain.Add(new SceneObject("rail", new MeshView(rail))
        {
            LocalPosition = new(0, 0.1f, 0), LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.PI / 2),
        });
        foreach (int side in (int[])[-1, 1])
        {
            if (drop > 0)
                curtain.Add(new SceneObject("rod", new MeshView(Shapes.Turned(Brass, 8, (0, 0.035f), (drop, 0.035f))))
                {
                    LocalPosition = new(side * width * 0.48f, 0.1f, 0),
                });
            curtain.Add(new SceneObject("half",
                new Cloth { mesh = SoftMeshes.Curtain(Velvet, (width - open) / 2, height), held = static at => at.Y == 0, keepsFolds = true, layers = Loose })
            {
                LocalPosition = new(side * (width + open) / 4, 0, 0),
            });
        }
        return curtain;
    }

    /// <summary>Heard as it swings.</summary>
    /// <param name="tears">What it hangs by, if that gives way in the end.</param>
    /// <param name="at">Units a second from which that is only a matter of time.</param>
    public static void Creaks(SceneObject thing, Joint? tears = null, float at = 0)
    {
        var creak = new AudioSource { SpatialBlend = 1, MinDistance = 3 };
        thing.Add(new SceneObject("creak", creak,
            new SwingSound
            {
                bone = thing.Get<RigidBody>(), audioS = creak, sounds = Sounds.Creaks, joint = tears, isFall = tears is not null, breakMagnitude = at,
            }));
    }

    /// <summary>Hangs a thing with a body on a rope of hemp. The chandelier of a saloon, a sack, a bell.</summary>
    /// <param name="ceiling">Where the rope is made fast.</param>
    /// <param name="eye">Where on the thing, in its own space.</param>
    /// <returns>The rope; the thing is still to be added.</returns>
    public static SceneObject OnRope(Vector3 ceiling, float length, SceneObject thing, Vector3 eye)
    {
        if (thing.Get<RigidBody>() is { Damping: 0 } body) body.Damping = 0.3f; // or it would swing all night
        thing.SetPose(ceiling.SubtractY(length) - eye, thing.Rotation);
        Creaks(thing);
        var rope = new SceneObject("rope") { LocalPosition = ceiling };
        rope.Add(new SceneObject("strands", new Rope
        {
            from = new Pin(rope), to = new Pin(thing, eye), Length = length, points = 6 + (int)length, thickness = 0.075f, layers = Loose,
            material = Hemp, look = new Tube.Look(0.085f, Cuts: 5, Strands: 3, Lay: 1.1f),
        }));
        return rope;
    }
}
