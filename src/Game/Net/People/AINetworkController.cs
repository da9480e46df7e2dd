namespace LastOrders;

/// <summary>
/// Somebody with an agent, told to the other peers: each builds his body below the entity. The host's decides; the others go where it goes, play what it
/// plays, and strike only the player before them.
/// </summary>
public sealed class AINetworkController : EntityEventListener<IAIObject>
{
    private AIAgent? agent;
    private LimpPose? limp;
    private (string Clip, AIStateType Kind, int Stage, bool Lies) told;
    private bool isShown = true; // what was told last; it may come before the agent has its body

    /// <summary>Only the host does, and says whom.</summary>
    /// <param name="post">The number of his post; the one who comes at the end has none.</param>
    public static SceneObject Make(Vector3 position, Quaternion rotation, int post = -1)
    {
        var made = Conduit.Instantiate(ConduitPrefabs.Boss_Network_Loader, position, rotation);
        made.Get<AINetworkController>()!.state!.npcId = post + 2;
        return made;
    }

    /// <summary>On the level manager: an agent is hidden before it is complete.</summary>
    protected internal override void Attached() => (GameManager.instance.OrNull() as Component ?? this).Run(BuildBody());

    private IEnumerator<Wait> BuildBody()
    {
        yield return Wait.Until(() => !this.Exists() || state!.npcId > 0 && GameManager.instance.OrNull() is { GameState: >= GameState.OutSide } level
            && level.getActionsData(1) is not null);
        if (!this.Exists()) yield break;
        var post = AgentPost.Find(state!.npcId - 2);
        if ((post?.who ?? BossManager.instance.OrNull()?.bossPrefab) is not { } template)
        {
            Log.Warn("Boss", $"{entity} came to a place that has no boss.");
            yield break;
        }
        bool isCopy = !entity!.IsOwner;
        var tree = template.Build();
        var body = tree.GetBelow<AIBip>(inactive: true)!;
        body.isNetworked = isCopy; // before the agent wakes up
        Object.Add(tree);
        Object.Name = template.Name;
        yield return Wait.Frame;
        if (!this.Exists()) yield break;
        agent = tree.GetBelow<AIAgent>(inactive: true)!;
        if (isCopy) body.animator!.RootMotion = false;
        state.rootTransform.Bound = body.animator!.Object; // the agent doesn't know his body while both are hidden
        if (!isCopy && agent.actionController.soundsController.OrNull() is { } voice)
            voice.Said += line => BaseItemEventControllerRandomIndex.Post(entity, line);
        post?.Settle(tree);
    }

    /// <summary>One of the agent's lines, which was drawn by lot.</summary>
    public override void OnEvent(BaseItemEventControllerRandomIndex received)
    {
        if (received.IsFromHost && !entity!.IsOwner) agent.OrNull()?.actionController.soundsController.OrNull()?.SayAfterHim(received.Index);
    }

    protected override void OnFrame()
    {
        if (entity is not { IsAttached: true } || agent.OrNull()?.bipedal.OrNull() is not { characterIsReady: true } body) return;
        if (entity.IsOwner) Tell(body);
        else
        {
            if (!isShown) Show(body);
            Mirror(body);
        }
    }

    /// <summary>An agent who lies there lies where the host has him.</summary>
    protected override void OnStep()
    {
        if (entity is not { IsAttached: true } || agent.OrNull()?.bipedal.OrNull() is not { characterIsReady: true } body) return;
        entity.Limp = limp ??= new LimpPose(body);
        limp.IsLimp = body.isFallDown && body.marionette is { PinWeight: 0, Mode: MarionetteMode.Active } && body.Object.IsActive;
        if (!entity.IsOwner) limp.Steer(Session.Current!.Shown(entity));
    }

    private void Tell(AIBip body)
    {
        var now = (body.currentAnimation, agent!.GetStateType(), agent.currentBattleStage, body.isFallDown);
        if (now == told || now.currentAnimation == "") return;
        told = now;
        SwitchAnimation.Post(entity, told.Clip, (int)told.Kind, told.Lies, 0, 0, told.Stage, default, false);
    }

    /// <summary>An agent may stand there all evening and never do anything else.</summary>
    protected internal override void Met(Connection newcomer)
    {
        if (string.IsNullOrEmpty(told.Clip)) return;
        var last = SwitchAnimation.Create(entity);
        (last.stateName, last.actionID, last.isCross, last.state) = (told.Clip, (int)told.Kind, told.Lies, told.Stage);
        last.TargetConnection = newcomer;
        last.Send();
    }

    /// <summary>A copy looks at whoever it faces, and its blow is what floors the player here.</summary>
    private static void Mirror(AIBip body)
    {
        body.animator!.RootMotion = false;
        if (body.agent is { Enabled: true } legs) legs.Enabled = false;
        body.targetPlayer = Opponent.Of(body, body.targetPlayer, body.isAttacking);
        if (body.Blow.Attack is null) return;
        if (body.currentAnimationOver) body.Blow.End();
        else body.Blow.Check();
    }

    public override void OnEvent(SwitchAnimation received)
    {
        if (entity!.IsOwner) return;
        (told, isShown) = ((received.stateName ?? "", (AIStateType)received.actionID, received.state, received.isCross), false);
        if (agent.OrNull()?.bipedal.OrNull() is { characterIsReady: true } body) Show(body);
    }

    private void Show(AIBip body)
    {
        isShown = true;
        body.WakeUp();
        agent!.SetBattleStageFromNetwork(told.Stage);
        agent.SetStateFromNetwork(told.Kind);
        if (told.Lies)
        {
            if (body.isFallDown) return;
            body.marionette!.PinWeight = 0;
            body.startFallDown("Idle", false, BipedalActions.fall_down);
            return;
        }
        if (body.isFallDown || body.isHurting) StandUp(body);
        if (told.Kind == AIStateType.combat && Movements.All.Find(told.Clip) is { ImpactSeconds: > 0 })
            body.Blow.Start(new BaseEnemyAttackData(told.Clip, 0) { follows = false });
        else body.Play(told.Clip);
    }

    private static void StandUp(AIBip body)
    {
        body.isFallDown = body.isHurting = false;
        (body.marionette!.PinWeight, body.marionette.InternalCollisions, body.marionette.SlipsThrough) = (GameGlobeData.maxPinWeight, false, true);
        body.controller!.gotoState(BipedalActions.stand_defense, true);
    }
}
