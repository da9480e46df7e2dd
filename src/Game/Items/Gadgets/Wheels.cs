namespace LastOrders;

/// <summary>It rolls ahead and back, and hardly to the side. What the model calls a wheel turns.</summary>
public sealed class Wheels : Component
{
    private const float Grip = 0.25f; // share of the sideways speed that a step takes
    private const float Ease = 0.93f; // share of the floor's friction that wheels spare it
    private const float Upright = 0.6f; // of its up axis: lying on its side, it only lies

    private RigidBody body = null!;
    private (SceneObject Wheel, float Radius)[] wheels = [];
    private float rolled;

    protected override void OnCreated()
    {
        body = Get<RigidBody>()!;
        body.RollingResistance = 0;
        wheels = [.. Object.Children.Where(static part => part.Name.StartsWith("part.wheel", StringComparison.Ordinal))
            .Select(static wheel => (wheel, wheel.LocalPosition.Y))];
    }

    /// <summary>The floor slows it as if it slid; what that took from its way ahead is given back.</summary>
    protected override void OnAfterSolver()
    {
        if (body.IsSleeping || body.IsKinematic || !body.IsTouching || Object.Up.Y < Upright) return;
        var (ahead, aside, speed) = (Object.Forward, Object.Right, body.Velocity);
        float lost = Vector3.Dot(body.VelocityBeforeStep - speed, ahead), most = Physics.Gravity * World.StepSeconds;
        body.Velocity = speed + ahead * (Math.Clamp(lost, -most, most) * Ease) - aside * (Vector3.Dot(speed, aside) * Grip);
    }

    protected override void OnFrame()
    {
        float speed = body.IsSleeping || !body.IsTouching ? 0 : Vector3.Dot(body.Velocity, Object.Forward);
        if (speed == 0) return;
        rolled += speed * Time.Delta;
        foreach (var (wheel, radius) in wheels) wheel.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, rolled / radius);
    }
}

/// <summary>Whoever treads on it has that leg kicked away, the way it rolls.</summary>
public sealed class Slippery : Component
{
    private const float Kick = 80, Hurt = 5, Again = 2; // N·s, life, seconds
    private const float Deck = 0.5f;                    // units above it in which a foot treads on it

    private readonly List<Collider> above = [];
    private float next;

    /// <summary>It looks itself: the soles of those who walk about calmly are animated, and touch nothing.</summary>
    protected override void OnStep()
    {
        if (Time.Now < next || Get<objectController>() is { isGrabbed: true }) return;
        Physics.OverlapSphere(Object.Position + Vector3.UnitY * Deck / 2, Deck, above, Layers.Mask(Layers.EnemyRole, Layers.Character));
        foreach (var met in above)
        {
            if (Blow.SegmentOf(met)?.ownerBipedal.OrNull() is not { isFallDown: false, isDead: false } walker || !Walks(walker)) continue;
            var foot = walker.cwRigidBodies.Where(static part => part.IsFoot).MinBy(part => Vector3.DistanceSquared(part.Object.Position, Object.Position));
            if (foot is null || Vector3.Distance(foot.Object.Position with { Y = 0 }, Object.Position with { Y = 0 }) > Deck
                || walker.getBodyByName(foot.bodyName[0] + "LowerLeg") is not { } leg) continue;
            next = Time.Now + Again;
            var ahead = Object.Forward * (Get<RigidBody>() is { } board && Vector3.Dot(board.Velocity, Object.Forward) < 0 ? -1 : 1);
            new Blow(leg, leg.Object.Position, ahead * Kick, Hurt) { Kind = BlowKind.Thing, Answer = BlowAnswer.Fall }.Land();
            Get<RigidBody>()?.AddImpulse(ahead * 6);
            return;
        }
    }

    /// <summary>Whoever only stands beside it doesn't slip.</summary>
    private static bool Walks(Bipedal person) => person.agent is { } legs && legs.Velocity.Length() > 0.5f || person is IEnemy fighter && fighter.isInCombat();
}

/// <summary>Nobody can turn it over for long: free, it stands up again.</summary>
public sealed class ShoppingCartLogic : Component
{
    private const float Hurry = 12; // of its tilt, in a second

    private objectController? oc;
    private RigidBody? body;

    protected override void OnStart() => (oc, body) = (Get<objectController>(), Get<RigidBody>());

    protected override void OnStep()
    {
        if (oc is { isGrabbed: true } || body is null || body.IsKinematic || Object.Up.Y > 0.9995f) return;
        var up = Object.Up;
        var axis = Vector3.Cross(up, Vector3.UnitY);
        if (axis.LengthSquared() < 1e-6f) axis = Object.Forward;
        float tilt = MathF.Acos(Math.Clamp(up.Y, -1, 1));
        body.AngularVelocity = Vector3.Normalize(axis) * (tilt * Hurry) + Vector3.UnitY * body.AngularVelocity.Y; // where it looks is nobody's business
    }
}
