namespace LastOrders;

/// <summary>Drinks what is squirted into its mouth; the balloon on its hat swells until it bursts.</summary>
public sealed class ThirstTarget : FairTarget
{
    /// <summary>Seconds of water until it bursts, and how near to its mouth it must come.</summary>
    public float seconds = 1.1f, reach = 0.42f;

    /// <summary>Radians to each side.</summary>
    public float turns = 0.5f;

    /// <summary>Its mouth, in its own axes.</summary>
    public Vector3 mouth;

    public SceneObject? balloon;
    public Template? burst;

    private Quaternion stands;
    private float full;

    public Vector3 Mouth => Object.ToWorld(mouth);

    protected override void OnStart() => stands = Object.Rotation;

    protected override void OnStep()
    {
        full = Math.Max(0, full - World.StepSeconds * 0.12f); // it leaks
        if (balloon is not null) balloon.LocalScale = new(IsUp ? 0.18f + 1.25f * full : 0.01f);
        if (IsFollower) return;
        float looks = MathF.Sin(Time.Now * 1.1f + Object.Position.X + Object.Position.Z) * turns;
        Get<RigidBody>()!.MoveTo(Object.Position, stands * Yaw.Turn(looks));
    }

    public override void Shot(Vector3 point, float duration)
    {
        if (duration == 0 || !IsUp || Vector3.Distance(point, Mouth) > reach) return;
        full += duration / seconds;
        if (full >= 1) Count(balloon?.Position ?? Mouth);
    }

    protected override void Fall()
    {
        base.Fall();
        full = 0;
        burst?.Make(balloon?.Position ?? Mouth, Quaternion.Identity);
    }
}
