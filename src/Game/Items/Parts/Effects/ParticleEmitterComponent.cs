namespace LastOrders;

/// <summary>Sparks, smoke or confetti while it is on.</summary>
public class ParticleEmitterComponent : ItemComponent
{
    public ParticleSystem? particles;

    /// <summary>Instead of one: several that take turns, each busy for so many seconds. With none free nothing is seen.</summary>
    public ParticleSystem[] pooling = [];
    public float timeToReturn = 10;

    /// <summary>Where the thing is that the event is about.</summary>
    public bool playAtPosition;

    /// <summary>Left behind by what it began on.</summary>
    public bool unParent;

    /// <summary>Goes along these points, below its parent, in so many seconds.</summary>
    public SceneObject[] path = [];
    public float pathDuration = 3;

    public bool canActivateFromNetwork = true;

    private readonly Queue<ParticleSystem> _poolingParticles = [];
    private Tween? running;

    protected override void OnCreated()
    {
        base.OnCreated();
        foreach (var one in pooling) _poolingParticles.Enqueue(one);
    }

    public override void ActivateComponent(object? target)
    {
        base.ActivateComponent(target);
        if (playAtPosition && Objects(target) is [var at, ..]) PlayParticles(at.Position);
    }

    public override void ActivateComponent(bool fromNetwork)
    {
        if (fromNetwork && !canActivateFromNetwork) return;
        base.ActivateComponent(fromNetwork);
        if (!playAtPosition) PlayParticles(null);
    }

    public override void DeactivateComponent(bool fromNetwork)
    {
        if (fromNetwork && !canActivateFromNetwork) return;
        base.DeactivateComponent(fromNetwork);
        particles.OrNull()?.Stop();
        running?.Stop();
    }

    public void PlayParticles(Vector3? position)
    {
        if (pooling.Length > 0 && !TryRefreshPool()) return;
        if (particles.OrNull() is not { } system) return;
        var thing = system.Object;
        thing.SetActive(true);
        if (position is { } at) thing.Position = at;
        if (unParent) thing.SetParent(null);
        system.Play();
        if (path.Length < 2) return;
        thing.Position = path[0].Position;
        running = Tween.Path(thing, [.. path.Select(static p => p.Position)], pathDuration);
    }

    private bool TryRefreshPool()
    {
        if (!_poolingParticles.TryDequeue(out var free)) return false;
        particles = free;
        GameManager.instance.OrNull()?.After(timeToReturn, () =>
        {
            free.OrNull()?.Stop();
            _poolingParticles.Enqueue(free);
        });
        return true;
    }
}
