namespace LastOrders.Engine;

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
            Group = AudioGroup.Voice, SpatialBlend = 1, MinDistance = 4, MaxDistance = 80, Volume = 0.7f,
        });
        source.Clip = Line!.Clip;
        source.Play();
    }
}
