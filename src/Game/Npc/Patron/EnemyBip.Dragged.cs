namespace LastOrders;

/// <summary>In somebody's hands, and thrown by them.</summary>
public partial class EnemyBip
{
    /// <summary>Seconds after being let go in which he still knocks others over.</summary>
    private const float ThrownTime = 3;

    public GrabbableBodyController? grabbableBodyController;

    // Written by the hands that hold him
    public bool isDrag;
    public int handsHolding;
    public string playerHoldingID = "";

    /// <summary>He is swung about or has just been thrown, and hurts whomever he hits.</summary>
    public bool hitenable;

    private readonly List<SceneObject> dragControllers = [];
    private bool _insideFallArea, _willBeDestroyedByFall, _attacherIsAttached;
    private Routine? hitEnableCor;

    public void SetInsideFallArea(bool value) => _insideFallArea = value;
    public void SetWillBeDestroyedByFall(bool value) => _willBeDestroyedByFall = value;
    public bool GetWillBeDestroyedByFall() => _willBeDestroyedByFall;
    public void SetAttacherIsAttached(bool value) => _attacherIsAttached = value;

    /// <summary>He hangs on something.</summary>
    public bool IsAttached => _attacherIsAttached;

    public void enableDrag()
    {
        grabbableBodyController.OrNull()?.SetIsGrabbable(true);
        if (!isNetworked) Manager.sendEnemyEnableDrag(this);
    }

    public void disenableDrag()
    {
        grabbableBodyController.OrNull()?.SetIsGrabbable(false);
        if (!isNetworked && GameGlobeData.multiPlayerRole == MultiPlayerRole.server) Manager.sendEnemyDisenableDrag(this);
    }

    public void addDragControllers(SceneObject hand)
    {
        if (!dragControllers.Contains(hand)) dragControllers.Add(hand);
    }

    public void removeDragControllers(SceneObject hand) => dragControllers.Remove(hand);

    public override void TakeAlong(SceneObject by, bool on)
    {
        if (on)
        {
            enableDrag();
            addDragControllers(by);
            setIsDragging(true);
            (isDrag, handsHolding) = (true, handsHolding + 1);
            return;
        }
        disenableDrag();
        removeDragControllers(by);
        handsHolding = Math.Max(0, handsHolding - 1);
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
        hitEnableCor?.Stop();
        hitEnableCor = null;
        isDragging = hitenable = true;
        isAIWorking = false;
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
            isDragging = false;
            FallDown();
            hitEnableCor ??= Run(StopBeingAWeapon());
        }
        isDrag = false;
        playerHoldingID = "";
    }

    private IEnumerator<Wait> StopBeingAWeapon()
    {
        yield return Wait.Seconds(ThrownTime);
        hitenable = false;
        hitEnableCor = null;
    }
}
