namespace LastOrders;

/// <summary>Whole numbers and sound samples.</summary>
public static class Helpers
{
    private const float shortMaxInverse = 1f / short.MaxValue;

    /// <summary>The remainder, never negative.</summary>
    public static int mod(int k, int n)
    {
        int rest = k % n;
        return rest < 0 ? rest + n : rest;
    }

    /// <summary>The smallest one that isn't below the value.</summary>
    public static int ClosestPowerOfTwo(int value) => value <= 1 ? 1 : (int)BitOperations.RoundUpToPowerOf2((uint)value);

    public static void MapArray<TIn, TOut>(TIn[] input, TOut[] output, Func<TIn, TOut> mapFunc)
    {
        for (int i = 0; i < input.Length; i++) output[i] = mapFunc(input[i]);
    }

    /// <summary>A sample from -1 to 1 as one byte (G.711 A-law), fine where it is quiet.</summary>
    public static byte ALawEncode(float input)
    {
        int sample = Math.Clamp((int)(input * short.MaxValue), short.MinValue, short.MaxValue) >> 3;
        int sign = sample >= 0 ? 0xD5 : 0x55;
        if (sample < 0) sample = -sample - 1;
        int exponent = sample < 32 ? 0 : BitOperations.Log2((uint)sample) - 4;
        int code = sample < 32 ? sample >> 1 : exponent << 4 | sample >> exponent & 0xF;
        return (byte)(code ^ sign);
    }

    public static float ALawDecode(byte input)
    {
        int code = input ^ 0x55;
        int exponent = (code & 0x70) >> 4;
        int sample = (code & 0xF) << 4 | 8;
        if (exponent > 0) sample = sample + 0x100 << exponent - 1;
        return ((code & 0x80) != 0 ? sample : -sample) * shortMaxInverse;
    }
}
