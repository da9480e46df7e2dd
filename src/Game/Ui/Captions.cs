namespace LastOrders;

/// <summary>Writes above people's heads what they say: in a brawl nobody speaks clearly.</summary>
public sealed class Captions : Component
{
    private const float AboveHead = 1.15f, Farthest = 22;
    private const float LetterHeight = 0.26f, LetterWidth = 0.125f;

    private readonly Dictionary<LipSync, (SceneObject Panel, TextView Text)> shown = [];

    protected override void OnLateFrame()
    {
        if (Camera.Main.OrNull()?.Object is not { } eye || GameManager.instance.OrNull() is not { } night) return;
        foreach (var patron in night.currentAliveEnemies)
            if (patron.OrNull()?.emotionSystem?.expression?.lip is { } lip) Show(lip, eye);
        foreach (var (lip, caption) in shown)
        {
            if (lip.Exists()) continue;
            caption.Panel.Destroy();
            shown.Remove(lip); // while walking through them, a dictionary allows this alone
        }
    }

    private void Show(LipSync lip, SceneObject eye)
    {
        bool isHeard = lip is { IsSpeaking: true, Line: not null } && Vector3.Distance(lip.Object.Position, eye.Position) < Farthest;
        if (!shown.TryGetValue(lip, out var caption))
        {
            if (!isHeard) return;
            shown[lip] = caption = Build();
        }
        caption.Panel.SetActive(isHeard);
        if (!isHeard) return;
        if (caption.Text.Text != lip.Line!.Text)
        {
            caption.Text.Text = lip.Line.Text;
            caption.Panel.Get<PictureView>()!.size = new(lip.Line.Text.Length * LetterWidth + 0.3f, LetterHeight * 1.6f);
        }
        caption.Panel.SetPose(InView(lip.Object.Position + Vector3.UnitY * AboveHead), eye.Rotation);
    }

    /// <summary>Somebody who stands right before the player is taller than the picture: his words come down to its upper edge.</summary>
    private static Vector3 InView(Vector3 place)
    {
        const float edge = 0.06f;
        var camera = Camera.Main!;
        float above = edge - camera.ToPicture(place).Y, depth = Vector3.Dot(place - camera.Object.Position, camera.Object.Forward);
        if (above <= 0 || depth <= 0) return place;
        return place - camera.Object.Up * (above * 2 * depth * MathF.Tan(camera.fieldOfView * MathF.PI / 360));
    }

    private static (SceneObject, TextView) Build()
    {
        var text = new TextView { size = new(8, LetterHeight * 1.4f), height = LetterHeight, colour = new(1, 0.93f, 0.8f, 1) };
        var panel = new SceneObject("caption", new PictureView { colour = new(0.03f, 0.02f, 0.015f, 0.55f) });
        panel.Add(new SceneObject("text", text) { LocalPosition = new(0, 0, -0.03f) });
        return (Scenes.Add(panel), text);
    }
}
