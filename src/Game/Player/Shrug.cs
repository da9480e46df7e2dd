namespace LastOrders;

/// <summary>Something large that has fallen against the player's head slides off it, or he would stand there and see nothing else.</summary>
public sealed class Shrug : Component
{
    private const float Room = 0.6f;                // units round the eyes
    private const float Large = 2.2f, Heavy = 4;    // units; kg
    private const float Leans = 0.98f;              // height of its upper side's direction: what stands there hasn't fallen
    private const float Strength = 300, Fastest = 3; // N; units a second
    private const float GivesUp = 0.7f, Forgets = 0.5f; // seconds

    public required PlayerBip player;

    private readonly List<Collider> near = [];
    private (RigidBody? Body, float Since, float Seen) burden;

    protected override void OnStep()
    {
        if (Conduit.IsGuest || player.isFallDown) return;
        if (player.playerHeadController.OrNull()?.Object is not { } head) return;
        Physics.OverlapSphere(head.Position, Room, near, Layers.Mask(Layers.Default, Layers.PropsLayer));
        near.Sort(static (one, other) => one.Id.CompareTo(other.Id));
        foreach (var part in near)
            if (part.Body is { IsKinematic: false } body && body.Object.Up.Y < Leans && part.Bounds.Max.Y > head.Position.Y && IsLarge(body)
                && !body.Object.Has<HingeJoint>()) Push(body, part.ClosestPoint(head.Position) - head.Position, head.Forward);
    }

    private void Push(RigidBody body, Vector3 away, Vector3 ahead)
    {
        if (burden.Body != body || Time.Now - burden.Seen > Forgets) burden = (body, Time.Now, Time.Now);
        burden.Seen = Time.Now;
        if (Time.Now - burden.Since > GivesUp) LetPass(body);
        away.Y = 0;
        var way = MathLib.Direction(away.Length() < 0.05f ? ahead with { Y = 0 } : away);
        float missing = Fastest - Vector3.Dot(body.Velocity, way);
        if (missing <= 0) return;
        body.Wake();
        body.AddImpulse(way * Math.Min(missing * body.Mass, Strength * World.StepSeconds));
    }

    /// <summary>It is caught between the player and something else: it falls to the floor as if he wasn't there, except for his fists.</summary>
    private void LetPass(RigidBody body)
    {
        foreach (var part in body.Object.GetAllBelow<Collider>())
            foreach (var limb in player.marionetteColliders)
                if (!limb.Object.Name.EndsWith("Hand", StringComparison.Ordinal) && !Physics.IsIgnored(part, limb)) Physics.Ignore(part, limb);
    }

    /// <summary>It hides all that one wants to see, and nobody holds or wears it.</summary>
    public static bool IsLarge(RigidBody body)
    {
        if (body.Mass < Heavy || body.Get<GrabbableEntity>() is { IsGrabbed: true } || body.Object.Has<BaseWearable>()) return false;
        foreach (var part in body.Object.GetAllBelow<Collider>())
            if (!part.IsTrigger && part.Bounds.Size.Length() > Large) return true;
        return false;
    }
}
