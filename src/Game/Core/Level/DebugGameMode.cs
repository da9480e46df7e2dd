using System.Text;

namespace LastOrders;

/// <summary>For those who build the game: F7 writes over the picture what the night is at, how fast time passes, and what each patron is doing.</summary>
public sealed class DebugGameMode : Component
{
    private SceneObject? sheet;
    private bool isOn;

    protected override void OnLateFrame()
    {
        if (!GameGlobeData.debugMode) return;
        if (Input.WentDown(Key.F7)) isOn = !isOn;
        if (isOn) sheet ??= Get<Glass>()?.Hang(new SceneObject("game mode", new TextView { size = new(1.7f, 1.8f), height = 0.035f, align = Align.Left, onTop = true }));
        sheet.OrNull()?.SetActive(isOn);
        if (!isOn || !sheet.Exists()) return;
        sheet.LocalPosition = new(0.9f - Get<Glass>()!.Edge, 0, 0);
        sheet.Get<TextView>()!.Text = Describe();
    }

    private static string Describe()
    {
        if (GameManager.instance.OrNull() is not { } night) return "";
        var text = new StringBuilder($"{night.GameState}  timeScale = {Time.Scale:0.#}\n");
        foreach (var patron in night.currentAliveEnemies)
            if (patron.Exists()) text.Append($"Enemy {patron.realName} marionette state:{patron.isPuppetActive} with state {patron.State} {patron.animator?.State} life {patron.life:0}\n");
        return text.ToString();
    }
}
