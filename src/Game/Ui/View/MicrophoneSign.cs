namespace LastOrders;

/// <summary>Whoever can be heard knows it: a small microphone in the corner, which lights up while he speaks.</summary>
public sealed class MicrophoneSign : Component
{
    private const float Border = 0.09f;
    private static readonly Vector4 Silent = new(1, 1, 1, 0.4f), Heard = new(1, 0.5f, 0.08f, 1);

    private readonly TextView picture = new()
    {
        Text = PhoneParts.Letter(Icon.Mic), lettering = Lettering.Phone, height = 0.09f, size = new(0.12f),
        onTop = true
    };
    private SceneObject? sign;

    protected override void OnLateFrame()
    {
        var voices = VoiceChat.instance.OrNull();
        bool isOpen = voices is { IsOpen: true } || Recorder.IsRecording;
        if (Get<Glass>() is not { } glass || !isOpen)
        {
            sign.OrNull()?.SetActive(false);
            return;
        }
        sign ??= glass.Hang(new SceneObject("microphone", picture));
        if (!sign.Exists()) return;
        sign.SetActive(true);
        var corner = new Vector2(glass.Edge - Border, Border - 1);
        sign.LocalPosition = new(corner, 0);
        glass.Take(corner, picture.size / 2);
        picture.colour = Recorder.IsRecording || voices is { IsSpeaking: true } ? Heard : Silent;
    }
}
