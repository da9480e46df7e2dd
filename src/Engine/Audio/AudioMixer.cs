using System.Collections.Concurrent;

namespace LastOrders.Engine;

/// <summary>
/// Everything that can be heard, mixed to stereo: voices into groups, groups into the master, at the end a limiter. The game
/// thread sets levels and adds voices; whoever wants the sound (the device's thread, a recording) calls <see cref="Fill"/>.
/// </summary>
public sealed class AudioMixer
{
    private const int Block = 128;
    private const float Ceiling = 0.95f;
    private static readonly int Groups = Enum.GetValues<AudioGroup>().Length;

    private readonly ConcurrentQueue<Voice> coming = new();
    private readonly List<Voice> voices = new(128);
    private readonly Dictionary<string, float> levels = new()
    {
        ["MasterVolume"] = 0, ["SFXVolume"] = 0, ["VoiceVolume"] = 0, ["EnvironmentalVolume"] = 0, ["MusicVolume"] = 0,
    };

    private readonly float[][] groupLeft = Blocks(Groups), groupRight = Blocks(Groups);
    private readonly float[] groupGain = [1, 1, 1, 1], wantedGain = [1, 1, 1, 1];
    private readonly float[] left = new float[Block], right = new float[Block], roomSend = new float[Block];
    private readonly float[] scratch = new float[Block], otherScratch = new float[Block];
    private readonly float[] lastLeft = new float[Block], lastRight = new float[Block], ready = new float[Block * 2];
    private volatile Reverb room = new(size: 1, seconds: 0.8f);
    private Ears ears = new(default, Vector3.UnitX, Vector3.UnitZ);
    private float masterGain = 1, wantedMaster = 1, limit = 1, lastPeak;
    private float hush = 1, wantedHush = 1, hushStep = 1; // of everything; the step is that of a block
    private int taken = Block * 2;
    private float spoken; // 0 to 1: rises within 30 ms when somebody speaks, sinks within half a second

    /// <summary>The mixer of the current world.</summary>
    public static AudioMixer Master => World.Current.Sound.Mixer;

    /// <summary>Somebody takes the sound: a device or a recording. Otherwise nothing is mixed.</summary>
    public bool IsHeard { get; set; }

    /// <summary>How much of the room's echo is heard.</summary>
    public float RoomShare { get; set; } = 0.12f;

    /// <summary>How far each group steps back while somebody speaks, in dB.</summary>
    private static float GivesWay(AudioGroup group) => group switch { AudioGroup.Music => 5, AudioGroup.Environmental => 7, AudioGroup.SFX => 2, _ => 0 };

    /// <summary>All but the music comes back from other walls from now on.</summary>
    internal void Enter(Reverb walls, float share) => (room, RoomShare) = (walls, share);

    /// <summary>A named level in dB; false when there is none of that name.</summary>
    public bool TryGetLevel(string name, out float decibels) => levels.TryGetValue(name, out decibels);

    /// <summary>−80 dB and less is silence, +20 the most.</summary>
    public bool SetLevel(string name, float decibels)
    {
        if (!levels.ContainsKey(name)) return false;
        levels[name] = decibels;
        float gain = Gain(decibels);
        if (name == "MasterVolume") wantedMaster = gain;
        else wantedGain[(int)Enum.Parse<AudioGroup>(name.Replace("Volume", ""))] = gain;
        return true;
    }

    /// <summary>Everything fades to a share of its loudness, whatever the levels are.</summary>
    public void Fade(float share, float seconds) => (wantedHush, hushStep) = (share, Block / (AudioClip.Rate * Math.Max(seconds, 0.01f)));

    /// <summary>Writes the next samples, left and right in turn.</summary>
    public void Fill(Span<float> stereo)
    {
        while (stereo.Length > 0)
        {
            if (taken == ready.Length)
            {
                MixBlock();
                taken = 0;
            }
            int count = Math.Min(stereo.Length, ready.Length - taken);
            ready.AsSpan(taken, count).CopyTo(stereo);
            taken += count;
            stereo = stereo[count..];
        }
    }

