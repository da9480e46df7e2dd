namespace LastOrders.Content;

/// <summary>An empty hall for whoever wants to try something out: things, figures, tools.</summary>
public sealed class ItemTest : Venue
{
    public override string Name => "ItemTestScene";
    protected override GameScene Scene => GameScene.DebugItems;
}
