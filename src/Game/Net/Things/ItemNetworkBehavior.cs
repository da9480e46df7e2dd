namespace LastOrders;

/// <summary>Something came into one of an item's areas, or left it, as the peer saw it whose area it is.</summary>
/// <param name="Id">The noticing component's place in the item's list.</param>
/// <param name="Target">Null where this peer doesn't have it.</param>
public sealed record ItemOverlap(int Id, SceneObject? Target, bool Enter,
    Vector3 TargetPosition, Quaternion TargetRotation, Vector3 ItemPosition, Quaternion ItemRotation)
{
    /// <summary>Where everybody who isn't a player lives.</summary>
    public bool IsFromHost { get; init; }
}

/// <summary>
/// An item's mouth and ears in a networked game; items that every peer has get one by themselves. Components are switched on every
/// peer alike, each time once: the count tells whether a peer knows it already.
/// </summary>
public sealed class ItemNetworkBehavior : EntityEventListener
{
    private const float Patience = 15; // real seconds until somebody listens

    public BaseItem? baseItem;

    /// <summary>Network poses don't move it: worn things, and what was put into a socket.</summary>
    public bool ignoreNetworkPosition;

    /// <summary>Where it is, is the host's business: a copy doesn't even fall by itself.</summary>
    public bool alwaysFollow;

    /// <summary>Another peer has told.</summary>
    public Action<ItemOverlap>? onOverlapFromNetwork;

    internal bool IsShared => entity is { IsAttached: true };
    private ItemComponent[] Parts => baseItem?.componentsList ?? [];

    protected override void OnCreated() => baseItem ??= Get<BaseItem>();

    /// <summary>A component was switched on here; the count tells the others whether they know it already.</summary>
    /// <param name="id">Its place in the item's list.</param>
    public void CallComponentActivateEvent(int id, int activationNumber)
    {
        if (IsShared) ItemActivateComponent.Post(entity, id, activationNumber);
    }

    /// <inheritdoc cref="CallComponentActivateEvent"/>
    public void CallComponentDeactivateEvent(int id, int activationNumber)
    {
        if (IsShared) ItemDeactivateComponent.Post(entity, id, activationNumber);
    }

    public override void OnEvent(ItemActivateComponent received)
    {
        if (received.IsFromSelf || Parts.ElementAtOrDefault(received.id) is not { } part) return;
        if (!received.IsFromHost && !IsNext(received.activationNumber, part.Activations)) return;
        if (received.activationNumber < 0) part.Activations = Math.Max(part.Activations, -received.activationNumber);
        if (part.Activations >= received.activationNumber) return;
        part.ActivateAsTold(received.activationNumber);
        Trace(part);
    }

    public override void OnEvent(ItemDeactivateComponent received)
    {
        if (received.IsFromSelf || Parts.ElementAtOrDefault(received.id) is not { } part) return;
        if (!received.IsFromHost && !IsNext(received.deactivationNumber, part.Deactivations)) return;
        if (received.deactivationNumber < 0) part.Deactivations = Math.Max(part.Deactivations, -received.deactivationNumber);
        if (part.Deactivations >= received.deactivationNumber) return;
        part.DeactivateComponent(true);
        part.Deactivations = received.deactivationNumber;
        Trace(part);
    }

    /// <summary>Whoever counts too far ahead would be the last who was ever heard.</summary>
    private static bool IsNext(int told, int known) => told >= 0 && told < known + 100;

    private int drawn = -1;

    /// <summary>The host has drawn something for all, like the cup over the pea, or a lamp's colour.</summary>
    public void TellDrawn(int index)
    {
        drawn = index;
        if (IsShared) BaseItemEventControllerRandomIndex.Post(entity, index);
    }

    public override void OnEvent(BaseItemEventControllerRandomIndex received)
    {
        if (received.IsFromHost && !received.IsFromSelf) Parts.OfType<IDrawsLots>().FirstOrDefault()?.ShowDrawn(received.Index);
    }

    private void Trace(ItemComponent part)
    {
        if (SettingsManager.instance.enableItemComponentEventDebug)
            Log.Info("Items", $"{Object.Name}: {part.GetType().Name} is {(part.isActivated ? "on" : "off")}, says another peer");
    }

    /// <summary>
    /// Whoever comes later gets one character for each component: 1 is on. How often each was switched comes below 0, as news that switches nothing:
    /// without it nobody would believe what he does.
    /// </summary>
    protected internal override void Met(Connection newcomer)
    {
        if (drawn >= 0)
        {
            var draw = BaseItemEventControllerRandomIndex.Create(entity);
            (draw.Index, draw.TargetConnection) = (drawn, newcomer);
            draw.Send();
        }
        if (!Array.Exists(Parts, static part => part.Activations > 0)) return;
        var told = ItemActivatedComponents.Create(entity);
        told.ActivationStateSequence = string.Concat(Parts.Select(static part => part.isActivated ? '1' : '0'));
        told.TargetConnection = newcomer;
        told.Send();
        foreach (var part in Parts)
        {
            if (part.Activations == 0) continue;
            var on = ItemActivateComponent.Create(entity);
            (on.id, on.activationNumber, on.TargetConnection) = (part.localID, -part.Activations, newcomer);
            on.Send();
            if (part.Deactivations == 0) continue;
            var off = ItemDeactivateComponent.Create(entity);
            (off.id, off.deactivationNumber, off.TargetConnection) = (part.localID, -part.Deactivations, newcomer);
            off.Send();
        }
    }

    public override void OnEvent(ItemActivatedComponents received)
    {
        if (received.IsFromSelf) return;
        foreach (var (part, state) in Parts.Zip(received.ActivationStateSequence ?? ""))
        {
            if (state == '1' && !part.isActivated) part.FindOn();
            if (state == '0' && part.Activations > 0) part.DeactivateComponent(true);
        }
    }

    public void SendItemTriggerOverlap(ItemOverlap overlap)
    {
        if (IsShared) ItemTriggerOverlap.Post(entity, overlap.Id, 0, overlap.Target.OrNull()?.GetAbove<ConduitEntity>(), overlap.Target?.Name ?? "",
            overlap.TargetPosition, overlap.TargetRotation, overlap.ItemPosition, overlap.ItemRotation, overlap.Enter);
    }

    public override void OnEvent(ItemTriggerOverlap received)
    {
        if (received.IsFromSelf) return;
        var target = Target(received.targetEntity.OrNull()?.Object, received.targetName ?? "");
        Run(Tell(new(received.id, target, received.enter, received.targetObjectPosition, received.targetObjectRotation, received.baseItemPosition,
            received.baseItemRotation)
        {
            IsFromHost = received.IsFromHost,
        }));
    }

    /// <summary>Of people a limb, and not the bone of that name.</summary>
    private static SceneObject? Target(SceneObject? whole, string name) =>
        whole?.GetBelow<Bipedal>()?.getBodyByName(name)?.Object ?? (whole is null ? null : ZUPUtils.FindInChildren(whole, name));

    private IEnumerator<Wait> Tell(ItemOverlap overlap)
    {
        if (onOverlapFromNetwork is null) yield return ConduitUtils.Until(() => onOverlapFromNetwork is not null, Patience);
        onOverlapFromNetwork?.Invoke(overlap);
    }

    /// <summary>It matters to everybody where it is, in every moment.</summary>
    public void SetIgnoreMultiplayerIdle(bool value)
    {
        alwaysFollow = value;
        if (entity is { } shared) shared.UpdateRate = value ? 1 : ConduitEntity.TicksPerThing;
    }
}
