namespace LastOrders;

/// <summary>
/// What has to wait until the player is ready for it: he stands somewhere, with no board before him and no question on his phone.
/// It outlives a change of place. One for the whole program.
/// </summary>
public sealed class AppReady : Component
{
    private static List<(Action Callback, string Tag)> waiting = [];

    static AppReady() => World.Renews(typeof(AppReady));

    public static bool IsReady => !GameGlobeData.isLoading && GameGlobeData.inputEnable && !PSVR_ConnectionErrorMessage.IsShown
        && GameManager.instance.OrNull() is
        {
            GameState: not (GameState.Loading or GameState.GameEnd),
            playerBip: { isFallDown: false, bodyIsShow: true } player
        }
        && ScoreManager.instance.OrNull() is not { scoreMenuShown: true }
        && !(player.isPhoneVisible && player.phoneMenu.OrNull() is { currentMenu: PhoneMenuType.Alert or PhoneMenuType.Typing });

    /// <param name="tag">What it is about: it takes the place of an older one about the same.</param>
    public static void RequestReadyCallback(Action callback, string tag)
    {
        waiting.RemoveAll(older => older.Tag == tag);
        waiting.Add((callback, tag));
    }

    public static void cleanCallBack() => waiting.Clear();

    /// <summary>One at a time: it may open the phone, and then the next one waits.</summary>
    protected override void OnFrame()
    {
        if (waiting.Count == 0 || !IsReady) return;
        var (callback, tag) = waiting[0];
        waiting.RemoveAt(0);
        try { callback(); }
        catch (Exception broken) { Log.Error("Game", $"'{tag}' had waited for the player, and failed: {broken}"); }
    }
}
