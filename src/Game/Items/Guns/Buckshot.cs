namespace LastOrders;

/// <summary>One pellet of several: it costs little, and nobody keeps his feet.</summary>
public sealed class Buckshot : objectController
{
    private const float Felling = 15;   // m/s

    protected override Blow BlowOf(Bipedal victim, HitFeedback feedback, Vector3 at)
    {
        var blow = base.BlowOf(victim, feedback, at);
        if (rb.OrNull()?.VelocityBeforeStep.Length() > Felling) blow.Answer = BlowAnswer.Fall;
        return blow;
    }
}
