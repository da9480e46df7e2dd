namespace LastOrders;

/// <summary>The first thing that runs: it opens the start-up as soon as there is a picture.</summary>
public sealed class WaitForSplash : Component
{
    protected override void OnStart() => Scenes.LoadSlowly("Setup");
}
