namespace LastOrders;

public enum LampsPattern { flip_flop, alternade, wave, wave_pingpong, progress }

/// <summary>Lamps in a row that blink, run, or show how far something has got. One pattern is one cycle, and begins again.</summary>
public sealed class GameLightGroup : ItemComponent
{
    public List<GameLightComponent> lamps = [];
    public LampsPattern defaultPattern;

    /// <summary>For <see cref="LampsPattern.progress"/>: the share of them that burns.</summary>
    public float progress { get; set; }

    /// <summary>Seconds.</summary>
    public float timeBetweenStates = 1;

    private Routine? currentPattern;
    private Predicate<int>? isReached;

    public bool isPlaying { get; private set; }

    protected override void OnFrame()
    {
        if (defaultPattern == LampsPattern.progress) Light(isReached ??= i => progress >= 1f / lamps.Count * i);
        else if (!isPlaying)
        {
            SetPattern(defaultPattern);
            currentPattern = Run(Cycle());
        }
    }

    /// <summary>From its beginning, in the next frame.</summary>
    public void SetPattern(LampsPattern pattern)
    {
        ResetLamps();
        currentPattern?.Stop();
        defaultPattern = pattern;
    }

    public void ResetLamps()
    {
        Light(static _ => false);
        isPlaying = false;
    }

    private IEnumerator<Wait> Cycle()
    {
        isPlaying = true;
        foreach (var isOn in Steps())
        {
            Light(isOn);
            yield return Wait.Seconds(timeBetweenStates);
        }
        isPlaying = false;
    }

    private IEnumerable<Predicate<int>> Steps() => defaultPattern switch
    {
        LampsPattern.alternade => [static i => i % 2 == 0, static i => i % 2 == 1],
        LampsPattern.wave => Only(Enumerable.Range(0, lamps.Count)),
        LampsPattern.wave_pingpong => Only(Enumerable.Range(0, lamps.Count).Concat(Enumerable.Range(1, Math.Max(0, lamps.Count - 2)).Reverse())),
        _ => [static _ => true, static _ => false],
    };

    private static IEnumerable<Predicate<int>> Only(IEnumerable<int> order) => order.Select(static k => (Predicate<int>)(i => i == k));

    private void Light(Predicate<int> isOn)
    {
        for (int i = 0; i < lamps.Count; i++)
            if (isOn(i)) lamps[i].TurnON();
            else lamps[i].TurnOFF();
    }
}
