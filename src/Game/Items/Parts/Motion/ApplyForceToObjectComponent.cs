namespace LastOrders;

/// <summary>Gives a body one push when it is switched on: its own, that of whatever the event brings, or back to who has pushed it.</summary>
public sealed class ApplyForceToObjectComponent : ItemComponent
{
    /// <summary>Unset, the component's own body.</summary>
    public RigidBody? targetObject;

    /// <summary>Pushes what the event is about.</summary>
    public bool useReceivedActivationTarget;

    /// <summary>In the component's frame. Away from it, or the way that the pusher flew, if one of these is set.</summary>
    public Vector3 direction;
    public bool useRadialDirection, setDirectionByImpact;

    /// <summary>A speed, or with a mode a push of that kind; or as strong as the blow that it got.</summary>
    public float force;
    public ForceMode? forceMode;
    public bool setForceByImpact;

    /// <summary>Only if it lies still.</summary>
    public bool waitRigidbodySleep;

    /// <summary>Guests leave it to the host.</summary>
    public bool OnlyHostAuthority;

    /// <summary>A blow switches it on by itself, and seconds must pass until the next one does.</summary>
    public bool selfActivationOnCollisionOrTriggerEnter;
    public float timeBetweenCollisionDetections = 1;

    private float deadUntil;

    public override void ActivateComponent(object? target)
    {
        if (useReceivedActivationTarget && GetFromActivationTarget<RigidBody>(target) is { } body) targetObject = body;
        base.ActivateComponent(target);
    }

    public override void ActivateComponent(bool fromNetwork)
    {
        if (OnlyHostAuthority && IsGuest) return;
        base.ActivateComponent(fromNetwork);
        Push();
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (!(setDirectionByImpact || setForceByImpact) || Time.Now < deadUntil || contact.OtherBody is not { } pusher) return;
        if (contact.OtherObject.Layer != Object.Layer) return;
        deadUntil = Time.Now + timeBetweenCollisionDetections;
        var way = pusher.VelocityBeforeStep;
        if (setDirectionByImpact) direction = way.LengthSquared() > 0 ? way : Object.Position - pusher.Object.Position;
        if (setForceByImpact) force = pusher.Mass * contact.RelativeVelocity.Length();
        if (setForceByImpact && forceMode is null && (targetObject ?? rb) is { } body) force *= 1.5f / (body.Mass + pusher.Mass);
        if (selfActivationOnCollisionOrTriggerEnter) ActivateComponent(fromNetwork: true);
    }

    private void Push()
    {
        if ((targetObject.OrNull() ?? rb.OrNull()) is not { } body || (waitRigidbodySleep && !body.IsSleeping)) return;
        var way = useRadialDirection ? body.Object.Position - Object.Position : setDirectionByImpact ? direction : Vector3.Transform(direction, Object.Rotation);
        if (way.LengthSquared() == 0) return;
        way = Vector3.Normalize(way) * force;
        if (forceMode is { } mode) body.Push(way, mode);
        else body.Velocity = way;
        if (setForceByImpact) force = 0;        // each push needs a blow of its own
        if (setDirectionByImpact) direction = default;
    }
}
