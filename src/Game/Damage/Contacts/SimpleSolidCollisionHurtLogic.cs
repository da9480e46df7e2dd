namespace LastOrders;

/// <summary>On something that is shot or rolls: it breaks what it strikes hard enough, and hurts people.</summary>
public sealed class SimpleSolidCollisionHurtLogic : Component
{
    public enum HitDirection { NONE, DIRECTIONAL, UP, DOWN, DIRECTIONAL_AND_UP, DIRECTIONAL_AND_DOWN }

    /// <summary>Life that it costs everybody whom it meets, once, whatever the push. Without any it only breaks things.</summary>
    public float damage = 15;

    public uint layersToDestroy = Layers.Mask(Layers.PropsLayer);

    /// <summary>Units a second from which things on those layers may break.</summary>
    public float minHitForce = 5;

    /// <summary>From speed to push; and the square of the hardest one.</summary>
    public float hitMultiplier = 1, maxHitForce = 100000;

    public HitDirection hitDirection = HitDirection.DIRECTIONAL;
    public AudioClip[] hitSounds = [];

    /// <summary>What somebody does who is hit in the head.</summary>
    public ReactionData? projectileHeadshotReaction;

    /// <summary>Who is blamed.</summary>
    public EntityGrabber? entityGrabber;

    /// <summary>Never broken: the tool from which it comes.</summary>
    public List<SceneObject> excludedObjects { get; } = [];

    private readonly HashSet<Bipedal> struck = [];

    protected override void OnContactBegin(Contact contact)
    {
        float speed = contact.RelativeVelocity.Length();
        var met = contact.OtherObject;
        if ((layersToDestroy >> met.Layer & 1) != 0 && speed > minHitForce)
        {
            if (excludedObjects.Contains(met)) return;
            if (met.Get<objectController>() is { breakable: true } thing && speed >= thing.exploderSpeed
                && !thing.ignoreCollisionsWith.Contains(Object) && thing.CanExplode()) thing.ExplodeActivate(null);
        }
        if (damage <= 0 || Blow.SegmentOf(contact.Other) is not { ownerBipedal: Bipedal victim and not PlayerBip } part || !struck.Add(victim)) return;
        if (victim is EnemyBip { State: not EnemyState.Combat } calm) calm.startCombat(true);
        Hurt(victim, part, contact.Point, speed);
        Takes.Play(hitSounds, Object.Position, 1);
    }

    /// <summary>After the reaction: the victim reels once more from the same blow, and catches himself.</summary>
    private static void KnockoutCheck(HitFeedback feedback, Bipedal victim)
    {
        if (!victim.Exists() || victim.isDead || victim is AIBip) return;
        victim.startHurt(feedback, true, null, false);
        victim.endHurt();
    }

    private void Hurt(Bipedal victim, CWRigidBody part, Vector3 at, float speed)
    {
        var blow = new Blow(part, at, Push(at, speed), damage)
        {
            By = entityGrabber.OrNull()?.playerBip, Kind = BlowKind.Thing, IsSilent = hitSounds.Length > 0,
        };
        if (projectileHeadshotReaction is not { } reaction || part.partType != BodyPartType.Head)
        {
            blow.Land();
            return;
        }
        (blow.Answer, blow.Impulse) = (BlowAnswer.Nothing, default);
        if (!blow.Land() || victim.isNetworked) return;
        victim.PlayReaction(reaction);
        victim.emotionSystem.OrNull()?.Suffer();
        victim.After(reaction.AnimationDuration, () => KnockoutCheck(blow.Hit, victim));
    }

    private Vector3 Push(Vector3 at, float speed)
    {
        var back = Object.Position - at;
        back = back.LengthSquared() > 1e-8f ? Vector3.Normalize(back) : -Object.Forward;
        var way = hitDirection switch
        {
            HitDirection.DIRECTIONAL => back,
            HitDirection.UP => Vector3.UnitY,
            HitDirection.DOWN => -Vector3.UnitY,
            HitDirection.DIRECTIONAL_AND_UP => back + Vector3.UnitY,
            HitDirection.DIRECTIONAL_AND_DOWN => back - Vector3.UnitY,
            _ => default,
        };
        var push = way * speed * hitMultiplier;
        float most = MathF.Sqrt(Math.Max(0, maxHitForce));
        return push.Length() > most ? Vector3.Normalize(push) * most : push;
    }
}
