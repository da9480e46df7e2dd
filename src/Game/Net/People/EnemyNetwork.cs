namespace LastOrders;

/// <summary>
/// A patron, told to the other peers. The host's acts; on a guest a copy of him is built below the entity, plays the same movements
/// and falls by itself, and is drawn to how the host's lies.
/// </summary>
public sealed class EnemyNetwork : EntityEventListener<IEnemyObject>
{
    private const float Forgotten = 1.5f; // seconds that a copy lies without a word from the host, whose patron doesn't

    public EnemyBip? bip;

    /// <summary>The patron's number in the venue.</summary>
    public int npcId;

    private LimpPose? limp;
    private string toldAnimation = "";
    private int toldState = -1;

    /// <summary>The patron has been put together, and follows what the host says.</summary>
    public bool IsNetworkSetupDone { get; private set; }

    /// <summary>What the host's does, if this is a copy.</summary>
    public (string Clip, int Action)? Told => entity is { IsOwner: false } && state!.animation is { Length: > 0 } clip ? (clip, state.actionID) : null;

    /// <summary>The host's own patron stands below this entity.</summary>
    public void Speak(EnemyBip body, int id)
    {
        (bip, npcId, body.network, IsNetworkSetupDone) = (body, id, this, true);
        Object.Name = NameOf(id);
        state!.npcId = id + 1;
        SetLife(body.life);
        state.knockOuts = GameManager.instance!.KnockOuts.GetValueOrDefault(Object.Name);
        state.rootTransform.Bound = body.animator!.Object;
    }

    /// <summary>Whoever asks who somebody is looks at the top.</summary>
    private static string NameOf(int id) => CharacterSpawnManager.instance!.characters[id].characterPrefab!.Name;

    /// <summary>Whoever has a spark of life left isn't dead anywhere: friends would leave him alone, and the night would have no end.</summary>
    public void SetLife(float life)
    {
        if (entity is { IsOwner: true }) state!.life = life is > 0 and < 1 ? 1 : (int)life;
    }

    /// <summary>How often the patron has been beaten tonight: his face shows it to everybody, when he comes back and when somebody comes late.</summary>
    public void SetKnockOuts(int count)
    {
        if (entity is { IsOwner: true }) state!.knockOuts = count;
    }

    private void HearKnockOuts()
    {
        if (GameManager.instance.OrNull() is { } level && state!.knockOuts > 0) level.KnockOuts[NameOf(state.npcId - 1)] = state.knockOuts;
    }

    /// <summary>The patron waits somewhere where nobody sees him.</summary>
    public void SetHidden(bool isHidden)
    {
        if (entity is { IsOwner: true }) state!.isHidden = isHidden;
    }

    private void ShowOrHide()
    {
        if (IsNetworkSetupDone) bip.OrNull()?.Object.Parent?.SetActive(!state!.isHidden);
    }

    protected internal override void Attached()
    {
        if (entity!.IsOwner) return;
        state!.AddCallback(nameof(IEnemyObject.isHidden), ShowOrHide);
        state!.AddCallback(nameof(IEnemyObject.life), HearLife);
        state!.AddCallback(nameof(IEnemyObject.knockOuts), HearKnockOuts);
        Run(BuildCopy());
    }

    private void HearLife()
    {
        if (bip.OrNull() is not { } body) return;
        bool comesBack = body.isDead && state!.life > 0;
        if (comesBack) body.hasScored = !GameManager.instance!.EnemyCountsScore(body); // to be beaten once more
        body.setLife(state!.life, false);
        body.ShowBruises(comesBack);
    }

