namespace LastOrders.Rehearsals;

/// <summary>
/// Shows one thing after the other: small ones on a column before the eyes, others on the floor. A camera sees all of it and goes
/// round slowly; with the player's own eyes it can be taken and used.
/// </summary>
public sealed class Stand(SceneObject place, IReadOnlyList<string> names) : Component
{
    private const float ColumnTop = 2.9f, TooBigForIt = 1.9f; // height
    private const float FieldOfView = 30, Turn = 12; // degrees; and degrees a second
    private const float Margin = 1.2f, Nearest = 0.15f;

    private static readonly Material Stone = new("column") { Colour = new(0.05f, 0.042f, 0.04f, 1), Roughness = 0.45f };

    private readonly SceneObject column = new("column",
        new MeshView(Shapes.Turned(Stone, 48, (0, 0.7f), (ColumnTop - 0.06f, 0.7f), (ColumnTop, 0.64f), (ColumnTop, 0))),
        new CylinderCollider { Radius = 0.68f, Height = ColumnTop, Center = new(0, ColumnTop / 2, 0) })
    { Layer = Layers.Scene };
    private readonly Camera camera = new() { rank = 900, fieldOfView = FieldOfView };
    private readonly TextView board = new() { size = new(1, 1.2f), height = 0.05f, align = Align.Left, onTop = true };
    private int next;
    private const int Keys = 8; // the others have something to do already
    private Trick[] tricks = [];
    private int page;
    private Bounds space;
    private float angle;

    public IReadOnlyList<string> Names => names;

    /// <summary>What stands there now.</summary>
    public SceneObject? Shown { get; private set; }

    /// <summary>What its buttons do, in their order.</summary>
    public IReadOnlyList<Trick> Tricks => tricks;

    /// <summary>For pictures: the camera stands, and nothing is written before it.</summary>
    public bool IsStill { get; private set; }

    public void KeepStill()
    {
        IsStill = true;
        Scenes.Find<Captions>()?.Destroy();
    }

    protected override void OnCreated()
    {
        column.SetPose(place.Position, place.Rotation);
        Object.Add(column);
        Object.Add(new SceneObject("camera", camera));
        camera.BeforeDraw += static () => ShowPlayer(false);
        camera.AfterDraw += static () => ShowPlayer(true);
        Object.Add(new SceneObject("buttons", board));
    }

    protected override void OnFrame()
    {
        if (PlayerBip.Local is not { characterIsReady: true }) return;
        if (Shown is null) Show(names[0]);
        if (Input.WentDown(Key.Digit0)) Show(names[next % names.Count]);
        if (Input.WentDown(Key.Digit9)) camera.Enabled = !camera.Enabled;
        if (tricks.Length > Keys && Input.WentDown(Key.Digit8)) ShowPage((page + 1) % ((tricks.Length + Keys - 2) / (Keys - 1)));
        else for (int i = 0; i < OnPage.Length; i++)
            if (Input.WentDown(Key.Digit1 + i)) Do(OnPage[i]);
    }

    protected override void OnLateFrame()
    {
        if (Shown is null) return;
        foreach (var view in Attached(Shown)) space = space.Including(view.Bounds.Min).Including(view.Bounds.Max);
        angle += Turn * Time.RealDelta;
        float aside = IsStill ? 8 : 30 * MathF.Sin(float.DegreesToRadians(angle));
        float wide = new Vector2(space.Size.X, space.Size.Z).Length(), high = Math.Max(space.Size.Y, wide / camera.Aspect);
        float distance = Nearest + Margin * high / 2 / MathF.Tan(float.DegreesToRadians(FieldOfView / 2)) + wide / 2;
        var eye = camera.Object;
        eye.Rotation = Quaternion.CreateFromYawPitchRoll(Yaw.Of(place.Forward) + MathF.PI + float.DegreesToRadians(aside), 0.16f, 0);
        eye.Position = space.Center - eye.Forward * distance;
        board.Object.SetActive(!IsStill);
        if (Camera.Main.OrNull() is not { } seen) return;
        var (from, way) = seen.RayThrough(new(0.16f, 0.5f));
        float ahead = 1 / MathF.Tan(float.DegreesToRadians(seen.fieldOfView / 2)); // there the picture is two units high
        board.Object.SetPose(from + way * (ahead / Vector3.Dot(way, seen.Object.Forward)), seen.Object.Rotation);
    }

