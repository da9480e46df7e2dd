namespace LastOrders.Engine;

/// <summary>Small sums that many need.</summary>
public static class Helpers
{
    /// <summary>What a sample of 16 bits is worth.</summary>
    public const float shortMaxInverse = 1f / short.MaxValue;

    /// <summary>The remainder, also of what lies below 0: always one of 0 to n - 1.</summary>
    public static int mod(int k, int n) => (k % n + n) % n;

    /// <summary>The smallest one that isn't below a value.</summary>
    public static int ClosestPowerOfTwo(int value) => (int)BitOperations.RoundUpToPowerOf2((uint)Math.Max(1, value));

    /// <summary>Into the same places of a list that is at least as long; it may be the same one.</summary>
    public static void MapArray<TIn, TOut>(TIn[] input, TOut[] output, Func<TIn, TOut> mapFunc)
    {
        for (int i = 0; i < input.Length; i++) output[i] = mapFunc(input[i]);
    }

    // A-law, as telephones have it (G.711): a sign, three bits for the size, and four for what is left of it; every other bit is turned over.

    private const int Flipped = 0x55, Positive = 0x80;

    /// <summary>A sample from -1 to 1 in 8 bits: quiet ones are kept more exactly than loud ones.</summary>
    public static byte ALawEncode(float input)
    {
        int sample = Math.Clamp((int)(input * short.MaxValue), short.MinValue, short.MaxValue);
        int size = (sample < 0 ? ~sample : sample) >> 3, segment = Math.Max(0, BitOperations.Log2((uint)size) - 4);
        return (byte)((segment << 4 | size >> Math.Max(1, segment) & 15 | (sample < 0 ? 0 : Positive)) ^ Flipped);
    }

    public static float ALawDecode(byte input)
    {
        int bits = input ^ Flipped, segment = bits >> 4 & 7, size = (bits & 15) << 4 | 8; // the middle of its range
        if (segment > 0) size = size + 256 << segment - 1;
        return ((bits & Positive) != 0 ? size : -size) * shortMaxInverse;
    }
}
