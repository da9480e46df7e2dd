namespace LastOrders;

/// <summary>
/// Whom a hand drags passes through whoever drags him, or the two would be jammed. So that nobody sees it, what hangs down from the hand is led
/// round him instead, on the side on which it is.
/// </summary>
internal sealed class LegsAside(EntityGrabber hand)
{
    private const float Room = 1.1f;            // units from the middle of the player's trunk to that of a leg
    private const float Held = 0.4f, Free = 1;  // units from the hand: what is nearer stays with it, what is farther goes all the way
    private const float Close = 12, Fastest = 7, Firm = 0.5f; // how fast a distance is closed; units a second; share made up in a step
    private const float Sideways = 3;           // for each part that is straight away from the player: else he would push them before him

    private float side;

    /// <summary>Before every physics step. Whoever is raised to be thrown is left as he hangs.</summary>
    public void Advance()
    {
        if (hand.GetCurrentGrabbableEntity()?.enemyBip is not { isNetworked: false, character: { } limbs } || hand.playerBip.OrNull() is not { } holder
            || hand.Object.Position.Y > holder.GetRootPosition().Y)
        {
            side = 0;
            return;
        }
        var (middle, right) = (holder.GetRootPosition(), MathLib.Direction(holder.animator!.Object.Right with { Y = 0 }));
        var (isNear, sideways) = (false, 0f);
        foreach (var limb in limbs.arbs)
        {
            var off = Off(limb, middle);
            isNear |= off.Length() < Room;
            sideways += Vector3.Dot(off, right);
        }
        if (side == 0 || !isNear) side = sideways < 0 ? -1 : 1;
        foreach (var limb in limbs.arbs)
        {
            var off = Off(limb, middle);
            float share = Math.Clamp((Vector3.Distance(limb.Object.Position, hand.Object.Position) - Held) / (Free - Held), 0, 1);
            if (off.Length() >= Room || share == 0) continue;
            var way = MathLib.Direction(MathLib.Direction(off) + right * (side * Sideways));
            float missing = Math.Min(Fastest, (Room - off.Length()) * Close) - Vector3.Dot(limb.body!.Velocity, way);
            if (missing > 0) limb.body.Velocity += way * (missing * Firm * share);
        }
    }

    /// <summary>Over the floor, from the player's middle to the nearest point of a limb.</summary>
    private static Vector3 Off(CWRigidBody limb, Vector3 middle)
    {
        Vector3 from = (limb.Object.Position - middle) with { Y = 0 }, along = (limb.getWorldBottomPosition() - limb.Object.Position) with { Y = 0 };
        return from + along * Math.Clamp(-Vector3.Dot(from, along) / MathF.Max(along.LengthSquared(), 1e-4f), 0, 1);
    }
}
