namespace LastOrders.Engine;

/// <summary>The sounds of a world: which sources play, and where the ears are.</summary>
internal sealed class SoundStage
{
    private readonly List<AudioSource> playing = [];

    public AudioMixer Mixer { get; } = new();
    public AudioListener? Listener { get; set; }

    public void Play(AudioSource source, Voice voice)
    {
        if (!playing.Contains(source)) playing.Add(source);
        if (Mixer.IsHeard) Mixer.Play(voice);
    }

    public void Advance()
    {
        if (Listener.Exists())
            Mixer.Hear(Listener.Object.Position, Listener.Object.Right, Listener.Object.Forward);
        for (int i = playing.Count - 1; i >= 0; i--)
            if (!playing[i].Exists() || !playing[i].Advance(Time.RealDelta)) playing.RemoveAt(i);
    }
}
