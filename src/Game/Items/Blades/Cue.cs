namespace LastOrders;

/// <summary>A stick that also swings; at a ball on a table it is pushed, tip first.</summary>
public sealed class Cue : Component
{
    protected override void OnContactBegin(Contact contact)
    {
        if (Object.GetAbove<GrabbableEntity>()?.GetCurrentEntityGrabber() is { playerBip.isNetworked: false })
            contact.OtherBody?.Object.Get<CuedBall>()?.Join();
    }
}

/// <summary>
/// A ball on a table. One that a guest's shot has reached rolls on from the same place for everybody, after each knock: a hair's breadth between
/// two peers would otherwise be half a table in the end.
/// </summary>
public sealed class CuedBall : Component
{
    private const float Shot = 12; // seconds that it lasts at most

    private float rollsUntil = float.MinValue;

    private bool IsInShot => Time.Now < rollsUntil;

    /// <summary>The local player has set it rolling.</summary>
    public void Join()
    {
        if (!Conduit.IsGuest || Get<ObjectNetwork>() is not { } network) return;
        rollsUntil = Time.Now + Shot;
        network.LeaveAlone(Shot);
        Run(ZUPUtils.MethodAfter(network.TellPush, Wait.Step)); // by then it rolls as it was pushed
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.OtherBody?.Object.Get<CuedBall>() is { } other && (IsInShot || other.IsInShot)) Join();
    }
}
