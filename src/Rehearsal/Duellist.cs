namespace LastOrders.Rehearsals;

/// <summary>Fights one man with an agent, carefully: guards when he sees a blow coming, and strikes between two of them.</summary>
public sealed class Duellist(AIBip foe, int seed) : Component
{
    private const float ArmsLength = 3.6f, TooNear = 2.2f; // units
    private const float Reaction = 0.28f, Attention = 0.85f, Longer = 0.15f; // seconds, of the blows, seconds

    private readonly Random chance = new(seed);
    private readonly Controls controls = new(isPad: false);
    private Legs? legs;
    private float seenAt, nextBlow, guardsUntil;
    private bool isComing, notices, left;

    protected override void OnDisabled() => controls.LetGo();

    protected override void OnFrame()
    {
        if (!foe.Exists() || CameraRigs.cameraTransform.OrNull() is not { } eye || GameManager.instance?.playerBip is not { isFallDown: false })
        {
            controls.LetGo();
            return;
        }
        bool comes = foe.Blow.SecondsLeft > 0;
        if (comes && !isComing) (seenAt, notices) = (Time.Now, chance.NextSingle() < Attention);
        isComing = comes;
        if (comes && notices && Time.Now > seenAt + Reaction) guardsUntil = Time.Now + Longer;
        bool saves = Time.Now < guardsUntil;
        controls.Hold(DeskAction.Guard, saves);

        var head = foe.getBodyByName("head")!.Object.Position;
        var (aside, up) = Gaze.To(head - Vector3.UnitY * 0.3f);
        controls.Turn(Math.Clamp(aside * 0.22f, -0.07f, 0.07f), Math.Clamp(up * 0.22f, -0.07f, 0.07f));
        float distance = Vector3.Distance(head with { Y = 0 }, eye.Position with { Y = 0 });
        legs ??= new Legs(controls);
        if (distance > ArmsLength && !saves) legs.WalkTo(eye, head, look: false);
        else
        {
            legs.Halt();
            controls.Hold(DeskAction.Back, distance < TooNear);
        }
        if (saves || foe.isFallDown || distance > ArmsLength + 0.3f || MathF.Abs(aside) > 0.25f || Time.Now < nextBlow) return;
        controls.Tap((left = !left) ? DeskAction.LeftFist : DeskAction.RightFist);
        nextBlow = Time.Now + 0.45f + 0.35f * chance.NextSingle();
    }
}
