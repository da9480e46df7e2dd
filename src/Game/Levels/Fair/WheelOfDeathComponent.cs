namespace LastOrders;

/// <summary>Ties the patron whom its item's event brings to a wheel, by head, hands, feet and hips.</summary>
public sealed class WheelOfDeathComponent : ItemComponent
{
    /// <summary>Told to the item's other components when somebody is tied.</summary>
    public bool useOnAttachActivationEvent;
    public ActivationEventType onAttachActivationType;

    /// <summary>Where his hips go, and the way he looks.</summary>
    public required SceneObject enemyAttachPosition;

    public required AttacherComponent headAttacherComponent, rightArmAttacherComponent, leftArmAttacherComponent,
        rightLegAttacherComponent, leftLegAttacherComponent, hipsAttacherComponent;

    public EnemyBip? enemyBip { get; private set; }

    private AttacherComponent[] Straps =>
    [
        headAttacherComponent, rightArmAttacherComponent, leftArmAttacherComponent, rightLegAttacherComponent, leftLegAttacherComponent, hipsAttacherComponent,
    ];

    public override void ActivateComponent(object? target)
    {
        if (GetEnemyBipFromActivationTarget(target) is not { } found) return;
        enemyBip = found;
        CallWheelOfFortuneManager();
    }

    public void CallWheelOfFortuneManager()
    {
        if (enemyBip.OrNull() is { } victim) Run(MakeEnemyStuckOnWheel(victim));
    }

    /// <summary>He falls off, and may get up again.</summary>
    public void Release()
    {
        foreach (var strap in Straps) strap.DeactivateComponent();
        enemyBip.OrNull()?.setIsDragging(false);
        enemyBip = null;
    }

    protected override void OnDestroyed() => enemyBip.OrNull()?.setIsDragging(false);

    private IEnumerator<Wait> MakeEnemyStuckOnWheel(EnemyBip victim)
    {
        if (useOnAttachActivationEvent) Raise(onAttachActivationType, new[] { victim.Object });
        victim.setIsDragging(true);
        victim.FallDown();
        victim.switchAnimation("TPose", 0, false, 0, 0);
        // All of him in one step: pulled there limb by limb he would swing and stay crooked.
        victim.character!.loadReducedStateFromFile("poses/spread.txt", enemyAttachPosition.Position, enemyAttachPosition.Rotation);
        yield return Wait.Step;
        var body = victim.controller!;
        CWRigidBody[] limbs = [body.head, body.rHand, body.lHand, body.rFoot, body.lFoot, body.belly];
        foreach (var (strap, limb) in Straps.Zip(limbs)) strap.ActivateComponent(new[] { limb.Object });
    }
}

/// <summary>
/// Turns with whoever is thrown against it, dragged there or falls there, faster and faster; then it lets him go. Whoever is on his feet
/// it leaves alone.
/// </summary>
public sealed class TurningWheel : Component
{
    public required WheelOfDeathComponent straps;

    /// <summary>The face of the wheel.</summary>
    public required SceneObject face;

    /// <summary>Degrees a second, and seconds for which somebody stays on it.</summary>
    public float fastest = 200, lasts = 9;

    public AudioClip? start;

    private const float Gains = 55;         // degrees a second, each second
    private const float Mercy = 6;          // seconds until it takes the next one
    private const float Dizzy = 14;         // life
    private const float Settling = 3;       // seconds of a level

    private Quaternion rest;
    private float speed, angle, until, freeFrom;
    private bool hasToldWhatFor;

    public bool IsTaken => straps.enemyBip.Exists();

    protected override void OnStart()
    {
        rest = Object.Rotation;
        face.Add(new Touch { wheel = this });
        face.Add(new TiedTalk { straps = straps });
    }

    /// <summary>Once an evening, to whoever comes and looks at it.</summary>
    protected override void OnFrame()
    {
        const float Near = 8, Reads = 5; // units, seconds
        if (hasToldWhatFor || IsTaken || Fray.IsOn || PlayerBip.Local is not { isFallDown: false } || Camera.Main.OrNull()?.Object is not { } eye) return;
        var way = face.Position - eye.Position;
        if (way.Length() > Near || Vector3.Dot(Vector3.Normalize(way), eye.Forward) < 0.94f || UseHint.Current is not { } hint) return;
        hasToldWhatFor = true;
        hint.Tell(YOX_LanguageSystem.GetText("ID_HINT_WHEEL", "Throw somebody against it, and it turns."), Reads);
    }

