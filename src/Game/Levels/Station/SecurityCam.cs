namespace LastOrders;

/// <summary>Sees a part of the room for the monitors; it draws only while its picture is on one of them.</summary>
public sealed class SecurityCam : Component
{
    public readonly LivePicture material = new("security", 256, 184);

    private readonly Camera camera;

    public SecurityCam() => camera = new Camera { into = material, fieldOfView = 74 };

    protected override void OnCreated() => Object.Add(camera);

    protected override void OnStart() => SecurityCamManager.instance?.RegisterCamera(this);
}

/// <summary>Knows all cameras of a place, in the order in which monitors go through them.</summary>
public sealed class SecurityCamManager : Component
{
    public static SecurityCamManager? instance;

    static SecurityCamManager() => World.Renews(typeof(SecurityCamManager));

    public readonly List<SecurityCam> cams = [];

    public void RegisterCamera(SecurityCam cam) => cams.Add(cam);

    protected override void OnCreated() => instance = this;
}
