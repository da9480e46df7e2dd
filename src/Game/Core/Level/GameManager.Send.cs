namespace LastOrders;

/// <summary>
/// Tells the other peers what happened in the course of the night. Whoever acts does the work and sends; the others replay it.
/// Where nobody is there, or this peer isn't the one to say it, nothing is sent: every operation here may be called at any time.
/// </summary>
public sealed partial class GameManager
{
    /// <summary>The host has made everything that stands in the venue from the beginning.</summary>
    public static bool ServerScenarioConduitEntitysLoaded;

    public static bool Alone => !Conduit.IsRunning;

    /// <summary>Nobody else is here, though his door may be open to friends.</summary>
    public static bool IsByHimself => Alone || Conduit.IsHost && Conduit.Connections.Count == 0;

    public void sendGameFinishEvent() => GameFinishEvent.Post(GlobalTargets.AllClients, (int)GameGlobeData.currentScene);

    public void sendGameEndEvent() => GameEndEvent.Post();

    /// <summary>A guest wants another go. That it was won is known to the host.</summary>
    public void sendRestartEvent(bool win) => RestartGame.Post(GlobalTargets.OnlyServer, win);

    public void CallBossMessage() => BossStartAnticipation.Post();

    public void BossStartFightMessage() => BossStartFight.Post();

    /// <summary>What guests who have just come need to know.</summary>
    public void SendGameInfo()
    {
        if (Conduit.IsHost) ServerSendGameInfo.Post(GlobalTargets.AllClients, false, (int)GameState, 0, !GameGlobeData.getBarIsFinished(SceneLoader.FirstVenue),
            (int)GameGlobeData.currentScene, ServerScenarioConduitEntitysLoaded, defeatedEnemies, GameGlobeData.GetEndlessModeOn(),
            DiscoveryManager.Tonight, policeCar.OrNull()?.ActiveSelf == true);
    }

    public void sendUpdateScore(float t, int h, int k, int r) => UpdateScoreEvent.Post(GlobalTargets.AllClients, t, h, k, r);

    public void sendAddHitScore() => AddHitScore.Post(GlobalTargets.OnlyServer);

    public void sendDiscoveryFound(int id) => DiscoveryFoundEvent.Post(id);

    /// <summary>For whoever has come late.</summary>
    public void SendDiscoveries()
    {
        if (Conduit.IsHost) UpdateDiscoveryFound.Post(GlobalTargets.AllClients,
            string.Join(',', DiscoveryManager.DiscoveredAchievements.Select(static found => (int)found.ID)));
    }

    public void SendScoreboardDownEvent() => OnFinalScoreboardDown.Post();

    public void SendWeaponsModeEvent(bool isWeaponsModeOn) => SetWeaponsMode.Post(isWeaponsModeOn);

    public void SendConduitEntitiesLimit()
    {
        if (Alone) return;
        ServerScenarioConduitEntitysLoaded = true;
        ScenarioEntity.Post(true);
    }

    public bool AllEntitiesLoaded() => ScenarioConduitEntityManager.EverythingLoaded && ServerScenarioConduitEntitysLoaded;

    /// <summary>The entity that stands for a thing: on its object, or on the nearest one above it.</summary>
    private static ConduitEntity? EntityOf(Component? thing) => thing.OrNull()?.Object.GetAbove<ConduitEntity>();

    // What happens to patrons and things, told to the other peers.

