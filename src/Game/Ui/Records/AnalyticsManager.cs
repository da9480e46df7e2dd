namespace LastOrders;

public enum LevelEventType { StartLevel, WinLevel, LoseLevel, WalkOut, PlayerKO, PlayerRevive, ReadNotification }

public enum SettingEventType
{
    ChangedHeight, ChangedIndestructibleWeapons, ChangedMagicPotions, ChangedGodMode, ChangedEndlessLevel, ChangedSnapTurn, ChangedButtonHold,
    ChangedMultiplayerChat, ChangedDeveloperMode, ChangedSpectatorCamera,
}

public enum ItemEventType { Grab, Drop, Use, Break, HitEnemy }
public enum EnemyEventType { HitEnemy, PunchEnemy, DefeatEnemy }

/// <summary>
/// Says what players do, as a line with colons: <c>SinglePlayer:ModernBar:Phone:Open</c>. Who listens is a setting, and as delivered
/// nobody does: nothing leaves the computer. Developers read the lines in the log.
/// </summary>
public sealed class AnalyticsManager : Component
{
    private const string PhoneEventName = "Phone", LevelEventName = "LevelInteraction", PlayerEventName = "Player", ItemEventName = "Item",
        EnemyEventName = "Enemy", MinigameEventName = "Minigame";

    private static readonly string[] Characters = ["Todd", "Kai", "Paloma", "Tracy"];

    static AnalyticsManager() => World.Renews(typeof(AnalyticsManager));

    public static AnalyticsManager? Instance { get; private set; }

    /// <summary>As <see cref="Listener"/>: a file beside the settings.</summary>
    public const string ToFile = "file";

    private const string ListenerKey = "ZUP_Analytics";
    private const float Pause = 10; // seconds between two letters
    private const int Most = 1000;  // lines in a letter

    private static readonly HttpClient post = new() { Timeout = TimeSpan.FromSeconds(8) };
    private static List<string> waiting = [];
    private float nextAt;

    /// <summary>Whom the player has chosen to hear it: nobody as delivered, the file, or an address.</summary>
    public static string Listener
    {
        get => Preferences.GetString(ListenerKey);
        set => Preferences.Set(ListenerKey, value);
    }

    public static bool IsAddress(string text) => Uri.TryCreate(text, UriKind.Absolute, out var address) && address.Scheme == Uri.UriSchemeHttps;

    /// <summary>Gets every line; nobody, unless somebody is set.</summary>
    public static Action<string>? Client { get; set; }

    public static string GetGameMode() => GameGlobeData.isNetwork ? "MultiPlayer" : "SinglePlayer";
    public static string GetLevelName() => GameGlobeData.currentScene.ToString();

    public void SendLevelProgressionEvent(LevelEventType type) => SendLevelEvent(type.ToString());
    public void SendLevelEvent(string levelEvent) => Send(LevelEventName, GetLevelName(), levelEvent);

    public void SendPhoneEvent(string phoneEvent) => Send(GetLevelName(), PhoneEventName, phoneEvent);
    public void SendPhoneOpenEvent() => SendPhoneEvent("Open");
    public void SendSettingsEvent(SettingEventType type) => SendPhoneEvent(type.ToString());
    public void SendSettingsEvent(SettingEventType type, bool value) => SendPhoneEvent($"{type}:{value}");
    public void SendChangeCharacterEvent(int characterID) => SendPhoneEvent(Characters[characterID]);
    public void SendNotificationEvent(string notificationID) => SendPhoneEvent($"ReadNotification:{notificationID}");

    public void SendCustomizationEvent(int type, int index) =>
        Send(PlayerEventName, "SetCustomizationItem", ((CustomizationItemsType)type).ToString(), $"{index}");
    public void SendItemEvent(ItemEventType type, IItem item) => Send(ItemEventName, GetLevelName(), type.ToString(), item.GetRealName());
    public void SendEnemyEvent(EnemyEventType type, EnemyBip enemy) => Send(EnemyEventName, GetLevelName(), type.ToString(), enemy.GetRealName());

    /// <summary>The player's bar is open to others, or he has come into theirs.</summary>
    public void SendMeetingEvent()
    {
        string who = $"playerName={GameGlobeData.playerType} {GameGlobeData.playerName}";
        if (Conduit.IsGuest) Send("ConnectedServer", who, $"serverName={GameGlobeData.currentConnectHost}");
        else Send("StartServer", who);
    }

    public void SendMinigameEvent(MinigameID minigame, MinigameAction action) => Send(MinigameEventName, minigame.ToString(), action.ToString());

    protected override void OnCreated()
    {
        if (Instance.Exists() && Instance != this)
        {
            Object.Destroy();
            return;
        }
        Instance = this;
        Scenes.KeepAcrossScenes(Object);
    }

    private static void Send(params ReadOnlySpan<string> parts)
    {
        if (Client is null && Listener == "" && !GameGlobeData.debugMode) return;
        string line = $"{GetGameMode()}:{string.Join(':', parts!)}";
        if (GameGlobeData.debugMode) Log.Info("Analytics", $"SendingAnalyticsEvent {line}");
        Client?.Invoke(line);
        if (Listener != "" && waiting.Count < Most) waiting.Add(line);
    }

    protected override void OnFrame()
    {
        if (waiting.Count == 0 || Time.RealNow < nextAt) return;
        nextAt = Time.RealNow + Pause;
        Deliver();
    }

    protected override void OnQuit()
    {
        if (Listener == ToFile) Deliver();
    }

    private static void Deliver()
    {
        string lines = string.Join('\n', waiting) + '\n', to = Listener;
        waiting.Clear();
        if (to == ToFile && Preferences.FileBeside("analytics.txt") is { } file)
        {
            try { File.AppendAllText(file, lines); }
            catch (Exception full) when (full is IOException or UnauthorizedAccessException) { Log.Warn("Analytics", full.Message); }
        }
        else if (IsAddress(to)) _ = Post(to, lines);
    }

    private static async Task Post(string address, string lines)
    {
        try
        {
            using var answer = await post.PostAsync(address, new StringContent(lines));
            if (!answer.IsSuccessStatusCode) Log.Warn("Analytics", $"{new Uri(address).Host} answers {(int)answer.StatusCode}.");
        }
        catch (Exception gone) when (gone is HttpRequestException or OperationCanceledException)
        {
            Log.Warn("Analytics", $"{new Uri(address).Host}: {gone.Message}");
        }
    }
}
