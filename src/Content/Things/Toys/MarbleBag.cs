namespace LastOrders.Content;

public static partial class Toys
{
    public static readonly Template Marble = new Thing("Marble", 0.2f, Stuff.Glass) { IsShot = true, Punch = 2, Hurt = 5 };

    /// <summary>Where it falls they roll in all directions.</summary>
    public static readonly Template MarbleBag = new Thing("MarbleBag", 1.5f, Stuff.Soft)
    {
        Punch = 6, Hurt = 12, Parts = static _ => [new BreakIntoFragments { randomFragments = [Marble], count = 14 }],
    };
}
