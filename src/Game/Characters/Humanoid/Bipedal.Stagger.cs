namespace LastOrders;

/// <summary>
/// What a blow does to somebody who keeps his feet: head and chest give way at once, then his weight goes where it was sent, and his
/// feet have to hurry after it.
/// </summary>
public partial class Bipedal
{
    private const float Shrugged = 90;                   // N·s that move nobody from his place
    private const float PerImpulse = 0.06f, Fastest = 16; // units a second for each N·s above that, and at most
    private const float CarriedFor = 0.85f;              // seconds
    private const float Snap = 1.4f, Hips = 0.5f;        // of that speed head and chest have at once, and his hips: the rest is the balance's work
    private const float Hurries = 0.07f;                 // how much quicker his steps are, for each unit a second: else his feet are left behind
    private const float Slack = 0.3f, SlackFor = 0.18f;  // of the strength above his hips, seconds

    private Vector3 carried;
    private float carriedSince;

    /// <param name="impulse">N·s.</param>
    private void Stagger(Vector3 impulse)
    {
        var way = MathLib.Direction(impulse with { Y = 0 });
        float speed = MathF.Min((impulse.Length() - Shrugged) * PerImpulse, Fastest);
        if (characterType != CharacterType.enemy || !isHurting || isFallDown || speed <= 0) return;
        (carried, carriedSince) = (way * speed, Time.Now);
        Hurry(controller!.head, Snap);
        Hurry(controller.torso, Snap);
        Hurry(controller.belly, Hips);
        Hurry(controller.root, Hips);
        Run(GiveWay());

        void Hurry(CWRigidBody segment, float share) =>
            segment.body!.Velocity += way * MathF.Max(0, speed * share - Vector3.Dot(segment.getCMVelocity(), way));
    }

    /// <summary>Neck, trunk and arms hold nothing for a moment: otherwise he takes a blow like a post.</summary>
    private IEnumerator<Wait> GiveWay()
    {
        for (float since = Time.Now; Time.Now < since + SlackFor && !isFallDown;)
        {
            foreach (var muscle in marionette!.Muscles)
                if (!muscle.IsLeg && muscle.Name != "pelvis") muscle.MuscleWeight = Slack;
            yield return Wait.Step;
        }
        if (!isFallDown && Time.Now > standsAgain) controller!.updateState(); // a leg that was struck away stays lame
    }

    /// <summary>Before each step: where his balance shall let him go.</summary>
    private void CarryOn()
    {
        float left = 1 - (Time.Now - carriedSince) / CarriedFor;
        controller!.carried = left > 0 && isHurting && !isFallDown ? carried * left : default;
        if (controller is { carried: var pace, currentState: { } step } && pace != default)
            controller.duration = step.stateTime / (1 + Hurries * pace.Length());
    }
}