    /// <param name="floors">Nobody keeps his feet: where he lives he would only reel from what he is told.</param>
    /// <param name="unmeant">It was for somebody else, or an accident: nobody takes it amiss.</param>
    /// <param name="borne">He strikes on all the same.</param>
    public void sendEnemyStartHurt(IEnemy bip, string bodyName, HitFeedback hitfeedback, Vector3 hitPosition,
        bool floors = false, bool unmeant = false, bool borne = false)
    {
        if (Alone) return;
        if (!borne) EntityOf(bip as Component)?.Get<EnemyNetwork>()?.OnNetworkedEnemyStartDamage(isOwnBlow: true);
        EnemyStartHurt.Post(EntityOf(bip as Component), bodyName, hitfeedback.damage, hitfeedback.force, hitPosition,
            EntityOf(bip.getTargetPlayer() ?? playerBip), hitfeedback.bodySpringKp, hitfeedback.bodySpringKd,
            hitfeedback.rootExternalForceKp, hitfeedback.rootExternalForceKd, hitfeedback.rootExternalTorqueKp, hitfeedback.rootExternalTorqueKd,
            floors, unmeant, borne);
    }

    public void EnemyStartFalldown(EnemyBip bip) =>
        EnemyStartFallDown.Post(GlobalTargets.AllClients, EntityOf(bip), EntityOf(bip.punchPlayer));

    public void SendEnemyBarf(EnemyBip enemyBip, int vomitId) => EnemyBarf.Post(EntityOf(enemyBip), vomitId);

    public void sendEnemyEnableDrag(EnemyBip enemy) => EnemyEnableDrag.Post(GlobalTargets.AllClients, EntityOf(enemy));

    public void sendEnemyDisenableDrag(EnemyBip enemy) => EnemyDisenableDrag.Post(GlobalTargets.AllClients, EntityOf(enemy));

    public void SendEnemyDeadState(IEnemy bip, float delay) => EnemyDeadState.Post(EntityOf(bip as Component), delay);

    public void SendBipedalPropWear(ConduitEntity? character, ConduitEntity? prop) => BipedalPropWear.Post(character, prop);

    public void SendBipedalPropPickOff(ConduitEntity? character, ConduitEntity? prop) => BipedalPropPickOff.Post(character, prop);

    public void sendExplodeObjectEvent(Component obj) => ExplodeObject.Post(EntityOf(obj));

    public void SendBeesChose(Bipedal victim) => BeesChose.Post(GlobalTargets.AllClients, EntityOf(victim));

    /// <summary>A shaken bottle sprays.</summary>
    public void sendStartChampagneShoot(ConduitEntity? champagne) => startChampagneShoot.Post(champagne);

    public void SendSnapGrabbableItem(Component snapGrabbableItemComponent, Component snappableGrabbableItem, bool snapped) =>
        SnapGrabbableItem.Post(EntityOf(snapGrabbableItemComponent), EntityOf(snappableGrabbableItem), snapped);

    // What a player's hands and body do, told to the other peers.

    public void sendPlayerStartFalldown(PlayerBip pl, Bipedal? punchEnemy, Vector3 pos, Quaternion rot) =>
        PlayerStartFalldown.Post(EntityOf(pl), EntityOf(punchEnemy), pos, rot);

    public void sendPlayerEndFalldown(PlayerBip pl) => PlayerEndFalldown.Post(EntityOf(pl));

    public void startPlayerHurt(PlayerBip pl, string bodyName, float power, Vector3 force, Vector3 point) =>
        PlayerStartHurt.Post(EntityOf(pl), bodyName, power, force, point);

    public void playerMakeDrunkEvent(PlayerBip pl) => PlayerMakeDrunk.Post(EntityOf(pl));

    public void SendPlayerBarf(PlayerBip pb, Vector3 virtualPos, int vomitId) => PlayerBarf.Post(EntityOf(pb), vomitId, virtualPos);

    public void SendStartGrabEntity(PlayerControllerNetwork hand, ConduitEntity? grabbableEntity) =>
        StartGrabObject.Post(hand.entity, grabbableEntity);

    /// <summary>Whoever holds it reads that.</summary>
    public void SendThingWanted(PlayerControllerNetwork hand, ConduitEntity? thing) => ThingWanted.Post(hand.entity, thing);

    public void SendCloseHand(PlayerControllerNetwork hand) => CloseHandInput.Post(hand.entity);

    public void SendTriggerHandInput(PlayerControllerNetwork hand, bool down) => TriggerHandInput.Post(hand.entity, down);

