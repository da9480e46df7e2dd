namespace LastOrders;

/// <summary>
/// A fist at the picture's edge: somebody beside or behind the player means to strike him, from there. Once he swings it is red, and grows until
/// the blow arrives: that alone would be too late for most.
/// </summary>
public sealed class Threats : Component
{
    private const int Most = 3;
    private const float InSight = 0.7f; // of the picture's half: whoever is farther out is half cut off, and hidden by the player's own guard
    private const float Border = 0.2f, Radius = 0.095f;
    private static readonly Vector4 Red = new(0.75f, 0.03f, 0.015f, 0.9f), Amber = new(0.7f, 0.27f, 0.02f, 0.7f), Knuckles = new(1, 0.88f, 0.72f, 1);

    private readonly List<SceneObject> signs = [];

    protected override void OnLateFrame()
    {
        if (Get<Glass>() is not { } glass || Camera.Main.OrNull()?.Object is not { } eye) return;
        int used = 0;
        if (GameManager.instance.OrNull() is { playerBip: { isFallDown: false } player })
            foreach (var patron in Bipedal.Known)
            {
                if (used == Most || !patron.Exists() || (patron as IEnemy)?.getTargetPlayer() != player) continue;
                if (patron.BlowComing <= 0 && !patron.MeansToStrike) continue;
                var from = patron.getBodyByName("torso").OrNull()?.Object.Position ?? patron.Object.Position;
                if (glass.Find(from) is { } seen && Math.Abs(seen.X) < glass.Edge * InSight) continue;
                Show(used++, glass, Vector3.Transform(from - eye.Position, Quaternion.Conjugate(eye.Rotation)), patron.BlowComing);
            }
        for (int i = 0; i < signs.Count; i++) if (signs[i].Exists()) signs[i].SetActive(i < used);
    }

    /// <param name="way">To whoever strikes, as the player looks: a man on the right is at the right edge, one behind below.</param>
    /// <param name="coming">0 while he only means to.</param>
    private void Show(int number, Glass glass, Vector3 way, float coming)
    {
        if (number == signs.Count) signs.Add(Build(glass));
        else if (!signs[number].Exists()) signs[number] = Build(glass);
        var sign = signs[number];
        var aside = Vector2.Normalize(new(way.X, Math.Min(0, way.Z))); // in front of the player, but out of the picture: where he would come into it
        var place = new Vector2(aside.X * (glass.Edge - Border), aside.Y * (1 - Border));
        sign.LocalPosition = new(place, 0);
        sign.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.Atan2(place.Y, place.X));
        sign.LocalScale = new(0.7f + 0.7f * coming * coming);
        sign.Settle();
        glass.Take(place, new(Radius * sign.LocalScale.X));
        foreach (var part in sign.GetAllBelow<PictureView>()) if (part.colour != Knuckles) part.colour = coming > 0 ? Red : Amber;
    }

    /// <summary>A fist on a red disc, whose point shows outward, to the right.</summary>
    private static SceneObject Build(Glass glass)
    {
        var sign = new SceneObject("threat", new PictureView { size = new(Radius * 2), rounding = Radius, colour = Red, onTop = true });
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            Part(new(Radius * 1.25f, side * Radius * 0.42f), new(Radius * 1.25f, Radius * 0.32f), Red).LocalRotation =
                Quaternion.CreateFromAxisAngle(Vector3.UnitZ, -side * 0.8f);
        for (int finger = 0; finger < 4; finger++)
            Part(new(-Radius * 0.42f, (finger - 1.5f) * Radius * 0.27f), new(Radius * 0.52f, Radius * 0.23f), Knuckles);
        Part(new(Radius * 0.16f, 0), new(Radius * 0.5f, Radius * 1.06f), Knuckles);
        return glass.Hang(sign);

        SceneObject Part(Vector2 at, Vector2 size, Vector4 colour) => sign.Add(new SceneObject("part",
            new PictureView { size = size, rounding = Math.Min(size.X, size.Y) / 2, colour = colour, onTop = true })
        { LocalPosition = new(at, -0.01f) });
    }
}
