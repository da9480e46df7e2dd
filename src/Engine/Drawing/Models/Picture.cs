using System.Buffers.Binary;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace LastOrders.Engine;

/// <summary>An image in memory: rows from the top, four bytes a pixel.</summary>
public class Picture(string name, int width, int height, Lazy<byte[]> pixels)
{
    private bool? isClear;

    public Picture(string name, int width, int height, byte[] pixels) : this(name, width, height, new Lazy<byte[]>(pixels)) { }

    public string Name { get; } = name;
    public int Width { get; } = width;
    public int Height { get; } = height;
    public byte[] Pixels => pixels.Value;

    /// <summary>Lets something through somewhere.</summary>
    internal bool IsClear => isClear ??= HasAlpha();

    /// <summary>Made ready for the graphics card while its file was read.</summary>
    internal PackedPicture? OnWall { get; set; }
    internal PackedPicture? OnPage { get; set; }

    private bool HasAlpha()
    {
        for (int at = 3; at < Pixels.Length; at += 4)
            if (Pixels[at] < 255) return true;
        return false;
    }
}

/// <summary>Reads image files; works without a window and on any thread.</summary>
public static class PictureFile
{
    private static readonly Library<Picture> Files = new(Read);

    static PictureFile() => Raylib.SetTraceLogLevel(TraceLogLevel.Error);

    /// <summary>A PNG or JPEG below the asset folder, read once. A missing one gives a loud pattern and a logged error.</summary>
    public static Picture Load(string file) => Files.Get(file);

    /// <summary>As a PNG.</summary>
    public static unsafe void Save(string path, Picture picture)
    {
        int length = 0;
        fixed (byte* pixels = picture.Pixels)
        {
            var image = new Image { Data = pixels, Width = picture.Width, Height = picture.Height, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 };
            using var kind = ".png".ToAnsiBuffer();
            sbyte* file = (sbyte*)Raylib.ExportImageToMemory(image, kind.AsPointer(), &length);
            if (file is null) throw new IOException($"'{path}' can't be made.");
            try { File.WriteAllBytes(path, new ReadOnlySpan<byte>(file, length).ToArray()); }
            finally { Raylib.MemFree(file); }
        }
    }

    /// <summary>There is a window. Without one the game's own pictures stay packed until somebody asks for their pixels: hardly anybody does.</summary>
    internal static bool IsWatched { get; set; }

    /// <exception cref="InvalidDataException">It is broken, or too large.</exception>
    internal static Picture Decode(string name, ReadOnlySpan<byte> content)
    {
        var picture = Pack(name, content);
        _ = picture.Pixels;
        return picture;
    }

    /// <summary>One that came with a model. What is wrong with it may show only when it is unpacked.</summary>
    internal static Picture DecodeOwn(string name, ReadOnlySpan<byte> content) => IsWatched ? Decode(name, content) : Pack(name, content);

    private static Picture Pack(string name, ReadOnlySpan<byte> content)
    {
        var (width, height, kind) = Measure(content);
        if (width is <= 0 or > LongestSide || height is <= 0 or > LongestSide)
            throw new InvalidDataException($"the image '{name}' is no PNG or JPEG, or has more than {LongestSide} x {LongestSide} pixels");
        byte[] packed = content.ToArray(); // a part of a model's file would keep the whole file
        return new Picture(name, width, height, new Lazy<byte[]>(() => Unpack(name, packed, kind!)));
    }

    private static unsafe byte[] Unpack(string name, byte[] packed, string kind)
    {
        var image = Raylib.LoadImageFromMemory(kind, packed);
        if (image.Data is null) throw new InvalidDataException($"the image '{name}' is broken");
        Raylib.ImageFormat(&image, PixelFormat.UncompressedR8G8B8A8);
        var pixels = new byte[image.Width * image.Height * 4];
        Marshal.Copy((nint)image.Data, pixels, 0, pixels.Length);
        Raylib.UnloadImage(image);
        return pixels;
    }

    internal const int LongestSide = 8192;

    /// <summary>What its first bytes say, whatever the file is called: a small file can hold an endless picture.</summary>
    internal static (int Width, int Height, string? Kind) Measure(ReadOnlySpan<byte> content)
    {
        if (content.Length > 24 && content.StartsWith((ReadOnlySpan<byte>)[0x89, 0x50, 0x4E, 0x47, 0x0D, 0x0A, 0x1A, 0x0A]))
            return (BinaryPrimitives.ReadInt32BigEndian(content[16..]), BinaryPrimitives.ReadInt32BigEndian(content[20..]), ".png");
        if (!content.StartsWith((ReadOnlySpan<byte>)[0xFF, 0xD8])) return default;
        for (int at = 2; at + 9 < content.Length && content[at] == 0xFF;)
        {
            byte segment = content[at + 1];
            if (segment is >= 0xC0 and <= 0xCF and not (0xC4 or 0xC8 or 0xCC)) // the picture's head, in all its kinds
                return (BinaryPrimitives.ReadUInt16BigEndian(content[(at + 7)..]), BinaryPrimitives.ReadUInt16BigEndian(content[(at + 5)..]), ".jpg");
            at += segment == 0xFF ? 1 : 2 + BinaryPrimitives.ReadUInt16BigEndian(content[(at + 2)..]);
        }
        return default;
    }

    private static Picture Read(string file)
    {
        try { return Decode(file, File.ReadAllBytes(Assets.PathOf(file))); }
        catch (Exception error) // whatever is in that file
        {
            Log.Error("Picture", $"'{file}' can't be read: {error.Message}");
            return new Picture(file, 2, 2, [255, 0, 255, 255, 0, 0, 0, 255, 0, 0, 0, 255, 255, 0, 255, 255]);
        }
    }
}
