namespace LastOrders;

/// <summary>Striking others with anything but the hands, and who is near enough to be awake.</summary>
public partial class PlayerBip
{
    private const float OneSoundWithin = 0.5f; // real seconds on the same target

    public Regard Regard => field ??= new(this);

    private readonly List<Bipedal> targetEnemys = [];
    private float timeLastHit = -OneSoundWithin;
    private SceneObject? lastHitObject;

    /// <summary>A head-butt has met somebody: on an arm it only pushes, on the rest it hurts, once.</summary>
    public override void ResponseHitOthersFeedback(HitFeedback feedback, ContactPointInfo cp)
    {
        base.ResponseHitOthersFeedback(feedback, cp);
        if (isNetworked || feedback.hasHit || cp.collider2.OrNull() is not { } struck) return;
        if (!struck.Object.IsTrunk || struck.Object.Get<CWRigidBody>()?.ownerBipedal.OrNull() is not { } other || other == this) return;

        string part = feedback.feedbackARB?.bodyName ?? "";
        if (part.Contains("Arm") || part.Contains("LowerLeg"))
        {
            if (feedback.isBlocked) return;
            struck.Body?.AddImpulseAt(feedback.force * 0.8f, cp.cp);
            playSounds(cp);
            feedback.isBlocked = true;
            return;
        }
        playSounds(cp);
        feedback.hasHit = true;
        if (other is PlayerBip { enableHurt: false } || other is PlayerBip && !part.Contains("head", StringComparison.OrdinalIgnoreCase)) return;
        new Blow(feedback, cp.cp)
        {
            By = this, IsSilent = true, Scores = !feedback.isPush, Damage = feedback.isPush ? 0 : feedback.damage,
            Impulse = feedback.isPush ? default : Away(other, feedback.force, other is PlayerBip ? 0.5f : 0.3f),
        }.Land();
    }

    /// <summary>
    /// This player's fist is on its way to another one, or in a fight to nobody, and none to this one; or he has aimed at another one. Of his fists
    /// a friend tells himself.
    /// </summary>
    public bool MeansSomebodyElse(Bipedal struck, BlowKind with)
    {
        var (left, right) = (leftTEntityGrabber.OrNull()?.GetHandPoint(), rightEntityGrabber.OrNull()?.GetHandPoint());
        if (left?.meant == struck || right?.meant == struck) return false;
        return (left?.meant ?? right?.meant) is not null || Fray.IsSought(this) && (left is { Swings: true } || right is { Swings: true })
            || with != BlowKind.Limb && Regard.MeansSomebodyElse(struck);
    }

    /// <summary>Turns a blow a little away from the one who strikes.</summary>
    private Vector3 Away(Bipedal other, Vector3 force, float share)
    {
        var away = (other.GetRootPosition() - GetRootPosition()) with { Y = 0 };
        return away == default ? force : force + Vector3.Normalize(away) * (force.Length() * share);
    }

    private void playSounds(ContactPointInfo cp)
    {
        var struck = cp.collider2!.Object;
        if (Time.RealNow - timeLastHit < OneSoundWithin && struck == lastHitObject) return;
        (timeLastHit, lastHitObject) = (Time.RealNow, struck);
        var sound = struck.Name.Contains("head", StringComparison.OrdinalIgnoreCase) ? SoundManager.SoundType.Face
            : struck.Name.Contains("Arm") ? SoundManager.SoundType.blockArm : SoundManager.SoundType.Body;
        SoundManager.instance.OrNull()?.PlaySound(sound, cp.cp);
    }

    /// <summary>Patrons mind the local player; the host's mind everybody.</summary>
    private bool IsMinded => !isNetworked || Conduit.IsHost;

    /// <summary>A patron came near: his muscles wake, unless enough others are awake.</summary>
    public void addTargetEnemy(Bipedal target)
    {
        if (targetEnemys.Contains(target)) return;
        if (GameManager.instance.OrNull()?.Quarrel.checkActiveEnemyCount() >= GameGlobeData.getLimitActiveCharacterCount()) return;
        if (target is EnemyBip npc && IsMinded) npc.WakeUp();
        targetEnemys.Add(target);
    }

    /// <summary>The patron is far again and may sleep, if he only stands about.</summary>
    public void removeTargetEnemy(Bipedal target)
    {
        if (!targetEnemys.Remove(target)) return;
        bool idles = target is EnemyBip { State: EnemyState.Hangingout, actingThroughPhysics: false, isWalkToAim: false };
        if (idles && IsMinded && target is EnemyBip npc && npc.isInSpot()) npc.TryDeactivateEnemy(Object.Root);
    }
}
