namespace LastOrders;

/// <summary>In somebody's hands, and thrown by them.</summary>
public partial class EnemyBip
{
    /// <summary>Seconds after being let go in which he still knocks others over.</summary>
    private const float ThrownTime = 3;

    public GrabbableBodyController? grabbableBodyController;

    /// <summary>Of players, blades and hooks. What he merely hangs on doesn't count.</summary>
    public int handsHolding { get; private set; }

    /// <summary>Some hand holds him.</summary>
    public bool isDrag => handsHolding > 0;

    /// <summary>"self" while the player at this machine holds him, or what he hangs on.</summary>
    public string playerHoldingID = "";

    /// <summary>He is swung about or has just been thrown, and hurts whomever he hits.</summary>
    public bool hitenable => isDragging || Time.Now < letGoAt + ThrownTime;

    private const float Slides = 4, Answers = 0.5f; // units a second: slower, he has come down; seconds until a copy flies as his host has it
    private float letGoAt = float.NegativeInfinity;

    /// <summary>Thrown, and still on his way: nobody runs after him.</summary>
    public bool IsFlying => hitenable && !isDrag
        && (isNetworked && Time.Now < letGoAt + Answers || controller?.root.body is { } hips && hips.Velocity.Length() > Slides);

    private readonly List<SceneObject> dragControllers = [];
    private bool _insideFallArea, _willBeDestroyedByFall, _attacherIsAttached;

    public void SetInsideFallArea(bool value) => _insideFallArea = value;
    public void SetWillBeDestroyedByFall(bool value) => _willBeDestroyedByFall = value;
    public bool GetWillBeDestroyedByFall() => _willBeDestroyedByFall;
    public void SetAttacherIsAttached(bool value) => _attacherIsAttached = value;

    /// <summary>He hangs on something.</summary>
    public bool IsAttached => _attacherIsAttached;

    public void enableDrag()
    {
        grabbableBodyController.OrNull()?.SetIsGrabbable(true);
        if (!isNetworked) DragDeeds.sendEnemyEnableDrag(this);
    }

    public void disenableDrag()
    {
        grabbableBodyController.OrNull()?.SetIsGrabbable(false);
        if (!isNetworked && !Conduit.IsGuest) DragDeeds.sendEnemyDisenableDrag(this);
    }

    public void addDragControllers(SceneObject hand)
    {
        if (!dragControllers.Contains(hand)) dragControllers.Add(hand);
    }

    public void removeDragControllers(SceneObject hand) => dragControllers.Remove(hand);

    /// <param name="player">See <see cref="playerHoldingID"/>.</param>
    public void BeGrabbed(SceneObject hand, string player)
    {
        const int Hands = 2;
        addDragControllers(hand);
        playerHoldingID = player;
        handsHolding = Math.Min(handsHolding + 1, Hands);
        setIsDragging(true); // what he hung on until now lets go of him
    }

    /// <summary>The last hand lets him fall.</summary>
    public void BeReleased(SceneObject hand)
    {
        handsHolding = Math.Max(handsHolding - 1, 0);
        removeDragControllers(hand);
        if (isDrag) return;
        setIsDragging(false);
        playerHoldingID = "";
    }

    public override void TakeAlong(SceneObject by, bool on)
    {
        if (on)
        {
            StartDrag(by);
            handsHolding++;
            return;
        }
        handsHolding = Math.Max(0, handsHolding - 1);
        EndDrag(by);
    }

    /// <summary>A thing has him: he goes where it goes, and hands can take him.</summary>
    public void StartDrag(SceneObject by)
    {
        enableDrag();
        addDragControllers(by);
        setIsDragging(true);
    }

    /// <summary>It lets go of him. Hands keep whom they have by then, and may still take whoever is beaten.</summary>
    public void EndDrag(SceneObject by)
    {
        removeDragControllers(by);
        if (isDrag) return;
        if (!isDead) disenableDrag();
        setIsDragging(false);
    }

    public override void setIsDragging(bool drag)
    {
        if (!drag && _insideFallArea) return;
        StopLooking();
        if (drag) BeDragged();
        else BeLetGo();
    }

    private void BeDragged()
    {
        OnDragStart?.Invoke();
        isDragging = true;
        if (isWalkToAim) base.walkToAimEnd();
        startStand(!reactionSystem.IsReacting);
        if (marionette.Exists()) marionette.PinWeight = 0;
    }

    private void BeLetGo()
    {
        OnDragEnd?.Invoke();
        dragControllers.RemoveAll(static hand => !hand.Exists());
        if (dragControllers.Count == 0)
        {
            if (isDragging) letGoAt = Time.Now;
            isDragging = false;
            FallDown();
        }
        playerHoldingID = "";
    }
}
