namespace LastOrders;

/// <summary>While he does what one does asleep, his eyes are shut, he joins no talk, and everybody hears why.</summary>
public sealed class Snoring : Component
{
    public required EnemyBip enemy;

    /// <summary>The clip in which he sleeps.</summary>
    public required string sleeps;

    public required AudioSource voice;

    public bool IsAsleep { get; private set; }

    protected override void OnLateFrame()
    {
        if (enemy.animator!.State == sleeps == IsAsleep) return;
        IsAsleep = !IsAsleep;
        enemy._canBeSelectedToCasualDialogue = !IsAsleep && enemy.canBeSelectedToCasualDialogue;
        ReactionData.SetEyesShut(enemy, IsAsleep);
        if (IsAsleep) voice.Play();
        else voice.Stop();
    }
}
