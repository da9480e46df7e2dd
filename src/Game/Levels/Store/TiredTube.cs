namespace LastOrders;

/// <summary>A fluorescent tube that somebody should have changed: it burns for a while, stutters, and thinks about it.</summary>
public sealed class TiredTube : Component
{
    public required LampGroup lamps;

    protected override void OnStart() => Run(Flicker());

    private IEnumerator<Wait> Flicker()
    {
        while (true)
        {
            for (int i = Whim.Range(3, 9); i > 0; i--)
            {
                lamps.Level = Whim.Range(0.05f, 0.35f);
                yield return Wait.Seconds(Whim.Range(0.03f, 0.12f));
                lamps.Level = Whim.Range(0.7f, 1.1f);
                yield return Wait.Seconds(Whim.Range(0.03f, 0.2f));
            }
            lamps.Level = 1;
            yield return Wait.Seconds(Whim.Range(1.5f, 7f));
        }
    }
}
