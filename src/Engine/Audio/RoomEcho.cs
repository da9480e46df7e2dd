namespace LastOrders.Engine;

/// <summary>How a place sounds: its walls answer everything but the music.</summary>
public sealed class RoomEcho : Component
{
    /// <summary>1 is a bar.</summary>
    public float size = 1;

    /// <summary>Until the echo has died away.</summary>
    public float seconds = 0.8f;

    /// <summary>How much of it is heard: 0 in the open.</summary>
    public float share = 0.12f;

    protected override void OnEnabled() => AudioMixer.Master.Enter(new Reverb(size, seconds), share);
}
