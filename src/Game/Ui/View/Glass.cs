namespace LastOrders;

/// <summary>
/// A sheet of glass before the player's eyes: what hangs on it stays in the picture, equally large in every window and view. A unit is
/// half the picture's height, and 0,0 its middle.
/// <para>Nothing hangs over anything else: whoever hangs his card first in a frame keeps the place, and those after him make way.</para>
/// </summary>
[Order(-50)] // it hangs straight before anybody writes on it
public sealed class Glass : Component
{
    private const float Distance = 0.5f; // of the player's metres; nearer than anything but his hands
    private const float Air = 0.03f; // between two cards

    private readonly List<(Vector2 At, Vector2 Half)> taken = []; // in this frame
    private SceneObject? sheet;

    /// <summary>Where its right edge is.</summary>
    public float Edge { get; private set; } = 16 / 9f;

    public SceneObject Hang(SceneObject part)
    {
        Hold();
        return sheet!.Add(part);
    }

    /// <summary>Where on the sheet something in the world is seen; null behind the player.</summary>
    public Vector2? Find(Vector3 place)
    {
        if (Camera.Main.OrNull() is not { } eye) return null;
        var seen = eye.ToPicture(place);
        return seen.Z < eye.near ? null : new((seen.X * 2 - 1) * Edge, 1 - seen.Y * 2);
    }

    /// <summary>How large a unit of the world looks so far away.</summary>
    public static float SizeAt(float distance) =>
        Camera.Main.OrNull() is { } eye ? 1 / (Math.Max(distance, eye.near) * MathF.Tan(eye.fieldOfView * MathF.PI / 360)) : 0;

    /// <summary>Keeps a place for the rest of the frame.</summary>
    public void Take(Vector2 at, Vector2 half) => taken.Add((at, half));

    /// <summary>How much of a card there would hang over others.</summary>
    public float Covered(Vector2 at, Vector2 half) => Covered(at, half, taken);

    /// <inheritdoc cref="Covered(Vector2, Vector2)"/>
    public static float Covered(Vector2 at, Vector2 half, List<(Vector2 At, Vector2 Half)> others)
    {
        float area = 0;
        foreach (var (other, its) in others)
            if (half + its + new Vector2(Air / 2) - Vector2.Abs(at - other) is { X: > 0, Y: > 0 } overlap) area += overlap.X * overlap.Y;
        return area;
    }

    /// <summary>That place, or the next one right above or below whatever hangs there.</summary>
    /// <param name="up">1, or -1 for down; the other way where the picture ends.</param>
    public Vector2 NextFree(Vector2 wish, Vector2 half, int up)
    {
        foreach (int way in (ReadOnlySpan<int>)[up, -up])
        {
            var place = wish;
            for (int i = 0; i < taken.Count; i++)
            {
                var (other, its) = taken[i];
                if (Vector2.Abs(place - other) - half - its - new Vector2(Air / 2) is not { X: < 0, Y: < 0 }) continue;
                place.Y = other.Y + way * (its.Y + half.Y + Air);
                i = -1; // it may meet another one now
            }
            if (MathF.Abs(place.Y) + half.Y < 1) return place;
        }
        return wish; // a board fills the picture
    }

    protected override void OnLateFrame()
    {
        Hold();
        taken.Clear();
        if (ScoreManager.instance.OrNull()?.AreaOn(this) is var (at, half)) Take(at, half);
    }

    protected override void OnDestroyed() => sheet.OrNull()?.Destroy();

    private void Hold()
    {
        if (!sheet.Exists()) sheet = new SceneObject("glass");
        if (Camera.Main.OrNull() is not { } eye) return;
        if (sheet.Parent != eye.Object) eye.Object.Add(sheet);
        Edge = eye.Aspect;
        sheet.LocalPosition = new(0, 0, Distance);
        sheet.LocalScale = new(Distance * MathF.Tan(eye.fieldOfView * MathF.PI / 360));
    }
}
