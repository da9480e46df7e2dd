using static LastOrders.CellphoneColorSchemeType;
using static LastOrders.PhoneParts;

namespace LastOrders;

/// <summary>The pages; from NPC to TermsOfUse those of the tablet.</summary>
public enum PhoneMenuType
{
    Notification, Social, Avatar, Settings, Volume, Themes, Alert, Debug,
    NPC, LocalModels, InternetModels, ConfirmNPC, NPCCustomizationProgress, ResetAllNPCs, CustomizationStart, OutOfService, TabletAlert, TermsOfUse,
    Travel, Languages, Keys, Typing,
}

public enum PhoneSubMenuType { Characters, Accessories, UnlockList, MultiplayerOffline, MultiplayerOnlineFriends, MultiplayerOnlineRandomMatches }

/// <summary>
/// The phone: the game's whole menu. It shows one page at a time, built anew from what is true at that moment, asks questions, rings,
/// and lights up in the theme's colours. Its questions, its messages and its settings have files of their own.
/// </summary>
public sealed partial class CellphoneController : Component
{
    private const string ThemeKey = "ZUP_COLOR_THEME";
    private const float ButtonPause = 1; // real seconds between two presses of the same key
    private const float Rise = 26; // points that a new page comes up

    public static CellphoneController? instance;

    /// <summary>Tap, message, ring, and the hand that takes it out or puts it away.</summary>
    public AudioClip[] sounds = [];

    public IReadOnlyList<CellphoneColorScheme> themes = [];

    /// <summary>Who one can be, in the order of the page.</summary>
    public IReadOnlyList<PlayerSelectCell> playerAvatars = [];

    /// <summary>Where the taxi goes.</summary>
    public IReadOnlyList<TaxiRide> rides = [];

    public event Action<CellphoneColorScheme>? onColorSchemeChange;

    private readonly Dictionary<PhoneMenuType, Toggle> keys = [];
    private readonly Dictionary<(PhoneMenuType, PhoneSubMenuType?), float> scrolled = [];
    private readonly SceneObject pages = new("pages"), dock = new("dock");
    private TextView? clock, network;
    private SceneObject? view, newNotification, unread, spot;
    private Control? lastPressed;
    private (Vector2 At, Vector2 Size) pressedPlace;
    private double pressedAt = -ButtonPause;
    private float sinceSwitch;

    static CellphoneController() => World.Renews(typeof(CellphoneController));

    public Sheet Screen { get; private set; } = null!;
    public CellphoneColorScheme currentTheme { get; private set; } = null!;
    public PhoneMenuType currentMenu { get; private set; }
    public PhoneSubMenuType? currentSubMenu { get; private set; }

    /// <summary>The last page that was no question.</summary>
    public PhoneMenuType lastMenu { get; private set; }

    /// <summary>Whose hand holds it.</summary>
    public PlayerBip? owner;

    /// <summary>Whose press is being handled: for a second it can't be pressed again.</summary>
    public Control? currPhoneButtons => Time.OnTheWall - pressedAt < ButtonPause ? lastPressed : null;

    /// <summary>What Enter takes now: whatever is pointed at or was chosen, else the page's loud key.</summary>
    public Control? Lit => Chosen.OrNull() ?? Loud;

    public Control? Loud => loud.OrNull();

    /// <summary>Whoever holds it tells what he points at.</summary>
    public Control? Chosen { get; set; }

    private Control? loud;

    /// <summary>A finger pressed too early.</summary>
    public event Action? Refused;

    public void SwitchMenu(PhoneMenuType type)
    {
        bool isBack = currentMenu == PhoneMenuType.Alert;
        if (!isBack) lastMenu = currentMenu;
        if (!isBack && type != PhoneMenuType.Alert)
        {
            scrolled.Clear(); // only a question leaves the page as it was
            currentSubMenu = PhonePages.FirstSubMenu(type);
        }
        currentMenu = type;
        if (type == PhoneMenuType.Settings && !GameGlobeData.settingsClicked) GameGlobeData.settingsClicked = true;
        Show();
    }

    public void SwitchSubMenu(PhoneSubMenuType type)
    {
        currentSubMenu = type;
        Show();
    }

    /// <summary>Builds the present page anew, as after a change of what it lists.</summary>
    public void Refresh()
    {
        float before = sinceSwitch;
        Show();
        sinceSwitch = before; // it is no new page that has to come up
    }

    /// <summary>One step back: No to a question, from a page to the one that leads there, and at last back to the brawl.</summary>
    public void Back()
    {
        if (currentMenu == PhoneMenuType.Alert) ButtonNo();
        else if (PageAbove is { } above) SwitchMenu(above);
        else Close();
    }

    /// <summary>To the page beside this one in the dock.</summary>
    public void Leaf(int way)
    {
        int next = Array.FindIndex(PhonePages.InDock, page => page.Page == (PageAbove ?? currentMenu)) + way;
        if (!dock.ActiveSelf || next < 0 || next >= PhonePages.InDock.Length || !MayPress(keys[PhonePages.InDock[next].Page])) return;
        PressButton(keys[PhonePages.InDock[next].Page], () => SwitchMenu(PhonePages.InDock[next].Page));
    }

