namespace LastOrders;

/// <summary>Lets a current run from one conductor to the next, one a frame. Where the chain comes near the player, it strikes him.</summary>
public sealed class ConductionShockComponent : ItemComponent
{
    /// <summary>The arc that the player sees; its far end goes to the limb that was struck.</summary>
    public LightningConduit? lightningConduit;

    public Element requiredReceiverElement;

    /// <summary>Units around each conductor.</summary>
    public float spreadingDistance;

    public int maxSpreads = 10, maxSpreadAttempts = 5;

    /// <summary>Seconds from one accepted activation to the next.</summary>
    public float activationDelay = 2;

    public uint layerMask = Physics.AllLayers;

    /// <summary>Gets the limb that was struck.</summary>
    public event Action<SceneObject>? onPlayerShock;

    private const float Reads = 2.5f; // seconds

    private readonly Stack<DamageReceiver> currentReceivers = [];
    private readonly List<Collider> checkColliders = [];
    private float lastActivationTime = float.NegativeInfinity;
    private Routine? routineInstance;

    public override void ActivateComponent(object? target)
    {
        var receiver = target is null ? Get<DamageReceiver>() : GetFromActivationTarget<DamageReceiver>(target); // about nothing else, it is about itself
        if (receiver is null || receiver.element != requiredReceiverElement) return;
        if (Time.Now < lastActivationTime + activationDelay) return;
        lastActivationTime = Time.Now;
        routineInstance?.Stop();
        routineInstance = (baseItem.OrNull() ?? (Component)this).Run(SpreadingRoutine(receiver));
        base.ActivateComponent(target);
    }

    private IEnumerator<Wait> SpreadingRoutine(DamageReceiver receiver)
    {
        currentReceivers.Clear();
        currentReceivers.Push(receiver);
        for (int step = 0; currentReceivers.Count < maxSpreads && step < maxSpreadAttempts; step++)
        {
            if (TrySpreadFromReceiver(currentReceivers.Peek()) is not { } next) yield break;
            currentReceivers.Push(next);
            yield return Wait.Frame;
        }
    }

    /// <summary>The player is looked for first: another conductor beside him must not save him.</summary>
    private DamageReceiver? TrySpreadFromReceiver(DamageReceiver receiver)
    {
        if (!receiver.Exists()) return null;
        Physics.OverlapSphere(receiver.Object.Position, spreadingDistance, checkColliders, layerMask);
        var found = checkColliders.Select(static part => part.Object.GetAbove<DamageReceiver>()).OfType<DamageReceiver>().ToArray();
        if (Array.Find(found, static one => one.Get<CWRigidBody>()?.ownerBipedal.OrNull() is { } body
            && body == PlayerBip.Local) is { } own)
        {
            ShockRoutine(own.Object);
            return null;
        }
        return Array.Find(found, one => one.element == requiredReceiverElement && !currentReceivers.Contains(one));
    }

    private void ShockRoutine(SceneObject target)
    {
        if (lightningConduit is { end: { } end } arc)
        {
            end.Position = target.Position;
            arc.Fire();
        }
        CameraRigs.instance.OrNull()?.ShockFade();
        UseHint.Current?.Tell(YOX_LanguageSystem.GetText("ID_HINT_SHOCK", "Ouch! A shock."), Reads);
        onPlayerShock?.Invoke(target);
    }
}
