namespace LastOrders;

/// <summary>What players' hands take, hold, use and let go.</summary>
public sealed class HandDeeds : PeerListener
{
    private const float FastestThrow = 80; // units a second

    private static EntityGrabber? HandOf(ConduitEntity? entity) => PointOf(entity)?.entityGrabber.OrNull();

    public static void SendCloseHand(PlayerControllerNetwork hand) => CloseHandInput.Post(hand.entity);

    /// <summary>Also told for whoever comes late: where it is closed already, it shall use nothing that it holds.</summary>
    public override void OnEvent(CloseHandInput received)
    {
        if (HandOf(received.conduitEntityGrabber) is not { IsHandClosed: false } hand) return;
        if (hand.playerBip.OrNull() is not { isFallDown: true } riser) hand.OnGrabbableInputDown();
        else riser.After(GameManager.GetsUpWithin, () => { if (hand is { IsHandClosed: false }) hand.OnGrabbableInputDown(); });
    }

    /// <summary>Whoever holds it reads that.</summary>
    public static void SendThingWanted(PlayerControllerNetwork hand, Component thing) => ThingWanted.Post(hand.entity, EntityOf(thing));

    public override void OnEvent(ThingWanted received)
    {
        if (HandOf(received.hand) is { } hand && received.thing.OrNull() is { } thing)
            CameraRigs.instance.OrNull()?.Get<DesktopDevice>()?.Wishes.NoticeWish(hand, thing);
    }

    public static void SendOpenHand(PlayerControllerNetwork hand, bool updateDependencies) => OpenHand.Post(hand.entity, updateDependencies);

    public override void OnEvent(OpenHand received) =>
        HandOf(received.conduitEntityGrabber)?.OpenHand(ForceDropObject.dontForce, received.updateDependencies);

    public static void SendTriggerHandInput(PlayerControllerNetwork hand, bool down) => TriggerHandInput.Post(hand.entity, down);

    public override void OnEvent(TriggerHandInput received)
    {
        if (HandOf(received.conduitEntityGrabber) is not { } hand || hand.IsTriggerDown == received.down) return;
        if (received.down) hand.OnTriggerInputDown();
        else hand.OnTriggerInputUp();
    }

    public static void SendStartGrabEntity(PlayerControllerNetwork hand, GrabbableEntity thing) =>
        StartGrabObject.Post(hand.entity, EntityOf(thing.otherEndOf.OrNull()?.Get<GrabbableEntity>() ?? thing), thing.otherEndOf.Exists());

    public override void OnEvent(StartGrabObject received) =>
        Take(received.conduitEntityGrabber, received.conduitGrabbableEntity, received.isOtherEnd);

    // From somebody who names himself and a side, and not the hand.

    public override void OnEvent(PlayerGrabPC received) => Take(PointOf(received.player, received.isLeft)?.entity, received.grabObj, isOtherEnd: false);

    public override void OnEvent(PlayerThrowPC received) =>
        PointOf(received.player, received.isLeft)?.entityGrabber.OrNull()?.OpenHand(ForceDropObject.dontForce, true);

    private static PlayerControllerNetwork? PointOf(ConduitEntity? player, bool isLeft) =>
        On<PlayerBip>(player) is not { isNetworked: true } friend ? null : isLeft ? friend.playerLeftHandController : friend.playerRightHandController;

    private static void Take(ConduitEntity? with, ConduitEntity? what, bool isOtherEnd, bool isAgain = false)
    {
        const float OnItsWay = 0.3f; // seconds
        if (HandOf(with) is not { } hand || what.OrNull() is not { } thing) return;
        if (thing.Object.Has<PlayerNetwork>()) return; // a friend is pulled up in another way
        // Of a person, whatever is nearest to the hand: the event names only him. Of a thing neither its buttons nor what hangs on it.
        var parts = isOtherEnd ? GrabbableEntity.Known.Where(end => end.otherEndOf == thing.Object)
            : thing.Object.GetAllBelow<GrabbableEntity>()
                .Where(part => part.fixture == GrabbableEntity.Fixture.None && part.Object.GetAbove<ConduitEntity>() == thing);
        var target = parts.MinBy(part => Vector3.DistanceSquared(part.Object.Position, hand.Object.Position));
        if (target is null) Log.Error("Hands", "ZUP: GrabbableEntity don't exist in this ObjectNetwork, Maybe Destroyed? Aborting...");
        else if (hand.GetCurrentGrabbableEntity() == target) return;
        else if ((Brings(target, hand.Object.Position) || Brings(target, PointOf(with)!.Newest)) && IsLeftTo(hand, target))
        {
            GameManager.instance!.networkState = "otherPlayer";
            hand.Hold(target);
            return;
        }
        if (Conduit.IsHost) Refuse(with, thing);
        else if (!isAgain) // the host's game may have stood still: then a guest hears what another has taken before he hears where
            hand.After(OnItsWay, () =>
            {
                if (hand.IsHandClosed && hand.GetCurrentGrabbableEntity() is null) Take(with, what, isOtherEnd, isAgain: true);
            });
    }

