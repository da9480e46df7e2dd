namespace LastOrders;

/// <summary>What he does with hands and back beside his movement, and what makes him jump.</summary>
public partial class EnemyBip
{
    private const float Heard = 6, GetsUsedToIt = 8; // units, seconds

    private float calmAgain;

    /// <summary>The hand or claw that drags him.</summary>
    public SceneObject? Holder => dragControllers.Find(static hand => hand.Exists());

    /// <summary>Before he is carried off, with both hands, once: see <see cref="Clutching"/>.</summary>
    public void HoldOn(Vector3 edge, float seconds) => clutching.HoldOn(edge, seconds);

    protected override void OnStep()
    {
        base.OnStep();
        if (!characterIsReady || isNetworked) return;
        if (actingThroughPhysics) clutching.Update();
        else clutching.Land();
    }

    /// <summary>In each frame, parked or not.</summary>
    public void UpdateHands()
    {
        if (!characterIsReady || animator is not { Speed: > 0 }) return;
        weariness.Update();
        atEase.Update();
        touching.Update();
    }

    /// <summary>A shot, a bang, the crack of a whip: every second one who stands near it and thinks of nothing bad jumps.</summary>
    public static void Frighten(Vector3 bang)
    {
        foreach (var patron in Known.OfType<EnemyBip>().ToArray())
            if (patron is { IsFree: true, seating: not { IsSitting: true }, animator: { } body } && Time.Now > patron.calmAgain
                && Vector3.Distance(body.Object.Position, bang) < Heard && Chance.Of(0.5f)) patron.startJump();
    }

    public override void startJump()
    {
        calmAgain = Time.Now + GetsUsedToIt;
        touching.LetGo();
        string before = animator!.State;
        base.startJump();
        Manager.After(Movements.All["Startled"].Seconds, () =>
        {
            if (this.Exists() && State == EnemyState.Hangingout && IsPlaying("Startled")) animator.CrossFadeFixed(before, 0.3f, 0, Chance.Value);
        });
    }
}
