namespace LastOrders;

/// <summary>From a photograph to a painted face: another light, healed, drawn with the cast's own hand.</summary>
internal sealed partial class FacePlate
{
    /// <summary>A lamp from one side, from above, a coloured one: a smooth hill of light, found in the skin and divided away.</summary>
    private void TakeLightAway(Vector3[] raw, float[] inside)
    {
        var tone = Log(Skin);
        var hill = new Vector3[6];
        for (int round = 0; round < 3; round++)
        {
            var rows = new double[6, 9];
            for (int i = 0; i < raw.Length; i += 5)
            {
                var p = PlaceOf(i);
                if (inside[i] < 0.6f || IsFeature(p)) continue;
                var value = Log(raw[i]) - tone;
                var terms = Terms(p);
                var off = value - Sum(hill, terms);
                float weight = 1 / (1 + 12 * off.LengthSquared());   // brows, beard, hair and shine have no say
                for (int a = 0; a < 6; a++)
                {
                    for (int b = 0; b < 6; b++) rows[a, b] += weight * terms[a] * terms[b];
                    for (int c = 0; c < 3; c++) rows[a, 6 + c] += weight * terms[a] * value[c];
                }
            }
            for (int a = 0; a < 6; a++) rows[a, a] += 1e-3;
            Equations.Solve(rows);
            hill = [.. Enumerable.Range(0, 6).Select(i => new Vector3((float)rows[i, 6], (float)rows[i, 7], (float)rows[i, 8]))];
        }
        for (int i = 0; i < raw.Length; i++)
        {
            var p = PlaceOf(i);
            var light = Sum(hill, Terms(Vector2.Clamp(p, new(-0.065f, -0.10f), new(0.065f, 0.07f))));
            raw[i] = Exp(Log(raw[i]) - Vector3.Clamp(light, new(-1.6f), new(1.2f)));
        }

        static float[] Terms(Vector2 p) => [1, p.X * 15, p.Y * 10, p.X * p.X * 225, p.Y * p.Y * 100, p.X * p.Y * 150];
        static Vector3 Sum(Vector3[] hill, float[] terms)
        {
            var sum = Vector3.Zero;
            for (int i = 0; i < 6; i++) sum += hill[i] * terms[i];
            return sum;
        }
    }

    private static bool IsFeature(Vector2 p)
    {
        float x = Math.Abs(p.X);
        return Vector2.Distance(new(x, p.Y), FaceChart.Eye) < 0.021f || p.Y is > 0.030f and < 0.046f && x is > 0.008f and < 0.058f
            || x < 0.028f && p.Y is < -0.044f and > -0.066f || x < 0.018f && p.Y is < -0.018f and > -0.032f;
    }

    /// <summary>A fringe on the forehead, a hat, a collar at the chin: nothing that belongs on skin.</summary>
    private bool[] Odd(Vector3[] raw, float[] inside)
    {
        var odd = new bool[raw.Length];
        var tone = Log(Skin);
        for (int i = 0; i < raw.Length; i++)
        {
            var p = PlaceOf(i);
            var off = Log(raw[i]) - tone;
            float x = Math.Abs(p.X), above = p.Y - (0.0425f - 4.5f * Math.Max(0, x - 0.042f));   // the brows' upper edge
            float limit = above > 0 ? 0.85f - 0.30f * Step(0, 0.008f, above) : x > 0.051f && p.Y > -0.045f ? 0.6f : x > 0.058f || p.Y < -0.098f ? 0.9f : 99;
            odd[i] = inside[i] > 0 && off.Length() > limit;
        }
        return odd;
    }

    /// <summary>Eyes (the head has its own) and what is odd are filled with the colours around them.</summary>
    private void Heal(Vector3[] raw, float[] inside, bool[] odd, bool glasses)
    {
        var hole = new bool[raw.Length];
        float dark = Light(Skin) * 0.82f;
        for (int i = 0; i < raw.Length; i++)    // lashes and creases: the head's own lids have them
        {
            var p = PlaceOf(i);
            float away = Vector2.Distance(new(Math.Abs(p.X), p.Y), FaceChart.Eye - new Vector2(0, 0.002f)), light = Light(raw[i]);
            if (light < dark) raw[i] *= float.Lerp(1, dark / (light + 1e-4f), Step(0.036f, 0.027f, away) * Step(0.0300f, 0.0255f, p.Y));
        }
        for (int i = 0; i < raw.Length; i++)
        {
            var p = PlaceOf(i);
            hole[i] = Vector2.Distance(new(Math.Abs(p.X), p.Y), FaceChart.Eye) < FaceChart.EyeRadius * 0.93f;
            if (glasses) hole[i] |= Math.Abs(p.X) < 0.068f && p.Y is > -0.027f and < 0.0315f && p.Y > -0.027f + 0.9f * Math.Max(0, 0.014f - Math.Abs(p.X));
            for (int dy = -4; dy <= 4 && !hole[i]; dy += 2)
                for (int dx = -4; dx <= 4; dx += 2)
                {
                    int k = i + dy * Wide + dx;
                    if ((uint)k < (uint)odd.Length && odd[k]) { hole[i] = true; break; }
                }
            if (inside[i] <= 0) (hole[i], raw[i]) = (false, Skin);
        }
        Smooth(raw, hole);
    }

