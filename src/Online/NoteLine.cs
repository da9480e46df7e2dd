using System.Net.WebSockets;

namespace LastOrders.Online;

/// <summary>Notes over a web socket, one a message.</summary>
public sealed class NoteLine(WebSocket socket)
{
    private static readonly TimeSpan ForAnEar = TimeSpan.FromSeconds(10);

    private readonly SemaphoreSlim speaking = new(1);
    private readonly byte[] heard = new byte[Note.Longest + 1];

    /// <summary>Whoever takes nothing in for a while loses his line: others wait until he has heard them.</summary>
    public async Task Say(Note note)
    {
        await speaking.WaitAsync();
        try
        {
            using var end = new CancellationTokenSource(ForAnEar);
            if (socket.State == WebSocketState.Open) await socket.SendAsync(note.Written(), WebSocketMessageType.Text, true, end.Token);
        }
        catch (Exception gone) when (gone is WebSocketException or OperationCanceledException or ObjectDisposedException or IOException) { }
        finally { speaking.Release(); }
    }

    /// <summary>Null when the other side has gone, is silent for too long, or says nonsense.</summary>
    public async Task<Note?> Hear(TimeSpan patience)
    {
        using var end = new CancellationTokenSource(patience);
        int length = 0;
        try
        {
            while (length < heard.Length)
            {
                var part = await socket.ReceiveAsync(heard.AsMemory(length), end.Token);
                length += part.Count;
                if (part.MessageType == WebSocketMessageType.Close) return null;
                if (part.EndOfMessage) return Note.Read(heard.AsSpan(0, length));
            }
        }
        catch (Exception gone) when (gone is WebSocketException or OperationCanceledException or ObjectDisposedException or IOException) { }
        return null;
    }
}
