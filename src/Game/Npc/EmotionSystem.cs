namespace LastOrders;

public enum DialogType
{
    Aggressive, BeingHit, Casual, CrawlingBack, Taunts, Special, FlungByHit, FlyingByBalloon, FallingFromSky, BigFallHit, Electrocuted,
    FerrisWheelHit, BigHotFoodEat, Vomiting, WheelOfDeath, PickupKnife, ThrownKnifeHit, ThrownKnifeHitMiss, Miss, HitOnStilts,
    LosingBalanceOnStilts,
}

/// <summary>What a face can show and a mouth can say.</summary>
public sealed class Expression
{
    public IReadOnlyList<SpokenLine> GetDialog(DialogType type) => [];
}

/// <summary>A patron's face and voice.</summary>
public sealed class EmotionSystem : Component
{
    public Expression? expression;

    public bool isDialogPlaying => false;
    public void startDialog(SpokenLine line, float delay, bool canBeInterrupted) { }
}
