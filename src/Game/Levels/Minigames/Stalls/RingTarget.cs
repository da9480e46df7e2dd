namespace LastOrders;

/// <summary>Rings that are worth more the nearer they lie to the middle. What can fly point first stays in it.</summary>
public sealed class RingTarget : FairTarget
{
    private const float Slowest = 6; // units a second

    /// <summary>Radii from the middle outwards, best first: as many as it has worths.</summary>
    public float[] rings = [0.195f, 0.42f, 0.66f, 0.93f, 1.26f];

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.OtherBody is not { IsKinematic: false } body || contact.RelativeVelocity.Length() < Slowest) return;
        Shot(contact.Point, 0);
        if (body.Get<SnappableGrabbableItem>() is not null) (body.Get<Clinging>() ?? body.Object.Add(new Clinging())).StickTo(Object);
    }

    public override void Shot(Vector3 point, float seconds)
    {
        int ring = Array.FindIndex(rings, r => Vector3.Distance(point, Object.Position) < r);
        if (seconds == 0 && ring >= 0) Count(point, ring);
    }
}
