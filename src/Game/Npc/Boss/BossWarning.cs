namespace LastOrders;

/// <summary>When the boss is announced, whoever is nearest to his door points at it, again and again until it opens. Then he has seen enough, too.</summary>
public sealed class BossWarning : Component
{
    private const float Points = 4, Again = 15; // seconds

    public required SceneObject door;

    public EnemyBip? Witness { get; private set; }

    /// <returns>Who stays for it.</returns>
    public EnemyBip? Begin(IEnumerable<EnemyBip> bystanders)
    {
        Witness = bystanders.MinBy(patron => Vector3.Distance(patron.animator!.Object.Position, door.Position));
        if (Witness is not null) Run(Warn(Witness));
        return Witness;
    }

    private IEnumerator<Wait> Warn(EnemyBip witness)
    {
        bool isOut = false;
        BossManager.instance?.onBossFightStart.Add(() => isOut = true);
        for (float next = 0; !isOut && witness.Exists() && !witness.isDead;)
        {
            if (Time.Now >= next)
            {
                witness.company.Stare(door, witness.emotionSystem?.expression.disapprovingLookID);
                Answers.Point(witness, door, Points);
                next = Time.Now + Again;
            }
            yield return Wait.Frame;
        }
        if (!witness.Exists() || witness.isDead) yield break;
        witness.WakeUp();
        witness.StartRunAway();
    }
}
