namespace LastOrders;

/// <summary>A pane in its frame: a hand breaks it, and so does whatever or whoever flies into it.</summary>
public class StaticDestructibleObject : Component, IDamageable
{
    public delegate void OnStaticDestructibleExplode();

    /// <summary>Share of the speed with which whoever strikes it flies on: the pane had stopped him before it knew that it was broken.</summary>
    private const float PassesWith = 0.8f;

    /// <summary>Units a second above which a strike breaks it.</summary>
    public float StartShatteringVelocity = 1;

    /// <summary>Units a second of its own from which a hand breaks it. Unset, a touch does; whoever only walks up to it or leans on it has none.</summary>
    public float leastHandSpeed;

    /// <summary>For those that break only at times; the pane itself doesn't ask.</summary>
    public bool shouldExplode = true;

    public AudioClip? explodeAudio;
    public bool isSpectator;

    public bool hasExploded { get; private set; }

    private ExploderObject? exploderObj;

    public event OnStaticDestructibleExplode? onStaticDestructibleExplode;

    protected sealed override void OnStart()
    {
        exploderObj = Get<ExploderObject>();
        if (exploderObj is not null) exploderObj.onExplodeHandler += OnExplosion;
        explodeAudio ??= Get<objectController>()?.explodeSoundClip;
        OnReady();
    }

    protected virtual void OnReady() { }

    public virtual void ReceiveDamage(int val) => Explode();
    public virtual void ReceiveDamage(Vector3 force, int damage) => Explode();
    public virtual void ReceiveDamage(Damage damage) => Explode();
    public virtual void ReceiveDamage(int damage, EffectInstance modifierData) => throw new NotImplementedException($"{this} takes no effects.");

    public virtual void Explode()
    {
        if (hasExploded) return;
        onStaticDestructibleExplode?.Invoke();
        hasExploded = true;
        if (!isSpectator) exploderObj.OrNull()?.Explode();
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (isSpectator || !GameGlobeData.isSettled || GameGlobeData.isLoading) return;
        var other = contact.OtherObject;
        bool isTouched = other.Get<HandPoint>() is { } hand && hand.handVelocity.Length() >= leastHandSpeed
            && Vector3.Distance(other.Position, contact.Point) < 1;
        bool isStruck = IsStriker(other) && contact.RelativeVelocity.Length() > StartShatteringVelocity && Object.Name != "window_fire_button";
        if (!isTouched && !isStruck) return;
        DiscoveryManager.DiscoveryFound(DiscoveryID.Shardz, whose: PlayerBip.WhoMoved(other));
        if (!hasExploded && contact.OtherBody is { IsKinematic: false } striker) striker.Velocity = striker.VelocityBeforeStep * PassesWith;
        Explode();
    }

    private static bool IsStriker(SceneObject other) =>
        other.Has<WindowBones>() || other.Has<ProjectileBehavior>() || other.Root.HasBelow<objectController>()
            || other.Root.GetBelow<Bipedal>() is not (null or PlayerBip);

    private void OnExplosion() => SoundManager.instance.OrNull()?.playSound(explodeAudio, Object.Position, 1);
}

/// <summary>On limbs that go through glass, whoever they belong to.</summary>
public sealed class WindowBones : Component;
