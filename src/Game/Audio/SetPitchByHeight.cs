namespace LastOrders;

/// <summary>The higher it is, the higher it sounds.</summary>
public sealed class SetPitchByHeight : Component
{
    public AudioSource? audioSource;
    public float minHeight = 0.25f, maxHeight = 2;
    public float minPitch = 0.25f, maxPitch = 2;

    protected override void OnFrame()
    {
        if (!audioSource.Exists()) return;
        float share = Math.Clamp((Object.Position.Y - minHeight) / (maxHeight - minHeight), 0, 1);
        audioSource.Pitch = float.Lerp(minPitch, maxPitch, share);
    }
}
