namespace LastOrders.Engine;

/// <summary>
/// Turns a spring (N/m or N·m/rad) and a damper into the solver's terms. The spring is then solved implicitly, so it stays
/// stable at any stiffness.
/// </summary>
internal readonly record struct SpringDamper(float Softness, float Bias)
{
    public static SpringDamper Linear(float spring, float damper) => Of(spring, damper, 1);

    /// <summary>The solver measures a turn by half its angle.</summary>
    public static SpringDamper Angular(float spring, float damper) => Of(spring, damper, 2);

    private static SpringDamper Of(float spring, float damper, float measure)
    {
        float softness = 1 / MathF.Max(1e-6f, damper + PhysicsWorld.SubstepSeconds * spring);
        return new SpringDamper(softness, measure * World.StepSeconds * spring * softness);
    }
}
