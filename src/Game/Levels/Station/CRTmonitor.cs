namespace LastOrders;

/// <summary>Shows what one camera after the other sees. One that somebody has carried off stays dark.</summary>
public sealed class CRTmonitor : Component
{
    public PictureView? monitorRender;

    /// <summary>Seconds for each.</summary>
    public float changeCameraTimer = 3;

    /// <summary>Several side by side begin with different ones.</summary>
    public int currentCamera = -1;

    private objectController? controller;
    private float currentTimer;

    public void SetCamera(int index)
    {
        if (SecurityCamManager.instance.OrNull() is { cams: { Count: > 0 } cams }) monitorRender!.picture = cams[index % cams.Count].material;
    }

    public void NextCamera()
    {
        int known = SecurityCamManager.instance.OrNull()?.cams.Count ?? 0;
        currentCamera = known == 0 ? -1 : (currentCamera + 1) % known;
        if (currentCamera >= 0) SetCamera(currentCamera);
    }

    protected override void OnStart()
    {
        controller = Get<objectController>();
        SetCamera(Math.Max(0, currentCamera));
    }

    protected override void OnStep()
    {
        if (controller is { isGrabbed: true })
        {
            monitorRender!.Object.SetActive(false);
            return;
        }
        if ((currentTimer += World.StepSeconds) < changeCameraTimer) return;
        NextCamera();
        currentTimer = 0;
    }
}
