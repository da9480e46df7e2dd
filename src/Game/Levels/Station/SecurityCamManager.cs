namespace LastOrders;

/// <summary>Knows all cameras of a place, in the order in which monitors go through them.</summary>
public sealed class SecurityCamManager : Component
{
    public static SecurityCamManager? instance;

    static SecurityCamManager() => World.Renews(typeof(SecurityCamManager));

    public readonly List<SecurityCam> cams = [];

    public void RegisterCamera(SecurityCam cam) => cams.Add(cam);

    protected override void OnCreated() => instance = this;
}
