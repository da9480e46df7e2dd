namespace LastOrders;

/// <summary>What a push means to a body: N, N·s, units a second or units/s².</summary>
public enum ForceMode { Force = 0, Impulse = 1, VelocityChange = 2, Acceleration = 5 }

public static class ForceModes
{
    public static void Push(this RigidBody body, Vector3 by, ForceMode mode)
    {
        switch (mode)
        {
            case ForceMode.Force: body.AddForce(by); break;
            case ForceMode.Impulse: body.AddImpulse(by); break;
            case ForceMode.VelocityChange: body.AddVelocity(by); break;
            case ForceMode.Acceleration: body.AddAcceleration(by); break;
        }
    }
}

/// <summary>Thrown out as soon as it is there, roughly the way that the player looks.</summary>
public sealed class ApplyForceOnEnable : Component
{
    /// <summary>Hundredths of a unit a second that it gets.</summary>
    public float minPercentOfForce = 500, maxPercentOfForce = 1500;

    /// <summary>Degrees by which it may go to either side; and whether it goes anywhere.</summary>
    public float conifyAngle;
    public bool randomizeDirection;

    /// <summary>It begins somewhere within this distance of its place, after so many seconds.</summary>
    public float radius, waitTime;

    protected override void OnStart() => After(waitTime, Launch);

    private void Launch()
    {
        if (Get<RigidBody>() is not { } body || CameraRigs.cameraTransform.OrNull() is not { } eye) return;
        Object.Position += new Vector3(Chance.Range(-radius, radius), Chance.Range(-radius, radius), Chance.Range(-radius, radius));
        (body.Velocity, body.AngularVelocity) = (default, default);
        body.AddTorque(Anywhere() * Chance.Range(20, 100));
        var way = Vector3.Transform(eye.Forward + (randomizeDirection ? Anywhere() : default),
            Yaw.Turn(float.DegreesToRadians(Chance.Range(-conifyAngle, conifyAngle))));
        body.AddVelocity(way * Chance.Range(minPercentOfForce, maxPercentOfForce) / 100);
    }

    private static Vector3 Anywhere() => Vector3.Normalize(new(Chance.Range(-1f, 1), Chance.Range(-1f, 1), Chance.Range(-1f, 1.01f)));
}

/// <summary>Gives a body one push when it is switched on: its own, that of whatever the event brings, or back to who has pushed it.</summary>
[Heeds(Layers.Default, Layers.PropsLayer, Layers.Debris)]
public sealed class ApplyForceToObjectComponent : ItemComponent
{
    /// <summary>Unset, the component's own body.</summary>
    public RigidBody? targetObject;

    /// <summary>Pushes what the event is about; or nothing else at all.</summary>
    public bool useReceivedActivationTarget, onlyReceived;

    /// <summary>In the component's frame, or in the world's. Away from it, or the way that the pusher flew, if one of these is set.</summary>
    public Vector3 direction;
    public bool useWorldDirection, useRadialDirection, setDirectionByImpact;

    /// <summary>A speed, or with a mode a push of that kind; or as strong as the blow that it got.</summary>
    public float force;
    public ForceMode? forceMode;
    public bool setForceByImpact;

    /// <summary>However hard the blow was.</summary>
    public float mostByImpact = float.PositiveInfinity;

    /// <summary>Only if it lies still.</summary>
    public bool waitRigidbodySleep;

    /// <summary>Guests leave it to the host.</summary>
    public bool OnlyHostAuthority;

    /// <summary>A blow switches it on by itself, and seconds must pass until the next one does.</summary>
    public bool selfActivationOnCollisionOrTriggerEnter;

    /// <summary>What flies through a trigger of its object counts, too.</summary>
    public bool detectCollisionUsingTrigger;
    public float timeBetweenCollisionDetections = 1;

    private float deadUntil;

    protected override void OnCreated()
    {
        base.OnCreated();
        if (selfActivationOnCollisionOrTriggerEnter) Enabled = true; // or it would feel nothing
    }

    public override void ActivateComponent(object? target)
    {
        if (useReceivedActivationTarget && GetFromActivationTarget<RigidBody>(target) is { } body) targetObject = body;
        else if (onlyReceived) return;
        base.ActivateComponent(target);
    }

    public override void ActivateComponent(bool fromNetwork)
    {
        if (OnlyHostAuthority && Conduit.IsGuest) return;
        base.ActivateComponent(fromNetwork);
        Push();
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.OtherBody is { } pusher) Feel(pusher, contact.RelativeVelocity.Length());
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (detectCollisionUsingTrigger && other is { IsTrigger: false, Body: { } pusher } && pusher != rb) Feel(pusher, pusher.Velocity.Length());
    }

    private void Feel(RigidBody pusher, float speed)
    {
        if (!(setDirectionByImpact || setForceByImpact) || Time.Now < deadUntil || pusher.Object.Layer != Object.Layer) return;
        deadUntil = Time.Now + timeBetweenCollisionDetections;
        var way = pusher.VelocityBeforeStep;
        if (setDirectionByImpact) direction = way.LengthSquared() > 0 ? way : Object.Position - pusher.Object.Position;
        if (setForceByImpact) force = Math.Min(pusher.Mass * speed, mostByImpact);
        if (setForceByImpact && forceMode is null && (targetObject ?? rb) is { } body) force *= 1.5f / (body.Mass + pusher.Mass);
        if (selfActivationOnCollisionOrTriggerEnter) ActivateComponent(fromNetwork: true);
    }

    private void Push()
    {
        if ((targetObject.OrNull() ?? rb.OrNull()) is not { } body || (waitRigidbodySleep && !body.IsSleeping)) return;
        var way = useRadialDirection ? body.Object.Position - Object.Position : setDirectionByImpact || useWorldDirection
            ? direction : Vector3.Transform(direction, Object.Rotation);
        if (way.LengthSquared() == 0) return;
        way = Vector3.Normalize(way) * force;
        if (forceMode is { } mode) body.Push(way, mode);
        else body.Velocity = way;
        if (setForceByImpact) force = 0;        // each push needs a blow of its own
        if (setDirectionByImpact) direction = default;
    }
}

