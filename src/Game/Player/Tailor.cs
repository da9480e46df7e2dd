namespace LastOrders;

/// <summary>
/// Makes things to measure for a player's arm: it cuts his skin across the limb, sleeve included, and builds a band round the section. So
/// rings and bracelets fit whoever he is. The player himself sees finer hands than others do, and is measured on those.
/// </summary>
public sealed class Tailor(PlayerBip player)
{
    private const float Sleeve = 0.15f; // no arm is as thick
    private const float Cuff = 0.14f; // share of a forearm

    private readonly Skin skin = player.SeenHands.Skin;

    /// <summary>A band round a limb, at a share of its length from the joint.</summary>
    public SceneObject Band(string joint, float share, float height, float thick, Material stuff)
    {
        var (bone, at, half) = Measure(joint, share);
        float r = half.X, h = height / 2;
        var mesh = Shapes.Turned(stuff, 28, (-h, r - 0.004f), (-h, r + thick * 0.6f), (-h * 0.7f, r + thick), (h * 0.7f, r + thick), (h, r + thick * 0.6f),
            (h, r - 0.004f));
        return bone.Add(new SceneObject("band", new MeshView(mesh)) { LocalPosition = at, LocalScale = new(1, 1, half.Y / half.X) });
    }

    /// <summary>Beads or studs in a row round a limb.</summary>
    /// <param name="apart">From middle to middle, in radii.</param>
    public SceneObject Row(string joint, float share, float radius, float apart, params ReadOnlySpan<Material> stuffs)
    {
        var (bone, at, half) = Measure(joint, share);
        var row = bone.Add(new SceneObject("row") { LocalPosition = at });
        int count = (int)(MathF.PI * (half.X + half.Y) / (radius * apart));
        var beads = new Mesh[stuffs.Length];
        for (int i = 0; i < beads.Length; i++) beads[i] = Ball(radius, stuffs[i]);
        for (int i = 0; i < count; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / count);
            row.Add(new SceneObject("bead", new MeshView(beads[i % beads.Length]))
            {
                LocalPosition = new(cos * (half.X + radius * 0.7f), 0, sin * (half.Y + radius * 0.7f)),
            });
        }
        return row;
    }

    /// <summary>Sets something on a band, where it is seen with the back of the hand.</summary>
    public SceneObject Set(SceneObject band, string joint, float share, Mesh mesh, float above)
    {
        var (_, _, half) = Measure(joint, share);
        var back = Back(joint);
        var turn = Quaternion.CreateFromAxisAngle(Vector3.Normalize(Vector3.Cross(Vector3.UnitY, back)), MathF.PI / 2);
        band.Add(new SceneObject("set", new MeshView(mesh)) { LocalPosition = back * (half.X + above), LocalRotation = turn });
        return band;
    }

    /// <summary>On the forearm, or on the back of the hand of who wears sleeves.</summary>
    /// <param name="sheet">Square drawings side by side.</param>
    public SceneObject Tattoo(Picture sheet, int drawing)
    {
        bool isBare = IsBare("rLowerArm", 0.5f);
        return isBare ? Stick("rLowerArm", 0.5f, 1, new(0.23f), 0, sheet, drawing) : Stick("rHand", 0.55f, 0.25f, new(0.17f), 0, sheet, drawing);
    }

    /// <summary>Across the back of the hand, over whatever is drawn there.</summary>
    public SceneObject Plaster(Picture sheet, int drawing) => Stick("rHand", 0.5f, 0.25f, new(0.2f, 0.08f), 0.5f, sheet, drawing, layers: 1);

    /// <param name="turn">Round the limb, from its back.</param>
    /// <param name="tilt">Of the drawing.</param>
    private SceneObject Stick(string joint, float share, float turn, Vector2 size, float tilt, Picture sheet, int drawing, int layers = 0)
    {
        var (towards, along) = (Vector3.Transform(Back(joint), Yaw.Turn(turn)), LengthOf(joint) * share);
        var aside = Vector3.Cross(towards, Vector3.UnitY);
        var place = skin.Rest[skin.IndexOf(joint)] * Matrix4x4.CreateTranslation(0, -along, 0) * new Matrix4x4(
            aside.X, 0, towards.X, 0, aside.Y, 1, towards.Y, 0, aside.Z, 0, towards.Z, 0, 0, 0, 0, 1)
            * Matrix4x4.CreateRotationZ(tilt) * Matrix4x4.CreateScale(1 / size.X, 1 / size.Y, 1 / size.X);
        var hands = player.SeenHands;
        var patch = new SkinView(Ink.Draw(hands, place, sheet, drawing, layers), hands.Bones) { CastsShadow = false, IsOwn = hands.IsOwn };
        return hands.Object.Add(new SceneObject("tattoo", patch));
    }

    public static Mesh Ball(float r, Material stuff) =>
        Shapes.Turned(stuff, 10, [.. Enumerable.Range(0, 9).Select(i => (-r * MathF.Cos(i * MathF.PI / 8), Math.Max(1e-4f, r * MathF.Sin(i * MathF.PI / 8))))]);

    /// <summary>Where the middle of a limb is at a share of its length, and how thick it is there. Right before a cuff it is that of the cuff.</summary>
    private (SceneObject Bone, Vector3 At, Vector2 Half) Measure(string joint, float share)
    {
        var (here, behind) = (Cut(joint, share), Cut(joint, share - Cuff));
        return behind.Half.X > here.Half.X * 1.3f && behind.Half.X > Sleeve ? behind : here;
    }

    private (SceneObject Bone, Vector3 At, Vector2 Half) Cut(string joint, float share)
    {
        int index = skin.IndexOf(joint);
        var bone = player.animator!.Bone(joint);
        float y = LengthOf(joint) * share;
        float reach = joint.EndsWith("Arm", StringComparison.Ordinal) ? 0.45f : 0.065f; // nobody else's arm, no other finger
        Vector3 low = new(9), high = new(-9);
        var (vertices, corners) = (skin.Mesh.Vertices, skin.Mesh.Indices);
        for (int i = 0; i < corners.Length; i++) // every edge that crosses the cut
        {
            var from = Vector3.Transform(vertices[corners[i]].Position, skin.Rest[index]);
            var to = Vector3.Transform(vertices[corners[i % 3 == 2 ? i - 2 : i + 1]].Position, skin.Rest[index]);
            if ((from.Y - y) * (to.Y - y) >= 0) continue;
            var p = Vector3.Lerp(from, to, (y - from.Y) / (to.Y - from.Y));
            if (new Vector2(p.X, p.Z).Length() < reach) (low, high) = (Vector3.Min(low, p), Vector3.Max(high, p));
        }
        if (low.X > high.X) (low, high) = (new(-0.1f), new(0.1f)); // a skin that ends before: as thick as most
        var half = new Vector2(high.X - low.X, high.Z - low.Z) / 2 + new Vector2(0.003f);
        if (half.X > Sleeve) half *= 1.08f; // cloth billows when the arm bends
        return (bone, ((low + high) / 2) with { Y = y }, half);
    }

    /// <summary>At rest: whoever reaches far has longer arms for that moment.</summary>
    private float LengthOf(string joint)
    {
        var bones = player.animator!.Skeleton;
        int next = bones[joint] + 1;
        while (bones.Parents[next] != bones[joint] || bones.Places[next].Y <= 0.01f) next++;
        return bones.Places[next].Length();
    }

    /// <summary>Skin, not cloth.</summary>
    private bool IsBare(string joint, float share)
    {
        var (mesh, rest, y) = (skin.Mesh, skin.Rest[skin.IndexOf(joint)], LengthOf(joint) * share);
        return mesh.Parts.Where(static part => part.Name == "hands").Any(part => mesh.Indices.AsSpan(part.FirstIndex, part.IndexCount).ToArray()
            .Any(i => Vector3.Transform(mesh.Vertices[i].Position, rest) is var at && at.Y < y && new Vector2(at.X, at.Z).Length() < 0.45f && at.Y > 0));
    }

    /// <summary>The side of a limb that shows with the back of the hand, in its own space.</summary>
    private Vector3 Back(string joint)
    {
        Matrix4x4.Invert(skin.Rest[skin.IndexOf("rHand")], out var toMesh);
        var toThumb = player.animator!.Bone("rThumb1").LocalPosition with { Y = 0 };
        var back = Vector3.TransformNormal(Vector3.Cross(Vector3.Normalize(toThumb), Vector3.UnitY), toMesh);
        return Vector3.Normalize(Vector3.TransformNormal(back, skin.Rest[skin.IndexOf(joint)]) with { Y = 0 });
    }
}
