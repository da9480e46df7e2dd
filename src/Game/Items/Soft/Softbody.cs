namespace LastOrders;

/// <summary>Ties bodies together with springs. The settings of the last <see cref="Init"/> hold for all that follows.</summary>
public static class Softbody
{
    public enum ColliderShape { Box, Sphere }

    public static ColliderShape Shape;
    public static float ColliderSize, RigidbodyMass, Spring, Damper;
    public static Freeze Constraints;

    public static void Init(ColliderShape shape, float collidersize, float rigidbodymass, float spring, float damper, Freeze constraints) =>
        (Shape, ColliderSize, RigidbodyMass, Spring, Damper, Constraints) = (shape, collidersize, rigidbodymass, spring, damper, constraints);

    /// <summary>An edge for a box, a radius for a ball.</summary>
    public static RigidBody AddCollider(SceneObject go)
    {
        if (Shape == ColliderShape.Sphere) go.Add(new SphereCollider { Radius = ColliderSize });
        else if (Shape == ColliderShape.Box) go.Add(new BoxCollider { Size = new(ColliderSize) });
        return go.Add(new RigidBody { Mass = RigidbodyMass, AngularDamping = 10, Freeze = Constraints });
    }

    /// <summary>Keeps the two as they are to each other now.</summary>
    public static SpringJoint AddSpring(SceneObject go1, SceneObject go2) => go1.Add(new SpringJoint { Connected = go2.Get<RigidBody>(), Spring = Spring, Damper = Damper });

    /// <summary>Large enough to be met they overlap, and would push each other apart.</summary>
    internal static void PassEachOther(SceneObject[] parts)
    {
        for (int i = 0; i < parts.Length; i++)
            for (int j = i + 1; j < parts.Length; j++) Physics.Ignore(parts[i].Get<Collider>()!, parts[j].Get<Collider>()!);
    }
}

/// <summary>Eight corners on springs. A, B, F and E are one face; D, C, G and H lie opposite.</summary>
public sealed class BoneCube : Component
{
    public required SceneObject A, B, C, D, E, F, G, H;
    public float Spring = 100, Damper = 0.2f, ColliderSize = 0.002f, RigidbodyMass = 1;
    public Softbody.ColliderShape Shape = Softbody.ColliderShape.Box;

    protected override void OnStart()
    {
        Softbody.Init(Shape, ColliderSize, RigidbodyMass, Spring, Damper, Freeze.None);
        SceneObject[] corners = [A, B, C, D, E, F, G, H];
        foreach (var corner in corners) Softbody.AddCollider(corner);
        Softbody.PassEachOther(corners);
        foreach (var (from, to) in (ReadOnlySpan<(SceneObject, SceneObject)>)
            [(A, D), (B, C), (F, G), (E, H), (A, G), (B, H), (F, D), (E, C), (A, B), (B, F), (F, E), (E, A), (D, C), (C, G), (G, H), (H, D)])
            Softbody.AddSpring(from, to);
    }
}

/// <summary>Six points on springs around a middle. It hangs as it is until somebody starts it.</summary>
public sealed class BoneSphere : Component
{
    public required SceneObject root, x, x2, y, y2, z, z2;
    public float Spring = 100, Damper = 0.2f, ColliderSize = 0.002f, RigidbodyMass = 1;
    public Softbody.ColliderShape Shape = Softbody.ColliderShape.Sphere;

    private bool _canStartPhysics = true;

    public void StartSoftBodyPhysics()
    {
        if (!_canStartPhysics) return;
        _canStartPhysics = false;
        Softbody.Init(Shape, ColliderSize, RigidbodyMass, Spring, Damper, Freeze.Turn);
        SceneObject[] points = [root, x, x2, y, y2, z, z2];
        foreach (var point in points) Softbody.AddCollider(point);
        Softbody.PassEachOther(points);
        foreach (var point in points.Skip(1)) Softbody.AddSpring(point, root);
    }
}

/// <summary>Wakes a soft ball when somebody or something comes near.</summary>
public sealed class StartsWhenTouched : Component
{
    public required BoneSphere bones;

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.Layer is Layers.PlayerRole or Layers.EnemyRole or Layers.PropsLayer) bones.StartSoftBodyPhysics();
    }
}
