namespace LastOrders;

/// <summary>
/// One leaf of the way out. Once somebody big is announced it shuts behind the last guest who leaves, and never on a player: whoever is still
/// outside is let in first. It opens when he is beaten.
/// </summary>
public sealed class EntranceDoor : Component
{
    /// <summary>Degrees about its hinge, from how it was hung.</summary>
    public float openRotation = -90, closedRotation;

    /// <summary>Seconds.</summary>
    public float openTime = 0.5f;

    public AudioClip? slam;

    private const float Look = 0.5f;     // seconds from one look round to the next
    private const float Inside = 2;      // units from the door: there it catches nobody
    private const float FarOutside = 12; // somebody who has gone home

    private Quaternion hung;
    private Vector3 into;
    private Routine? watch, turning;

    public bool IsShut { get; private set; }

    /// <summary>It is hung shut, and looks out.</summary>
    protected override void OnStart()
    {
        (hung, into) = (Object.Rotation, -Object.Forward);
        Object.Rotation = Turned(openRotation);
        BossManager.instance?.onBossAnticipation.Add(CloseOnBossAnticipation);
        BossManager.instance?.onBossDefeat.Add(OpenOnBossDefeat);
    }

    protected override void OnDestroyed()
    {
        BossManager.instance.OrNull()?.onBossAnticipation.Remove(CloseOnBossAnticipation);
        BossManager.instance.OrNull()?.onBossDefeat.Remove(OpenOnBossDefeat);
    }

    public void CloseOnBossAnticipation() => watch ??= Run(WaitForEnemiesToLeave());

    public void OpenOnBossDefeat()
    {
        watch?.Stop();
        SetDoorState(false);
    }

    private IEnumerator<Wait> WaitForEnemiesToLeave()
    {
        while (GameManager.instance.OrNull() is { } night)
        {
            SetDoorState(night.currentAliveEnemies.Count == 0 && night.players.TrueForAll(IsInside));
            yield return Wait.Seconds(Look);
        }
    }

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
        var (body, start) = (Get<RigidBody>()!, Object.Rotation);
        for (float t = 0; t < openTime; t += World.StepSeconds)
        {
            body.MoveTo(Object.Position, Quaternion.Slerp(start, target, t / openTime));
            yield return Wait.Step;
        }
        body.MoveTo(Object.Position, target);
        SoundManager.instance.OrNull()?.playSound(slam, Object.Position, IsShut ? 1 : 0.4f);
    }

    private Quaternion Turned(float degrees) => hung * Yaw.Turn(float.DegreesToRadians(degrees));
}
