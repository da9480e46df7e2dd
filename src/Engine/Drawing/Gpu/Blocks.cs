using System.Buffers.Binary;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace LastOrders.Engine;

/// <summary>
/// Packs pictures into blocks of 4 × 4 pixels that graphics cards read as they are. A block is two colours and, for each pixel, one of
/// four steps between them: half a byte a pixel in place of four. Eight blocks are worked on at once, one in each lane of a vector.
/// Compiled fully at the first call: it is needed most while the game starts.
/// </summary>
internal static class Blocks
{
    private const int Pixels = 16, Lanes = 8, Size = 8;

    /// <summary>Colours of eight blocks, 0 to 255.</summary>
    private readonly record struct Colours(Vector256<float> Red, Vector256<float> Green, Vector256<float> Blue)
    {
        public static Colours operator +(in Colours a, in Colours b) => new(a.Red + b.Red, a.Green + b.Green, a.Blue + b.Blue);
        public static Colours operator -(in Colours a, in Colours b) => new(a.Red - b.Red, a.Green - b.Green, a.Blue - b.Blue);
        public static Colours operator *(in Colours a, Vector256<float> b) => new(a.Red * b, a.Green * b, a.Blue * b);
        public static Vector256<float> Dot(in Colours a, in Colours b) => a.Red * b.Red + a.Green * b.Green + a.Blue * b.Blue;
    }

    public static int SizeOf(int width, int height) => (width + 3) / 4 * ((height + 3) / 4) * Size;

