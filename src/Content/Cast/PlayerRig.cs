namespace LastOrders.Content;

/// <summary>What tracks the player: a play area with his head and hands in it. It lives as long as the program.</summary>
public static class PlayerRig
{
    public static readonly Template Template = new("PlayerRig", Build);

    private static SceneObject Build()
    {
        var camera = new SceneObject("Camera", new Camera { fieldOfView = 68, near = 0.12f, far = 400, rank = 1 }, new AudioListener(), new ScreenTint(),
            new EyeRoom());
        camera.Get<Camera>()!.WithRestingShadow().WithNobodyBefore(static () => KnockOutView.Elbows, static body => body is PlayerBip)
            .Without(static () => KnockOutView.Veils);
        camera.Add(new SceneObject("Look", new PlayerLookTargeting())
        {
            LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, -PlayerLookTargeting.Tilt),
        });
        camera.Add(new SceneObject("Crosshair", new Crosshair()));
        camera.Add(new SceneObject("Hint", new UseHint()));
        var warning = camera.Add(StartUp.Notice("ID_PAD_GONE", new(0.9f, 0.2f)));
        warning.LocalPosition = new(0, 0.08f, 0.5f);
        warning.SetActive(false);

        var head = new SceneObject("Head", new TrackedPose { part = TrackedPart.Head });
        var eyes = head.Add(new SceneObject("Sway", new DrunkEffect())).Add(new SceneObject("Eyes"));
        eyes.Add(camera);
        var left = new SceneObject("Left Hand", new TrackedPose { part = TrackedPart.LeftHand }, new BaseMotionController { isLeft = true });
        var right = new SceneObject("Right Hand", new TrackedPose { part = TrackedPart.RightHand }, new BaseMotionController());

        var area = new SceneObject("Tracking Base", new VRCharacterController { headSet = head, handController1 = left, handController2 = right })
        {
            LocalScale = new Vector3(3),
        };
        area.Add(head);
        area.Add(left);
        area.Add(right);

        var outside = new SceneObject("Spectator", new OrbitCamera());
        outside.SetActive(false);
        var rigs = new CameraRigs
        {
            cameraRig = area, cameraObject = eyes, colorOverlay = camera.Get<ScreenTint>(), RpgCameraRef = outside.Get<OrbitCamera>(),
            warning = warning,
        };
        var rig = new SceneObject("PlayerRig", rigs, new InputManager(), new PatronOnPad(), new DesktopDevice(), new Editor_FirstPersonController());
        rig.Add(area);
        rig.Add(outside);
        return rig;
    }
}
