using System.Collections.Concurrent;
using Concentus;
using Concentus.Enums;

namespace LastOrders;

/// <summary>
/// Friends hear one another, each from where his head is. The microphone is open only while others are there and the player wants it,
/// and a sign in the view says so. Sound is packed and unpacked on a thread of its own.
/// </summary>
public sealed class VoiceChat : Component
{
    public const int Rate = Microphone.Rate;
    private const int Frame = Rate / 50; // samples in a packet
    private const float Quiet = 0.004f; // nobody means to say that
    private const int MostWaiting = 25, Silent = 10, Late = 50; // packets

    public static VoiceChat? instance;

    private readonly Dictionary<int, Friend> friends = [];
    private readonly ConcurrentQueue<byte[]> packed = new();
    private readonly BlockingCollection<Action> work = new(MostWaiting * Session.Most);
    private readonly float[] frame = new float[Frame];
    private readonly byte[] bytes = new byte[1275];
    private readonly PitchShifter shifter = new(Rate);
    private volatile float pitch = 1; // of the player's own voice; the microphone reads it on a thread of its own
    private IOpusEncoder? encoder;
    private IDisposable? microphone;
    private ushort number;
    private int filled, quietFor;
    private volatile bool hears; // some computers have no microphone, and some only say so after a while
    private bool wasSpeaking; // as the others know it

    private sealed class Friend(int slot)
    {
        public readonly LiveSound Sound = new($"Voice {slot}");
        public readonly IOpusDecoder Decoder = OpusCodecFactory.CreateDecoder(Rate, 1);
        public readonly float[] Unpacked = new float[Frame];
        public AudioSource? From;
        public ushort Last;
    }

    static VoiceChat() => World.Renews(typeof(VoiceChat));

    /// <summary>The player can be heard.</summary>
    public bool IsOpen => microphone is not null && hears;

    /// <summary>The player can be heard just now.</summary>
    public bool IsSpeaking => IsOpen && quietFor < Silent;

    protected override void OnCreated()
    {
        instance = this;
        new Thread(Work) { IsBackground = true, Name = "voices" }.Start();
    }

    protected override void OnDestroyed()
    {
        microphone?.Dispose();
        work.CompleteAdding();
        if (instance == this) instance = null;
    }

    protected override void OnFrame()
    {
        bool isWanted = GameGlobeData.isNetwork && Conduit.Connections.Count > 0 && GameGlobeData.GetMultiplayerChatOn();
        if (isWanted && microphone is null)
        {
            (hears, quietFor) = (false, Silent);
            microphone = Microphone.Open(Listen);
        }
        else if (!isWanted && microphone is not null)
        {
            microphone.Dispose();
            microphone = null;
        }
        pitch = PlayerBip.Local?.Voice?.Pitch ?? 1;
        while (packed.TryDequeue(out byte[]? sound)) Session.Current?.Speak(new VoicePacket(Session.Current.Slot, ++number, sound));
        foreach (var (slot, friend) in friends) Place(slot, friend);
        if (IsSpeaking != wasSpeaking && PlayerBip.Local?.network.OrNull()?.entity is { IsAttached: true } me)
            PlayerTalkingStatus.Post(me, wasSpeaking = IsSpeaking);
    }

    /// <summary>Somebody has said something.</summary>
    internal void Hear(VoicePacket said)
    {
        if (!friends.TryGetValue(said.Slot, out var friend)) friends[said.Slot] = friend = new Friend(said.Slot);
        int step = (short)(said.Number - friend.Last);
        if (step is <= 0 and > -Late && friend.Last != 0) return; // far behind it is somebody else, who has taken his place
        bool isLost = step == 2 && friend.Last != 0;
        friend.Last = said.Number;
        work.TryAdd(() =>
        {
            try
            {
                // a packet also holds a little of the one before
                if (isLost) friend.Sound.Write(friend.Unpacked.AsSpan(0, friend.Decoder.Decode(said.Sound.Span, friend.Unpacked, Frame, true)), Rate);
                friend.Sound.Write(friend.Unpacked.AsSpan(0, friend.Decoder.Decode(said.Sound.Span, friend.Unpacked, Frame, false)), Rate);
            }
            catch (OpusException) { } // nothing that anybody can have said
        });
    }

    private void Work()
    {
        foreach (var task in work.GetConsumingEnumerable()) task();
    }

    /// <summary>On the microphone's thread.</summary>
    private void Listen(ReadOnlySpan<float> heard)
    {
        foreach (float sample in heard)
        {
            frame[filled++] = sample;
            if (filled < Frame) continue;
            (filled, hears) = (0, true);
            float loudest = 0;
            foreach (float one in frame) loudest = Math.Max(loudest, MathF.Abs(one));
            quietFor = loudest < Quiet ? quietFor + 1 : 0;
            if (quietFor > 25 || packed.Count > MostWaiting) continue;
            shifter.Shift(frame, pitch);
            encoder ??= Encoder();
            int length = encoder.Encode(frame, Frame, bytes, bytes.Length);
            if (length > 2) packed.Enqueue(bytes[..length]);
        }
    }

    private static IOpusEncoder Encoder()
    {
        var encoder = OpusCodecFactory.CreateEncoder(Rate, 1, OpusApplication.OPUS_APPLICATION_VOIP);
        (encoder.Bitrate, encoder.Complexity, encoder.UseInbandFEC, encoder.PacketLossPercent, encoder.UseDTX) = (24_000, 5, true, 10, true);
        return encoder;
    }

    /// <summary>Lets the voice come from the friend's body, which is a new one in each place.</summary>
    private static void Place(int slot, Friend friend)
    {
        if (friend.From.Exists()) return;
        var player = GameManager.instance.OrNull()?.players.Find(player => player.OrNull() is { isNetworked: true } his
            && his.network.OrNull()?.state?.multiplayerID == slot);
        if (player?.Voice is not { } from) return;
        friend.From = from;
        from.Clip = friend.Sound.Clip;
        from.Play();
    }
}