    /// <summary>Whoever has taken something has it only in his own game, and shall let go.</summary>
    internal static void Refuse(ConduitEntity? hand, ConduitEntity? thing) => GrabRefused.Post(hand, thing);

    /// <summary>Believed to the host, and to whoever should have been pulled up.</summary>
    public override void OnEvent(GrabRefused received)
    {
        if (received.thing.OrNull() is not { } thing || !received.IsFromHost && received.Sender != thing.Owner) return;
        if (HandOf(received.hand) is not { playerBip.isNetworked: false } hand || hand.GetCurrentGrabbableEntity() is not { } held) return;
        if (EntityOf(held.otherEndOf.OrNull()?.Get<GrabbableEntity>() ?? held) != thing) return; // the hand has already taken something else
        hand.OpenHand(ForceDropObject.force, true);
        thing.Get<ObjectNetwork>()?.LeaveAlone(0);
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
        const float Moment = 0.7f; // seconds, and more than a message takes; later the second one has only missed that the first let go
        if (thing.GrabType == GrabbableEntity.GrabbableType.Body || thing.GetCurrentEntityGrabber().OrNull() is not { } other
            || other.playerBip == hand.playerBip) return true;
        if (Time.Now < thing.GrabbedAt + Moment)
        {
            if (EntityOf(other.playerBip)?.NetworkId < EntityOf(hand.playerBip)?.NetworkId) return false;
        }
        else if (other.playerBip is { isNetworked: false } me)
        {
            // whose hand it is knows best that it hasn't let go
            SendStartGrabEntity((me.leftTEntityGrabber == other ? me.playerLeftHandController : me.playerRightHandController)!, thing);
            return false;
        }
        other.OpenHand(ForceDropObject.force, true);
        return true;
    }

    public static void SendReleaseEntity(PlayerBip pb, PlayerHand playerHand, GrabbableEntityReleaseState entityState,
        ForceDropObject forceDrop, bool openHand, bool lastGrabbableEntity)
    {
        if (!Conduit.IsRunning) return;
        OnScreenLog.Add($"Releasing object over network with velocity{entityState.velocity} and position {entityState.position}");
        if (Conduit.IsHost) Evidence.NoteThrow(0, entityState.position, entityState.velocity.Length());
        ReleaseEntity.Post(EntityOf(pb), (int)playerHand, entityState.position, entityState.velocity, entityState.angularVelocity,
            entityState.rotation, (int)forceDrop, openHand, lastGrabbableEntity);
    }

    public override void OnEvent(ReleaseEntity received)
    {
        if (On<PlayerBip>(received.playerBipEntity) is not { } player) return;
        OnScreenLog.Add($"Received over network with velocity{received.grabbedVelocity} and position {received.grabbedPosition}");
        var hand = (received.playerHand == (int)PlayerHand.LeftHand ? player.leftTEntityGrabber : player.rightEntityGrabber).OrNull();
        var thing = received.lastGrabbableEntity ? hand?.GetLastGrabbableEntity() : hand?.GetCurrentGrabbableEntity();
        bool isHis = received.lastGrabbableEntity && thing is not null
            ? IsNear(thing.Object.Position, received.grabbedPosition, Reach) // it may have flown for a while
            : IsNear(player, received.grabbedPosition, Reach);
        if (received.openHand) hand?.OpenHand(received.forceDrop == (int)ForceDropObject.force ? ForceDropObject.force : ForceDropObject.dontForce, true);
        if (received.grabbedVelocity.Length() > FastestThrow || !isHis) return; // it only drops
        if (thing is not null) Evidence.NoteThrow(received.Sender, received.grabbedPosition, received.grabbedVelocity.Length());
        if (thing is { enemyBip: { isNetworked: false, isDrag: false } person }) person.Fling(received.grabbedVelocity);
        if (thing?.objectController.OrNull() is { } ball && player.playerHeadController.OrNull()?.Object is { } eyes)
            ball.isAtPlay = ThrowRing.Meant(eyes.Position, eyes.Forward) is not null; // whom it meets forgives a friend, too
        thing.OrNull()?.Object.GetAbove<ObjectNetwork>()?.SetBodyStateFromNetwork(new GrabbableEntityReleaseState
        {
            position = received.grabbedPosition, velocity = received.grabbedVelocity,
            angularVelocity = received.grabbedAngularVelocity, rotation = received.grabbedRotation,
        });
    }

    /// <summary>A copy of a hand asks whose it is, and is told.</summary>
    public static void SendPlayerControllerNetworkSync(PlayerControllerNetwork hand, PlayerBip? bip, bool request) =>
        PlayerControllerNetworkSync.Post(request, hand.entity, request ? null : EntityOf(bip));

    public override void OnEvent(PlayerControllerNetworkSync received)
    {
        if (PointOf(received.PlayerControllerNetworkEntity) is not { } point) return;
        if (received.Request && point.entity!.MayAsk(received.Sender)) point.SendPlayerControllerNetworkSync();
        else if (On<PlayerBip>(received.PlayerBipEntity) is { } owner && received.PlayerBipEntity!.Owner == point.entity!.Owner) point.OwnerPlayer = owner;
    }
}

public enum PlayerHand { None, LeftHand, RightHand }
public enum ForceDropObject { dontForce, force }
