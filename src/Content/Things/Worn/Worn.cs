namespace LastOrders.Content;

/// <summary>What people put on. The button puts it on whoever one looks at, the key for "where it belongs" on oneself.</summary>
public static class Worn
{
    /// <summary>The sheriff's, one size too large. Whoever wears it draws first.</summary>
    public static readonly Template CowboyHat =
        Hat("CowboyHat", static () => new BulletTimeMagic { hasTimer = true, magicDuration = 8, color = new(0.9f, 0.6f, 0.2f, 0.5f) });

    /// <summary>Has been sat on. It makes great men.</summary>
    public static readonly Template TopHat =
        Hat("TopHat", static () => new GiantMagic { hasTimer = true, magicDuration = 15, color = new(1, 0.5f, 0.01f, 0.5f) });
    public static readonly Template PartyHat = Hat("PartyHat");

    /// <summary>One lens before the player's eyes, so large that its rim is at the picture's edge.</summary>
    private static readonly PropWearTransform lens = new(new(-0.346f, 0, 0.12f), Quaternion.Identity, new(2.1f));

    public static readonly Template Sunglasses = new Thing("Sunglasses", 0.2f, Stuff.Wood)
    {
        Use = ItemUse.Touch, Belongs = ItemPlace.Eyes, Parts = static _ =>
            [new GlassesProp { wearSound = Stuff.Plastic.Knocks[0], wearParameters = lens with { position = lens.position.SubtractX(0.03f) } }],
    };

    /// <summary>Held together by tape.</summary>
    public static readonly Template Glasses = new Thing("Glasses", 0.2f, Stuff.Wood)
    {
        Use = ItemUse.Touch, Belongs = ItemPlace.Eyes,
        Parts = static _ => [new GlassesProp { wearSound = Stuff.Plastic.Knocks[0], wearParameters = lens, lenses = new(0.8f, 0.9f, 0.85f, 0.4f) }],
    };

    /// <summary>The world as a piglet sees it.</summary>
    public static readonly Template PigMask =
        Mask("PigMask", voice: 1.25f, static () => new MinimizeMagic { hasTimer = true, magicDuration = 15, color = new(1, 0.45f, 0.6f, 0.5f) });

    /// <summary>He strikes harder.</summary>
    public static readonly Template DevilMask =
        Mask("DevilMask", voice: 0.65f, static () => new StrongMagic { hasTimer = true, magicDuration = 20, color = new(1, 0.035f, 0.02f, 0.5f) });

    public static readonly Template Cigarette = new Thing("Cigarette", 0.1f, Stuff.Soft)
    {
        Use = ItemUse.Touch, Belongs = ItemPlace.Mouth, Parts = static _ => [new MouthProp { wearSound = Stuff.Soft.Knocks[1] }],
    };

    private static Thing Hat(string name, Func<MagicBase>? magic = null) => new(name, 0.4f, Stuff.Soft)
    {
        Use = ItemUse.Touch, Belongs = ItemPlace.Crown, Parts = _ => [new HatProp { wearSound = Stuff.Soft.Knocks[0], magic = magic?.Invoke() }],
    };
    private static Thing Mask(string name, float voice, Func<MagicBase> magic) => new(name, 0.3f, Stuff.Soft)
    {
        Use = ItemUse.Touch, Belongs = ItemPlace.Eyes,
        Parts = _ => [new MaskProp
        {
            voice = voice, magic = magic(), wearSound = Stuff.Soft.Knocks[1],
            wearParameters = new(new(-0.49f, -0.41f, -0.13f), Quaternion.Identity, new(3.2f, 2.8f, 2)),
        }],
    };
}
