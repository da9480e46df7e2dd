using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.DataStructures;
using Jitter2.LinearMath;

namespace LastOrders.Engine;

/// <summary>Rays, casts and overlaps against everything that can be touched. One question at a time, nothing allocated.</summary>
internal sealed class ShapeQueries
{
    private readonly struct Finds(List<IDynamicTreeProxy> found) : ISink<IDynamicTreeProxy>
    {
        public void Add(in IDynamicTreeProxy proxy) => found.Add(proxy);
    }

    private readonly DynamicTree tree;
    private readonly List<IDynamicTreeProxy> near = [];
    private readonly DynamicTree.RayCastFilterPre isWanted;
    private readonly DynamicTree.RayCastFilterPost isAhead;
    private readonly DynamicTree.SweepCastFilterPre isSweepWanted;
    private readonly DynamicTree.SweepCastFilterPost isSweepAhead;
    private uint layers;
    private bool triggers;

    public ShapeQueries(DynamicTree tree)
    {
        this.tree = tree;
        isWanted = IsWanted;
        isSweepWanted = IsWanted;
        // What surrounds the start is not in the way.
        isAhead = static hit => hit.Lambda > 0;
        isSweepAhead = static hit => hit.Lambda > 0;
    }

    public bool Ray(Vector3 from, Vector3 direction, float length, out RayHit hit, uint layers, bool triggers)
    {
        hit = default;
        if (!(direction.LengthSquared() > 0) || !(length > 0)) return false;
        Want(layers, triggers);
        direction = Vector3.Normalize(direction);
        if (!tree.RayCast(from.ToSolver(), direction.ToSolver(), length, isWanted, isAhead, out var struck, out var normal, out float distance))
            return false;
        hit = new RayHit(((IColliderShape)struck!).Owner, from + direction * distance, normal.ToGame(), distance);
        return true;
    }

    public bool SphereCast(Vector3 from, float radius, Vector3 direction, float length, out RayHit hit, uint layers, bool triggers)
    {
        hit = default;
        if (!(direction.LengthSquared() > 0) || !(length > 0)) return false;
        Want(layers, triggers);
        direction = Vector3.Normalize(direction);
        if (!tree.SweepCastSphere(radius, from.ToSolver(), direction.ToSolver(), length, isSweepWanted, isSweepAhead,
            out var struck, out _, out var point, out var normal, out float distance)) return false;
        // The solver's normal points into what was hit.
        hit = new RayHit(((IColliderShape)struck!).Owner, point.ToGame(), -normal.ToGame(), distance);
        return true;
    }

    public void Overlap<T>(in T shape, Vector3 center, Quaternion rotation, List<Collider> found, uint layers, bool triggers)
        where T : ISupportMappable
    {
        found.Clear();
        ShapeHelper.CalculateBoundingBox(shape, rotation.ToSolver(), center.ToSolver(), out var box);
        LookAround(box, layers, triggers);
        foreach (var proxy in near)
        {
            if (!IsWanted(proxy)) continue;
            var other = (RigidBodyShape)proxy;
            var owner = ColliderShapes.OwnerOf(proxy);
            if (owner.Shapes.Count > 1 && found.Contains(owner)) continue;
            var body = other.RigidBody!;
            if (NarrowPhase.Overlap(shape, other, rotation.ToSolver(), body.Orientation, center.ToSolver(), body.Position)) found.Add(owner);
        }
    }

    public void Near(Bounds box, List<Collider> found, uint layers)
    {
        found.Clear();
        LookAround(new(box.Min.ToSolver(), box.Max.ToSolver()), layers, triggers: false);
        foreach (var proxy in near)
            if (IsWanted(proxy) && ColliderShapes.OwnerOf(proxy) is var owner && (owner.Shapes.Count == 1 || !found.Contains(owner))) found.Add(owner);
    }

    public void Faces(Bounds box, List<(Vector3 A, Vector3 B, Vector3 C)> found, uint layers)
    {
        found.Clear();
        LookAround(new(box.Min.ToSolver(), box.Max.ToSolver()), layers, triggers: false);
        foreach (var proxy in near)
        {
            if (proxy is not MeshFace face || !IsWanted(proxy)) continue;
            face.GetWorldVertices(out var a, out var b, out var c);
            found.Add((a.ToGame(), b.ToGame(), c.ToGame()));
        }
    }

    /// <summary>Whatever may touch that box, wanted or not, is <see cref="near"/>.</summary>
    private void LookAround(JBoundingBox box, uint layers, bool triggers)
    {
        near.Clear();
        Want(layers, triggers);
        var finds = new Finds(near);
        tree.Query(ref finds, box);
    }

    private void Want(uint layers, bool triggers) => (this.layers, this.triggers) = (layers, triggers);

    private bool IsWanted(IDynamicTreeProxy proxy) =>
        (layers & ColliderShapes.LayerOf(proxy)) != 0 && (triggers || !ColliderShapes.OwnerOf(proxy).IsTrigger);
}
