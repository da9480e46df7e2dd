namespace LastOrders.Engine;

/// <summary>Changes the pose that an animator has found, before muscles or the picture take it: reaching, looking, standing on steps.</summary>
public abstract class PoseBender : Component
{
    /// <summary>The pose's world side is up to date, and must be so again afterwards.</summary>
    internal abstract void Bend(BodyPose pose);
}
