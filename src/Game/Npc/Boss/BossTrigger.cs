namespace LastOrders;

/// <summary>Before his door, as soon as he is announced: he hears who comes, and can't wait.</summary>
public sealed class BossTrigger : Component
{
    protected override void OnStart()
    {
        BossManager.instance?.onBossAnticipation.Add(Arm);
        Get<Collider>()!.Enabled = false;
    }

    protected override void OnDestroyed() => BossManager.instance.OrNull()?.onBossAnticipation.Remove(Arm);

    private void Arm() => Get<Collider>()!.Enabled = true;

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.Layer != Layers.PlayerRole || GameManager.instance.OrNull()?.GameState != GameState.BossAnticipation) return;
        BossManager.instance.OrNull()?.StartBossFightIntro();
        Get<Collider>()!.Enabled = false;
    }
}
