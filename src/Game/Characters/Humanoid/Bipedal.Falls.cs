namespace LastOrders;

/// <summary>Falling, lying, getting up, and crawling home.</summary>
public partial class Bipedal
{
    private const float LeaningTooFar = 70; // degrees of the chest: the weight alone doesn't notice a body that bends over backwards
    private const int RiseChance = 2;       // percent in each frame

    /// <summary>How much stronger than a limp body he still is when he begins to fall, for how long, and what is left when he lies.</summary>
    private const float LastWill = 7, SinkSeconds = 0.9f, Slackness = 0.5f;

    private const float NearFloor = 1.5f, DropSeconds = 0.3f; // units that his hips are above it, and for how long his limbs go down to it

    public float standUpTimer;

    /// <summary>Seconds that somebody lies there at least, and somebody knocked out.</summary>
    public float leastLyingTime = 1.5f, maximumStandupTime = 2;

    private float fallenAt, landedAt, twitchesAt;

    private void ResponseStartNewStateEvent(object? sender, EventArgs e)
    {
        var state = (BipedalActions)controller!.currentStateID;
        isMoveing = state is BipedalActions.forward_walk or BipedalActions.forward_run or BipedalActions.back_walk
            or BipedalActions.defense_walk or BipedalActions.free_walk;
        isJumping = state is BipedalActions.jump or BipedalActions.forward_jump or BipedalActions.forward_somersault;
        isAttacking = state is >= BipedalActions.punch1 and <= BipedalActions.punch4;
        isHurting = state is BipedalActions.hurt or BipedalActions.hurtEnd;
        standUpTimer = 0;
        actionEditor?.updateState();
    }

    private void ResponseStateEndedEvent(object? sender, EventArgs e) => standUpTimer = 0;

    public virtual bool ShouldFallDownFromAir() => isInAir && !isAttacking && !isJumping;

    /// <summary>Or because he would have to catch himself with a leg that has just been struck away.</summary>
    public virtual bool ShouldFallDownFromAngle() => actingThroughPhysics
        && (controller!.isCharacterOverFalldownAngle() || controller.stanceBelence && Time.Now < standsAgain
        || MathLib.Angle(controller.torso.getWorldCoordinatesVector(Vector3.UnitY), SimGlobals.upAxis) > LeaningTooFar);

    private void CheckFalling()
    {
        if (isDragging)
        {
            actingThroughPhysics = true;
            return;
        }
        if (characterType == CharacterType.player || !canFallDown || isNetworked) return; // a copy is told when it falls
        if (!ShouldFallDownFromAir() && !(isDead && isHurting) && !ShouldFallDownFromAngle()) return;
        FallDown();
        endHurt();
    }

    /// <summary>All of him flies off at this speed, in units a second.</summary>
    public void Fling(Vector3 velocity)
    {
        foreach (var muscle in marionette!.Muscles) muscle.Body.Velocity = velocity;
    }

    /// <summary>Limp from where he is, and everybody who plays along is told.</summary>
    public void FallDown() => startFallDown("Idle", true, BipedalActions.fall_down);

    public virtual void startFallDown(string targetAnimation, bool sendEvent, BipedalActions bipState)
    {
        if (!canFallDown) return;
        controller!.gotoState(bipState, true);
        currentAnimation = targetAnimation;
        bool sinks = isFallDown && GivesIn; // he is told several times that he falls
        if (!sinks || targetAnimation != "Idle") animator!.Play(!isFallDown && targetAnimation == "Idle" ? "Sink" : targetAnimation);
        if (!isFallDown) (fallenAt, landedAt) = (Time.Now, float.PositiveInfinity);
        isFallDown = true;
        foreach (var part in girth) part.Enabled = true;
    }

