using Raylib_cs;

namespace LastOrders.Desktop;

/// <summary>
/// What only those who build the game want to see. F1 shapes (triggers in green), F2 joints, F3 where people can walk and what they go round,
/// F4 bones, F5 how long the last pictures took, F8 markers and homes with their names, F9 the place cut open at a height that the wheel sets.
/// </summary>
internal sealed class Developer
{
    private static readonly Vector4 Solid = new(1, 0.6f, 0.1f, 0.8f), Still = new(0.5f, 0.5f, 0.6f, 0.5f), Trigger = new(0.1f, 1, 0.3f, 0.6f);
    private static readonly Vector4 Tie = new(1, 0.1f, 0.8f, 1), Floor = new(0.1f, 0.5f, 1, 0.6f), Bone = new(1, 1, 0.6f, 0.9f);

    private const float Near = 15; // units, in which markers are named

    private readonly bool[] shown = new bool[5];
    private bool showsNames;
    private readonly float[] milliseconds = new float[240];
    private int picture;

    /// <summary>Before the picture is drawn.</summary>
    public void Sketch(Desk desk)
    {
        for (int i = 0; i < shown.Length && !LanguageWindow.TakesKeys; i++)
            if (desk.WasTapped(KeyboardKey.F1 + i)) shown[i] = !shown[i];
        if (desk.WasTapped(KeyboardKey.F8)) showsNames = !showsNames;
        CutOpen(desk);
        if (showsNames) foreach (var (_, place) in Named()) Overlay.Line(place.Position, place.Position + place.Forward, Bone);
        if (shown[0]) Scenes.FindAll<Collider>().ForEach(Show);
        if (shown[1]) Scenes.FindAll<Joint>().ForEach(Show);
        if (shown[2] && Camera.Main is { } camera) ShowFloor(camera.Object.Position);
        if (shown[3]) Scenes.FindAll<SkinView>().ForEach(Show);
    }

    /// <summary>Over the finished picture.</summary>
    public void ShowTimes(double seconds, int drawCalls)
    {
        milliseconds[picture++ % milliseconds.Length] = (float)seconds * 1000;
        if (showsNames) WriteNames();
        if (!shown[4]) return;
        int bottom = Raylib.GetScreenHeight() - 10;
        for (int i = 0; i < milliseconds.Length; i++)
        {
            float time = milliseconds[(picture + i) % milliseconds.Length];
            Raylib.DrawRectangle(10 + i * 2, bottom - (int)(time * 3), 2, (int)(time * 3), time > 17 ? Color.Red : Color.Lime);
        }
        Raylib.DrawText($"{milliseconds.Average():F1} ms, {drawCalls} draw calls", 10, bottom - 70, 20, Color.White);
    }

    /// <summary>From the eyes' height upward or downward, half a unit a notch.</summary>
    private static void CutOpen(Desk desk)
    {
        if (desk.WasTapped(KeyboardKey.F9)) ClippingPlane.Height = ClippingPlane.Height is null ? Camera.Main?.Object.Position.Y ?? 5 : null;
        if (ClippingPlane.Height is { } height) ClippingPlane.Height = height + Raylib.GetMouseWheelMove() / 2;
    }

    /// <summary>What a place's author has marked nearby, and where guests belong.</summary>
    private static IEnumerable<(string Name, SceneObject Place)> Named()
    {
        if (Camera.Main?.Object.Position is not { } eye) return [];
        var markers = Scenes.Active.Roots.SelectMany(Below).Where(static thing => thing.Name.StartsWith("marker.", StringComparison.Ordinal))
            .Select(static thing => (thing.Name["marker.".Length..], thing));
        return markers.Concat(Scenes.FindAll<CharacterSpot>().Select(static spot => ($"home {spot.NPC_ID}", spot.Object)))
            .Where(one => Vector3.Distance(one.Item2.Position, eye) < Near);

        static IEnumerable<SceneObject> Below(SceneObject thing) => thing.Children.SelectMany(Below).Prepend(thing);
    }

    private static void WriteNames()
    {
        foreach (var (name, place) in Named())
            if (Camera.Main!.ToPicture(place.Position) is { Z: > 0, X: > 0 and < 1, Y: > 0 and < 1 } at)
                Raylib.DrawText(name, (int)(at.X * Raylib.GetScreenWidth()), (int)(at.Y * Raylib.GetScreenHeight()), 16, Color.RayWhite);
    }

    /// <summary>For scripted runs, which nobody watches.</summary>
    public void Sum(Renderer renderer)
    {
        Log.Info("Drawing",
            $"{renderer.DrawCalls} draw calls and {renderer.Triangles} triangles in the last picture, "
            + $"{milliseconds.Take(picture).DefaultIfEmpty().Average():F1} ms a picture");
        Log.Info("Drawing", $"on the card: {renderer.Holdings}; {Memory.Used() >> 20} MB of the game's own, {Environment.WorkingSet >> 20} MB in all");
    }

    private static void Show(Collider collider)
    {
        var colour = collider.IsTrigger ? Trigger : collider.Body is null ? Still : Solid;
        var thing = collider.Object;
        var pose = Matrix4x4.CreateFromQuaternion(thing.Rotation) * Matrix4x4.CreateTranslation(thing.ToWorld(collider.Center));
        switch (collider)
        {
            case BoxCollider box: Overlay.Box(pose, box.Size * thing.Scale, colour); break;
            case SphereCollider ball: Overlay.Capsule(pose, ball.Radius * thing.Scale.Y, 0, colour); break;
            case CapsuleCollider capsule:
                float radius = capsule.Radius * thing.Scale.Y;
                Overlay.Capsule(Matrix4x4.CreateFromQuaternion(capsule.Turn) * pose, radius, capsule.Height * thing.Scale.Y - radius * 2, colour);
                break;
            default:
                var bounds = collider.Bounds;
                Overlay.Box(Matrix4x4.CreateTranslation(bounds.Center), bounds.Size, colour);
                break;
        }
    }

    private static void Show(Joint joint)
    {
        var anchor = joint.Object.ToWorld(joint.Anchor);
        Overlay.Line(joint.Object.Position, anchor, Tie);
        if (joint.Connected is { } other) Overlay.Line(anchor, other.Object.Position, Tie);
    }

    /// <summary>A cross on every spot where a person has room to stand.</summary>
    private static void ShowFloor(Vector3 around)
    {
        if (!NavMesh.IsReady) return;
        foreach (var thing in Scenes.FindAll<NavObstacle>())
        {
            var size = 2 * (thing.HalfSize == default ? new(thing.Radius) : thing.HalfSize);
            var pose = Matrix4x4.CreateFromQuaternion(thing.Object.Rotation) * Matrix4x4.CreateTranslation(thing.Object.Position);
            Overlay.Box(pose, new(size.X, 0, size.Y), Tie);
        }
        for (int x = -20; x <= 20; x++)
            for (int z = -20; z <= 20; z++)
            {
                var spot = new Vector3(MathF.Round(around.X) + x, 0.05f, MathF.Round(around.Z) + z);
                if (NavMesh.RoomAt(spot) < NavMesh.Person) continue;
                Overlay.Line(spot - Vector3.UnitX * 0.3f, spot + Vector3.UnitX * 0.3f, Floor);
                Overlay.Line(spot - Vector3.UnitZ * 0.3f, spot + Vector3.UnitZ * 0.3f, Floor);
            }
    }

    private static void Show(SkinView person)
    {
        foreach (var bone in person.Bones)
            if (bone.Parent is { } parent) Overlay.Line(parent.Position, bone.Position, Bone);
    }
}
