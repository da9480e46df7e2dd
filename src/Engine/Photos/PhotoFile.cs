using System.Buffers.Binary;
using System.Runtime.InteropServices;

namespace LastOrders.Engine;

/// <summary>Why a photo can't be used.</summary>
public enum PhotoFault { None, Unreadable, NoPicture, TooBig, Broken }

/// <summary>
/// Reads photos from outside: whatever a folder may hold. Looks at the head of the file first, so that nothing huge is ever unpacked.
/// Works on any thread.
/// </summary>
public static class PhotoFile
{
    public const int MostPixels = 30_000_000, MostBytes = 60_000_000;

    public static PhotoFault Read(string path, out Picture? photo)
    {
        photo = null;
        byte[] data;
        try
        {
            if (new FileInfo(path).Length > MostBytes) return PhotoFault.TooBig;
            data = File.ReadAllBytes(path);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { return PhotoFault.Unreadable; }
        return Read(data, out photo);
    }

    public static PhotoFault Read(byte[] data, out Picture? photo)
    {
        photo = null;
        var (width, height, kind) = PictureFile.Measure(data);
        if (kind is null || width <= 0 || height <= 0) return PhotoFault.NoPicture;
        if ((long)width * height > MostPixels || Math.Max(width, height) > PictureFile.LongestSide) return PhotoFault.TooBig;
        try { photo = Upright(PictureFile.Decode("photo", data), TurnOf(data)); }
        catch (Exception error) when (error is InvalidDataException or OutOfMemoryException) { return PhotoFault.Broken; }
        return PhotoFault.None;
    }

    /// <param name="turn">How the camera was held, as Exif counts it: 1 upright, 3 upside down, 6 and 8 on its side; the others are mirrored, too.</param>
    public static Picture Upright(Picture photo, int turn)
    {
        if (turn <= 1) return photo;
        int w = photo.Width, h = photo.Height, wide = turn >= 5 ? h : w, tall = turn >= 5 ? w : h;
        var from = MemoryMarshal.Cast<byte, uint>(photo.Pixels);
        byte[] bytes = new byte[photo.Pixels.Length];
        var to = MemoryMarshal.Cast<byte, uint>(bytes.AsSpan());
        for (int y = 0; y < tall; y++)
            for (int x = 0; x < wide; x++)
            {
                var (fromX, fromY) = turn switch
                {
                    2 => (w - 1 - x, y),
                    3 => (w - 1 - x, h - 1 - y),
                    4 => (x, h - 1 - y),
                    5 => (y, x),
                    6 => (y, h - 1 - x),
                    7 => (w - 1 - y, h - 1 - x),
                    _ => (w - 1 - y, x),
                };
                to[y * wide + x] = from[fromY * w + fromX];
            }
        return new Picture(photo.Name, wide, tall, bytes);
    }

    /// <summary>A JPEG tells it in one of the notes before its picture.</summary>
    private static int TurnOf(ReadOnlySpan<byte> data)
    {
        if (!data.StartsWith((ReadOnlySpan<byte>)[0xFF, 0xD8])) return 1;
        for (int at = 2; at + 9 < data.Length && data[at] == 0xFF;)
        {
            byte mark = data[at + 1];
            if (mark is 0xD9 or 0xDA) break; // from here on it is picture
            int length = mark == 0xFF ? 1 : 2 + BinaryPrimitives.ReadUInt16BigEndian(data[(at + 2)..]);
            if (mark == 0xE1 && at + length <= data.Length && TurnIn(data.Slice(at + 4, length - 4)) is { } turn) return turn;
            at += length;
        }
        return 1;
    }

    private static int? TurnIn(ReadOnlySpan<byte> exif)
    {
        const int Orientation = 0x0112, EntryLength = 12;
        if (exif.Length < 20 || !exif.StartsWith("Exif\0\0"u8)) return null;
        var notes = exif[6..];
        bool isLittle = notes[0] == 'I';
        long first = isLittle ? BinaryPrimitives.ReadUInt32LittleEndian(notes[4..]) : BinaryPrimitives.ReadUInt32BigEndian(notes[4..]);
        if (first + 2 > notes.Length) return null;
        int count = Short(notes, first, isLittle);
        for (int i = 0; i < count && first + 2 + (i + 1) * EntryLength <= notes.Length; i++)
            if (Short(notes, first + 2 + i * EntryLength, isLittle) == Orientation)
                return Short(notes, first + 10 + i * EntryLength, isLittle) is >= 1 and <= 8 and var found ? found : null;
        return null;
    }

    private static int Short(ReadOnlySpan<byte> notes, long at, bool isLittle) =>
        isLittle ? BinaryPrimitives.ReadUInt16LittleEndian(notes[(int)at..]) : BinaryPrimitives.ReadUInt16BigEndian(notes[(int)at..]);
}