    private void UpdateFallen()
    {
        if (isKeepFalldown && isInWater && !isNetworked && controller!.currentStateID == (int)BipedalActions.fall_down) startInWaterSwiming();
        if (!controller!.hangs) marionette!.MuscleWeight = isDragging ? 1 : WhatIsLeftOfHisWill();
        // his agent lifts the boss
        if (characterType is CharacterType.player or CharacterType.boss || isNetworked || isDragging || isKeepFalldown || isKeepHurting)
        {
            actingThroughPhysics |= isDragging || isKeepFalldown && !isNetworked;
            if (!isDragging) standUpTimer = 0;
            return;
        }
        if (controller.currentState is { isManual: true }) // nothing holds him any more: from the next step on he falls
        {
            controller.startManualTransition();
            actingThroughPhysics = true;
            return;
        }
        if (HasLostHisWayUp) controller!.gotoState(BipedalActions.fall_down, true);
        if (controller!.currentStateID != (int)BipedalActions.fall_down) return;
        actingThroughPhysics = true;
        lookState = HeadLookState.none;
        standUpTimer += Time.Delta;
        float lies = isDead ? maximumStandupTime : MathF.Max(leastLyingTime, maximumHitStunTime);
        if (standUpTimer > lies - 1 && RollsOff(lies)) standUpTimer = lies - 0.5f; // and lies where he drops
        else if (WorksFree(lies)) standUpTimer = MathF.Min(standUpTimer, lies);
        if (standUpTimer <= lies) return;
        if (!isDead) standUp();
        else if (IsOnBack) startStandUp((int)BipedalActions.standup2);
        else
        {
            controller.gotoState(BipedalActions.standup2, true);
            animator!.Play(currentAnimation = "downToCrawlUp");
        }
        // Until a get-up begins he stays the limp body that he is.
        actingThroughPhysics = controller.currentStateID == (int)BipedalActions.fall_down;
    }

    /// <summary>On a table or a counter nobody gets up: still limp, he slips off towards the floor, instead of being pulled through the wood later.</summary>
    private bool RollsOff(float lies)
    {
        const float High = 1.8f, OnABench = 1.2f, Slips = 2.4f, Gathers = 0.35f, Longest = 4; // units above the floor, units a second, more in each frame, seconds
        const float Aside = 0.1f, Eased = 0.5f; // units: nearer, and there is floor right below him; share of his weight that doesn't hold him there
        const float Behind = 0.8f, Lifts = 4; // units before a leg in which something keeps it, and units a second at which it comes up over that
        const float Wedged = 0.8f; // seconds: whoever still hangs there then is caught behind something, and comes up with a heave
        var hips = controller!.root.Object.Position;
        var below = hips with { Y = GameGlobeData.planeLevel };
        float room = NavMesh.RoomAt(below);
        bool isInABooth = this is EnemyBip { SitsInABooth: true } && room < NavMesh.Person;
        float high = isInABooth ? OnABench : High;
        if (Time.Now > fallenAt + lies + Longest || landedAt > Time.Now || controller.hangs || isInWater || hips.Y < GameGlobeData.planeLevel + high
            || !NavMesh.Nearest(hips, RoomWithin, out var floor) && !NavMesh.Nearest(below, RoomWithin, out floor)
            || hips.Y < floor.Y + high) return false;
        var lying = marionette!.Muscles.Where(muscle => IsOnFurniture(muscle.Body.Object.Position)).ToArray();
        if (lying.Length == 0 && !isInABooth && room is 0 or >= NavMesh.Person) return false; // else he hangs between bench and table, over the floor
        if (Physics.Line(hips, floor with { Y = hips.Y }, out _, Layers.Walls)) // a bench's back is before it
            floor = Booth.WayOut(hips with { Y = floor.Y }, hips.Y) ?? floor;
        var aside = (floor - hips) with { Y = 0 };
        bool isOnHisHead = aside.Length() < Aside && lying.Length > 0; // beside it, and his legs still lean there
        var way = MathLib.Direction(isOnHisHead ? (hips - lying[0].Body.Object.Position) with { Y = 0 } : aside);
        bool isWedged = Time.Now > fallenAt + lies + Wedged;
        float gathers = isWedged ? 3 * Gathers : Gathers;
        foreach (var muscle in isOnHisHead ? lying : marionette.Muscles.AsEnumerable())
        {
            float slower = Slips - Vector3.Dot(muscle.Body.Velocity, way);
            muscle.Body.Velocity += way * Math.Clamp(slower, 0, gathers);
            if (slower <= Slips * 0.7f) continue;
            bool isBehind = isWedged || muscle.IsLeg && Physics.Ray(muscle.Body.Object.Position, way, Behind, out _, Layers.Mask(Layers.Scene));
            float up = isBehind ? Math.Clamp(Lifts - muscle.Body.Velocity.Y, 0, gathers) : 0; // astride he would sit there for ever
            muscle.Body.Velocity += SimGlobals.upAxis * (up + Physics.Gravity * Eased * Time.Delta);
        }
        return true;

        bool IsOnFurniture(Vector3 part) => // and not on what tumbles with him, nor in the air
            Physics.Ray(part, -SimGlobals.upAxis, High - 0.5f, out var top, Layers.Mask(Layers.Scene)) && top.Body is null && top.Point.Y > floor.Y + 1;
    }

