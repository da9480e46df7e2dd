namespace LastOrders;

/// <summary>
/// The patrons who look on. They see lives fall, whoever did it: a good blow gets an "ooh", a knock-out a cheer, and their talk swells with
/// the fight. Whenever the crowd calls out, for a stunt, a struck woman or the end of the night, the talk gives way.
/// </summary>
public sealed class CrowdMood : Component
{
    private const float Calm = 7, Shock = 0.6f;         // seconds until half of the excitement is gone, and of the last blow
    private const float GoodBlow = 32, Terrible = 48;   // life lost within a moment
    private const float Rest = 8;                       // seconds between two reactions; a knock-out doesn't wait
    private const float Hushed = 0.3f;                  // of its loudness, under a call

    public required AudioSource murmur;

    /// <summary>For a good blow, for a terrible one, for a knock-out.</summary>
    public AudioClip[] oohs = [], bigOohs = [], cheers = [];

    private readonly Dictionary<Bipedal, float> lives = [];
    private readonly AudioSource voice = new() { Group = AudioGroup.Environmental, Volume = 0.5f };
    private float usual, lately, next, attention, callsUntil;

    /// <summary>0 is a quiet evening, 1 a riot.</summary>
    public float Excitement { get; private set; }

    /// <summary>How often they have called out about a blow.</summary>
    public int Reactions { get; private set; }

    protected override void OnStart()
    {
        Object.Add(voice);
        usual = murmur.Volume;
    }

    protected override void OnFrame()
    {
        if (GameManager.instance.OrNull() is not { } night) return;
        Excitement *= MathF.Pow(0.5f, Time.Delta / Calm);
        lately *= MathF.Pow(0.5f, Time.Delta / Shock);
        bool isBeaten = false;
        foreach (var enemy in night.currentSceneEnemies) isBeaten |= enemy.Exists() && Watch(enemy);
        if (night.playerBip.OrNull() is { } player && (Watch(player) || player.isFallDown)) lately = 0; // they cheer when he has landed

        if (isBeaten) React(cheers, delay: 0.35f, 0.3f);
        else if (lately > GoodBlow && Time.Now > next) React(lately > Terrible || Excitement > 0.7f ? bigOohs : oohs, delay: 0.15f, 0.1f);

        bool calls = Time.Now < callsUntil || SoundManager.instance.OrNull() is { IsCrowdCalling: true } || night.bgAudioSource is { IsPlaying: true };
        attention += ((calls ? 1 : 0) - attention) * Math.Min(1, Time.Delta * (calls ? 8 : 1));
        murmur.Volume = usual * (0.8f + 1.4f * Excitement) * float.Lerp(1, Hushed, attention);
        murmur.Pitch = 1 + 0.05f * Excitement; // an excited room talks higher
    }

    /// <summary>True when he has just been knocked out.</summary>
    private bool Watch(Bipedal who)
    {
        float before = lives.GetValueOrDefault(who, who.life), lost = Math.Max(0, before - who.life);
        lives[who] = who.life;
        lately += lost;
        Excitement = Math.Min(1, Excitement + lost / 450);
        return who.life <= 0 && before > 0;
    }

    /// <param name="delay">People need a moment to see it.</param>
    private void React(AudioClip[] calls, float delay, float excitement)
    {
        (lately, next) = (0, Time.Now + Rest);
        if (calls.Length == 0) return;
        var call = Takes.Another(calls);
        callsUntil = Time.Now + delay + call.Seconds;
        After(delay, () => voice.PlayOneShot(call));
        Excitement = Math.Min(1, Excitement + excitement);
        Reactions++;
    }
}
