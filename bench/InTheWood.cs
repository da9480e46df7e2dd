namespace LastOrders.Bench;

/// <summary>Limbs that stand in furniture or in a wall, where one sees them end.</summary>
internal static class InTheWood
{
    private const float Deep = 0.08f; // units around the middle of a limb

    private static readonly List<Collider> found = [];

    /// <returns>The first limb whose middle line is in something.</returns>
    public static (Muscle Limb, Collider Wood)? Limb(Marionette whose)
    {
        foreach (var muscle in whose.Muscles)
        {
            if (muscle.Body.Get<CapsuleCollider>() is not { } capsule) continue;
            var half = Vector3.Transform(Vector3.UnitY, capsule.Turn) * MathF.Max(0, capsule.Height / 2 - capsule.Radius);
            foreach (float share in (ReadOnlySpan<float>)[-1, 0, 1])
            {
                Physics.OverlapSphere(muscle.Bone.ToWorld(capsule.Center + half * share), Deep, found, Layers.Mask(Layers.Scene));
                foreach (var one in found)
                    if (one is BoxCollider && one.Body is null or { IsKinematic: true, Figure: null } && !one.Object.IsGround && !IsUnderATable(one, muscle))
                        return (muscle, one);
            }
        }
        return null;
    }

    /// <summary>Its box reaches down to the floor, but one sees a plate on a foot.</summary>
    private static bool IsUnderATable(Collider one, Muscle limb) =>
        one.Object.Name.EndsWith("table", StringComparison.OrdinalIgnoreCase) && !one.Object.Name.Contains("pool")
            && limb.Bone.Position.Y < one.Bounds.Max.Y - 0.3f;
}
