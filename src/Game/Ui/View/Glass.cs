namespace LastOrders;

/// <summary>
/// A sheet of glass before the player's eyes: what hangs on it stays in the picture, equally large in every window and view. A unit is
/// half the picture's height, and 0,0 its middle.
/// </summary>
[Order(-50)] // it hangs straight before anybody writes on it
public sealed class Glass : Component
{
    private const float Distance = 0.5f; // of the player's metres; nearer than anything but his hands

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

    protected override void OnLateFrame() => Hold();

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
