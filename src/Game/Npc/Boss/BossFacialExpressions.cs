namespace LastOrders;

/// <summary>
/// His face is a screen. Some faces are rows of pictures that last as long as what he is about:
/// a bar that fills, an alarm that flashes faster. When it is knocked
/// off, it goes on scolding from the floor.
/// </summary>
public sealed class BossFacialExpressions : Component
{
    public required SkinView view;
    public required IReadOnlyDictionary<string, Picture> faces;

    /// <summary>Faces that move, picture after picture.</summary>
    public IReadOnlyDictionary<string, Picture[]> rows = new Dictionary<string, Picture[]>();

    private const float Flicker = 0.5f; // seconds
    private View? onFloor;
    private Picture? shown;
    private float since, lasts = 1;

    public string CurrentFace { get; private set; } = "Start";

    public void SelectBossExpression(string face)
    {
        if (face != CurrentFace) since = Time.Now;
        CurrentFace = face;
    }

    /// <summary>The row that is shown takes so many seconds from now on.</summary>
    public void SetPlaybackTime(float duration) => (since, lasts) = (Time.Now, MathF.Max(duration, 0.01f));

    /// <summary>The head has come off; from now on this is where one sees what he thinks.</summary>
    public void MoveTo(SceneObject head) => (onFloor, shown) = (head.Get<MeshView>(), null);

    protected override void OnFrame()
    {
        if (PictureNow() is not { } picture || picture == shown) return;
        shown = picture;
        var screen = onFloor.OrNull() ?? view;
        screen.OwnMaterial("screen").Picture = picture;
    }

    private Picture? PictureNow()
    {
        float way = Math.Clamp((Time.Now - since) / lasts, 0, 1);
        if (CurrentFace == "Anticipation") return faces.GetValueOrDefault(IsFlashing(way) ? "Anticipation" : "Agressive");
        if (rows.TryGetValue(CurrentFace, out var row)) return row[Math.Min((int)(way * row.Length), row.Length - 1)];
        // when he is angry, it changes to and fro
        return faces.GetValueOrDefault(CurrentFace == "Agressive" && Time.Now % (2 * Flicker) < Flicker ? "Regular" : CurrentFace);
    }

    /// <summary>Twice a second at first, eight times in the end.</summary>
    private bool IsFlashing(float way) => (int)((2 * way + 3 * way * way) * lasts * 2) % 2 == 0;
}
