using System.Diagnostics.CodeAnalysis;

namespace LastOrders.Online;

/// <summary>Where players' games hear of one another: the own network, or a service in the world. It never waits, and never throws.</summary>
public interface IMeetingPoint : IDisposable
{
    void Say(Note note);

    /// <summary>What has been said since it was last asked, one by one.</summary>
    bool Next([NotNullWhen(true)] out Note? note);
}
