/*
 * Builds the phone's settings list and the pages for volume, themes, languages and keys. Each
 * public method makes a new tree of scene objects from values read at that moment, and the
 * callbacks in it write straight to whoever owns the setting: ScreenSettings, Captions, PauseMenu,
 * the phone or its Keys. Nothing but a fixed table of sharpness steps is kept here, so a text
 * worked out while building stays as it is until the page is built again. Steps therefore ends
 * with phone.Refresh, while rows made by Leads go to another page through phone.SwitchMenu.
 */
using static LastOrders.CellphoneColorSchemeType;
using static LastOrders.PhoneParts;

namespace LastOrders;

/// <summary>Everything that players look for when something isn't as they like it. A change acts at once, and is stored.</summary>
internal static class SettingsPages
{
    /// <summary>
    /// The order matters twice. Presses walk through it from top to bottom, and StepOfSharpness
    /// takes the first scale that isn't above the current one, so the numbers have to fall from
    /// entry to entry. Auto stands first because index 0 is also the answer when nothing matches.
    /// </summary>
    private static readonly (string Name, float? Scale)[] Sharpness =
    [
        ("ID_LEVEL_AUTO", null), ("ID_LEVEL_HIGHEST", ScreenSettings.FinestScale), ("ID_LEVEL_HIGH", 1), ("ID_LEVEL_MEDIUM", 0.75f), ("ID_LEVEL_LOW", 0.5f),
    ];

    /// <summary>
    /// The step that fits the current scale. A comparison with null is false, so the Auto entry is
    /// never found by the search; a null scale finds nothing, gives -1, and Max turns that into 0,
    /// which is Auto. With a scale of 0.75 the entry 1 fails against 0.76 and 0.75 fits, so the
    /// index is 3. The 0.01 forgives rounding. A scale between two steps falls to the lower one:
    /// 0.6 counts as 0.5.
    /// </summary>
    private static int StepOfSharpness => Math.Max(0, Array.FindIndex(Sharpness, static step => step.Scale <= ScreenSettings.Scale + 0.01f));

