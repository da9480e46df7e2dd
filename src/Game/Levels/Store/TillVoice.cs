namespace LastOrders;

/// <summary>A scanner by the door. Whoever crawls past it without paying is announced.</summary>
[Heeds(Layers.EnemyRole)]
public sealed class TillVoice : Component
{
    public required AudioClip beep, complaint;

    private readonly HashSet<EnemyBip> announced = [];

    public int Announced => announced.Count;

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.Root.GetBelow<EnemyBip>() is not { isDead: true } enemy || !announced.Add(enemy)) return;
        var speaker = Get<AudioSource>()!;
        speaker.PlayOneShot(beep);
        After(0.35f, () => speaker.PlayOneShot(complaint));
    }
}
