namespace LastOrders.Content;

/// <summary>Nothing short of a blow, an alarm clock or his turn to fight wakes him: one can walk up to him, and dress him.</summary>
internal static class Sleep
{
    private const float Breath = 8 / 3f; // seconds, as his belly moves

    private static readonly SimpleReactionData Asleep =
        new() { name = "Asleep", AnimationName = "SitAsleep", crossFade = false, startCombat = false, combatOnEnd = false };

    private static readonly AudioClip Snore = new("Snore", Breath, static () =>
    {
        const double In = 1.05, Flutter = 0.021;
        var s = new Sketch(Breath + 0.2);
        for (double at = 0; at < In; at += Flutter)
        {
            double much = Math.Sin(Math.PI * Math.Pow(at / In, 1.6));
            s.Burst(0.1 + at + s.Noise.Range(0, 0.004), 240 + 190 * much, 0.7, 0.002, 0.017, much).Burst(0.1 + at, 1100, 0.8, 0.002, 0.009, 0.25 * much);
        }
        return s.Burst(1.45, 750, 0.6, 0.22, 0.45, 0.22).Sine(1.5, 690, 560, 0.5, 0.2, 0.4, 0.05).Looped(0.2).Loud(-24).Samples;
    });

    public static void Send(EnemyBip who, SceneObject walker)
    {
        walker.Add(new PlayReactionOnStart { enemy = who, reactionToPlay = Asleep });
        Snores(who, walker, Asleep.AnimationName);
    }

    /// <summary>On something that a <see cref="NPCControllerComponent"/> keeps him on, until it wakes him. His blows are told to it.</summary>
    public static SimpleReactionData On(string clip) =>
        new() { name = clip, AnimationName = clip, crossFade = false, startCombat = false, combatOnEnd = false };

    /// <inheritdoc cref="On"/>
    public static void Prepare(EnemyBip sleeper, string clip)
    {
        sleeper.EnemyEvents = [sleeper.OnStartHurt];
        Snores(sleeper, sleeper.animator!.Object, clip);
    }

    /// <param name="clip">In which he sleeps.</param>
    private static void Snores(EnemyBip who, SceneObject walker, string clip)
    {
        var voice = walker.Add(new SceneObject("snoring"))
            .Add(new AudioSource { Clip = Snore, Group = AudioGroup.Voice, Loop = true, SpatialBlend = 1, MinDistance = 4 });
        walker.Add(new Snoring { enemy = who, sleeps = clip, voice = voice });
    }
}
