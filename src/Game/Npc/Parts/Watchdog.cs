namespace LastOrders;

/// <summary>Keeps somebody's body where his picture is. Its clocks run on the level manager, so that parking him doesn't end them.</summary>
/// <param name="isBusy">He is where he is on purpose: striking, or caught in a reaction.</param>
public sealed class Watchdog(Bipedal whose, Func<bool> isBusy)
{
    private const float ResetBlend = 1; // seconds

    private readonly List<Component> holders = [];
    private Routine? rounds;
    private bool sweeps;

    private static GameManager Manager => GameManager.instance!;

    /// <summary>One explosion hurts once, whatever number of limbs it meets. False for a moment after one.</summary>
    public bool MindsBlasts { get; private set; } = true;

    public void SetMindsBlasts(bool minds)
    {
        MindsBlasts = minds;
        if (!minds) Manager.After(0.2f, () => MindsBlasts = true);
    }

    /// <summary>Whoever holds him somewhere on purpose says so, as often as he takes hold.</summary>
    public void AddHolder(Component holder) => holders.Add(holder);
    public void RemoveHolder(Component holder) => holders.Remove(holder);

    public void Start()
    {
        Stop();
        rounds = Manager.Run(Watch());
        Manager.After(0.25f, () =>
        {
            if (whose.marionette.Exists()) whose.marionette.Enabled = true;
        });
    }

    public void Stop() => rounds?.Stop();

    /// <summary>A hose is fast: for some seconds his limbs sweep instead of jumping.</summary>
    public void SweepLimbs(float seconds)
    {
        if (!sweeps) Manager.Run(Sweep(seconds));
    }

    private IEnumerator<Wait> Watch()
    {
        yield return Wait.RealSeconds(Chance.Range(0, 3)); // not all in the same frame
        while (whose.marionette is not { IsSetUp: true }) yield return Wait.Frame;
        while (true)
        {
            yield return Wait.RealSeconds(0.5f);
            if (IsOff && whose.marionette is { Object.IsActive: true } body && holders.Count == 0 && !Sight.IsSeen(whose.GetRootPosition())
                && !Sight.IsSeen(whose.animator!.Object.Position))
            {
                body.Rebuild(); // nobody sees it
                continue;
            }
            if (!IsStuck) continue;
            yield return Wait.RealSeconds(1.5f);
            if (GameGlobeData.isGamePaused || whose.marionette is not { Object.IsActive: true } marionette || holders.Count > 0 || !IsStuck) continue;

            Log.Info("Patron", $"Reset on NPC {whose.Object.Parent?.Name}");
            marionette.BlendTime = ResetBlend;
            marionette.Mode = MarionetteMode.Disabled;
            yield return Wait.Until(static () => !GameGlobeData.isGamePaused);
            yield return Wait.Seconds(ResetBlend);
            marionette.Mode = MarionetteMode.Active;
        }
    }

    private const float Unseen = 1.5f; // units

    /// <summary>And not because he lies there, or has been struck.</summary>
    private bool IsOff => whose is { IsSteady: true, isDragging: false, isNetworked: false, marionette.Astray: > Unseen } && !isBusy();

    private bool IsStuck => whose.IsPuppetStuck() && !isBusy();

    private IEnumerator<Wait> Sweep(float seconds)
    {
        sweeps = true;
        SetContinuous(true);
        yield return Wait.Seconds(seconds);
        if (!whose.Exists()) yield break;
        SetContinuous(false);
        sweeps = false;
    }

    private void SetContinuous(bool on)
    {
        foreach (var muscle in whose.marionette!.Muscles) muscle.Body.IsContinuous = on;
    }
}
