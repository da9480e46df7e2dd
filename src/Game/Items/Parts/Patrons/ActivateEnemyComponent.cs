namespace LastOrders;

/// <summary>Wakes whoever dozes where the event is. They stay awake until it is over.</summary>
public sealed class ActivateEnemyComponent : ItemComponent
{
    private readonly HashSet<EnemyBip> woken = [];

    private SceneObject Waker => baseItem.OrNull()?.Object ?? Object;

    public override void ActivateComponent(object? target)
    {
        base.ActivateComponent(target);
        if (target is not IReadOnlyList<SceneObject> found)
        {
            Log.Warn("Item", "No object found");
            return;
        }
        foreach (var thing in found)
        {
            if (thing.Layer != Layers.Character || thing.Get<DisabledCharacterCollision>()?.bip.OrNull() is not { } sleeper) continue;
            woken.Add(sleeper);
            sleeper.ActivateEnemy(Waker, null);
        }
    }

    public override void DeactivateComponent(bool fromNetwork)
    {
        base.DeactivateComponent(fromNetwork);
        foreach (var patron in woken)
            if (patron.Exists()) patron.TryDeactivateEnemy(Waker);
        woken.Clear();
    }
}