/// <summary>Drives the item: one kick when it is switched on, or a thrust for as long as it is.</summary>
public class ApplyForceToSelfComponent : ItemComponent
{
    public enum ForceDirectionType { Absolute, RelativeOnStart, RelativeContinuous, TorqueContinuous }

    /// <summary>In the world, as the component was turned at first, or as the body is turned now. The last one only turns it the way it flies.</summary>
    public ForceDirectionType forceDirectionType = ForceDirectionType.RelativeOnStart;
    public Vector3 force;
    public float forceMultiplier = 1;
    public ForceMode forceMode;

    /// <summary>As hard as it was going at its first push: by the square of that speed, up to a limit; each push uses up one of it.</summary>
    public bool useRigidBodyVelocityAsForce;
    public float maxSpeedRigidBodyVelocity = 10;

    /// <summary>Degrees, from one side to the other, by which each one goes astray.</summary>
    public float randomAngle;

    /// <summary>Units a second from which on it turns.</summary>
    public float minMagnitude = 3;

    /// <summary>The first thing that it meets ends the thrust.</summary>
    public bool stopOnCollision;

    private Vector3 _correctedForce;
    private bool _isCollided;
    private float? valueMagnitude;

    protected override void OnCreated()
    {
        base.OnCreated();
        _correctedForce = forceDirectionType == ForceDirectionType.RelativeOnStart ? Vector3.Transform(force, Object.Rotation) : force;
        if (randomAngle <= 0) return;
        float off = float.DegreesToRadians(Chance.Range(-randomAngle / 2, randomAngle / 2));
        _correctedForce = Vector3.Transform(_correctedForce, Quaternion.CreateFromYawPitchRoll(off, off, off));
    }

    public override void ActivateComponent(bool fromNetwork)
    {
        base.ActivateComponent(fromNetwork);
        _isCollided = false;
        if (forceMode is ForceMode.Impulse or ForceMode.VelocityChange) ApplyForce();
    }

    protected override void OnStep()
    {
        if (forceMode != ForceMode.Impulse && !(stopOnCollision && _isCollided)) ApplyForce();
    }

    protected override void OnContactBegin(Contact contact) => _isCollided = true;

    public virtual void ApplyForce()
    {
        if (rb.OrNull() is not { } body) return;
        if (forceDirectionType == ForceDirectionType.TorqueContinuous)
        {
            if (body.Velocity.Length() > minMagnitude) body.Object.Rotation = Rotations.Facing(body.Velocity);
            return;
        }
        var push = _correctedForce * forceMultiplier * Zest(body);
        body.Push(forceDirectionType == ForceDirectionType.RelativeContinuous ? Vector3.Transform(push, body.Object.Rotation) : push, forceMode);
    }

    private float Zest(RigidBody body)
    {
        if (!useRigidBodyVelocityAsForce) return 1;
        valueMagnitude = valueMagnitude switch
        {
            null => Math.Min(body.Velocity.LengthSquared(), maxSpeedRigidBodyVelocity),
            > 1 => valueMagnitude - 1,
            _ => valueMagnitude,
        };
        return valueMagnitude.Value;
    }
}

/// <summary>Takes the item's weight away while it is off, and can hold it quite still and let everything pass through it.</summary>
public sealed class BodyGravityControlComponent : BaseToggleComponent
{
    public bool withoutVelocity;

    /// <summary>There only while there is no weight, or only felt then.</summary>
    public Collider[] floating = [], felt = [];

    private Routine? holding;

    protected override void OnTargetSetActivate(bool on)
    {
        if (rb.OrNull() is not { } body) return;
        body.UseGravity = on;
        foreach (var collider in floating) collider.Enabled = !on;
        foreach (var collider in felt) collider.IsTrigger = !on;
        holding?.Stop();
        if (!on && withoutVelocity) holding = baseItem.OrNull()?.Run(ZUPUtils.MethodLoop(() => (body.Velocity, body.AngularVelocity) = (default, default)));
    }
}

/// <summary>Slows the item down by a share, or gives it another speed.</summary>
public sealed class SpeedChangeComponent : ItemComponent
{
    /// <summary>Unset, it only loses some percent.</summary>
    public Vector3? newVelocity;
    public float reductionPercentage = 15;

    public override void ActivateComponent(bool fromNetwork)
    {
        base.ActivateComponent(fromNetwork);
        if (rb.OrNull() is not { } body) return;
        body.IsKinematic = false;
        body.Velocity = newVelocity ?? body.Velocity * (100 - reductionPercentage) / 100;
    }
}
