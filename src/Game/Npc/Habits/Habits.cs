namespace LastOrders;

/// <summary>
/// How a patron passes his evening while nobody fights him. Of his habits, the most important first, the first that wants has him, until it is
/// over or an earlier one wants him. What eyes and hands do beside it is the affair of <see cref="Company"/> and <see cref="AtEase"/>.
/// </summary>
public sealed class Habits(EnemyBip whose)
{
    private readonly List<Habit> all = [new JoinsIn(whose), new MakesRoom(whose), new Onlooker(whose), new Stroll(whose)];

    /// <summary>What he is about; null while he only enjoys his drink.</summary>
    public Habit? Now { get; private set; }

    /// <summary>One that only he has.</summary>
    public void Add(Habit own) => all.Add(own);

    /// <summary>He has just come in.</summary>
    public void ComeIn()
    {
        foreach (var habit in all) habit.ComeIn();
    }

    /// <summary>In each frame in which he is free, parked or not. For a guest's copy its host decides.</summary>
    public void Update()
    {
        if (whose.isNetworked || GameManager.instance.OrNull() is not { } night) return;
        foreach (var habit in all)
        {
            if (habit != Now)
            {
                if (!habit.IsDue() || !habit.Wants(night)) continue;
                LeaveOff();
                Now = habit;
                habit.Begin(night);
            }
            if (!habit.Update(night)) LeaveOff();
            return;
        }
    }

    /// <summary>Something has come between.</summary>
    public void LeaveOff()
    {
        var over = Now;
        Now = null;
        over?.End();
    }
}
