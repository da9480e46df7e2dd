namespace LastOrders;

/// <summary>A warning right before the eyes: the gamepad is gone, and the game waits until a key is pressed.</summary>
public sealed partial class CameraRigs
{
    /// <summary>Hangs before the camera, hidden.</summary>
    public SceneObject? warning;

    public void displayWarning()
    {
        if (!warning.Exists() || warning.ActiveSelf) return;
        warning.SetActive(true);
        GameManager.instance.OrNull()?.Pause.SetGamePause(warning, true);
    }

    public void removeWarning()
    {
        if (warning.OrNull() is not { ActiveSelf: true } shown) return;
        shown.SetActive(false);
        GameManager.instance.OrNull()?.Pause.SetGamePause(shown, false);
    }

    protected override void OnFrame()
    {
        if (warning.OrNull() is { ActiveSelf: true } && Enum.GetValues<Key>().Any(Input.WentDown)) removeWarning();
    }
}
