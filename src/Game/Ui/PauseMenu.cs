namespace LastOrders;

/// <summary>
/// Esc stops the brawl: the phone comes out, which is the game's menu. Whoever has no hand for it, because he lies on the floor or the night
/// is over, gets a board with the ways out.
/// </summary>
public sealed class PauseMenu : Component
{
    private const float Distance = 3, Row = 0.42f;
    private const string SwayKey = "ZUP_Camera_Sway";

    private static readonly Vector4 Quiet = new(0.28f, 0.16f, 0.07f, 1), Lit = new(0.62f, 0.33f, 0.06f, 1);

    private static PauseMenu? known;
    private static bool isAnswered; // by Enter, which is still down

    private readonly Pointer pointer = new();
    private readonly List<(Button Key, Action Pressed)> answers = [];
    private int chosen;
    private SceneObject? panel;
    private bool wasLocked;

    /// <summary>Blows kick the view and drink lets it sway. Some people get sick from it.</summary>
    public static bool CameraSways
    {
        get => Preferences.GetInt(SwayKey, 1) == 1;
        set => Preferences.Set(SwayKey, value ? 1 : 0);
    }

    static PauseMenu() => World.Renews(typeof(PauseMenu));

    /// <summary>Enter answers the board: it does nothing else meanwhile.</summary>
    public static bool TakesEnter => known.OrNull() is { } menu && menu.panel.Exists() || isAnswered && Input.IsHeld(Key.Enter);

    public bool IsOpen => panel.Exists() || PlayerBip.Local is { isPhoneVisible: true };

    protected override void OnFrame()
    {
        isAnswered &= Input.IsHeld(Key.Enter);
        bool isAsked = Input.WentDown(Key.Escape) || Input.WentDown(Key.PadSelect);
        if (isAsked && !GameGlobeData.isLoading) Toggle();
        if (!panel.Exists() || !Camera.Main.Exists()) return;
        if (panel.Parent != Camera.Main.Object) Hang(panel);
        Place(panel, Camera.Main);
        pointer.FollowMouse(Camera.Main);
        Choose();
    }

    /// <summary>What is lit is what Enter takes, and a click: the mouse lights up what it comes to, and arrows go on from there.</summary>
    private void Choose()
    {
        int pointed = answers.FindIndex(static answer => answer.Key.IsPointedAt);
        if (pointed >= 0 && Input.MouseMove != default) chosen = pointed;
        if (Input.WentDown(Key.Down) || Input.WentDown(Key.PadDown)) chosen = (chosen + 1) % answers.Count;
        if (Input.WentDown(Key.Up) || Input.WentDown(Key.PadUp)) chosen = Helpers.mod(chosen - 1, answers.Count);
        for (int i = 0; i < answers.Count; i++) answers[i].Key.colour = i == chosen ? Lit : Quiet;
        isAnswered |= Input.WentDown(Key.Enter);
        if (Input.WentDown(Key.Enter) || Input.WentDown(Key.PadSouth)) answers[chosen].Pressed();
    }

    private void Toggle()
    {
        if (panel.Exists())
        {
            Close();
            return;
        }
        if (PlayerBip.Local is { isPhoneVisible: true, phoneMenu: { } phone })
        {
            if (phone.awaitedKey is null) phone.Back(); // else Esc answers that
            return;
        }
        PlayerBip.Local?.OpenCellphone(true, true);
        if (PlayerBip.Local is not { isPhoneVisible: true }) Open();
    }

    protected override void OnDestroyed() => panel.OrNull()?.Destroy();

    /// <summary>The board, for whoever can't have his phone out.</summary>
    public void Open()
    {
        if (panel.Exists() || !Camera.Main.Exists()) return;
        wasLocked = Input.CursorLocked;
        Hang(Build());
        GameManager.instance.OrNull()?.Pause.SetGamePause(Object, true);
    }

    private void Close()
    {
        panel.OrNull()?.Destroy();
        panel = null;
        Input.CursorLocked = wasLocked;
        Preferences.Save();
        GameManager.instance.OrNull()?.Pause.SetGamePause(Object, false);
    }

