namespace LastOrders;

/// <summary>A camera on a wall: its head looks from side to side, its lamp blinks. Torn off or knocked down, it is only heavy.</summary>
public sealed class CCTVcamera : Component
{
    private const float BlinksAfter = 0.3f, TurnsAfter = 3; // seconds to either side of zero
    private const float DegreesASecond = 30, KnockedDownAt = 7; // units a second

    /// <summary>What turns, what blinks, and who sees through it, if anybody does.</summary>
    public required SceneObject CameraObj, lighting;
    public SceneObject? cam;

    /// <summary>Degrees to its sides.</summary>
    public float minRotation = -45, maxRotation = 45;

    /// <summary>What the lamp gives.</summary>
    public Vector3 lightOn = new(3, 0.12f, 0.08f), lightOff = new(0.06f, 0, 0);

    public AudioClip? moveSound, detachSound;

    private objectController controller = null!;
    private RigidBody body = null!;
    private AudioSource? audioSc;
    private Material lightingMat = null!;
    private Vector3 home;
    private Quaternion tilt;
    private float lightingTimer, cameraTimer;
    private int lightingFlag = 1, cameraFlag = 1;
    private bool _canPlayDetachSound = true;

    /// <summary>Where its head looks, in degrees to its right.</summary>
    public float yaw { get; private set; }

    /// <summary>Whoever comes late finds it elsewhere than on its wall.</summary>
    private bool IsLoose => controller.isGrabbed || !body.IsKinematic || Vector3.DistanceSquared(Object.Position, home) > 1;

    protected override void OnStart()
    {
        (controller, body, audioSc) = (Get<objectController>()!, Get<RigidBody>()!, Get<AudioSource>());
        home = Object.Position;
        lightingMat = lighting.GetBelow<View>()!.OwnMaterial();
        float start = Yaw.Of(Vector3.Transform(Vector3.UnitZ, CameraObj.LocalRotation));
        (yaw, tilt) = (float.RadiansToDegrees(start), Yaw.Turn(-start) * CameraObj.LocalRotation);
        controller.OnGrabbedObject += PlayDetachSound;
    }

    protected override void OnFrame()
    {
        if (IsLoose)
        {
            CameraObj.LocalRotation = Quaternion.Identity;
            cam.OrNull()?.SetActive(false);
            return;
        }
        if (HasTurned(ref lightingTimer, ref lightingFlag, BlinksAfter)) lightingMat.Glow = lightingFlag < 0 ? lightOn : lightOff;
        if (HasTurned(ref cameraTimer, ref cameraFlag, TurnsAfter))
        {
            if (audioSc is not null && moveSound is not null) audioSc.PlayOneShot(moveSound);
        }
        else
        {
            yaw = Math.Clamp(yaw + Time.Delta * cameraFlag * DegreesASecond, minRotation, maxRotation);
            CameraObj.LocalRotation = Yaw.Turn(float.DegreesToRadians(yaw)) * tilt;
        }
    }

    /// <summary>A clock that runs to and fro.</summary>
    private static bool HasTurned(ref float timer, ref int way, float limit)
    {
        if (MathF.Abs(timer) <= limit)
        {
            timer += Time.Delta * way;
            return false;
        }
        (timer, way) = (MathF.CopySign(limit, timer), -MathF.Sign(timer));
        return true;
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (IsLoose || contact.OtherBody is null || contact.RelativeVelocity.Length() < KnockedDownAt) return;
        controller.DisconnectFromScenario();
        PlayDetachSound(controller);
    }

    private void PlayDetachSound(objectController prop)
    {
        if (!_canPlayDetachSound) return;
        _canPlayDetachSound = false;
        if (detachSound is not null) audioSc?.PlayOneShot(detachSound);
    }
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

/// <summary>Sees a part of the room for the monitors; it draws only while its picture is on one of them.</summary>
public sealed class SecurityCam : Component
{
    public readonly LivePicture material = new("security", 256, 184);

    private readonly Camera camera;

    public SecurityCam() => camera = new Camera { into = material, fieldOfView = 74 };

    protected override void OnCreated() => Object.Add(camera);

    protected override void OnStart() => SecurityCamManager.instance?.RegisterCamera(this);
}

/// <summary>Shows what one camera after the other sees. One that somebody has carried off stays dark.</summary>
public sealed class CRTmonitor : Component
{
    public PictureView? monitorRender;

    /// <summary>Seconds for each.</summary>
    public float changeCameraTimer = 3;

    /// <summary>Several side by side begin with different ones.</summary>
    public int currentCamera = -1;

    private objectController? controller;
    private Vector3 home;
    private float currentTimer;

    /// <summary>Before whoever comes late was there: he finds it elsewhere.</summary>
    private bool WasCarriedOff => controller is not null && !GameGlobeData.isSettled && Vector3.DistanceSquared(Object.Position, home) > 1;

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
        (controller, home) = (Get<objectController>(), Object.Position);
        SetCamera(Math.Max(0, currentCamera));
    }

    protected override void OnStep()
    {
        if (controller is { isGrabbed: true } || WasCarriedOff)
        {
            monitorRender!.Object.SetActive(false);
            return;
        }
        if ((currentTimer += World.StepSeconds) < changeCameraTimer) return;
        NextCamera();
        currentTimer = 0;
    }
}
