namespace LastOrders.Content;

/// <summary>What watches, and what it is watched on. Both are better than nothing in a fight.</summary>
internal static class Surveillance
{
    private static readonly AudioClip Servo = new("CameraServo", 0.7f, static () => new Sketch(0.7, 2)
        .Sine(0, 310, 420, 0.2, 0.03, 0.5, 0.5).Sine(0, 930, 1260, 0.2, 0.03, 0.4, 0.2).Burst(0, 2400, 2, 0.02, 0.4, 0.3).Strike(0.55, [900, 2100], 0.02, 0.3)
        .Faded().Loud(-30).Samples);

    private static readonly AudioClip Torn = new("TornOffTheWall", 0.8f, static () => new Sketch(0.8, 6)
        .Burst(0, 700, 0.7, 0.001, 0.14, 1).Strike(0.02, [320, 870, 1460, 2630], 0.12, 0.8, 0.2).Burst(0.12, 3200, 1.2, 0.01, 0.25, 0.35).InRoom(0.2, 0.15, 0.2)
        .Faded().Loud(-14).Samples);

    public static readonly Template Camera = new Thing("SecurityCamera", 2.4f, Stuff.Metal)
    {
        BreaksAt = 14, Knocks = 4, Punch = 6, Hurt = 16,
        Parts = static it => [new AudioSource { SpatialBlend = 1, MinDistance = 4 }, new CCTVcamera
        {
            CameraObj = it.Child("part.head")!, lighting = it.Below("part.light")!, moveSound = Servo, detachSound = Torn,
        }],
    };

    public static readonly Template Monitor = new Thing("SecurityMonitor", 6, Stuff.Glass)
    {
        BreaksAt = 8, Knocks = 2, Punch = 4, Hurt = 45, Grip = 14,
        Parts = static it =>
        {
            var glass = new PictureView { size = new(1.05f, 0.69f), colour = Phosphor };
            var screen = it.Child("marker.screen")!;
            screen.LocalRotation = Quaternion.Identity;
            screen.Add(glass);
            var sparks = new SceneObject("sparks",
                Blasts.Once(ParticleShape.Spark, 60, (0.2f, 0.8f), (2, 9), (0.02f, 0.05f), 180, new(0.7f, 0.85f, 1, 1), new(0.3f, 0.4f, 1, 0), glows: true,
                    gravity: 0.8f, stretch: 0.03f));
            sparks.SetActive(false);
            if (it.Child(ExploderObject.FragmentContainer)?.Children.FirstOrDefault() is { } remains)
                remains.Add(new startShock { activateObj = remains.Add(sparks) });
            return [new CRTmonitor { monitorRender = glass }];
        },
    };

    private const float Lens = 0.9f; // ahead of the head's middle

    public static readonly Vector4 Phosphor = new(0.75f, 1, 0.85f, 1);

    /// <summary>On a wall, as long as nobody tears it down.</summary>
    /// <param name="yaw">The way from the wall into the room, in radians.</param>
    /// <param name="low">Degrees from there at which it turns back.</param>
    /// <param name="watches">Somewhere is a monitor for what it sees.</param>
    public static SceneObject OnWall(Vector3 at, float yaw, float low = -50, float high = 50, float down = 20, bool watches = false)
    {
        var camera = Camera.Build();
        camera.SetPose(at, Yaw.Turn(yaw));
        camera.Get<RigidBody>()!.IsKinematic = true;
        var logic = camera.Get<CCTVcamera>()!;
        (logic.minRotation, logic.maxRotation) = (low, high);
        var head = logic.CameraObj;
        head.LocalRotation = Quaternion.CreateFromYawPitchRoll(float.DegreesToRadians((low + high) / 2), float.DegreesToRadians(down), 0);
        if (watches) logic.cam = head.Add(new SceneObject("eye", new SecurityCam()) { LocalPosition = new(0, 0, Lens) });
        return camera;
    }
}
