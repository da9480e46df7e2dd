namespace LastOrders;

/// <summary>Somebody who waits, and after three seconds lets it be heard.</summary>
public sealed class PlayAnimation : Component
{
    public required Animator animator;
    public string movement = "BarKnuckles";

    private const float Waits = 3; // seconds

    protected override void OnStart() => After(Waits, () => animator.Play(movement));
}
