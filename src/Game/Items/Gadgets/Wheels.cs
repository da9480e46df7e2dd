namespace LastOrders;

/// <summary>It rolls ahead and back, and hardly to the side. What the model calls a wheel turns.</summary>
public sealed class Wheels : Component
{
    private const float Grip = 0.25f; // share of the sideways speed that a step takes
    private const float Ease = 0.93f; // share of the floor's friction that wheels spare it
    private const float Loud = 9, Heard = 0.4f; // units a second
    private const float Upright = 0.6f; // of its up axis: lying on its side, it only lies

    public AudioClip? rattle;

    private RigidBody body = null!;
    private AudioSource? voice;
    private (SceneObject Wheel, float Radius)[] wheels = [];
    private float rolled;

    protected override void OnCreated()
    {
        body = Get<RigidBody>()!;
        body.RollingResistance = 0;
        wheels = [.. Object.Children.Where(static part => part.Name.StartsWith("part.wheel", StringComparison.Ordinal)).Select(static wheel => (wheel, wheel.LocalPosition.Y))];
        if (rattle is not null) voice = Object.Add(new AudioSource { Clip = rattle, Loop = true, SpatialBlend = 1, MinDistance = 3 });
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
        Rattle(MathF.Abs(speed));
        if (speed == 0) return;
        rolled += speed * Time.Delta;
        foreach (var (wheel, radius) in wheels) wheel.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, rolled / radius);
    }

    private void Rattle(float speed)
    {
        if (voice is null) return;
        if (speed < Heard) voice.Stop();
        else if (!voice.IsPlaying) voice.Play();
        voice.Volume = Math.Min(1, speed / Loud);
    }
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
