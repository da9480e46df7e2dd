namespace LastOrders;

/// <summary>What is read off the photo besides its colours: beard, eyes, hair.</summary>
internal sealed partial class FacePlate
{
    private float BeardOf(Vector3[] raw, float[] inside)
    {
        float cheeks = Light(Median(raw, inside, static p => p.Y is < 0 and > -0.03f && Math.Abs(p.X) is > 0.025f and < 0.055f));
        float chin = Light(Median(raw, inside, static p => p.Y is < -0.080f and > -0.098f && Math.Abs(p.X) < 0.02f));
        float lip = Light(Median(raw, inside, static p => p.Y is < -0.034f and > -0.045f && Math.Abs(p.X) < 0.02f));
        return Math.Clamp(1 - Math.Max(chin, lip) / cheeks, 0, 1);
    }

    private void MeasureIris(Picture photo, Vector2[] points)
    {
        var found = new List<Vector3>();
        foreach (int first in (int[])[36, 42])
        {
            var middle = FoundFace.Middle(points, first, 6);
            float wide = Vector2.Distance(points[first], points[first + 3]);
            for (int i = 0; i < 60; i++)
            {
                float turn = i * 2.4f, away = wide * (0.10f + 0.06f * (i % 4) / 3f);
                found.Add(Photo.Colour(photo, middle + away * new Vector2(MathF.Cos(turn), MathF.Sin(turn) * 0.7f), 1));
            }
        }
        Iris = Median(found);
    }

    /// <summary>Walks up the forehead until the skin ends. What lies right behind is hair, unless the picture ends there.</summary>
    private void MeasureHair(Picture photo, ThinPlate sheet)
    {
        // Far from its pins a sheet swings: outside of the face places are carried as a plain stretch.
        Vector2 origin = sheet[Vector2.Zero], across = (sheet[new(0.05f, 0)] - sheet[new(-0.05f, 0)]) / 0.1f,
            up = (sheet[new(0, 0.03f)] - sheet[new(0, -0.09f)]) / 0.12f;
        Vector3? At(float x, float y)
        {
            var at = origin + across * x + up * y;
            return Photo.Holds(photo, at) ? Photo.Colour(photo, at, across.Length() * 0.004f) : null;
        }
        List<Vector3> hair = [];
        List<float> lines = [];
        for (int column = -4; column <= 4; column++)
        {
            // The forehead may be lit quite unlike the cheeks: what counts is where it ends, not how bright it is.
            float line = 0;
            if (At(column * 0.009f, 0.050f) is not { } skin) continue;
            if (!IsSkin(skin, Skin, -0.7f, 1.4f, 0.9f)) (skin, line) = (Skin, 0.048f);
            for (float y = 0.050f; y < 0.13f && At(column * 0.009f, y) is { } here; y += 0.002f)
            {
                if (IsSkin(here, skin, -0.5f, 0.5f, 0.5f) && (line == 0 || y - line < 0.010f))   // a lock, a wrinkle
                {
                    (line, skin) = (0, Vector3.Lerp(skin, here, 0.3f));
                    continue;
                }
                if (line == 0) line = y;
                if (y - line is > 0.010f and < 0.026f) hair.Add(here);
            }
            lines.Add(line > 0 ? line : 0.13f);
        }
        if (lines.Count == 0) lines.Add(0.13f);
        lines.Sort();
        Hairline = lines[lines.Count / 2];
        bool sure = hair.Count > 12 && Hairline < 0.12f;
        Hair = sure ? Median(hair, 0.6f) : Vector3.Zero;   // none seen: see Brows
        var tint = Log(Hair);
        float Share(float x, float y)
        {
            int hits = 0;
            for (int i = 0; i < 18; i++)
                if (At((i % 2 * 2 - 1) * (x + i / 2 % 3 * 0.006f), y - i / 6 * 0.008f) is { } c && Vector3.Distance(Log(c), tint) < 0.8f) hits++;
            return sure ? hits / 18f : 0;
        }
        HairAt = (sure ? 1 : 0, Share(0.088f, -0.03f), Share(0.085f, -0.13f));
    }

    private static bool IsSkin(Vector3 c, Vector3 skin, float darkest, float lightest, float hue)
    {
        var off = Log(c) - Log(skin);
        return Light(off) > darkest && Light(off) < lightest && Math.Abs(off.X - off.Z) < hue;
    }
}