    /// <summary>Before the player's eyes, and it stays there: in company nothing waits, and when he is out cold he is shown himself from elsewhere.</summary>
    private void Hang(SceneObject board)
    {
        if (board != panel) panel.OrNull()?.Destroy();
        (panel, known) = (board, this);
        Camera.Main!.Object.Add(panel);
        Place(panel, Camera.Main);
    }

    /// <summary>In the middle, or smaller and at the edge while the night's figures hang there: the player still wants to read them.</summary>
    private static void Place(SceneObject board, Camera eye)
    {
        const float Smaller = 0.8f, Border = 0.1f;
        bool isTaken = ScoreManager.instance.OrNull() is { scoreMenuShown: true };
        float edge = Distance * MathF.Tan(eye.fieldOfView * MathF.PI / 360) * eye.Aspect, half = board.Get<PictureView>()!.size.X / 2 * Smaller;
        board.LocalScale = new(isTaken ? Smaller : 1);
        board.LocalPosition = new(isTaken ? edge - half - Border : 0, 0, Distance);
    }

    private void AskWhetherToQuit() => Hang(BuildQuestion());

    /// <summary>The host takes everybody along; a guest leaves the others.</summary>
    private void BackToTheStreet()
    {
        Close();
        if (Conduit.IsGuest) SceneLoader.Instance.DisconnectAndReturnToMenu();
        else GameManager.instance.OrNull()?.ReturnToMainMenu();
    }

    private SceneObject Build()
    {
        bool isInTheStreet = GameGlobeData.currentScene == GameScene.MainMenu;
        float height = isInTheStreet ? 1.5f : 1.5f + Row, at = height / 2 - 0.23f;
        var board = Board(2.2f, height);
        Write(board, GameGlobeData.isNetwork ? PhoneParts.Say("ID_PHONE_NOWAIT", "The game goes on!") : PhoneParts.Say("ID_PAUSE_TITLE", "Paused"), at, 0.22f);
        AddButton(board, YOX_LanguageSystem.GetText("ID_PAUSE_GOON", "Go on"), at -= Row, Close);
        if (!isInTheStreet) AddButton(board, YOX_LanguageSystem.GetText("ID_PAUSE_STREET", "Back to the street"), at -= Row, BackToTheStreet);
        AddButton(board, YOX_LanguageSystem.GetText("ID_PAUSE_QUIT", "Quit"), at - Row, AskWhetherToQuit);
        return board;
    }

    private SceneObject BuildQuestion()
    {
        var board = Board(3, 1.9f);
        Write(board, CellphoneController.QuitQuestion, 0.45f, 0.17f, lines: 3);
        AddButton(board, PhoneParts.Say("ID_PHONE_NO", "No"), -0.2f, Close);
        AddButton(board, PhoneParts.Say("ID_PHONE_YES", "Yes"), -0.2f - Row, static () => World.Current.LeavingAsked = true);
        return board;
    }

    private SceneObject Board(float width, float height)
    {
        answers.Clear();
        chosen = 0;
        return new("Pause", new PictureView { size = new(width, height), colour = new(0.02f, 0.018f, 0.015f, 0.92f), onTop = true });
    }

    private void AddButton(SceneObject board, string text, float height, Action clicked)
    {
        var button = new Button { size = new(1.7f, 0.32f), colour = Quiet, onTop = true };
        button.Clicked.Add(clicked);
        answers.Add((button, clicked));
        Put(board, height, button);
        Write(board, text, height, 0.16f);
    }

    private static void Write(SceneObject board, string text, float height, float letters, int lines = 1)
    {
        var view = new TextView { Text = text, size = new(lines == 1 ? 1.8f : 2.7f, letters * 1.3f * lines), height = letters, onTop = true };
        Put(board, height, view).LocalPosition += new Vector3(0, 0, -0.02f);
    }

    private static SceneObject Put(SceneObject board, float height, params ReadOnlySpan<Component> parts) =>
        board.Add(new SceneObject("part", parts) { LocalPosition = new(0, height, -0.02f) });
}
