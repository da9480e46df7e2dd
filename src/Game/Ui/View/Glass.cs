namespace LastOrders;

/// <summary>
/// A sheet of glass before the player's eyes: what hangs on it stays in the picture, equally large in every window and view. A unit is
/// half the picture's height, and 0,0 its middle.
/// </summary>
[Order(-50)] // it hangs straight before anybody writes on it
public sealed class Glass : Component
{
    private const float Distance = 0.5f; // of the player's metres; nearer than anything but his hands

    private SceneObject? sheet;

    /// <summary>Where its right edge is.</summary>
    public float Edge { get; private set; } = 16 / 9f;

    /// <summary>What the thing in his hand is good for, while he reads it.</summary>
    public GlassNote? UseCard { get; set; }

    public SceneObject Hang(SceneObject part)
    {
        Hold();
        return sheet!.Add(part);
    }

    /// <summary>Where on the sheet something in the world is seen; null behind the player.</summary>
    public Vector2? Find(Vector3 place)
    {
        if (Camera.Main.OrNull() is not { } eye) return null;
        var seen = eye.ToPicture(place);
        return seen.Z < eye.near ? null : new((seen.X * 2 - 1) * Edge, 1 - seen.Y * 2);
    }

    /// <summary>How large a unit of the world looks so far away.</summary>
    public static float SizeAt(float distance) =>
        Camera.Main.OrNull() is { } eye ? 1 / (Math.Max(distance, eye.near) * MathF.Tan(eye.fieldOfView * MathF.PI / 360)) : 0;

    protected override void OnLateFrame() => Hold();

    protected override void OnDestroyed() => sheet.OrNull()?.Destroy();

    private void Hold()
    {
        if (!sheet.Exists()) sheet = new SceneObject("glass");
        if (Camera.Main.OrNull() is not { } eye) return;
        if (sheet.Parent != eye.Object) eye.Object.Add(sheet);
        Edge = eye.Aspect;
        sheet.LocalPosition = new(0, 0, Distance);
        sheet.LocalScale = new(Distance * MathF.Tan(eye.fieldOfView * MathF.PI / 360));
    }
}

/// <summary>
/// The player as others see him, in the upper corner of his own view; not where it would hide a board that he reads, or while he lies there and sees
/// himself anyway.
/// </summary>
public sealed class SpectatorView : Component
{
    private const float WideEnough = 1.6f; // beside a board
    private const float High = 0.52f, Border = 0.06f, Frame = 0.014f;

    private SceneObject? screen;

    /// <summary>What it covers now.</summary>
    public (Vector2 At, Vector2 Half)? Area => screen.OrNull() is { IsActive: true } it
        ? (new(it.LocalPosition.X, it.LocalPosition.Y), new(High * 8 / 9, High / 2)) : null;

    protected override void OnLateFrame()
    {
        if (Get<Glass>() is not { } glass) return;
        bool isWanted = CameraRigs.currentlyShowingThirdPersonCam && !GameGlobeData.isLoading && PlayerBip.Local is not { isFallDown: true }
            && (glass.Edge > WideEnough || ScoreManager.instance.OrNull() is not { IsRead: true });
        if (isWanted) screen ??= Make();
        screen.OrNull()?.SetActive(isWanted);
        if (!isWanted) return;
        screen!.LocalPosition = new(glass.Edge - Border - High * 8 / 9, 1 - Border - High / 2, 0);
    }

    private SceneObject? Make()
    {
        if (CameraRigs.RpgCamera is not { } outside || Get<Glass>() is not { } glass) return null;
        var size = new Vector2(High * 16 / 9, High);
        var made = glass.Hang(new SceneObject("spectator",
            new PictureView { size = size + new Vector2(Frame * 2), colour = new(0.02f, 0.015f, 0.01f, 1), rounding = Frame, onTop = true }));
        made.Add(new SceneObject("picture", new PictureView { size = size, picture = outside.picture, onTop = true }) { LocalPosition = new(0, 0, -0.01f) });
        return made;
    }
}

/// <summary>Whoever can be heard knows it: a small microphone in the corner, which lights up while he speaks.</summary>
public sealed class MicrophoneSign : Component
{
    private const float Border = 0.09f;
    private static readonly Vector4 Silent = new(1, 1, 1, 0.4f), Heard = new(1, 0.5f, 0.08f, 1);

    private readonly TextView picture = new()
    {
        Text = PhoneParts.Letter(Icon.Mic), lettering = Lettering.Phone, height = 0.09f, size = new(0.12f),
        onTop = true
    };
    private SceneObject? sign;

    protected override void OnLateFrame()
    {
        var voices = VoiceChat.instance.OrNull();
        bool isOpen = voices is { IsOpen: true } || Recorder.IsRecording;
        if (Get<Glass>() is not { } glass || !isOpen)
        {
            sign.OrNull()?.SetActive(false);
            return;
        }
        sign ??= glass.Hang(new SceneObject("microphone", picture));
        if (!sign.Exists()) return;
        sign.SetActive(true);
        sign.LocalPosition = new(glass.Edge - Border, Border - 1, 0);
        picture.colour = Recorder.IsRecording || voices is { IsSpeaking: true } ? Heard : Silent;
    }
}
