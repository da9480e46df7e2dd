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
        var who = Bipedal.Known.Where(IsAtTheGlass).MinBy(somebody => MathF.Abs(Object.ToLocal(somebody.GetRootPosition()).X));
        stoodFor = who is null ? 0 : stoodFor + Look;
        fishes.finalPosition = stoodFor > Patience ? new(Math.Clamp(Object.ToLocal(who!.GetRootPosition()).X, -Farthest, Farthest), 0, 0) : default;
        fishes.moveShoal |= fishes.finalPosition != fishes.Shoal;
    }

    private bool IsAtTheGlass(Bipedal somebody)
    {
        var at = Object.ToLocal(somebody.GetRootPosition());
        float before = at.Z - fishes.shoalBound2.Z / 2;
        return before is > 0 and < Near && MathF.Abs(at.X) < fishes.shoalBound2.X / 2;
    }
}
