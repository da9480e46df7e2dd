using System.Collections.Concurrent;

namespace LastOrders.Engine;

/// <summary>Brings awaited work back to the game's thread, where it goes on in the next frame.</summary>
internal sealed class MainThread : SynchronizationContext
{
    private readonly ConcurrentQueue<(SendOrPostCallback Call, object? State)> posted = new();
    private SynchronizationContext? outside;
    private int depth;

    public override void Post(SendOrPostCallback d, object? state) => posted.Enqueue((d, state));
    public override void Send(SendOrPostCallback d, object? state) => d(state);

    public void Enter()
    {
        if (depth++ > 0) return;
        outside = Current;
        SetSynchronizationContext(this);
    }

    public void Leave()
    {
        if (--depth == 0) SetSynchronizationContext(outside);
    }

    public void RunPosted(World world)
    {
        for (int left = posted.Count; left > 0 && posted.TryDequeue(out var next); left--)
        {
            try { next.Call(next.State); }
            catch (Exception error) { world.Report("awaited work", error); }
        }
    }
}
