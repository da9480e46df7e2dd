using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace LastOrders.Engine;

/// <summary>Rays, casts and overlaps against everything that can be touched. One question at a time, nothing allocated.</summary>
internal sealed class ShapeQueries
{
    private readonly DynamicTree tree;
    private readonly BoxTree solids;
    private readonly TriggerWatch triggers;
    private readonly List<RigidBodyShape> near = [];
    private readonly List<MeshFace> faces = [];

    // Cloth gives way to one after the other, and whoever looks for something takes the first: the same night has to find them in the same order.
    private static readonly Comparison<Collider> oldestFirst = static (a, b) => a.Id.CompareTo(b.Id);
    private static readonly Comparison<MeshFace> firstFace = static (a, b) =>
        a.Owner == b.Owner ? a.Index.CompareTo(b.Index) : a.Owner.Id.CompareTo(b.Owner.Id);

    private readonly DynamicTree.SweepCastFilterPre isWanted;
    private readonly DynamicTree.SweepCastFilterPost showAll;
    private uint layers;
    private DynamicTree.SweepCastResult first;

    public ShapeQueries(DynamicTree tree, BoxTree solids, TriggerWatch triggers)
    {
        (this.tree, this.solids, this.triggers) = (tree, solids, triggers);
        isWanted = proxy => (layers & ColliderShapes.LayerOf(proxy)) != 0;
        // The tree passes over what seems to begin a hair behind what it has, and what it has depends on all that ever moved: it is to have nothing.
        showAll = hit =>
        {
            bool isAhead = hit.Lambda > 0; // what surrounds the start is not in the way
            if (isAhead && (first.Entity is null || (hit.Lambda, IdOf(hit)).CompareTo((first.Lambda, IdOf(first))) < 0)) first = hit;
            return false;
        };

        static ulong IdOf(in DynamicTree.SweepCastResult hit) => ((RigidBodyShape)hit.Entity!).ShapeId;
    }

    public bool Ray(Vector3 from, Vector3 direction, float length, out RayHit hit, uint layers, bool triggers)
    {
        hit = default;
        if (!(direction.LengthSquared() > 0) || !(length > 0)) return false;
        direction = Vector3.Normalize(direction);
        var struck = solids.Ray(from.ToSolver(), direction.ToSolver(), length, layers, out var normal, out float distance);
        if (triggers) struck = this.triggers.Ray(from.ToSolver(), direction.ToSolver(), layers, ref normal, ref distance) ?? struck;
        if (struck is null) return false;
        hit = new RayHit(ColliderShapes.OwnerOf(struck), from + direction * distance, normal.ToGame(), distance);
        return true;
    }

    public bool SphereCast(Vector3 from, float radius, Vector3 direction, float length, out RayHit hit, uint layers)
    {
        hit = default;
        if (!(direction.LengthSquared() > 0) || !(length > 0)) return false;
        this.layers = layers;
        direction = Vector3.Normalize(direction);
        var (to, around) = (from + direction * length, new Vector3(radius));
        LookAround(new((Vector3.Min(from, to) - around).ToSolver(), (Vector3.Max(from, to) + around).ToSolver()), layers);
        if (near.Count == 0) return false; // mostly, and told sooner
        first = default;
        tree.SweepCastSphere(radius, from.ToSolver(), direction.ToSolver(), length, isWanted, showAll, out _, out _, out _, out _, out _);
        if (first.Entity is null) return false;
        // The solver's normal points into what was hit.
        hit = new RayHit(ColliderShapes.OwnerOf(first.Entity), first.PointB.ToGame(), -first.Normal.ToGame(), first.Lambda);
        return true;
    }

    /// <param name="ball">Its radius, if it is one: that is told more quickly.</param>
    public void Overlap<T>(in T shape, Vector3 center, Quaternion rotation, List<Collider> found, uint layers, bool triggers, float ball = 0)
        where T : ISupportMappable
    {
        found.Clear();
        ShapeHelper.CalculateBoundingBox(shape, rotation.ToSolver(), center.ToSolver(), out var box);
        LookAround(box, layers);
        if (triggers) this.triggers.Search(box, layers, near);
        foreach (var other in near)
        {
            var owner = ColliderShapes.OwnerOf(other);
            if (owner.Shapes.Count > 1 && found.Contains(owner)) continue;
            var body = owner.Solid!;
            bool? touches = ball > 0 && other is SolidShape solid ? solid.Touches(center.ToSolver(), ball, body) : null;
            if (touches ?? NarrowPhase.Overlap(shape, other, rotation.ToSolver(), body.Orientation, center.ToSolver(), body.Position)) found.Add(owner);
        }
        found.Sort(oldestFirst);
    }

    public void Near(Bounds box, List<Collider> found, uint layers)
    {
        found.Clear();
        LookAround(new(box.Min.ToSolver(), box.Max.ToSolver()), layers);
        foreach (var shape in near)
            if (ColliderShapes.OwnerOf(shape) is var owner && (owner.Shapes.Count == 1 || !found.Contains(owner))) found.Add(owner);
        found.Sort(oldestFirst);
    }

    public void Faces(Bounds box, List<(Vector3 A, Vector3 B, Vector3 C)> found, uint layers)
    {
        found.Clear();
        LookAround(new(box.Min.ToSolver(), box.Max.ToSolver()), layers);
        faces.Clear();
        foreach (var shape in near)
            if (shape is MeshFace face) faces.Add(face);
        faces.Sort(firstFace);
        foreach (var face in faces)
        {
            face.GetWorldVertices(out var a, out var b, out var c);
            found.Add((a.ToGame(), b.ToGame(), c.ToGame()));
        }
    }

    /// <summary>Whatever solid may touch that box is <see cref="near"/>.</summary>
    private void LookAround(JBoundingBox box, uint layers)
    {
        near.Clear();
        solids.Search(box, layers, near);
    }
}
