namespace LastOrders;

/// <summary>His face is a screen with nine pictures. When it is knocked off, it goes on scolding from the floor.</summary>
public sealed class BossFacialExpressions : Component
{
    public required SkinView view;
    public required IReadOnlyDictionary<string, Picture> faces;

    private const float Flicker = 0.5f; // seconds
    private View? onFloor;
    private string shown = "";

    public string CurrentFace { get; private set; } = "Start";

    public void SelectBossExpression(string face) => CurrentFace = face;

    /// <summary>The head has come off; from now on this is where one sees what he thinks.</summary>
    public void MoveTo(SceneObject head) => (onFloor, shown) = (head.Get<MeshView>(), "");

    /// <summary>When he is angry, it changes to and fro.</summary>
    protected override void OnFrame()
    {
        string face = CurrentFace == "Agressive" && Time.Now % (2 * Flicker) < Flicker ? "Regular" : CurrentFace;
        if (face == shown || !faces.TryGetValue(face, out var picture)) return;
        shown = face;
        var screen = onFloor.OrNull() ?? view;
        screen.OwnMaterial("screen").Picture = picture;
    }
}
