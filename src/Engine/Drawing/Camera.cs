namespace LastOrders.Engine;

/// <summary>
/// Sees the world along its object's forward axis. Of those that draw into no picture, the enabled one with the highest rank fills the window.
/// </summary>
public sealed class Camera : Component
{
    /// <summary>Degrees from the picture's lower to its upper edge.</summary>
    public float fieldOfView = 60;

    public float near = 0.1f;
    public float far = 300;
    public int rank;

    /// <summary>Eyes that don't agree see everything twice: how far right and up the second picture lies, as shares of the first.</summary>
    public Vector2 doubled;

    /// <summary>How plain that one is: 0 isn't there, 0.5 is as plain as the first.</summary>
    public float doubling;

    /// <summary>Eyes that are about to close: colours drain a little, then red closes in from the edges. 0 to 1.</summary>
    public float faintness;

    /// <summary>Draws for this picture instead of the window: a surveillance camera, a mirror.</summary>
    public LivePicture? into;

    /// <summary>Makes it a mirror of this size, which looks along its object's forward axis: whoever fills the window sees himself in it.</summary>
    public Vector2 pane;

    /// <summary>Right before this camera draws, and right after: hides the player's own head from his own eyes only.</summary>
    public event Action? BeforeDraw;

    public event Action? AfterDraw;

    /// <summary>Right before the shadows on the floor of its picture are drawn, and right after: the player's own may hold its arms in another way.</summary>
    public event Action? BeforeShadows;

    public event Action? AfterShadows;

    /// <summary>Width by height of the last picture.</summary>
    public float Aspect { get; internal set; } = 16 / 9f;

    /// <summary>The camera that fills the window; null before there is one.</summary>
    public static Camera? Main => World.Current.Views.MainCamera;

    public Matrix4x4 ViewMatrix => Projection.Look(Object.Position, Object.Rotation);
    public Matrix4x4 ProjectionMatrix => Projection.Perspective(fieldOfView, Aspect, near, far);

    /// <summary>Where a world point lies in the picture: 0,0 is its upper left, 1,1 its lower right; z is the distance ahead.</summary>
    public Vector3 ToPicture(Vector3 point)
    {
        var clip = Vector4.Transform(new Vector4(point, 1), ViewMatrix * ProjectionMatrix);
        return new Vector3(clip.X / clip.W / 2 + 0.5f, 0.5f - clip.Y / clip.W / 2, clip.W);
    }

    /// <summary>The ray through a point of the picture, such as <see cref="Input.Pointer"/>.</summary>
    public (Vector3 From, Vector3 Direction) RayThrough(Vector2 picturePoint)
    {
        float height = MathF.Tan(fieldOfView * MathF.PI / 360);
        var local = new Vector3((picturePoint.X * 2 - 1) * height * Aspect, (1 - picturePoint.Y * 2) * height, 1);
        return (Object.Position, Vector3.Normalize(Vector3.Transform(local, Object.Rotation)));
    }

    public bool Sees(Bounds bounds) => new Frustum(ViewMatrix * ProjectionMatrix).Touches(bounds);

    /// <summary>Some player's camera has it in its field of view, as of the end of the last frame.</summary>
    public static bool AnySees(Bounds bounds) => World.Current.Views.IsSeen(bounds);

    internal void TellBeforeDraw() => World.Current.Guard(this, static camera => ((Camera)camera).BeforeDraw?.Invoke());
    internal void TellAfterDraw() => World.Current.Guard(this, static camera => ((Camera)camera).AfterDraw?.Invoke());

    internal void TellBeforeShadows() => World.Current.Guard(this, static camera => ((Camera)camera).BeforeShadows?.Invoke());
    internal void TellAfterShadows() => World.Current.Guard(this, static camera => ((Camera)camera).AfterShadows?.Invoke());

    protected override void OnEnabled() => World.Current.Views.Add(this);
    protected override void OnDisabled() => World.Current.Views.Remove(this);
}

/// <summary>Matrices for a world with z forward, for row vectors and the depth range of OpenGL.</summary>
internal static class Projection
{
    public static Matrix4x4 Look(Vector3 eye, Quaternion rotation)
    {
        var toView = Matrix4x4.CreateFromQuaternion(Quaternion.Conjugate(rotation));
        return Matrix4x4.CreateTranslation(-eye) * toView;
    }

    public static Matrix4x4 Perspective(float degrees, float aspect, float near, float far)
    {
        float t = 1 / MathF.Tan(degrees * MathF.PI / 360);
        return new(t / aspect, 0, 0, 0, 0, t, 0, 0, 0, 0, (far + near) / (far - near), 1, 0, 0, -2 * far * near / (far - near), 0);
    }

    /// <summary>What an eye sees in a pane: the same as its mirror image sees through it. Its picture ends at the pane's edges.</summary>
    /// <returns>Null for whoever is behind it, or touches it.</returns>
    public static (Vector3 Eye, Matrix4x4 ToClip)? Mirrored(Vector3 eye, Vector3 middle, Quaternion turn, Vector2 size, float far)
    {
        const float Closest = 0.05f;
        var at = Vector3.Transform(eye - middle, Quaternion.Conjugate(turn));
        if (at.Z < Closest) return null;
        float near = at.Z, deep = (far + near) / (far - near);
        var behind = middle + Vector3.Transform(at with { Z = -near }, turn);
        var through = new Matrix4x4(2 * near / size.X, 0, 0, 0, 0, 2 * near / size.Y, 0, 0,
            2 * at.X / size.X, 2 * at.Y / size.Y, deep, 1, 0, 0, -2 * far * near / (far - near), 0);
        return (behind, Look(behind, turn) * through);
    }
}

/// <summary>The six planes that bound what a camera sees.</summary>
internal readonly struct Frustum
{
    private readonly Vector4 left, right, low, high, front, back;

    public Frustum(Matrix4x4 m)
    {
        Vector4 x = new(m.M11, m.M21, m.M31, m.M41), y = new(m.M12, m.M22, m.M32, m.M42);
        Vector4 z = new(m.M13, m.M23, m.M33, m.M43), w = new(m.M14, m.M24, m.M34, m.M44);
        (left, right, low, high, front, back) = (w + x, w - x, w + y, w - y, w + z, w - z);
    }

    public bool Touches(Bounds bounds) =>
        Reaches(left, bounds) && Reaches(right, bounds) && Reaches(low, bounds)
        && Reaches(high, bounds) && Reaches(front, bounds) && Reaches(back, bounds);

    private static bool Reaches(Vector4 plane, Bounds bounds)
    {
        var corner = new Vector4(
            plane.X > 0 ? bounds.Max.X : bounds.Min.X, plane.Y > 0 ? bounds.Max.Y : bounds.Min.Y,
            plane.Z > 0 ? bounds.Max.Z : bounds.Min.Z, 1);
        return Vector4.Dot(plane, corner) >= 0;
    }
}