    private IEnumerator<Wait> BuildCopy()
    {
        yield return Wait.Until(() => IsKnown); // however long the host is silent: whoever gave up would miss him for the rest of the night
        var level = GameManager.instance!;
        int id = npcId = state!.npcId - 1;
        var spawner = CharacterSpawnManager.instance!;
        var spot = spawner.GetHangOutTransform(id);
        var tree = spawner.characters[id].characterPrefab!.Build();
        var body = tree.GetBelow<EnemyBip>(inactive: true)!;
        (body.isNetworked, body.network, body.id, body.spot) = (true, this, id, spot.Get<CharacterSpot>()); // before anybody in him wakes up
        Object.Add(tree);
        Object.Name = NameOf(id);
        HearKnockOuts();
        body.SetOriginalTransform(spot.Position, spot.Rotation, body.spot?.PositionOnGround ?? PositionOnGround.snapTo);
        body.hasScored = state.life <= 0; // the host has told of him already
        body.setLife(state.life, false);
        yield return Wait.Frame;
        yield return Wait.Frame;
        body.initCharacter(level.getActionsData(1)!);
        body.setLife(state.life, false);
        level.AddSceneEnemy(body);
        bip = body;
        StayPut(body);
        state.rootTransform.Bound = body.animator!.Object;
        yield return Wait.Frame;
        body.animator.Object.SetPose(state.rootTransform.Position, state.rootTransform.Rotation);
        body.marionette!.Rebuild();
        var unheard = body.isDead ? EnemyState.GoingToBarExit : EnemyState.Hangingout; // nobody smiles about while he crawls home
        Replay(state.animation!, state.actionID, toldState < 0 ? unheard : (EnemyState)toldState, fade: 0);
        IsNetworkSetupDone = true;
        body.ShowBruises();
        ShowOrHide();
    }

    private bool IsKnown => state!.npcId > 0 && !string.IsNullOrEmpty(state.animation)
        && CharacterSpawnManager.instance.OrNull() is { } spawner && state.npcId <= spawner.characters.Length
        && GameManager.instance.OrNull() is { GameState: >= GameState.OutSide } level && level.getActionsData(1) is not null;

    /// <summary>A copy neither walks by itself nor is carried by its clips.</summary>
    private static void StayPut(EnemyBip body)
    {
        body.animator!.RootMotion = false;
        if (body.agent is { Enabled: true } agent) agent.Enabled = false;
    }

    protected override void OnFrame()
    {
        if (entity is not { IsAttached: true } || bip.OrNull() is not { characterIsReady: true } body) return;
        if (entity.IsOwner) TellMovement(body);
        else
        {
            StayPut(body);
            if (limp is { UnheardFor: > Forgotten }) StandAgain(body);
            if (limp is { HasMissedHisFall: true }) LieDown(body);
        }
    }

    protected override void OnStep()
    {
        if (entity is not { IsAttached: true } || bip.OrNull() is not { characterIsReady: true } body) return;
        entity.Limp = limp ??= new LimpPose(body);
        limp.IsLimp = body.marionette is { PinWeight: 0, Mode: MarionetteMode.Active } && body.Object.IsActive;
        bool isInOwnHand = body.isDragging && body.playerHoldingID == "self"; // there the patron must not lag behind it
        if (!entity.IsOwner && !isInOwnHand) limp.Steer(Session.Current!.Shown(entity));
    }

    // Movements. A patron changes his mind several times a frame, and the others hear the last word at the beginning of the next.

    public void SendSwitchAnimation(string name, int actionID, EnemyState state, Vector3 lookTarget) => toldAnimation = "";

    /// <summary>Hurt, falling and getting up are clips that no patron asks for: what his body was last asked for is told here.</summary>
    private void TellMovement(EnemyBip body)
    {
        if (body.currentAnimation == "" || body.currentAnimation == toldAnimation && (int)body.State == toldState) return;
        (toldAnimation, toldState) = (body.currentAnimation, (int)body.State);
        (state!.animation, state.actionID) = (toldAnimation, body.getCurrentStateID());
        SwitchAnimation.Post(entity, toldAnimation, state.actionID, true, 0, 0, toldState, default, false);
    }

