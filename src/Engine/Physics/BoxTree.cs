using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace LastOrders.Engine;

/// <summary>
/// Walks through the solver's tree of boxes, as rays and searches do hundreds of times a step. The solver's own walks compare number by
/// number and call back for each shape: three times the cost.
/// </summary>
internal sealed class BoxTree(DynamicTree tree)
{
    private const float Parallel = 1e-18f; // a ray's way along an axis that it doesn't follow
    private const float Rounding = 0.001f; // units by which a box may seem to begin behind the face that lies in its side

    private int[] open = new int[64];
    private float[] begins = new float[64]; // how far along the ray each of them does

    /// <summary>
    /// Adds whatever may touch a box and is on one of the layers, in no order that lasts: the tree's depends on all that ever moved.
    /// </summary>
    /// <param name="heeded">Of these layers, the ones that matter to whoever asks.</param>
    /// <param name="own">The layer of whoever asks: those to whom it matters are found, too.</param>
    public void Search(in JBoundingBox box, uint layers, List<RigidBodyShape> found, uint heeded = Physics.AllLayers, uint own = 0)
    {
        if (tree.Root == DynamicTree.NullNode) return;
        var nodes = tree.Nodes;
        var (low, high) = (box.Min.ToVector(), box.Max.ToVector());
        Prepare(nodes);
        int count = 1;
        open[0] = tree.Root;
        while (count > 0)
        {
            ref readonly var node = ref nodes[open[--count]];
            if (!Meets(node.ExpandedBox, low, high)) continue;
            if (!node.IsLeaf) (open[count++], open[count++]) = (node.Left, node.Right);
            else if ((ColliderShapes.LayerOf(node.Proxy!) & layers) is not 0 and var layer
                && ((layer & heeded) != 0 || (ColliderShapes.HeededBy(node.Proxy!) & own) != 0) && node.Proxy is RigidBodyShape shape
                && !JBoundingBox.Disjoint(shape.WorldBoundingBox, box)) found.Add(shape); // the tree's boxes are wider, by where things have been
        }
    }

    /// <summary>The nearest shape on one of the layers along a ray that doesn't begin inside it; the oldest of those that are as near.</summary>
    /// <param name="way">Of length 1.</param>
    public RigidBodyShape? Ray(in JVector from, in JVector way, float length, uint layers, out JVector normal, out float distance)
    {
        (normal, distance) = (default, length);
        if (tree.Root == DynamicTree.NullNode) return null;
        RigidBodyShape? nearest = null;
        var nodes = tree.Nodes;
        var (origin, inverse) = (from.ToVector(), Vector128.Create(Inverse(way.X), Inverse(way.Y), Inverse(way.Z), 0));
        Prepare(nodes);
        int count = 1;
        (open[0], begins[0]) = (tree.Root, Enters(nodes[tree.Root].ExpandedBox, origin, inverse));
        while (count > 0)
        {
            if (begins[--count] > distance + Rounding) continue; // something nearer was met meanwhile
            ref readonly var node = ref nodes[open[count]];
            if (!node.IsLeaf)
            {
                // The nearer one first: what it holds hides most of the other.
                float left = Enters(nodes[node.Left].ExpandedBox, origin, inverse), right = Enters(nodes[node.Right].ExpandedBox, origin, inverse);
                var (near, far, sooner, later) = left <= right ? (node.Left, node.Right, left, right) : (node.Right, node.Left, right, left);
                if (later <= distance + Rounding) (open[count], begins[count++]) = (far, later);
                if (sooner <= distance + Rounding) (open[count], begins[count++]) = (near, sooner);
            }
            else if ((ColliderShapes.LayerOf(node.Proxy!) & layers) != 0 && node.Proxy is RigidBodyShape shape
                && shape.RayCast(from, way, out var facing, out float at) && at > 0
                && (at < distance || at == distance && shape.ShapeId < nearest?.ShapeId)) (nearest, normal, distance) = (shape, facing, at);
        }
        return nearest;
    }

    /// <summary>Two a level wait at most.</summary>
    private void Prepare(ReadOnlySpan<DynamicTree.Node> nodes)
    {
        int most = 2 * nodes[tree.Root].Height + 4;
        if (open.Length < most) (open, begins) = (new int[most * 2], new float[most * 2]);
    }

    private static float Inverse(float way) => 1 / (MathF.Abs(way) < Parallel ? Parallel : way);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static bool Meets(in TreeBox box, Vector128<float> low, Vector128<float> high) =>
        ((Vector128.LessThanOrEqual(low, box.VectorMax) & Vector128.GreaterThanOrEqual(high, box.VectorMin)).ExtractMostSignificantBits() & 0b111) == 0b111;

    /// <summary>How far along the ray the box begins; infinitely far if it is missed.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static float Enters(in TreeBox box, Vector128<float> origin, Vector128<float> inverse)
    {
        var (one, other) = ((box.VectorMin - origin) * inverse, (box.VectorMax - origin) * inverse);
        var (near, far) = (Vector128.MinNative(one, other), Vector128.MaxNative(one, other));
        var begins = Vector128.MaxNative(Vector128.MaxNative(near, Vector128.Shuffle(near, Vector128.Create(1, 1, 1, 1))),
            Vector128.MaxNative(Vector128.Shuffle(near, Vector128.Create(2, 2, 2, 2)), Vector128<float>.Zero));
        var ends = Vector128.MinNative(Vector128.MinNative(far, Vector128.Shuffle(far, Vector128.Create(1, 1, 1, 1))),
            Vector128.Shuffle(far, Vector128.Create(2, 2, 2, 2)));
        return begins.ToScalar() <= ends.ToScalar() ? begins.ToScalar() : float.PositiveInfinity;
    }
}
