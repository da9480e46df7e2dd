namespace LastOrders;

/// <summary>Where a venue gives its patrons several places, each beating moves them on to the next; only the last one counts.</summary>
public partial class EnemyBip
{
    public event Action? OnMoveToNextSpot;

    private readonly List<CharacterSpot> spotList = [];

    public void AddSpot(CharacterSpot place) => spotList.Add(place);

    /// <summary>The last one stays his.</summary>
    public void RemoveSpot(CharacterSpot place)
    {
        if (spotList.Count < 2) return;
        spotList.Remove(place);
        spotList.RemoveAll(static s => !s.Exists());
    }

    public void UpdateOriginalSpot()
    {
        if (ClosestSpot() is not { } closest) return;
        spot = closest;
        SetOriginalTransform(closest.Object.Position, closest.Object.Rotation, PositionOnGround.snapTo);
    }

    /// <summary>He sets off as soon as he is up again.</summary>
    public void MoveToNextSpot()
    {
        femaleRunningAway = false;
        stopCombat = true;
        if (ClosestSpot() is { } lost) RemoveSpot(lost);
        UpdateOriginalSpot();
        Manager.Quarrel.specialSpawnDefeatedEnemies++;
        Manager.Quarrel.UpdateAggressionString();
        StopAll();
        SetState(EnemyState.ChangingSpot, false);
        OnMoveToNextSpot?.Invoke();
        SetHealthToFull();
    }

    private CharacterSpot? ClosestSpot() =>
        spotList.Where(static s => s.Exists()).MinBy(s => Vector3.Distance(s.Object.Position, animator!.Object.Position));
}
