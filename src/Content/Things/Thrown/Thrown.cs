namespace LastOrders.Content;

/// <summary>What is made for throwing: the button winds up, letting go throws.</summary>
public static class Thrown
{
    private static readonly Stuff rubber = new(new Surface("rubber", 0.7f, 0.88f), Bangs.Rubber, Bangs.Rubber, Sounds.SoftGrips);

    /// <summary>Stays in walls, tables and noses.</summary>
    public static readonly Template Dart =
        new Thing("Dart", 0.6f, Stuff.Wood)
        {
            Use = ItemUse.Throw, IsShot = true, Logic = static () => new DartController(), Parts = static _ => [new DartGrab()],
        };

    /// <summary>Nothing but a kick ends that earlier; and he comes to where he lies.</summary>
    private static readonly SmokeReaction OutCold = new()
    {
        name = "Out cold", AnimationName = "Idle", AnimationDuration = 6, fallDownOnBegin = true, forceFullRagdoll = true,
        fallBackReactionData = new SimpleReactionData { AnimationName = "Idle" },
    };

    private static readonly ReactionSequenceCaller Drowsy = new()
    {
        name = "Drowsy", AnimationName = "LoopDizzy", AnimationDuration = 2.5f, stuns = true, canOverrideItself = false,
        damageInterruptConditions = ReactionData.DamageInterruptConditions.onDeath,
        reactionOnEnd = OutCold, reactionOnFallDown = OutCold,
    };

    /// <summary>What was in it was meant for a horse: he sways, lies down, and sleeps.</summary>
    public static readonly Template Syringe = new Thing("Syringe", 0.6f, Stuff.Plastic)
    {
        Use = ItemUse.Throw, IsShot = true, Logic = static () => new DartController(),
        Parts = static _ => [new DartGrab(), new Upsetting { reaction = Drowsy }],
    };

    /// <summary>Turns about itself all the way, and is faster than the hand that threw it.</summary>
    public static readonly Template NinjaStar = new Thing("NinjaStar", 0.5f, Stuff.Metal)
    {
        Use = ItemUse.Throw, IsShot = true, Hurt = 12,
        Parts = static _ =>
            [new AudioSource { SpatialBlend = 1, Loop = true, Clip = Bangs.Woosh, Pitch = 1.7f }, new DartGrab { feathers = 0, spin = 5, depth = 0.1f },
                new NinjaStarLogic()],
    };

    /// <summary>Comes back, unless it meets somebody.</summary>
    public static readonly Template Boomerang = new Thing("Boomerang", 1, Stuff.Wood)
    {
        Use = ItemUse.Throw, Punch = 8, Hurt = 14, BreaksAt = 30, Knocks = 3,
        Parts = static _ => [new AudioSource { SpatialBlend = 1, Loop = true, Clip = Bangs.Woosh }, new BoomerangLogic()],
    };

    public static readonly Template BouncyBall = new Thing("BouncyBall", 0.5f, rubber)
    {
        Use = ItemUse.Throw, IsShot = true, Hurt = 8,
        Parts = static _ => [new BouncyBallLogic { propHitSounds = Bangs.Rubber, groundHitSounds = Bangs.Rubber, hitBallSounds = Sounds.Blocks }],
    };

    /// <summary>A strike, one way or the other.</summary>
    public static readonly Template BowlingBall = new Thing("BowlingBall", 7, Stuff.Wood)
    {
        Moves = Sounds.Rolls, Use = ItemUse.Throw, Punch = 3, Hurt = 40, Grip = 40, Logic = static () => new BowlingBallLogic(),
        Parts = static _ => [new InvisibleSeekerLogic { distanceToSeek = 9 }],
    };

    /// <summary>Pressed onto a back it stays there all evening.</summary>
    public static readonly Template StickyNote =
        new Thing("StickyNote", 0.1f, Stuff.Soft) { Use = ItemUse.Touch, Parts = static _ => [new PostIt { sounds = [Bangs.Paper] }] };
}
