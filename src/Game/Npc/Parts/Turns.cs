namespace LastOrders;

/// <summary>
/// When somebody may strike at a player. One blow can end his night, so they come one after the other, however many stand about him:
/// a fuller room is livelier, not quicker. How quick it is, its place says.
/// </summary>
public sealed class Turns
{
    private const float FirstRound = 12, Dazed = 3; // seconds

    private float next, mercyUntil;
    private bool hasBegun;

    /// <summary>Whoever asks may begin to strike.</summary>
    public bool IsOpen => Time.Now >= next && !IsSpared;

    /// <summary>Not even who is struck strikes back.</summary>
    public bool IsSpared => Time.Now < mercyUntil;

    /// <summary>Somebody quarrels with him, the first one tonight. A beginner may find his fists first.</summary>
    public void Begin()
    {
        if (!hasBegun && PlayerProgressionManager.IsForBeginners) Spare(FirstRound);
        hasBegun = true;
    }

    /// <summary>Somebody strikes.</summary>
    public void Take() => next = Time.Now + VenueRules.Here.breath * Chance.Range(0.6f, 1.4f);

    /// <summary>A blow has landed that didn't floor him: he may shake his head.</summary>
    public void Daze() => Spare(Dazed);

    private void Spare(float seconds) => mercyUntil = MathF.Max(mercyUntil, Time.Now + seconds);
}