    private RoomToRise Room => field ??= new(this);

    private bool WorksFree(float lies)
    {
        const float Dazed = 0.6f, Longest = 2.5f; // seconds: whoever is out doesn't stir before he crawls home
        return standUpTimer > (isDead ? lies - Dazed : Dazed) && Time.Now < MathF.Max(fallenAt, landedAt) + lies + Longest && landedAt <= Time.Now
            && !controller!.hangs && !isInWater && Room.WorksFree(IsOnBack);
    }

    /// <summary>His muscles keep some strength while he lies or hangs: players help whoever pulls them up, and a current shakes anybody.</summary>
    protected virtual bool KeepsStrength => characterType == CharacterType.player;

    private bool GivesIn => animator!.State is "Sink" or "LieOnBack" or "LieOnFront" or "Paddle";

    /// <summary>He has fallen into water, and paddles.</summary>
    private void startInWaterSwiming()
    {
        controller!.gotoState(BipedalActions.inWaterSwiming, true);
        animator!.CrossFadeFixed("Paddle", DropSeconds, 0, Chance.Value);
    }

    /// <summary>He is held up by something, and his legs look for the floor.</summary>
    /// <param name="state">How: one of those that begin with "hang".</param>
    public void startHanging(BipedalActions state)
    {
        if (GivesIn) animator!.CrossFadeFixed("Idle", DropSeconds);
        controller!.gotoState(state, true);
    }

    /// <summary>Told for each limb: the hips decide.</summary>
    public void onEnterWater(SceneObject limb) => isInWater |= limb.Name == "pelvis";

    /// <inheritdoc cref="onEnterWater"/>
    public void onExitWater(SceneObject limb) => isInWater &= limb.Name != "pelvis";

    private const float Rises = 1.5f, Drops = -3.5f; // units a second

    /// <summary>1 while something throws him up, 2 while he drops fast, else 0.</summary>
    public int reactionType { get; private set; }

    /// <param name="falling">On his way down, and nothing holds him.</param>
    public void FlyingState(bool falling)
    {
        float speed = controller!.comVelocity.Y;
        reactionType = !falling || landedAt <= Time.Now ? 0 : speed > Rises ? 1 : speed <= Drops ? 2 : 0;
    }

