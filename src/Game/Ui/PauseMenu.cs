namespace LastOrders;

/// <summary>Esc stops the brawl, frees the cursor and offers to go on, to change what is heard and read, or to leave.</summary>
public sealed class PauseMenu : Component
{
    private const float Distance = 3, Row = 0.42f;
    private const string SwayKey = "ZUP_Camera_Sway";

    private readonly Pointer pointer = new();
    private SceneObject? panel;
    private bool wasLocked;
    private LanguageSetting language;

    /// <summary>Blows kick the view and drink lets it sway. Some people get sick from it.</summary>
    public static bool CameraSways
    {
        get => Preferences.GetInt(SwayKey, 1) == 1;
        private set => Preferences.Set(SwayKey, value ? 1 : 0);
    }

    public bool IsOpen => panel.Exists();

    protected override void OnFrame()
    {
        if ((Input.WentDown(Key.Escape) || Input.WentDown(Key.PadSelect)) && !GameGlobeData.isLoading)
        {
            if (IsOpen) Close();
            else Open();
        }
        if (!IsOpen || !Camera.Main.Exists()) return;
        Input.CursorLocked = false;
        var (from, direction) = Camera.Main.RayThrough(Input.Pointer);
        pointer.Aim(from, direction, Input.IsHeld(Key.MouseLeft));
    }

    protected override void OnDestroyed() => panel.OrNull()?.Destroy();

    private void Open()
    {
        if (Camera.Main.OrNull()?.Object is not { } eye) return;
        wasLocked = Input.CursorLocked;
        language = YOX_LanguageSystem.languageSetting;
        panel = Build();
        panel.SetPose(eye.Position + eye.Forward * Distance, eye.Rotation);
        Scenes.Add(panel);
        GameManager.instance.OrNull()?.SetGamePause(Object, true);
    }

    private void Close()
    {
        panel.OrNull()?.Destroy();
        panel = null;
        Input.CursorLocked = wasLocked;
        Preferences.Save();
        GameManager.instance.OrNull()?.SetGamePause(Object, false);
        if (language != YOX_LanguageSystem.languageSetting) LocalizationManager.instance.OrNull()?.ChangeLanguage(language);
    }

    /// <summary>The host takes everybody along; a guest leaves the others.</summary>
    private void BackToTheStreet()
    {
        Close();
        if (Conduit.IsGuest) SceneLoader.Instance.DisconnectAndReturnToMenu();
        else GameManager.instance.OrNull()?.ReturnToMainMenu();
    }

    private SceneObject Build()
    {
        bool isInTheStreet = GameGlobeData.currentScene == GameScene.MainMenu, mayChoose = !GameGlobeData.isNetwork;
        float height = 2.3f + Row + (isInTheStreet ? 0 : Row) + (mayChoose ? Row : 0), at = height / 2 - 0.23f;
        var board = new SceneObject("Pause", new PictureView { size = new(2.2f, height), colour = new(0.02f, 0.018f, 0.015f, 0.92f), onTop = true });
        Write(board, YOX_LanguageSystem.GetText("ID_PAUSE_TITLE", "Paused"), at, 0.22f);
        AddButton(board, YOX_LanguageSystem.GetText("ID_PAUSE_GOON", "Go on"), at -= Row, Close);
        if (!isInTheStreet) AddButton(board, YOX_LanguageSystem.GetText("ID_PAUSE_STREET", "Back to the street"), at -= Row, BackToTheStreet);

        Write(board, YOX_LanguageSystem.GetText("ID_PAUSE_VOLUME", "Volume"), at -= 0.33f, 0.15f);
        Put(board, at -= 0.2f, new Slider { size = new(1.7f, 0.14f), colour = new(0.9f, 0.55f, 0.2f, 1), onTop = true }, new MenuVolumeControlLogic());

        Write(board, YOX_LanguageSystem.GetText("ID_PAUSE_SWAY", "Camera sway"), at -= 0.29f, 0.15f, -0.15f);
        var sway = new Toggle { size = new(0.16f, 0.16f), IsOn = CameraSways, onTop = true };
        sway.Changed.Add(static on => CameraSways = on);
        Put(board, at, sway).LocalPosition += new Vector3(0.75f, 0, 0);

        TextView? picture = null;
        picture = AddButton(board, NameOf(ScreenSettings.Quality), at -= Row, () =>
        {
            ScreenSettings.Quality = ScreenSettings.Quality switch { null => Quality.High, Quality.High => Quality.Low, _ => null };
            picture!.Text = NameOf(ScreenSettings.Quality);
        });

        if (mayChoose)
        {
            TextView? name = null;
            name = AddButton(board, LocalizationManager.NameOf(language), at -= Row, () =>
            {
                language = LocalizationManager.After(language); // taken over when the menu closes: every sign is written anew then
                name!.Text = LocalizationManager.NameOf(language);
            });
        }
        AddButton(board, YOX_LanguageSystem.GetText("ID_PAUSE_QUIT", "Quit"), at - Row, static () => World.Current.LeavingAsked = true);
        return board;
    }

    private static string NameOf(Quality? quality) => quality switch
    {
        Quality.High => YOX_LanguageSystem.GetText("ID_PAUSE_PICTURE_HIGH", "Picture: fine"),
        Quality.Low => YOX_LanguageSystem.GetText("ID_PAUSE_PICTURE_LOW", "Picture: fast"),
        _ => YOX_LanguageSystem.GetText("ID_PAUSE_PICTURE_AUTO", "Picture: automatic"),
    };

    private static TextView AddButton(SceneObject board, string text, float height, Action clicked)
    {
        var button = new Button { size = new(1.7f, 0.32f), colour = new(0.28f, 0.16f, 0.07f, 1), onTop = true };
        button.Clicked.Add(clicked);
        Put(board, height, button);
        return Write(board, text, height, 0.16f);
    }

    private static TextView Write(SceneObject board, string text, float height, float letters, float aside = 0)
    {
        var view = new TextView { Text = text, size = new(1.8f, letters * 1.3f), height = letters, onTop = true };
        Put(board, height, view).LocalPosition += new Vector3(aside, 0, -0.02f);
        return view;
    }

    private static SceneObject Put(SceneObject board, float height, params ReadOnlySpan<Component> parts) =>
        board.Add(new SceneObject("part", parts) { LocalPosition = new(0, height, -0.02f) });
}
