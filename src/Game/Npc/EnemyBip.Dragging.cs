namespace LastOrders;

public partial class EnemyBip
{
    /// <summary>Seconds after being let go in which he still knocks others over.</summary>
    private const float ThrownTime = 3;

    public GrabbableBodyController? grabbableBodyController;

    // Written by the hands that hold him
    public bool isDrag;
    public int handsHolding;
    public string playerHoldingID = "";

    /// <summary>He is a weapon: swung about, or just thrown.</summary>
    public bool hitenable;

    private readonly List<SceneObject> dragControllers = [];
    private bool _insideFallArea, _willBeDestroyedByFall, _attacherIsAttached;
    private Routine? hitEnableCor;

    public void SetInsideFallArea(bool value) => _insideFallArea = value;
    public void SetWillBeDestroyedByFall(bool value) => _willBeDestroyedByFall = value;
    public bool GetWillBeDestroyedByFall() => _willBeDestroyedByFall;
    public void SetAttacherIsAttached(bool value) => _attacherIsAttached = value;
    public bool GetAttacherIsAttached() => _attacherIsAttached;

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
            startFallDown("Idle", true, BipedalActions.fall_down);
            if (marionette.Exists()) marionette.PinWeight = GameGlobeData.maxPinWeight;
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