    /// <summary>
    /// Knees and hips give as long as he is on his way down. Near the floor his limbs go down to it, instead of staying where they were,
    /// and then nothing holds them any more.
    /// </summary>
    private float WhatIsLeftOfHisWill()
    {
        if (controller!.currentStateID != (int)BipedalActions.fall_down) return 1;
        if (landedAt > Time.Now)
        {
            float sunk = (Time.Now - fallenAt) / SinkSeconds;
            if (isKeepFalldown) return float.Lerp(LastWill, 1, MathF.Min(sunk, 1)); // in the air there is no floor to lie on
            if ((sunk < 1 || reactionType != 0) && controller.root.Object.Position.Y - animator!.Object.Position.Y > NearFloor)
                return float.Lerp(LastWill, 1, MathF.Min(sunk, 1));
            landedAt = Time.Now;
            twitchesAt = landedAt + (characterType == CharacterType.enemy ? Chance.Range(0.2f, 0.4f) : Chance.Range(0.7f, 2));
        }
        if (Time.Now > twitchesAt && !isDead) Twitch(); // who is out lies still
        string lying = IsOnBack ? "LieOnBack" : "LieOnFront";
        if (GivesIn && !animator!.IsInState(lying)) animator.CrossFadeFixed(lying, DropSeconds / 2);
        float drop = characterType == CharacterType.player ? 1 : 1.5f * LastWill; // who sank to his knees with arms like a boxer's would leap up again
        bool isShaken = KeepsStrength && characterType != CharacterType.player; // a player has his strength when somebody pulls him up
        return float.Lerp(drop, isShaken ? 1 : Slackness, Math.Clamp((Time.Now - landedAt) / DropSeconds - 1, 0, 1));
    }

    /// <summary>A leg that points upwards would take a second to topple, and look like a beetle's.</summary>
    private void LowerLegs()
    {
        const float Raised = 0.9f, Heavier = 5; // units above where he lies, times its weight
        float floor = animator!.Object.Position.Y;
        foreach (var shin in (ReadOnlySpan<CWRigidBody>)[controller!.lFoot, controller.rFoot])
            if (shin.contactPoints.Count == 0 && MathF.Max(shin.Object.Position.Y, shin.getWorldBottomPosition().Y) > floor + Raised)
                shin.body!.AddForce(-SimGlobals.upAxis * (Heavier * Physics.Gravity * shin.mass));
    }

    /// <summary>Whoever will get up lifts his head and draws a knee up, and drops them again: one sees that he isn't done.</summary>
    private IEnumerator<Wait> Stir()
    {
        const float Strains = 0.5f, Head = 5.5f, Knee = 7; // seconds, times their weight
        twitchesAt = Time.Now + Strains + Chance.Range(0.2f, 0.5f);
        var shin = Chance.Of(0.5f) ? controller!.lFoot : controller!.rFoot;
        var up = SimGlobals.upAxis * Physics.Gravity;
        for (float since = Time.Now; Time.Now < since + Strains && this is { isFallDown: true, isDragging: false, isDead: false }
            && controller.currentStateID == (int)BipedalActions.fall_down;)
        {
            float strains = MathF.Sin(MathF.PI * (Time.Now - since) / Strains);
            controller.head.body!.AddForce(up * (strains * Head * controller.head.mass));
            if (IsOnBack) shin.body!.AddForceAt(up * (strains * Knee * shin.mass), shin.Object.Position);
            yield return Wait.Step;
        }
    }

    /// <summary>A foot still has something to say.</summary>
    private void Twitch()
    {
        const float Kick = 7; // radians a second
        twitchesAt = Time.Now + Chance.Range(1f, 4);
        if (characterType == CharacterType.enemy && !isKeepFalldown && !isKeepHurting)
        {
            if (!isNetworked) Run(Stir()); // a copy lies as he lies there
            return;
        }
        var shin = Chance.Of(0.5f) ? controller!.lFoot : controller!.rFoot;
        shin.body!.AngularVelocity += shin.getWorldCoordinatesVector(Vector3.UnitX) * Kick;
    }

    /// <summary>
    /// A blow or an upset stomach has ended the movement by which he would have stood up, or somebody who was about to fall went on with
    /// his swing: he has to begin again, or he lies there for ever.
    /// </summary>
    private bool HasLostHisWayUp => (BipedalActions)controller!.currentStateID switch
    {
        BipedalActions.fall_down or BipedalActions.standup1 or BipedalActions.standup2 => false,
        BipedalActions.standup3 or BipedalActions.standup4 => animator!.State is not ("Knockdown01GetUp" or "Knockdown02GetUp"),
        _ => !isDead,
    };

