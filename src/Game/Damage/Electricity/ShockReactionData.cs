namespace LastOrders;

/// <summary>A current goes through the patron: whatever he wants to do, his limbs do something else.</summary>
public sealed class ShockReactionData : SimpleReactionData
{
    private const int Beat = 6; // physics steps from jerk to jerk
    private const float Held = 0.01f; // share of the usual hold that his pose has on him
    private const float Lying = 0.32f; // share of a jerk for somebody whom no feet hold: he would fly

    /// <summary>Units a second that a jerk gives a limb.</summary>
    public float jerks = 46;

    public override void OnReactionStart(EnemyBip _enemy, object[] args)
    {
        base.OnReactionStart(_enemy, args);
        _enemy.Run(Dance(_enemy));
    }

    private IEnumerator<Wait> Dance(EnemyBip dancer)
    {
        dancer.marionette!.Mode = MarionetteMode.Active;
        for (int step = 0; step * World.StepSeconds < AnimationDuration && dancer.reactionSystem.IsReacting; step++)
        {
            Loosen(dancer, true); // in every step: his balance takes hold of him again and again
            if (step % Beat == 0) Jerk(dancer, step / Beat % 2 * 2 - 1);
            yield return Wait.Step;
        }
        if (!dancer.reactionSystem.IsReacting) Loosen(dancer, false);
    }

    private void Jerk(EnemyBip dancer, float side)
    {
        float strength = dancer.isFallDown || dancer.isDead ? jerks * Lying : jerks;
        foreach (var part in dancer.cwRigidBodies)
        {
            float share = part.partType switch { BodyPartType.Arm => 1, BodyPartType.Head => 0.35f, BodyPartType.Leg => 0.5f, _ => 0.12f };
            var way = new Vector3(side + Chance.Range(-0.6f, 0.6f), Chance.Range(-0.2f, 1), Chance.Range(-0.8f, 0.8f));
            part.body.OrNull()?.AddVelocity(way * (strength * share));
        }
    }

    /// <summary>The dancer's feet stay where they are; all above them may be thrown about.</summary>
    private static void Loosen(EnemyBip dancer, bool loose)
    {
        foreach (var muscle in dancer.marionette!.Muscles)
            if (muscle.Body.Get<CWRigidBody>() is { partType: BodyPartType.Arm or BodyPartType.Head or BodyPartType.Body }) muscle.PinWeight = loose ? Held : 1;
    }
}
