namespace LastOrders.Content;

/// <summary>What electricity looks and sounds like, and what it does to people.</summary>
internal static class Currents
{
    private static readonly Vector4 blue = new(0.55f, 0.75f, 1, 1);

    /// <summary>An arc with sparks and light at its far end, its first child.</summary>
    public static readonly Template Arc = new("Arc", static () =>
    {
        var arc = new SceneObject("");
        arc.Add(new SceneObject("end", Crackle(60), new AudioSource { SpatialBlend = 1, Clip = Buzz, Loop = true, PlayOnStart = true, MinDistance = 5 },
            new LightCone { angle = 360, haze = 0, colour = new(0.45f, 0.65f, 1), strength = 2.2f, reach = 13 }));
        arc.Add(new LightningConduit());
        return arc;
    });

    /// <summary>From a collar, long after.</summary>
    public static readonly Template Smoke = new("Singed", static () => new SceneObject("", new ParticleSystem
    {
        shape = ParticleShape.Smoke, rate = 12, life = (1, 2.2f), speed = (0.4f, 1), size = (0.12f, 0.25f), spread = 35, growth = 3, gravity = -0.08f,
        startColour = new(0.25f, 0.24f, 0.24f, 0.45f), endColour = new(0.4f, 0.4f, 0.4f, 0),
    }));

    public static readonly AudioClip Buzz = new("Buzz", 0.9f, static () =>
    {
        var s = new Sketch(1.2).Burst(0, 3800, 0.5, 0.01, 30, 0.25);
        for (int i = 0; i < 46; i++) s.Burst(i * 0.026, s.Noise.Pitch(1400, 6500), 1.1, 0.0003, 0.012, s.Noise.Range(0.5, 1.5));
        for (int i = 0; i < 120; i++) s.Sine(i * 0.01, 100, 100, 1, 0.001, 0.006, 0.5);
        return s.Driven(2).Looped(0.3).Loud(-15).Samples;
    });

    public static readonly AudioClip[] Zaps = Sounds.Takes("Zap", 3, 0.7f, static take => new Sketch(0.7, take)
        .Burst(0, 2400, 0.5, 0.0002, 0.06, 1.6).Burst(0.02, 5600, 0.8, 0.001, 0.2, 0.9).Sine(0, 180, 90, 0.1, 0.001, 0.16, 0.9).Driven(2.6)
        .InRoom(0.4, 0.25, 0.3).Faded().Loud(-10).Samples);

    /// <summary>Higher and higher, until it may be used.</summary>
    public static readonly AudioClip Charging = new("Charging", 3, static () => new Sketch(3)
        .Sine(0, 320, 2600, 2.6, 0.3, 20, 0.35).Sine(0, 322, 2640, 2.6, 0.3, 20, 0.25).Strike(2.75, [1760, 2640], 0.12, 1.2).Faded().Loud(-20).Samples);

    /// <summary>He dances, whether he likes the song or not; who has been beaten does so on the floor.</summary>
    /// <param name="holds">The current keeps him on his feet: nothing fells him before it is done with him.</param>
    public static ShockReactionData Shocked(string name, float seconds, bool holds = false) => new()
    {
        name = name, AnimationName = "LoopShock", AnimationDuration = seconds, dialogType = DialogType.Electrocuted, mantainDialogueOnFalldown = true,
        canStartReactionWhileDead = true, setDragging = true, shouldFall = holds ? ReactionData.FallState.dead : ReactionData.FallState.all,
        damageInterruptConditions = ReactionData.DamageInterruptConditions.none, shouldCheckFallDownConditions = ReactionData.PhysicalFallingConditions.none,
    };

    public static ParticleSystem Crackle(float rate) => new()
    {
        shape = ParticleShape.Spark, rate = rate, life = (0.12f, 0.4f), speed = (2, 8), size = (0.02f, 0.05f), spread = 180, gravity = 0.9f, stretch = 0.03f,
        glows = true,
        startColour = blue, endColour = new(0.2f, 0.3f, 1, 0),
    };
}
