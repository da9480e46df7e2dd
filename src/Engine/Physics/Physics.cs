namespace LastOrders.Engine;

public readonly record struct RayHit(Collider Collider, Vector3 Point, Vector3 Normal, float Distance)
{
    public RigidBody? Body => Collider.Body;
    public SceneObject Object => Body?.Object ?? Collider.Object;
}

/// <summary>Asking the world about its shapes, and who may touch whom. Layer masks have one bit a layer.</summary>
public static class Physics
{
    public const uint AllLayers = uint.MaxValue;

    /// <summary>The world is three times human size: at 9.81 people would fall as if under water.</summary>
    public const float Gravity = 20;

    public static bool Ray(Vector3 from, Vector3 direction, float length, out RayHit hit, uint layers = AllLayers, bool triggers = false)
    {
        hit = default;
        return false;
    }

    public static bool Line(Vector3 from, Vector3 to, out RayHit hit, uint layers = AllLayers, bool triggers = false) =>
        Ray(from, to - from, Vector3.Distance(from, to), out hit, layers, triggers);

    public static bool SphereCast(Vector3 from, float radius, Vector3 direction, float length, out RayHit hit,
        uint layers = AllLayers, bool triggers = false)
    {
        hit = default;
        return false;
    }

    /// <summary>Fills the list with every collider that overlaps; it is emptied first.</summary>
    public static void OverlapSphere(Vector3 center, float radius, List<Collider> found, uint layers = AllLayers, bool triggers = false) =>
        found.Clear();

    public static void OverlapBox(Vector3 center, Vector3 halfSize, Quaternion rotation, List<Collider> found,
        uint layers = AllLayers, bool triggers = false) => found.Clear();

    /// <summary>Lets two colliders pass through each other, or meet again. Lasts while either is switched off and on.</summary>
    public static void Ignore(Collider a, Collider b, bool ignore = true) { }

    public static bool IsIgnored(Collider a, Collider b) => false;

    public static void LayersCollide(int a, int b, bool collide) { }
}
