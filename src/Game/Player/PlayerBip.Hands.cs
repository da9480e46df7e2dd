namespace LastOrders;

/// <summary>What the hands show and hold, and arms that catch blows.</summary>
public partial class PlayerBip
{
    public HandGestureController? handGesture;

    /// <summary>What the player wears.</summary>
    public PlayerCostumization? costumization;

    /// <summary>The fingertips that press buttons.</summary>
    public Collider? LeftTouchCollider, RightTouchCollider;

    /// <param name="inputOverridable">Not used: the next gesture always takes its place.</param>
    public void SetHandGesture(PlayerHand playerHand, HandGestures gesture, bool inputOverridable) =>
        handGesture.OrNull()?.Apply(playerHand == PlayerHand.LeftHand ? GestureHand.Left : GestureHand.Right, gesture);

    public HandGestures GetHandGesture(PlayerHand playerHand) =>
        handGesture.OrNull() is not { } gestures ? HandGestures.None
        : playerHand == PlayerHand.LeftHand ? gestures.currentLeft : gestures.currentRight;

    public Collider? getTouchCollider(PlayerHand playerHand) =>
        (playerHand == PlayerHand.LeftHand ? LeftTouchCollider : RightTouchCollider).OrNull();

    public Shins? shins;

    /// <summary>Of the full walking speed, with what the hands hold and the legs push: a person on the floor is heavier than a table in the arms.</summary>
    public float Pace
    {
        get
        {
            const float Person = 0.6f, Halves = 40; // kg
            float pace = shins.OrNull()?.Pace ?? 1;
            return Math.Min(pace, Math.Min(Under(leftTEntityGrabber), Under(rightEntityGrabber)));

            static float Under(EntityGrabber? hand) => hand.OrNull()?.GetCurrentGrabbableEntity() is not { } held ? 1
                : held.GrabType == GrabbableEntity.GrabbableType.Body ? Person : Halves / (Halves + (held.rigidbody.OrNull()?.Mass ?? 0));
        }
    }

    /// <summary>In either hand.</summary>
    public bool HoldsSomething =>
        leftTEntityGrabber.OrNull()?.GetCurrentGrabbableEntity() is not null || rightEntityGrabber.OrNull()?.GetCurrentGrabbableEntity() is not null;

    /// <summary>This player has a fallen friend's hand in his.</summary>
    public bool HelpsSomebody => leftTEntityGrabber.OrNull()?.GetCurrentGrabbableEntity() is { IsFriend: true }
        || rightEntityGrabber.OrNull()?.GetCurrentGrabbableEntity() is { IsFriend: true };

    public bool IsHoldingSomethingOnBothHands() => Grabbers.Count(static g => g.GetCurrentGrabbableEntity() is not null) == 2;
    public SceneObject? GetHoldingItem() =>
        Grabbers.Select(static g => g.GetGrabJoint()?.GetAttachedConnectedBody()?.Object).FirstOrDefault(static o => o is not null);

    /// <summary>Whichever hand holds this lets it go, if it wants to go.</summary>
    public void ReleaseObject(SceneObject? obj)
    {
        foreach (var grabber in Grabbers)
            if (obj.Exists() && grabber.GetCurrentGrabbableEntity()?.Object == obj) grabber.OpenHand(ForceDropObject.dontForce, true);
    }

    /// <summary>What the hands hold passes through each other for a second, so that the second thing doesn't knock the first one away.</summary>
    public IEnumerator<Wait> IgnoreHoldingObjectsCollision()
    {
        var held = Grabbers.Select(static g => g.GetCurrentGrabbableEntity()).ToArray();
        if (held is not [{ } left, { } right]) yield break;
        var (a, b) = (left.Object.GetAllBelow<Collider>(), right.Object.GetAllBelow<Collider>());
        if (Draws(left, right) || Draws(right, left))
        {
            // A bow's string feels its arrow at once. The rest passes for good: in a second it may be drawn, and would be caught.
            foreach (var one in a)
                foreach (var other in b) Physics.Ignore(one, other, !one.IsTrigger && !other.IsTrigger);
            yield break;
        }
        ZUPUtils.IgnoreCollisionBetweenColliderArray(a, b, true);
        yield return Wait.Seconds(1);
        ZUPUtils.IgnoreCollisionBetweenColliderArray(a.Where(Existence.Exists), b.Where(Existence.Exists), false);

        static bool Draws(GrabbableEntity bow, GrabbableEntity thing) => bow.Object.GetBelow<IDrawn>()?.Takes(thing) == true;
    }

    /// <summary>The left one first.</summary>
    public IEnumerable<EntityGrabber> Grabbers
    {
        get
        {
            if (leftTEntityGrabber.Exists()) yield return leftTEntityGrabber;
            if (rightEntityGrabber.Exists()) yield return rightEntityGrabber;
        }
    }

    private void OpenHands()
    {
        foreach (var grabber in Grabbers)
            if (grabber.GetCurrentGrabbableEntity() is not null) grabber.OpenHand(ForceDropObject.force, true);
    }

    /// <summary>What a player who leaves has in his hands and on his head stays, or nobody could ever take it again; and whoever he drags is free.</summary>
    public void LeaveEverything()
    {
        OpenHands();
        foreach (var thing in BaseWearable.Of(this).ToArray()) thing.ResetProp();
    }

    // Arms that catch blows.

    private const string Guarding = "playerTrunk_Hand", Resting = "playerTrunk_Arm";

    /// <summary>A blow was caught on this arm.</summary>
    public event Action<PlayerHand>? Blocked;

    public void Block(CWRigidBody arm) => Blocked?.Invoke(arm.bodyName.StartsWith('l') ? PlayerHand.LeftHand : PlayerHand.RightHand);

    /// <summary>Tracked arms always catch blows. Where keys move them, only raised ones do: resting hands would save the player by pure chance.</summary>
    public void RaiseGuard(PlayerHand hand, bool up)
    {
        string side = hand == PlayerHand.LeftHand ? "l" : "r";
        foreach (string part in (ReadOnlySpan<string>)["Hand", "LowerArm"])
            if (getBodyByName(side + part) is { } arm) arm.Object.Tag = up ? Guarding : Resting;
    }

    public override bool isGuarding => RaisedHand is not null;

    /// <summary>One that would catch a blow now.</summary>
    public CWRigidBody? RaisedHand =>
        getBodyByName("rHand") is { Object.Tag: Guarding } right ? right : getBodyByName("lHand") is { Object.Tag: Guarding } left ? left : null;
}
