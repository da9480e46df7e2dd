using System.Globalization;

namespace LastOrders;

/// <summary>
/// For those who build the game: F10 opens a panel on which time is slowed down, and three figures are set that any code may read while it is tuned.
/// </summary>
public sealed class GUIManager : Component
{
    private const float Wide = 1, Row = 0.14f, Border = 0.05f; // halves of the picture's height

    /// <summary>As they stand on the panel: 0 to 1 from the beginning, whatever they are used for.</summary>
    public static float followSpeed = 0.5f, targetPositionBond = 0.5f, targetPositionDeltaMax = 0.5f;

    private readonly Pointer pointer = new();
    private SceneObject? panel;

    static GUIManager() => World.Renews(typeof(GUIManager));

    protected override void OnLateFrame()
    {
        if (!GameGlobeData.debugMode) return;
        if (Input.WentDown(Key.F10)) Toggle();
        if (panel.OrNull() is not { ActiveSelf: true } open || Camera.Main.OrNull() is not { } eye || Get<Glass>() is not { } glass) return;
        open.LocalPosition = new(glass.Edge - Border - Wide / 2, 0, 0);
        pointer.FollowMouse(eye);
    }

    private void Toggle()
    {
        if (Get<Glass>() is not { } glass) return;
        panel = panel.OrNull() ?? glass.Hang(Build());
        panel.SetActive(!panel.ActiveSelf);
        if (!panel.ActiveSelf) Input.CursorLocked = true;
    }

    /// <summary>Pictures are blended between physics steps, so these stay as long as ever.</summary>
    private static SceneObject Build()
    {
        var sheet = new SceneObject("panel",
            new PictureView { size = new(Wide, Row * 4 + Border), colour = new(0.02f, 0.02f, 0.025f, 0.85f), rounding = 0.03f, onTop = true });
        Add("timeScale", Time.Scale, static value => Time.Scale = value, 0);
        Add("followSpeed", followSpeed, static value => followSpeed = value, 1);
        Add("TPB", targetPositionBond, static value => targetPositionBond = value, 2);
        Add("TPDM", targetPositionDeltaMax, static value => targetPositionDeltaMax = value, 3);
        sheet.SetActive(false);
        return sheet;

        void Add(string name, float now, Action<float> set, int row)
        {
            float height = Row * (1.5f - row);
            var label = new TextView { size = new(Wide * 0.9f, 0.06f), height = 0.045f, align = Align.Left, onTop = true };
            var slider = new Slider { size = new(Wide * 0.9f, 0.045f), Value = now, onTop = true };
            slider.Changed.Add(value =>
            {
                set(value);
                Tell(value);
            });
            Tell(now);
            sheet.Add(new SceneObject(name, slider) { LocalPosition = new(0, height - 0.03f, -0.01f) });
            sheet.Add(new SceneObject("label", label) { LocalPosition = new(0, height + 0.035f, -0.01f) });

            void Tell(float value) => label.Text = string.Create(CultureInfo.InvariantCulture, $"{name} = {value:0.###}");
        }
    }
}
