namespace LastOrders.Tests;

public sealed class CameraTests : IDisposable
{
    private readonly World world = new();
    private readonly Camera camera = new();

    public CameraTests()
    {
        Scenes.Register(new SceneEntry("here", static _ => { }));
        Scenes.Load("here");
        Scenes.Add(new SceneObject("eye", camera));
    }

    public void Dispose() => world.Dispose();

    [Fact]
    public void PointsAndRaysAgreeAboutThePicture()
    {
        Assert.True(camera.ToPicture(new Vector3(1, 2, 10)) is { X: > 0.5f, Y: < 0.5f, Z: > 9.99f and < 10.01f });

        camera.Object.SetPose(new Vector3(3, 5, -2), Quaternion.CreateFromYawPitchRoll(1, 0.3f, 0));
        var (from, direction) = camera.RayThrough(new Vector2(0.2f, 0.7f));
        var back = camera.ToPicture(from + direction * 7);
        Assert.Equal((0.2f, 0.7f), (MathF.Round(back.X, 3), MathF.Round(back.Y, 3)));
    }

    /// <summary>Whoever looks at a point of the mirror sees there what his look meets when it is thrown back.</summary>
    [Theory]
    [InlineData(0.2f, 0.9f, 0)]
    [InlineData(0.85f, 0.1f, 1.3f)]
    public void AMirrorThrowsLooksBack(float right, float up, float yaw)
    {
        var (middle, turn, size) = (new Vector3(4, 5, -2), Yaw.Turn(yaw), new Vector2(8, 5));
        Vector3 InRoom(float x, float y, float z) => middle + Vector3.Transform(new(x, y, z), turn);
        var (eye, x, y) = (InRoom(3, -1, 6), (right - 0.5f) * size.X, (up - 0.5f) * size.Y);
        var met = InRoom(x + (x - 3) * 0.5f, y + (y + 1) * 0.5f, 3); // half as far on as it was to the pane

        var (_, toClip) = Projection.Mirrored(eye, middle, turn, size, far: 100)!.Value;
        var clip = Vector4.Transform(new Vector4(met, 1), toClip);

        Assert.Equal((right, up), (MathF.Round(clip.X / clip.W / 2 + 0.5f, 3), MathF.Round(clip.Y / clip.W / 2 + 0.5f, 3)));
        Assert.Null(Projection.Mirrored(InRoom(0, 0, -1), middle, turn, size, far: 100));
    }

    [Fact]
    public void ThingsLearnWhenTheyComeIntoSightAndLeaveIt()
    {
        var watcher = new Watcher();
        Scenes.Add(new SceneObject("ball", new MeshView(Shapes.Box(Vector3.One, new Material("any"))), watcher) { LocalPosition = new(0, 0, -10) });
        world.RunFrames(2);
        camera.Object.LocalRotation = Quaternion.CreateFromYawPitchRoll(MathF.PI, 0, 0);
        world.RunFrames(2);
        camera.Object.LocalRotation = Quaternion.Identity;
        world.RunFrames(2);
        Assert.Equal([true, false], watcher.Told);
    }

    [Fact]
    public void ACameraForAScreenIsNobodysEye()
    {
        var watcher = new Watcher();
        Scenes.Add(new SceneObject("ball", new MeshView(Shapes.Box(Vector3.One, new Material("any"))), watcher) { LocalPosition = new(0, 0, -10) });
        Scenes.Add(new SceneObject("on the wall", new Camera { into = new LivePicture("door", 64, 48), rank = 9 }) { LocalPosition = new(0, 0, -20) });
        world.RunFrames(2);
        Assert.Equal(camera, Camera.Main);
        Assert.Empty(watcher.Told);
    }

    private sealed class Watcher : Component
    {
        public List<bool> Told { get; } = [];

        protected override void OnVisible(bool visible) => Told.Add(visible);
    }
}
