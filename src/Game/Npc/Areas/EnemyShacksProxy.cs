namespace LastOrders;

/// <summary>On open cuffs: whoever is awake and sees a hand come near with them knows what is meant, and fights. Sleepers notice nothing.</summary>
public sealed class EnemyShacksProxy : Component
{
    private const float Near = 2; // units
    private const int EveryFrames = 5;

    private HandCuff cuffs = null!;
    private objectController controller = null!;

    protected override void OnCreated() => (cuffs, controller) = (Get<HandCuff>()!, Get<objectController>()!);

    protected override void OnFrame()
    {
        if (Time.Frame % EveryFrames != 0 || !controller.isGrabbed || cuffs.lockedEnemy is not null
            || GameManager.instance.OrNull() is not { GameState: GameState.Starting or GameState.Fighting } night) return;
        foreach (var patron in night.currentAliveEnemies.ToArray())
            if (patron.Exists() && patron is { isNetworked: false, IsUndisturbed: true } && IsNear(patron)) patron.patience.Quarrel(night);
    }

    private bool IsNear(EnemyBip patron)
    {
        var pose = patron.animator!;
        foreach (string part in (ReadOnlySpan<string>)["torso", "lHand", "rHand"])
            if (Vector3.Distance(pose.Bone(part).Position, cuffs.Tip.Position) < Near) return true;
        return false;
    }
}
