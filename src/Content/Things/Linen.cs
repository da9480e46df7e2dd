namespace LastOrders.Content;

/// <summary>Whatever is of cloth and hangs, lies or is worn somewhere. A place adds what it gets.</summary>
public static class Linen
{
    public static readonly Material Midnight = new("cape") { Colour = new(0.055f, 0.02f, 0.11f, 1), Roughness = 0.9f };

    private static readonly Material Cotton = new("cotton") { Colour = Vector4.One, Roughness = 0.9f },
        Oilskin = new("oilskin") { Colour = new(0.95f, 0.42f, 0.03f, 1), Roughness = 0.35f };
    private static readonly Vector4 Red = new(0.62f, 0.03f, 0.04f, 1), White = new(0.85f, 0.82f, 0.74f, 1),
        Blue = new(0.03f, 0.2f, 0.5f, 1), Gold = new(0.85f, 0.5f, 0.07f, 1), Pink = new(0.8f, 0.16f, 0.3f, 1);

    private static readonly uint Everything = Hangings.Loose | Layers.Mask(Layers.Scene);

    /// <summary>A string of small flags from one wall to the other.</summary>
    public static SceneObject Pennants(Vector3 from, Vector3 to, int count)
    {
        const float Size = 0.8f;
        float length = Vector3.Distance(from, to);
        var flags = new Cloth
        {
            mesh = SoftMeshes.Pennants(Cotton, length, length * 0.07f, count, Size, Red, White, Blue, Gold),
            held = at => MathF.Abs(at.X) > length / 2 - 0.01f, isTethered = true, layers = 0, every = 2, thickness = 0.02f, massPerArea = 0.08f,
            innerDrag = 0.4f, shade = 0.4f,
        };
        return new SceneObject("pennants", flags) { LocalPosition = (from + to) / 2, LocalRotation = Yaw.Turn(MathF.Atan2(from.Z - to.Z, to.X - from.X)) };
    }

    /// <summary>A flag on a pole that leans out of a wall.</summary>
    /// <param name="foot">Where the pole is made fast.</param>
    /// <param name="yaw">Which way it leans.</param>
    public static SceneObject Flag(Vector3 foot, float yaw, params Vector4[] stripes)
    {
        const float Pole = 4.2f, Wide = 3.6f, High = 2.3f, Leans = 0.9f;
        var wood = new Material("flagpole") { Colour = new(0.5f, 0.4f, 0.26f, 1), Roughness = 0.5f };
        var flag = new SceneObject("flag",
            new MeshView(Shapes.Turned(wood, 8, (0, 0.05f), (Pole, 0.035f), (Pole + 0.02f, 0.08f), (Pole + 0.14f, 0.06f), (Pole + 0.16f, 0))))
        {
            LocalPosition = foot, LocalRotation = Yaw.Turn(yaw) * Quaternion.CreateFromAxisAngle(Vector3.UnitX, Leans),
        };
        var cloth = new Cloth
        {
            mesh = SoftMeshes.Sheet(Cotton, 14, 9,
                static (across, down) => new(0, Pole - down * High, across * Wide),
                (across, down) => stripes[Math.Min((int)(down * stripes.Length), stripes.Length - 1)]),
            held = static at => at.Z == 0, layers = Hangings.Loose, thickness = 0.03f, massPerArea = 0.08f, stiffness = 0.6f, innerDrag = 0.4f, shade = 0.3f,
        };
        flag.Add(new SceneObject("cloth", cloth));
        return flag;
    }

    /// <summary>Lies over a box to keep it dry, until somebody needs it.</summary>
    /// <param name="top">The middle of the box's top.</param>
    /// <param name="box">How wide and deep that is.</param>
    /// <param name="off">How far the tarpaulin lies beside its middle.</param>
    public static IEnumerable<SceneObject> Tarpaulin(Vector3 top, Vector2 box, Vector2 size, Vector2 off)
    {
        const float Thick = 0.08f, Cell = 0.4f;
        Vector3 Laid(Vector3 at)
        {
            var side = new Vector2(MathF.Abs(at.X), MathF.Abs(at.Z));
            var inside = Vector2.Min(side, box / 2 + new Vector2(Thick));
            var over = side - inside;
            float most = MathF.Max(over.X, over.Y), corner = most > 0 ? MathF.Min(over.X, over.Y) / most / 2 : 0; // there it stands off
            inside += over * corner;
            return new(MathF.CopySign(inside.X, at.X), -most * (1 - corner * 0.4f), MathF.CopySign(inside.Y, at.Z));
        }
        var cloth = new Cloth
        {
            mesh = SoftMeshes.Sheet(Oilskin, (int)(size.X / Cell), (int)(size.Y / Cell),
                (across, down) => new((across - 0.5f) * size.X + off.X, 0, (down - 0.5f) * size.Y + off.Y)),
            laid = Laid, layers = Everything, thickness = Thick, Friction = 0.4f, massPerArea = 0.25f, stiffness = 1.5f, padding = 0.04f, tearsAt = 2.5f,
        };
        return [new SceneObject("tarpaulin", cloth) { LocalPosition = top + Vector3.UnitY * Thick }, .. Grips(cloth,
            top, Laid, new(size.X * 0.3f + off.X, 0, size.Y / 2 + off.Y), new(size.X * -0.3f + off.X, 0, size.Y / 2 + off.Y))];
    }