    /// <summary>
    /// Conditions such as Conduit.IsGuest, GameGlobeData.isNetwork and Input.IsPadInUse are read
    /// once, while the page is built; they choose the details below the modes, whether the stick or
    /// the mouse gets a bar, and which rows are null and so left out. Quality goes from null (Auto)
    /// to High, to Low and back to null. Sharpness goes one index on, modulo the table's length:
    /// from 4, the last, (4 + 1) % 5 leads to 0. Without phone.Keys the speed bars stand at their
    /// slowest value and moving them does nothing.
    /// </summary>
    public static SceneObject Settings(CellphoneController phone) => PhonePages.Page(phone, Say("ID_PHONE_SETTINGS", "Settings"),
        Card(
            Leads(phone, Icon.Speaker, Pink, "ID_PHONE_VOLUME", "Volume", PhoneMenuType.Volume),
            Leads(phone, Icon.Palette, Purple, "ID_PHONE_THEMES", "Themes", PhoneMenuType.Themes),
            Leads(phone, Icon.Globe, Blue, "ID_PHONE_LANGUAGE", "Language", PhoneMenuType.Languages,
                LocalizationManager.NameOf(YOX_LanguageSystem.languageSetting))),
        Heading("ID_PHONE_PICTURE", "The picture"),
        Card(
            Steps(phone, Icon.Star, Yellow, "ID_SETTING_QUALITY", "Picture quality",
                ScreenSettings.Quality switch { Quality.High => "ID_LEVEL_HIGH", Quality.Low => "ID_LEVEL_LOW", _ => "ID_LEVEL_AUTO" },
                static () => ScreenSettings.Quality = ScreenSettings.Quality switch { null => Quality.High, Quality.High => Quality.Low, _ => null }),
            Steps(phone, Icon.Gem, Teal, "ID_SETTING_SCALE", "Sharpness",
                Sharpness[StepOfSharpness].Name, static () => ScreenSettings.Scale = Sharpness[(StepOfSharpness + 1) % Sharpness.Length].Scale),
            Mode(Icon.Play, Blue, "ID_SETTING_FULLSCREEN", "Full screen", ScreenSettings.IsFull, static on => ScreenSettings.IsFull = on),
            Mode(Icon.Bubble, Pink, "ID_SETTING_CAPTIONS", "Captions", Captions.AreShown, static on => Captions.AreShown = on),
            Mode(Icon.Mug, Orange, "ID_PAUSE_SWAY", "Camera sway", PauseMenu.CameraSways, static on => PauseMenu.CameraSways = on)),
        Heading("ID_PHONE_BRAWL", "The brawl"),
        Card(
            Mode(phone, ModeType.God, Icon.Shield, Green, "ID_MODE_GOD", "Nothing hurts me", Conduit.IsGuest ? Say("ID_MODE_HOST", "Only your host can")
                : GameGlobeData.isNetwork ? Say("ID_MODE_GOD_MORE", "All of you, until the next place") : null),
            Mode(phone, ModeType.Magic, Icon.Potion, Teal, "ID_MODE_MAGIC", "Magic drinks",
                GameGlobeData.isNetwork ? Say("ID_MODE_MAGIC_MORE", "Only while you play alone") : null),
            Mode(phone, ModeType.Weapon, Icon.Bat, Orange, "ID_MODE_WEAPON", "Unbreakable things"),
            Mode(phone, ModeType.Endless, Icon.Endless, Red, "ID_MODE_ENDLESS", "The night never ends",
                Conduit.IsGuest ? Say("ID_MODE_HOST", "Only your host can") : Say("ID_MODE_ENDLESS_MORE", "Starts this bar over"))),
        Heading("ID_PHONE_HANDS", "Your hands"),
        Card(
            Leads(phone, Icon.Fist, Red, "ID_SETTING_KEYS", "Keys", PhoneMenuType.Keys),
            Input.IsPadInUse
                ? Bar(Icon.Hold, Purple, "ID_SETTING_STICK", "Stick speed", DeskKeys.SlowestStick, DeskKeys.FastestStick,
                    phone.Keys?.StickSpeed ?? DeskKeys.SlowestStick, speed => phone.Keys?.SetStickSpeed(speed))
                : Bar(Icon.Hold, Purple, "ID_SETTING_MOUSE", "Mouse speed", DeskKeys.Slowest, DeskKeys.Fastest,
                    phone.Keys?.MouseSpeed ?? DeskKeys.Slowest, speed => phone.Keys?.SetMouseSpeed(speed)),
            Height(),
            Mode(phone, ModeType.SnapRotation, Icon.Turn, Blue, "ID_MODE_SNAP", "Turn in jumps", Say("ID_MODE_SNAP_MORE", "With a gamepad's stick")),
            Mode(phone, ModeType.TriggerHold, Icon.Fist, Orange, "ID_MODE_HOLD", "Hold to keep a grip",
                Say("ID_MODE_HOLD_MORE", "A hand lets go with its key"))),
        Heading("ID_PHONE_GAME", "The game"),
        Card(
            GameGlobeData.isNetwork ? null : Row(Sticker(Icon.Star, Green), Say("ID_SETUP_AGAIN", "Show me the ropes again"), pressed: phone.ShowTheRopes),
            GameGlobeData.isNetwork ? null : Row(Sticker(Icon.Trash, Grey), Say("ID_PHONE_DELETE", "Forget everything"), pressed: phone.ConfirmDelete),
            Row(Sticker(Icon.Pint, Orange), Say("ID_PHONE_QUIT", "Call it a night"), pressed: phone.ConfirmQuit),
            phone.ShowsSecrets ? Leads(phone, Icon.Dice, Teal, "ID_PHONE_DEBUG", "Back room", PhoneMenuType.Debug) : null),
        Press(Text($"Last Orders. {VersionData.Instance}", 19, aux2, Align.Centre, 30), phone.ShowSecretButtons));

    /// <summary>Loudness is poured: pull the beer up to where you like it.</summary>
    public static SceneObject Volume(CellphoneController phone) => PhonePages.Page(phone, Say("ID_PHONE_VOLUME", "Volume"), Space(8), Beside(430, 8,
        Glass(MenuVolumeControlLogic.VolumeType.MAIN, "ID_VOLUME_MAIN", Icon.Speaker, Yellow),
        Glass(MenuVolumeControlLogic.VolumeType.SFX, "ID_VOLUME_SFX", Icon.Fist, Orange),
        Glass(MenuVolumeControlLogic.VolumeType.VOICE, "ID_VOLUME_VOICE", Icon.Bubble, Red),
        Glass(MenuVolumeControlLogic.VolumeType.ENVIRONMENTAL, "ID_VOLUME_ENVIRONMENTAL", Icon.Voice, CellphoneColorScheme.Paint("5A2C18")),
        Glass(MenuVolumeControlLogic.VolumeType.MUSIC, "ID_VOLUME_MUSIC", Icon.Music, CellphoneColorScheme.Paint("F0CF6A"))));

