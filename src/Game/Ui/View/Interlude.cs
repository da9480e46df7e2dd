namespace LastOrders;

/// <summary>What is read while the picture is black for a moment. It comes with the darkness, and goes with it.</summary>
public sealed class Interlude : Component
{
    private const float Dark = 0.7f; // before that it would stand across the phone
    private static readonly Vector4 Paper = new(0.95f, 0.92f, 0.84f, 1);

    /// <summary>The fade has just begun.</summary>
    public static void Say(string words)
    {
        Scenes.Find<Interlude>()?.Object.Destroy(); // another fade takes the place of its own
        Scenes.Find<Glass>()?.Hang(new SceneObject("interlude", new Interlude(),
            new TextView { Text = words, height = 0.1f, size = new(2.4f, 0.3f), colour = Paper with { W = 0 }, layer = PanelLayer.OverTints }));
    }

    protected override void OnFrame()
    {
        if (CameraRigs.instance.OrNull() is { IsFading: true, colorOverlay: { } night })
            Get<TextView>()!.colour = Paper with { W = Math.Max(0, (night.Colour.W - Dark) / (1 - Dark)) };
        else Object.Destroy();
    }
}
