/*
 * Defines what is eaten, and a jelly that is only carried. Donut, pizza and candy floss each get
 * one logic object with its sound and crumbs, while HotDog and OldFood pass through Snack, which
 * wires up feeding somebody else. There the eater raises one custom action during eating and
 * another at the end, and two expression components listen for them. Each eating phase also calls
 * Drip, whose clock is static and so shared by all such food.
 */
using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

/// <summary>
/// Held to the mouth it is eaten, bite by bite. A donut or a slice of pizza is simply food; the others can also be put into somebody
/// else's mouth, and not everybody can take them.
/// </summary>
public static class Food
{
    private static readonly AudioClip Munch = new("Munch", 0.5f, static () => new Sketch(0.5)
        .Burst(0, 1500, 0.7, 0.004, 0.05, 1).Burst(0.05, 800, 0.8, 0.01, 0.08, 0.9).Burst(0.19, 1300, 0.7, 0.01, 0.05, 0.6)
        .Burst(0.3, 700, 0.8, 0.02, 0.06, 0.6).Faded().Loud(-18).Samples);

    /// <summary>
    /// Three components without alpha, since Cloud, Snack and Drip each add their own.
    /// </summary>
    private static readonly Vector3 Icing = new(0.85f, 0.2f, 0.36f), Dough = new(0.8f, 0.5f, 0.2f), Mould = new(0.3f, 0.45f, 0.25f),
        Sugar = new(0.92f, 0.42f, 0.56f);

    public static readonly Template Donut = new Thing("Donut", 0.3f, Stuff.Soft)
    {
        Belongs = ItemPlace.Mouth, BreaksAt = 1,
        Logic = static () =>
        new Donut
        {
            magics = Potions.Magics, glitter = Potions.Glitter, eatSound = Munch, eatParticles = Splashes.Crumbs(Icing),
            smashParticles = Splashes.Crumbs(Dough, 40),
        },
    };

    public static readonly Template PizzaSlice = new Thing("PizzaSlice", 0.3f, Stuff.Soft)
    {
        Belongs = ItemPlace.Mouth, BreaksAt = 1,
        Logic = static () => new FoodObject { eatSound = Munch, eatParticles = Splashes.Crumbs(Dough), smashParticles = Splashes.Crumbs(Dough, 40) },
    };

    /// <summary>Mostly air, on a stick.</summary>
    public static readonly Template CandyFloss = new Thing("CandyFloss", 0.15f, Stuff.Soft)
    {
        Belongs = ItemPlace.Mouth, BreaksAt = 1,
        Logic = static () => new FoodObject { eatSound = Munch, eatParticles = Splashes.Crumbs(Sugar), smashParticles = Splashes.Crumbs(Sugar, 40) },
        Shape = static () =>
        {
            // The collider is centred and 1.4 high, so it reaches from -0.7 to 0.7 and covers the
            // sugar as well as the stick, whose mesh ends at 0.5.
            var floss = new SceneObject("floss", new CylinderCollider { Radius = 0.2f, Height = 2 * FlossStick },
                new MeshView(Shapes.Turned(new Material("floss stick") { Colour = new(0.8f, 0.7f, 0.5f, 1), Roughness = 0.8f }, 6,
                    (-FlossStick, 0), (-FlossStick, 0.022f), (0.5f, 0.022f))));
            // Whole is 0.29 wide and 0.8 tall, phase.1 is 0.23 and 0.6, phase.2 is 0.17 and 0.4.
            // Cloud starts each at -0.2, so the floss is eaten from the top down: its upper end
            // sinks from 0.6 to 0.4 to 0.2.
            for (int bite = 0; bite < 3; bite++)
                floss.Add(new SceneObject(bite == 0 ? "whole" : "phase." + bite, new MeshView(Cloud(0.29f - 0.06f * bite, 0.8f - 0.2f * bite))));
            floss.Add(new SceneObject("marker.mouth") { LocalPosition = new(0, 0.45f, 0) });
            return GrabPoints.AddTo(floss, new(0, -0.5f, 0), Quaternion.CreateFromAxisAngle(Vector3.UnitX, -Leans));
        },
    };

    private const float FlossStick = 0.7f; // units below its middle, and as far above is sugar
    private const float Leans = 1; // radians ahead out of the fist, and past the eyes when it is eaten

    /// <summary>Wound in layers round the upper end of its stick.</summary>
    private static Mesh Cloud(float wide, float tall)
    {
        const int Rings = 13;
        var rings = new (float, float)[Rings];
        for (int i = 0; i < Rings; i++)
        {
            // Runs from exactly 0 to exactly 1 over the rings. Even rings are drawn in to 0.94 of
            // the width, which gives the ridges between layers.
            float up = i / (Rings - 1f), layer = i % 2 == 0 ? 0.94f : 1;
            // The inner power moves the widest place below the middle: ring 5 has up at about
            // 0.42, which becomes about 0.5, so the sine is near 1 and the whole floss has its
            // full 0.29 there. The end rings are set to 0 outright to close the shape. The last
            // one needs it: the sine of MathF.PI comes out a hair below zero, and a fractional
            // power of that is NaN.
            rings[i] = (-0.2f + tall * up, i is 0 or Rings - 1 ? 0 : wide * layer * MathF.Pow(MathF.Sin(MathF.PI * MathF.Pow(up, 0.8f)), 0.6f));
        }
        return Shapes.Turned(new Material("floss") { Colour = new(Sugar, 1), Roughness = 1 }, 18, rings);
    }

    /// <summary>Three bites of somebody else's, and he has had enough.</summary>
    public static readonly Template HotDog = new Thing("HotDog", 0.4f, Stuff.Soft)
    {
        Use = ItemUse.Touch, Belongs = ItemPlace.Mouth, Parts = static it => Snack(it, VomitType.HotDog, Dough, bite: 34, hasTip: true),
    };

