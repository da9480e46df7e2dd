namespace LastOrders;

/// <summary>A drink runs out when it is tilted, the emptier the farther. Who holds his mouth under it drinks.</summary>
public partial class objectController
{
    private const string PourSound = "drinkPour";

    /// <summary>From the player's head: only near it can a drop find his mouth.</summary>
    private const float NearHead = 1, AtLips = 0.6f;

    private const float Draught = 1.35f; // seconds in which a full one is drunk; poured out it takes its time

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

    /// <summary>Some of it has run out, or was drunk.</summary>
    public event Action? Poured;

    private ParticleSystem? drinkParticleSystem;
    private float currentPaticleDur;
    private bool drunkPaticlePlayed;

    /// <summary>Share of the drink that is still in it.</summary>
    public float DrinkLeft => shouldCreateDrinkParticles ? Math.Clamp(1 - currentPaticleDur / particlesDuration, 0, 1) : 0;

    /// <inheritdoc/>
    /// <remarks>Champagne sprays first, and can only then be poured: that is half of it each.</remarks>
    public virtual float Left
    {
        get
        {
            float drink = shouldCreateDrinkParticles ? DrinkLeft : 1;
            return shouldJetDrinkParticles ? (1 - currentJetDur / jetDuration + drink) / 2 : drink;
        }
        set
        {
            float drink = shouldJetDrinkParticles ? Math.Min(1, value * 2) : value;
            currentPaticleDur = particlesDuration * (1 - drink);
            ShowDrink();
            if (!shouldJetDrinkParticles) return;
            currentJetDur = jetDuration * Math.Min(1, 2 - value * 2);
            (jetBullet.OrNull() ?? Object.Child("jatBullet"))?.Destroy();
            jetBullet = null;
        }
    }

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
        RunToTheRim(upright);
        const float Tips = 0.8f;
        bool isTipped = currentPaticleDur < particlesDuration && upright < Tips;
        if (isTipped) drops.collides = drops.lies > 0;
        bool isDrunk = isTipped && IsDrunk(drops); // to the last drop, also while he looks down
        if (!isDrunk && !(isTipped && upright < Tips - 1.3f * currentPaticleDur / particlesDuration))
        {
            if (!drunkPaticlePlayed) return;
            drunkPaticlePlayed = false;
            drops.Stop();
            SoundManager.instance.OrNull()?.stopSound(Object, PourSound);
            Poured?.Invoke();
            return;
        }
        currentPaticleDur += Time.Delta * (isDrunk ? Math.Max(1, particlesDuration / Draught) : 1);
        ShowDrink();
        if (isDrunk) drops.Stop(); // or his friends see it run down his shirt
        else if (!drops.IsPlaying) drops.Play();
        if (drunkPaticlePlayed) return;
        drunkPaticlePlayed = true;
        if (!isExploding) SoundManager.instance.OrNull()?.PlaySound(drinkSoundClip, Object, PourSound, isLoop: true);
    }

    private void ShowDrink()
    {
        if (liquid.Exists()) liquid.LocalScale = new(1, MathF.Max(DrinkLeft, 0.02f), 1);
    }

    private float? foot; // where the drink stands in its glass

    /// <summary>In a tipped glass the rest lies at the rim, not at the raised bottom. What has a neck keeps it below that.</summary>
    private void RunToTheRim(float upright)
    {
        const float Begins = 0.35f, Ends = -0.15f, Open = 0.75f; // how upright it is; a rim as wide as so much of the drink
        if (!liquid.Exists() || upDirection != 1 || liquid.Get<View>()?.Mesh is not { Bounds: var drink }) return;
        if (new Vector2(drinkPoint.X, drinkPoint.Z).Length() < drink.Size.X / 2 * Open) return;
        foot ??= liquid.LocalPosition.Y;
        float room = MathF.Max(0, drinkPoint.Y - foot.Value - drink.Max.Y * liquid.LocalScale.Y);
        liquid.LocalPosition = liquid.LocalPosition with { Y = foot.Value + room * Math.Clamp((Begins - upright) / (Begins - Ends), 0, 1) };
    }

    private static bool IsDrunk(ParticleSystem drops)
    {
        foreach (var drinker in GameManager.instance!.players)
            if (drinker.Exists() && drinker.controller?.head.OrNull() is { } head && Offer(drops, drinker, head)) return true;
        return false;
    }

    /// <summary>With the spout at the drinker's mouth the drops are past his face before they could meet it.</summary>
    /// <returns>It is there.</returns>
    private static bool Offer(ParticleSystem drops, PlayerBip drinker, CWRigidBody head)
    {
        var (spout, face) = (drops.Object.Position, head.Get<Collider>()!);
        if (Vector3.Distance(face.Bounds.Center, spout) >= NearHead) return false;
        drops.collides = true;
        if (Vector3.Distance(face.ClosestPoint(spout), spout) >= AtLips) return false;
        drinker.ResponsParticleCollision(head, drops.Object);
        return true;
    }

    private ParticleSystem? AtSpout(Template effect, Quaternion turn)
    {
        var made = effect.Make(Object.ToWorld(drinkPoint), turn, Object);
        made.Layer = Object.Layer;
        return made.GetBelow<ParticleSystem>();
    }

    // Champagne sprays after it has been shaken; blowers and extinguishers blow while they are held or used.

    private const float RampRate = 50, HardShake = 150;     // drops a second while it starts; units/s²

    public bool shouldJetDrinkParticles, playJetOnGrab;
    public Template? jetParticles;

    /// <summary>Seconds that it lasts, and until it has its full strength.</summary>
    public float jetDuration, jetParticlesAudioDelay = 1;

    /// <summary>Degrees around x, y and z; for models without a muzzle.</summary>
    public Vector3 drinkRotation;

    public AudioClip? jetStartSoundClip, jetSoundClip;

    protected ParticleSystem? jetParticleSystem;

    /// <summary>Nobody drinks from it yet: first it has to be shaken, and then it sprays.</summary>
    public bool IsSealed => shouldJetDrinkParticles && !playJetOnGrab && jetParticles is not null && currentJetDur < jetDuration;

    /// <summary>Something is coming out of it.</summary>
    public bool IsBlowing => jetParticleSystem.OrNull() is { IsPlaying: true };

    private SceneObject? jetBullet;
    protected float currentJetDur, jetRateOverTime;
    private float drinkShakeTimer;
    private Vector3 rbLastVelocity;

    /// <summary>For things that blow while a key is held.</summary>
    public void PlayJetParticles(bool value)
    {
        if (!playJetOnGrab || !jetParticleSystem.Exists()) return;
        Run(value ? startPlayJetParticles(jetParticlesAudioDelay) : stopPlayJetParticles(1, false));
    }

    public virtual IEnumerator<Wait> startPlayJetParticles(float startDelay)
    {
        if (jetParticleSystem.OrNull() is not { } jet || currentJetDur >= jetDuration) yield break;
        jet.rate = RampRate;
        jet.Play();
        yield return Wait.Seconds(startDelay);
        if ((playJetOnGrab && !isGrabbed) || !jet.Exists()) yield break;
        jet.rate = jetRateOverTime;
        LaunchCork();
        PlayJetSoundClip();
        if (kind.HasFlag(ThingKind.Extinguisher)) DiscoveryManager.DiscoveryFound(DiscoveryID.Gustz, whose: PlayerBip.WhoMoved(Object));
    }

    public virtual IEnumerator<Wait> stopPlayJetParticles(float stopDelay, bool _delete)
    {
        if (jetParticleSystem.OrNull() is not { } jet) yield break;
        jet.rate = 0;
        StopJetSound();
        yield return Wait.Seconds(stopDelay);
        if (currentJetDur < jetDuration && !_delete) jet.OrNull()?.Stop();
        else if (jet.Exists())
        {
            jet.Object.Destroy();
            jetParticleSystem = null;
        }
    }

    /// <summary>Spent for good: it broke, or its hose was cut.</summary>
    public void StopAndRemoveParticles()
    {
        jetParticleSystem.OrNull()?.Object.Destroy();
        (jetParticleSystem, jetParticles, currentJetDur) = (null, null, 0);
        StopJetSound();
    }

    public void PlayJetSoundClip()
    {
        SoundManager.instance.OrNull()?.PlaySound(jetStartSoundClip, Object, "jetStart");
        SoundManager.instance.OrNull()?.PlaySound(jetSoundClip, Object, "jetShoot", isLoop: true);
    }

    public void StopJetSound()
    {
        SoundManager.instance.OrNull()?.stopSound(Object, "jetShoot");
        SoundManager.instance.OrNull()?.stopSound(Object, "jetStart");
    }

    protected virtual void createJetParticles()
    {
        if (jetParticles is null) return;
        jetBullet = Object.Child("jatBullet");
        if (jetBullet?.Get<BoxCollider>() is { } cork) cork.Enabled = false;
        var turn = Quaternion.CreateFromYawPitchRoll(float.DegreesToRadians(drinkRotation.Y),
            float.DegreesToRadians(drinkRotation.X), float.DegreesToRadians(drinkRotation.Z));
        jetParticleSystem = Object.Below("marker.muzzle") is { } muzzle ? jetParticles.Make(muzzle).GetBelow<ParticleSystem>() : AtSpout(jetParticles, turn);
        jetRateOverTime = jetParticleSystem?.rate ?? 0;
    }

    private void UpdateJet()
    {
        if (!jetParticleSystem!.IsPlaying || jetParticleSystem.rate <= jetRateOverTime - 10)
        {
            if (!playJetOnGrab && entityGrabber is { playerBip.isNetworked: false } && !jetParticleSystem.IsPlaying) Shake();
            return;
        }
        if (currentJetDur >= jetDuration) return;
        currentJetDur = Math.Min(jetDuration, currentJetDur + Time.Delta);
        if (currentJetDur >= jetDuration) Run(stopPlayJetParticles(1, false));
    }

    /// <summary>
    /// Shaken hard for a fifth of a second, it bursts out a tenth later. Whoever holds it tells the others: a friend's hand seems to shake even
    /// when he only walks.
    /// </summary>
    private void Shake()
    {
        if (rb.OrNull() is not { } body) return;
        var acceleration = (body.Velocity - rbLastVelocity) / World.StepSeconds;
        rbLastVelocity = body.Velocity;
        if (drinkShakeTimer >= 0.2f || acceleration.Length() > HardShake) drinkShakeTimer += Time.Delta;
        if (drinkShakeTimer < 0.3f) return;
        Run(startPlayJetParticles(jetParticlesAudioDelay));
        ThingDeeds.sendStartChampagneShoot(this);
    }

    /// <summary>The cork flies, and hits like any other thing.</summary>
    private void LaunchCork()
    {
        if (jetBullet.OrNull() is not { } cork) return;
        jetBullet = null;
        cork.SetParent(null);
        if (cork.Get<BoxCollider>() is { } solid)
        {
            solid.Enabled = true;
            ZUPUtils.IgnoreCollisionBetweenColliderArray([solid], Object.GetAllBelow<Collider>(), true); // it would break its own bottle
        }
        var body = cork.Add(new RigidBody { Mass = 6, IsContinuous = true });
        cork.Add(new objectController { isGrabbed = true, entityGrabber = entityGrabber, enableHit = true, shouldFullUpdate = true });
        body.AddImpulse(UpAxis * 50);
    }
}
