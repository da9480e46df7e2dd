namespace LastOrders;

/// <summary>Plays a movement three seconds after the start, once.</summary>
public sealed class PlayAnimation : Component
{
    public required Animator animator;
    public string movement = "BarKnuckles";

    private const float Waits = 3; // seconds

    protected override void OnStart() => After(Waits, () => animator.Play(movement));
}
