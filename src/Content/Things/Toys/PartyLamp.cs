using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    /// <summary>The number of the lamps: whoever has its controller has them all.</summary>
    public const int Lamps = 1;

    /// <summary>Shines in one colour after the other, together with all the others.</summary>
    public static readonly Template PartyLamp = new Thing("PartyLamp", 0.8f, Stuff.Glass)
    {
        BreaksAt = 5, Hurt = 14, Group = Lamps,
        Parts = static it =>
        {
            var shade = it.Child("part.shade")!.Get<View>();
            var colour = new ColorSortComponent { mesh = shade, glow = 2.5f, colors = [new(1, 0.1f, 0.3f, 1), new(0.1f, 0.5f, 1, 1), new(0.2f, 1, 0.3f, 1), new(1, 0.6f, 0.1f, 1)] };
            var dark = new MaterialSortComponent { target = shade, materials = [new Material("off") { Colour = new(0.1f, 0.1f, 0.12f, 1), Glow = new(0.05f) }] };
            var (on, off) = (new GenericItemComponentActivator { activationEventList = [OnCustomActionOne] }, new GenericItemComponentActivator { activationEventList = [OnCustomActionTwo] });
            on.activateEvents.Add(colour.ActivateComponent);
            off.activateEvents.Add(dark.ActivateComponent);
            return [on, off, colour, dark];
        },
    };
}
