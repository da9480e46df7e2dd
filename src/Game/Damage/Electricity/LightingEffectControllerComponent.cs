namespace LastOrders;

/// <summary>Strikes whatever an event of its item brings, with one of a few arcs. Each stays until its target has gone too far.</summary>
public sealed class LightingEffectControllerComponent : ItemComponent
{
    public sealed class LightingEffect
    {
        public required LightningConduit lightningConduit;
        public AudioSource? audio;

        public bool isActive { get; internal set; }
        public SceneObject? targetObject { get; internal set; }

        public void DisableLighting()
        {
            lightningConduit.Enabled = false;
            lightningConduit.Clear();
            audio?.Stop();
        }
    }

    /// <summary>Units.</summary>
    public float maxEffectDistance = 8;

    /// <summary>Units from where an arc begins: there glass holds it back.</summary>
    public float reachOfArcs = float.MaxValue;

    public bool hasLimitPerBipedal;

    /// <summary>The first arc on somebody is always allowed.</summary>
    public int limitPerBipedal;

    /// <summary>Their far ends go where their targets go.</summary>
    public List<LightingEffect> effects = [];

    private readonly Dictionary<SceneObject, LightingEffect> objectsToEffects = [];
    private readonly Dictionary<Bipedal, int> effectsInBipedal = [];

    protected override void OnCreated()
    {
        base.OnCreated();
        foreach (var effect in effects) effect.DisableLighting();
    }

    public override void ActivateComponent(object? receivedObject)
    {
        base.ActivateComponent(receivedObject);
        if (Objects(receivedObject) is [var first, ..]) AddEffectToTarget(first);
    }

    public void AddEffectToTarget(SceneObject target)
    {
        if (objectsToEffects.ContainsKey(target) || effects.Find(static effect => !effect.isActive) is not { } free) return;
        if (hasLimitPerBipedal && !TryToAddBipedalLimit(target)) return;
        (free.isActive, free.targetObject) = (true, target);
        objectsToEffects[target] = free;
        free.lightningConduit.Enabled = true;
        free.audio?.Play();
    }

    protected override void OnFrame()
    {
        foreach (var effect in effects)
            if (effect.isActive) CheckLightingEffectDistance(effect);
    }

    private void CheckLightingEffectDistance(LightingEffect effect)
    {
        if (effect.targetObject.OrNull() is not { } target || Vector3.Distance(target.Position, Object.Position) > maxEffectDistance) RemoveEffect(effect);
        else if (effect.lightningConduit.end is { } end)
        {
            var from = effect.lightningConduit.Object.Position;
            var way = target.Position - from;
            end.Position = from + way * MathF.Min(1, reachOfArcs / MathF.Max(way.Length(), 0.001f));
        }
    }

    public void RemoveEffect(LightingEffect targetEffect)
    {
        var target = targetEffect.targetObject;
        if (target is not null) objectsToEffects.Remove(target);
        if (hasLimitPerBipedal) TryToRemoveBipedalLimit(target);
        targetEffect.DisableLighting();
        (targetEffect.isActive, targetEffect.targetObject) = (false, null);
    }

    private bool TryToAddBipedalLimit(SceneObject target)
    {
        if (target.Get<CWRigidBody>()?.ownerBipedal.OrNull() is not { } body) return true;
        if (!effectsInBipedal.TryGetValue(body, out int count)) count = 0;
        else if (count >= limitPerBipedal) return false;
        effectsInBipedal[body] = count + 1;
        return true;
    }

    private void TryToRemoveBipedalLimit(SceneObject? target)
    {
        if (target.OrNull()?.Get<CWRigidBody>()?.ownerBipedal is not { } body || !effectsInBipedal.TryGetValue(body, out int count)) return;
        if (count > 1) effectsInBipedal[body] = count - 1;
        else effectsInBipedal.Remove(body);
    }
}