    /// <summary>What the player does with his hands is seen with his eyes.</summary>
    public void Do(Trick trick)
    {
        if (!Shown.Exists()) return;
        if (trick.ByHand) camera.Enabled = false;
        trick.Do(Shown);
    }

    /// <summary>Takes away what stands there and shows another, afresh.</summary>
    public void Show(string name)
    {
        if (Shown.Exists()) Shown.Root.DestroyNow();
        // what stood on the last one
        foreach (var left in GrabbableEntity.Known.Where(static thing => thing is { IsGrabbed: false, GrabType: GrabbableEntity.GrabbableType.Object })
            .ToArray()) left.Object.Root.DestroyNow();
        next = names.ToList().IndexOf(name) + 1;
        Shown = Exhibit.Make(name, place.Position, place.Rotation);
        bool isPerson = Shown.HasBelow<Bipedal>(inactive: true);
        if (!isPerson) ShowBestSide(Shown);
        space = isPerson ? new(place.Position - new Vector3(1.2f, 0, 1.2f), place.Position + new Vector3(1.2f, 5.7f, 1.2f)) : SpaceOf(Shown);
        column.SetActive(!isPerson && space.Size.Y < TooBigForIt && space.Size.X < TooBigForIt);
        if (!isPerson)
        {
            var up = new Vector3(0, (column.ActiveSelf ? ColumnTop : 0) + place.Position.Y - space.Min.Y + 0.01f, 0);
            Shown.Position += up;
            space = new(space.Min + up, space.Max + up);
        }
        tricks = [.. Trick.All.Where(trick => trick.Fits(Shown)), .. Trick.OfAgent(Shown)];
        ShowPage(0);
    }

    private Trick[] OnPage => tricks.Length <= Keys ? tricks : [.. tricks.Skip(page * (Keys - 1)).Take(Keys - 1)];

    private void ShowPage(int number)
    {
        page = number;
        string more = tricks.Length > Keys ? "8  more<br>" : "";
        board.Text = $"{names[Helpers.mod(next - 1, names.Count)]}<br><br>"
            + string.Concat(OnPage.Select(static (trick, i) => $"{i + 1}  {trick.Name}<br>"))
            + $"{more}<br>9  own eyes, own hands<br>0  {(names.Count > 1 ? "next" : "afresh")}";
    }

    /// <summary>As its model wants to be seen. For a picture it may stand as nothing stands by itself.</summary>
    private void ShowBestSide(SceneObject thing)
    {
        thing.Rotation *= Yaw.Turn(MathF.PI);
        if (thing.Child("marker.portrait") is not { } portrait) return;
        thing.Rotation *= IsStill ? portrait.LocalRotation : Yaw.Turn(Yaw.Of(Vector3.Transform(Vector3.UnitZ, portrait.LocalRotation)));
        if (IsStill && thing.Get<RigidBody>() is { } body) body.IsKinematic = true;
    }

    /// <summary>A lash, a balloon: what hangs from it comes to rest later.</summary>
    private static IEnumerable<View> Attached(SceneObject thing) =>
        [.. thing.GetAllBelow<LiveView>(), .. thing.Get<objectController>()?.OtherGrip.OrNull()?.Object.GetAllBelow<MeshView>() ?? []];

    private static Bounds SpaceOf(SceneObject thing)
    {
        var corners = from view in thing.GetAllBelow<MeshView>() from corner in view.Mesh?.Vertices ?? [] select view.Object.ToWorld(corner.Position);
        return corners.Aggregate(new Bounds(new(float.MaxValue), new(float.MinValue)), static (all, corner) => all.Including(corner));
    }

    /// <summary>He stands between the camera and the thing.</summary>
    private static void ShowPlayer(bool show)
    {
        foreach (var view in PlayerBip.Local?.Object.Root.GetAllBelow<View>() ?? []) view.IsShown = show;
    }
}
