namespace LastOrders;

/// <summary>What a hard knock leaves in the air: dust where something heavy falls, chips where wood meets things, and stars round a head.</summary>
public sealed class KnockEffects : Component
{
    private const float Hard = 4, OnHeads = 7;  // units a second
    private const float Heavy = 8;              // kg that raise dust
    private const float Pause = 0.3f;           // seconds

    private static ParticleSystem? groundFX, propFX, headFX;

    /// <summary>It splinters.</summary>
    public bool isWooden;

    private RigidBody? body;
    private float next;

    static KnockEffects() => World.Renews(typeof(KnockEffects));

    /// <summary>How many of them were seen.</summary>
    public int Shown { get; private set; }

    protected override void OnStart() => body = Get<RigidBody>();

    protected override void OnContactBegin(Contact contact)
    {
        float speed = contact.RelativeVelocity.Length();
        if (speed < Hard || Time.Now < next || body is null) return;
        var other = contact.Other.Object;
        if (other.IsGround && body.Mass >= Heavy) Show(groundFX = Known(groundFX, Dust), 14, contact);
        else if (other.Name == "head" && speed > OnHeads && other.Get<CWRigidBody>()?.ownerBipedal is not null) Show(headFX = Known(headFX, Stars), 7, contact);
        else if (isWooden && contact.OtherBody is not null && other.Layer == Layers.PropsLayer) Show(propFX = Known(propFX, Chips), 9, contact);
    }

    private void Show(ParticleSystem effect, int count, Contact contact)
    {
        next = Time.Now + Pause;
        Shown++;
        effect.Object.SetPose(contact.Point, Rotations.Facing(Vector3.UnitY));
        effect.Emit(count);
    }

    private static ParticleSystem Known(ParticleSystem? known, Func<ParticleSystem> make)
    {
        if (known.Exists()) return known;
        var made = make();
        Scenes.Add(new SceneObject("knocks", made));
        return made;
    }

    private static ParticleSystem Dust() => new()
    {
        shape = ParticleShape.Smoke, life = (0.5f, 1.1f), speed = (0.6f, 2.4f), size = (0.25f, 0.5f), growth = 2.2f, spread = 85, drag = 2.5f, gravity = 0.02f,
        startColour = new(0.62f, 0.56f, 0.48f, 0.32f), endColour = new(0.6f, 0.55f, 0.48f, 0), playOnStart = false,
    };

    private static ParticleSystem Chips() => new()
    {
        shape = ParticleShape.Drop, life = (0.5f, 0.9f), speed = (2, 5), size = (0.03f, 0.07f), spread = 70, gravity = 1,
        startColour = new(0.72f, 0.5f, 0.28f, 1), endColour = new(0.6f, 0.42f, 0.24f, 1), playOnStart = false,
    };

    private static ParticleSystem Stars() => new()
    {
        shape = ParticleShape.Star, glows = true, life = (0.5f, 0.9f), speed = (1.5f, 3), size = (0.14f, 0.24f), spread = 80, drag = 2,
        startColour = new(1, 0.85f, 0.25f, 0.95f), endColour = new(1, 0.6f, 0.1f, 0), playOnStart = false,
    };
}
