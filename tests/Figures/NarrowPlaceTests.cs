namespace LastOrders.Tests;

public sealed class NarrowPlaceTests
{
    /// <summary>His raised fists would be where the wall is: he draws them in.</summary>
    [Fact]
    public void NobodysArmsAreInTheWallBeforeHim()
    {
        const float Away = 0.75f; // units from his middle
        using var ring = new Ring();
        ring.Put(new(20, 8, 2), new(0, 4, Away + 1));
        var who = ring.Enter();
        who.animator!.Play("IdleDefense");
        ring.Run(0.5f);
        float deepest = 0;
        ring.Watch(3, _ =>
        {
            foreach (string bone in (ReadOnlySpan<string>)["lLowerArm", "rLowerArm", "lHand", "rHand"])
                deepest = MathF.Max(deepest, who.animator.Bone(bone).Position.Z - Away);
        });
        Assert.InRange(deepest, 0, 0.1f);
    }
}