    /// <summary>Was a burger once. Nobody keeps it down.</summary>
    public static readonly Template OldFood = new Thing("OldFood", 0.4f, Stuff.Soft)
    {
        Use = ItemUse.Touch, Belongs = ItemPlace.Mouth, Parts = static it => Snack(it, VomitType.Normal, Mould, bite: 50, leavesPaper: true),
    };

    /// <summary>Nobody eats it. Everybody has to poke it.</summary>
    public static readonly Template Jelly =
        new Thing("Jelly", 9, Stuff.Soft)
        {
            Use = ItemUse.Carry, BreaksAt = 9, Punch = 2, Hurt = 4,
            Parts = static _ => [new Wobble { frequency = 2.6f }, new JellyLegs(), new StrikeTarget { middle = new(0, 0.35f, 0) }],
        };

    /// <param name="bite">Of 100: what a patron takes at once.</param>
    /// <param name="hasTip">It is gone with the first bite.</param>
    private static Component[] Snack(SceneObject it, VomitType comesUp, Vector3 crumbs, float bite, bool hasTip = false, bool leavesPaper = false)
    {
        var voice = it.Add(new AudioSource { SpatialBlend = 1, MinDistance = 3 });
        // Does not play by itself; the food below holds it as eatParticles. It hangs at the mouth
        // marker, or on the food itself where the model has none.
        var fallen = new ParticleSystem
        {
            shape = ParticleShape.Shard, playOnStart = false, loop = false, rate = 20, burst = 8, duration = 0.8f, life = (0.4f, 0.8f), speed = (0.4f, 1.4f),
            size = (0.03f, 0.07f),
            spread = 60, gravity = 0.8f, startColour = new(crumbs, 1), endColour = new(crumbs, 0.8f),
        };
        (it.Child("marker.mouth") ?? it).Add(new SceneObject("crumbs", fallen));
        // The phases follow the order of the model's children, not the numbers in their names:
        // phase.1 then phase.2 becomes phase.2, phase.1, whole. A model that lists them otherwise
        // is eaten in the wrong order, and one without a child called whole puts a null at the
        // end.
        var food = new EatableComponent
        {
            sendBarf = true, vomitType = comesUp, hasFirstBite = hasTip, shouldDestroyAfterEating = !leavesPaper, eatParticles = fallen,
            eatAudioManager = voice, eatSfx = Munch,
            progressPhases = [.. it.Children.Where(static c => c.Name.StartsWith("phase.", StringComparison.Ordinal)).Reverse(), it.Child("whole")!],
        };
        // Needs progressPhases filled first, because it adds one event for each phase and so keeps
        // the two lists equally long.
        foreach (var _ in food.progressPhases)
        {
            var bitten = new ProgressComponent.PhaseEvent { canReactivated = true };
            bitten.phaseEvent.Add(() => Drip(it, crumbs));
            food.phasesEvents.Add(bitten);
        }
        // One filter object serves both the feeler below and the returned components, so a change
        // to whom it accepts applies to both.
        var heads = new ItemComponentTargetFilter { targetableLayers = Toys.Patrons | Layers.Mask(Layers.Character), targetableBodyParts = BodyPartType.Head };
        Toys.Feel(it, "marker.mouth", 0.3f, new()
        {
            activationEventList = [OnGrab], deactivationEventList = [OnDrop], maxActivations = 0, filter = heads, sendNetworkEvents = true,
        });
        // With 100 as the whole, a bite of 34 finishes in three (34, 68, 102), where 33 would need
        // a fourth; a bite of 50 takes two.
        return
        [
            heads, food, new EaterComponent
            {
                activationEventList = [OnCollisionTriggerEnter], food = food, eatSpeed = bite, eatSfx = Munch,
                onEnemyEatingActivationType = OnCustomActionOne, onEnemyFinishedEatingActivationType = OnCustomActionTwo, dontCastWhenFoodFinished = true,
            },
            // and then he feels it
            new NPCExpressionComponent { activationEventList = [OnCustomActionOne], overrideEmotional = true, emotionType = EmotionType.Enthralled },
            new NPCExpressionComponent { activationEventList = [OnCustomActionTwo], overrideEmotional = true, emotionType = EmotionType.Disapproving },
        ];
    }

    /// <summary>What runs out at the other end, at each bite.</summary>
    private static void Drip(SceneObject food, Vector3 colour)
    {
        const float Reach = 6; // units down
        // Food without a BaseItem leaves no drips. The second comparison is for a clock that has
        // gone back: after a drip at 100, a call at 100.2 is too soon, but one at 5 goes through
        // instead of waiting for 100.3.
        if (food.Get<BaseItem>() is not { } item || Time.Now < lastDrip + Between && Time.Now >= lastDrip) return;
        // Stamped before the ray is cast, so a miss also uses up the interval, for other food as
        // well.
        lastDrip = Time.Now;
        // The food may itself lie on the props layer, so a hit on its own object is dropped, and
        // nothing further down is tried. The stain has half the crumbs' brightness.
        if (Physics.Ray(food.Position, -Vector3.UnitY, Reach, out var floor, Layers.Mask(Layers.Scene, Layers.PropsLayer)) && floor.Object != item.Object)
            Paint.On(floor, DecalShape.Drops, 0.45f, new(colour * 0.5f, 0.8f), 90);
    }

    private const float Between = 0.3f; // seconds
    /// <summary>
    /// Negative infinity lets the first drip through at whatever time it comes.
    /// </summary>
    private static float lastDrip = float.NegativeInfinity;
}
