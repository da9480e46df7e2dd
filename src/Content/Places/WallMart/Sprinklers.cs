namespace LastOrders.Content;

/// <summary>Water from the ceiling, for half a minute. Whoever gets it in the eyes can't fight, and some slip.</summary>
internal static class Sprinklers
{
    private const float Seconds = 28, Ceiling = 9.3f, Wide = 12;

    /// <summary>Where one of the pipes drips along the wall, of all places.</summary>
    public static readonly Vector3 Leak = new(26.75f, Ceiling, -8.7f);

    private static readonly ReactionData drenched = new SimpleReactionData
    {
        name = "Drenched ReactionCausingParticle", AnimationName = "GetHit08", AnimationDuration = 2.5f, canOverrideItself = false,
        chanceToFallDownAfterReaction = 4, fallingAnimation = "TauntArmsWide", dialogType = DialogType.BeingHit,
    };

    public static readonly Template Spray = new("Spray", static () =>
    {
        var spray = new SceneObject("Spray", new SimpleTimedObjectRemoverLogic { secondsToWaitUntilDestruction = Seconds }, new DisableFog());
        foreach (float x in (float[])[-3, 8, 19])
            foreach (float z in (float[])[-7, 7])
                spray.Add(Head(new(x, Ceiling, z)));
        spray.Add(new SceneObject("Water", new ParticleSystem
        {
            rate = 50, life = (1.2f, 1.3f), speed = (0.2f, 0.6f), size = (0.04f, 0.07f), spread = 12,
            gravity = 0.7f, stretch = 0.05f, collides = true, diesOnHit = true, collidesWith = Layers.Mask(Layers.Scene),
        }, new ParticleRenderer { liquid = Liquid.Water })
        { LocalPosition = Leak - Vector3.UnitX * 0.15f, LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.PI / 2) });
        return spray;
    });

    private static SceneObject Head(Vector3 at) => new("sprinkler", new ParticleSystem
    {
        shape = ParticleShape.Drop, loop = false, duration = Seconds - 2, rate = 150, most = 260, life = (0.9f, 1.3f), speed = (2, 6), size = (0.025f, 0.06f),
        spread = 100, gravity = 0.7f, stretch = 0.07f, startColour = new(0.75f, 0.88f, 0.95f, 0.5f), endColour = new(0.75f, 0.88f, 0.95f, 0.2f), bounce = 0.12f,
    }, new ParticlePlaneSetter(), new BoxCollider { Size = new(Wide * 0.8f, Wide, 8), Center = new(0, 0, 5), IsTrigger = true },
        new SprinklerCollision { fireSprinklerData = drenched }, new Gusts(), new DamageVisualEffectDealer { element = Element.Water })
    {
        LocalPosition = at, LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.PI / 2),
    };

    /// <summary>The pressure comes and goes: whoever has just wiped his eyes and stands in the spray gets it in the face again.</summary>
    private sealed class Gusts : Component
    {
        private const float Lasts = 1, Sinks = 0.1f; // seconds

        protected override void OnStart() => Run(Blow(Get<BoxCollider>()!));

        private static IEnumerator<Wait> Blow(BoxCollider spray)
        {
            while (true)
            {
                yield return Wait.Seconds(Lasts);
                spray.Enabled = false;
                yield return Wait.Seconds(Sinks);
                spray.Enabled = true;
            }
        }
    }
}
