using System.Runtime.CompilerServices;

namespace LastOrders;

/// <summary>The same sound recorded several times, so that no blow sounds like the last.</summary>
public static class Takes
{
    private static readonly ConditionalWeakTable<AudioClip, AudioClip> last = [];

    /// <summary>Any of them, but not the one that was heard before.</summary>
    public static AudioClip Another(IReadOnlyList<AudioClip> takes)
    {
        var take = Whim.Pick(takes);
        if (takes.Count > 1 && last.TryGetValue(takes[0], out var before) && take == before) take = takes[(IndexOf(takes, take) + Whim.Range(1, takes.Count)) % takes.Count];
        last.AddOrUpdate(takes[0], take);
        return take;
    }

    private static int IndexOf(IReadOnlyList<AudioClip> takes, AudioClip take)
    {
        int at = 0;
        while (takes[at] != take) at++;
        return at;
    }
}
