namespace LastOrders;

/// <summary>Drives the item: one kick when it is switched on, or a thrust for as long as it is.</summary>
public class ApplyForceToSelfComponent : ItemComponent
{
    public enum ForceDirectionType { Absolute, RelativeOnStart, RelativeContinuous, TorqueContinuous }

    /// <summary>In the world, as the component was turned at first, or as the body is turned now. The last one only turns it the way it flies.</summary>
    public ForceDirectionType forceDirectionType = ForceDirectionType.RelativeOnStart;
    public Vector3 force;
    public float forceMultiplier = 1;
    public ForceMode forceMode;

    /// <summary>Degrees, from one side to the other, by which each one goes astray.</summary>
    public float randomAngle;

    /// <summary>m/s from which on it turns.</summary>
    public float minMagnitude = 3;

    /// <summary>The first thing that it meets ends the thrust.</summary>
    public bool stopOnCollision;

    private Vector3 _correctedForce;
    private bool _isCollided;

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
        var push = _correctedForce * forceMultiplier;
        body.Push(forceDirectionType == ForceDirectionType.RelativeContinuous ? Vector3.Transform(push, body.Object.Rotation) : push, forceMode);
    }
}
