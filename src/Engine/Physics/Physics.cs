using Jitter2.Collision;
using Jitter2.LinearMath;

namespace LastOrders.Engine;

/// <summary>Asking the world about its shapes, and who may touch whom. Layer masks have one bit a layer.</summary>
public static class Physics
{
    public const uint AllLayers = uint.MaxValue;

    /// <summary>The world is three times human size: at 9.81 people would fall as if under water.</summary>
    public const float Gravity = 20;

    /// <summary>Units from the middle of the world: nothing is played out there, and what falls or flies so far stays there.</summary>
    public const float Farthest = 1000;

    private static ShapeQueries Shapes => World.Current.Physics.Queries;

    /// <summary>The nearest collider along a ray. What surrounds the start doesn't count.</summary>
    public static bool Ray(Vector3 from, Vector3 direction, float length, out RayHit hit, uint layers = AllLayers, bool triggers = false) =>
        Shapes.Ray(from, direction, length, out hit, layers, triggers);

    public static bool Line(Vector3 from, Vector3 to, out RayHit hit, uint layers = AllLayers) =>
        Ray(from, to - from, Vector3.Distance(from, to), out hit, layers);

    /// <inheritdoc cref="Ray"/>
    public static bool SphereCast(Vector3 from, float radius, Vector3 direction, float length, out RayHit hit,
        uint layers = AllLayers) => Shapes.SphereCast(from, radius, direction, length, out hit, layers);

    /// <summary>Fills the list with every collider that overlaps; it is emptied first.</summary>
    public static void OverlapSphere(Vector3 center, float radius, List<Collider> found, uint layers = AllLayers, bool triggers = false) =>
        Shapes.Overlap(SupportPrimitives.CreateSphere(radius), center, Quaternion.Identity, found, layers, triggers, ball: radius);

    /// <inheritdoc cref="OverlapSphere"/>
    public static void OverlapBox(Vector3 center, Vector3 halfSize, Quaternion rotation, List<Collider> found,
        uint layers = AllLayers, bool triggers = false) =>
        Shapes.Overlap(SupportPrimitives.CreateBox(halfSize.ToSolver()), center, rotation, found, layers, triggers);

    /// <summary>Every collider whose box overlaps: quick, but generous.</summary>
    public static void Near(Bounds box, List<Collider> found, uint layers = AllLayers) => Shapes.Near(box, found, layers);

    /// <summary>Nothing near there has moved, come or gone in this step: whoever rests there may rest on. For <c>OnAfterSolver</c>.</summary>
    public static bool IsCalm(Bounds box, uint layers = AllLayers) =>
        !World.Current.Physics.Stirrings.Touch(new JBoundingBox(box.Min.ToSolver(), box.Max.ToSolver()), layers, own: 0);

    /// <summary>The triangles of rooms and stairs near by, front corners counter-clockwise.</summary>
    public static void Faces(Bounds box, List<(Vector3 A, Vector3 B, Vector3 C)> found, uint layers = AllLayers) => Shapes.Faces(box, found, layers);

    /// <summary>Lets two colliders pass through each other, or meet again. Lasts while either is switched off and on.</summary>
    public static void Ignore(Collider a, Collider b, bool ignore = true)
    {
        if (a == b || a.Ignores(b) == ignore) return;
        a.Ignore(b, ignore);
        b.Ignore(a, ignore);
    }

    public static bool IsIgnored(Collider a, Collider b) => a.Ignores(b);

    /// <summary>How often the solver goes over joints and contacts in each of its small steps: fewer is faster, and softer.</summary>
    public static int SolverRounds
    {
        get => World.Current.Physics.Simulation.SolverIterations.solver;
        set => World.Current.Physics.Simulation.SolverIterations = (Math.Clamp(value, 1, 32), World.Current.Physics.Simulation.SolverIterations.relaxation);
    }

    /// <summary>Content sets this up before anything touches.</summary>
    public static void LayersCollide(int a, int b, bool collide) => World.Current.Physics.Rules.SetLayers(a, b, collide);
}

public readonly record struct RayHit(Collider Collider, Vector3 Point, Vector3 Normal, float Distance)
{
    public RigidBody? Body => Collider.Body;
    public SceneObject Object => Body?.Object ?? Collider.Object;
}

/// <summary>A touch between two solid colliders, as seen by the one that is told.</summary>
/// <param name="Point">The first point of contact.</param>
/// <param name="Normal">Points toward the receiver: up for somebody on the floor.</param>
/// <param name="RelativeVelocity">The other's minus the own velocity, from before the solver; afterwards every hit looks weak.</param>
public readonly record struct Contact(Collider Own, Collider Other, Vector3 Point, Vector3 Normal, Vector3 RelativeVelocity)
{
    public SceneObject OtherObject => OtherBody?.Object ?? Other.Object;
    public RigidBody? OtherBody => Other.Body;
}