    /// <summary>
    /// One beer glass that is really an upright slider. The layers are added from back to front:
    /// glass, drink, foam, gleam, icon, and the slider over them all. MenuVolumeControlLogic is
    /// told by its type which loudness it is for, and PourLook gets the slider together with the
    /// drink and the foam, so the sizes given to those two here are only what they start with.
    /// </summary>
    private static SceneObject Glass(MenuVolumeControlLogic.VolumeType type, string name, Icon icon, Vector4 beer)
    {
        const float Tall = 336;
        var glass = new SceneObject("glass", new PictureView { size = new(54, Tall), rounding = 14 });
        var drink = new PictureView { size = new(44, 10), rounding = 10, colour = beer };
        var foam = new PictureView { size = new(48, 22), rounding = 11, colour = White };
        glass.Add(At(0, 0, drink));
        glass.Add(At(0, 0, foam));
        glass.Add(At(-14, 10, new PictureView { size = new(5, Tall - 70), rounding = 2.5f, colour = new(1, 1, 1, 0.13f) }));
        // Positions count from the middle of the glass, so -336 / 2 + 30 = -138 puts the icon 30
        // above the bottom edge.
        glass.Add(Sign(icon, 26)).LocalPosition = new(0, -Tall / 2 + 30, 0);
        // Without a colour the slider itself can't be seen; it is as tall as the glass, so the
        // whole glass can be dragged, and a little wider (60 against 54).
        var slider = glass.Add(new Slider { size = new(60, Tall), upright = true, colour = default });
        glass.Add(new MenuVolumeControlLogic { volumeType = type });
        glass.Add(new PourLook(slider, drink, foam));
        glass.Add(new PointedLook(slider, glass.Get<PictureView>()!, secondary));
        // No English text is handed over here, unlike in most rows, so the label rests on the id
        // alone.
        return Column(10, glass, Text(Say(name, ""), 20, aux1, Align.Centre, 44));
    }

    public static SceneObject Themes(CellphoneController phone)
    {
        // Each tile is a small phone page painted in the colours of its own theme, not in those of
        // the current one, which is why plain views with fixed colours are used instead of scheme
        // appliers. The theme's name serves three ends: ChangeColor gets it, it is the fallback
        // text, and in capitals it completes the id. The invariant capitals keep that id the same
        // whatever language the computer is set to.
        var grid = Grid(2, 12, [.. phone.themes.Select(theme =>
            Choice(phone.currentTheme == theme, 24, _ => phone.ChangeColor(theme.name), Plate(132, 18, theme.primary,
            At(0, 20, new PictureView { size = new(118, 34), rounding = 12, colour = theme.secondary }),
            At(-42, 20, new PictureView { size = new(20, 20), rounding = 7, colour = theme.selected }),
            At(14, 25, new PictureView { size = new(74, 6), rounding = 3, colour = theme.aux1 }),
            At(3, 13, new PictureView { size = new(52, 5), rounding = 2.5f, colour = theme.aux2 }),
            At(0, -14, new PictureView { size = new(118, 24), rounding = 10, colour = theme.selected }),
            At(0, -45, new TextView { Text = Say($"ID_THEME_{theme.name.ToUpperInvariant()}", theme.name), height = 25, size = new(120, 28),
                lettering = Lettering.Phone, colour = theme.aux1, weight = 0.04f }))))]);
        grid.Add(new ToggleGroup());
        return PhonePages.Page(phone, Say("ID_PHONE_THEMES", "Themes"), grid);
    }

    /// <summary>Every sign is written anew, so one starts again in the street; with guests it has to wait.</summary>
    public static SceneObject Languages(CellphoneController phone)
    {
        // Counts through the enum by number, so the languages have to run from 0 without gaps,
        // with Count behind the last of them.
        var list = Column(8, [.. Enumerable.Range(0, (int)LanguageSetting.Count).Select(static i => (LanguageSetting)i).Select(static language =>
        {
            bool isOn = language == YOX_LanguageSystem.languageSetting;
            // The tick is set while building, from the language of that moment. If there is no
            // LocalizationManager, a press does nothing.
            return Choice(isOn, 20, _ => LocalizationManager.instance.OrNull()?.ChangeLanguage(language),
                Beside(50, 10, Space(2).Width(8), Text(LocalizationManager.NameOf(language), 26, room: 30), isOn ? Sign(Icon.Tick, 24, selected) : null,
                    Space(2).Width(4)));
        })]);
        list.Add(new ToggleGroup());
        // Alone, the list can be used as it is. In a network game the same list is shown faded and
        // locked, so that one still sees which language is on.
        if (!GameGlobeData.isNetwork) return PhonePages.Page(phone, Say("ID_PHONE_LANGUAGE", "Language"), list);
        list.Get<Stack>()!.opacity = Faint;
        // Fading alone would leave the toggles working, so each is locked too, hidden ones
        // included.
        foreach (var key in list.GetAllBelow<Toggle>(inactive: true)) key.IsLocked = true;
        return PhonePages.Page(phone, Say("ID_PHONE_LANGUAGE", "Language"), list);
    }