    /// <summary>Adds a smooth sheet of colour to the face that makes its border equal the skin's own tone.</summary>
    private void Blend(Vector3[] raw, float[] inside)
    {
        var tone = Log(Skin);
        var sheet = new Vector3[raw.Length];
        var free = new bool[raw.Length];
        for (int i = 0; i < raw.Length; i++)
        {
            free[i] = inside[i] >= 0.5f;
            if (inside[i] is > 0.02f and < 0.5f) sheet[i] = tone - Log(Average(raw, i));
        }
        Smooth(sheet, free);
        for (int i = 0; i < raw.Length; i++)
        {
            raw[i] = Exp(Log(raw[i]) + Vector3.Clamp(sheet[i], new(-0.7f), new(0.7f)));
            cover[i] = inside[i];
        }
    }

    /// <summary>As the cast is painted: broad shadows go, since the game lights the head itself; lines are drawn harder; lips are red.</summary>
    private void Draw(Vector3[] raw)
    {
        var tone = Log(Skin);
        var broad = new Vector3[raw.Length];
        Helpers.MapArray(raw, broad, colour => Log(colour) - tone);
        for (int round = 0; round < 2; round++) broad = Blur(broad, (int)(0.008f / Cell));
        for (int i = 0; i < raw.Length; i++)
        {
            var p = PlaceOf(i);
            var fine = Log(raw[i]) - tone - broad[i];
            float light = Light(fine);
            var hue = fine - new Vector3(light);
            bool brow = p.Y is > 0.029f and < 0.047f && Math.Abs(p.X) is > 0.012f and < 0.058f;   // they carry the mood
            light = light > 0 ? 0.2f * MathF.Tanh(light / 0.2f) : light * (brow ? 1.8f : 1.4f);
            float lips = Step(0.027f, 0.020f, Math.Abs(p.X)) * Step(0.0085f, 0.0050f, Math.Abs(p.Y - FaceChart.Lips + 0.001f) + 0.16f * Math.Abs(p.X));
            float slit = lips * Step(0.0016f, 0.0004f, Math.Abs(p.Y - FaceChart.Lips));
            raw[i] = Exp(tone + broad[i] * 0.85f + hue + new Vector3(light) + lips * new Vector3(-0.05f, -0.30f, -0.28f) - slit
                * new Vector3(0.8f, 1.1f, 1.1f));
        }
    }

    private static Vector3[] Blur(Vector3[] field, int reach)
    {
        var across = new Vector3[field.Length];
        var result = new Vector3[field.Length];
        Parallel.For(0, Tall, row =>
        {
            var sum = (2 * reach + 1) * field[row * Wide];
            for (int k = -reach; k < Wide; k++)
            {
                if (k > -reach) sum += field[row * Wide + Math.Min(k + reach, Wide - 1)] - field[row * Wide + Math.Max(k - reach - 1, 0)];
                if (k >= 0) across[row * Wide + k] = sum / (2 * reach + 1);
            }
        });
        Parallel.For(0, Wide, column =>
        {
            var sum = (2 * reach + 1) * across[column];
            for (int k = -reach; k < Tall; k++)
            {
                if (k > -reach) sum += across[Math.Min(k + reach, Tall - 1) * Wide + column] - across[Math.Max(k - reach - 1, 0) * Wide + column];
                if (k >= 0) result[k * Wide + column] = sum / (2 * reach + 1);
            }
        });
        return result;
    }

    private static Vector3 Average(Vector3[] raw, int at)
    {
        var (sum, count) = (Vector3.Zero, 0);
        for (int dy = -6; dy <= 6; dy += 3)
            for (int dx = -6; dx <= 6; dx += 3)
                if ((uint)(at + dy * Wide + dx) < (uint)raw.Length) (sum, count) = (sum + raw[at + dy * Wide + dx], count + 1);
        return sum / count;
    }

    /// <summary>Fills the free cells like a soap film between the others: coarse first, then finer.</summary>
    private static void Smooth(Vector3[] field, bool[] free)
    {
        for (int step = 16; step >= 1; step /= 2)
            for (int round = 0; round < (step == 1 ? 24 : 40); round++)
                for (int row = 0; row < Tall; row += step)
                    for (int column = 0; column < Wide; column += step)
                    {
                        int i = row * Wide + column;
                        if (!free[i]) continue;
                        var sum = field[row * Wide + Math.Max(column - step, 0)] + field[row * Wide + Math.Min(column + step, Wide - 1)]
                            + field[Math.Max(row - step, 0) * Wide + column] + field[Math.Min(row + step, Tall - 1) * Wide + column];
                        var value = sum / 4;
                        if (step == 1) field[i] = value;
                        else
                            for (int dy = 0; dy < step && row + dy < Tall; dy++)
                                for (int dx = 0; dx < step && column + dx < Wide; dx++)
                                    if (free[i + dy * Wide + dx]) field[i + dy * Wide + dx] = value;
                    }
    }

    /// <summary>Nobody knows how bright the photo's lamp was: skin is brought between the darkest and the fairest there is, and its
    /// hue half way to that of skin in plain light.</summary>
    private void Expose(float lighter)
    {
        float light = Light(Skin), wanted = Math.Clamp(MathF.Pow(light, 0.78f) * 0.80f * lighter, 0.05f, 0.45f);
        var hue = Skin / light;
        float dark = Step(0.30f, 0.06f, wanted);
        var plain = Vector3.Lerp(new(1.55f, 0.87f, 0.62f), new(1.85f, 0.78f, 0.42f), dark);
        var gain = Vector3.Lerp(hue, plain, 0.55f) / hue * (wanted / light);
        Helpers.MapArray(colours, colours, colour => Vector3.Min(colour * gain, new(0.95f)));
        float brighter = wanted / light;   // hair is not as warm as skin: it keeps its hue, a little paler, since bars are lit warmly
        var ash = Hair * brighter;
        (Skin, Iris, Hair, Brows) = (Skin * gain, Iris * gain, Vector3.Lerp(ash, new(Light(ash)), 0.3f), Brows * gain);
    }
}
