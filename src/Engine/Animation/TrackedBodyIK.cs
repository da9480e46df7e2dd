namespace LastOrders.Engine;

/// <summary>Poses a whole body from a head and two hands; the legs step by themselves.</summary>
public sealed class TrackedBodyIK : Component
{
    /// <summary>Where the eyes are, and the wrists: +z runs out of the fist, +y is the thumb's side.</summary>
    public SceneObject? Head, LeftHand, RightHand;

    /// <summary>0 leaves the pose as it is.</summary>
    public float PositionWeight { get; set; }

    /// <summary>Arms and legs really grow by these.</summary>
    public float LeftArmLength { get; set; } = 1;

    public float RightArmLength { get; set; } = 1;
    public float LegLength { get; set; } = 1;

    /// <summary>0 lets the legs step by themselves.</summary>
    public float LegWeight { get; set; }

    /// <summary>How far a foot may be from its place before it steps.</summary>
    public float FootDistance { get; set; } = 0.3f;

    /// <summary>After a teleport or a turn of the play area: the legs start from where they are now.</summary>
    public void Reset() { }

    /// <summary>Once more for hands that hold something, after the muscles have written the bones.</summary>
    public void SolveArms(bool left, bool right) { }
}
