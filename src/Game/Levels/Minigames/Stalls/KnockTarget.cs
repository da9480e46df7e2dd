namespace LastOrders;

/// <summary>Bursts, or falls over, when something fast meets it; after its rest there is another one. It may run to and fro.</summary>
public sealed class KnockTarget : FairTarget
{
    private const float Falls = 0.12f; // seconds

    /// <summary>Units a second.</summary>
    public float fromSpeed = 5;

    /// <summary>Falls over backwards instead of bursting.</summary>
    public bool isTin;

    /// <summary>Width of its run, units a second (below 0 to the left), and the share of the way that it is ahead of others.</summary>
    public float run, speed, ahead;

    public Template? burst;

    private Vector3 home, across;
    private Quaternion stands;
    private float fallen;
    private bool isShown = true;

    protected override void OnStart()
    {
        (home, stands) = (Object.Position, Object.Rotation);
        across = Vector3.Transform(Vector3.UnitX, stands);
        if (speed < 0) stands *= Yaw.Turn(MathF.PI);
    }

    protected override void OnStep()
    {
        if (IsUp != isShown) Show(IsUp);
        if (IsFollower) return;
        var at = home + Vector3.UnitY * (MathF.Sin(Time.Now * 2.1f + home.X + home.Y * 3) * 0.05f);
        if (run > 0) at += across * MathF.IEEERemainder(Time.Now * speed + ahead * run, run);
        fallen = Math.Clamp(fallen + World.StepSeconds / (IsUp ? -Falls : Falls), 0, 1);
        float back = isTin ? fallen * fallen * (speed < 0 ? -1.5f : 1.5f) : 0;
        Get<RigidBody>()!.MoveTo(at, stands * Quaternion.CreateFromAxisAngle(Vector3.UnitX, back));
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Body is { IsKinematic: false } body && body.Velocity.Length() > fromSpeed) Count(Object.Position);
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.OtherBody is { IsKinematic: false } && contact.RelativeVelocity.Length() > fromSpeed) Count(contact.Point);
    }

    public override void Shot(Vector3 point, float seconds)
    {
        if (seconds == 0) Count(point);
    }

    protected override void Fall()
    {
        base.Fall();
        burst?.Make(Object.Position, Quaternion.Identity);
    }

    private void Show(bool up)
    {
        isShown = up;
        if (isTin) return;
        foreach (var view in Object.GetAllBelow<MeshView>()) view.IsShown = up;
        foreach (var collider in Object.GetAllBelow<Collider>()) collider.Enabled = up;
    }
}
