namespace LastOrders;

/// <summary>
/// A board on two pins in a leaf of the gate. It turns over when that slams: seen by whoever comes
/// in, and later by whoever wants out, the words stand in the same order.
/// </summary>
public sealed class TurningBoard : Component
{
    public required EntranceDoor leaf;

    private const float Quick = 9; // how fast it comes to rest

    private float turn = MathF.PI;

    protected override void OnFrame()
    {
        turn += ((leaf.IsShut ? 0 : MathF.PI) - turn) * (1 - MathF.Exp(-Quick * Time.Delta));
        Object.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, turn);
    }
}
