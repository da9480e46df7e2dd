namespace LastOrders;

/// <summary>
/// One leaf of the way out. Open, it hangs free: it can be pushed, pulled, and slammed at people. Once somebody big is
/// announced it shuts behind the last patron who leaves, and never on a player: whoever is still
/// outside is let in first. It opens when he is beaten.
/// </summary>
public sealed class EntranceDoor : Component
{
    /// <summary>Degrees about its hinge, from how it was hung.</summary>
    public float openRotation = -90, closedRotation;

    /// <summary>Seconds.</summary>
    public float openTime = 0.5f;

    public AudioClip? slam;

    /// <summary>What it hangs from while it is free, by what hands take it, and what keeps walkers away while it is shut.</summary>
    public HingeJoint? hinge;
    public GrabbableEntity? grip;
    public SceneObject? barrier;

    /// <summary>N·m for each radian with which it goes back to where it stood open.</summary>
    public float spring = 30;

    private const float Look = 0.5f;     // seconds from one look round to the next
    private const float Inside = 2;      // units from the door: there it catches nobody
    private const float FarOutside = 12; // somebody who has gone home

    private Quaternion hung;
    private Vector3 into;
    private Routine? watch, turning;
    private float rest;

    public bool IsShut { get; private set; }

    /// <summary>The model hangs shut with its forward side out; from here on it stands open.</summary>
    protected override void OnStart()
    {
        (hung, into) = (Object.Rotation, -Object.Forward);
        Object.Rotation = Turned(openRotation);
        rest = Yaw.Of(Object.Forward);
        if (hinge is not null) LeaveTheWallsAlone(hinge);
        Hang(free: true);
        BossManager.instance?.onBossAnticipation.Add(CloseOnBossAnticipation);
        BossManager.instance?.onBossDefeat.Add(OpenOnBossDefeat);
    }

    protected override void OnDestroyed()
    {
        BossManager.instance.OrNull()?.onBossAnticipation.Remove(CloseOnBossAnticipation);
        BossManager.instance.OrNull()?.onBossDefeat.Remove(OpenOnBossDefeat);
    }

    /// <summary>For whoever presses a button: while somebody big is about, it has no say.</summary>
    public void OpenDoor()
    {
        if (watch is null) SetDoorState(false);
    }

    /// <inheritdoc cref="OpenDoor"/>
    public void CloseDoor()
    {
        if (watch is null) SetDoorState(true);
    }

    public void CloseOnBossAnticipation() => watch ??= Run(WaitForEnemiesToLeave());

    public void OpenOnBossDefeat()
    {
        watch?.Stop();
        watch = null;
        SetDoorState(false);
    }

    private IEnumerator<Wait> WaitForEnemiesToLeave()
    {
        while (GameManager.instance.OrNull() is { } night)
        {
            SetDoorState(night.currentSceneEnemies.TrueForAll(StaysToWarn) && night.players.TrueForAll(IsInside));
            yield return Wait.Seconds(Look);
        }
    }

    /// <summary>The patron who points at the boss's door stays inside until that has opened.</summary>
    private static bool StaysToWarn(EnemyBip patron) => patron.State == EnemyState.Hangingout && Scenes.Find<BossWarning>()?.Witness == patron;

    private bool IsInside(PlayerBip player)
    {
        if (!player.Exists()) return true;
        float way = Vector3.Dot(player.GetRootPosition() - Object.Position, into);
        return way > (IsShut ? 0 : Inside) || way < -FarOutside;
    }

    private void SetDoorState(bool shut)
    {
        if (shut == IsShut) return;
        IsShut = shut;
        turning?.Stop();
        turning = Run(MoveDoorTo(Turned(shut ? closedRotation : openRotation)));
    }

    private IEnumerator<Wait> MoveDoorTo(Quaternion target)
    {
        Hang(free: false);
        var (body, start) = (Get<RigidBody>()!, Object.Rotation);
        for (float t = 0; t < openTime; t += World.StepSeconds)
        {
            body.MoveTo(Object.Position, Quaternion.Slerp(start, target, t / openTime));
            yield return Wait.Step;
        }
        body.MoveTo(Object.Position, target);
        SoundManager.instance.OrNull()?.playSound(slam, Object.Position, IsShut ? 1 : 0.4f);
        yield return Wait.Step;
        if (!IsShut) Hang(free: true);
    }

    /// <summary>Wide open, it stands in its post and close to the wall: its hinge alone says how far it gets.</summary>
    private void LeaveTheWallsAlone(HingeJoint hinge)
    {
        hinge.Limits = (Math.Min(0, closedRotation - openRotation), Math.Max(0, closedRotation - openRotation));
        List<Collider> near = [];
        Physics.OverlapBox(Object.Position + Vector3.UnitY * 4, new(3.5f, 5, 3.5f), Quaternion.Identity, near);
        foreach (var own in Object.GetAllBelow<Collider>())
            foreach (var wall in near)
                if (wall.Body is null or { IsKinematic: true }) Physics.Ignore(own, wall);
    }

    private void Hang(bool free)
    {
        if (hinge is null) return;
        if (!free) grip?.GetCurrentEntityGrabber().OrNull()?.EndGrab();
        if (grip is not null) grip.isGrabbable = free;
        barrier?.SetActive(!free);
        if (!free) hinge.Enabled = false; // nothing may pull at what doesn't give way
        Get<RigidBody>()!.IsKinematic = !free;
        if (free) hinge.Enabled = true;
    }

    protected override void OnStep()
    {
        if (hinge is not { Enabled: true } || grip is { IsGrabbed: true }) return;
        float off = MathF.IEEERemainder(Yaw.Of(Object.Forward) - rest, MathF.Tau);
        if (MathF.Abs(off) > 0.02f) Get<RigidBody>()!.AddTorque(Vector3.UnitY * -off * spring);
    }

    private Quaternion Turned(float degrees) => hung * Yaw.Turn(float.DegreesToRadians(degrees));
}
