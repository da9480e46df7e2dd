namespace LastOrders.Content;

/// <summary>What falls off the police machine: his own fist is the best weapon.</summary>
internal static class Scrap
{
    public const string Machine = "cast/Boss.glb";

    private static readonly Dictionary<string, Template> parts = new Thing[]
    {
        Of("rightArm", 3.2f) with { Punch = 14, Hurt = 30 },
        Of("leftArm", 2.6f) with { Punch = 9, Hurt = 12 },
        Of("claw", 1.4f) with { Punch = 8, Hurt = 12 },
        Of("head", 2.4f) with { Punch = 8, Hurt = 10 },
        Of("camera", 0.8f) with { Punch = 6 },
        Of("bootL", 1.2f) with { Punch = 6 }, Of("bootR", 1.2f) with { Punch = 6 },
        Of("sirenL", 0.6f) with { Punch = 5 }, Of("sirenR", 0.6f) with { Punch = 5 },
        Of("cap", 0.4f, Stuff.Soft), Of("sign", 0.5f), Of("glove", 0.2f, Stuff.Soft), Of("sockL", 0.2f, Stuff.Soft), Of("sockR", 0.2f, Stuff.Soft),
        Of("body", 6), Of("keg", 5), Of("leftShoulder", 1.5f), Of("rightShoulder", 1.5f),
        Of("shinL", 1.2f), Of("shinR", 1.2f), Of("thighL", 1.4f), Of("thighR", 1.4f),
    }.ToDictionary(static thing => thing.Name["Police.".Length..], static thing => (Template)thing);

    public static IEnumerable<Template> All => parts.Values;

    public static Template Named(string part) => parts[part];

    private static Thing Of(string part, float mass, Stuff? of = null) => new("Police." + part, mass, of ?? Stuff.Metal)
    {
        Shape = () => Model.Load(Machine).Build("loose." + part),
    };
}
