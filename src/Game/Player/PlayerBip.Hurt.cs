namespace LastOrders;

/// <summary>Being hurt, and being knocked out by the first blow that lands.</summary>
public partial class PlayerBip
{
    private const float ShoveHead = 2, ShoveTorso = 3; // N·s, away from who struck
    private const float Thrown = 5.5f, Lifted = 5;     // units a second: off his feet, and back
    private const float Tumbles = 1.6f;                // radians a second, heels over head
    private const float Lands = 1.3f;                  // units between the floor and his hips

    /// <summary>Multiplies the picture's red, green and blue.</summary>
    public ScreenTint? cameraColorOverlay;

    /// <summary>Whether blows of other players count now.</summary>
    public bool enableHurt = true;

    /// <summary>Who struck last.</summary>
    public Bipedal? punchEnemy;

    /// <summary>Whose blow has floored him; null when it was a thing.</summary>
    public Bipedal? Winner { get; private set; }

    private float struckAt = float.NegativeInfinity;

    /// <summary>The ragdoll's own colliders.</summary>
    public Collider[] marionetteColliders = [];

    private Collider[] yielding = []; // of them, while he stands

    public event Action? OnPlayerDeath, OnPlayerRevive;

    /// <summary>A blow that leaves him on his feet, in N·s.</summary>
    public event Action<Vector3>? Struck;

    /// <summary>Asked before a knock-out; the last answer counts. A helmet says no.</summary>
    public event Func<bool>? CanPlayerBeHurt;

    /// <summary>Decides which of his opponents may strike next, and when.</summary>
    public Turns turns { get; } = new();

    private float originalIKFootDistance;

    /// <summary>Things and blasts do nothing to players, and nobody strikes a man who lies.</summary>
    protected override bool Minds(Blow blow) =>
        blow.Kind == BlowKind.Limb && !isFallDown && GameGlobeData.PlayerCanBeDamaged() && !(blow.By is PlayerBip && HasCaught(blow));

    /// <summary>A friend's fist ends on raised arms as a patron's does. He hears of it, too, and feels it.</summary>
    private bool HasCaught(Blow blow)
    {
        if (RaisedHand is not { } arm || !Cover.Catches(this, blow)) return false;
        Block(arm);
        if (!blow.IsReplayed) GameManager.instance.OrNull()?.startPlayerHurt(this, blow.Segment.bodyName, 0, blow.Impulse, blow.At);
        return true;
    }

    protected override void Blame(Blow blow) => (punchEnemy, struckAt) = (blow.By, Time.Now);

    /// <summary>Here and at home: every peer reckons a player's life for itself.</summary>
    protected override void LoseLife(Blow blow)
    {
        if (blow.Damage != 0) setLife(-blow.Damage, true);
    }

    /// <summary>One blow of an opponent floors him; from everybody else he reels.</summary>
    protected override void Answer(Blow blow)
    {
        if (blow.By is IEnemy) startFallDown("Idle", true, BipedalActions.fall_down);
        else base.Answer(blow);
    }

    protected override void Tell(Blow blow)
    {
        if (GameManager.instance.OrNull() is not { } level) return;
        if (blow.By is not IEnemy) level.startPlayerHurt(this, blow.Segment.bodyName, blow.Damage, blow.Impulse, blow.At);
        else if (isFallDown) level.sendPlayerStartFalldown(this, punchEnemy, getPlayerHeadPosition() with { Y = GameGlobeData.planeLevel },
            Yaw.Turn(Yaw.Of(Object.Rotation) + MathF.PI));
    }

    public override void startHurt(HitFeedback feedback, bool reset, SceneObject? source, bool ignoreAnimChange)
    {
        if (!GameGlobeData.PlayerCanBeDamaged()) return;
        OpenCellphone(false, true);
        OpenHands(ForceDropObject.force);
        if (isDead)
        {
            // the blow that took the last life fells him, here and for everybody who watches
            DealLethalDamage();
            return;
        }
        enableHurt = false;
        isHurting = true;
        hurtTimer = 0;
        hurtFeedback = feedback.Copy();
        controller?.gotoState(BipedalActions.hurt, false);
        Struck?.Invoke(feedback.force);
        if (isNetworked) return;
        CameraRigs.instance.OrNull()?.KODamageFade();
        SeeRed();
    }