    /// <summary>Lies on a round table, and takes everything on it along when somebody pulls.</summary>
    /// <param name="top">The middle of the table's top.</param>
    /// <param name="radius">Of the table, with whatever hangs around it already.</param>
    public static IEnumerable<SceneObject> Tablecloth(Vector3 top, float radius, float size)
    {
        const float Thick = 0.05f, Cell = 0.28f;
        Vector3 Laid(Vector3 at)
        {
            float far = at.Length(), over = far - radius - Thick;
            return over <= 0 ? at : at / far * (radius + Thick) - Vector3.UnitY * over;
        }
        var cloth = new Cloth
        {
            mesh = SoftMeshes.Sheet(Cotton, (int)(size / Cell), (int)(size / Cell), (across, down) => new((across - 0.5f) * size, 0, (down - 0.5f) * size),
                static (across, down) => MathF.Max(MathF.Abs(across - 0.5f), MathF.Abs(down - 0.5f)) is > 0.4f and < 0.46f ? Gold : Pink),
            laid = Laid, layers = Everything, thickness = Thick, Friction = 0.35f, massPerArea = 0.15f, stiffness = 1, carries = 8, isWeighted = true,
            padding = 0.03f, shade = 0.4f,
        };
        var table = new CylinderCollider { Radius = radius, Height = top.Y, Enabled = false }; // there for nobody but the cloth
        cloth.AddCollidableObject(table);
        yield return new SceneObject("tablecloth", cloth) { LocalPosition = top + Vector3.UnitY * Thick };
        yield return new SceneObject("table", table) { LocalPosition = top - Vector3.UnitY * top.Y / 2 };
        yield return new SceneObject("table top", new CylinderCollider { Radius = radius - 0.05f, Height = 0.2f })
        {
            LocalPosition = top - Vector3.UnitY * 0.1f, Layer = Layers.Scene,
        };
        float side = size * 0.42f; // the corners hang too low for a hand
        foreach (var grip in Grips(cloth, top, Laid, new(side, 0, 0), new(-side, 0, 0), new(0, 0, side), new(0, 0, -side))) yield return grip;
    }

    /// <summary>Where hands can take it.</summary>
    private static IEnumerable<SceneObject> Grips(Cloth cloth, Vector3 top, Func<Vector3, Vector3> laid, params Vector3[] places)
    {
        foreach (var place in places)
        {
            var hem = Hem.Build();
            var grip = hem.Get<GrabbableEntity>()!;
            grip.allowTriggers = grip.onlyGrabTriggers = true;
            hem.Add(new ClothGrip { cloth = cloth, place = place });
            hem.LocalPosition = top + laid(place);
            yield return hem;
        }
    }

    /// <summary>
    /// Whoever walks back with it takes along what stands there. Jerked away by the button of the hand that holds it, it leaves nearly all of it.
    /// </summary>
    private static readonly Swung.Key[] Jerk =
        [new(0, new(0.35f, -0.75f, 1.7f), 30), new(0.12f, new(0.3f, -0.7f, 2.2f), 20), new(0.18f, new(0.95f, 0.5f, -1.6f), 60),
            new(0.7f, new(0.35f, -0.75f, 1.7f), 30)];

    private static readonly Template Hem = new Thing("ClothHem", 0.6f, Stuff.Soft)
    {
        Grip = 20, Parts = static _ => [new Swung { keys = Jerk, reach = 0 }], Shape = static () =>
            GrabPoints.AddTo(new SceneObject("hem", new BoxCollider { Size = new(0.9f, 0.7f, 0.9f), IsTrigger = true })),
    };

    /// <summary>His back, and forwards below it: over somebody who bends it hangs down, instead of standing off with his back.</summary>
    private static readonly Plane Behind = new(0, -0.177f, -0.984f, 0.043f);

    /// <summary>From both shoulders to the hollows of the knees.</summary>
    /// <returns>To be hung on the torso.</returns>
    public static SceneObject Cape(Material of) => new("cape", new Cloth
    {
        mesh = SoftMeshes.Sheet(of, 14, 12, static (across, down) =>
        {
            float side = 2 * across - 1;
            return new(side * (0.52f + 0.75f * down), 0.8f - 3.3f * down,
                -0.4f + 0.34f * side * side * (1 - down) - 0.25f * down + 0.16f * down * MathF.Sin(across * 20));
        }),
        // a coat is wider than whoever is in it
        held = static at => at.Y > 0.79f, isWorn = true, side = Behind, layers = Everything, thickness = 0.22f, massPerArea = 0.25f,
        stiffness = 0.3f, keepsFolds = true, shade = 1.2f, padding = 0.12f,
    });
}
