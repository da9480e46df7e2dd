namespace LastOrders;

/// <summary>
/// Says above a friend's head who he is, with a small microphone while he speaks. Whoever speaks, or lies there and waits for help, and isn't in
/// the picture has his name at its edge, on his side.
/// </summary>
[Order(5)] // what else the player reads hangs by then
public sealed class NameCard : Component
{
    private const float AboveEyes = 1.35f, Farthest = 30, Nearest = 2.5f; // units
    private const float Beside = 7; // units: from here one sees who lies there
    private const float LetterHeight = 0.26f, SmallLetters = 0.055f, Border = 0.08f;
    private static readonly Vector4 Speaks = new(1, 0.5f, 0.08f, 1), Ink = new(0.7f, 0.9f, 1, 0.9f);

    private readonly PlayerBip friend;
    private readonly TextView text;
    private readonly PictureView strip = new() { colour = new(0.02f, 0.015f, 0.01f, 0.55f), rounding = LetterHeight * 0.4f }; // before a neon sign
    private readonly TextView talkingIndicator = new()
    {
        Text = PhoneParts.Letter(Icon.Mic), lettering = Lettering.Phone, height = LetterHeight * 1.3f, size = new(LetterHeight * 2), colour = Speaks,
    };

    private GlassNote? aside;
    private TextView? asideSign;

    public NameCard(PlayerBip friend, string name)
    {
        this.friend = friend;
        text = new TextView { Text = name, size = new(5, LetterHeight * 1.4f), height = LetterHeight, colour = Ink };
        strip.size = text.Measure(text.size.X) + new Vector2(1, 0.4f) * LetterHeight;
    }

    /// <summary>One sees that the friend speaks: at his head, or at the picture's edge.</summary>
    public bool ShowsVoice => talkingIndicator.Enabled || friend.isTalking && aside?.Panel is { IsActive: true };

    public bool IsShown => text.Enabled;

    /// <summary>Friends have to find whoever lies there, through people and walls.</summary>
    private bool WaitsForHelp => friend.isFallDown && GameManager.instance.OrNull() is { GameState: not GameState.GameEnd, playerBip.isFallDown: false };

    protected override void OnCreated()
    {
        Object.Add(strip);
        Object.Add(new SceneObject("letters", text) { LocalPosition = new(0, 0, -0.01f) });
        Object.Add(new SceneObject("talkingIndicator", talkingIndicator) { LocalPosition = new(0, LetterHeight * 1.5f, 0) });
    }

    protected override void OnDestroyed() => aside?.Panel.OrNull()?.Destroy();

    protected override void OnLateFrame()
    {
        if (Camera.Main.OrNull()?.Object is not { } eye || !friend.Exists()) return;
        var place = friend.getPlayerHeadPosition() + Vector3.UnitY * AboveEyes;
        float far = Vector3.Distance(place, eye.Position);
        bool waits = WaitsForHelp;
        var glass = Scenes.Find<Glass>();
        Object.LocalScale = new(waits ? Math.Max(1, SmallLetters / (LetterHeight * Glass.SizeAt(far))) : 1); // can be read from anywhere
        text.Enabled = waits && far > Beside || far is > Nearest and < Farthest && (!friend.isFallDown || friend.isTalking);
        if (text.Enabled && glass?.Find(place) is { } at)
        {
            var half = strip.size / 2 * (Object.LocalScale.X * Glass.SizeAt(far));
            text.Enabled = waits || glass.Covered(at, half) == 0; // nobody can read two words in one place
            if (text.Enabled) glass.Take(at, half);
        }
        strip.Enabled = text.Enabled && text.Text != "";
        strip.onTop = text.onTop = waits;
        Object.SetPose(place, eye.Rotation);
        bool isSeen = IsInPicture(glass, place) || waits && far < Beside // or lies at one's feet, or hangs in one's hand
            && (IsInPicture(glass, friend.GetRootPosition()) || IsInPicture(glass, friend.getPlayerHeadPosition()));
        talkingIndicator.Enabled = friend.isTalking && isSeen;
        ShowAside((friend.isTalking || waits) && !isSeen && !GameGlobeData.isLoading ? glass : null, eye, place);
    }

    private static bool IsInPicture(Glass? glass, Vector3 place) =>
        glass?.Find(place) is { } at && MathF.Abs(at.X) < glass.Edge && MathF.Abs(at.Y) < 1;

    private void ShowAside(Glass? glass, SceneObject eye, Vector3 place)
    {
        if (glass is null)
        {
            aside?.Panel.OrNull()?.SetActive(false);
            return;
        }
        if (aside?.Panel.Exists() != true)
        {
            aside = new GlassNote(glass, SmallLetters, 0.8f, Ink, name: "speaks") { Text = text.Text };
            asideSign = new TextView
            {
                Text = talkingIndicator.Text, lettering = Lettering.Phone, height = SmallLetters * 1.3f, size = new(SmallLetters * 2),
                colour = Speaks, onTop = true,
            };
            aside.Panel.Add(new SceneObject("microphone", asideSign));
        }
        float side = Vector3.Dot(place - eye.Position, eye.Right) < 0 ? -1 : 1;
        aside.Panel.SetActive(true);
        asideSign!.Enabled = friend.isTalking;
        aside.HangFrom(new(side * (glass.Edge - Border - aside.Size.X / 2), 0), up: 1);
        asideSign.Object.LocalPosition = new(-side * (aside.Size.X / 2 + SmallLetters), 0, 0);
    }
}
