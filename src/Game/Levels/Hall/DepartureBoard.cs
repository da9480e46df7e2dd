namespace LastOrders;

/// <summary>Says who leaves, and how far he has got. Whoever has been beaten is called, and has departed when he is gone.</summary>
public sealed class DepartureBoard : Component
{
    public required TextView times, passengers, remarks;
    public required AudioClip gong;

    /// <summary>Said after the gong, now and then.</summary>
    public required AudioClip call;

    public int rows = 6;

    private const float LooksEvery = 0.5f, CallsEvery = 14; // seconds
    private const int FirstFlight = 6 * 60 + 5, BetweenFlights = 7; // minutes

    private readonly List<Passenger> listed = [];
    private int flights;
    private float nextCall;

    private sealed class Passenger(EnemyBip who, int number)
    {
        public readonly EnemyBip who = who;
        public readonly int number = number;
        public readonly string name = who.realName.ToUpperInvariant();
        public string remark = "";
    }

    protected override void OnStart() => Run(Look());

    private IEnumerator<Wait> Look()
    {
        while (true)
        {
            if (GameManager.instance.OrNull() is { } night) Update(night);
            yield return Wait.Seconds(LooksEvery);
        }
    }

    private void Update(GameManager night)
    {
        foreach (var patron in night.currentAliveEnemies)
            if (patron.Exists() && !IsListed(patron)) listed.Add(new Passenger(patron, flights++));
        bool isNews = false;
        foreach (var passenger in listed)
        {
            string remark = RemarkOn(passenger.who);
            isNews |= remark != passenger.remark;
            if (remark == "LAST CALL" && passenger.remark != remark) Call();
            passenger.remark = remark;
        }
        if (!isNews) return;
        while (listed.Count > rows && listed.Find(static p => p.remark == "DEPARTED") is { } gone) listed.Remove(gone);
        Write();
    }

    private bool IsListed(EnemyBip patron)
    {
        foreach (var passenger in listed) if (passenger.who == patron) return true;
        return false;
    }

    private void Write()
    {
        var shown = listed.Take(rows).ToList();
        times.Text = string.Join('\n',
            shown.Select(static p => $"{(FirstFlight + p.number * BetweenFlights) / 60:00}:{(FirstFlight + p.number * BetweenFlights) % 60:00}"));
        passengers.Text = string.Join('\n', shown.Select(static p => p.name));
        remarks.Text = string.Join('\n', shown.Select(static p => YOX_LanguageSystem.Sign(p.remark)));
    }

    private void Call()
    {
        if (Get<AudioSource>() is not { } speaker) return;
        speaker.PlayOneShot(gong);
        if (Time.Now < nextCall) return;
        nextCall = Time.Now + CallsEvery;
        After(1.4f, () => speaker.PlayOneShot(call));
    }

    private static string RemarkOn(EnemyBip who) => who switch
    {
        _ when !who.Exists() => "DEPARTED",
        { isDead: true } or { femaleRunningAway: true } => "LAST CALL",
        { State: EnemyState.Coming } => "ARRIVING",
        { State: EnemyState.Combat } => "DELAYED",
        _ => "ON TIME",
    };
}
