namespace LastOrders;

/// <summary>Opens the door beside it as soon as whoever bars it has been beaten.</summary>
public sealed class DoorKeeper : Component
{
    public required string keeper;
    public AudioClip? creak;

    private EnemyBip? he;

    protected override void OnFrame()
    {
        he ??= GameManager.instance.OrNull()?.currentAliveEnemies.Find(patron => patron.Exists() && patron.realName == keeper);
        if (he is null || he.Exists() && !he.isDead) return;
        SoundManager.instance.OrNull()?.playSound(creak, Object.Position, 1);
        Get<DoorOpening>()!.Play();
        Enabled = false;
    }
}
