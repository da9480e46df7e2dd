namespace LastOrders;

/// <summary>Arms of scenery that moves: things they knock about by themselves, and whoever stands in their way has to give way.</summary>
public sealed class ShovingLimbs : MovingGround
{
    private const float Room = 0.9f;    // units from the middle of a limb to the middle of somebody
    private const float Push = 3.5f;    // units a second
    private const float Middle = 0.5f;  // units along a limb

    public required RigidBody[] limbs;

    protected override bool Carries(Vector3 feet)
    {
        foreach (var limb in limbs) if (((limb.Object.ToWorld(new(0, Middle, 0)) - feet) with { Y = 0 }).LengthSquared() < Room * Room) return true;
        return false;
    }

    protected override Vector3 Next(Vector3 place) => place + MathLib.Direction((place - Object.Position) with { Y = 0 }) * (Push * World.StepSeconds);
}
