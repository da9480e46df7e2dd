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
