namespace LastOrders;

/// <summary>Moves the head's surface towards the photo's proportions. The same for both sides: most of what differs is the camera's doing.</summary>
internal sealed class ShapePull
{
    private const float Furthest = 0.016f;
    private readonly ThinPlate sheet;

    public ShapePull(Vector2[] photo, float strength)
    {
        var chart = FaceChart.Points;
        var eyes = (FaceChart.Middle(photo, 36, 6), FaceChart.Middle(photo, 42, 6));
        var across = Vector2.Normalize(eyes.Item2 - eyes.Item1);
        var down = new Vector2(-across.Y, across.X);
        var middle = (eyes.Item1 + eyes.Item2) / 2;
        Vector2[] level = [.. photo.Select(p => new Vector2(Vector2.Dot(p - middle, across), -Vector2.Dot(p - middle, down)))];

        // Both sides as one, then the size that fits best. Brows and the mouth's expression stay as they are.
        int[] pins = [0, 1, 2, 3, 4, 5, 6, 7, 8, 27, 30, 31, 33, 36, 39, 48, 51, 57];
        int Other(int i) => i <= 16 ? 16 - i : i switch { 31 => 35, 36 => 45, 39 => 42, 48 => 54, _ => i };
        Vector2[] half = [.. pins.Select(i => Other(i) == i ? new Vector2(0, level[i].Y)
            : new Vector2((level[i].X - level[Other(i)].X) / 2, (level[i].Y + level[Other(i)].Y) / 2))];
        Vector2[] wanted = [.. pins.Select(i => chart[i] - new Vector2(0, FaceChart.Eye.Y))];
        float size = half.Zip(wanted, Vector2.Dot).Sum() / half.Sum(static p => p.LengthSquared());
        List<Vector2> from = [], to = [];
        for (int i = 0; i < pins.Length; i++)
        {
            var off = (half[i] * size - wanted[i]) * strength;
            if (pins[i] == 48) off.X *= 0.3f;   // a smile is no wide mouth
            if (off.Length() > Furthest) off *= Furthest / off.Length();
            foreach (int side in chart[pins[i]].X == 0 ? (int[])[1] : [1, -1])
            {
                from.Add(chart[pins[i]] * new Vector2(side, 1));
                to.Add(off * new Vector2(side, 1));
            }
        }
        foreach (var still in (Vector2[])[new(-0.08f, 0.08f), new(0, 0.11f), new(0.08f, 0.08f), new(0, 0.075f)])
        {
            from.Add(still);
            to.Add(Vector2.Zero);
        }
        sheet = new ThinPlate([.. from], [.. to], 2e-5f);
    }

    /// <summary>How far a point moves; the back of the head stays.</summary>
    public Vector3 this[Vector3 head]
    {
        get
        {
            var flat = Vector2.Clamp(new(head.X, head.Y), new(-0.085f, -0.122f), new(0.085f, 0.11f));
            var off = sheet[flat] * FacePlate.Step(-0.065f, 0.01f, head.Z) * FacePlate.Step(-0.19f, -0.13f, head.Y);
            return new(off.X, off.Y, 0);
        }
    }
}
