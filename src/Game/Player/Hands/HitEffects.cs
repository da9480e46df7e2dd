namespace LastOrders;

/// <summary>A blow that lands flashes, throws sparks and sweat, and a heavy one a ring. Stands beside the hand's <see cref="HandPoint"/>.</summary>
public sealed class HitEffects : Component
{
    private const float Nearer = 0.55f; // a fist sinks into clothes: its flash must not

    private readonly ParticleSystem flash = new()
    {
        shape = ParticleShape.Star, glows = true, life = (0.07f, 0.09f), speed = (0, 0), growth = 1.5f,
        startColour = new(1, 0.62f, 0.26f, 0.85f), endColour = new(1, 0.4f, 0.1f, 0), playOnStart = false,
    };

    private readonly ParticleSystem glow = new()
    {
        shape = ParticleShape.Soft, glows = true, life = (0.11f, 0.11f), speed = (0, 0), size = (1.3f, 1.3f),
        startColour = new(1, 0.42f, 0.14f, 0.5f), endColour = new(1, 0.3f, 0.08f, 0), playOnStart = false,
    };

    private readonly ParticleSystem sparks = new()
    {
        shape = ParticleShape.Spark, glows = true, life = (0.12f, 0.28f), speed = (5, 14), size = (0.05f, 0.09f), spread = 75, stretch = 0.05f,
        gravity = 0.5f, drag = 4, startColour = new(1, 0.58f, 0.22f, 1), endColour = new(1, 0.4f, 0.1f, 0), playOnStart = false,
    };

    private readonly ParticleSystem sweat = new()
    {
        shape = ParticleShape.Drop, life = (0.3f, 0.6f), speed = (2, 6), size = (0.015f, 0.035f), spread = 60, stretch = 0.02f,
        gravity = 0.9f, startColour = new(0.9f, 0.95f, 1, 0.5f), endColour = new(0.9f, 0.95f, 1, 0), playOnStart = false,
    };

    private readonly ParticleSystem ring = new()
    {
        shape = ParticleShape.Ring, glows = true, life = (0.16f, 0.16f), speed = (0, 0), size = (0.8f, 0.8f), growth = 4,
        startColour = new(1, 0.6f, 0.3f, 0.3f), endColour = new(1, 0.5f, 0.2f, 0), playOnStart = false,
    };

    private SceneObject? place;

    protected override void OnEnabled()
    {
        place ??= Scenes.Add(new SceneObject("hit effects", glow, flash, sparks, sweat, ring));
        if (Get<HandPoint>() is { } hand) hand.Landed += Burst;
    }

    protected override void OnDisabled()
    {
        if (Get<HandPoint>() is { } hand) hand.Landed -= Burst;
    }

    protected override void OnDestroyed() => place.OrNull()?.Destroy();

    /// <param name="away">From the struck body towards the fist.</param>
    /// <param name="strength">1 is a heavy blow.</param>
    public void Show(Vector3 point, Vector3 away, float strength)
    {
        if (!place.Exists()) return;
        if (Camera.Main.OrNull()?.Object is { } eye) point += Vector3.Normalize(eye.Position - point) * Nearer;
        place.SetPose(point, Rotations.Facing(away));
        flash.size = (0.3f + 0.45f * strength, 0.4f + 0.55f * strength); // the struck face is what one wants to see
        if (strength > 0.5f) glow.Emit(1);
        flash.Emit(1);
        sparks.Emit((int)(14 * strength));
        sweat.Emit((int)(8 * strength));
        if (strength >= 1) ring.Emit(1);
    }

    private void Burst(Contact contact, HitFeedback feedback)
    {
        if (!feedback.isBlocked) Show(contact.Point, contact.Normal, float.Lerp(0.2f, 1.6f, feedback.Strength));
    }
}
