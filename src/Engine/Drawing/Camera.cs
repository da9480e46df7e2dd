namespace LastOrders.Engine;

/// <summary>Sees the world along its object's forward axis. Of those that draw into no picture, the enabled one with the highest rank fills the window.</summary>
public sealed partial class Camera : Component
{
    /// <summary>Degrees from the picture's lower to its upper edge.</summary>
    public float fieldOfView = 60;

    public float near = 0.1f;
    public float far = 300;
    public int rank;

    /// <summary>Draws for this picture instead of the window: a surveillance camera, a mirror.</summary>
    public LivePicture? into;

    /// <summary>Right before this camera draws, and right after: hides the player's own head from his own eyes only.</summary>
    public event Action? BeforeDraw;

    public event Action? AfterDraw;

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

    internal void TellBeforeDraw() => BeforeDraw?.Invoke();
    internal void TellAfterDraw() => AfterDraw?.Invoke();

    protected override void OnEnabled() => World.Current.Views.Add(this);
    protected override void OnDisabled() => World.Current.Views.Remove(this);
}
