using System.Collections.Concurrent;
using System.Runtime.CompilerServices;

namespace LastOrders.Engine;

/// <summary>
/// Awaited, it lets the world's own clock run on. What comes after it runs on the game's thread, in a frame, also where the wait began
/// between two frames.
/// </summary>
public readonly struct Pause : INotifyCompletion
{
    private readonly float seconds;

    private Pause(float seconds) => this.seconds = seconds;

    public static Pause RealSeconds(float seconds) => new(seconds);

    public bool IsCompleted => false;
    public Pause GetAwaiter() => this;
    public void GetResult() { }
    public void OnCompleted(Action goOn) => World.Current.Routines.Start(new Routine(null, Wait(seconds, goOn)));

    private static IEnumerator<Wait> Wait(float seconds, Action goOn)
    {
        yield return Engine.Wait.RealSeconds(seconds);
        goOn();
    }
}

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
