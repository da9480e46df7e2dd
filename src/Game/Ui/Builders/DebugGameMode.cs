using System.Text;

namespace LastOrders;

/// <summary>For those who build the game: F7 writes over the picture what the night is at, how fast time passes, and what each patron is doing.</summary>
public sealed class DebugGameMode : Component
{
    private const float Margin = 0.03f; // from the picture's edge

    private GlassNote? sheet;
    private bool isOn;

    protected override void OnLateFrame()
    {
        if (!GameGlobeData.debugMode) return;
        if (Input.WentDown(Key.F7) && !LanguageWindow.LanguageScreenOpen) isOn = !isOn;
        if (Get<Glass>() is not { } glass) return;
        if (sheet is null || !sheet.Panel.Exists())
        {
            if (!isOn) return;
            sheet = new GlassNote(glass, 0.045f, 2.4f, Vector4.One, name: "game mode") { Align = Align.Left };
        }
        sheet.Panel.SetActive(isOn);
        if (!isOn) return;
        sheet.Text = Describe();
        sheet.At = new(Margin - glass.Edge + sheet.Size.X / 2, 0);
    }

    private static string Describe()
    {
        if (GameManager.instance.OrNull() is not { } night) return "";
        var text = new StringBuilder($"{night.GameState}  timeScale = {Time.Scale:0.#}<br>");
        if (night.playerBip.OrNull() is { } player && CameraRigs.cameraTransform.OrNull() is { } eyes)
            text.Append($"CameraHeight={eyes.Position.Y:0.##}  playerHeight={GameGlobeData.GetPlayerHeight():0}  PlayerObj scale= "
                + $"{player.Object.LocalScale.X:0.###}<br>");
        foreach (var friend in Conduit.Connections)
            text.Append($"Friend {friend.Slot} is shown {friend.Delay * 1000:0} ms late, and answers after {friend.RoundTrip * 1000:0}<br>");
        foreach (var patron in night.currentAliveEnemies)
            if (patron.Exists())
                text.Append($"Enemy {patron.realName} marionette state:{patron.isPuppetActive} with state {patron.State} {patron.animator?.State} life "
                    + $"{patron.life:0}<br>");
        return text.ToString(0, text.Length - 4); // the last line ends there
    }
}
