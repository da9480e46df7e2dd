namespace LastOrders;

/// <summary>
/// Pulls what a hand holds after the hand. The thing stays a body of its own: it lags, swings and is stopped by walls, by as
/// much as its strength allows.
/// </summary>
public sealed class GrabJoint
{
    /// <summary>N for each kilogram and unit of strength.</summary>
    public const float MaxForce = 350;

    /// <summary>A stiff joint would press a thing through a wall, so whatever touches something is held by no more than this.</summary>
    private const float StrengthAgainstWalls = 3;

    /// <summary>The hand was put elsewhere: what it holds goes along instead of flying after it.</summary>
    private const float Jump = 3;

    /// <summary>Units a second: set upright with a jerk, a cart would leave the floor.</summary>
    private const float Hops = 1;

    private readonly SceneObject anchor;
    private readonly RigidBody body = new() { IsKinematic = true, UseGravity = false };
    private readonly DriveJoint joint = new();
    private float strength = 1;
    private (Vector3 Handle, Vector3 Ahead)? rolls; // as the thing sees it, and as the hand does

    /// <param name="anchor">What the joint moves with.</param>
    public GrabJoint(SceneObject anchor)
    {
        this.anchor = anchor;
        var place = new SceneObject("Grab Joint", body, joint);
        place.SetPose(anchor.Position, anchor.Rotation);
        anchor.Scene!.Add(place);
    }

    public RigidBody? GetAttachedConnectedBody() => joint.Connected.OrNull();

    public void Destroy() => body.Object.Destroy();

    /// <summary>Connects a body as it lies in the hand now.</summary>
    /// <param name="byMiddle">It is pulled at its middle instead of at its grip: what is light and held by its end would tremble.</param>
    /// <param name="onWheels">It stays on them, however the hand is turned: that only leads it along the floor, and turns it where it points.</param>
    public void Connect(RigidBody held, float grabStrength, bool byMiddle = false, bool onWheels = false)
    {
        var thing = held.Object;
        var (position, rotation) = (thing.Position, thing.Rotation);
        rolls = onWheels ? (thing.ToLocal(anchor.Position), Vector3.Transform(thing.Forward, Quaternion.Conjugate(anchor.Rotation))) : null;
        body.Teleport(anchor.Position, Turn);
        if (rolls is { } cart) thing.SetPose(anchor.Position - Vector3.Transform(cart.Handle, Turn), Turn);
        strength = grabStrength;
        float mass = held.Mass;
        joint.AngularX = joint.AngularYZ = new Drive(mass * 300 * strength, mass * 10 * strength);
        SetLinearDrive(mass, strength);
        joint.Anchor = byMiddle ? body.Object.ToLocal(held.Middle) : default;
        joint.Connected = held;
        if (onWheels) thing.SetPose(position, rotation);
    }

    private Quaternion Turn => rolls is { } cart ? Yaw.Turn(Yaw.Of(Vector3.Transform(cart.Ahead, anchor.Rotation))) : anchor.Rotation;

    public void DetachConnectedBody() => joint.Connected = null;

    /// <summary>Before every physics step.</summary>
    public void Follow(bool heldTouchesSomething)
    {
        var (place, held) = (anchor.Position, GetAttachedConnectedBody());
        if (rolls is { } cart && held is not null)
        {
            place.Y = held.Object.ToWorld(cart.Handle).Y;
            held.Velocity = held.Velocity with { Y = Math.Min(held.Velocity.Y, Hops) };
        }
        var way = place - body.Object.Position;
        if (way.Length() > Jump) Leap(way);
        else body.MoveTo(place, Turn);
        if (held is not null)
            SetLinearDrive(held.Mass, heldTouchesSomething ? Math.Min(strength, StrengthAgainstWalls) : strength);
    }

    private void SetLinearDrive(float mass, float force)
    {
        joint.X = joint.Z = new Drive(mass * 15000 * strength, mass * 50 * strength, mass * MaxForce * force);
        joint.Y = rolls is null ? joint.X : default;
    }

    private void Leap(Vector3 way)
    {
        if (GetAttachedConnectedBody() is { } held) held.Teleport(held.Object.Position + way, held.Object.Rotation);
        body.Teleport(body.Object.Position + way, Turn);
    }
}
