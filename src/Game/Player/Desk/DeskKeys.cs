using System.Text.RegularExpressions;

namespace LastOrders;

/// <summary>What can be done at a desk.</summary>
public enum DeskAction
{
    Forward, Back, Left, Right, LeftFist, RightFist, LeftGrab, RightGrab, Guard, Duck, Consume, Trigger, Menu,
    Strike, Steady, FreeHand, Mute, Spectator,
    Gesture,
}

/// <summary>
/// Which keys do what. The player may change them in a plain file: one action a line, then the keys that do it,
/// <c>Guard = Space, PadSouth</c>.
/// </summary>
public sealed partial class DeskKeys
{
    private readonly Dictionary<DeskAction, Key[]> keys = new()
    {
        [DeskAction.Forward] = [Key.W, Key.Up],
        [DeskAction.Back] = [Key.S, Key.Down],
        [DeskAction.Left] = [Key.A, Key.Left],
        [DeskAction.Right] = [Key.D, Key.Right],
        [DeskAction.LeftFist] = [Key.MouseLeft, Key.PadLeftTrigger],
        [DeskAction.RightFist] = [Key.MouseRight, Key.PadRightTrigger],
        [DeskAction.LeftGrab] = [Key.Q, Key.PadLeftShoulder],
        [DeskAction.RightGrab] = [Key.E, Key.PadRightShoulder],
        [DeskAction.Guard] = [Key.Space, Key.PadSouth],
        [DeskAction.Duck] = [Key.LeftControl, Key.PadEast],
        [DeskAction.Consume] = [Key.C, Key.PadWest],
        [DeskAction.Trigger] = [Key.Enter, Key.PadNorth],
        [DeskAction.Menu] = [Key.Tab, Key.PadStart],
        [DeskAction.Strike] = [Key.F, Key.PadDown],
        [DeskAction.Steady] = [Key.LeftShift, Key.PadLeftStick],
        [DeskAction.FreeHand] = [Key.R, Key.PadRightStick],
        [DeskAction.Mute] = [Key.V, Key.PadUp],
        [DeskAction.Spectator] = [Key.L, Key.PadRight],
        [DeskAction.Gesture] = [Key.T, Key.PadLeft],
    };

    /// <summary>Radians for a pixel, as the settings offer them.</summary>
    public const float Slowest = 0.0006f, Fastest = 0.006f;

    /// <summary>Radians in a second.</summary>
    public const float SlowestStick = 1, FastestStick = 8;

    /// <summary>Where changes are written.</summary>
    private string? ownFile;

    /// <summary>Of the view: radians for a pixel of the mouse, and for a second of the fully pressed stick.</summary>
    public float MouseSpeed { get; private set; } = 0.0022f;

    public float StickSpeed { get; private set; } = 3.2f;

    public IReadOnlyList<Key> this[DeskAction action] => keys[action];

    public void SetMouseSpeed(float speed)
    {
        MouseSpeed = MathF.Round(speed, 5);
        Write();
    }

    public void SetStickSpeed(float speed)
    {
        StickSpeed = MathF.Round(speed, 2);
        Write();
    }

    /// <summary>The key does this and nothing else. What did it before keeps its other keys, or takes the one that has become free.</summary>
    public void Change(DeskAction action, Key key)
    {
        var freed = keys[action][0];
        foreach (var other in keys.Keys.Where(other => other != action && keys[other].Contains(key)).ToArray())
            keys[other] = keys[other] is [_] ? [freed] : [.. keys[other].Where(known => known != key)];
        keys[action] = [key, .. keys[action].Where(known => known != key && IsPad(known) != IsPad(key))];
        Write();
    }

    private static bool IsPad(Key key) => key.ToString().StartsWith("Pad", StringComparison.Ordinal);

    public bool IsHeld(DeskAction action) => keys[action].Any(Input.IsHeld);
    public bool WentDown(DeskAction action) => keys[action].Any(Input.WentDown);

    /// <summary>Reads the player's file; where there is none yet, writes one for him to change.</summary>
    public static DeskKeys Load(string? file)
    {
        var own = new DeskKeys { ownFile = file };
        if (file is null) return own;
        try
        {
            if (new FileInfo(file) is { Exists: true } known)
            {
                if (known.Length > LargestFile) throw new IOException("it is far too long");
                own.Read(File.ReadAllLines(file), file);
            }
            else own.Write();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warn("Keys", $"{file} can't be used, so the keys are as always: {error.Message}");
        }
        return own;
    }

