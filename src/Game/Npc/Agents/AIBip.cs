namespace LastOrders;

/// <summary>
/// The body of somebody with an <see cref="AIAgent"/>: a machine. Hits shake it above the hips only; it falls when its agent says so, and
/// every blow that it takes costs it a part, not life.
/// </summary>
public sealed class AIBip : Bipedal, IEnemy
{
    private const float SwingImpulse = 160;     // N·s: a jab has 125, a charged swing 205
    private const float HeavyThing = 33;        // life that it would cost a patron: bats and chairs
    private const float OneBlast = 0.5f;        // seconds in which an explosion counts once
    private const float Softness = 0.12f, SoftSeconds = 0.28f;
    private const float LostAfter = 1.5f;       // seconds

    /// <summary>Can be thrown onto the floor: his legs have had it.</summary>
    public bool canBeFloored;

    private float softUntil, lastBlast = -1, lostSince;
    private bool isLimp;

    public AIAgent AIagent { get; private set; } = null!;
    public BossBlow Blow { get; private set; } = null!;
    public CharacterNavigationController Walk { get; private set; } = null!;
    public PlayerBip? targetPlayer { get; set; }
    public int level { get; set; }
    public bool currentAnimationOver => animator!.NormalizedTime > 0.98f;

    public PlayerBip? getTargetPlayer() => targetPlayer;
    public bool isInCombat() => false;

    protected override void OnCreated()
    {
        base.OnCreated();
        (characterType, enableAutoEndHurt, canFallDown) = (CharacterType.boss, false, false);
        AIagent = Object.Root.GetBelow<AIAgent>(inactive: true)!;
        (Blow, Walk) = (new(this), new(this));
    }

    /// <summary>He may be hidden before he is ready; then he goes on where he was.</summary>
    protected override void OnEnabled()
    {
        lostSince = Time.Now;
        if (!characterIsReady) Run(WaitForStates());
        else LetLegsGo();
    }

    /// <summary>His states are the third file of the venue.</summary>
    private IEnumerator<Wait> WaitForStates()
    {
        while (GameManager.instance.OrNull()?.getActionsData(2) is not { } known || known.getStateCount() == 0) yield return Wait.Frame;
        initCharacter(GameManager.instance!.getActionsData(2)!);
        LetLegsGo();
        controller!.gotoState(BipedalActions.stand_defense, true);
    }

    private void LetLegsGo()
    {
        if (agent.Exists() && !isNetworked) (agent.Enabled, agent.Radius, agent.AngularSpeed, agent.Priority) = (true, 1.3f, 0, 5);
    }

    /// <summary>Whoever is nearest and stands.</summary>
    public void TargetClosestPlayer() => targetPlayer = GameManager.instance.OrNull()?.players
        .Where(static player => player.Exists() && !player.isFallDown).MinBy(player => DistanceTo(player)) ?? targetPlayer;

    public float DistanceTo(PlayerBip player) => ((player.getPlayerHeadPosition() - animator!.Object.Position) with { Y = 0 }).Length();

    /// <summary>No wall stands between them: through one he would strike for ever, and nobody could answer.</summary>
    public bool Sees(PlayerBip player)
    {
        var eyes = player.getPlayerHeadPosition();
        return !Physics.Line(animator!.Object.Position with { Y = eyes.Y }, eyes, out _, Layers.Mask(Layers.Scene));
    }

    // ---- movements

    public void Play(string state, bool restart = false, float fade = 0.2f)
    {
        if (!restart && currentAnimation == state) return;
        animator!.Speed = 1;
        animator.CrossFadeFixed(currentAnimation = state, fade);
    }

    /// <summary>Stretched or pressed into so many seconds.</summary>
    public void PlayFor(string state, float seconds)
    {
        Play(state, restart: true);
        if (Movements.All.Find(state) is { } clip) animator!.Speed = clip.Seconds / seconds;
    }

