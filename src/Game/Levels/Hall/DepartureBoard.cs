namespace LastOrders;

/// <summary>
/// Says who leaves, and how far he has got. Whoever has been beaten is called, and has departed when he is gone. Everybody has his flight from
/// the beginning: whoever comes late reads what his friends do.
/// </summary>
public sealed class DepartureBoard : Component
{
    public required TextView times, passengers, remarks;
    public required AudioClip gong;

    /// <summary>Said after the gong, now and then.</summary>
    public required AudioClip call;

    public int rows = 6;

    private const float LooksEvery = 0.5f, CallsEvery = 14; // seconds
    private const int FirstFlight = 6 * 60 + 5, BetweenFlights = 7; // minutes

    private Passenger[] booked = [];
    private float nextCall;

    private sealed class Passenger(int id, int flight)
    {
        public readonly int id = id;
        public readonly string name = CharacterSpawnManager.instance!.characters[id].characterPrefab!.Name.ToUpperInvariant();
        public readonly string time = $"{(FirstFlight + flight * BetweenFlights) / 60:00}:{(FirstFlight + flight * BetweenFlights) % 60:00}";

        /// <summary>Empty for whoever hasn't come yet.</summary>
        public string remark = "";
    }

    protected override void OnStart()
    {
        booked = [.. GameManager.instance!.Waves.getEnemiesIDsList().Distinct().Select(static (id, flight) => new Passenger(id, flight))];
        Run(Look());
    }

    private IEnumerator<Wait> Look()
    {
        while (true)
        {
            if (GameManager.instance.OrNull() is { } night) Update(night);
            yield return Wait.Seconds(LooksEvery);
        }
    }

    /// <summary>They come in this order: whoever isn't here, though somebody after him has come, is gone.</summary>
    private void Update(GameManager night)
    {
        bool isNews = false, hasNextCome = false;
        for (int i = booked.Length - 1; i >= 0; i--)
        {
            var passenger = booked[i];
            string remark = night.GetEnemyBip(passenger.id, aliveEnemies: false) is { } who ? RemarkOn(who)
                : hasNextCome || passenger.remark != "" ? "DEPARTED" : "";
            hasNextCome |= remark != "";
            isNews |= remark != passenger.remark;
            if (remark == "LAST CALL" && passenger.remark != remark) Call();
            passenger.remark = remark;
        }
        if (isNews) Write();
    }

    /// <summary>Whoever has departed makes room for others.</summary>
    private void Write()
    {
        var shown = booked.Where(static p => p.remark != "").ToList();
        while (shown.Count > rows && shown.Find(static p => p.remark == "DEPARTED") is { } gone) shown.Remove(gone);
        times.Text = string.Join('\n', shown.Take(rows).Select(static p => p.time));
        passengers.Text = string.Join('\n', shown.Take(rows).Select(static p => p.name));
        remarks.Text = string.Join('\n', shown.Take(rows).Select(static p => YOX_LanguageSystem.Sign(p.remark)));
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
        { isDead: true } or { femaleRunningAway: true } => "LAST CALL",
        { State: EnemyState.Coming } => "ARRIVING",
        { State: EnemyState.Combat } => "DELAYED",
        _ => "ON TIME",
    };
}