    private void Write()
    {
        if (ownFile is null) return;
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(ownFile)!);
            File.WriteAllText(ownFile + ".new", ToString());
            File.Move(ownFile + ".new", ownFile, overwrite: true); // whole or not at all
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warn("Keys", $"{ownFile} can't be written, so the keys are forgotten at the end: {error.Message}");
        }
    }

    private const int LargestFile = 64 << 10;   // bytes
    private const int Complaints = 3, Excerpt = 60;

    internal void Read(IReadOnlyList<string> lines, string file)
    {
        int strange = 0;
        for (int i = 0; i < lines.Count; i++)
        {
            string line = lines[i].Split('#')[0].Trim();
            if (line == "") continue;
            string[] halves = line.Split('=', 2, StringSplitOptions.TrimEntries);
            if (halves.Length < 2 || !Take(halves[0], halves[1])) Complain(i, line);
        }
        if (strange > Complaints) Log.Warn("Keys", $"{file}: {strange - Complaints} more lines mean nothing.");

        void Complain(int at, string line)
        {
            if (++strange > Complaints) return;
            string shown = string.Concat(line.Take(Excerpt).Select(static c => char.IsControl(c) ? '?' : c));
            Log.Warn("Keys", $"{file}:{at + 1}: '{shown}' means nothing here; left as it was.");
        }
    }

    private bool Take(string name, string value)
    {
        if (name is nameof(MouseSpeed) or nameof(StickSpeed))
        {
            if (!float.TryParse(value, System.Globalization.CultureInfo.InvariantCulture, out float speed) || speed is not (> 0 and < 100)) return false;
            if (name == nameof(MouseSpeed)) MouseSpeed = speed;
            else StickSpeed = speed;
            return true;
        }
        if (!Enum.TryParse(name, ignoreCase: true, out DeskAction action) || !Enum.IsDefined(action)) return false;
        List<Key> wanted = [];
        foreach (string word in value.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            if (!Enum.TryParse(word, ignoreCase: true, out Key key) || !Enum.IsDefined(key)) return false;
            wanted.Add(key);
        }
        if (wanted.Count == 0) return false; // "None" is a key, too
        keys[action] = [.. wanted];
        return true;
    }

    public override string ToString() => FormattableString.Invariant($"""
        # Last Orders: what the keys do. One action a line, with all keys that do it.
        # Keys: A-Z, Digit0-9, Space, Enter, Tab, LeftShift, LeftControl, LeftAlt, Up, Down, Left, Right, F1-F12,
        # MouseLeft, MouseRight, MouseMiddle, MouseBack, MouseForward, PadSouth, PadEast, PadWest, PadNorth, PadStart, PadSelect,
        # PadLeftShoulder, PadRightShoulder, PadLeftTrigger, PadRightTrigger, PadLeftStick, PadRightStick, PadUp, PadDown, PadLeft, PadRight
        # Delete this file to get the first keys back.

        {string.Join('\n', keys.Select(k => $"{k.Key} = {string.Join(", ", k.Value)}"))}

        MouseSpeed = {MouseSpeed}
        StickSpeed = {StickSpeed}

        """);

    /// <summary>A line for each thing that one has to know on the first evening; the phone's list has them all.</summary>
    public string HowToPlay() => YOX_LanguageSystem.Format("ID_MENU_CONTROLS",
        "{0}: walk<br>{1}, {2}: fists<br>{3}, {4}: take<br>Hold, let go: throw<br>{5}: guard",
        NameOfWalking, Name(DeskAction.LeftFist), Name(DeskAction.RightFist), Name(DeskAction.LeftGrab), Name(DeskAction.RightGrab), Name(DeskAction.Guard));

    /// <summary>A text that names actions, such as {Guard}, gets their keys instead; {Walk} stands for all four directions.</summary>
    public static string WithKeys(string text) => text.Contains('{') && CameraRigs.instance.OrNull()?.Get<DesktopDevice>()?.Keys is { } keys
        ? ActionInBraces().Replace(text, found => found.Groups[1].Value == "Walk" ? keys.NameOfWalking
            : Enum.TryParse(found.Groups[1].Value, out DeskAction action) ? keys.Name(action) : found.Value)
        : text;

    private const string Stick = "LS"; // one walks with it

    /// <summary>The keys for all four directions.</summary>
    internal string NameOfWalking =>
        Input.IsPadInUse ? Stick : string.Join(' ', Name(DeskAction.Forward), Name(DeskAction.Left), Name(DeskAction.Back), Name(DeskAction.Right));

    /// <summary>The key or the gamepad's button that does it, by what the player has in his hands.</summary>
    internal string Name(DeskAction action) =>
        Array.Find(keys[action], static key => IsPad(key) == Input.IsPadInUse) is var known and not Key.None ? NameOf(known)
        : Input.IsPadInUse && action <= DeskAction.Right ? Stick : NameOf(keys[action][0]);

    /// <summary>"Left Control", as one would say it; a gamepad's buttons as they are marked.</summary>
    public static string NameOf(Key key) => key switch
    {
        Key.PadSouth => "A",
        Key.PadEast => "B",
        Key.PadWest => "X",
        Key.PadNorth => "Y",
        Key.PadLeftShoulder => "LB",
        Key.PadRightShoulder => "RB",
        Key.PadLeftTrigger => "LT",
        Key.PadRightTrigger => "RT",
        Key.PadLeftStick => "L3",
        Key.PadRightStick => "R3",
        Key.PadSelect => "Back",
        Key.PadStart => "Start",
        >= Key.Digit0 and <= Key.Digit9 => $"{key - Key.Digit0}",
        _ => YOX_LanguageSystem.GetText($"ID_KEYNAME_{key.ToString().ToUpperInvariant()}", WordBegins().Replace(key.ToString(), " ")),
    };

    public static string NameOf(DeskAction action) =>
        YOX_LanguageSystem.GetText($"ID_KEY_{action.ToString().ToUpperInvariant()}", WordBegins().Replace(action.ToString(), " "));

    [GeneratedRegex(@"\{([A-Z]\w+)\}")]
    private static partial Regex ActionInBraces();

    [GeneratedRegex("(?<=[a-z])(?=[A-Z])")]
    private static partial Regex WordBegins();
}
