using Jitter2.Dynamics;
using Solid = Jitter2.Dynamics.RigidBody;

namespace LastOrders.Engine;

/// <summary>The body's counterpart in the solver: built from the colliders, moved before a step, read back after it.</summary>
public sealed partial class RigidBody
{
    private readonly List<Collider> colliders = [];

    internal IReadOnlyList<Collider> Colliders => colliders;
    private readonly List<RigidBody> ties = [];
    private Solid? solid;
    private Vector3 startVelocity, startSpin;   // until the solver has it
    private Vector3 center;     // of mass, in the object's space and size: the solver's position of a body
    private (Vector3 Position, Quaternion Rotation)? goal;
    private bool isWaiting, isStale, isMoved;

    /// <summary>Null while the body is switched off.</summary>
    internal Solid? Solid => solid;

    /// <summary>The figure that this is a segment of, with its number there.</summary>
    internal Marionette? Figure { get; set; }

    /// <inheritdoc cref="Figure"/>
    internal int Segment { get; set; }

    /// <summary>See <see cref="Roll"/>.</summary>
    internal int PlaceOnRoll { get; set; }

    /// <summary>The same after everything that the game changed has reached it.</summary>
    internal Solid? Settled
    {
        get
        {
            if (solid is not null) World.Current.Physics.Settle();
            return solid;
        }
    }

    protected override void OnEnabled()
    {
        var physics = World.Current.Physics;
        solid = physics.Simulation.CreateRigidBody();
        solid.Tag = this;
        Apply();
        Object.MovedByGame += Follow;
        Reshape();
        Follow();
        foreach (var collider in Object.GetAllBelow<Collider>()) collider.Change();
        physics.Add(this);
        (Velocity, AngularVelocity) = (startVelocity, startSpin);
        startVelocity = startSpin = Vector3.Zero;
    }

    protected override void OnDisabled()
    {
        var physics = World.Current.Physics;
        Object.MovedByGame -= Follow;
        physics.Remove(this);
        if (solid is null) return;
        solid.WakeNeighbours();
        physics.Simulation.Remove(solid);
        solid = null;
        foreach (var collider in colliders) collider.Orphan();
        colliders.Clear();
    }

    /// <summary>Bodies in one joint don't touch each other.</summary>
    internal bool IsTiedTo(RigidBody other) => ties.Contains(other) || other.ties.Contains(this);

    internal void Tie(RigidBody other) => ties.Add(other);
    internal void Untie(RigidBody other) => ties.Remove(other);

    internal void Carry(Collider collider)
    {
        if (!colliders.Contains(collider)) colliders.Add(collider);
        Reshape();
    }

    internal void Drop(Collider collider)
    {
        colliders.Remove(collider);
        foreach (var shape in collider.Shapes)
            if (shape.RigidBody == solid) solid!.RemoveShape(shape, MassInertiaUpdateMode.Preserve);
        Reshape();
    }

    internal void Settle()
    {
        isWaiting = false;
        if (solid is null) return;
        if (isStale) Build(solid);
        if (!isMoved) return;
        isMoved = false;
        World.Current.Physics.Stirrings.Place(solid);
        Place(solid);
    }

    private void Place(Solid solid)
    {
        if (!IsPlace(Object.Position, Object.Rotation)) return;
        // Each of the solver's setters looks for new neighbours, so nothing is turned that stands as before.
        var turn = Object.Rotation.ToSolver();
        if (IsKinematic) solid.Data.Orientation = turn;
        else if (solid.Orientation != turn) solid.Orientation = turn;
        solid.Position = (Object.Position + Vector3.Transform(center, Object.Rotation)).ToSolver();
    }

    private static int nowhere, torn;

    /// <summary>Whoever has divided by nothing moves nothing: one body without a place would end the whole night.</summary>
    private bool IsPlace(Vector3 position, Quaternion rotation)
    {
        if (IsWithin(position) && float.IsFinite(rotation.LengthSquared())) return true;
        if (BitOperations.IsPow2(++nowhere)) Log.Warn("Physics", $"{this} should go to {position}, turned by {rotation}, and stays.");
        return false;
    }

