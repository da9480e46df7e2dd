namespace LastOrders;

/// <summary>
/// Stands still until somebody annoys it. Then it bucks and turns for some seconds, its ring with it, and throws whoever it meets.
/// </summary>
public sealed class MechanicalBull : Component, ISetOff, IClockwork, ITouchable
{
    /// <summary>Units from its middle to where its head swings.</summary>
    public const float Reach = 3.2f;

    public CircularForceBehaviour? ring;

    private const float Rage = 9;               // seconds that it stays angry
    private const float Spin = 200, Buck = 24, Beat = 1.3f; // degrees a second, degrees up and down, bucks a second
    private const float AnnoyedAt = 3, HurtsAt = 4; // units a second above which a touch is an insult, and above which its own is a blow
    private const float RingShare = 0.35f;      // of its own speed
    private const float BlowImpulse = 240, BlowDamage = 14;
    private const float BetweenBlows = 0.8f;    // seconds for the same one
    private const float Rump = -1.3f, Head = 2.2f;                  // units along it
    private const float BesideIt = 1.15f, BesideItsHorns = 1.65f;   // units to the eyes of whoever stands there
    private const float OffTheRing = 0.3f;      // units from its edge
    private const float Shoves = 8;             // units a second: faster than he walks
    private const float Rests = 15;             // seconds in which it minds no touch
    private const float Berth = 2.4f;           // units that people keep from it once they have seen it buck

    private readonly Dictionary<Bipedal, float> thrown = [];
    private Quaternion rest;
    private float anger, calmSince = float.NegativeInfinity;
    private SceneObject? berth;

    /// <summary>It has been annoyed, and begins to buck.</summary>
    public EventList Wakes = new();

    public bool IsBucking => anger > 0;
    (string Id, string English)? ITouchable.Offer => IsBucking ? null : ("ID_HINT_WAKE", "{0}: wake it");
    void ITouchable.Touch() => Annoy();

    public event Action? WasSetOff;
    bool ISetOff.IsSetOff => false; // it has calmed down before a newcomer sees it

    public void Annoy()
    {
        if (IsBucking) return;
        Wakes.Invoke();
        anger = Rage;
        WasSetOff?.Invoke();
    }

    public void SetOff() => Annoy();

    protected override void OnStart() => rest = Object.Rotation;

    protected override void OnStep()
    {
        if (IsBucking && anger <= World.StepSeconds) CalmDown();
        anger = MathF.Max(0, anger - World.StepSeconds);
        float force = Math.Clamp(MathF.Min(anger, Rage - anger + 0.3f), 0, 1);  // it comes and goes within a second
        if (ring is not null) ring.speed = Spin * RingShare * force * World.StepSeconds;
        KeepOut(force);
        if (force == 0) return;
        // All of it follows from the time since it was annoyed, whole turns in the end: so it stands alike for everybody who plays along.
        float since = Rage - anger, phase = since * Beat * MathF.Tau, share = since / Rage;
        float turns = MathF.Round(Spin * Rage * 0.55f / 360);
        float yaw = MathF.Tau * (turns * (share - MathF.Sin(share * MathF.Tau) / MathF.Tau) + 0.12f * force * MathF.Sin(phase * 0.37f));
        float pitch = float.DegreesToRadians(Buck) * force * MathF.Sin(phase);
        var turn = Yaw.Turn(yaw) * rest * Quaternion.CreateFromAxisAngle(Vector3.UnitX, pitch);
        Get<RigidBody>()!.MoveTo(Object.Position, Quaternion.Normalize(turn));
    }

    private void CalmDown()
    {
        calmSince = Time.Now;
        berth ??= Scenes.Add(new SceneObject("berth", new NavAgent { Fixed = true, Radius = Berth }) { LocalPosition = Object.Position with { Y = 0 } });
    }

    /// <summary>The player, too, stays beside it; and when it bucks, off its ring: carried round, he would see only walls.</summary>
    private void KeepOut(float force)
    {
        if (GameManager.instance.OrNull() is not { playerBip: { isFallDown: false } } night || CameraRigs.cameraTransform.OrNull() is not { } eye) return;
        float clears = ring is null ? Reach : ring.size.X / 2 + OffTheRing;
        var (from, along) = ((eye.Position - Object.Position) with { Y = 0 }, Vector3.Normalize(Object.Forward with { Y = 0 }));
        Vector3 fromBody = from - along * (Math.Clamp(Vector3.Dot(from, along), Rump, Head) * (1 - force)), fromHead = from - along * (Head * (1 - force));
        float body = float.Lerp(BesideIt, clears, force) - fromBody.Length(), head = float.Lerp(BesideItsHorns, clears, force) - fromHead.Length();
        if (MathF.Max(body, head) is not (> 0 and var missing)) return;
        night.PlayArea.CarryPlayerArea(MathLib.Direction(head > body ? fromHead : fromBody) * MathF.Min(missing, Shoves * World.StepSeconds));
    }

    protected override void OnContactBegin(Contact contact)
    {
        float speed = contact.RelativeVelocity.Length();
        bool isCopy = contact.OtherObject.Get<CWRigidBody>()?.ownerBipedal.OrNull() is { isNetworked: true }; // his own peer tells
        bool isPassing = contact.OtherObject.Get<CWRigidBody>()?.ownerBipedal.OrNull() is EnemyBip { IsInControl: true };
        if (GameGlobeData.isSettled && speed > AnnoyedAt && !IsBucking && !isCopy && !isPassing && Time.Now > calmSince + Rests) Annoy();
        if (!IsBucking || speed < HurtsAt || contact.OtherObject.Get<CWRigidBody>() is not { ownerBipedal: { } who } segment) return;
        if (who is PlayerBip || Time.Now < thrown.GetValueOrDefault(who)) return;
        thrown[who] = Time.Now + BetweenBlows;
        var away = Vector3.Normalize((who.GetRootPosition() - Object.Position) with { Y = 0 } + Vector3.UnitY * 0.7f);
        new Blow(segment, contact.Point, away * BlowImpulse, BlowDamage) { Answer = BlowAnswer.Fall, Kind = BlowKind.Thing, IsAccident = true }.Land();
    }
}