    /// <summary>Press a line, then the key that shall do it.</summary>
    public static SceneObject Keys(CellphoneController phone) => PhonePages.Page(phone, Say("ID_SETTING_KEYS", "Keys"),
        Card([.. Enum.GetValues<DeskAction>()
            .Select(action => Row(null, DeskKeys.NameOf(action), end: KeyCap(phone, action), height: 50, pressed: () => phone.AskForKey(action)))]));

    /// <summary>
    /// The cap at the end of a key's line. While the phone waits for a key for this action it shows
    /// three dots in the selected colour; otherwise the key's name, or nothing if there is no name
    /// or phone.Keys is missing.
    /// </summary>
    private static SceneObject KeyCap(CellphoneController phone, DeskAction action)
    {
        bool isAsked = phone.awaitedKey == action;
        string name = isAsked ? "..." : phone.Keys?.Name(action) ?? "";
        return Plate(36, 11, isAsked ? selected : aux3, Text(name, 20, isAsked ? primary : aux1, Align.Centre, 24).Width(112)).Width(118);
    }

    /// <summary>
    /// A row that opens another page. With a current value, such as the language's name, that value
    /// stands at the end in place of the arrow.
    /// </summary>
    private static SceneObject Leads(CellphoneController phone, Icon icon, Vector4 colour, string id, string english, PhoneMenuType to, string? now = null)
    {
        var end = now is null ? Sign(Icon.Next, 20, aux2) : Text(now, 22, aux2, Align.Right).Width(84);
        return Row(Sticker(icon, colour), Say(id, english), null, end, pressed: () => phone.SwitchMenu(to));
    }

    /// <summary>Each press goes one step on, and from the last to the first.</summary>
    private static SceneObject Steps(CellphoneController phone, Icon icon, Vector4 colour, string id, string english, string now, Action next) =>
        Row(Sticker(icon, colour), Say(id, english), null, Text(Say(now, ""), 22, selected, Align.Right).Width(84), pressed: () =>
        {
            // The setting has to change before the refresh, since the refreshed page reads its
            // text from the setting; the other way round it would show the step before.
            next();
            phone.Refresh();
        });

    /// <summary>
    /// For settings that are a plain yes or no: the switch hands its new state to the setter, and
    /// the page isn't built again.
    /// </summary>
    private static SceneObject Mode(Icon icon, Vector4 colour, string id, string english, bool isOn, Action<bool> set) =>
        Switch(Sticker(icon, colour), Say(id, english), null, isOn, set);

    /// <summary>
    /// For modes kept by the phone, which is asked through IsOn and told through SelectMode. In the
    /// lock's condition "or" belongs to the pattern and binds tighter than &amp;&amp;, so it reads
    /// as (Endless or God) and guest: a host can switch both, a guest neither, and the other modes
    /// are never locked here.
    /// </summary>
    private static SceneObject Mode(CellphoneController phone, ModeType mode, Icon icon, Vector4 colour, string id, string english, string? detail = null) =>
        Switch(Sticker(icon, colour), Say(id, english), detail, CellphoneController.IsOn(mode), on => phone.SelectMode(mode, on),
            isLocked: mode is ModeType.Endless or ModeType.God && Conduit.IsGuest);

    /// <summary>The slider for the player's height, like the one on the board in the street.</summary>
    private static SceneObject Height()
    {
        // The label is shared: it sits on the figure's text and is also handed to HeightSlider, so
        // the number beside the heading can follow the slider. The figure starts empty, and no
        // range or value is set in this method, unlike in Bar.
        var label = new ValueTextTranslator("ID_SETUP_CM", "{0} cm");
        var figure = Text("", 22, selected, Align.Right, 27).Width(84);
        figure.Add(label);
        var slider = new SceneObject("ID_PHONE_HEIGHT", new Slider { size = new(230, 26), fills = true }, new HeightSlider { label = label },
            new CellphoneColorSchemeApplyer(selected));
        return Beside(70, 12, Sticker(Icon.Ruler, Green), Column(2, Beside(27, 4, Text(Say("ID_PHONE_HEIGHT", "Your height"), 24, room: 27), figure), slider));
    }

    private static SceneObject Bar(Icon icon, Vector4 colour, string id, string english, float low, float high, float now, Action<float> moved)
    {
        // An initializer runs in the order written, so the range is in place before the value is
        // set.
        var slider = new Slider { size = new(230, 26), low = low, high = high, Value = now, fills = true };
        // Joined only after the value was set, so building the page doesn't count as a move and
        // writes nothing back.
        slider.Changed.Add(moved);
        return Beside(70, 12, Sticker(icon, colour),
            Column(2, Text(Say(id, english), 24, room: 27), new SceneObject(id, slider, new CellphoneColorSchemeApplyer(selected))));
    }
}