    internal void BeforeSolver()
    {
        if (IsKinematic)
        {
            if (goal is { } to) Aim(to.Position, to.Rotation);
            else if (SurfaceVelocity != default) Velocity = SurfaceVelocity;
            else if (solid!.IsActive) (Velocity, AngularVelocity) = (Vector3.Zero, Vector3.Zero);
        }
        VelocityBeforeStep = Velocity;
    }

    internal void AfterSolver()
    {
        if (goal is { } reached) Object.SetPose(reached.Position, reached.Rotation);
        else if (IsKinematic && SurfaceVelocity != default) Place(solid!);
        goal = null;
        if (SurfaceVelocity != default || !solid!.IsActive && VelocityBeforeStep != default) World.Current.Physics.Call(this);
        if (IsKinematic || !solid!.IsActive) return;
        LimitSpeed();
        if (RollingResistance > 0 && IsTouching) Brake();
        var turn = solid.Orientation.ToGame();
        Object.SetPose(solid.Position.ToGame() - Vector3.Transform(center, turn), turn);
    }

    /// <summary>A step has torn at it so hard that no number is left, or has thrown it out of this world.</summary>
    internal static bool IsLost(in RigidBodyData body) => !IsWithin(body.Position.ToGame())
        || !float.IsFinite(body.Orientation.LengthSquared() + body.Velocity.LengthSquared() + body.AngularVelocity.LengthSquared());

    private static bool IsWithin(Vector3 position) => position.LengthSquared() <= Physics.Farthest * Physics.Farthest; // no number isn't

    /// <summary>Lost, it stays where it was before this step.</summary>
    internal bool ComeBack()
    {
        if (solid is null || !IsLost(solid.Data)) return false;
        if (BitOperations.IsPow2(++torn)) Log.Warn("Physics", $"{this} was torn to pieces or has left the world, and comes back to {Object.Position:0.0}.");
        ref var data = ref solid.Data;
        data.Orientation = Object.Rotation.ToSolver();
        data.Position = (Object.Position + Vector3.Transform(center, Object.Rotation)).ToSolver();
        data.Velocity = data.AngularVelocity = data.DeltaVelocity = data.DeltaAngularVelocity = default;
        return true;
    }

    private void Brake()
    {
        float spin = AngularVelocity.Length(), lost = RollingResistance * World.StepSeconds;
        AngularVelocity = spin > lost ? AngularVelocity * (1 - lost / spin) : Vector3.Zero;
    }

    private void Aim(Vector3 position, Quaternion rotation)
    {
        var way = position + Vector3.Transform(center, rotation) - solid!.Position.ToGame();
        Velocity = way / World.StepSeconds;
        AngularVelocity = Rotations.Between(solid.Orientation.ToGame(), rotation) / World.StepSeconds;
    }

    private void Reshape()
    {
        isStale = true;
        Wait();
    }

    private void Follow()
    {
        if (solid is null || World.Current.Physics.IsWriting) return;
        isMoved = true;
        Wait();
    }

    private void Wait()
    {
        if (isWaiting || solid is null) return;
        isWaiting = true;
        World.Current.Physics.Changed(this);
    }
}

internal static class SolidExtensions
{
    /// <summary>Forgets what it touches and wakes it, so that a new rule about who may touch whom takes effect at once.</summary>
    public static void Release(this Solid solid)
    {
        solid.WakeNeighbours();
        solid.ClearContactCache();
        solid.SetActivationState(true);
    }

    /// <summary>What leans on this body must notice when it goes.</summary>
    public static void WakeNeighbours(this Solid solid)
    {
        foreach (var touch in solid.Contacts)
            (touch.Body1 == solid ? touch.Body2 : touch.Body1).SetActivationState(true);
    }
}
