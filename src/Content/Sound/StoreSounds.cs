namespace LastOrders.Content;

/// <summary>What a store says when nobody asked.</summary>
internal static class StoreSounds
{
    public static readonly AudioClip Beep =
        new("TillBeep", 0.25f, static () => new Sketch(0.25, 1).Sine(0, 1480, 1480, 1, 0.002, 0.14, 1).Faded().Loud(-20).Samples);

    public static readonly AudioClip Hum = new("FridgeHum", 2, static () =>
        new Sketch(2, 1).Sine(0, 100, 100, 2, 0.01, 60, 1).Sine(0, 200, 200, 2, 0.01, 60, 0.4).Loud(-34).Samples);

    public static readonly AudioClip Alarm = new("FireAlarm", 6, static () =>
    {
        var bell = new Sketch(6, 1);
        for (double at = 0; at < 5.6; at += 0.07) bell.Sine(at, 1870, 1870, 0.3, 0.001, 0.09, 1).Sine(at, 2790, 2790, 0.3, 0.001, 0.06, 0.6);
        return bell.Faded().Loud(-18).Samples;
    });

    public static readonly AudioClip Complaint = Lines.Recorded("Till", "Unexpected item in the bagging area.");

    public static readonly AudioClip PhoneBeep =
        new("PhoneBeep", 0.5f, static () => new Sketch(0.5, 1).Sine(0, 990, 990, 1, 0.004, 0.7, 1).Sine(0, 1980, 1980, 1, 0.004, 0.4, 0.2).Faded()
            .Loud(-20).Samples);

    public static readonly AudioClip Welcome = Lines.Recorded("Till", "Thank you for calling. Everybody can hear you. Speak now.");
}
