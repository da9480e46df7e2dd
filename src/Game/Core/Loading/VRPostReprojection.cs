namespace LastOrders;

/// <summary>What stands before the player's eyes while a scene is loaded, and hides the one that goes.</summary>
[Order(200)] // after whoever turns the eyes: on arrival it would hang askew for a picture
public sealed class VRPostReprojection : Component
{
    public const float Distance = 1.5f;

    public SceneObject? busySpinner;

    public void ActivateBusySpinner() => busySpinner.OrNull()?.SetActive(true);
    public void DeactivateBusySpinner() => busySpinner.OrNull()?.SetActive(false);

    protected override void OnLateFrame()
    {
        if (CameraRigs.cameraTransform.OrNull() is { } eyes) Object.SetPose(eyes.Position + eyes.Forward * Distance, eyes.Rotation);
    }
}