    /// <summary>The worse he is, the longer it takes until he sees more than red.</summary>
    private void SeeRed()
    {
        float seconds = life switch { <= 20 => 2, <= 40 => 1.5f, <= 60 => 1, _ => 0.5f };
        Tween.Value(Object, 0.1f, 1, seconds, others =>
        {
            if (!isFallDown) Tint(1, others);
        });
    }

    /// <summary>Slow and fast.</summary>
    public AudioClip? heartBeat1, heartBeat2;

    public Peril? peril;

    public override void updateWhenHurting()
    {
        if (hurtFeedback is null) return;
        hurtTimer += 25 * Time.Delta;
        if (hurtTimer > hurtFeedback.force.Length() / 10) endHurt();
    }

    public override void endHurt()
    {
        hurtFeedback = null;
        hurtTimer = 0;
        isHurting = false;
        enableHurt = true;
        if (controlIK.Exists()) controlIK.PositionWeight = 1;
        startStand(true);
    }

    /// <summary>A short red flash, and time to see straight again.</summary>
    public void DealNonLethalDamage()
    {
        turns.Daze();
        if (isNetworked) return;
        CameraRigs.instance.OrNull()?.FakeDamageFade();
        SeeRed();
    }

    /// <summary>Something has taken a blow for him. It throws him back all the same.</summary>
    /// <param name="more">So many it can still take.</param>
    public void ComeOffLightly(int more)
    {
        const float Hard = 100; // N·s
        DealNonLethalDamage();
        peril.OrNull()?.Notice(more);
        Struck?.Invoke(AwayFrom(punchEnemy.OrNull()) * Hard);
    }

    /// <summary>Knocks him out, wherever it came from.</summary>
    public void DealLethalDamage()
    {
        if (!GameGlobeData.PlayerCanBeDamaged()) return;
        startFallDown("Idle", true, BipedalActions.fall_down);
        var head = controller?.head.OrNull()?.Object ?? Object;
        GameManager.instance.OrNull()?.sendPlayerStartFalldown(this, punchEnemy,
            head.Position with { Y = GameGlobeData.planeLevel }, head.Rotation * Yaw.Turn(MathF.PI));
    }

    /// <summary>Seconds until the view is outside, while everything is black: from within, one's own face is no sight.</summary>
    private const float LeavesHisHead = 0.25f;

    /// <summary>The knock-out.</summary>
    public override void startFallDown(string targetAnimation, bool sendEvent, BipedalActions bipState)
    {
        if (isFallDown) return;
        OpenCellphone(false, true);
        if (CanPlayerBeHurt?.Invoke() == false) return;
        Winner = Time.Now == struckAt ? punchEnemy : null;
        GameManager.instance.OrNull()?.KnockOut.OnPlayerKnockOut(this);
        base.startFallDown(targetAnimation, sendEvent, bipState);
        if (!isNetworked) AnalyticsManager.Instance.OrNull()?.SendLevelProgressionEvent(LevelEventType.PlayerKO);

        enableHurt = false;
        standUpTimer = 0;
        skin.OrNull()?.SetEyesShut(true);
        if (isNetworked) ShowHead(false);
        else Run(ZUPUtils.MethodAfter(() => { if (isFallDown) ShowHead(false); }, Wait.RealSeconds(LeavesHisHead)));
        OnPlayerDeath?.Invoke();
        yielding = [.. marionetteColliders.Where(static part => part.IsTrigger)];
        foreach (var part in yielding) part.IsTrigger = false;
        OpenHands(ForceDropObject.force);
        GoLimp();
        SetGrabbersActive(false);
        stopDrags();
        endFallDownTimer = 0;
        flies = FreeWay(AwayFrom(punchEnemy.OrNull()));
        if (punchEnemy.Exists()) Run(FallFrom(punchEnemy));
        if (isNetworked || !punchEnemy.Exists()) return;

        SoundManager.instance.OrNull()?.PlaySound(SoundManager.SoundType.PlayerHit, GetRootPosition());
        GameManager.instance.OrNull()?.RadioPlayer.OrNull()?.ChangeVolume(0, stopPlayingMusic: true);
        Run(BlackOut());
        Run(SinkAway());
    }

