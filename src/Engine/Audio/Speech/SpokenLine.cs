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
