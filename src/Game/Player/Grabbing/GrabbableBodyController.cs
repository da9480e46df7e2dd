namespace LastOrders;

/// <summary>Lets a patron's parts be grabbed while the player is near, and clears up after him once he is out.</summary>
public sealed class GrabbableBodyController : Component
{
    /// <summary>From the player's head; the distance is looked at this often (seconds).</summary>
    public float cullingRadius = 4, cullingTick = 1;

    /// <summary>The patron's place for the test.</summary>
    public SceneObject? enemyNearArea;

    public GrabbableEntity[] grabbableEntities = [];

    /// <summary>Removed after his last fight.</summary>
    public List<Component> components = [];

    /// <summary>What is seen of him.</summary>
    public View[] renderers = [];

    private Routine? _cullingRoutine;
    private bool _isFinished;

    protected override void OnEnabled() => StartCulling();
    protected override void OnDisabled() => StopCulling();

    public void SetIsGrabbable(bool value)
    {
        foreach (var part in grabbableEntities) part.SetIsGrabbable(value);
    }

    public void StartCulling()
    {
        if (!_isFinished) _cullingRoutine ??= Run(Culling());
    }

    public void StopCulling()
    {
        _cullingRoutine?.Stop();
        _cullingRoutine = null;
    }

    /// <param name="outOfSight">Takes the whole body away as soon as nothing of it is seen any more.</param>
    public void RemoveComponents(float delay, bool outOfSight)
    {
        _isFinished = true;
        StopCulling();
        Run(Remove(delay, outOfSight));
    }

    private IEnumerator<Wait> Culling()
    {
        while (true)
        {
            yield return Wait.Seconds(cullingTick);
            if (GameManager.instance.OrNull()?.playerBip.OrNull()?.GetHeadPoint() is not { } head) continue;
            bool isNear = Vector3.Distance((enemyNearArea.OrNull() ?? Object).Position, head.Object.Position) < cullingRadius;
            foreach (var part in grabbableEntities) part.SetIsEnabled(isNear);
        }
    }

    private IEnumerator<Wait> Remove(float delay, bool outOfSight)
    {
        yield return Wait.Seconds(delay);
        yield return Wait.EndOfFrame;
        foreach (var component in components)
            if (component.Exists()) component.Destroy();
        while (outOfSight && IsSeen()) yield return Wait.Frame;
        if (outOfSight) Object.Destroy();
    }

    private bool IsSeen() => renderers.Any(static r => r.Exists() && r.IsVisible);
}
