namespace LastOrders;

/// <summary>A page that greets a new player, for him to read: one press turns it.</summary>
public class SetupPage : Component
{
    protected static readonly Key[] Onward = [Key.Enter, Key.Space, Key.PadSouth, Key.PadStart, Key.PadNorth];

    /// <summary>A new player doesn't know yet that his mouse buttons are fists.</summary>
    public virtual bool IsDone => Onward.Any(Input.WentDown) || Input.WentDown(Key.MouseLeft);
}

/// <summary>The six languages by their own names: a click or the arrows choose one, and everything he reads changes at once.</summary>
public sealed class LanguagePage : SetupPage
{
    private const int Row = 3; // names side by side
    private static readonly Key[] Next = [Key.Right, Key.Tab, Key.PadEast, Key.PadRight], Last = [Key.Left, Key.PadLeft],
        Below = [Key.Down, Key.PadDown], Above = [Key.Up, Key.PadUp];
    private static readonly Vector4 Chosen = new(1, 0.72f, 0.35f, 1), Quiet = new(0.55f, 0.42f, 0.36f, 1), Touched = new(0.9f, 0.75f, 0.65f, 1);

    private readonly Pointer pointer = new();
    private bool isSure;

    /// <summary>In the order of the languages, each on its button.</summary>
    public TextView[] names = [];
    public Button[] buttons = [];

    public override bool IsDone => isSure || Onward.Any(Input.WentDown);

    protected override void OnStart()
    {
        for (int i = 0; i < buttons.Length; i++)
        {
            var language = (LanguageSetting)i;
            buttons[i].Clicked.Add(() => Choose(language));
        }
    }

    protected override void OnFrame()
    {
        if (Camera.Main.OrNull() is { } eye) pointer.FollowMouse(eye);
        int now = (int)YOX_LanguageSystem.languageSetting, step = Row * (Went(Below) - Went(Above)) - Went(Last);
        if (Went(Next) != 0) LocalizationManager.instance.OrNull()?.NextLanguage();
        else if (step != 0) LocalizationManager.instance.OrNull()?.ChangeLanguage((LanguageSetting)Helpers.mod(now + step, (int)LanguageSetting.Count));
        for (int i = 0; i < names.Length; i++)
            names[i].colour = i == (int)YOX_LanguageSystem.languageSetting ? Chosen : buttons[i].IsPointedAt ? Touched : Quiet;

        static int Went(Key[] keys) => keys.Any(Input.WentDown) ? 1 : 0;
    }

    /// <summary>Whoever clicks on the one that is lit already means it.</summary>
    private void Choose(LanguageSetting language)
    {
        isSure = language == YOX_LanguageSystem.languageSetting;
        if (!isSure) LocalizationManager.instance.OrNull()?.ChangeLanguage(language);
    }
}

/// <summary>How tall the player wants to be. He confirms it by holding the key until a ring is full, and then looks straight ahead.</summary>
public sealed class HeightPage : SetupPage
{
    private const float ConfirmTime = 2, Beckons = 0.7f, Swells = 0.12f; // seconds; how long the ring glows after a press that was too short; share
    private static readonly Vector4 Full = new(1, 0.72f, 0.35f, 1), Empty = new(1, 0.72f, 0.35f, 0.15f);

    /// <summary>Can be pressed instead of the key.</summary>
    public required Button ring;

    /// <summary>Round it, from the top to the right.</summary>
    public required PictureView[] dots;

    /// <summary>How to go on: it swells for whoever has only tapped the key, as on the page before.</summary>
    public required TextView words;

    private readonly Pointer pointer = new();
    private float held, glow;
    private bool isLetGo; // the key that turned the page before may still be down: that wasn't meant for this one

    public override bool IsDone => held >= ConfirmTime || TestSettings.instance.skipHeightSetup;

    protected override void OnFrame()
    {
        if (Camera.Main.OrNull() is { } eye) pointer.FollowMouse(eye);
        int step = (HeightSlider.Taller.Any(Input.WentDown) ? 1 : 0) - (HeightSlider.Smaller.Any(Input.WentDown) ? 1 : 0);
        if (step != 0) Object.GetBelow<Slider>()?.Step(step);
        bool isDown = Onward.Any(Input.IsHeld), isHeld = isLetGo && isDown || ring.IsPressed;
        isLetGo |= !isDown;
        glow = held > 0 && !isHeld ? 1 : Math.Max(0, glow - Time.RealDelta / Beckons);
        held = isHeld ? held + Time.RealDelta : 0;
        words.Object.LocalScale = new(1 + glow * Swells);
        var empty = Vector4.Lerp(Empty, Full, glow);
        for (int i = 0; i < dots.Length; i++) dots[i].colour = held / ConfirmTime * dots.Length > i ? Full : empty;
    }

    protected override void OnDisabled()
    {
        Input.CursorLocked = true;
        CameraRigs.instance.OrNull()?.Get<DesktopDevice>()?.LookAhead();
    }
}