    /// <summary>Asked in every frame: nobody knows when he will try.</summary>
    private void standUp()
    {
        if (Chance.Range(0, 100) < RiseChance) startStandUp((int)(IsOnBack ? BipedalActions.standup3 : BipedalActions.standup4));
    }

    public virtual void startStandUp(int standUpId)
    {
        controller!.gotoState(standUpId, true);
        string clip = (BipedalActions)standUpId switch
        {
            BipedalActions.standup1 => "crawlToStand",
            BipedalActions.standup2 => "downToCrawl",
            BipedalActions.standup3 => "Knockdown01GetUp",
            BipedalActions.standup4 => "Knockdown02GetUp",
            _ => "",
        };
        if (standUpId == (int)BipedalActions.standup1 && VenueRules.Here.crawlsAllTheWay
            && GameManager.instance.OrNull()?.outTheBarPos.OrNull() is { } outside) StartWalkToAim(outside.Position, "Crawl");
        else if (clip != "") animator!.Play(currentAnimation = clip);
    }

    // What others can ask him to do.

    private const float FadeToIdle = 0.4f; // seconds: fists that sink faster look like a cramp

    public virtual void startStand(bool isIdle)
    {
        isMoveing = false;
        if (controller!.currentStateID == (int)BipedalActions.stand_normal) return;
        controller.gotoState((int)BipedalActions.stand_normal, true, controller.stance);
        if (isIdle) animator!.CrossFadeFixed(currentAnimation = "Idle", FadeToIdle);
    }

    public virtual void startWalk(bool immediately) => SetOff(BipedalActions.forward_walk, immediately);
    public virtual void startWalkBack(bool immediately) => SetOff(BipedalActions.back_walk, immediately);
    public virtual void startRun(bool immediately) => SetOff(BipedalActions.forward_run, immediately);

    /// <summary>He looks where he goes, and lets go of what his hands were on.</summary>
    private void SetOff(BipedalActions how, bool immediately)
    {
        setLookState(HeadLookState.none, null, default);
        touching.LetGo();
        controller!.gotoState(how, immediately);
    }

    /// <summary>On the spot, because something has frightened him.</summary>
    public virtual void startJump() => animator!.CrossFadeFixed("Startled", 0.05f);

    /// <summary>Over something, in the middle of a run.</summary>
    public void startForwardJump() => Jump(BipedalActions.forward_jump, "Hurdle");

    /// <summary>For show: it strikes nobody.</summary>
    public void startForwardSomersault() => Jump(BipedalActions.forward_somersault, "Somersault");

    private void Jump(BipedalActions state, string clip)
    {
        controller!.gotoState(state, true);
        switchAnimationFixedFade(clip, (int)state, true, 0, 0);
    }

    public virtual void startDefenseStand(bool isCross)
    {
        if (isNetworked || controller!.currentStateID == (int)BipedalActions.stand_defense) return;
        isMoveing = false;
        controller.gotoState(BipedalActions.stand_defense, true);
        switchAnimation(defenseIdle != "" ? defenseIdle : "IdleDefense", (int)BipedalActions.stand_defense, isCross, 0, 0);
    }

    public virtual void startDefenseWalk(DefenseWalkDirection direction, bool isForce, bool isControlled) { }

    /// <summary>Cross-faded over a fifth of the new clip, or at once.</summary>
    public virtual void switchAnimation(string state, int actionID, bool isCross, int layer, float normal)
    {
        currentAnimation = state;
        if (isCross) animator!.CrossFade(state, 0.2f, layer, normal);
        else animator!.Play(state, layer, normal);
    }

    /// <summary>The same, over a fifth of a second.</summary>
    public virtual void switchAnimationFixedFade(string state, int actionID, bool isCross, int layer, float normal)
    {
        currentAnimation = state;
        if (isCross) animator!.CrossFadeFixed(state, 0.2f, layer, normal);
        else animator!.Play(state, layer, normal);
    }
}
