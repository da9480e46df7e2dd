namespace LastOrders;

/// <summary>What the hands show and hold.</summary>
public partial class PlayerBip
{
    public HandGestureController? handGesture;

    /// <summary>The fingertips that press buttons.</summary>
    public Collider? LeftTouchCollider, RightTouchCollider;

    public bool isPhoneVisible;

    /// <summary>Nothing happens while there is no phone.</summary>
    public void OpenCellphone(bool shouldOpen, bool shouldPauseGame) { }

    public void SetHandGesture(PlayerHand playerHand, HandGestures gesture, bool inputOverridable) =>
        handGesture.OrNull()?.Apply(playerHand == PlayerHand.LeftHand ? GestureHand.Left : GestureHand.Right, gesture);

    public HandGestures GetHandGesture(PlayerHand playerHand) =>
        handGesture.OrNull() is not { } gestures ? HandGestures.None
        : playerHand == PlayerHand.LeftHand ? gestures.currentLeft : gestures.currentRight;

    public Collider? getTouchCollider(PlayerHand playerHand) =>
        (playerHand == PlayerHand.LeftHand ? LeftTouchCollider : RightTouchCollider).OrNull();

    public bool IsHoldingSomething() => Grabbers.Any(static g => g.IsAttached());
    public bool IsHoldingSomethingOnBothHands() => Grabbers.Count(static g => g.GetCurrentGrabbableEntity() is not null) == 2;
    public SceneObject? GetHoldingItem() => Grabbers.Select(static g => g.GetGrabJoint()?.GetAttachedConnectedBody()?.Object).FirstOrDefault(static o => o is not null);

    /// <summary>Whichever hand holds this lets it go, if it wants to go.</summary>
    public void ReleaseObject(SceneObject? obj)
    {
        foreach (var grabber in Grabbers)
            if (obj.Exists() && grabber.GetCurrentGrabbableEntity()?.Object == obj) grabber.OpenHand(ForceDropObject.dontForce, true);
    }

    public void ReleaseObjects() => OpenHands(ForceDropObject.dontForce);

    /// <summary>What the hands hold passes through each other for a second, so that the second thing doesn't knock the first one away.</summary>
    public IEnumerator<Wait> IgnoreHoldingObjectsCollision()
    {
        var held = Grabbers.Select(static g => g.GetCurrentGrabbableEntity()).ToArray();
        if (held is not [{ } left, { } right]) yield break;
        var (a, b) = (left.Object.GetAllBelow<Collider>(), right.Object.GetAllBelow<Collider>());
        ZUPUtils.IgnoreCollisionBetweenColliderArray(a, b, true);
        yield return Wait.Seconds(1);
        ZUPUtils.IgnoreCollisionBetweenColliderArray(a.Where(Existence.Exists), b.Where(Existence.Exists), false);
    }

    /// <summary>The left one first.</summary>
    private IEnumerable<EntityGrabber> Grabbers
    {
        get
        {
            if (leftTEntityGrabber.Exists()) yield return leftTEntityGrabber;
            if (rightEntityGrabber.Exists()) yield return rightEntityGrabber;
        }
    }

    private void OpenHands(ForceDropObject force)
    {
        foreach (var grabber in Grabbers)
            if (grabber.GetCurrentGrabbableEntity() is not null) grabber.OpenHand(force, true);
    }
}
