using LastOrders.Online;

namespace LastOrders;

/// <summary>With whom the player plays, and how they found one another.</summary>
public static partial class GameGlobeData
{
    public enum DisconnectionState { none, error, intentional }

    public delegate void OnNetworkChanged(bool isNetwork);

    public static bool isNetwork;
    public static OnNetworkChanged? onNetworkChanged;
    /// <summary>Written when the player sets out for a game, read by <see cref="Conduit.IsGuest"/>.</summary>
    public static MultiPlayerRole multiPlayerRole = MultiPlayerRole.server;
    /// <summary>The player's place among his friends; 0 is the host's.</summary>
    public static int multiplayerID;

    public static void SetIsNetwork(bool status)
    {
        isNetwork = status;
        onNetworkChanged?.Invoke(status);
    }

    // Who the player is
    public static ulong playerID;
    public static string playerName = "Virtual";
    public const string playerType = "PC";

    // Where the player goes
    public const string RoomPrefix = Room.Open, RoomInvitePrefix = Room.ForFriends;
    /// <summary>The room where the player is or wants to be; empty while he plays alone.</summary>
    public static string currentConnectHost = "";
    public static string hostPlayerID = "";
    public static ulong currRoomID;
    public static bool connectingToHost;
    /// <summary>The player's room is for friends, not for strangers.</summary>
    public static bool invitingFriend;
    /// <summary>The player calls a friend over as soon as his room is open.</summary>
    public static bool WaitingToInviteFriend;
    public static bool isLeavingMultiplayer;

    // The networking layer has been started once, and what it needs has been read.
    public const bool loadConduitOnStartup = true;
    public static bool doneInitialConduitSetup, preloadDone;

    /// <summary>Why the last game together ended.</summary>
    public static DisconnectionState disconnectionType { get; private set; }

    /// <summary>An intended shutdown never hides an error.</summary>
    public static void SetDisconnectionState(DisconnectionState newState)
    {
        if (newState == DisconnectionState.intentional && disconnectionType == DisconnectionState.error) return;
        OnScreenLog.Add($"[ConnectionError]Trying to set error as {newState} current is {disconnectionType}");
        disconnectionType = newState;
        OnScreenLog.Add($"[ConnectionError]Set error as {disconnectionType}");
    }

    public static bool HadConnectionError()
    {
        OnScreenLog.Add($"[ConnectionError]Checking connectionError. CurrentType is {disconnectionType} isNetwork is {isNetwork}");
        return disconnectionType == DisconnectionState.error;
    }
}
