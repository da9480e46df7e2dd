namespace LastOrders;

/// <summary>A blow that can be struck again: how everything of somebody lay and moved a moment before it, for comparing other values.</summary>
public sealed class BlowAgain
{
    private readonly Bipedal whose;
    private readonly CWRBState[] segments;
    private readonly (Vector3 Place, Quaternion Turn) walker;
    private readonly string clip;
    private readonly float time, pin;
    private readonly int state, stance;

    public BlowAgain(Bipedal body)
    {
        whose = body;
        segments = body.character!.getState();
        var animator = body.animator!;
        (walker, clip, time) = ((animator.Object.Position, animator.Object.Rotation), animator.State, animator.NormalizedTime);
        (pin, state, stance) = (body.marionette!.PinWeight, body.getCurrentStateID(), body.controller!.stance);
    }

    /// <summary>Everything lies and moves as it did.</summary>
    public void PutBack()
    {
        if (!whose.Exists()) return;
        (whose.isFallDown, whose.isHurting, whose.hurtFeedback) = (false, false, null);
        whose.controller!.gotoState(state, true, stance);
        whose.animator!.Object.SetPose(walker.Place, walker.Turn);
        whose.animator.Play(clip, 0, time);
        whose.marionette!.PinWeight = pin;
        whose.character!.setState(segments);
    }
}
