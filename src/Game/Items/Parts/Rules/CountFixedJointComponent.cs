namespace LastOrders;

/// <summary>Looks for something near it and waits until enough hangs on that: three balloons lift a man.</summary>
public sealed class CountFixedJointComponent : ItemComponent
{
    public int targetCount = 1;

    /// <summary>Only joints to bodies with this tag; and things with one of these are never looked at.</summary>
    public string tagToFilter = "";
    public string[] tagsToignore = [];

    public float castRadius = 1;
    public uint castLayers = Physics.AllLayers;
    public bool OnlyHostAuthority = true;

    /// <summary>Told once; with the event goes what it hangs on.</summary>
    public EventList OnCountReached = new();
    public ActivationEventType? eventToCall;

    private readonly List<Collider> found = [];
    private SceneObject? target;

    public override void ActivateComponent(bool fromNetwork)
    {
        base.ActivateComponent(fromNetwork);
        target = null;
    }

    protected override void OnFrame()
    {
        if (OnlyHostAuthority && IsGuest) return;
        target = target.OrNull() ?? Find();
        if (target is null || Count(target) < targetCount) return;
        OnCountReached.Invoke();
        OnCountReached.Clear();
        if (eventToCall is { } type) Raise(type, new[] { target });
        Enabled = false;
    }

    private SceneObject? Find()
    {
        found.Clear();
        Physics.OverlapSphere(Object.Position, castRadius, found, castLayers);
        return found.Select(static c => c.Object.Root).FirstOrDefault(root => root != Object.Root && !tagsToignore.Contains(root.Tag));
    }

    private int Count(SceneObject on) => on.GetAllBelow<FixedJoint>().Count(j => tagToFilter == "" || j.Connected?.Object.Tag == tagToFilter);
}
