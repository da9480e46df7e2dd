namespace LastOrders;

public partial class EnemyBip
{
    /// <summary>He follows whoever gives way, but not faster than one can see it coming.</summary>
    private const float LungeSpeed = 7, LungeSeconds = 0.31f;

    /// <summary>Between the middle of a head and the fist on it.</summary>
    private const float Cheek = 0.15f;

    public AIAnimation[] Offense = [];

    /// <summary>Set by cuffs: that hand can't strike.</summary>
    public SceneObject? leftHandLock, rightHandLock;

    private AIAnimation? currPunch;
    private HitFeedback? hitFeedback;

    /// <summary>Seconds since the blow's clip was over.</summary>
    private float fightingTimer;

    private void StartAttack()
    {
        float d = distanceToTargetPlayer;
        if (d < Near)
        {
            startDefenseWalk(DefenseWalkDirection.defense_jump_backward, false, false);
            return;
        }
        int band = Inside(middleHitDistance) ? 1 : Inside(farHitDistance) ? 2 : 0;
        var choices = Array.FindAll(Offense, a => a.range == band);
        if (choices.Length == 0) return;
        var attack = Chance.Pick(choices);
        if (startPunch(attack, false)) network.OrNull()?.SendStartPunch(attack.name, attack.range, attack.body);

        bool Inside(Vector2 distance) => d > distance.X && d < distance.Y;
    }

    public bool startPunch(AIAnimation attack, bool isForce)
    {
        if (!HasPuppetBeenSetup()) return false;
        if (!isForce && (isAttacking || !targetPlayer.Exists() || targetPlayer.isFallDown)) return false;
        if (leftHandLock.Exists() && attack.body is PunchBody.leftHand or PunchBody.doubleHand) return false;
        if (rightHandLock.Exists() && attack.body is PunchBody.rightHand or PunchBody.doubleHand) return false;

        femaleCombatTimer ??= Run(FleeAfterAWhile());
        StopLooking();
        currWalkDirection = DefenseWalkDirection.none;
        hitFeedback = new HitFeedback();
        fightingTimer = 0;
        currPunch = attack;
        controller?.gotoState(BipedalActions.punch1, true);
        isAttacking = true;
        animator!.CrossFadeFixed(attack.name, 0.12f);
        return true;
    }

    public bool isAttackPlaying() => Array.Exists(Offense, a => IsPlaying(a.name));

    private void UpdateAttack(PlayerBip target)
    {
        StopLooking();
        setDirectionWithTargetPosition(target.getPlayerHeadPosition());
        if (animator!.NormalizedTime < 0.2f && distanceToTargetPlayer < Near)
            startDefenseWalk(DefenseWalkDirection.defense_jump_backward, false, false);
        else if (currPunch is { } punch) Lunge(punch, target);
    }

    /// <summary>Bends the clip's own step so that his fist, and not his face, arrives at the player when it strikes.</summary>
    private void Lunge(AIAnimation punch, PlayerBip target)
    {
        var clip = Movements.All[punch.name];
        float now = animator!.NormalizedTime * clip.Seconds, left = clip.ImpactSeconds - now;
        if (left is <= 0 or > LungeSeconds) return;
        float hips = animator.Skeleton.Hips, stillToCome = clip.WayAt(clip.ImpactSeconds, hips).Z - clip.WayAt(now, hips).Z;
        float strikesAt = clip.Reach - clip.WayAt(clip.ImpactSeconds, hips).Z;
        float away = Flat(target.getPlayerHeadPosition() - animator.Object.Position).Length(); // his body comes a little behind
        float missing = away - strikesAt - Cheek - stillToCome;
        float speed = Math.Clamp(missing / MathF.Max(left, Time.Delta), -LungeSpeed, LungeSpeed);
        agent.OrNull()?.Move(animator.Object.Forward * (speed * Time.Delta));
    }

