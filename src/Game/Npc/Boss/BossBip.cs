namespace LastOrders;

/// <summary>
/// The machine's body. Hits shake it above the hips only; it falls when its agent says so, and every blow that it takes costs it a part, not life.
/// </summary>
public sealed class BossBip : AIBip
{
    private const float Softness = 0.12f, SoftSeconds = 0.28f;
    private const float Turns = 150; // degrees a second: he is as heavy as a car

    /// <summary>Can be thrown onto the floor: his legs have had it.</summary>
    public bool canBeFloored;

    private const float Settles = 0.6f, Slumped = 0, Slack = 0.12f; // seconds until he stands as he will, how firmly his trunk follows then, and its strength

    private float softUntil, coolsSince = float.PositiveInfinity;
    private bool isLimp;
    private LockPuppetBones legs = null!;

    private BossActionController Machine => (BossActionController)AIagent.actionController;

    /// <summary>The number of his body's own states; other agents have those of patrons.</summary>
    protected override int StatesFile => 2;
    protected override float Bulk => 1.3f;
    protected override bool IsLimp => isLimp;

    /// <summary>He isn't one of those who wait for their turn: whoever fights him fights nobody else.</summary>
    public override bool isInCombat() => false;

    public override bool IsReeling(float seconds, float atMost) => seconds < atMost;

    protected override AgentBlow MakeBlow() => new BossBlow(this);
    protected override CharacterNavigationController MakeLegs() => new(this) { TurnSpeed = Turns };

    protected override void OnCreated()
    {
        base.OnCreated();
        (characterType, enableAutoEndHurt, canFallDown) = (CharacterType.boss, false, false);
        legs = Object.Add(new LockPuppetBones
        {
            whose = this, bonesToLock = [new("pelvis"), new("lUpperLeg", lockChildren: true), new("rUpperLeg", lockChildren: true)],
        });
    }

    /// <summary>Every part of him can be had, from the boots to the lamps on his shoulders.</summary>
    public override (CWRigidBody Part, float Radius)[] AimPoints => controller is null || AIagent.IsDying ? [] : aimPoints ??=
    [
        .. from name in (string[])["head", "torso", "lUpperArm", "rUpperArm", "lLowerArm", "rLowerArm", "lLowerLeg", "rLowerLeg"]
        where getBodyByName(name) is not null
        select (getBodyByName(name)!, name is "head" or "torso" ? 0.7f : 0.4f),
    ];

    private (CWRigidBody, float)[]? aimPoints;

    /// <summary>Drawing back takes most of the time; then the fist comes at once.</summary>
    public override float BlowComing
    {
        get
        {
            const float drawnBack = 0.7f;
            if (AIagent.currentState is BossAttackState { substate: BossAttackState.Substate.windUp } blow)
                return drawnBack * MathF.Min(1, blow.currentTimer / blow.data.windUpTime);
            return Blow.Share is > 0 and var way ? drawnBack + (1 - drawnBack) * way : 0;
        }
    }

    /// <summary>Handcuffs don't hold him back.</summary>
    public override bool IsCuffed(BaseEnemyAttackData attack) => false;

    /// <summary>While he strikes a fist rings on him, throws sparks, and does no more.</summary>
    protected override bool GoesOn(Blow blow) => isAttacking && blow is { Kind: BlowKind.Limb, Met: not null };

    protected override void LoseLife(Blow blow)
    {
        if (blow.IsBorne) Machine.DamagePart(null, blow.At, HitWeight.Light);
        else Machine.DamagePart(blow.At, WeightOf(blow));
    }

    /// <summary>A part that breaks is a heavy hit, whatever broke it.</summary>
    protected override void Answer(Blow blow)
    {
        Soften();
        if (blow.Segment == controller!.head) LoseHat(blow.Impulse);
        AIagent.OnHit(Machine.HasJustLostAPart ? HitWeight.Heavy : WeightOf(blow));
    }

    /// <summary>Sheet metal, whatever strikes it.</summary>
    protected override void Sound(Blow blow) => Machine.PlayHitSound(blow);

    protected override void Tell(Blow blow) { }

    /// <summary>Nothing can be worn on a head that isn't there any more.</summary>
    public void LoseHead()
    {
        LoseHat(Vector3.Zero);
        hatPoint = null;
        foreach (var place in Object.Root.GetAllBelow<PropLocation>(inactive: true)) place.Destroy();
    }

    public override void startHurt(HitFeedback feedback, bool reset, SceneObject? source, bool ignoreAnimChange) => Soften();

    /// <summary>Legs stay where the clip has them; everything above gives way for a moment, and swings back.</summary>
    private void Soften()
    {
        softUntil = Time.Now + SoftSeconds;
        foreach (var muscle in marionette!.Muscles)
            if (!muscle.IsLeg && muscle.Name != "pelvis") muscle.PinWeight = MathF.Min(muscle.PinWeight, Softness);
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        KeepRoom();
        StandFast();
        if (softUntil <= 0 || Time.Now < softUntil || legs.isLocked) return;
        softUntil = 0;
        foreach (var muscle in marionette!.Muscles) muscle.PinWeight = 1;
    }

    /// <summary>As big as he is he needs room: whoever stands in his arms is shoved out of them, or they would go through his eyes.</summary>
    private void KeepRoom()
    {
        const float Shoves = 9; // units a second
        float room = isLimp ? 0 : currentAnimation switch // units from his middle
        {
            "BossTaunt" => 5, // with both arms wide
            "BossStand" or "BossWalk" or "BossHurt" or "BossStun" or "BossOverheat" => 3.5f,
            "BossStop" or "BossSweep" or "BossSlam" => 2.9f, // his face, not his fist
            _ => 0,
        };
        if (room == 0 || GameManager.instance.OrNull() is not { playerBip: { isFallDown: false } player } night) return;
        var way = (player.getPlayerHeadPosition() - animator!.Object.Position) with { Y = 0 };
        float missing = room - way.Length();
        if (missing > 0 && way != default) night.PlayArea.CarryPlayerArea(Vector3.Normalize(way) * MathF.Min(missing, Shoves * Delta));
    }

    /// <summary>Overheated he can be knocked about like a punching bag, as long as he has legs: they don't give way.</summary>
    private void StandFast()
    {
        bool cools = AIagent.currentState is { Kind: AIStateType.overheat } && !canBeFloored && !isLimp && !isNetworked && agent is not { IsWalking: true };
        coolsSince = cools ? MathF.Min(coolsSince, Time.Now) : float.PositiveInfinity;
        bool stands = Time.Now > coolsSince + Settles;
        if (stands == legs.isLocked) return;
        legs.SetBonesLocked(stands);
        softUntil = Time.Now;
        controller!.updateState();
        if (!stands) return;
        foreach (var muscle in marionette!.Muscles)
            if (!muscle.IsLeg && muscle.Name != "pelvis") (muscle.PinWeight, muscle.MuscleWeight, muscle.MuscleDamper) = (Slumped, Slack, 3 * Slack);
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
