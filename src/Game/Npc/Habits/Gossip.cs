namespace LastOrders;

/// <summary>Somebody who has no words of his own whispers something about the others to whoever is beside him. Both have to laugh.</summary>
public sealed class Gossip(EnemyBip whose, AudioClip[] laughs) : Habit(whose)
{
    private const float Beside = 6;            // units: near enough for a secret
    private const float Least = 14, Most = 48; // seconds from one good story to the next

    private EnemyBip? listener;

    protected override float FirstPause => Chance.Range(4f, Most);

    public override bool Wants(GameManager night)
    {
        next = Time.Now + Chance.Range(Least, Most);
        listener = night.currentSceneEnemies.Find(other => other.Exists() && other != whose && other is { IsFree: true, habits.Now: null }
            && Vector3.Distance(other.animator!.Object.Position, whose.animator!.Object.Position) < Beside);
        return listener is not null;
    }

    public override void Begin(GameManager night)
    {
        whose.company.Stare(listener!.headTransform);
        listener.company.Stare(whose.headTransform);
        SoundManager.instance.OrNull()?.playSound(Whim.Pick(laughs), whose.headTransform!.Position, 0.7f);
    }
}
