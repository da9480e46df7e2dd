namespace LastOrders.Engine;

/// <summary>
/// One sound on its way through the mixer. The game writes the public side at any time; the mixer owns the rest and lets
/// every change glide over one block, so nothing clicks. One that has ended is used for another sound.
/// </summary>
internal sealed class Voice(AudioClip clip, double startSeconds = 0)
{
    private AudioClip clip = clip;
    private double at = startSeconds * AudioClip.Rate;
    private double ageSeconds;
    private float left, right;       // gains at the end of the last block
    private float lowLeft, lowRight; // memory of the low-pass
    private OpusStream? stream;
    private bool placed;
    private volatile bool stopped, isMixed;

    public AudioClip Clip => clip;
    public AudioGroup Group;
    public float Volume = 1, Pitch = 1, SpatialBlend, MinDistance = 1, MaxDistance = 500, Muffled;
    public Falloff Falloff;
    public Vector3 Place;
    public bool Loop;

    /// <summary>Its own part of the source's volume.</summary>
    public float Share = 1;

    /// <summary>The mixer still has it: nobody else may begin another sound with it.</summary>
    public bool IsMixed { get => isMixed; set => isMixed = value; }

    /// <summary>Another sound, as if it had just been made.</summary>
    public void Begin(AudioClip other, double fromSeconds)
    {
        (clip, at, ageSeconds, stream) = (other, fromSeconds * AudioClip.Rate, 0, null);
        left = right = lowLeft = lowRight = 0;
        placed = stopped = Loop = false;
        Share = 1;
    }

    public void Stop() => stopped = true;

    /// <summary>Counts the game's time for a one-shot; true once it must be over.</summary>
    public bool Outlived(float seconds) => (ageSeconds += seconds * Pitch) >= clip.Seconds;

    /// <summary>Adds one block to its group. False when it has ended.</summary>
    public bool Mix(in Ears ears, float[] toLeft, float[] toRight, float[] scratch, float[] second)
    {
        bool ending = stopped;
        var (newLeft, newRight, openness) = ending ? (0, 0, 1) : Gains(ears);
        if (!placed)
        {
            // a sound that starts at its beginning keeps its attack; one that starts in the middle fades in
            (left, right) = at == 0 ? (newLeft, newRight) : (0, 0);
            placed = true;
            if (ending) return false;
        }

        if (clip is { IsStreamed: true, Packets: null }) return !ending; // still being read: it will begin at its beginning
        bool goesOn = Read(scratch, second, out bool isStereo);
        LowPass(scratch, openness, ref lowLeft);
        if (isStereo) LowPass(second, openness, ref lowRight);
        AddRamp(toLeft, scratch, left, newLeft);
        AddRamp(toRight, isStereo ? second : scratch, right, newRight);
        (left, right) = (newLeft, newRight);
        return goesOn && !ending;
    }

    private (float Left, float Right, float Openness) Gains(in Ears ears)
    {
        float cutoff = 20_000 * MathF.Pow(0.02f, Muffled);
        if (SpatialBlend <= 0) return (Volume, Volume, Openness(cutoff));

        var way = Place - ears.Position;
        float distance = way.Length();
        float far = Math.Max(MaxDistance, MinDistance + 1e-3f);
        float reach = Falloff == Falloff.Linear
            ? Math.Clamp(1 - (distance - MinDistance) / (far - MinDistance), 0, 1)
            : MinDistance / Math.Clamp(distance, MinDistance, far);

        float pan = 0, behind = 0;
        if (distance > 1e-4f)
        {
            var direction = way / distance;
            float outside = Math.Min(1, distance / 1.5f); // inside the head there is no side
            pan = Vector3.Dot(direction, ears.Right) * 0.85f * outside;
            behind = Math.Max(0, -Vector3.Dot(direction, ears.Forward)) * outside;
        }
        var (sin, cos) = MathF.SinCos((pan + 1) * MathF.PI / 4);
        float near = 1 - SpatialBlend, spread = SpatialBlend * reach * 1.41421f;
        cutoff = Math.Min(cutoff, 20_000 / (1 + distance * 0.01f + behind * 0.8f));
        return (Volume * (near + spread * cos), Volume * (near + spread * sin), Openness(cutoff));
    }

    private static float Openness(float cutoff) => 1 - MathF.Exp(-2 * MathF.PI * cutoff / AudioClip.Rate);

    private bool Read(float[] into, float[] second, out bool isStereo)
    {
        isStereo = clip.Packets is not null || clip.Right is not null;
        if (clip.Live is { } live)
        {
            live.Read(into);
            return true;
        }
        if (clip.Packets is { } packets) return (stream ??= new OpusStream(packets)).Read(ref at, Pitch, Loop, into, second);
        double start = at;
        if (clip.Right is { } other) Read(other, start, second);
        return Read(clip.Left, start, into);
    }

    private bool Read(short[]? samples, double from, float[] into)
    {
        at = from;
        if (samples is null) // still being made: time passes all the same
        {
            Array.Clear(into);
            at += Pitch * into.Length;
            return at < clip.Seconds * AudioClip.Rate || Loop;
        }
        int count = samples.Length;
        if (count < 4) return false;
        for (int i = 0; i < into.Length; i++)
        {
            if (at >= count)
            {
                if (!Loop)
                {
                    into.AsSpan(i).Clear();
                    return false;
                }
                at %= count;
            }
            int k = (int)at;
            float f = (float)(at - k);
            float y0 = samples[k];
            if (f == 0) into[i] = y0 * Helpers.shortMaxInverse;
            else
            {
                float before = samples[k > 0 ? k - 1 : Loop ? count - 1 : 0];
                float y1 = samples[Next(k + 1, count)], y2 = samples[Next(k + 2, count)];
                float a = 0.5f * (y1 - before), b = before - 2.5f * y0 + 2 * y1 - 0.5f * y2, c = 0.5f * (y2 - before) + 1.5f * (y0 - y1);
                into[i] = (((c * f + b) * f + a) * f + y0) * Helpers.shortMaxInverse;
            }
            at += Pitch;
        }
        return true;
    }

    private int Next(int k, int count) => k < count ? k : Loop ? k - count : count - 1;

    private static void LowPass(float[] block, float openness, ref float memory)
    {
        if (openness > 0.92f) return;
        float z = memory;
        for (int i = 0; i < block.Length; i++) block[i] = z += openness * (block[i] - z);
        memory = z;
    }

    private static void AddRamp(float[] to, float[] block, float from, float until)
    {
        float step = (until - from) / block.Length;
        for (int i = 0; i < block.Length; i++) to[i] += block[i] * (from + step * i);
    }
}

/// <summary>Where and how the listener's head is.</summary>
internal readonly record struct Ears(Vector3 Position, Vector3 Right, Vector3 Forward);
