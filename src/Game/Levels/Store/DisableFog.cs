namespace LastOrders;

/// <summary>Clears the air of the place.</summary>
public sealed class DisableFog : Component
{
    protected override void OnCreated()
    {
        if (Scenes.Find<PlaceLight>() is { } place) place.fogDensity = 0;
    }
}
