namespace LastOrders;

/// <summary>
/// Turns with whoever is thrown against it, dragged there or falls there, faster and faster; then it lets him go. Whoever is on his feet
/// it leaves alone.
/// </summary>
public sealed class TurningWheel : Component
{
    public required WheelOfDeathComponent straps;

    /// <summary>The face of the wheel.</summary>
    public required SceneObject face;

    /// <summary>Degrees a second, and seconds for which somebody stays on it.</summary>
    public float fastest = 200, lasts = 9;

    public AudioClip? start;

    private const float Gains = 55;         // degrees a second, each second
    private const float Mercy = 6;          // seconds until it takes the next one
    private const float Dizzy = 14;         // life
    private const float Settling = 3;       // seconds of a level

    private Quaternion rest;
    private float speed, angle, until, freeFrom;

    public bool IsTaken => straps.enemyBip.Exists();

    protected override void OnStart()
    {
        rest = Object.Rotation;
        face.Add(new Touch { wheel = this });
        face.Add(new TiedTalk { straps = straps });
    }

    protected override void OnStep()
    {
        if (Get<ConduitEntity>() is { IsOwner: false }) return;
        if (straps.enemyBip.OrNull() is { } victim && (Time.Now > until || victim.isDead)) LetGo(victim);
        speed = Math.Clamp(speed + (IsTaken ? Gains : -Gains) * World.StepSeconds, 0, fastest);
        if (speed == 0) return;
        angle += speed * World.StepSeconds;
        var turn = Quaternion.CreateFromAxisAngle(Vector3.Transform(Vector3.UnitZ, rest), float.DegreesToRadians(angle));
        Get<RigidBody>()!.MoveTo(Object.Position, Quaternion.Normalize(turn * rest));
    }

    private void Take(EnemyBip who)
    {
        bool isHelpless = who is { isNetworked: false, isDead: false } && (who.isDragging || who.isFallDown);
        if (isHelpless && !IsTaken && Time.Now > freeFrom && Time.SinceSceneLoad > Settling) Tie(who);
    }

    /// <summary>Out of whatever hands he is in.</summary>
    public void Tie(EnemyBip who)
    {
        foreach (var limb in who.cwRigidBodies)
            limb.Object.Get<GrabbableEntity>()?.GetCurrentEntityGrabber()?.OpenHand(ForceDropObject.force, true);
        SoundManager.instance.OrNull()?.playSound(start, Object.Position, 0.9f);
        until = Time.Now + lasts;
        straps.ActivateComponent(new[] { who.Object });
    }

    /// <summary>It has cost him more than his lunch.</summary>
    private void LetGo(EnemyBip victim)
    {
        freeFrom = Time.Now + Mercy;
        straps.Release();
        if (victim.isDead) return;
        var belly = victim.controller!.belly;
        new Blow(belly, belly.Object.Position, face.Forward * 60, Dizzy) { Answer = BlowAnswer.Fall, Kind = BlowKind.Thing }.Land();
    }

    private sealed class Touch : Component
    {
        public required TurningWheel wheel;

        protected override void OnTriggerEnter(Collider other)
        {
            if (other.Object.Get<CWRigidBody>()?.ownerBipedal is EnemyBip who) wheel.Take(who);
        }
    }
}