    /// <summary>Waits until he has landed; then he hears the sound of his defeat, and the room cheers.</summary>
    private IEnumerator<Wait> SinkAway()
    {
        yield return Wait.Until(() => HasLanded || !isFallDown);
        if (isFallDown) SoundManager.instance.OrNull()?.PlaySound(SoundManager.SoundType.PlayerKO, GetRootPosition(), 1, spatialBlend: 0.5f);
    }

    /// <summary>While he lies there, it is heard when he hits the floor.</summary>
    public override void ResponseHitLimbsFeedback(HitFeedback feedback, ContactPointInfo cp)
    {
        base.ResponseHitLimbsFeedback(feedback, cp);
        bool isFoot = feedback.feedbackARB?.IsFoot == true;
        if (isFallDown && !isFoot && cp.collider2.OrNull()?.Object.IsGround == true && feedback.force.Length() > 5)
            SoundManager.instance.OrNull()?.PlaySound(SoundManager.SoundType.BodyFalling, GetRootPosition());
    }

    private void GoLimp()
    {
        if (iKAfterPhysics.Exists()) iKAfterPhysics.Enabled = false;
        if (controlIK.Exists())
        {
            originalIKFootDistance = controlIK.FootDistance;
            controlIK.FootDistance = 5;
        }
        LetGoOfTracking();
        if (!marionette.Exists()) return;
        StepOutOfFurniture(marionette);
        marionette.MappingWeight = 1;
        marionette.PinWeight = 0;
        marionette.Mode = MarionetteMode.Active;
        marionette.AngularLimits = marionette.InternalCollisions = true;
    }

    /// <summary>Below the eyes nothing was solid until now: whoever stood half in the counter would be thrown onto it.</summary>
    private void StepOutOfFurniture(Marionette figure)
    {
        var eyes = playerHeadController.OrNull()?.Object.Position ?? GetRootPosition();
        if (!NavMesh.Nearest(eyes with { Y = GameGlobeData.planeLevel }, LostWithin, out var free, NavMesh.Walkable)) return;
        var way = (free - GetRootPosition()) with { Y = 0 };
        foreach (var muscle in figure.Muscles) muscle.Body.Teleport(muscle.Body.Object.Position + way, muscle.Body.Object.Rotation);
    }

    /// <summary>How far he is going to fly, over the floor.</summary>
    public Vector3 Flight => flies * Far;

    private const float Far = Thrown * 2 * Lifted / Physics.Gravity + 2;

    private Vector3 flies;

    /// <summary>Away from who struck, but rather along a wall or a shelf than into it, and never out of the door: nobody would see him lie there.</summary>
    private Vector3 FreeWay(Vector3 away)
    {
        const float Chest = 2.8f, Shoulder = 0.7f, Turned = 100, Blocked = 1.6f, Outside = 2; // units, units, degrees; what the rest costs against them
        if (away == default) return away;
        var best = away;
        float least = float.MaxValue;
        var hips = GetRootPosition() with { Y = GameGlobeData.planeLevel + Chest };
        for (int i = 0; i < 12; i++)
        {
            float turn = (i % 2 == 0 ? i / 2 : -(i + 1) / 2) * 30;
            var way = Vector3.Transform(away, Yaw.Turn(float.DegreesToRadians(turn)));
            var aside = new Vector3(way.Z, 0, -way.X) * Shoulder;
            float room = MathF.Min(Room(hips + aside, way), Room(hips - aside, way));
            float cost = MathF.Abs(turn) / Turned + (1 - room / Far) * Blocked
                + (GameManager.instance.OrNull()?.FightArea.IsInFightArea(hips + way * Far) == false ? Outside : 0) + (LeavesTheFloor(way) ? Outside : 0);
            if (cost < least) (least, best) = (cost, way);
        }
        return best;

        bool LeavesTheFloor(Vector3 way)
        {
            for (float far = Chest; far < Far + Chest; far += Chest)
                if (NavMesh.IsForOthers((hips + way * far) with { Y = GameGlobeData.planeLevel }, LostWithin)) return true;
            return false;
        }

        static float Room(Vector3 from, Vector3 way) => Physics.Ray(from, way, Far, out var wall, Layers.Mask(Layers.Scene)) ? wall.Distance : Far;
    }

