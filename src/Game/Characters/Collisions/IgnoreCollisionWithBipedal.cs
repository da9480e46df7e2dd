namespace LastOrders;

/// <summary>This collider passes through a body, as soon as the body is ready.</summary>
public sealed class IgnoreCollisionWithBipedal : Component
{
    /// <summary>Empty means whoever it belongs to.</summary>
    public Bipedal? bipedal;

    protected override void OnCreated() => bipedal ??= Object.Root.GetBelow<Bipedal>(inactive: true);
    protected override void OnStart() => Run(WaitForBody());

    private IEnumerator<Wait> WaitForBody()
    {
        yield return Wait.Until(() => bipedal is { characterIsReady: true });
        bipedal!.SetObjectIgnoreCollisionWithPuppet(Get<Collider>(), true);
    }
}
