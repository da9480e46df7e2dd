namespace LastOrders;

/// <summary>
/// Frees what is caught behind something: a hammer's head that went between a post and a wall would keep the arm there, wherever the
/// player goes. It comes back through what is in its way, and is solid again in the hand.
/// </summary>
internal sealed class Snag(EntityGrabber hand)
{
    private const float Away = 0.8f, Back = 0.3f; // units from the hand to the grip
    private const float Patience = 0.4f, Longest = 1; // seconds; a blow that met something is back before

    private readonly List<Collider> near = [];
    private readonly List<(Collider Own, Collider Other)> passed = [];
    private float seconds;

    /// <summary>Before every physics step.</summary>
    public void Advance()
    {
        var thing = hand.GetCurrentGrabbableEntity();
        float away = thing is null ? 0 : AwayFrom(thing);
        seconds = away > (passed.Count > 0 ? Back : Away) ? seconds + World.StepSeconds : 0;
        if (passed.Count > 0)
        {
            if (seconds is > 0 and < Longest) return;
            foreach (var (own, other) in passed) if (own.Exists() && other.Exists()) Physics.Ignore(own, other, false);
            passed.Clear();
            seconds = 0;
        }
        else if (seconds > Patience && thing!.IsTouching && !IsBehindSomething()) Free(thing);
    }

    /// <summary>0 for what may well be elsewhere: people, levers, trolleys, and an arrow that lies on its bow.</summary>
    private float AwayFrom(GrabbableEntity thing)
    {
        if (thing is not { GrabType: GrabbableEntity.GrabbableType.Object, fixture: GrabbableEntity.Fixture.None } || thing.Object.Has<Wheels>()) return 0;
        if (hand.otherHandEntityGrabber.OrNull()?.GetCurrentGrabbableEntity()?.rigidbody?.Object.GetBelow<IDrawn>() is not null) return 0;
        return thing.GetClosestGrabPoint(hand.Object, hand.playerHand) is { } grip ? Vector3.Distance(grip.Position, hand.GetAttachSocket().Position) : 0;
    }

    /// <summary>Whoever stands at a wall may have his hand beyond it: there it is the thing that is right.</summary>
    private bool IsBehindSomething() =>
        CameraRigs.cameraTransform is { } eye && Physics.Line(eye.Position, hand.GetAttachSocket().Position, out _, Layers.Mask(Layers.Scene));

    private void Free(GrabbableEntity thing)
    {
        seconds = World.StepSeconds;
        var place = hand.GetAttachSocket().Position;
        var way = new Bounds(place, place);
        foreach (var own in thing.GetPhysicalColliders()) way = new(Vector3.Min(way.Min, own.Bounds.Min), Vector3.Max(way.Max, own.Bounds.Max));
        Physics.Near(way, near, Layers.Mask(Layers.Default, Layers.PropsLayer, Layers.Scene));
        foreach (var own in thing.GetPhysicalColliders())
            foreach (var other in near)
            {
                if (other.IsTrigger || thing.colliders.Contains(other) || Physics.IsIgnored(own, other)) continue;
                Physics.Ignore(own, other);
                passed.Add((own, other));
            }
    }
}
