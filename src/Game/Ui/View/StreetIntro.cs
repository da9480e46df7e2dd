namespace LastOrders;

/// <summary>What there is to do, across the picture, whenever the street opens.</summary>
public sealed class StreetIntro : Component
{
    private const float Letters = 0.17f, Widest = 3, Height = 0.54f; // between the lessons and the pink sign of which they speak
    private const float Seconds = 3, Fade = 0.4f;
    private static readonly Vector4 Neon = new(1, 0.42f, 0.62f, 1);

    private GlassNote? note;
    private float since;
    private bool isOver;

    protected override void OnLateFrame()
    {
        if (isOver || GameGlobeData.isLoading || GameGlobeData.disconnectionType == GameGlobeData.DisconnectionState.error
            || Get<Glass>() is not { } glass) return;
        if (GameGlobeData.getAllBarsFinished()) return; // no door is open
        if (note is null)
        {
            note = new GlassNote(glass, Letters, Widest, Neon, 0.35f, "intro")
            {
                Text = YOX_LanguageSystem.GetText("MainMenuIntro", "Pick a door. Start a fight."),
            };
            since = Time.RealNow;
        }
        note.HangAt(new Vector2(0, Height));
        bool isReading = PlayerBip.Local is { isPhoneVisible: true };
        if (isReading) since = Math.Min(since, Time.RealNow - (Seconds - Fade)); // what the phone says comes first
        float age = Time.RealNow - since;
        note.Ink = Neon with { W = Math.Clamp(Math.Min(age, Seconds - age) / Fade, 0, 1) };
        if (age < Seconds) return;
        note.Panel.Destroy();
        isOver = true;
    }

    protected override void OnDestroyed() => note?.Panel.OrNull()?.Destroy();
}
