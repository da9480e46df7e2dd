namespace LastOrders.Engine;

/// <summary>A sound that can be played. The length is known even where nothing can be heard.</summary>
public sealed class AudioClip(string name, float seconds)
{
    public string Name { get; } = name;
    public float Seconds { get; } = seconds;
}
