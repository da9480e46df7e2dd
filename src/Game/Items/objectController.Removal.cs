namespace LastOrders;

/// <summary>What lies about is cleared away while nobody looks.</summary>
public partial class objectController
{
    /// <summary>Seconds that it lies before it may go, and some more.</summary>
    public float timeToDestroy = 10, offCameraTime = 0.5f;

    /// <summary>It has landed; in a networked game guests may remove their copy only if the second is set too.</summary>
    public bool shouldDestroyNotLook, shouldDestroyNotLookAsClient;

    private float destroyTimer;

    protected virtual bool CheckIfIsGrabbed() => isGrabbed;

    private void UpdateRemoval()
    {
        if (CheckIfIsGrabbed() || !shouldDestroyNotLook || (IsGuest && !shouldDestroyNotLookAsClient)) return;
        destroyTimer += Time.Delta;
        if (destroyTimer <= timeToDestroy + offCameraTime || ZUPUtils.IsInView(Object.Position)) return;
        if (IsGuest) Object.SetActive(false);
        else Object.Destroy();
    }
}
