namespace LastOrders.Engine;

/// <summary>Something said: the sound, the words for a subtitle, and the mouth that goes with it.</summary>
public sealed record SpokenLine(AudioClip Clip, string Text, Lazy<Mouth[]> Mouths)
{
    internal const int MouthsPerSecond = 100;

    public float Seconds => Clip.Seconds;

    /// <summary>Works out the mouth on another thread. Until it is there, the lips are shut.</summary>
    public void PrepareSoon()
    {
        if (!Mouths.IsValueCreated) Task.Run(() => Mouths.Value);
    }

    public Mouth MouthAt(float seconds)
    {
        if (!Mouths.IsValueCreated) return default;
        int at = (int)(seconds * MouthsPerSecond);
        return at >= 0 && at < Mouths.Value.Length ? Mouths.Value[at] : default;
    }
}

/// <summary>Each 0 to 1: how far the jaw is open, the lips rounded or drawn wide.</summary>
public readonly record struct Mouth(float Open, float Round, float Wide);

/// <summary>Lets somebody speak: plays a line at the mouth and tells which shape the lips have. A new line ends the last.</summary>
public sealed class LipSync : Component
{
    private AudioSource? source;
    private Routine? coming;

    public SpokenLine? Line { get; private set; }
    public Mouth Mouth { get; private set; }
    public bool IsSpeaking => Line is not null;

    public void Say(SpokenLine line, float delay = 0)
    {
        StopSpeaking();
        Line = line;
        line.PrepareSoon();
        if (delay > 0) coming = After(delay, Speak);
        else Speak();
    }

    public void StopSpeaking()
    {
        coming?.Stop();
        source?.Stop();
        Line = null;
        Mouth = default;
    }

    protected override void OnFrame()
    {
        if (Line is null || source is null || coming is { IsDone: false }) return;
        if (source.IsPlaying) Mouth = Line.MouthAt(source.Position);
        else StopSpeaking();
    }

    protected override void OnDisabled() => StopSpeaking();

    private void Speak()
    {
        source ??= Get<AudioSource>() ?? Object.Add(new AudioSource
        {
            Group = AudioGroup.Voice, SpatialBlend = 1, MinDistance = 4, MaxDistance = 80, Volume = 0.95f,
        });
        source.Clip = Line!.Clip;
        source.Play();
    }
}