    /// <summary>Looks every frame at what the striking limb touches.</summary>
    private void checkFighting()
    {
        if (animator!.NormalizedTime >= 1)
        {
            fightingTimer += Time.Delta;
            if (fightingTimer > 1)
            {
                isAttacking = false;
                emotionSystem.OrNull()?.resetEmotions();
            }
            startDefenseStand(true);
            return;
        }
        if (hitFeedback is not { hasHit: false }) return;
        if (animator.NormalizedTime > 0.3f && FindGuard() is { } guard)
        {
            Run(BeBlocked(guard, guard.Object.Position));
            return;
        }
        if (FirstTouch() is not { } touch) return;
        if (touch.collider2.OrNull()?.Body.OrNull()?.Get<CWRigidBody>() is not { } segment) return;
        switch (segment.Object.Tag)
        {
            case "playerTrunk" when segment.bodyName is "head" or "torso" or "waist":
                Land(segment, touch, default);
                break;
            case "enemyTrunk":
                Land(segment, touch, -60 * touch.n);
                break;
            case "playerTrunk_Hand" when animator.NormalizedTime > 0.3f:
                Run(BeBlocked(segment, touch.cp));
                break;
        }
    }

    private ContactPointInfo? FirstTouch()
    {
        foreach (var segment in Striking())
            if (segment is { contactPoints: [var touch, ..] }) return touch;
        return null;
    }

    /// <summary>Fist and forearm, foot and shin.</summary>
    private IEnumerable<CWRigidBody?> Striking()
    {
        string[] names = currPunch?.body switch
        {
            PunchBody.leftHand => ["lHand", "lLowerArm"],
            PunchBody.rightHand => ["rHand", "rLowerArm"],
            PunchBody.doubleHand => ["rHand", "lHand", "rLowerArm", "lLowerArm"],
            PunchBody.leftFoot => ["lFoot", "lLowerLeg"],
            PunchBody.rightFoot => ["rFoot", "rLowerLeg"],
            PunchBody.head => ["head"],
            _ => [],
        };
        return names.Select(getBodyByName);
    }

    private void Land(CWRigidBody segment, ContactPointInfo touch, Vector3 force)
    {
        hitFeedback!.feedbackARB = segment;
        hitFeedback.force = force;
        hitFeedback.localPos = segment.getLocalCoordinatesPoint(touch.cp);
        hitFeedback.damage = Math.Clamp(force.Length() * 0.4f, 5, 30);
        ResponseHitOthersFeedback(hitFeedback, touch);
    }

    /// <summary>A blow arrives: a player is knocked out by it at once, another patron takes it badly.</summary>
    public override void ResponseHitOthersFeedback(HitFeedback feedback, ContactPointInfo cp)
    {
        base.ResponseHitOthersFeedback(feedback, cp);
        if (feedback.hasHit || cp.collider2.OrNull()?.Body.OrNull()?.Get<CWRigidBody>() is not { ownerBipedal: { } victim } segment) return;
        if (victim == this) return;
        new Blow(feedback, cp.cp)
        {
            By = this, Damage = 0, Sound = SoundManager.SoundType.Body, Stunts = victim is PlayerBip ? [] : [DiscoveryID.Tossz],
        }.Land();
        feedback.hasHit = true;
    }

    // How a player's arms save him from a blow.

    /// <summary>A blow that is caught softens him for this long.</summary>
    private const float BlockedTime = 0.5f, BlockedPin = 0.7f;

    /// <summary>How far round a raised forearm one is safe.</summary>
    private const float GuardRadius = 0.65f;

    private const float FistMiddle = 0.3f; // from the wrist, along the hand

    private bool passesArms;

    /// <summary>Only raised forearms guard. A blow isn't caught by a shoulder, or by hands that happen to hang in its way.</summary>
    private void PassArms(PlayerBip target)
    {
        bool strikes = isAttacking && !isDefense && animator!.NormalizedTime < 1;
        if (!strikes && !passesArms) return;
        passesArms = strikes;
        foreach (string name in (ReadOnlySpan<string>)["lHand", "rHand", "lLowerArm", "rLowerArm", "lUpperArm", "rUpperArm"])
        {
            if (target.getBodyByName(name) is not { } arm || arm.Get<Collider>() is not { } his) continue;
            bool passes = strikes && !Guards(arm);
            foreach (var muscle in marionette!.Muscles)
                if (muscle.Body.Get<Collider>() is { } mine) Physics.Ignore(mine, his, passes);
        }
    }

