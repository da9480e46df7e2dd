namespace LastOrders;

/// <summary>Keeps hair flat under what came down over all of a head, as long as it is there.</summary>
/// <param name="crown">Height of the skull's top, as the head's bone has it.</param>
internal sealed class HairBelow(Bipedal wearer, float crown) : Component
{
    private const float Brow = 0.5f; // of that height: hair above it stands up

    private HatHair? hair;

    protected override void OnCreated()
    {
        if (BaseWearable.Latest<HatProp>(wearer) is null) hair = new(wearer, crown * Brow); // under a hat it lies flat already
    }

    protected override void OnLateFrame()
    {
        if (Object.Parent is null) Destroy();
    }

    protected override void OnDestroyed() => hair?.Release();
}
