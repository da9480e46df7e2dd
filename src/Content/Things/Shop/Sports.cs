namespace LastOrders.Content;

/// <summary>For everybody who would rather have rules.</summary>
public static class Sports
{
    public static readonly Template BoxingGlove = new Thing("BoxingGlove", 0.6f, Stuff.Soft)
    {
        Punch = 8, Hurt = 10, IsGlove = true, Parts = static it => [new FitsEitherHand { left = it.Child("phase.left"), right = it.Child("phase.right") }],
    };
    public static readonly Template Racket = new Thing("Racket", 0.8f, Stuff.Wood) { BreaksAt = 9, Knocks = 3, Punch = 7, Hurt = 10 };
}
