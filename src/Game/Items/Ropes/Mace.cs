namespace LastOrders;

/// <summary>The head of a mace: sings as it flies, and strikes until its chain gives way. Then it is a heavy ball on the floor.</summary>
public sealed class Mace : DamageEnemyOnCollide
{
    private const float Fades = 0.03f; // loudness from the square of its speed

    public SceneObject? maceGrip;
    public required AudioClip[] hitSound;
    public AudioClip? breakSound;

    /// <summary>What rings when it is struck.</summary>
    public uint layersToCountHit = Layers.Mask(Layers.Scene, Layers.PropsLayer, Layers.EnemyRole);

    /// <summary>On people and things. More than the indestructible.</summary>
    public int hitsToBreak = 4;

    public AudioSource? swingAudioSource;

    private FlyingEnd end = null!;

    protected override void OnStart()
    {
        end = Get<FlyingEnd>()!;
        end.WasSetOff += Break;
    }

    protected override void OnFrame()
    {
        if (swingAudioSource is { } song && Get<RigidBody>() is { } body) song.Volume = Math.Clamp(body.Velocity.LengthSquared() * Fades - 0.4f, 0, 0.6f);
    }

    protected override void OnContactBegin(Contact contact)
    {
        int before = hitsOnEnemy;
        base.OnContactBegin(contact);
        if (hitsOnEnemy > before) DiscoveryManager.DiscoveryFound(DiscoveryID.Antiquez, whose: PlayerBip.WhoMoved(maceGrip.OrNull() ?? Object));
        float speed = contact.RelativeVelocity.Length();
        if (speed > 2 && contact.OtherObject != maceGrip && (layersToCountHit >> contact.OtherObject.Layer & 1) != 0)
            SoundManager.instance.OrNull()?.playSound(Takes.Another(hitSound), contact.Point, Math.Min(1, speed / 15));
        if (hits >= hitsToBreak && end.IsOurs && !GameGlobeData.GetWeaponsModeOn()) end.SetOff();
    }

    private void Break()
    {
        SoundManager.instance.OrNull()?.playSound(breakSound, Object.Position, 1);
        swingAudioSource?.Destroy();
        Destroy();
    }
}

/// <summary>Either half of a nunchaku. Nobody clears one away while the other is in a hand, and the free hand takes the other.</summary>
public sealed class NunchakuController : TwoHanded
{
    public objectController? otherObjectController => other.OrNull()?.objectController;

    protected override bool CheckIfIsGrabbed() => isGrabbed || otherObjectController?.isGrabbed == true;
}

/// <summary>The chain between the halves only tears while two hands pull at it.</summary>
public sealed class NunchakuJointController : Component
{
    /// <summary>N.</summary>
    public float jointBreakForce = 2500;

    protected override void OnStep()
    {
        if (Get<FlyingEnd>() is not { Chain: { IsTorn: false } chain } end) return;
        bool isPulled = end is { IsOurs: true, Handle.IsGrabbed: true } && Get<GrabbableEntity>()?.IsGrabbed == true;
        float strength = isPulled ? jointBreakForce : float.PositiveInfinity;
        if (chain.Strength != strength) chain.Strength = strength;
    }
}

/// <summary>The flying half hurts, until so many blows have worn its chain through.</summary>
public sealed class NunchakuDamage : DamageEnemyOnCollide
{
    public int hitsToBreak = 25;

    protected override void OnFrame()
    {
        if (hitsOnEnemy == hitsToBreak && !GameGlobeData.GetWeaponsModeOn() && Get<FlyingEnd>() is { IsOurs: true, IsSetOff: false } end) end.SetOff();
    }
}

/// <summary>A thing with a second place to hold: the end of a lash, a pouch, the other cuff. It is a thing of its own, and the free hand takes it.</summary>
public class TwoHanded : objectController
{
    public GrabbableEntity? other;

    public override GrabbableEntity? OtherGrip => other is { IsGrabbed: false } free && free.Exists() ? free : null;

    protected override void OnFrame()
    {
        base.OnFrame();
        SwingOut(other is { IsGrabbed: true });
    }

    public override void DeleteItem()
    {
        base.DeleteItem();
        other.OrNull()?.Object.Destroy();
    }
}

/// <summary>Wears together with its lash: what is knocked about long enough tears.</summary>
public sealed class LashHandle : TwoHanded
{
    public VerletChain? lash;

    protected override void Weaken(Contact? contact, bool isHitEnemy)
    {
        if (lash.OrNull() is not { isBroken: false } whole)
        {
            base.Weaken(contact, isHitEnemy);
            return;
        }
        isExploding = true;
        whole.Weaken();
    }
}
