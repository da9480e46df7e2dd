namespace LastOrders;

/// <summary>Lets a patron bite off something whenever an event is about him.</summary>
public sealed class EaterComponent : ItemComponent
{
    private const float Chews = 0.8f; // seconds on each bite

    public EatableComponent? food;

    /// <summary>Of 100, with every bite.</summary>
    public float eatSpeed = 50;
    public AudioClip? eatSfx;

    /// <summary>Raised with every bite, but perhaps not with the last one, which has an event of its own.</summary>
    public ActivationEventType? onEnemyEatingActivationType, onEnemyFinishedEatingActivationType;
    public bool dontCastWhenFoodFinished;

    private float lastBite = -Chews;

    public override void ActivateComponent(object? target)
    {
        if (GetEnemyBipFromActivationTarget(target) is not { } eater || eater.reactionSystem.IsReacting || food is not { } bitten || bitten.GetIsFinished()) return;
        if (Time.Now < lastBite + Chews) return;
        lastBite = Time.Now;
        bitten.Bite(eatSpeed, eater, eatSfx);
        if (onEnemyEatingActivationType is { } each && !(dontCastWhenFoodFinished && bitten.GetIsFinished())) Raise(each, target);
        if (onEnemyFinishedEatingActivationType is { } last && bitten.GetIsFinished()) Raise(last, target);
    }
}
