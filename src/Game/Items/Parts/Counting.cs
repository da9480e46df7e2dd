namespace LastOrders;

/// <summary>Finds a thing near by, looks at it again and again, and tells once when there is enough of something on it.</summary>
public abstract class CountOnThingComponent : ItemComponent
{
    public int targetCount = 1;
    public EventList OnCountReached = new();

    /// <summary>Where it looks for the thing: a ball round this object; unset, its own.</summary>
    public SceneObject? castPosition;
    public float castRadius = 1;
    public uint castLayers = Physics.AllLayers;

    private readonly List<Collider> near = [];

    public int currentCount { get; private set; }
    public SceneObject? target { get; private set; }

    /// <summary>Looks for another one each time it is switched on.</summary>
    protected virtual bool ForgetsTarget => false;

    public override void ActivateComponent(bool fromNetwork)
    {
        base.ActivateComponent(fromNetwork);
        if (ForgetsTarget) target = null;
        Test();
    }

    protected override void OnFrame() => Test();

    protected abstract int Count(SceneObject on);
    protected abstract bool IsTarget(SceneObject thing);

    protected virtual void Reached(SceneObject on) => OnCountReached.Invoke();

    private void Test()
    {
        if (!target.Exists()) target = Find();
        if (target is null) return;
        currentCount = Count(target);
        if (currentCount < targetCount) return;
        Enabled = false;    // until it is switched on the next time
        Reached(target);
    }

    private SceneObject? Find()
    {
        Physics.OverlapSphere((castPosition.OrNull() ?? Object).Position, castRadius, near, castLayers);
        return near.Select(static found => found.Object.Root).FirstOrDefault(IsTarget);
    }
}

/// <summary>Counts what is glued or nailed to something.</summary>
public sealed class CountFixedJointComponent : CountOnThingComponent
{
    /// <summary>Only joints to a body with this tag; empty for any.</summary>
    public string tagToFilter = "";

    public string[] tagsToignore = [];

    /// <summary>Raised with the thing, too.</summary>
    public ActivationEventType? eventToCall;

    /// <summary>Told once in its life, instead of each time.</summary>
    public bool clearCountEventAfterActivation = true;

    /// <summary>Guests leave it to the host.</summary>
    public bool OnlyHostAuthority = true;

    protected override bool ForgetsTarget => true;
    protected override bool IsTarget(SceneObject thing) => !tagsToignore.Contains(thing.Tag);

    protected override int Count(SceneObject on) => OnlyHostAuthority && Conduit.IsGuest ? 0
        : Scenes.FindAll<FixedJoint>().Count(joint => (joint.Object.Root == on || joint.Connected.OrNull()?.Object.Root == on)
            && (tagToFilter == "" || joint.Connected.OrNull()?.Object.Tag == tagToFilter));

    protected override void Reached(SceneObject on)
    {
        base.Reached(on);
        if (clearCountEventAfterActivation) OnCountReached.Clear();
        if (eventToCall is { } type) Raise(type, new[] { on });
    }
}

/// <summary>Counts components of one kind on something: three candles on a cake.</summary>
public sealed class CountTypesComponent : CountOnThingComponent
{
    /// <summary>One of the kind that is counted.</summary>
    public required Type targetType;

    /// <summary>What may be the thing; unset, anything but the area round a patron.</summary>
    public Func<SceneObject, bool>? isTarget;

    protected override bool IsTarget(SceneObject thing) => isTarget?.Invoke(thing) ?? thing.Tag != "enemyNearArea";

    /// <summary>Things that stick to it count as well.</summary>
    protected override int Count(SceneObject on) =>
        OfKind(on) + Scenes.FindAll<Clinging>().Where(part => part.Ground == on).Sum(part => OfKind(part.Object));

    private int OfKind(SceneObject thing) => thing.GetAllBelow<Component>().Count(targetType.IsInstanceOfType);
}