    public void SendOpenHand(PlayerControllerNetwork hand, bool updateDependencies) => OpenHand.Post(hand.entity, updateDependencies);

    public void SendReleaseEntity(PlayerBip pb, PlayerHand playerHand, GrabbableEntityReleaseState entityState,
        ForceDropObject forceDrop, bool openHand, bool lastGrabbableEntity)
    {
        if (Alone) return;
        OnScreenLog.Add($"Releasing object over network with velocity{entityState.velocity} and position {entityState.position}");
        ReleaseEntity.Post(EntityOf(pb), (int)playerHand, entityState.position, entityState.velocity, entityState.angularVelocity,
            entityState.rotation, (int)forceDrop, openHand, lastGrabbableEntity);
    }

    public void SendPlayerControllerNetworkSync(PlayerControllerNetwork hand, PlayerBip? bip, bool request) =>
        PlayerControllerNetworkSync.Post(request, hand.entity, request ? null : EntityOf(bip));

    public void playerStartDrag(PlayerBip pl, PlayerControllerNetwork con, string bodyName, Vector3 anchor, Vector3 connectedAnchor) =>
        PlayerStartDrag.Post(EntityOf(pl), con.entity, bodyName, anchor, connectedAnchor);

    /// <summary>Somebody who was pulled to his feet has all his life back.</summary>
    public void SendPlayerResetHealth(PlayerBip pl) => PlayerResetHealth.Post(EntityOf(pl));

    public void playerEndDrag(PlayerBip pl, PlayerControllerNetwork con) => PlayerEndDrag.Post(EntityOf(pl), con.entity);

    /// <summary>Asks the host to turn what a guest holds.</summary>
    public void sendClientSnapTurn(ConduitEntity? objectRef) => ClientSnapTurn.Post(GlobalTargets.OnlyServer, objectRef);

    // What guns, fireworks and other dangerous things do, told to the other peers.

    public void sendGunShootStart(ConduitEntity? gun) => GunShootStart.Post(gun);

    public void sendPlayerReleasedTrigger(ConduitEntity? gun) => PlayerReleaseTrigger.Post(gun);

    public void sendTaserShootStart(ConduitEntity? taser, ConduitEntity? target) => TaserShootStart.Post(taser, target);

    public void sendStartFireworkBurn(ConduitEntity? firework) => startFireworkBurn.Post(firework);

    public void sendStartFireworkShoot(ConduitEntity? firework) => startFireworkShoot.Post(GlobalTargets.AllClients, firework);

    public void sendStartCandleShoot(ConduitEntity? firework) => startCandleShoot.Post(GlobalTargets.AllClients, firework);

    public void SendPinDetached(Component grenade) => PinDetached.Post(EntityOf(grenade));

    public void SendDartHitEnemy(Component dart, Bipedal bip, string bodyName, Vector3 position, Quaternion rotation) =>
        DartHitEnemy.Post(EntityOf(dart), EntityOf(bip), bodyName, position, rotation);

    public void SendHandCuffLock(ConduitEntity? enemy, string bodyName, ConduitEntity? handCuff) =>
        HandCuffLock.Post(enemy, handCuff, bodyName);

    public void SendHookAction(bool isStartHook) => hookAction.Post(isStartHook);

    public void SendMegaphoneState(Bipedal enemy, Component megaphone) => MegaphoneState.Post(EntityOf(enemy), EntityOf(megaphone));

    public void SendChandelierFall(Component chandelier) => ChandelierFall.Post(EntityOf(chandelier));

    /// <param name="since">Seconds that it has rained already, for whoever comes late.</param>
    public void SendFireSuppressionStart(float since = 0)
    {
        if (Alone) return;
        OnScreenLog.Add("FireSupressionStart Host Send");
        FireSupressionStart.Post(false, since);
    }
}

public enum PlayerHand { None, LeftHand, RightHand }
public enum ForceDropObject { dontForce, force }
