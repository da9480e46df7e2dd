namespace LastOrders.Engine;

/// <summary>
/// The tracked head and hands through which the game is played, in metres of real space under the play area's origin.
/// Whatever plays (keyboard and mouse, a pad, a test) writes it; the game only reads it.
/// </summary>
public sealed class TrackedDevice
{
    /// <summary>The device of the current world.</summary>
    public static TrackedDevice Current => World.Current.Device;

    public Pose Head { get; set; } = new(new Vector3(0, 1.7f, 0), Quaternion.Identity);
    public TrackedHand Left { get; } = new() { Pose = new Pose(new Vector3(-0.2f, 1.3f, 0.4f), Quaternion.Identity) };
    public TrackedHand Right { get; } = new() { Pose = new Pose(new Vector3(0.2f, 1.3f, 0.4f), Quaternion.Identity) };

    /// <summary>What the player presses for the index trigger and the menu button at the moment, as boards name it.</summary>
    public Func<string> TriggerName { get; set; } = static () => "Trigger";

    public Func<string> MenuName { get; set; } = static () => "Menu";

    /// <summary>Asked to make the player's present place and heading the origin's.</summary>
    public event Action? Recentred;

    public void Recentre() => Recentred?.Invoke();
}

/// <summary>One hand and its controller. The hand points along +z, its thumb's side is up.</summary>
public sealed class TrackedHand
{
    public Pose Pose { get; set; }

    /// <summary>0 to 1.</summary>
    public float IndexTrigger { get; set; }

    /// <summary>The trigger under the other fingers, 0 to 1.</summary>
    public float Grip { get; set; }

    /// <summary>Right and forward are positive.</summary>
    public Vector2 Stick { get; set; }

    public bool Menu { get; set; }

    /// <summary>Hz. Kept for motors that have a choice; those of a gamepad have none.</summary>
    public float VibrationFrequency { get; set; } = 75;

    /// <summary>How hard the controller shakes now, 0 to 1; the game sets it and whoever owns a motor follows.</summary>
    public float Vibration
    {
        get;
        set => strongest = Math.Max(strongest, field = value);
    }

    private float strongest;

    /// <summary>The strongest since the last call: a blow may be over before anybody asks.</summary>
    public float TakeShaking()
    {
        float shaking = strongest;
        strongest = Vibration;
        return shaking;
    }
}

public readonly record struct Pose(Vector3 Position, Quaternion Rotation);