    protected override void OnStep()
    {
        if (Get<ConduitEntity>() is { IsOwner: false }) return;
        if (straps.enemyBip.OrNull() is { } victim && (Time.Now > until || victim.isDead)) LetGo(victim);
        speed = Math.Clamp(speed + (IsTaken ? Gains : -Gains) * World.StepSeconds, 0, fastest);
        if (speed == 0) return;
        angle += speed * World.StepSeconds;
        var turn = Rotations.Around(Vector3.Transform(Vector3.UnitZ, rest), angle);
        Get<RigidBody>()!.MoveTo(Object.Position, Quaternion.Normalize(turn * rest));
    }

    private void Take(EnemyBip who)
    {
        bool isGettingUp = who.controller!.currentStateID != (int)BipedalActions.fall_down; // under the wheel that has just let go of him
        bool isHelpless = who is { isNetworked: false, isDead: false } && (who.isDragging || who.isFallDown && !isGettingUp);
        if (isHelpless && !IsTaken && Time.Now > freeFrom && Time.SinceSceneLoad > Settling) Tie(who);
    }

    /// <summary>Out of whatever hands he is in.</summary>
    public void Tie(EnemyBip who)
    {
        foreach (var limb in who.cwRigidBodies)
            limb.Object.Get<GrabbableEntity>()?.GetCurrentEntityGrabber()?.OpenHand(ForceDropObject.force, true);
        SoundManager.instance.OrNull()?.playSound(start, Object.Position, 0.9f);
        until = Time.Now + lasts;
        straps.ActivateComponent(new[] { who.Object });
    }

    /// <summary>It has cost him more than his lunch.</summary>
    private void LetGo(EnemyBip victim)
    {
        freeFrom = Time.Now + Mercy;
        straps.Release();
        if (victim.isDead) return;
        var belly = victim.controller!.belly;
        new Blow(belly, belly.Object.Position, face.Forward * 60, Dizzy) { Answer = BlowAnswer.Fall, Kind = BlowKind.Thing }.Land();
    }

    private sealed class Touch : Component
    {
        public required TurningWheel wheel;

        protected override void OnTriggerEnter(Collider other)
        {
            if (other.Object.Get<CWRigidBody>()?.ownerBipedal is EnemyBip who) wheel.Take(who);
        }
    }
}

/// <summary>What somebody has to say who is tied to a wheel and sees a player with a knife.</summary>
public sealed class TiedTalk : Component
{
    private const float Pause = 3.5f; // seconds

    public required WheelOfDeathComponent straps;

    private EnemyBip? victim;
    private bool isArmed;
    private float next;

    protected override void OnFrame()
    {
        if (straps.enemyBip.OrNull() != victim) Meet(straps.enemyBip.OrNull());
        if (victim is null) return;
        bool wasArmed = isArmed;
        isArmed = GameManager.instance.OrNull()?.players.Any(HasKnife) == true;
        if (isArmed && !wasArmed) Say(DialogType.PickupKnife);
        else if (Time.Now > next && victim.emotionSystem is { isDialogPlaying: false }) Say(DialogType.WheelOfDeath);
    }

    /// <summary>A knife that sticks in the wheel has missed him, and he says so.</summary>
    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.GetAbove<DartGrab>() is not null) Say(DialogType.ThrownKnifeHitMiss);
    }

    private void Meet(EnemyBip? newcomer)
    {
        victim?.OnStartHurt.Remove(Hurt);
        victim = newcomer;
        victim?.OnStartHurt.Add(Hurt);
        Say(DialogType.FerrisWheelHit);
    }

    private void Hurt() => Say(DialogType.ThrownKnifeHit);

    private static bool HasKnife(PlayerBip player) => player.Exists() && player.Grabbers.Any(static hand =>
        hand.GetCurrentGrabbableEntity() is { } held && (held.Object.Has<DartGrab>() || held.Object.Has<Sword>()));

    /// <summary>Only people of the fair are used to this.</summary>
    private void Say(DialogType type)
    {
        next = Time.Now + Pause;
        if (victim.OrNull()?.emotionSystem.OrNull() is { } voice && voice.expression.Lines(type).Length > 0) voice.startDialog(type, 0, -1, true);
    }
}