    internal void Play(Voice voice)
    {
        voice.Clip.PrepareSoon();
        voice.IsMixed = true;
        coming.Enqueue(voice);
    }

    internal void Hear(Vector3 position, Vector3 right, Vector3 forward) => ears = new Ears(position, right, forward);
    internal static float Gain(float decibels) => decibels <= -80 ? 0 : MathF.Pow(10, Math.Min(decibels, 20) / 20);

    private static float[][] Blocks(int count) => [.. Enumerable.Range(0, count).Select(_ => new float[Block])];

    private void MixBlock()
    {
        while (coming.TryDequeue(out var voice)) voices.Add(voice);
        for (int g = 0; g < Groups; g++)
        {
            Array.Clear(groupLeft[g]);
            Array.Clear(groupRight[g]);
        }
        var heardFrom = ears;
        for (int i = voices.Count - 1; i >= 0; i--)
        {
            int group = (int)voices[i].Group;
            if (voices[i].Mix(heardFrom, groupLeft[group], groupRight[group], scratch, otherScratch)) continue;
            voices[i].IsMixed = false;
            voices[i] = voices[^1];
            voices.RemoveAt(voices.Count - 1);
        }
        MixGroups();
        Limit();
    }

    private void MixGroups()
    {
        Array.Clear(left);
        Array.Clear(right);
        Array.Clear(roomSend);
        ListenForSpeech();
        for (int g = 0; g < Groups; g++)
        {
            float wanted = wantedGain[g] * Gain(-GivesWay((AudioGroup)g) * spoken);
            float gain = groupGain[g], step = (wanted - gain) / Block;
            bool echoes = g != (int)AudioGroup.Music;
            for (int i = 0; i < Block; i++, gain += step)
            {
                float l = groupLeft[g][i] * gain, r = groupRight[g][i] * gain;
                left[i] += l;
                right[i] += r;
                if (echoes) roomSend[i] += (l + r) * 0.5f;
            }
            groupGain[g] = wanted;
        }
        room.Add(roomSend, left, right, RoomShare);
        hush += Math.Clamp(wantedHush - hush, -hushStep, hushStep);
        float loudness = wantedMaster * hush, master = masterGain, masterStep = (loudness - master) / Block;
        for (int i = 0; i < Block; i++, master += masterStep)
        {
            left[i] *= master;
            right[i] *= master;
        }
        masterGain = loudness;
    }

    private void ListenForSpeech()
    {
        const float quiet = 0.01f, clear = 0.05f; // far talk leaves the music alone
        const float rises = 0.09f, sinks = 0.006f; // a block
        var (speechLeft, speechRight) = (groupLeft[(int)AudioGroup.Voice], groupRight[(int)AudioGroup.Voice]);
        float sum = 0;
        for (int i = 0; i < Block; i++) sum += speechLeft[i] * speechLeft[i] + speechRight[i] * speechRight[i];
        float heard = Math.Clamp((MathF.Sqrt(sum / (2 * Block)) - quiet) / (clear - quiet), 0, 1);
        spoken += (heard - spoken) * (heard > spoken ? rises : sinks);
    }

    /// <summary>Looks one block ahead: the gain has come down before the loud block is heard, and recovers within 0.13 s.</summary>
    private void Limit()
    {
        float peak = 0;
        for (int i = 0; i < Block; i++) peak = Math.Max(peak, Math.Max(Math.Abs(left[i]), Math.Abs(right[i])));
        float fits = Math.Min(peak > Ceiling ? Ceiling / peak : 1, lastPeak > Ceiling ? Ceiling / lastPeak : 1);
        float next = Math.Min(fits, limit + 0.02f);
        float step = (next - limit) / Block;
        for (int i = 0; i < Block; i++)
        {
            float gain = limit + step * i;
            ready[2 * i] = lastLeft[i] * gain;
            ready[2 * i + 1] = lastRight[i] * gain;
        }
        (limit, lastPeak) = (next, peak);
        left.CopyTo(lastLeft, 0);
        right.CopyTo(lastRight, 0);
    }
}
