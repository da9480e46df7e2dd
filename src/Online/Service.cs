using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;
using System.Net.WebSockets;
using System.Threading.Channels;

namespace LastOrders.Online;

/// <summary>A service somewhere in the world, at a web address from the settings. When the line breaks, it is called again and again.</summary>
public sealed class Service : IMeetingPoint
{
    private const int MostWaiting = 200;
    private static readonly TimeSpan Longest = TimeSpan.FromSeconds(30), ForAWord = TimeSpan.FromHours(1);

    private readonly Identity me;
    private readonly Uri address;
    private readonly ConcurrentQueue<Note> heard = new();
    private readonly Channel<Note> toSay = Channel.CreateBounded<Note>(new BoundedChannelOptions(50) { FullMode = BoundedChannelFullMode.DropOldest });
    private readonly CancellationTokenSource leaving = new();

    /// <param name="address">"wss://…"; "ws://…" only reaches this computer's own.</param>
    public Service(Identity me, Uri address)
    {
        if (address.Scheme != "wss" && !(address.Scheme == "ws" && address.IsLoopback)) throw new ArgumentException($"'{address}' has to begin with wss://");
        (this.me, this.address) = (me, address);
        _ = Task.Run(Stay);
    }

    /// <summary>It knows this player, and listens.</summary>
    public bool IsThere { get; private set; }

    public void Say(Note note) => toSay.Writer.TryWrite(note);
    public bool Next([NotNullWhen(true)] out Note? note) => heard.TryDequeue(out note);
    public void Dispose() => leaving.Cancel();

    private async Task Stay()
    {
        for (double pause = 1; !leaving.IsCancellationRequested; pause = Math.Min(pause * 2, Longest.TotalSeconds))
        {
            using var socket = new ClientWebSocket();
            try
            {
                using var patience = CancellationTokenSource.CreateLinkedTokenSource(leaving.Token);
                patience.CancelAfter(TimeSpan.FromSeconds(10));
                await socket.ConnectAsync(address, patience.Token);
                var line = new NoteLine(socket);
                if (await line.Hear(TimeSpan.FromSeconds(10)) is Riddle { Words: { } words })
                {
                    await line.Say(new Proof(me.PublicKey, me.Sign(Reception.Purpose, words)));
                    (IsThere, pause) = (true, 1);
                    await Talk(line, socket);
                }
            }
            catch (Exception gone) when (gone is WebSocketException or OperationCanceledException or IOException) { }
            IsThere = false;
            try { await Task.Delay(TimeSpan.FromSeconds(pause * (0.7 + Random.Shared.NextDouble() * 0.6)), leaving.Token); }
            catch (OperationCanceledException) { }
        }
    }

    private async Task Talk(NoteLine line, ClientWebSocket socket)
    {
        using var over = CancellationTokenSource.CreateLinkedTokenSource(leaving.Token);
        var speaking = Task.Run(async () =>
        {
            try
            {
                await foreach (var note in toSay.Reader.ReadAllAsync(over.Token)) await line.Say(note);
            }
            catch (OperationCanceledException)
            {
                socket.Abort();
            }
        });
        while (await line.Hear(ForAWord) is { } note)
            if (heard.Count < MostWaiting && IsSound(note)) heard.Enqueue(note);
        over.Cancel();
        await speaking;
    }

    private static bool IsSound(Note note) => note switch
    {
        IAmHere here => here.Who?.IsPlausible == true,
        Invitation invitation => invitation.From?.IsPlausible == true,
        Way way => way.Address is { Length: <= 400 },
        IAmGone or Refusal => true,
        _ => false,
    };
}
