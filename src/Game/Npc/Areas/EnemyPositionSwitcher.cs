namespace LastOrders;

/// <summary>Where patrons have several places: whoever has been driven past this line doesn't go back behind it.</summary>
[Heeds(Layers.EnemyRole)]
public sealed class EnemyPositionSwitcher : Component
{
    public BoxCollider? boxCollider;
    public List<CharacterSpot> removeSpotOnTrigger = [];

    protected override void OnStart()
    {
        if (GameManager.instance.Exists()) GameManager.instance.hasSpecialEnemySpawn = true;
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (Conduit.IsGuest || !other.Object.IsEnemyTrunk) return;
        if (other.Object.Root.GetBelow<EnemyBip>() is not { } enemy) return;
        if (enemy.State == EnemyState.Coming)
            Log.Info("Patron", $"{enemy.Object.Root.Name}<color=red> nao vai remover spot dele pq ele esta entrando no cenario</color>");
        else ActivateSwitcher(enemy);
    }

    public void ActivateSwitcher(EnemyBip enemy)
    {
        if (boxCollider is not { Enabled: true }) return;
        foreach (var passed in removeSpotOnTrigger)
        {
            if (!passed.Exists() || passed.owner != enemy) continue;
            enemy.RemoveSpot(passed);
            enemy.UpdateOriginalSpot();
            break;
        }
        removeSpotOnTrigger.RemoveAll(static s => !s.Exists());
    }
}
