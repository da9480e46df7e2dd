namespace LastOrders;

/// <summary>A place where somebody hangs out.</summary>
public sealed class CharacterSpot : Component
{
    public EnemyBip? owner;
}
