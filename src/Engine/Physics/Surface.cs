namespace LastOrders.Engine;

/// <summary>What a collider is made of: how it rubs and bounces. Compared by identity.</summary>
public sealed record Surface(string Name, float Friction = 0.6f, float Bounce = 0)
{
    public static readonly Surface Default = new("default");
}
