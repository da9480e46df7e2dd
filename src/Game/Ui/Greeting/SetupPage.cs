namespace LastOrders;

/// <summary>A page that greets a new player, for him to read: one press turns it.</summary>
public class SetupPage : Component
{
    protected static readonly Key[] Onward = [Key.Enter, Key.Space, Key.PadSouth, Key.PadStart, Key.PadNorth];

    /// <summary>A new player doesn't know yet that his mouse buttons are fists.</summary>
    public virtual bool IsDone => Onward.Any(Input.WentDown) || Input.WentDown(Key.MouseLeft);
}

/// <summary>The six languages by their own names: each press takes the next one, and everything he reads changes at once.</summary>
public sealed class LanguagePage : SetupPage
{
    private static readonly Key[] Next = [Key.MouseLeft, Key.Right, Key.Down, Key.Tab, Key.PadEast, Key.PadRight, Key.PadDown];
    private static readonly Vector4 Chosen = new(1, 0.72f, 0.35f, 1), Quiet = new(0.55f, 0.42f, 0.36f, 1);

    /// <summary>In the order of the languages.</summary>
    public TextView[] names = [];

    public override bool IsDone => Onward.Any(Input.WentDown);

    protected override void OnFrame()
    {
        if (Next.Any(Input.WentDown)) LocalizationManager.instance.OrNull()?.NextLanguage();
        for (int i = 0; i < names.Length; i++) names[i].colour = i == (int)YOX_LanguageSystem.languageSetting ? Chosen : Quiet;
    }
}

/// <summary>How tall he wants to be. He confirms it by holding the key until a ring is full, and then looks straight ahead.</summary>
public sealed class HeightPage : SetupPage
{
    private const float ConfirmTime = 2; // seconds
    private static readonly Vector4 Full = new(1, 0.72f, 0.35f, 1), Empty = new(1, 0.72f, 0.35f, 0.15f);

    /// <summary>Can be pressed instead of the key.</summary>
    public required Button ring;

    /// <summary>Round it, from the top to the right.</summary>
    public required PictureView[] dots;

    private readonly Pointer pointer = new();
    private float held;

    public override bool IsDone => held >= ConfirmTime;

    protected override void OnFrame()
    {
        if (Camera.Main.OrNull() is { } eye) pointer.FollowMouse(eye);
        int step = (Went(Key.Right, Key.PadRight) ? 1 : 0) - (Went(Key.Left, Key.PadLeft) ? 1 : 0);
        if (step != 0) Object.GetBelow<Slider>()?.Step(step);
        held = Onward.Any(Input.IsHeld) || ring.IsPressed ? held + Time.RealDelta : 0;
        for (int i = 0; i < dots.Length; i++) dots[i].colour = held / ConfirmTime * dots.Length > i ? Full : Empty;

        static bool Went(Key key, Key pad) => Input.WentDown(key) || Input.WentDown(pad);
    }

    protected override void OnDisabled()
    {
        Input.CursorLocked = true;
        CameraRigs.instance.OrNull()?.Get<DesktopDevice>()?.LookAhead();
    }
}
