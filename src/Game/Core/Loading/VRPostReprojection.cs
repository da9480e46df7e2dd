namespace LastOrders;

/// <summary>What turns while a scene is loaded.</summary>
public sealed class VRPostReprojection : Component
{
    public SceneObject? busySpinner;

    public void ActivateBusySpinner() => busySpinner.OrNull()?.SetActive(true);
    public void DeactivateBusySpinner() => busySpinner.OrNull()?.SetActive(false);
}
