namespace LastOrders;

/// <summary>
/// Something to hit, fill or sink in a stall. What it is worth stands beside it as <see cref="MinigameScoreAddComponent"/>: one for each
/// way of hitting it. In company every peer may see the same hit, which counts once.
/// </summary>
public abstract class FairTarget : Component
{
    /// <summary>Seconds until it can be hit again.</summary>
    public float rests = 0.3f;

    public AudioClip[] sounds = [];

    private float restsUntil;

    /// <summary>Before it counts: the first one begins the game.</summary>
    public event Action? Touched;

    public MinigameScoreAddComponent[] Worth { get; private set; } = [];
    public bool IsUp => Time.Now >= restsUntil;

    /// <summary>Where it is, is the host's business.</summary>
    protected bool IsFollower => Get<ConduitEntity>() is { IsOwner: false };

    protected override void OnCreated()
    {
        Worth = [.. Object.GetAllBelow<MinigameScoreAddComponent>(inactive: true)];
        foreach (var worth in Worth) worth.activateEvents.Add(Fall);
    }

    /// <summary>By a ray, a jet or whatever else touches nothing.</summary>
    /// <param name="seconds">For which a jet has been on it; 0 for a shot.</param>
    public virtual void Shot(Vector3 point, float seconds) { }

    protected void Begin() => Touched?.Invoke();

    /// <param name="way">Which of the things that it may be worth.</param>
    protected void Count(Vector3 where, int way = 0)
    {
        if (!IsUp) return;
        Begin();
        if (sounds.Length > 0) SoundManager.instance.OrNull()?.playSound(Takes.Another(sounds), where, 0.9f);
        Worth[way].ActivateComponent();
    }

    /// <summary>Somebody has hit it, here or elsewhere.</summary>
    protected virtual void Fall() => restsUntil = Time.Now + rests;
}
