namespace LastOrders;

/// <summary>How somebody moves, and what is seen of a hit. Clips of fighting steps end with the way they lead: F, B, L or R.</summary>
public sealed record EnemyGeneralData
{
    public string idleAnim { get; init; } = "BarWatch";
    public string threateningAnim { get; init; } = "TauntComeOn";
    public string walkInAnimation { get; init; } = "Walk";
    public string agressiveStandAnimation { get; init; } = "IdleDefense";
    public string agressiveWalkAnimation { get; init; } = "Shuffle";
    public string runAnimation { get; init; } = "Run";
    public string guardAnimation { get; init; } = "Cover";

    /// <summary>Units a second.</summary>
    public float walkInSpeed { get; init; } = 5;

    /// <inheritdoc cref="walkInSpeed"/>
    public float runSpeed { get; init; } = 7;

    /// <summary>To the left, to the right, and back.</summary>
    public string[] dodges { get; init; } = ["DodgeLeft", "DodgeRight", "loc_fullStep_back"];

    /// <summary>Seen where he is struck, where he catches a fist, and as a new stage begins.</summary>
    public Template? hitParticles { get; init; }

    /// <inheritdoc cref="hitParticles"/>
    public Template? blockParticles { get; init; }

    /// <inheritdoc cref="hitParticles"/>
    public Template? transitionParticles { get; init; }
}
