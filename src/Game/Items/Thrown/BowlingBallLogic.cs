namespace LastOrders;

/// <summary>Too heavy to be thrown far, so it gets a push when it is let go. Rolling it sweeps legs away; flying it takes people along.</summary>
public sealed class BowlingBallLogic : objectController
{
    private const float ReleasePush = 1500, Ground = 2, Felling = 7;

    private bool wasHeld;

    protected override void OnFrame()
    {
        base.OnFrame();
        if (wasHeld && !isGrabbed && rb.OrNull() is { } body) body.AddForce(body.Velocity * ReleasePush);
        wasHeld = isGrabbed;
    }

    protected override Blow BlowOf(Bipedal victim, HitFeedback feedback, Vector3 at)
    {
        var blow = base.BlowOf(victim, feedback, at);
        if (rb.OrNull() is not { } body || body.VelocityBeforeStep.Length() < Felling) return blow;
        blow.Answer = BlowAnswer.Fall;
        if (Physics.Ray(Object.Position, -Vector3.UnitY, Ground, out _, Layers.Mask(Layers.Scene))) blow.Impulse += Vector3.UnitY * blow.Impulse.Length() / 2;
        return blow;
    }
}
