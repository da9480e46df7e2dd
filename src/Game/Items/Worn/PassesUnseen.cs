namespace LastOrders;

/// <summary>What was knocked off the player's own head isn't drawn until it has left his eyes: it would black out his picture.</summary>
internal sealed class PassesUnseen : Component
{
    private const float Clear = 2, Longest = 8; // units from the eyes, seconds: between him and whoever presses on him it may be stuck

    private View[] hidden = [];
    private float until;

    protected override void OnEnabled()
    {
        until = Time.Now + Longest;
        hidden = [.. Object.GetAllBelow<View>().Where(static view => view.IsShown)];
        foreach (var view in hidden) view.IsShown = false;
    }

    protected override void OnLateFrame()
    {
        if (Time.Now > until || Get<GrabbableEntity>() is { IsGrabbed: true } || Camera.Main.OrNull()?.Object is not { } eye
            || Vector3.Distance(eye.Position, Object.Position) > Clear) Destroy();
    }

    protected override void OnDisabled()
    {
        foreach (var view in hidden) if (view.Exists()) view.IsShown = true;
    }
}
