namespace LastOrders;

/// <summary>Water: everything in it is pushed up, once for each of its colliders, and goes where the water goes.</summary>
public sealed class BuoyantArea : Component
{
    /// <summary>m/s² upwards, and along the object's forward axis.</summary>
    public float buoyancyForce, current;

    /// <summary>Share of the speed that water takes in a second.</summary>
    public float drag;

    /// <summary>Told with where somebody or something has gone in fast.</summary>
    public Action<Vector3>? Splashed;

    private const float SplashSpeed = 3;

    private readonly List<RigidBody> rigidbodies = [];
    private readonly Adrift swimmers = new();

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Body is not { IsKinematic: false } body) return;
        if (!rigidbodies.Contains(body) && body.Velocity.Length() > SplashSpeed) Splashed?.Invoke(body.Object.Position);
        rigidbodies.Add(body);
        swimmers.Take(body);
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (other.Body is { } body && rigidbodies.Remove(body)) swimmers.LetGo(body, rigidbodies);
    }

    protected override void OnDisabled()
    {
        swimmers.LetGoOfAll();
        rigidbodies.Clear();
    }

    protected override void OnStep()
    {
        rigidbodies.RemoveAll(static body => !body.Exists());
        var push = Vector3.UnitY * buoyancyForce + Object.Forward * current;
        foreach (var body in rigidbodies)
        {
            body.Wake();
            body.AddAcceleration(push - body.Velocity * drag);
        }
    }
}
