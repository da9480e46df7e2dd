namespace LastOrders;

/// <summary>
/// Who has nothing to do costs nothing: his muscles, his agent and his object are switched off, a light collider stands in,
/// and only his picture goes on. A touch, a blow or somebody close wakes him.
/// </summary>
public sealed class Parking(Bipedal whose)
{
    /// <summary>Seconds without anything to do.</summary>
    private const float SettleTime = 2;

    /// <summary>His place. While he is parked there, it keeps others from walking through him.</summary>
    public CharacterSpot? spot;

    private readonly List<SceneObject> keepers = [];
    private float settled;

    /// <summary>Muscles, reach and legs are on: not the same as "is seen".</summary>
    public bool IsAwake { get; private set; } = true;

    /// <summary>Somebody or something near him keeps him awake.</summary>
    public bool IsKeptAwake
    {
        get
        {
            keepers.RemoveAll(static keeper => !keeper.Exists());
            return keepers.Count > 0;
        }
    }

    public void KeepAwake(SceneObject by)
    {
        if (!keepers.Contains(by)) keepers.Add(by);
    }

    /// <returns>False when it didn't keep him awake anyway.</returns>
    public bool LetGo(SceneObject by) => keepers.Remove(by);

    /// <summary>Told in each frame in which he is where he belongs. True when he has been calm for long enough.</summary>
    public bool HasSettled(bool isCalm) => (settled = isCalm ? settled + Time.Delta : 0) > SettleTime;

    public void Unsettle() => settled = 0;

    public void Wake()
    {
        bool wasParked = !whose.Object.ActiveSelf;
        IsAwake = true;
        settled = 0;
        SetReach(true);
        if (whose.agent.Exists()) whose.agent.Enabled = !whose.isNetworked; // a copy doesn't find its own way
        spot.OrNull()?.Object.SetActive(false);
        whose.disabledCharacterColliderObject.OrNull()?.SetActive(false);
        whose.Object.SetActive(true);
        if (wasParked) whose.resetBodyVelocity();
    }

    public void Park()
    {
        IsAwake = false;
        SetReach(false);
        if (whose.agent.Exists()) whose.agent.Enabled = false;
        spot.OrNull()?.Object.SetActive(true);
        whose.Object.SetActive(false);
        whose.disabledCharacterColliderObject.OrNull()?.SetActive(true);
    }

    private void SetReach(bool on)
    {
        if (whose.bipedIK.Exists()) whose.bipedIK.Enabled = on || whose.touching.IsSeen; // a hand on the counter stays there
        if (!whose.lookik.Exists()) return;
        if (!on) whose.lookik.Weight = 0;
        whose.lookik.Enabled = on;
    }
}
