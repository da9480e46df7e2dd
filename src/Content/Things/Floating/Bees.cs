/*
 * Makes a hive to throw and the swarm that belongs to it. The hive carries a StartBeeSwarm that is
 * handed the Swarm template, and the swarm puts its behaviour and its one looping sound on the
 * parent, with the bees as plain models below it. Stung is a single object that the swarm's
 * factory passes on, so a change made to it while playing reaches whatever else holds it.
 */
namespace LastOrders.Content;

/// <summary>Best left alone, or thrown.</summary>
public static class Bees
{
    private const int Many = 24;

    private static readonly AudioClip Buzz = new("Bees", 1.6f, static () =>
    {
        var s = new Sketch(2);
        // Voice 0 starts at 190, 380 and 570, voice 4 at 242, 488 and 710, so the upper tones
        // stray from exact multiples.
        for (int i = 0; i < 5; i++)
            s.Sine(0, 190 + i * 13, 205 + i * 11, 1, 0.05, 40, 0.3).Sine(0, 380 + i * 27, 400 + i * 21, 1, 0.05, 40, 0.2)
                .Sine(0, 570 + i * 35, 590 + i * 35, 1, 0.05, 40, 0.1);
        return s.Driven(1.8).Looped(0.4).Loud(-20).Samples;
    });

    private static readonly SimpleReactionData Stung = new()
    {
        name = "Stung", AnimationName = "LoopBlind", AnimationDuration = 9.5f, stuns = true, damage = 15, canOverrideItself = false,
        emotionType = EmotionType.Sad, chanceToFallDownAfterReaction = 4,
    };

    private static readonly Template Swarm = new("BeeSwarm", static () =>
    {
        var swarm = new SceneObject("", new BeeSwarmLogic { reactionData = Stung, lookOutTime = 2.5f, lookOutHeight = 5 },
            new AudioSource { Clip = Buzz, Loop = true, PlayOnStart = true, SpatialBlend = 1, MinDistance = 4 });
        for (int i = 0; i < Many; i++)
        {
            var bee = new SceneObject("bee",
                new MeshView(Model.Load("things/Bee.glb").Nodes.First(static node =>
                node.Mesh is not null).Mesh!)
                { CastsShadow = false })
            { LocalScale = new(2.4f) };
            swarm.Add(bee);
        }
        return swarm;
    });

    public static readonly Template Hive = new Thing("BeeHive", 1.2f, Stuff.Soft)
    {
        Use = ItemUse.Throw, BreaksAt = 5, Punch = 6, Hurt = 8, Parts = static _ => [new StartBeeSwarm { activateObj = Swarm }],
    };
}
