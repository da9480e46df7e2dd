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

    /// <summary>Friends who stand on it see the same lamps burn.</summary>
    public bool keepsCommonTime;

    private int state;
    private float next;

    public bool isPlaying { get; private set; }

    protected override void OnFrame()
    {
        if (defaultPattern == LampsPattern.progress) Light();
        else if (keepsCommonTime && GameGlobeData.isNetwork)
        {
            int now = (int)(IClockwork.Now / timeBetweenStates) % States;
            if (!isPlaying || now != state) Show(now);
        }
        else if (!isPlaying || Time.Now >= next) Show(isPlaying ? state + 1 : 0);
    }

    /// <summary>From its beginning, in the next frame.</summary>
    public void SetPattern(LampsPattern pattern)
    {
        ResetLamps();
        defaultPattern = pattern;
    }

    public void ResetLamps()
    {
        foreach (var lamp in lamps) lamp.TurnOFF();
        isPlaying = false;
    }

    private void Show(int wanted)
    {
        state = wanted < States ? wanted : 0;
        (isPlaying, next) = (true, Time.Now + timeBetweenStates);
        Light();
    }

    /// <summary>Of one cycle.</summary>
    private int States => defaultPattern switch
    {
        LampsPattern.wave => Math.Max(1, lamps.Count),
        LampsPattern.wave_pingpong => Math.Max(1, 2 * lamps.Count - 2),
        _ => 2,
    };

    private bool IsLit(int lamp) => defaultPattern switch
    {
        LampsPattern.progress => progress >= 1f / lamps.Count * lamp,
        LampsPattern.alternade => lamp % 2 == state,
        LampsPattern.wave => lamp == state,
        LampsPattern.wave_pingpong => lamp == (state < lamps.Count ? state : 2 * lamps.Count - 2 - state),
        _ => state == 0,
    };

    private void Light()
    {
        for (int i = 0; i < lamps.Count; i++)
            if (IsLit(i)) lamps[i].TurnON();
            else lamps[i].TurnOFF();
    }
}
