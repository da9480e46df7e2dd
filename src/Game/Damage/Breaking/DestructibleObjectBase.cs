namespace LastOrders;

/// <summary>Furniture that breaks once. What stood on it falls.</summary>
public class DestructibleObjectBase : Component, IDamageable
{
    public delegate void OnStaticDestructibleExplode();

    private const float BreakingSeconds = 0.3f;

    public List<AudioClip> explodeAudios = [], groundHitAudios = [];

    /// <summary>Only looks broken to others: its pieces never fly here.</summary>
    public bool isSpectator;

    public bool isExploding { get; protected set; }
    public bool hasExploded { get; private set; }

    protected ExploderObject? exploderObj;
    protected RigidBody? rb;
    protected Collider? col;

    public event OnStaticDestructibleExplode? onStaticDestructibleExplode;

    protected override void OnCreated() => col = Get<Collider>();

    protected sealed override void OnStart()
    {
        rb = Get<RigidBody>();
        exploderObj = Get<ExploderObject>();
        if (exploderObj is not null) exploderObj.onExplodeHandler += PlayDestructionSound;
        if (explodeAudios.Count == 0 && Get<objectController>()?.explodeSoundClip is { } clip) explodeAudios.Add(clip);
        OnReady();
    }

    /// <summary>The end of the start-up, for those who build on this one.</summary>
    protected virtual void OnReady() { }

    public virtual void ReceiveDamage(int val) => Explode();
    public virtual void ReceiveDamage(Vector3 force, int damage) => Explode(force);
    public virtual void ReceiveDamage(Damage damage) => Explode(damage.force);
    public virtual void ReceiveDamage(int damage, EffectInstance modifierData) => throw new NotImplementedException($"{this} takes no effects.");

    public void Explode() => Explode(Vector3.Zero);

    public virtual void Explode(Vector3 force)
    {
        if (hasExploded) return;
        DropConnectedObjects();
        Break(force);
    }

    /// <summary>The physical part of it.</summary>
    public virtual void ExplodeActivate(Vector3 force)
    {
        if (isSpectator) return;
        isExploding = true;
        exploderObj.OrNull()?.Explode(force);
    }

    protected void Break(Vector3 force)
    {
        PlayDestructionSound();
        onStaticDestructibleExplode?.Invoke();
        hasExploded = true;
        if (col.Exists())
            Object.Add(new IgnoreCollisionWithLayer { bodyCollider = col, ignoreLayers = Layers.Mask(Layers.PlayerRole, Layers.Character, Layers.EnemyRole) });
        ExplodeActivate(force);
        if (Object.IsActive) After(BreakingSeconds, () => isExploding = false);
    }

    protected void DropConnectedObjects()
    {
        if (!col.Exists()) return;
        List<Collider> near = [];
        Physics.OverlapBox(col.Bounds.Center, col.Bounds.Size + new Vector3(0.5f), Quaternion.Identity, near, Layers.Mask(Layers.PropsLayer));
        foreach (var thing in near) thing.Object.GetAbove<objectController>()?.DisconnectFromScenario();
    }

    protected void PlayDestructionSound()
    {
        Takes.Play(explodeAudios, Object.Position, 1);
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (hasExploded && contact.Other.Object.IsGround && groundHitAudios.Count > 0)
            SoundManager.instance.OrNull()?.playSound(Takes.Another(groundHitAudios), Object.Position, 1);
    }
}

/// <summary>A piece of furniture that bursts into its pieces, a frame after the blow.</summary>
public sealed class DestructibleObject : DestructibleObjectBase
{
    public override void Explode(Vector3 force)
    {
        if (!hasExploded) Break(force);
    }

    public override void ExplodeActivate(Vector3 force)
    {
        if (exploderObj.Exists()) Run(BurstLater(force));
    }

    private IEnumerator<Wait> BurstLater(Vector3 force)
    {
        yield return Wait.Until(() => !isExploding);
        exploderObj.OrNull()?.Explode(force);
    }
}