    public bool HasLanded => GetRootPosition().Y < GameGlobeData.planeLevel + Lands && getPlayerHeadPosition().Y < GameGlobeData.planeLevel + 2 * Lands;

    /// <summary>He flies away from who struck him, head first.</summary>
    private IEnumerator<Wait> FallFrom(Bipedal attacker)
    {
        resetBodyVelocity();
        ignoreCollisionWithOtherBipedal(attacker, true); // the arm that struck swings on, and would fetch him back
        After(1.5f, () => ignoreCollisionWithOtherBipedal(attacker, false));
        yield return Wait.Step;
        var (head, torso) = (controller?.head.OrNull(), controller?.torso.OrNull());
        var away = flies;
        if (head is null || torso is null || away == default) yield break;
        float hips = GetRootPosition().Y;
        foreach (var segment in character!.arbs)
            segment.body!.Velocity += away * (Thrown + Tumbles * (segment.Object.Position.Y - hips)) + Vector3.UnitY * Lifted;
        head.body.OrNull()?.AddImpulse(away * ShoveHead);
        torso.body.OrNull()?.AddImpulse(away * ShoveTorso);
    }

    private Vector3 AwayFrom(Bipedal? attacker) => attacker is null ? default
        : MathLib.Direction((getPlayerHeadPosition() - (attacker.controller?.head.OrNull()?.Object.Position ?? attacker.GetRootPosition())) with { Y = 0 });

    /// <summary>Red, black, and there again; in real time, for the world stands still meanwhile.</summary>
    private IEnumerator<Wait> BlackOut()
    {
        const float seconds = 0.3f;
        for (float end = Time.RealNow + seconds; Time.RealNow < end;)
        {
            float left = (end - Time.RealNow) / seconds;
            Tint(left, Math.Min(left, 0.3f));
            yield return Wait.Frame;
        }
        Tint(0, 0);
        yield return Wait.RealSeconds(0.02f);
        resetBloodEffect(true);
    }

    public void resetBloodEffect(bool resetColor)
    {
        if (!resetColor || !cameraColorOverlay.Exists()) return;
        setLife(100, false);
        Tint(1, 1);
    }

    private void Tint(float red, float others)
    {
        if (!cameraColorOverlay.Exists()) return;
        cameraColorOverlay.Colour = new Vector4(red, others, others, 1);
        cameraColorOverlay.Enabled = red < 1 || others < 1;
    }

    private void SetGrabbersActive(bool active)
    {
        foreach (var grabber in Grabbers) grabber.Object.SetActive(active);
    }

    // Striking others with anything but the hands, and who is near enough to be awake.

    private const float OneSoundWithin = 0.5f; // real seconds on the same target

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

    /// <summary>Somebody came near: his muscles wake, unless enough others are awake.</summary>
    public void addTargetEnemy(Bipedal target)
    {
        if (targetEnemys.Contains(target)) return;
        if (GameManager.instance.OrNull()?.checkActiveEnemyCount() >= GameGlobeData.getLimitActiveCharacterCount()) return;
        if (target is EnemyBip npc && IsMinded) npc.SetMarionetteActivated(true, false);
        targetEnemys.Add(target);
    }

    /// <summary>He is far again and may sleep, if he only stands about.</summary>
    public void removeTargetEnemy(Bipedal target)
    {
        if (!targetEnemys.Remove(target)) return;
        bool idles = target is EnemyBip { State: EnemyState.Hangingout, actingThroughPhysics: false, isWalkToAim: false };
        if (idles && IsMinded && target is EnemyBip npc && npc.isInSpot()) npc.TryDeactivateEnemy(Object.Root);
    }
}