    /// <summary>Fallen out of the place, or torn from his own feet: he comes in once more, and the night goes on.</summary>
    public void KeepInPlace()
    {
        bool isHere = isLimp ? !isCharacterUnderground() : !IsMarionetteOutOfSync() && agent is { IsOnMesh: true };
        if (isHere && float.IsFinite(GetRootPosition().Length())) lostSince = Time.Now;
        if (Time.Now < lostSince + LostAfter || BossManager.instance.OrNull()?.bossInitialWalkPos.OrNull() is not { } place) return;
        lostSince = Time.Now;
        setRootPosition(place.Position with { Y = GameGlobeData.planeLevel }, place.Rotation);
    }

    // ---- being struck

    public override CWRigidBody? Striking => Blow.Coming;

    /// <summary>Every part of him can be had, from the boots to the lamps on his shoulders.</summary>
    public override IEnumerable<(CWRigidBody Part, float Radius)> AimPoints
    {
        get
        {
            if (controller is null || AIagent.IsDying) yield break;
            foreach (string name in (string[])["head", "torso", "lUpperArm", "rUpperArm", "lLowerArm", "rLowerArm", "lLowerLeg", "rLowerLeg"])
                if (getBodyByName(name) is { } part) yield return (part, name is "head" or "torso" ? 0.7f : 0.4f);
        }
    }

    protected override bool Minds(Blow blow)
    {
        if (!AIagent.aiEnabled || AIagent.IsDying || blow.By == this) return false;
        if (blow.Kind != BlowKind.Blast) return true;
        bool isFirst = Time.Now > lastBlast + OneBlast;
        if (isFirst) lastBlast = Time.Now;
        return isFirst;
    }

    protected override void Blame(Blow blow)
    {
        if (blow.By.OrNull() is PlayerBip player) targetPlayer = player;
    }

    protected override void LoseLife(Blow blow) => AIagent.actionController.DamagePart(blow.At, WeightOf(blow));

    /// <summary>A part that breaks is a heavy hit, whatever broke it.</summary>
    protected override void Answer(Blow blow)
    {
        Soften();
        AIagent.OnHit(AIagent.actionController.HasJustLostAPart ? HitWeight.Heavy : WeightOf(blow));
    }

    /// <summary>Sheet metal, whatever strikes it.</summary>
    protected override void Sound(Blow blow) => AIagent.actionController.PlayHitSound(blow.At);

    private static HitWeight WeightOf(Blow blow) => blow.Kind switch
    {
        BlowKind.Blast => HitWeight.Heavy,
        BlowKind.Thing => blow.Damage >= HeavyThing ? HitWeight.Heavy : HitWeight.Hard,
        _ => blow.Impulse.Length() >= SwingImpulse ? HitWeight.Hard : HitWeight.Light,
    };

    /// <summary>Legs stay where the clip has them; everything above gives way for a moment, and swings back.</summary>
    private void Soften()
    {
        softUntil = Time.Now + SoftSeconds;
        foreach (var muscle in marionette!.Muscles)
            if (!muscle.IsLeg && muscle.Name != "pelvis") muscle.PinWeight = Softness;
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (softUntil <= 0 || Time.Now < softUntil) return;
        softUntil = 0;
        foreach (var muscle in marionette!.Muscles) muscle.PinWeight = 1;
    }

    // ---- falls

    public override bool ForceFullRagdoll() => isLimp;

    public override void startFallDown(string targetAnimation, bool sendEvent, BipedalActions bipState)
    {
        if (canBeFloored && !isLimp) AIagent.OnStartFallDown();
    }

    public void GoLimp()
    {
        isLimp = isFallDown = true;
        if (agent.Exists()) agent.Enabled = false;
        marionette!.InternalCollisions = true;
        controller!.gotoState(BipedalActions.fall_down, true);
    }

    public void GetUp(string fromBack, string fromFront)
    {
        if (!isLimp) return;
        string clip = IsOnBack ? fromBack : fromFront;
        isLimp = false;
        marionette!.MuscleWeight = 1;
        OnReturnFromPhysicsControl();
        controller!.gotoState(BipedalActions.stand_defense, true);
        animator!.Speed = 1;
        animator.Play(currentAnimation = clip);
    }

    public void Rise() => isFallDown = false;
}
