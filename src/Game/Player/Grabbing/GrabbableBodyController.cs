namespace LastOrders;

/// <summary>Lets a patron's parts be grabbed while the player is near, and clears up after him once he is out.</summary>
public sealed class GrabbableBodyController : Component
{
    /// <summary>From the player's head; the distance is looked at this often (seconds).</summary>
    public float cullingRadius = 4, cullingTick = 1;

    /// <summary>The patron's place for the test.</summary>
    public SceneObject? enemyNearArea;

    public GrabbableEntity[] grabbableEntities = [];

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

    /// <summary>Takes away all that makes the patron solid: he lies as he lay, and costs nothing any more.</summary>
    /// <param name="outOfSight">The rest goes as soon as nothing of it is seen any more.</param>
    public void RemoveComponents(float delay, bool outOfSight)
    {
        _isFinished = true;
        StopCulling();
        GameManager.instance!.Run(Remove(grabbableEntities[0].enemyBip!, delay, outOfSight)); // it outlives his body
    }

    private IEnumerator<Wait> Culling()
    {
        while (true)
        {
            yield return Wait.Seconds(cullingTick);
            if (PlayerBip.Local?.GetHeadPoint() is not { } head) continue;
            bool isNear = Vector3.Distance((enemyNearArea.OrNull() ?? Object).Position, head.Object.Position) < cullingRadius;
            foreach (var part in grabbableEntities) part.SetIsEnabled(isNear);
        }
    }

    private static IEnumerator<Wait> Remove(EnemyBip who, float delay, bool outOfSight)
    {
        yield return Wait.Seconds(delay);
        yield return Wait.EndOfFrame;
        if (!who.Exists()) yield break;
        if (who is { isNetworked: true, network: { } line }) line.Enabled = false; // the host has no more to say about him
        who.animator!.Object.SetActive(false); // before his muscles, or his picture would get up
        who.Object.SetActive(false);
        who.Object.Get<EnemyControlManager>()?.Destroy();
        while (outOfSight && who.Exists() && (who.animator.View.IsVisible || Sight.IsBeforeAFriend(who.animator.View.Bounds))) yield return Wait.Frame;
        if (outOfSight && who.Exists() && !who.isNetworked) who.Object.Root.Destroy();
    }
}
