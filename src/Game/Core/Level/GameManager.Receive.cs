namespace LastOrders;

/// <summary>
/// What other peers did, replayed here: the mirror of GameManager.Send.cs. Whoever raised an event has already done the work, so its own
/// copy is passed over.
/// </summary>
public sealed partial class GameManager
{
    private static EnemyBip? PatronOf(ConduitEntity? entity) => entity.OrNull()?.Object.GetBelow<EnemyBip>(inactive: true);

    /// <summary>A patron, or somebody with an agent.</summary>
    private static Bipedal? VictimOf(ConduitEntity? entity) => PatronOf(entity) ?? entity.OrNull()?.Object.GetBelow<AIBip>(inactive: true) as Bipedal;
    private static PlayerBip? PlayerOf(ConduitEntity? entity) => entity.OrNull()?.Object.GetBelow<PlayerBip>(inactive: true);
    private PlayerBip? Teller(NetworkEvent told) => players.Find(player => player.OrNull()?.network?.entity?.Owner == told.Sender);
    private static PlayerControllerNetwork? PointOf(ConduitEntity? entity) => entity.OrNull()?.Get<PlayerControllerNetwork>();
    private static EntityGrabber? HandOf(ConduitEntity? entity) => PointOf(entity)?.entityGrabber.OrNull();

    // Whoever tells may be wrong, or lie: what he can't have done is passed over. Both places are a moment apart, so the limits are wide.

    private const float HitsBeside = 5, Reach = 9;        // units
    private const float MostDamage = 100, MostForce = 2000, FastestThrow = 80; // of 100; N·s; units a second

    private static bool IsNear(Vector3 a, Vector3 b, float limit) => Vector3.DistanceSquared(a, b) < limit * limit;

    private static bool IsPossible(NetworkEvent told, CWRigidBody segment, Vector3 point, Vector3 force, float damage) =>
        told.IsFromHost || damage is >= 0 and <= MostDamage && force.Length() <= MostForce && IsNear(segment.Object.Position, point, HitsBeside);

    // Patrons

    public override void OnEvent(EnemyStartHurt received)
    {
        var patron = PatronOf(received.enemy);
        if (received.IsFromSelf || VictimOf(received.enemy) is not { characterIsReady: true } victim) return;
        if (victim.getBodyByName(received.bodyName ?? "") is not { } segment) return;
        if (!IsPossible(received, segment, received.point, received.force, received.damage)) return;
        if (!received.borne) victim.isAttacking = false;
        if (patron is not null)
        {
            blowsToCount[received.Sender]++;
            patron.WakeUp();
            if (!received.borne) patron.network.OrNull()?.OnNetworkedEnemyStartDamage(isOwnBlow: false);
        }
        var hit = new HitFeedback
        {
            feedbackARB = segment, force = received.force, damage = received.damage, worldPos = received.point,
            bodySpringKp = received.bodySpringKp, bodySpringKd = received.bodySpringKd,
            rootExternalForceKp = received.rootExternalForceKp, rootExternalForceKd = received.rootExternalForceKd,
            rootExternalTorqueKp = received.rootExternalTorqueKp, rootExternalTorqueKd = received.rootExternalTorqueKd,
        };
        bool isFloored = patron is { isNetworked: true, isFallDown: true }; // by this very blow: his fall is told first, and reeling would end it
        var striker = PlayerOf(received.punchPlayer);
        var sting = segment.IsHead && received.force == default && !victim.isDead ? Projectiles.StingOf(striker) : null;
        bool hasLanded = new Blow(hit, received.point)
        {
            By = striker, IsReplayed = true, IsAccident = received.unmeant, IsBorne = received.borne,
            Answer = isFloored || sting is not null ? BlowAnswer.Nothing : received.floors && !victim.isNetworked ? BlowAnswer.Fall : BlowAnswer.Reel,
        }.Land();
        if (hasLanded && sting is not null) ProjectileBehavior.Sting(victim, sting);
    }

    public override void OnEvent(EnemyStartFallDown received)
    {
        if (received.IsFromSelf || PatronOf(received.enemy) is not { characterIsReady: true, isNetworked: true } patron) return;
        if (!patron.isFallDown && PlayerOf(received.punchPlayer) is { isNetworked: false } me) me.resetBloodEffect(true);
        EnemyNetwork.LieDown(patron);
    }

    public override void OnEvent(EnemyEnableDrag received)
    {
        if (!received.IsFromSelf) PatronOf(received.enemy)?.enableDrag();
    }

    public override void OnEvent(EnemyDisenableDrag received)
    {
        if (!received.IsFromSelf) PatronOf(received.enemy)?.disenableDrag();
    }

    public override void OnEvent(EnemyBarf received)
    {
        if (!received.IsFromSelf && received.IsFromHost) PatronOf(received.EnemyEntity)?.StartBarf(received.vomitId);
    }

