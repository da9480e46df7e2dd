using System.Text.Json;

namespace LastOrders.Engine;

/// <summary>Numbers over a flat picture: <paramref name="Depth"/> of them for each place.</summary>
internal sealed record Field(int Side, int Depth, float[] Cells);

/// <summary>A small trained network: its figures, a byte each in the file, and the few kinds of layers that it needs.</summary>
internal sealed class SmallNet
{
    private readonly Dictionary<string, (int[] Shape, float[] Figures)> layers = [];

    public SmallNet(string name)
    {
        var data = File.ReadAllBytes(Assets.PathOf($"faces/{name}.bin"));
        using var list = JsonDocument.Parse(File.ReadAllText(Assets.PathOf($"faces/{name}-weights_manifest.json")));
        int at = 0;
        foreach (var entry in list.RootElement[0].GetProperty("weights").EnumerateArray())
        {
            int[] shape = [.. entry.GetProperty("shape").EnumerateArray().Select(static n => n.GetInt32())];
            var packing = entry.GetProperty("quantization");
            float scale = packing.GetProperty("scale").GetSingle(), least = packing.GetProperty("min").GetSingle();
            var figures = new float[shape.Aggregate(1, static (a, b) => a * b)];
            for (int i = 0; i < figures.Length; i++) figures[i] = data[at++] * scale + least;
            layers[entry.GetProperty("name").GetString()!] = (shape, figures);
        }
    }

    /// <summary>Every place of the result looks at <c>size × size</c> places.</summary>
    public Field Conv(Field x, string name, int stride, int border, int side)
    {
        var (shape, filters) = layers[name + "/filters"];
        return Add(x, filters, shape[0], shape[3], stride, border, side, layers[name + "/bias"].Figures);
    }

    /// <summary>First each number among its neighbours, then all numbers of a place together.</summary>
    public Field Separable(Field x, string name, int stride, int border, int side)
    {
        var filter = layers[name + "/depthwise_filter"].Figures;
        var (shape, mix) = layers[name + "/pointwise_filter"];
        int depth = x.Depth;
        var middle = new float[side * side * depth];
        Parallel.For(0, side, row =>
        {
            for (int column = 0; column < side; column++)
            {
                var sum = middle.AsSpan((row * side + column) * depth, depth);
                for (int i = 0; i < 9; i++)
                {
                    int fy = row * stride + i / 3 - border, fx = column * stride + i % 3 - border;
                    if ((uint)fy >= x.Side || (uint)fx >= x.Side) continue;
                    var from = x.Cells.AsSpan((fy * x.Side + fx) * depth, depth);
                    var share = filter.AsSpan(i * depth, depth);
                    for (int c = 0; c < depth; c++) sum[c] += from[c] * share[c];
                }
            }
        });
        return Add(new Field(side, depth, middle), mix, 1, shape[3], 1, 0, side, layers[name + "/bias"].Figures);
    }

    public float[] Full(float[] x, string name)
    {
        var (shape, weights) = layers[name + "/weights"];
        return Add(new Field(1, x.Length, x), weights, 1, shape[1], 1, 0, 1, layers[name + "/bias"].Figures).Cells;
    }

    private static Field Add(Field x, float[] filters, int size, int depth, int stride, int border, int side, float[] bias)
    {
        var cells = new float[side * side * depth];
        Parallel.For(0, side, row =>
        {
            for (int column = 0; column < side; column++)
            {
                var sum = cells.AsSpan((row * side + column) * depth, depth);
                bias.CopyTo(sum);
                for (int i = 0; i < size * size; i++)
                {
                    int fy = row * stride + i / size - border, fx = column * stride + i % size - border;
                    if ((uint)fy >= x.Side || (uint)fx >= x.Side) continue;
                    for (int c = 0; c < x.Depth; c++)
                    {
                        float value = x.Cells[(fy * x.Side + fx) * x.Depth + c];
                        if (value != 0) Accumulate(sum, filters.AsSpan((i * x.Depth + c) * depth, depth), value);
                    }
                }
            }
        });
        return new Field(side, depth, cells);
    }

    private static void Accumulate(Span<float> sum, ReadOnlySpan<float> share, float value)
    {
        int i = 0, step = Vector<float>.Count;
        for (; i <= sum.Length - step; i += step) (new Vector<float>(sum[i..]) + new Vector<float>(share[i..]) * value).CopyTo(sum[i..]);
        for (; i < sum.Length; i++) sum[i] += share[i] * value;
    }

    public static Field Strongest(Field x, int stride)
    {
        int side = (x.Side + stride - 1) / stride;
        var cells = new float[side * side * x.Depth];
        for (int row = 0; row < side; row++)
            for (int column = 0; column < side; column++)
                for (int c = 0; c < x.Depth; c++)
                {
                    float most = float.MinValue;
                    for (int i = 0; i < 4; i++)
                    {
                        int fy = row * stride + i / 2, fx = column * stride + i % 2;
                        if (fy < x.Side && fx < x.Side) most = Math.Max(most, x.Cells[(fy * x.Side + fx) * x.Depth + c]);
                    }
                    cells[(row * side + column) * x.Depth + c] = most;
                }
        return new Field(side, x.Depth, cells);
    }

    public static Field Leaky(Field x)
    {
        foreach (ref float cell in x.Cells.AsSpan()) if (cell < 0) cell *= 0.1f;
        return x;
    }

    public static Field Positive(params ReadOnlySpan<Field> sheets)
    {
        var cells = (float[])sheets[0].Cells.Clone();
        foreach (var more in sheets[1..])
            for (int i = 0; i < cells.Length; i++) cells[i] += more.Cells[i];
        foreach (ref float cell in cells.AsSpan()) if (cell < 0) cell = 0;
        return sheets[0] with { Cells = cells };
    }
}
