namespace LastOrders;

/// <summary>Lets a text change its colour once: a second there, a second back.</summary>
public sealed class ColorCurve : Component
{
    public Vector4 c1 = new(1, 0.78f, 0.12f, 1), c2 = Vector4.One;
    public Ease colorCurve = Eases.OutCirc;

    private Routine? pulse;

    /// <summary>Begins anew, also from the middle.</summary>
    public void TranslateColor()
    {
        pulse?.Stop();
        pulse = Run(LerpColor());
    }

    private IEnumerator<Wait> LerpColor()
    {
        foreach (var (from, to) in ((Vector4, Vector4)[])[(c1, c2), (c2, c1)])
            for (float timePosition = 0; timePosition < 1;)
            {
                timePosition += Time.Delta;
                Get<TextView>()!.colour = Vector4.Lerp(from, to, Math.Clamp(colorCurve(Math.Min(1, timePosition)), 0, 1));
                yield return Wait.Frame;
            }
    }
}
