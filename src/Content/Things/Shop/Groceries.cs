namespace LastOrders.Content;

/// <summary>What the corner store sells under its own names. All of it flies well.</summary>
public static class Groceries
{
    /// <summary>They are all parts of this model.</summary>
    public const string Shelf = "things/Groceries.glb";

    /// <summary>One of each.</summary>
    public static readonly Template[] All =
    [
        Carton("CornPunch", 0.5f),
        Carton("SoftLanding", 0.4f),
        Carton("Sorry", 0.4f),
        Carton("LeftSocks", 0.3f),
        Carton("Ouch", 0.3f),
        Carton("EyePeas", 0.8f),
        Carton("OldNews", 0.4f),
        Carton("NoComment", 0.3f),
        Carton("PlanC", 0.7f),
        Tin("Beige"),
        Tin("Perhaps"),
        Tin("ForKevin"),
        Bottle("Oops", Liquid.Water),
        Bottle("MopJuice", Liquid.Mustard),
        Bottle("Wet", Liquid.Water),
        Bottle("UncleRed", Liquid.Ketchup),
    ];

    private static Thing Carton(string name, float mass) => new(name, mass, Stuff.Soft) { Punch = 5, Hurt = 6, IsShelved = true, Shape = PartOf(name) };

    /// <summary>Beans are harder than they look.</summary>
    private static Thing Tin(string name) => new(name, 0.6f, Stuff.Metal) { Punch = 8, Hurt = 14, IsShelved = true, Shape = PartOf(name) };

    private static Thing Bottle(string name, Liquid juice) =>
        new(name, 0.6f, Stuff.Plastic) { Punch = 6, Hurt = 8, IsShelved = true, Drink = 5, Juice = juice, Shape = PartOf(name) };

    private static Func<SceneObject> PartOf(string name) => () => Model.Load(Shelf).Build(name);
}
