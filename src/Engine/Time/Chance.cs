namespace LastOrders.Engine;

/// <summary>The dice of the fight: the same seed and input give the same night. Sounds and looks have their own, <see cref="Whim"/>.</summary>
public static class Chance
{
    private static Random Dice => World.Current.Random;

    /// <summary>From 0 up to, but not including, 1.</summary>
    public static float Value => Dice.NextSingle();

    public static float Range(float from, float to) => from + (to - from) * Dice.NextSingle();

    /// <summary>Whole numbers from <paramref name="from"/> up to, but not including, <paramref name="to"/>.</summary>
    public static int Range(int from, int to) => to <= from ? from : Dice.Next(from, to);

    /// <summary>True with this probability, 0 to 1.</summary>
    public static bool Of(float probability) => Dice.NextSingle() < probability;

    public static T Pick<T>(T[] choices) => choices[Dice.Next(choices.Length)];
    public static T Pick<T>(IReadOnlyList<T> choices) => choices[Dice.Next(choices.Count)];
}

/// <summary>
/// Dice for what is only heard and seen: a new sound, spark or grimace never changes a night, nor makes two peers' nights differ.
/// Whatever decides a fight asks <see cref="Chance"/>.
/// </summary>
public static class Whim
{
    private static Random Dice => World.Current.Whims;

    /// <inheritdoc cref="Chance.Value"/>
    public static float Value => Dice.NextSingle();

    public static float Range(float from, float to) => from + (to - from) * Dice.NextSingle();

    /// <inheritdoc cref="Chance.Range(int, int)"/>
    public static int Range(int from, int to) => to <= from ? from : Dice.Next(from, to);

    public static bool Of(float probability) => Dice.NextSingle() < probability;

    public static T Pick<T>(T[] choices) => choices[Dice.Next(choices.Length)];
    public static T Pick<T>(IReadOnlyList<T> choices) => choices[Dice.Next(choices.Count)];
}
