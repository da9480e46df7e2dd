namespace LastOrders.Engine;

public enum MarionetteMode { Active, Kinematic, Disabled }

/// <summary>Pulls the physical segments of a figure to its animated pose, and the picture to the segments.</summary>
public sealed class Marionette : Component
{
    /// <summary>How firmly the bodies are held to the pose: 0 leaves them to physics.</summary>
    public float PinWeight { get; set; } = 1;

    /// <summary>How much of the bodies' pose is seen.</summary>
    public float MappingWeight { get; set; } = 1;

    /// <summary>How firmly the joints follow the pose.</summary>
    public float MuscleWeight { get; set; } = 1;

    /// <summary>The bodies have found their bones.</summary>
    public bool IsSetUp => true;

    public MarionetteMode Mode { get; set; }
    public float BlendTime { get; set; } = 0.2f;
    public bool AngularLimits { get; set; }
    public bool InternalCollisions { get; set; }

    /// <summary>The bones have been written.</summary>
    public event Action? Written;

    internal void TellWritten() => Written?.Invoke();
}
