namespace LastOrders;

/// <summary>What a thing is to the rules that care. Its name says so, and is read once, when the thing is made.</summary>
[Flags]
public enum ThingKind
{
    None = 0, Bottle = 1, Beer = 2, Bat = 4, Ball = 8, Chandelier = 16, Cork = 32, Extinguisher = 64,
}

public static class ThingKinds
{
    private static readonly (string Word, ThingKind Kind)[] words =
    [
        ("Bottle", ThingKind.Bottle),
        ("Beer", ThingKind.Beer),
        ("Baseball", ThingKind.Bat),
        ("Ball", ThingKind.Ball),
        ("Basketball", ThingKind.Ball),
        ("Chandelier", ThingKind.Chandelier),
        ("jatBullet", ThingKind.Cork),
        ("Extinguisher", ThingKind.Extinguisher),
    ];

    public static ThingKind Of(string name)
    {
        var kind = ThingKind.None;
        foreach (var (word, means) in words)
            if (name.Contains(word, StringComparison.Ordinal)) kind |= means;
        return name.Contains("Balloon", StringComparison.Ordinal) ? kind & ~ThingKind.Ball : kind;
    }
}
