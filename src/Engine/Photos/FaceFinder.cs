namespace LastOrders.Engine;

/// <summary>A face in a photo: 68 points in pixels. 0 to 16 run along the jaw, then brows, nose, eyes and lips, left to right as one sees them.</summary>
public sealed record FoundFace(Vector2[] Points)
{
    public float Width => Vector2.Distance(Points[0], Points[16]);

    /// <summary>Of some points that follow one another.</summary>
    public static Vector2 Middle(Vector2[] points, int first, int count)
    {
        var sum = Vector2.Zero;
        for (int i = 0; i < count; i++) sum += points[first + i];
        return sum / count;
    }
}

/// <summary>Finds faces with two small networks (0.5 MB together). Any thread; about a tenth of a second.</summary>
public sealed class FaceFinder
{
    private static readonly Vector2[] Anchors = [new(1.603231f, 2.094468f), new(6.041143f, 7.080126f), new(2.882459f, 3.518061f),
        new(4.266906f, 5.178857f), new(9.041765f, 10.66308f)];

    private readonly SmallNet boxes = new("tiny_face_detector_model"), points = new("face_landmark_68_model");

    /// <summary>Largest first. A photo that lies on its side is not turned here.</summary>
    public List<FoundFace> Find(Picture photo)
    {
        foreach (int side in (int[])[224, 416, 608])
        {
            var found = Boxes(photo, side);
            if (found.Count == 0) continue;
            return [.. found.Select(box => Points(photo, box)).OrderByDescending(static f => f.Width)];
        }
        return [];
    }

    private List<(Vector2 Middle, Vector2 Size, float Score)> Boxes(Picture photo, int side)
    {
        float whole = Math.Max(photo.Width, photo.Height);
        var x = Cut(photo, new Vector2(whole / 2), whole, 0, side, new Vector3(117.001f, 114.697f, 97.404f), 1 / 256f);
        x = SmallNet.Strongest(SmallNet.Leaky(boxes.Conv(x, "conv0", 1, 0, side - 2)), 2);
        for (int i = 1; i <= 5; i++)
            x = SmallNet.Strongest(SmallNet.Leaky(boxes.Separable(x, $"conv{i}", 1, 1, x.Side)), i < 5 ? 2 : 1);
        x = boxes.Conv(x, "conv8", 1, 0, x.Side);
        var found = new List<(Vector2 Middle, Vector2 Size, float Score)>();
        for (int i = 0; i < x.Side * x.Side; i++)
            for (int a = 0; a < 5; a++)
            {
                var cell = x.Cells.AsSpan(i * 25 + a * 5, 5);
                float score = Sigmoid(cell[4]);
                if (score < 0.5f) continue;
                var middle = new Vector2(i % x.Side + Sigmoid(cell[0]), i / x.Side + Sigmoid(cell[1]));
                found.Add((middle * whole / x.Side, new Vector2(MathF.Exp(cell[2]), MathF.Exp(cell[3])) * Anchors[a] * whole / x.Side, score));
            }
        found.Sort(static (a, b) => b.Score.CompareTo(a.Score));
        for (int i = 0; i < found.Count; i++)
            for (int k = found.Count - 1; k > i; k--)
                if (Vector2.Distance(found[i].Middle, found[k].Middle) < 0.5f * Math.Max(found[i].Size.X, found[k].Size.X)) found.RemoveAt(k);
        return found;
    }

    private static float Sigmoid(float x) => 1 / (1 + MathF.Exp(-x));

    /// <summary>Three looks: each sees the face straighter and better in the middle than the one before.</summary>
    private FoundFace Points(Picture photo, (Vector2 Middle, Vector2 Size, float Score) box)
    {
        var (middle, side, turn) = (box.Middle, Math.Max(box.Size.X, box.Size.Y), 0f);
        Vector2[] found = [];
        for (int look = 0; look < 3; look++)
        {
            found = Look(photo, middle, side, turn);
            var eyes = FoundFace.Middle(found, 42, 6) - FoundFace.Middle(found, 36, 6);
            turn = MathF.Atan2(eyes.Y, eyes.X);
            var (cos, sin) = (MathF.Cos(turn), MathF.Sin(turn));
            var level = found.Select(p => new Vector2(p.X * cos + p.Y * sin, p.Y * cos - p.X * sin)).ToArray();
            var (least, most) = (level.Aggregate(Vector2.Min), level.Aggregate(Vector2.Max));
            var centre = (least + most) / 2;
            middle = new Vector2(centre.X * cos - centre.Y * sin, centre.X * sin + centre.Y * cos);
            side = Math.Max(most.X - least.X, most.Y - least.Y) * 1.12f;
        }
        return new FoundFace(found);
    }

    private Vector2[] Look(Picture photo, Vector2 middle, float side, float turn)
    {
        var x = Cut(photo, middle, side, turn, 112, new Vector3(122.782f, 117.001f, 104.298f), 1 / 255f);
        for (int i = 0; i <= 3; i++) x = Dense(x, $"dense{i}", i == 0);
        var mean = new float[x.Depth];
        for (int i = 0; i < x.Cells.Length; i++) mean[i % x.Depth] += x.Cells[i] / (x.Side * x.Side);
        var places = points.Full(mean, "fc");
        var (cos, sin) = (MathF.Cos(turn) * side, MathF.Sin(turn) * side);
        var found = new Vector2[68];
        for (int i = 0; i < 68; i++)
        {
            float u = places[2 * i] - 0.5f, v = places[2 * i + 1] - 0.5f;
            found[i] = middle + new Vector2(u * cos - v * sin, u * sin + v * cos);
        }
        return found;
    }

    private Field Dense(Field x, string name, bool first)
    {
        int side = x.Side / 2;
        var a = SmallNet.Positive(first ? points.Conv(x, name + "/conv0", 2, 0, side) : points.Separable(x, name + "/conv0", 2, 0, side));
        var b = points.Separable(a, name + "/conv1", 1, 1, side);
        var c = points.Separable(SmallNet.Positive(a, b), name + "/conv2", 1, 1, side);
        return SmallNet.Positive(a, b, c, points.Separable(SmallNet.Positive(a, b, c), name + "/conv3", 1, 1, side));
    }

    /// <summary>A turned square of the photo, made smaller; black outside.</summary>
    private static Field Cut(Picture photo, Vector2 middle, float wide, float turn, int side, Vector3 less, float scale)
    {
        var cells = new float[side * side * 3];
        var (cos, sin) = (MathF.Cos(turn), MathF.Sin(turn));
        int fine = Math.Clamp((int)MathF.Ceiling(wide / side), 1, 6);
        Parallel.For(0, side, row =>
        {
            for (int column = 0; column < side; column++)
            {
                var sum = Vector3.Zero;
                for (int i = 0; i < fine * fine; i++)
                {
                    float u = ((column + (i % fine + 0.5f) / fine) / side - 0.5f) * wide, v = ((row + (i / fine + 0.5f) / fine) / side - 0.5f) * wide;
                    int px = (int)MathF.Floor(middle.X + u * cos - v * sin), py = (int)MathF.Floor(middle.Y + u * sin + v * cos);
                    if ((uint)px >= photo.Width || (uint)py >= photo.Height) continue;
                    int at = (py * photo.Width + px) * 4;
                    sum += new Vector3(photo.Pixels[at], photo.Pixels[at + 1], photo.Pixels[at + 2]);
                }
                sum = (sum / (fine * fine) - less) * scale;
                sum.CopyTo(cells, (row * side + column) * 3);
            }
        });
        return new Field(side, 3, cells);
    }
}