    public void Close() => owner.OrNull()?.OpenCellphone(false, true);

    /// <summary>What every press does, whatever it is for: it is heard and felt, and for a second it isn't taken for another one.</summary>
    public void PressButton(Control control, Action pressed)
    {
        StartVibrate(NotificationType.Discrete);
        Log.Info("Phone", $"tap on menu button == {control.Object.Name}");
        PlayAudioClip(0, false);
        (lastPressed, pressedAt, pressedPlace) = (control, Time.OnTheWall, Screen.PlaceOf(control) ?? default);
        pressed();
        if (control is Toggle) NotificationsManager.instance.OrNull()?.CallNotification(NotificationTitle.OPTIONS); // builds the page anew
    }

    public void ReleaseButtons() => lastPressed = null;

    public void ChangeColor(string name)
    {
        currentTheme = ThemeOf(name);
        Preferences.Set(ThemeKey, name);
        onColorSchemeChange?.Invoke(currentTheme);
    }

    private CellphoneColorScheme ThemeOf(string name) => themes.FirstOrDefault(theme => theme.name == name) ?? themes[0];

    protected override void OnCreated()
    {
        instance = this;
        currentTheme = ThemeOf(Preferences.GetString(ThemeKey));
        Screen = Object.Add(new Sheet { size = new(Wide, Tall), mayPress = MayPress });
        Object.Add(At(0, 0, new PictureView { size = new(Wide, Tall), rounding = 40 }, new CellphoneColorSchemeApplyer(primary)));
        Object.Add(At(60, 300, new PictureView { size = new(420, 420), rounding = 210, isShadow = true }, new CellphoneColorSchemeApplyer(selected, 0.10f)));
        Object.Add(pages);
        Object.Add(StatusBar());
        Object.Add(dock);
        dock.LocalPosition = new(0, -Tall / 2 + 46, 0);
        dock.Add(At(0, 0, new PictureView { size = new(Wide - 20, 68), rounding = 28 }, new CellphoneColorSchemeApplyer(secondary)));
        var row = dock.Add(Beside(60, 2));
        row.Get<Stack>()!.size.X = Wide - 36;
        foreach (var (type, icon) in PhonePages.InDock) row.Add(DockKey(icon, type));
        spot = Object.Add(At(0, 0, new PictureView { size = new(64, 64), rounding = 32, isShadow = true }, new CellphoneColorSchemeApplyer(selected, 0.8f)));
        spot.Add(At(0, 0, new PictureView { size = new(16, 16), rounding = 8, colour = White }));
        spot.SetActive(false);
        SwitchMenu(PhoneMenuType.Notification);
        onColorSchemeChange?.Invoke(currentTheme);
    }

    /// <summary>A small light in place of a finger that is needed elsewhere.</summary>
    public void ShowSpot(Vector2? at, bool presses)
    {
        spot!.SetActive(at is not null);
        if (at is not { } place) return;
        (spot.LocalPosition, spot.LocalScale) = (new(place, 0), new(presses ? 0.7f : 1, presses ? 0.7f : 1, 1));
    }

    protected override void OnDestroyed()
    {
        if (instance == this) instance = null;
    }

    protected override void OnEnabled()
    {
        GameGlobeData.onNetworkChanged += SetNetworkStatus;
        SetNetworkStatus(GameGlobeData.isNetwork);
    }

    protected override void OnDisabled() => GameGlobeData.onNetworkChanged -= SetNetworkStatus;

    protected override void OnFrame()
    {
        ReadCharge();
        if (clock is not null) clock.Text = DateTime.Now.ToString("HH:mm", System.Globalization.CultureInfo.InvariantCulture);
        if (Preferences.IsChanged && !Screen.IsTouched) Preferences.SaveSoon(); // whatever was set here holds, also when the power fails
        MakeWay();
        MarkMessages();
        if (currentMenu == PhoneMenuType.Social) WatchWhoIsAbout();
        if (currentMenu == PhoneMenuType.Avatar && GameGlobeData.isNetwork) WatchWhoIsWho();
        if (currentMenu == PhoneMenuType.LocalModels) WatchTheShelf();
        if (currentMenu is PhoneMenuType.Keys or PhoneMenuType.Settings && namesPad != Input.IsPadInUse && !Screen.IsTouched) Refresh();
        sinceSwitch += Time.RealDelta;
        if (!view.Exists()) return;
        float left = MathF.Exp(-16 * sinceSwitch);
        view.LocalPosition = new(0, left < 0.01f ? 0 : -Rise * left, 0);
        if (view.Get<Stack>() is { } all) all.opacity = 1 - left * 0.8f;
    }

    /// <summary>There are some; and some are new.</summary>
    private void MarkMessages()
    {
        var messages = NotificationsManager.instance.OrNull()?.notificationList;
        newNotification?.SetActive(messages is { Count: > 0 } && !IsTablet);
        unread?.SetActive(messages?.Exists(static message => !message.WasRead) == true);
    }

