namespace LastOrders;

/// <summary>
/// An updraft. It lifts by the depth below its top, so that things come to float there. Whoever walks into it loses his footing, and
/// is thrown out along its forward axis when it has had its fun: who floats for ever can't be beaten.
/// </summary>
public sealed class GravityForceBehaviour : SimpleCollisionBehaviour
{
    /// <summary>m/s² for each unit below the top, or everywhere without <see cref="useDistance"/>.</summary>
    public float targetForce = 15;

    public bool stopForceOnTop = true, useDistance = true, useDamping = true;

    /// <summary>Share of the speed that is lost on leaving.</summary>
    public float speedDampening;

    /// <summary>Its highest point is where the lift ends.</summary>
    public Collider? collider;

    /// <summary>Share of the speed lost in a second, pull to the middle, and how the air changes sides: steady air holds a man like a coat on a hook.</summary>
    public float calm, hold, gusts;

    /// <summary>Seconds until it throws somebody out, and m/s² sideways with which it does.</summary>
    public float tires = float.PositiveInfinity, toss = 16;

    private const float ThrowSeconds = 2, ThrowLift = 18;

    private readonly Adrift flying = new();

    protected override void OnStart() => collider ??= Get<Collider>();

    protected override void OnTriggerEnter(Collider other)
    {
        base.OnTriggerEnter(other);
        if (other.Body is { } body && Rigidbodies.Contains(body)) flying.Take(body); // who isn't listed would never be let go
    }

    protected override void Left(RigidBody body)
    {
        if (useDamping) body.Velocity *= 1 - speedDampening;
        flying.LetGo(body, Rigidbodies);
    }

    protected override void OnDisabled()
    {
        flying.LetGoOfAll();
        Rigidbodies.Clear();
    }

    protected override void OnStep()
    {
        base.OnStep();
        if (Rigidbodies.Count == 0 || collider is null) return;
        var bounds = collider.Bounds;
        foreach (var body in Rigidbodies)
        {
            float below = bounds.Max.Y - body.Object.Position.Y;
            if (stopForceOnTop && below < 0) continue;
            body.Wake();
            if (!IsThrownOut(body)) body.AddAcceleration(Vector3.UnitY * (useDistance ? targetForce * MathF.Abs(below) : targetForce) + Air(body, bounds.Center, below));
        }
    }

    private Vector3 Air(RigidBody body, Vector3 middle, float below)
    {
        var aside = (middle - body.Object.Position) with { Y = 0 };
        float now = Time.Now;
        var gust = new Vector3(MathF.Sin(now * 1.9f + below), 0.9f * MathF.Sin(now * 2.7f), MathF.Cos(now * 1.4f - below)) * gusts;
        return gust + Vector3.Cross(Vector3.UnitY, aside) * (gusts * 0.5f) + aside * hold - body.Velocity * calm;
    }

    /// <summary>After that he may get up wherever he hangs, and nothing lifts him until he has left.</summary>
    private bool IsThrownOut(RigidBody body)
    {
        float over = flying.TimeOf(body) - tires;
        if (over < 0) return false;
        if (over > ThrowSeconds) Adrift.OwnerOf(body)!.isKeepFalldown = false;
        else body.AddAcceleration(Vector3.UnitY * ThrowLift + Object.Forward * toss);
        return true;
    }
}
