using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders;

/// <summary>Food that is put together from parts: the player eats it with his mouth, a patron by <see cref="EaterComponent"/>.</summary>
public sealed class EatableComponent : ProgressComponent, IEatable, ISupply
{
    private const float Hasty = 20;
    private const float Crumb = 3;  // of 100: so much less a friend's copy may have left

    /// <summary>Too much for whoever has had the last bite.</summary>
    public bool sendBarf;
    public VomitType vomitType;

    /// <summary>The first tenth is gone at once.</summary>
    public bool hasFirstBite;
    public bool shouldDestroyAfterEating = true, sendActivationEvent = true, useParticles = true, useSound = true;

    public ParticleSystem? eatParticles;
    public AudioSource? eatAudioManager;
    public AudioClip? eatSfx;

    private PlayerDrinkManager? _manager;
    private bool isOver;

    /// <summary>The mouth may begin at any time.</summary>
    public bool isBeingEaten => false;

    /// <inheritdoc/>
    public float Left
    {
        get => Math.Max(0, currentAmount / 100);
        set
        {
            currentAmount = value * 100;
            isOver = GetIsFinished();
            ChangeMesh();
        }
    }

    public void OnEating(PlayerDrinkManager? manager)
    {
        ActivateComponent(false);
        _manager = manager;
        Crumble();
        PlaySound(eatSfx);
    }

    public void OnEatStopped()
    {
        DeactivateComponent(false);
        _manager = null; // the last bite may be a friend's
        eatParticles.OrNull()?.Stop();
    }

    /// <summary>Of what isn't destroyed, a friend who has eaten it up holds the paper only.</summary>
    public override void DeactivateComponent(bool fromNetwork)
    {
        base.DeactivateComponent(fromNetwork);
        if (fromNetwork && !shouldDestroyAfterEating && currentAmount < Crumb) UpdateMeshOverProgress(Crumb);
    }

    protected override void OnFrame()
    {
        int phase = GetCurrentProgressPhase();
        UpdateMeshOverProgress(progressSpeed * Time.Delta * (hasFirstBite && currentAmount >= 90 ? Hasty : 1));
        if (phase != GetCurrentProgressPhase()) PlaySound(eatSfx);
        CheckFinished(null);
    }

    /// <summary>A patron bites off so much.</summary>
    public void Bite(float amount, Bipedal eater, AudioClip? sound)
    {
        UpdateMeshOverProgress(amount);
        Crumble();
        PlaySound(sound);
        CheckFinished(eater);
    }

    private void CheckFinished(Bipedal? eater)
    {
        if (!GetIsFinished() || isOver) return;
        isOver = true;
        Finish(eater);
        if (shouldDestroyAfterEating) baseItem!.DestroyItem();
        else DeactivateComponent(false);
    }

    private void Finish(Bipedal? eater)
    {
        if (eater is null)
        {
            if (sendBarf) _manager.OrNull()?.SendBarf((int)vomitType);
            return;
        }
        if (sendActivationEvent) Raise(OnEnemyFinishedEating, new[] { eater.Object });
        if (sendBarf && eater is EnemyBip { isNetworked: false } patron) patron.SendEnemyBarf((int)vomitType); // others have other stomachs
    }

    private void Crumble()
    {
        if (!useParticles || GetIsFinished() || eatParticles.OrNull() is not { } crumbs) return;
        crumbs.Stop();
        crumbs.Play();
    }

    private void PlaySound(AudioClip? clip)
    {
        if (!useSound || clip is null || eatAudioManager.OrNull() is not { } voice) return;
        voice.Stop();
        voice.Clip = clip;
        voice.Play();
    }
}

/// <summary>Lets a patron bite off something whenever an event is about him.</summary>
public sealed class EaterComponent : ItemComponent
{
    private const float Chews = 0.8f; // seconds on each bite

    public EatableComponent? food;

    /// <summary>Of 100, with every bite.</summary>
    public float eatSpeed = 50;
    public AudioClip? eatSfx;

    /// <summary>Raised with every bite, but perhaps not with the last one, which has an event of its own.</summary>
    public ActivationEventType? onEnemyEatingActivationType, onEnemyFinishedEatingActivationType;
    public bool dontCastWhenFoodFinished;

    private float lastBite = -Chews;

    public override void ActivateComponent(object? target)
    {
        if (GetVictimFromActivationTarget(target) is not { IsReacting: false } eater || food is not { } bitten || bitten.GetIsFinished()) return;
        if (Time.Now < lastBite + Chews) return;
        lastBite = Time.Now;
        bitten.Bite(eatSpeed, eater, eatSfx);
        if (onEnemyEatingActivationType is { } each && !(dontCastWhenFoodFinished && bitten.GetIsFinished())) Raise(each, target);
        if (onEnemyFinishedEatingActivationType is { } last && bitten.GetIsFinished()) Raise(last, target);
    }
}