    private bool MayPress(Control control)
    {
        if (!IsTwice(control) && CameraRigs.instance.OrNull()?.IsFading != true) return true;
        Refused?.Invoke();
        return false;
    }

    /// <summary>
    /// A finger that trembles presses twice. The second time nothing is meant: neither the same key, nor what a new page brings to its place, nor the
    /// answer to a question that nobody can have read yet.
    /// </summary>
    private bool IsTwice(Control control) => currPhoneButtons is not null && (currentMenu == PhoneMenuType.Alert || view is { LocalPosition.Y: not 0 }
        || Screen.PlaceOf(control) is var (at, size) && Vector2.Abs(at - pressedPlace.At) * 2 - size - pressedPlace.Size is { X: < 0, Y: < 0 });

    private void Show()
    {
        if (view.OrNull()?.GetBelow<ScrollView>(inactive: true) is { } old) scrolled[shown] = old.Offset;
        view.OrNull()?.DestroyNow();
        (shown, namesPad) = ((currentMenu, currentSubMenu), Input.IsPadInUse);
        view = pages.Add(PhonePages.Build(this));
        loud = view.GetAllBelow<KeyLook>().Find(static key => key.IsLoud)?.Key;
        if (scrolled.TryGetValue(shown, out float offset)) view.GetBelow<ScrollView>()?.JumpTo(offset);
        dock.SetActive(currentMenu != PhoneMenuType.Alert && !IsTablet);
        foreach (var (type, key) in keys) key.IsOn = type == (PageAbove ?? currentMenu);
        SetNetworkStatus(GameGlobeData.isNetwork);
        sinceSwitch = 0;
        Screen.Arrange();
    }

    private (PhoneMenuType, PhoneSubMenuType?) shown;
    private bool namesPad;

    private SceneObject DockKey(Icon icon, PhoneMenuType type)
    {
        var key = Plate(58, 0, Vector4.Zero);
        key.Name = type.ToString();
        var light = new PictureView { size = new(56, 52), rounding = 20 };
        key.Add(new SceneObject("light", light));
        var sign = key.Add(Sign(icon, 31));
        var dot = type == PhoneMenuType.Notification ? new PictureView { size = new(13, 13), rounding = 6.5f } : null;
        if (dot is not null)
        {
            unread = key.Add(At(17, 15, dot));
            unread.Name = "unread";
        }
        var toggle = keys[type] = key.Add(new Toggle { colour = default });
        toggle.Changed.Add(_ =>
        {
            toggle.IsOn = true;
            PressButton(toggle, () => SwitchMenu(type));
        });
        key.Add(new Squish { pressed = 0.85f });
        key.Add(new DockLook(toggle, light, sign.Get<TextView>()!, dot));
        return key;
    }

    private const float PintTall = 16, PintFoot = -7, AMinute = 60; // points, and seconds

    private PictureView? pint;
    private float chargeReadAt = -AMinute;

    private void ReadCharge()
    {
        if (pint is null || Time.RealNow - chargeReadAt < AMinute) return;
        chargeReadAt = Time.RealNow;
        float tall = Math.Max(2, PintTall * (Battery.Charge ?? 1));
        pint.size = new(11, tall);
        pint.Object.LocalPosition = pint.Object.LocalPosition with { Y = PintFoot + tall / 2 };
    }

    /// <summary>The battery is a pint: computers at a desk are always full.</summary>
    private SceneObject StatusBar()
    {
        var bar = new SceneObject("status") { LocalPosition = new(0, Tall / 2 - 26, 0) };
        var time = bar.Add(Text("", 23, aux1, weight: 0.04f).Width(90));
        (time.LocalPosition, clock) = (new(-Wide / 2 + 73, 0, 0), time.Get<TextView>());
        newNotification = bar.Add(Sign(Icon.Bubble, 20, aux2));
        (newNotification.Name, newNotification.LocalPosition) = ("newNotification", new(-Wide / 2 + 104, 0, 0));
        network = new TextView { height = 19, size = new(110, 21), align = Align.Right, lettering = Lettering.Phone, weight = 0.04f };
        bar.Add(At(Wide / 2 - 107, 0, network));
        bar.Add(At(Wide / 2 - 35, 1, new PictureView { size = new(15, 20), rounding = 4 }, new CellphoneColorSchemeApplyer(aux2)));
        bar.Add(At(Wide / 2 - 35, 1, pint = new PictureView { size = new(11, PintTall), rounding = 2.5f, colour = Yellow }));
        bar.Add(At(Wide / 2 - 35, 8, new PictureView { size = new(13, 6), rounding = 3, colour = White }));
        return bar;
    }

    private void SetNetworkStatus(bool online)
    {
        if (network is null) return;
        network.Text = online ? Say("ID_CELLPHONE_MENU_STATUSONLINE", "Online") : Say("ID_CELLPHONE_MENU_STATUSOFFLINE", "Offline");
        network.colour = online ? Green : Red;
        network.Object.SetActive(online || currentMenu != PhoneMenuType.Social); // above people whom one can join, "Offline" reads as if that didn't work
    }
}
