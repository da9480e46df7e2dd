namespace LastOrders;

/// <summary>A drink runs out when it is tilted, the emptier the farther. Who holds his mouth under it drinks.</summary>
public partial class objectController
{
    private const string PourSound = "drinkPour";

    /// <summary>From the player's head: only near it can a drop find his mouth.</summary>
    private const float NearHead = 1, AtLips = 0.5f;

    public bool shouldCreateDrinkParticles;

    /// <summary>What runs out of the spout, and for how many seconds when full.</summary>
    public Template? drinkParticles;

    public float particlesDuration = 1;

    /// <summary>Which of its axes points up when it stands: 0 right, 1 up, 2 forward.</summary>
    public int upDirection;

    /// <summary>The spout.</summary>
    public Vector3 drinkPoint;

    public AudioClip? drinkSoundClip;

    /// <summary>What is seen of the drink; its foot is at its own origin.</summary>
    public SceneObject? liquid;

    private ParticleSystem? drinkParticleSystem;
    private float currentPaticleDur;
    private bool drunkPaticlePlayed;

    /// <summary>Share of the drink that is still in it.</summary>
    public float DrinkLeft => shouldCreateDrinkParticles ? Math.Clamp(1 - currentPaticleDur / particlesDuration, 0, 1) : 0;

    private Vector3 UpAxis => upDirection switch { 0 => Object.Right, 2 => Object.Forward, _ => Object.Up };

    private void createDrinkParticles()
    {
        if (drinkParticles is null) return;
        drinkParticleSystem = AtSpout(drinkParticles, Quaternion.CreateFromAxisAngle(Vector3.UnitX, -MathF.PI / 2));
        (currentPaticleDur, drunkPaticlePlayed) = (0, false);
    }

    private void UpdatePouring()
    {
        if (drinkParticleSystem.OrNull() is not { } drops || (shouldJetDrinkParticles && currentJetDur < jetDuration)) return;
        float upright = UpAxis.Y;
        bool pours = currentPaticleDur < particlesDuration && upright < 0.8f - 1.3f * currentPaticleDur / particlesDuration;
        if (!pours)
        {
            if (!drunkPaticlePlayed) return;
            drunkPaticlePlayed = false;
            drops.Stop();
            SoundManager.instance.OrNull()?.stopSound(Object, PourSound);
            return;
        }
        drops.collides = false;
        if (GameManager.instance!.playerBip is { controller.head: { } head } drinker) Offer(drops, drinker, head);
        currentPaticleDur += Time.Delta;
        if (liquid.Exists()) liquid.LocalScale = new(1, MathF.Max(DrinkLeft, 0.02f), 1);
        if (drunkPaticlePlayed) return;
        drunkPaticlePlayed = true;
        drops.Play();
        if (!isExploding) SoundManager.instance.OrNull()?.PlaySound(drinkSoundClip, Object, PourSound, isLoop: true);
    }

    /// <summary>With the spout at his mouth the drops are past his face before they could meet it.</summary>
    private static void Offer(ParticleSystem drops, PlayerBip drinker, CWRigidBody head)
    {
        var (spout, face) = (drops.Object.Position, head.Get<Collider>()!);
        drops.collides = Vector3.Distance(face.Bounds.Center, spout) < NearHead;
        if (drops.collides && Vector3.Distance(face.ClosestPoint(spout), spout) < AtLips) drinker.ResponsParticleCollision(head, drops.Object);
    }

    private ParticleSystem? AtSpout(Template effect, Quaternion turn)
    {
        var made = effect.Make(Object.ToWorld(drinkPoint), turn, Object);
        made.Layer = Object.Layer;
        return made.GetBelow<ParticleSystem>();
    }
}
