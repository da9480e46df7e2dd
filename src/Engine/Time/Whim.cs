namespace LastOrders.Engine;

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

    public static T Pick<T>(IReadOnlyList<T> choices) => choices[Dice.Next(choices.Count)];
}
