namespace LastOrders;

/// <summary>A box that takes over the tune of the place: the same song at the same moment, from wherever the box is.</summary>
public sealed class CarriedTune : Component
{
    public float loudness = 0.5f;

    private AudioSource? voice;

    protected override void OnStart()
    {
        voice = Get<AudioSource>()!;
        (voice.Group, voice.Loop, voice.SpatialBlend, voice.MinDistance, voice.MaxDistance, voice.Volume) = (AudioGroup.Music, true, 1, 5, 60, loudness);
    }

    /// <summary>It waits for the first note, and keeps time.</summary>
    protected override void OnFrame()
    {
        if (voice is null || GameManager.instance.OrNull()?.RadioPlayer.OrNull() is not { Clip: { } song, IsPlaying: true } band) return;
        if (voice.Clip == song && voice.IsPlaying) return;
        voice.Clip = song;
        voice.Play();
        voice.Position = band.Position;
    }
}
