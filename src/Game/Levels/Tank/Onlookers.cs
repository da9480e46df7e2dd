namespace LastOrders;

/// <summary>Whoever stands at the glass for a moment has the fish come to him. They go back when he goes.</summary>
public sealed class Onlookers : Component
{
    private const float Patience = 1, Look = 0.25f; // seconds
    private const float Near = 2.2f, Farthest = 0.8f; // units from the glass, and that the shoal leaves its place

    public required App fishes;

    private float lookedAt, stoodFor;

    protected override void OnFrame()
    {
        if (Time.Now - lookedAt < Look) return;
        lookedAt = Time.Now;
        var (who, nearest) = ((Bipedal?)null, float.MaxValue);
        foreach (var somebody in Bipedal.Known)
            if (AsideAtTheGlass(somebody) is { } aside && aside < nearest) (who, nearest) = (somebody, aside);
        stoodFor = who is null ? 0 : stoodFor + Look;
        fishes.finalPosition = stoodFor > Patience ? new(Math.Clamp(Object.ToLocal(who!.GetRootPosition()).X, -Farthest, Farthest), 0, 0) : default;
        fishes.moveShoal |= fishes.finalPosition != fishes.Shoal;
    }

    /// <summary>How far from its middle.</summary>
    private float? AsideAtTheGlass(Bipedal somebody)
    {
        var at = Object.ToLocal(somebody.GetRootPosition());
        float before = at.Z - fishes.shoalBound2.Z / 2, aside = MathF.Abs(at.X);
        return before is > 0 and < Near && aside < fishes.shoalBound2.X / 2 ? aside : null;
    }
}
