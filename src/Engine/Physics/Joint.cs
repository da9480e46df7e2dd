using Jitter2.Dynamics.Constraints;
using Solid = Jitter2.Dynamics.RigidBody;

namespace LastOrders.Engine;

/// <summary>Ties the body of this object to another body, or to the world.</summary>
public abstract class Joint : Component
{
    /// <summary>Null ties to the world. Both ends keep the pose to each other that their objects have at this moment.</summary>
    public RigidBody? Connected { get; set => Renew(ref field, value); }

    /// <summary>In this object's space.</summary>
    public Vector3 Anchor { get; set => Renew(ref field, value); }

    /// <summary>In the connected body's space. Unset, it is taken from the pose at the moment of connecting.</summary>
    public Vector3? ConnectedAnchor { get; set => Renew(ref field, value); }

    /// <summary>N.</summary>
    public float BreakForce { get; set; } = float.PositiveInfinity;

    /// <summary>N·m.</summary>
    public float BreakTorque { get; set; } = float.PositiveInfinity;

    public bool CollideConnected { get; set => Alter(ref field, value); }

    /// <summary>Pulled apart. The joint has switched itself off; enabled again, it ties the two anew.</summary>
    public event Action? Broken;

    /// <summary>N, on average over the last step. Measured only where too much of it breaks the joint.</summary>
    public float Force => pull / World.StepSeconds;

    /// <inheritdoc cref="Force"/>
    /// <remarks>N·m.</remarks>
    public float Torque => twist / World.StepSeconds;

    private bool CanBreak => BreakForce < float.PositiveInfinity || BreakTorque < float.PositiveInfinity;

    // How a joint is built in the solver, rebuilt when a body comes back, and broken.

    private readonly List<Constraint> parts = [];
    private RigidBody? own, other;
    private (Vector3 Anchor, Quaternion Turn)? rest;    // in the connected body's space
    private float pull, twist;      // N·s and N·m·s that went through it in this step
    private bool isWaiting;

    protected override void OnEnabled()
    {
        World.Current.Physics.Add(this);
        Change();
    }

    protected override void OnDisabled()
    {
        Disconnect();
        World.Current.Physics.Remove(this);
    }

    /// <summary>Makes the solver's constraints. Both bodies are posed as they were when connected, so angles count from here.</summary>
    private protected abstract void Connect(Solid connected, Solid own, Vector3 anchor);

    private protected T Make<T>(Solid one, Solid two) where T : Constraint, new()
    {
        var part = World.Current.Physics.Simulation.CreateConstraint<T>(one, two);
        parts.Add(part);
        return part;
    }

    /// <summary>The other end, or the place of this end, is a new one.</summary>
    private protected void Renew<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        rest = null;
        Alter(ref field, value);
        if (IsRunning && Connected.Exists()) rest = RestNow();
    }

    private protected void Alter<T>(ref T field, T value)
    {
        field = value;
        Change();
    }

    /// <summary>A body has come into the solver, or its centre has moved.</summary>
    internal void Met(RigidBody body)
    {
        if (Connected == body || own == body || own is null) Change();
    }

    internal void Settle(PhysicsWorld physics)
    {
        isWaiting = false;
        Disconnect();
        if (!IsRunning || Object.GetAbove<RigidBody>() is not { Solid: { } mine } body) return;
        if (Connected is not null && !Connected.Exists()) return;
        if (Connected is { Solid: null }) return;
        (own, other) = (body, Connected);

        rest ??= RestNow();

        // The pose is lent to the solver's data for a moment; its setters would wake and clear everything around.
        var (position, orientation) = (mine.Data.Position, mine.Data.Orientation);
        var middle = Vector3.Transform(mine.Position.ToGame() - Object.ToWorld(Anchor), Quaternion.Conjugate(orientation.ToGame()));
        var meeting = Connected?.Object.ToWorld(rest.Value.Anchor) ?? rest.Value.Anchor;
        var turn = Quaternion.Normalize((Connected?.Object.Rotation ?? Quaternion.Identity) * rest.Value.Turn);
        mine.Data.Orientation = turn.ToSolver();
        mine.Data.Position = (meeting + Vector3.Transform(middle, turn)).ToSolver();
        Connect(Connected?.Solid ?? physics.Simulation.NullBody, mine, meeting);
        (mine.Data.Position, mine.Data.Orientation) = (position, orientation);
        mine.SetActivationState(true);
        if (!CollideConnected && other is not null) own.Tie(other);
    }

    /// <summary>Taken from the objects, which the game may have posed for this moment only.</summary>
    private (Vector3 Anchor, Quaternion Turn) RestNow()
    {
        var (anchor, turn) = (Object.ToWorld(Anchor), (Object.GetAbove<RigidBody>()?.Object ?? Object).Rotation);
        return Connected?.Object is { } end
            ? (ConnectedAnchor ?? end.ToLocal(anchor), Quaternion.Conjugate(end.Rotation) * turn)
            : (ConnectedAnchor ?? anchor, turn);
    }

    /// <returns>It wants to know of each part of the coming step.</returns>
    internal bool BeforeSolver()
    {
        pull = twist = 0;
        return CanBreak || HasLimit;
    }

    /// <summary>Something of it may not become too fast.</summary>
    private protected virtual bool HasLimit => false;

    /// <summary>A hard pull is over after the first part of a step, so every part counts.</summary>
    internal virtual void AfterSubstep()
    {
        if (!CanBreak) return;
        foreach (var part in parts)
        {
            pull += PullOf(part);
            twist += TwistOf(part);
        }
    }

    internal void BreakIfOverloaded()
    {
        if (parts.Count == 0 || (Force <= BreakForce && Torque <= BreakTorque)) return;
        Enabled = false;
        World.Current.Guard(this, static joint => ((Joint)joint).Broken?.Invoke());
    }

    private void Disconnect()
    {
        foreach (var part in parts)
            if (part.IsValid) World.Current.Physics.Simulation.Remove(part);
        parts.Clear();
        if (other is not null) own?.Untie(other);
        own?.Wake();
        other?.Wake();
        own = other = null;
    }

    private void Change()
    {
        if (isWaiting || !IsRunning) return;
        isWaiting = true;
        World.Current.Physics.Changed(this);
    }

    private static float PullOf(Constraint part) => part switch
    {
        BallSocket ball => ball.Impulse.Length(),
        LinearServo servo => servo.Impulse.Length(),
        LinearAxisServo servo => MathF.Abs(servo.Impulse),
        DistanceLimit limit => MathF.Abs(limit.Impulse),
        _ => 0,
    };

    private static float TwistOf(Constraint part) => part switch
    {
        FixedAngle angle => angle.Impulse.Length(),
        HingeAngle angle => angle.Impulse.Length(),
        AngularServo servo => servo.Impulse.Length(),
        EllipticalConeLimit cone => MathF.Abs(cone.Impulse),
        TwistAngle angle => MathF.Abs(angle.Impulse),
        _ => 0,
    };
}