    /// <param name="picture">Four bytes a pixel; alpha is lost. At the edges of odd sizes the last pixels are repeated.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static byte[] Pack(byte[] picture, int width, int height)
    {
        var pixels = MemoryMarshal.Cast<byte, uint>(picture);
        var packed = new byte[SizeOf(width, height)];
        int across = (width + 3) / 4;
        Span<Colours> blocks = stackalloc Colours[Pixels];
        for (int row = 0; row * 4 < height; row++)
            for (int column = 0; column < across; column += Lanes)
            {
                for (int i = 0; i < Pixels; i++)
                    blocks[i] = Read(pixels.Slice(Math.Min(row * 4 + i / 4, height - 1) * width, width), column * 4 + i % 4);
                Pack(blocks, packed.AsSpan((row * across + column) * Size, Math.Min(Lanes, across - column) * Size));
            }
        return packed;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Colours Read(ReadOnlySpan<uint> row, int x)
    {
        int last = row.Length - 1;
        var pixels = x + 28 <= last
            ? Vector256.Create(row[x], row[x + 4], row[x + 8], row[x + 12], row[x + 16], row[x + 20], row[x + 24], row[x + 28])
            : Vector256.Create(row[Math.Min(x, last)], row[Math.Min(x + 4, last)], row[Math.Min(x + 8, last)], row[Math.Min(x + 12, last)],
                row[Math.Min(x + 16, last)], row[Math.Min(x + 20, last)], row[Math.Min(x + 24, last)], row[Math.Min(x + 28, last)]);
        var whole = pixels.AsInt32();
        var one = Vector256.Create(255);
        return new(Vector256.ConvertToSingle(whole & one), Vector256.ConvertToSingle(whole >>> 8 & one),
            Vector256.ConvertToSingle(whole >>> 16 & one));
    }

    /// <summary>The colours lie along their main axis, from end to end; then the ends move to where the steps fit best.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void Pack(ReadOnlySpan<Colours> blocks, Span<byte> to)
    {
        Colours middle = default;
        foreach (ref readonly var pixel in blocks) middle += pixel;
        middle *= Vector256.Create(1f / Pixels);
        var axis = MainAxis(blocks, middle);
        Vector256<float> least = default, most = default;
        foreach (ref readonly var pixel in blocks)
        {
            var along = Colours.Dot(pixel - middle, axis);
            least = Vector256.Min(least, along);
            most = Vector256.Max(most, along);
        }
        var (first, second) = (Rounded(middle + axis * most), Rounded(middle + axis * least));
        var steps = Choose(blocks, first, second, out var error);
        var (fitFirst, fitSecond) = Fit(blocks, steps);
        var fitSteps = Choose(blocks, fitFirst, fitSecond, out var fitError);
        var isBetter = Vector256.LessThan(fitError, error).AsInt32();
        Write(Vector256.ConditionalSelect(isBetter, fitFirst, first), Vector256.ConditionalSelect(isBetter, fitSecond, second),
            Vector256.ConditionalSelect(isBetter, fitSteps, steps), to);
    }

    /// <summary>The direction in which the colours differ most; of length 1, or 0 where all are the same.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static Colours MainAxis(ReadOnlySpan<Colours> blocks, in Colours middle)
    {
        Colours red = default, green = default, blue = default;
        foreach (ref readonly var pixel in blocks)
        {
            var away = pixel - middle;
            red += away * away.Red;
            green += away * away.Green;
            blue += away * away.Blue;
        }
        var tiny = Vector256.Create(1e-6f);
        var axis = new Colours(red.Red + tiny, green.Green + tiny, blue.Blue + tiny);
        // Where one colour falls as another rises, the axis points to both sides of grey.
        var blues = Vector256.ConditionalSelect(Vector256.GreaterThan(red.Red, green.Green), red.Blue, green.Blue);
        axis = new(axis.Red, Signed(axis.Green, red.Green), Signed(axis.Blue, blues));
        for (int i = 0; i < 4; i++)
        {
            axis = new(Colours.Dot(red, axis), Colours.Dot(green, axis), Colours.Dot(blue, axis));
            axis *= Vector256<float>.One / Vector256.Max(Vector256.Sqrt(Colours.Dot(axis, axis)), tiny);
        }
        return axis;

        static Vector256<float> Signed(Vector256<float> size, Vector256<float> sign) =>
            Vector256.ConditionalSelect(Vector256.LessThan(sign, Vector256<float>.Zero), -size, size);
    }

    /// <summary>For each pixel how many thirds of the way it lies from the first colour to the second, two bits each.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static Vector256<int> Choose(ReadOnlySpan<Colours> blocks, Vector256<int> first, Vector256<int> second, out Vector256<float> error)
    {
        var from = Shown(first);
        var way = Shown(second) - from;
        var scaled = way * (Vector256.Create(3f) / Vector256.Max(Colours.Dot(way, way), Vector256<float>.One));
        var third = Vector256.Create(1 / 3f);
        var steps = Vector256<int>.Zero;
        error = default;
        for (int i = 0; i < Pixels; i++)
        {
            var away = blocks[i] - from;
            var step = Whole(Colours.Dot(away, scaled), 3);
            steps |= step << i * 2;
            away -= way * (Vector256.ConvertToSingle(step) * third);
            error += Colours.Dot(away, away);
        }
        return steps;
    }

    /// <summary>The two colours whose steps come nearest to the pixels: least squares.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static (Vector256<int> First, Vector256<int> Second) Fit(ReadOnlySpan<Colours> blocks, Vector256<int> steps)
    {
        Vector256<float> near = default, both = default, far = default;
        Colours toFirst = default, toSecond = default;
        for (int i = 0; i < Pixels; i++)
        {
            var second = Vector256.ConvertToSingle(steps >>> i * 2 & Vector256.Create(3)) * Vector256.Create(1 / 3f);
            var first = Vector256<float>.One - second;
            near += first * first;
            both += first * second;
            far += second * second;
            toFirst += blocks[i] * first;
            toSecond += blocks[i] * second;
        }
        var scale = near * far - both * both; // 0 where all pixels are on one step: what comes out then is no better, and not taken
        scale = Vector256<float>.One / Vector256.Max(scale, Vector256.Create(0.01f));
        return (Rounded((toFirst * far - toSecond * both) * scale), Rounded((toSecond * near - toFirst * both) * scale));
    }

    /// <summary>The larger colour stands first, or the block would mean something else. Cards count: first, second, a third, two thirds.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void Write(Vector256<int> firsts, Vector256<int> seconds, Vector256<int> allSteps, Span<byte> to)
    {
        for (int lane = 0; lane * Size < to.Length; lane++)
        {
            var (first, second, steps) = ((uint)firsts[lane], (uint)seconds[lane], (uint)allSteps[lane]);
            if (first == second) steps = 0;
            if (first < second) (first, second, steps) = (second, first, ~steps);
            uint high = steps >> 1 & 0x55555555, low = steps & 0x55555555;
            uint codes = (high ^ low) << 1 | high; // 0 1 2 3 become 0 2 3 1
            BinaryPrimitives.WriteUInt64LittleEndian(to[(lane * Size)..], (ulong)codes << 32 | second << 16 | first);
        }
    }

    /// <summary>Five bits of red, six of green, five of blue.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector256<int> Rounded(in Colours colours) =>
        Whole(colours.Red * (31 / 255f), 31) << 11 | Whole(colours.Green * (63 / 255f), 63) << 5 | Whole(colours.Blue * (31 / 255f), 31);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector256<int> Whole(Vector256<float> figure, float most) =>
        Vector256.ConvertToInt32(Vector256.Min(Vector256.Max(figure, Vector256<float>.Zero), Vector256.Create(most)) + Vector256.Create(0.5f));

    /// <summary>What the card makes of five or six bits.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Colours Shown(Vector256<int> rounded)
    {
        var (red, green, blue) = (rounded >>> 11, rounded >>> 5 & Vector256.Create(63), rounded & Vector256.Create(31));
        return new(Vector256.ConvertToSingle(red << 3 | red >>> 2), Vector256.ConvertToSingle(green << 2 | green >>> 4),
            Vector256.ConvertToSingle(blue << 3 | blue >>> 2));
    }

    /// <summary>What the card will show, four bytes a pixel. For whoever wants to see what was lost.</summary>
    public static byte[] Unpack(byte[] packed, int width, int height)
    {
        var pixels = new byte[width * height * 4];
        for (int y = 0; y < height; y++)
            for (int x = 0; x < width; x++)
            {
                ulong block = BinaryPrimitives.ReadUInt64LittleEndian(packed.AsSpan((y / 4 * ((width + 3) / 4) + x / 4) * Size));
                int second = (int)(block >> 32 + (y % 4 * 4 + x % 4) * 2 & 3) switch { 0 => 0, 1 => 3, 2 => 1, _ => 2 };
                var (from, to) = (Shown(Vector256.Create((int)(block & 0xFFFF))), Shown(Vector256.Create((int)(block >> 16 & 0xFFFF))));
                var colour = (from * Vector256.Create(3f - second) + to * Vector256.Create((float)second)) * Vector256.Create(1 / 3f);
                int at = (y * width + x) * 4;
                pixels[at] = (byte)(colour.Red[0] + 0.5f);
                pixels[at + 1] = (byte)(colour.Green[0] + 0.5f);
                pixels[at + 2] = (byte)(colour.Blue[0] + 0.5f);
                pixels[at + 3] = 255;
            }
        return pixels;
    }
}
