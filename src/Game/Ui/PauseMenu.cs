namespace LastOrders;

/// <summary>Esc stops the brawl, frees the cursor and offers to go on, to change the volume or to leave.</summary>
public sealed class PauseMenu : Component
{
    private const float Distance = 3;
    private const string SwayKey = "ZUP_Camera_Sway";

    private readonly Pointer pointer = new();
    private SceneObject? panel;
    private bool wasLocked;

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
    }

    private SceneObject Build()
    {
        var board = new SceneObject("Pause", new PictureView { size = new(2.2f, 2.3f), colour = new(0.02f, 0.018f, 0.015f, 0.92f), onTop = true });
        Write(board, YOX_LanguageSystem.GetText("ID_PAUSE_TITLE", "Paused"), 0.92f, 0.22f);
        AddButton(board, YOX_LanguageSystem.GetText("ID_PAUSE_GOON", "Go on"), 0.5f, Close);

        Write(board, YOX_LanguageSystem.GetText("ID_PAUSE_VOLUME", "Volume"), 0.17f, 0.15f);
        Put(board, -0.03f, new Slider { size = new(1.7f, 0.14f), colour = new(0.9f, 0.55f, 0.2f, 1), onTop = true }, new MenuVolumeControlLogic());

        Write(board, YOX_LanguageSystem.GetText("ID_PAUSE_SWAY", "Camera sway"), -0.32f, 0.15f, -0.15f);
        var sway = new Toggle { size = new(0.16f, 0.16f), IsOn = CameraSways, onTop = true };
        sway.Changed.Add(static on => CameraSways = on);
        Put(board, -0.32f, sway).LocalPosition += new Vector3(0.75f, 0, 0);

        AddButton(board, YOX_LanguageSystem.GetText("ID_PAUSE_QUIT", "Quit"), -0.8f, static () => World.Current.LeavingAsked = true);
        return board;
    }

    private static void AddButton(SceneObject board, string text, float height, Action clicked)
    {
        var button = new Button { size = new(1.7f, 0.32f), colour = new(0.28f, 0.16f, 0.07f, 1), onTop = true };
        button.Clicked.Add(clicked);
        Put(board, height, button);
        Write(board, text, height, 0.16f);
    }

    private static void Write(SceneObject board, string text, float height, float letters, float aside = 0) =>
        Put(board, height, new TextView { Text = text, size = new(1.8f, letters * 1.3f), height = letters, onTop = true })
            .LocalPosition += new Vector3(aside, 0, -0.02f);

    private static SceneObject Put(SceneObject board, float height, params ReadOnlySpan<Component> parts) =>
        board.Add(new SceneObject("part", parts) { LocalPosition = new(0, height, -0.02f) });
}
