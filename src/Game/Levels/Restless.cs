namespace LastOrders;

/// <summary>Lets something happen for a moment, now and then: mostly when nobody is sure whether he saw it.</summary>
public sealed class Restless : Component
{
    public required Component habit;

    /// <summary>Seconds of calm between two fits, and how long one lasts.</summary>
    public (float Least, float Most) calm = (9, 32);
    public float fit = 0.35f;

    protected override void OnStart()
    {
        habit.Enabled = false;
        Run(Twitch());
    }

    private IEnumerator<Wait> Twitch()
    {
        while (true)
        {
            yield return Wait.Seconds(Chance.Range(calm.Least, calm.Most));
            habit.Enabled = true;
            yield return Wait.Seconds(fit);
            habit.Enabled = false;
        }
    }
}