    /// <summary>The raised forearm by which the striking limb comes so closely that it is turned aside.</summary>
    private CWRigidBody? FindGuard()
    {
        if (!targetPlayer.Exists() || currPunch is null || getBodyByName(Movements.All[currPunch.name].Tip) is not { } tip) return null;
        var now = FistOf(tip);
        var before = now - tip.body!.Velocity * (World.StepSeconds / 2); // it flies half a metre in a step
        return Beside("lHand", "lLowerArm") ?? Beside("rHand", "rLowerArm");

        CWRigidBody? Beside(string hand, string forearm)
        {
            if (targetPlayer.getBodyByName(hand) is not { } fist || targetPlayer.getBodyByName(forearm) is not { } arm || !Guards(fist)) return null;
            Vector3 elbow = arm.Object.Position, way = FistOf(fist) - elbow;
            return Away(now) < GuardRadius || Away(before) < GuardRadius ? fist : null;

            float Away(Vector3 blow) =>
                Vector3.Distance(blow, elbow + way * Math.Clamp(Vector3.Dot(blow - elbow, way) / way.LengthSquared(), 0, 1));
        }
    }

    private static Vector3 FistOf(CWRigidBody hand) => hand.Object.Position + hand.Object.Up * FistMiddle;

    private static bool Guards(CWRigidBody arm) => arm.Object.Tag == "playerTrunk_Hand";

    /// <summary>Caught on an arm: his own goes soft for a moment, which is the player's chance.</summary>
    private IEnumerator<Wait> BeBlocked(CWRigidBody arm, Vector3 point)
    {
        (arm.ownerBipedal as PlayerBip)?.Block(arm);
        SoundManager.instance.OrNull()?.PlaySound(SoundManager.SoundType.blockArm, point);
        hitFeedback!.hasHit = true;
        startDefenseStand(false);
        if (marionette.Exists()) (marionette.PinWeight, marionette.MuscleWeight) = (BlockedPin, BlockedPin);
        yield return Wait.Seconds(BlockedTime);
        isAttacking = false;
        if (marionette.Exists()) (marionette.PinWeight, marionette.MuscleWeight) = (GameGlobeData.maxPinWeight, 1);
    }

    public AIDodge[] Defense = [];

    /// <summary>He has just dodged and won't again for some seconds.</summary>
    private bool isDodgeWaiting;

    public void startDodge(DodgeDirection direction, string animation)
    {
        bool hasOwn = animation != "";
        if (reactionSystem.IsReacting || isNetworked || isDefense || isAttacking || isDodgeWaiting || !hasOwn && Defense.Length == 0) return;
        currWalkDirection = DefenseWalkDirection.none;
        isDefense = true;
        controller?.gotoState(BipedalActions.punch1, true);
        if (direction != DodgeDirection.any)
        {
            var fitting = Array.FindAll(Defense, d => d.direction == direction);
            if (fitting.Length == 0) fitting = Array.FindAll(Defense, static d => d.direction is DodgeDirection.back or DodgeDirection.down);
            if (fitting.Length > 0) Dodge(fitting[^1].name);
        }
        else Dodge(hasOwn ? animation : Chance.Pick(Defense).name);
        if (!isControlling) Run(RestFromDodging());
    }

    private void Dodge(string clip) => switchAnimation(clip, (int)BipedalActions.punch1, true, 0, 0);

    private IEnumerator<Wait> RestFromDodging()
    {
        isDodgeWaiting = true;
        yield return Wait.Seconds(Chance.Range(5, 10));
        isDodgeWaiting = false;
    }
}