    /// <summary>Also here: what made him solid goes at the same moment for everybody.</summary>
    public override void OnEvent(EnemyDeadState received)
    {
        if (received.IsFromHost) PatronOf(received.enemy)?.grabbableBodyController.OrNull()?.RemoveComponents(received.delay, deadStateOutOfSight);
    }

    // Hands

    /// <summary>Also told for whoever comes late: where it is closed already, it shall use nothing that it holds.</summary>
    public override void OnEvent(CloseHandInput received)
    {
        if (received.IsFromSelf || HandOf(received.conduitEntityGrabber) is not { IsHandClosed: false } hand) return;
        if (hand.playerBip.OrNull() is not { isFallDown: true } riser) hand.OnGrabbableInputDown();
        else riser.After(GetsUpWithin, () => { if (hand is { IsHandClosed: false }) hand.OnGrabbableInputDown(); });
    }

    public override void OnEvent(ThingWanted received)
    {
        if (!received.IsFromSelf && HandOf(received.hand) is { } hand && received.thing.OrNull() is { } thing)
            CameraRigs.instance.OrNull()?.Get<DesktopDevice>()?.NoticeWish(hand, thing);
    }

    public override void OnEvent(OpenHand received)
    {
        if (!received.IsFromSelf) HandOf(received.conduitEntityGrabber)?.OpenHand(ForceDropObject.dontForce, received.updateDependencies);
    }

    public override void OnEvent(TriggerHandInput received)
    {
        if (received.IsFromSelf || HandOf(received.conduitEntityGrabber) is not { } hand || hand.IsTriggerDown == received.down) return;
        if (received.down) hand.OnTriggerInputDown();
        else hand.OnTriggerInputUp();
    }

    public override void OnEvent(StartGrabObject received)
    {
        if (received.IsFromSelf || HandOf(received.conduitEntityGrabber) is not { } hand || received.conduitGrabbableEntity.OrNull() is not { } thing
            || thing.Object.Has<PlayerNetwork>()) return; // a friend is pulled up in another way
        // Of a person, whatever is nearest to the hand: the event names only him. Of a thing neither its buttons nor what hangs on it.
        var target = thing.Object.GetAllBelow<GrabbableEntity>()
            .Where(part => part.fixture == GrabbableEntity.Fixture.None && part.Object.GetAbove<ConduitEntity>() == thing)
            .MinBy(part => Vector3.DistanceSquared(part.Object.Position, hand.Object.Position));
        if (target is null) Log.Error("Hands", "ZUP: GrabbableEntity don't exist in this ObjectNetwork, Maybe Destroyed? Aborting...");
        else if (hand.GetCurrentGrabbableEntity() != target && Brings(target, hand.Object.Position) && IsLeftTo(hand, target))
        {
            networkState = "otherPlayer";
            hand.Hold(target);
        }
    }

    /// <summary>A hand takes what is near. Whoever has just come may still see that where it stood at the beginning of the night.</summary>
    private static bool Brings(GrabbableEntity thing, Vector3 hand)
    {
        if (IsNear(thing.Object.Position, hand, Reach)) return true;
        if (thing.Get<ObjectNetwork>()?.PlaceAtTheHosts is not { } place || !IsNear(place, hand, Reach)) return false;
        thing.rigidbody.OrNull()?.Teleport(place, thing.Object.Rotation);
        return true;
    }

    /// <summary>Two have reached for a thing at once: everywhere whoever came to the table first has it, and the other one lets go.</summary>
    private static bool IsLeftTo(EntityGrabber hand, GrabbableEntity thing)
    {
        const float Moment = 0.7f; // seconds, and more than a message takes; later he has only missed that the other one let go
        if (thing.GrabType == GrabbableEntity.GrabbableType.Body || thing.GetCurrentEntityGrabber().OrNull() is not { } other
            || other.playerBip == hand.playerBip) return true;
        if (Time.Now < thing.GrabbedAt + Moment && EntityOf(other.playerBip)?.NetworkId < EntityOf(hand.playerBip)?.NetworkId) return false;
        other.OpenHand(ForceDropObject.force, true);
        return true;
    }

