namespace LastOrders;

/// <summary>A note that a hand presses onto something, where it stays: people walk about with it. Let go in the air, it sails down.</summary>
public sealed class PostIt : Component
{
    private const float UntilSticky = 2;     // seconds in the hand: else it would stay on the first thing it brushes
    private const float Lift = 0.8f, Slide = 0.2f, Puff = 0.5f; // of its weight, and of its speed
    private const float SlowestAir = 0.001f;
    private const float Paper = 0.02f, Cheeks = 0.15f; // units: a face is rounder than what one feels of it
    private const float Near = 0.5f;         // units to what it clings to from the start

    public AudioClip[] sounds = [];

    private Clinging hold = null!;
    private RigidBody body = null!;
    private GrabbableEntity grip = null!;
    private float heldSince, nextPuff;

    protected override void OnCreated()
    {
        body = Get<RigidBody>()!;
        grip = Get<GrabbableEntity>()!;
        hold = Get<Clinging>() ?? Object.Add(new Clinging());
        grip.OnApplyGrab += () => heldSince = Time.Now;
    }

    /// <summary>One that stands in a place hangs on the nearest loose thing, and goes along. Elsewhere it stays until a hand takes it.</summary>
    protected override void OnStart()
    {
        if (grip.IsGrabbed || hold.IsStuck || grip.GetLastEntityGrabber() is not null) return;
        body.IsKinematic = body.Velocity == default;
        if (Get<ConduitEntity>() is { IsOwner: false, Prefab: > 0 }) return; // made in the course of the night: whoever made it tells
        List<Collider> met = [];
        Physics.OverlapSphere(Object.Position, Near, met, Layers.Mask(Layers.Default, Layers.PropsLayer, Layers.EnemyRole));
        var ground = met.Where(c => c.Body is not null && c.Object.GetAbove<PostIt>() is null && c.Object.GetAbove<PlayerBip>() is null)
            .MinBy(c => Vector3.DistanceSquared(c.ClosestPoint(Object.Position), Object.Position));
        if (ground is not null) hold.StickTo(ground.Object);
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (!grip.IsGrabbed || hold.IsStuck || IsHimself(contact.Other)) return;
        // a friend feels that himself
        if (Time.Now - heldSince < UntilSticky || grip.GetCurrentEntityGrabber().OrNull() is not { } hand || hand.playerBip is { isNetworked: true }) return;
        if (contact.Other.Object.Layer == Layers.Character)
        {
            Bipedal.Behind(contact.Other)?.WakeUp(); // half asleep he has no back yet
            return;
        }
        hand.OpenHand(ForceDropObject.force, true);
        var limb = contact.Other.Object.Get<CWRigidBody>();
        var (at, outward) = limb is { IsHead: false, ownerBipedal: PlayerBip friend } ? Shirt.Under(friend, limb.bodyName, contact.Point, contact.Normal)
            : (contact.Point, contact.Normal);
        Object.SetPose(at + outward * (limb is { IsHead: true } ? Cheeks : Paper), Rotations.Facing(-outward));
        hold.StickTo(contact.Other.Object);
        Takes.Play(sounds, Object.Position, 1);
    }

    private static bool IsHimself(Collider met) =>
        met.Object.Layer == Layers.PlayerRole && Blow.SegmentOf(met)?.ownerBipedal is not PlayerBip { isNetworked: true };

    /// <summary>It weighs a fifth, slides along its own plane, and puffs of air rock it.</summary>
    protected override void OnStep()
    {
        if (grip.IsGrabbed || hold.IsStuck || body.IsKinematic || body.IsSleeping) return;
        var ahead = Object.Forward;
        float weight = body.Mass * Physics.Gravity;
        body.AddForce(Vector3.UnitY * (weight * Lift));
        body.AddForce(new Vector3(ahead.X * ahead.Y, -(ahead.X * ahead.X + ahead.Z * ahead.Z), ahead.Z * ahead.Y) * (Slide * weight));
        if (Time.Now < nextPuff || body.Velocity.Length() < SlowestAir) return;
        nextPuff = Time.Now + Whim.Range(0.2f, 0.3f);
        var edge = Object.Position + Vector3.Normalize(body.Velocity) * 0.1f + Object.Right * Whim.Range(-0.1f, 0.1f);
        body.AddImpulseAt(-body.Velocity * (body.Mass * Puff), edge); // a share of its own speed: more would throw it up again
    }
}
