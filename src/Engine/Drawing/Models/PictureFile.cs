using System.Collections.Concurrent;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace LastOrders.Engine;

/// <summary>Reads image files; works without a window and on any thread.</summary>
public static class PictureFile
{
    private static readonly ConcurrentDictionary<string, Lazy<Picture>> loaded = new();

    static PictureFile() => Raylib.SetTraceLogLevel(TraceLogLevel.Error);

    /// <summary>A PNG or JPEG below the asset folder, read once. A missing one gives a loud pattern and a logged error.</summary>
    public static Picture Load(string file) => loaded.GetOrAdd(file, static name => new Lazy<Picture>(() => Read(name))).Value;

    internal static unsafe Picture Decode(string name, ReadOnlySpan<byte> content, string extension)
    {
        var image = Raylib.LoadImageFromMemory("." + extension.TrimStart('.').ToLowerInvariant(), content.ToArray());
        if (image.Data is null) throw new InvalidDataException($"the image '{name}' is broken");
        Raylib.ImageFormat(&image, PixelFormat.UncompressedR8G8B8A8);
        var pixels = new byte[image.Width * image.Height * 4];
        Marshal.Copy((nint)image.Data, pixels, 0, pixels.Length);
        var picture = new Picture(name, image.Width, image.Height, pixels);
        Raylib.UnloadImage(image);
        return picture;
    }

    private static Picture Read(string file)
    {
        try { return Decode(file, File.ReadAllBytes(Assets.PathOf(file)), Path.GetExtension(file)); }
        catch (Exception error) when (error is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            Log.Error("Picture", $"'{file}' can't be read: {error.Message}");
            return new Picture(file, 2, 2, [255, 0, 255, 255, 0, 0, 0, 255, 0, 0, 0, 255, 255, 0, 255, 255]);
        }
    }
}