    public override void OnEvent(ReleaseEntity received)
    {
        if (received.IsFromSelf || PlayerOf(received.playerBipEntity) is not { } player) return;
        OnScreenLog.Add($"Received over network with velocity{received.grabbedVelocity} and position {received.grabbedPosition}");
        var hand = (received.playerHand == (int)PlayerHand.LeftHand ? player.leftTEntityGrabber : player.rightEntityGrabber).OrNull();
        var thing = received.lastGrabbableEntity ? hand?.GetLastGrabbableEntity() : hand?.GetCurrentGrabbableEntity();
        var from = received.lastGrabbableEntity && thing is not null ? thing.Object.Position : player.getPlayerHeadPosition(); // it may have flown for a while
        if (received.openHand) hand?.OpenHand(received.forceDrop == (int)ForceDropObject.force ? ForceDropObject.force : ForceDropObject.dontForce, true);
        if (received.grabbedVelocity.Length() > FastestThrow || !IsNear(from, received.grabbedPosition, Reach)) return; // it only drops
        if (thing is { enemyBip: { isNetworked: false, isDrag: false } person }) person.Fling(received.grabbedVelocity);
        thing.OrNull()?.Object.GetAbove<ObjectNetwork>()?.SetBodyStateFromNetwork(new GrabbableEntityReleaseState
        {
            position = received.grabbedPosition, velocity = received.grabbedVelocity,
            angularVelocity = received.grabbedAngularVelocity, rotation = received.grabbedRotation,
        });
    }

    public override void OnEvent(PlayerControllerNetworkSync received)
    {
        if (received.IsFromSelf || PointOf(received.PlayerControllerNetworkEntity) is not { } point) return;
        if (received.Request) point.SendPlayerControllerNetworkSync();
        else if (PlayerOf(received.PlayerBipEntity) is { } owner && received.PlayerBipEntity!.Owner == point.entity!.Owner) point.OwnerPlayer = owner;
    }

    // Players

    public override void OnEvent(PlayerStartFalldown received)
    {
        if (received.IsFromSelf || PlayerOf(received.player) is not { characterIsReady: true } fallen) return;
        fallen.FallDownBy(VictimOf(received.punchEnemy) ?? PlayerOf(received.punchEnemy));
    }

    public override void OnEvent(PlayerEndFalldown received)
    {
        if (received.IsFromSelf || PlayerOf(received.player) is not { characterIsReady: true } risen) return;
        Run(GetUpAtHisPlace(risen));
    }

    private const float GetsUpWithin = 0.25f; // seconds

    /// <summary>His eyes are shown a little late: with them still where he looked on from, he would crouch there for a moment.</summary>
    private static IEnumerator<Wait> GetUpAtHisPlace(PlayerBip risen)
    {
        float until = Time.Now + GetsUpWithin;
        yield return Wait.Until(() => !risen.Exists() || Time.Now > until
            || risen.playerHeadController.OrNull()?.Object.Position.Y > risen.getPlayerHeadPosition().Y);
        if (!risen.Exists()) yield break;
        risen.EndFallDown();
        risen.showBody();
    }

    public override void OnEvent(PlayerStartHurt received)
    {
        if (received.IsFromSelf || PlayerOf(received.player) is not { characterIsReady: true } player) return;
        if (player.getBodyByName(received.bodyName ?? "") is not { } segment) return;
        if (!IsPossible(received, segment, received.point, received.force, received.power)) return;
        new Blow(segment, received.point, received.force, received.power) { By = Teller(received), IsReplayed = true }.Land();
    }

    public override void OnEvent(PlayerResetHealth received)
    {
        if (!received.IsFromSelf) PlayerOf(received.player)?.setLife(100, false);
    }

    public override void OnEvent(PlayerTalkingStatus received)
    {
        if (!received.IsFromSelf && PlayerOf(received.player) is { } speaker) speaker.isTalking = received.isTalking;
    }

    public override void OnEvent(PlayerMakeDrunk received)
    {
        if (!received.IsFromSelf) PlayerOf(received.player)?.MakeDrunk(null, false);
    }

    public override void OnEvent(PlayerBarf received)
    {
        if (!received.IsFromSelf) PlayerOf(received.PlayerEntity)?.MagicManager.StartBarf(received.vomitId, received.virtualPosition);
    }

    public override void OnEvent(PlayerStartDrag received)
    {
        if (PointOf(received.controller) is not { } hand) return;
        if (PlayerOf(received.player) is { isNetworked: true, isFallDown: true } friend) friend.SlipFree(hand, true);
        if (received.IsFromSelf || PlayerOf(received.player) is not { isNetworked: false, isFallDown: true } me) return;
        if (!IsNear(hand.Object.Position, me.GetRootPosition(), Reach)) return;
        if (me.getBodyByName(received.bodyName ?? "") is not { } segment) return;
        me.addDragControllers(hand);
        me.setIsDragging(true);
        hand.grabJoint.OrNull()?.Object.Destroy();
        hand.grabJoint = new PlayerDrag(me, segment, hand, received.connectedAnchor);
    }

    public override void OnEvent(PlayerEndDrag received)
    {
        if (PointOf(received.controller) is not { } hand) return;
        if (PlayerOf(received.player) is { isNetworked: true, isFallDown: true } friend) friend.SlipFree(hand, false);
        if (received.IsFromSelf || PlayerOf(received.player) is not { isNetworked: false } me) return;
        me.removeDragControllers(hand);
        me.setIsDragging(false);
        hand.grabJoint.OrNull()?.Object.Destroy();
        hand.grabJoint = null;
    }
}