    public override void OnEvent(SwitchAnimation received)
    {
        if (entity!.IsOwner) return;
        toldState = received.state;
        if (IsNetworkSetupDone && bip.Exists())
            Replay(received.stateName!, received.actionID, (EnemyState)received.state, received.isCross ? 0.2f : 0);
    }

    private void Replay(string clip, int action, EnemyState newState, float fade)
    {
        var body = bip!;
        var act = (BipedalActions)action;
        if (newState != EnemyState.Hangingout || !body.isPuppetActive && act != BipedalActions.stand_normal) body.SetMarionetteActivated(true, true);
        if (act != BipedalActions.punch1) body.isAttacking = false;
        if (!IsHurt(act)) LiftUp(body);
        body.marionette!.InternalCollisions = IsHurt(act);
        body.currentAnimation = clip;
        bool sinks = act == BipedalActions.fall_down && body.isFallDown && clip == "Idle"; // by himself, and then lies, as at the host's
        if (!sinks && fade > 0) body.animator!.CrossFadeFixed(clip, fade);
        else if (!sinks) body.animator!.Play(clip);
        body.controller!.gotoState(action, true);
        body.SetState(newState, fromEvent: true);
    }

    private static bool IsHurt(BipedalActions action) => action is BipedalActions.hurt or BipedalActions.hurtEnd or BipedalActions.fall_down;

    private static void LiftUp(EnemyBip body)
    {
        body.isFallDown = body.isHurting = false;
        if (body.isDragging || body.marionette!.PinWeight > 0) return;
        body.marionette.PinWeight = GameGlobeData.maxPinWeight;
        body.marionette.SlipsThrough = true; // the patron may have fallen on the other side of a table than he did on the host
    }

    /// <summary>The patron was floored, here and now or before this peer came.</summary>
    public static void LieDown(EnemyBip body)
    {
        body.WakeUp();
        body.marionette!.PinWeight = 0;
        if (!body.isFallDown) body.FallDown();
    }

    /// <summary>Something here floored the copy, and the host knows nothing of it.</summary>
    private void StandAgain(EnemyBip body) =>
        Replay(state!.animation is { Length: > 0 } asked ? asked : "Idle", IsHurt((BipedalActions)state.actionID)
            ? (int)BipedalActions.stand_normal : state.actionID, body.State, fade: 0.2f);

    public void SendStartPunch(string name, int ring, PunchBody body) => StartPunch.Post(entity, name, ring, (int)body);

    public override void OnEvent(StartPunch received)
    {
        if (!received.IsFromHost || entity!.IsOwner || !IsNetworkSetupDone || bip.OrNull() is not { } body) return;
        if (Array.Find(body.Offense, a => a.name == received.nameStr) is { } attack) body.actions.startPunch(attack, true);
    }

    /// <summary>Struck here, the copy is left to its own physics until the host's answer can be seen.</summary>
    public void OnNetworkedEnemyStartDamage(bool isOwnBlow)
    {
        if (entity is { IsOwner: false } && Conduit.Connections is [var host, ..]) limp?.LeaveAlone(host.Delay + (isOwnBlow ? host.RoundTrip : 0));
    }

    /// <summary>One of the patron's lines, which was drawn by lot.</summary>
    public void TellWords(SpokenLine words) =>
        BaseItemEventControllerRandomIndex.Post(entity, bip!.emotionSystem!.expression.AllLines.TakeWhile(line => line != words).Count());

    public override void OnEvent(BaseItemEventControllerRandomIndex received)
    {
        if (received.IsFromHost && !received.IsFromSelf && bip.OrNull() is { characterIsReady: true } speaker) speaker.words.SayAfterHim(received.Index);
    }

    public void CallEnemyEvent(int index) => EnemyCallEvent.Post(entity, index);

    public override void OnEvent(EnemyCallEvent received)
    {
        if (!received.IsFromSelf) bip.OrNull()?.CallEnemyEvent(received.eventID, true);
    }
}
