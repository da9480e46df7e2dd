using System.Runtime.CompilerServices;

namespace LastOrders.Engine;

/// <summary>
/// People as the shadow map sees them: an egg for each larger bone, as big as the skin around it. All people in sight make
/// one draw, where their real meshes would cost more than the rest of the picture.
/// </summary>
internal sealed class BodyShadows
{
    public static readonly Mesh Egg = Shapes.Turned(new Material("shadow"), 7, (-1, 0), (-0.7f, 0.7f), (0, 1), (0.7f, 0.7f), (1, 0));

    private readonly ConditionalWeakTable<Skin, (int Joint, Matrix4x4 Egg)[]> known = [];

    public void Add(World world, SkinView view, List<Instance> eggs)
    {
        foreach (var (joint, egg) in known.GetValue(view.Skin, static skin => Measure(skin))) eggs.Add(new Instance(egg * view.Bones[joint].DrawnMatrix(world), default));
    }

    /// <summary>An egg fills the box around all corners that follow a joint most.</summary>
    private static (int, Matrix4x4)[] Measure(Skin skin)
    {
        var boxes = new Bounds?[skin.Joints.Count];
        foreach (ref readonly var vertex in skin.Mesh.Vertices.AsSpan())
        {
            int joint = 0;
            for (int i = 1; i < 4; i++)
                if ((vertex.Weights >> i * 8 & 255) > (vertex.Weights >> joint * 8 & 255)) joint = i;
            joint = (int)(vertex.Joints >> joint * 8 & 255);
            var local = Vector3.Transform(vertex.Position, skin.Rest[joint]);
            boxes[joint] = boxes[joint]?.Including(local) ?? new Bounds(local, local);
        }
        const float Finger = 0.2f;
        return [.. boxes.Select((box, joint) => (Joint: joint, Box: box)).Where(b => b.Box is { } box && box.Size.Length() > Finger)
            .Select(b => (b.Joint, Matrix4x4.CreateScale(b.Box!.Value.Size * 0.52f) * Matrix4x4.CreateTranslation(b.Box.Value.Center)))];
    }
}
