namespace LastOrders;

/// <summary>When a night is over, tells at the lower edge of the view how to go on, unless the player is looking at a board that does.</summary>
public sealed class LastWord : Component
{
    private const float Distance = 3;

    private SceneObject? panel;
    private TextView? text;

    protected override void OnLateFrame()
    {
        if (GameManager.instance.OrNull() is not { GameState: GameState.GameEnd } || !Camera.Main.Exists()) return;
        if (ScoreManager.instance.OrNull()?.Scoreboard.FirstOrDefault()?.VictoryText is not { Text: not "" } board) return;

        if (panel is null) Build();
        panel!.SetActive(!CanRead(board, Camera.Main));
        text!.Text = board.Text;
        var eye = Camera.Main.Object;
        panel.SetPose(eye.Position + eye.Forward * Distance - eye.Up * 1.5f, eye.Rotation);
    }

    private static bool CanRead(TextView board, Camera camera)
    {
        var way = board.Object.Position - camera.Object.Position;
        return way.Length() < 20 && Vector3.Dot(Vector3.Normalize(way), camera.Object.Forward) > 0.85f && Vector3.Dot(board.Object.Forward, way) > 0;
    }

    private void Build()
    {
        text = new TextView { size = new(3.6f, 0.75f), height = 0.19f, colour = new(1, 0.9f, 0.72f, 1), onTop = true };
        panel = new SceneObject("last word", new PictureView { size = new(3.8f, 0.85f), colour = new(0.02f, 0.015f, 0.01f, 0.7f), onTop = true });
        panel.Add(new SceneObject("text", text) { LocalPosition = new(0, 0, -0.02f) });
        Scenes.Add(panel);
    }
}
