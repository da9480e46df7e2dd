namespace LastOrders;

/// <summary>
/// By the chest a fallen friend is taken and pulled to his feet. It hangs on copies only: nobody pulls himself up.
/// </summary>
public sealed class ChestGrip : Component
{
    private static readonly Vector3 Place = new(0, 0.9f, 0); // in the chest's space: pulled lower, a man's feet never reach the floor

    private readonly PlayerBip friend;
    private readonly GrabbableEntity grip;
    private PlayerControllerNetwork? hand;

    private ChestGrip(PlayerBip friend, GrabbableEntity grip) => (this.friend, this.grip) = (friend, grip);

    internal static void AddTo(PlayerBip friend)
    {
        var chest = friend.marionette!.Muscles.First(static m => m.Name == "torso").Body.Object;
        GrabPoints.AddTo(chest, Place);
        var grip = new GrabbableEntity
        {
            grabbableType = GrabbableEntity.GrabbableType.Body, isGrabbable = false, itemGrabData = new ItemGrabData { useJoint = false },
            highlightViews = [friend.skin!],
        };
        chest.Add(grip);
        chest.Add(new ChestGrip(friend, grip));
    }

    protected override void OnCreated()
    {
        grip.OnApplyGrab += Pull;
        grip.OnReleaseEntity += LetGo;
    }

    protected override void OnFrame()
    {
        grip.isGrabbable = friend.isFallDown;
        if (!friend.isFallDown && grip.IsGrabbed) grip.GetCurrentEntityGrabber().OrNull()?.OpenHand(ForceDropObject.force, true);
    }

    protected override void OnDestroyed() => LetGo();

    private void Pull()
    {
        hand = grip.GetCurrentEntityGrabber() is { playerBip.isNetworked: false } mine ? mine.GetPlayerControllerNetworkPoint() : null;
        if (Get<CWRigidBody>() is { } chest) hand.OrNull()?.TryGrabPlayerBody(chest, Place);
    }

    private void LetGo()
    {
        hand.OrNull()?.endDrag();
        hand = null;
    }
}
