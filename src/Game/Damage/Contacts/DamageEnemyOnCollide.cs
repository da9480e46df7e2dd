namespace LastOrders;

/// <summary>Hurts whoever it strikes fast enough: swung on a chain, or falling from a roof. Counts its hits for those built on it.</summary>
public class DamageEnemyOnCollide : Component
{
    /// <summary>From the speed at which both meet to the push, N·s: below 0 along its own way. And the most it can be.</summary>
    public float forceMultiplier = -300, maxForceMagnitude = 1200;

    /// <summary>The square of that speed, in units a second.</summary>
    public float minRelativeVelocityToCauseDamage = 12;

    public bool applyEnemyDamageJustOnce;
    public AudioClip? hitSoundClip;

    /// <summary>What is held, if that isn't the thing itself: whoever had it last is blamed.</summary>
    public GrabbableEntity? striker;

    /// <summary>Seconds without hits after one.</summary>
    public float hitTimer = 0.5f;

    /// <summary>On people and on things.</summary>
    public int hits { get; protected set; }

    public int hitsOnEnemy { get; protected set; }
    public bool canHit { get; private set; } = true;

    private GrabbableEntity? Held => striker.OrNull() ?? Object.GetAbove<GrabbableEntity>();

    protected override void OnContactBegin(Contact contact)
    {
        if (!canHit || Held is { } thing && thing.GetLastEntityGrabber() is null) return; // nobody has had it yet: he has only kicked it
        bool isHard = contact.RelativeVelocity.LengthSquared() >= minRelativeVelocityToCauseDamage;
        if (isHard && (hits == 0 || !applyEnemyDamageJustOnce) && Blow.SegmentOf(contact.Other) is { ownerBipedal: Bipedal victim and not PlayerBip } part)
        {
            Hurt(victim, part, contact);
            canHit = false;
            After(hitTimer, () => canHit = true);
            hits++;
            hitsOnEnemy++;
        }
        if (contact.OtherObject.Layer == Layers.PropsLayer && contact.OtherObject != Object.Parent) hits++;
    }

    protected virtual void OnHitSound(Contact contact) =>
        SoundManager.instance.OrNull()?.playSound(hitSoundClip, Object.Position, objectController.LoudnessOf(contact));

    private void Hurt(Bipedal victim, CWRigidBody part, Contact contact)
    {
        OnHitSound(contact);
        if (victim.isHurting) return;
        var push = (contact.RelativeVelocity * forceMultiplier).AtMost(maxForceMagnitude);
        var held = Held;
        var whoever = Conduit.IsGuest ? null : PlayerBip.Local; // what falls does so for everybody: it strikes once
        var blow = new Blow(part, contact.Point, push, victim.Object.IsActive ? null : 0) // it only wakes a sleeper
        {
            By = held?.GetLastEntityGrabber()?.playerBip ?? whoever, Kind = BlowKind.Thing,
            IsSilent = hitSoundClip is not null, Scores = true,
            IsAccident = held?.GetCurrentEntityGrabber()?.GetHandPoint() is { HasSwung: false }, // it only hung there, and he went by
        };
        if (blow.Land() && held?.GetCurrentEntityGrabber() is { playerBip.isNetworked: false } hand) hand.GetHandPoint()?.Feel(contact, blow.Hit);
    }
}
