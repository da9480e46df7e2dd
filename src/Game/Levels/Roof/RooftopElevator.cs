namespace LastOrders;

/// <summary>
/// The only way onto the roof and, for most, off it. It opens for whoever stands before it or in it, comes by itself while somebody
/// waits below, and takes the beaten away behind shut doors.
/// </summary>
[Heeds(Layers.PlayerRole, Layers.EnemyRole, Layers.Hands)]
public sealed class RooftopElevator : Component
{
    public static RooftopElevator? instance;

    public required ElevatorDoors doors;
    public AudioClip? ding;

    /// <summary>Seconds between two rides with new patrons when nobody on the roof has called it.</summary>
    public float ride = 4;

    /// <summary>The doors are fully open.</summary>
    public bool isOpen { get; private set; }

    public readonly List<ElevatorActivator> nearbyBodies = [];

    private const float StandsOpen = 3; // seconds, when it has come by itself
    private const float Breath = 0.2f, LongestWait = 10;

    private readonly HashSet<EnemyBip> leaving = [];

    static RooftopElevator() => World.Renews(typeof(RooftopElevator));

    protected override void OnCreated()
    {
        instance = this;
        doors.DoorsAreOpen += () => isOpen = true;
        doors.DoorsAreClosed += () => isOpen = false;
    }

    protected override void OnStart() => Run(BringPatrons());

    protected override void OnDestroyed()
    {
        if (instance == this) instance = null;
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.Get<ElevatorActivator>() is not { } body || nearbyBodies.Contains(body)) return;
        nearbyBodies.Add(body);
        OpenDoor();
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (other.Object.IsTrunk) RemoveFromList(other);
    }

    public void OpenDoor()
    {
        if (!isOpen && !doors.transitioning) SoundManager.instance.OrNull()?.playSound(ding, doors.leftDoor.Position, 1);
        doors.transitioning = true;
    }

    public void CloseDoor() => doors.transitioning = false;

    public void RemoveFromList(Collider other)
    {
        if (other.Object.Get<ElevatorActivator>() is { } body) nearbyBodies.Remove(body);
        nearbyBodies.RemoveAll(static near => !near.Exists());
        if (nearbyBodies.Count == 0) CloseDoor();
    }

    /// <summary>He has stepped in: he waits with his face to the wall until nobody sees him go, or until he is wanted again.</summary>
    public void StartWaitToRemoveFromListCoroutine(Collider other, EnemyBip enemy)
    {
        if (leaving.Add(enemy)) Run(TakeAway(other, enemy));
    }

    private IEnumerator<Wait> TakeAway(Collider other, EnemyBip enemy)
    {
        yield return Wait.Seconds(Breath);
        RemoveFromList(other);
        if (enemy.Exists()) FreezeNPC(enemy);
        yield return Wait.Seconds(0.5f);
        for (float waited = 0; isOpen && waited < LongestWait && GameManager.instance.OrNull()?.Waves.Misses(enemy) != true; waited += Breath)
            yield return Wait.Seconds(Breath);
        leaving.Remove(enemy);
        EnemyOutTheBarPosition.instance.OrNull()?.Remove(enemy);
    }

    public void FreezeNPC(EnemyBip enemy)
    {
        enemy.StopAll();
        enemy.EndWalkToAim();
        enemy.isFreezen = true;
        enemy.startStand(true);
        if (enemy.agent.OrNull() is { } agent) agent.Enabled = false;
    }

    /// <summary>The lift brings the next patron by itself when nobody calls it: those who fell off the roof don't.</summary>
    private IEnumerator<Wait> BringPatrons()
    {
        while (true)
        {
            yield return Wait.Seconds(ride);
            nearbyBodies.RemoveAll(static near => !near.Exists() || !near.Object.IsActive);
            if (nearbyBodies.Count == 0 && GameManager.instance.OrNull() is { GameState: GameState.Fighting, Waves.IsRoomForAnother: true }) OpenDoor();
            else if (nearbyBodies.Count > 0) continue;
            yield return Wait.Seconds(StandsOpen);
            if (nearbyBodies.Count == 0) CloseDoor();
        }
    }
}

/// <summary>Two leaves that slide apart and together. Whatever lies between them opens them again: nobody is squeezed.</summary>
public sealed class ElevatorDoors : Component
{
    public required SceneObject leftDoor, rightDoor;

    /// <summary>The doors are opening.</summary>
    public bool transitioning;

    /// <summary>Units that each leaf moves, and units a second.</summary>
    public float width = 2.7f, speed = 3.4f;

    /// <summary>The opening, in the object's axes.</summary>
    public Vector3 gap = new(5.6f, 6.6f, 1);

    /// <summary>Told once at the end of each way.</summary>
    public event Action? DoorsAreOpen, DoorsAreClosed;

    private const float Patience = 1.2f; // seconds that they wait for what is in the way

    private readonly List<Collider> between = [];
    private Vector3 left, right;
    private float way, wait;

    protected override void OnStart() => (left, right) = (leftDoor.Position, rightDoor.Position);

    protected override void OnStep()
    {
        wait -= World.StepSeconds;
        if (!transitioning && way > 0.02f && wait <= 0 && IsBlocked()) wait = Patience;
        float goal = transitioning || wait > 0 ? 1 : 0, step = speed / width * World.StepSeconds;
        if (way == goal) return;
        way = goal > way ? MathF.Min(goal, way + step) : MathF.Max(goal, way - step);
        var aside = Object.Right * (Eases.InOutSine(way) * width);
        leftDoor.Get<RigidBody>()!.MoveTo(left - aside, leftDoor.Rotation);
        rightDoor.Get<RigidBody>()!.MoveTo(right + aside, rightDoor.Rotation);
        if (way == 1) DoorsAreOpen?.Invoke();
        else if (way == 0) DoorsAreClosed?.Invoke();
    }

    private bool IsBlocked()
    {
        Physics.OverlapBox(Object.Position, new(gap.X * way / 2 + 0.15f, gap.Y / 2 - 0.15f, gap.Z / 2), Object.Rotation, between,
            Layers.Mask(Layers.PropsLayer, Layers.EnemyRole, Layers.PlayerRole, Layers.Character));
        return between.Exists(c => c.Body is not { } body || body.Object != leftDoor && body.Object != rightDoor);
    }
}

/// <summary>Once on everybody's body: a lift opens for it.</summary>
public sealed class ElevatorActivator : Component;
