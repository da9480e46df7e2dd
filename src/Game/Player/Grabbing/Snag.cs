namespace LastOrders;

/// <summary>
/// Frees what is caught behind something: a hammer's head that went between a post and a wall would keep the arm there, wherever the
/// player goes, and so would a door's leaf behind a bare arm. It comes back through what is in its way, and is solid again in its place.
/// </summary>
internal sealed class Snag(EntityGrabber hand)
{
    private const float Away = 0.8f, Bare = 0.5f, Back = 0.3f; // units from the hand to the grip, and from a bare hand to its place
    private const float Patience = 0.4f, Longest = 1; // seconds; a blow that met something is back before
    private const float Behind = 0.25f, Soon = 0.05f; // units by which an arm is longer than it is meant to be, and seconds: that is seen at once

    private readonly List<Collider> near = [];
    private readonly List<(Collider Own, Collider Other)> passed = [];
    private float seconds;

    /// <summary>Before every physics step.</summary>
    public void Advance()
    {
        var thing = hand.GetCurrentGrabbableEntity();
        float away = thing is null ? BareAway : AwayFrom(thing);
        bool isLeftBehind = thing is null && away > Behind && IsLeftBehind;
        seconds = isLeftBehind || away > (passed.Count > 0 ? Back : thing is null ? Bare : Away) ? seconds + World.StepSeconds : 0;
        if (passed.Count > 0)
        {
            if (seconds is > 0 and < Longest) return;
            passed.RemoveAll(IsThrough);
            seconds = 0;
        }
        else if (seconds > (isLeftBehind ? Soon : Patience) && thing?.IsTouching != false && !IsBehindSomething())
        {
            if (thing is null) Free([.. Arm], static other => other.Object.Layer == Layers.Scene || other.Object.GetAbove<SwingDoor>() is not null);
            else Free([.. thing.GetPhysicalColliders()], static _ => true);
        }
    }

    /// <summary>An arm that is still in the post would be pushed out on the wrong side again.</summary>
    private bool IsThrough((Collider Own, Collider Other) pair)
    {
        if (!pair.Own.Exists() || !pair.Other.Exists()) return true;
        if (Arm.Contains(pair.Own) && pair.Own.Bounds.Overlaps(pair.Other.Bounds)) return false;
        Physics.Ignore(pair.Own, pair.Other, false);
        return true;
    }

    /// <summary>From the fist to where it should be. Somebody who lies there doesn't reach for anything.</summary>
    private float BareAway => hand.playerBip.OrNull() is { isFallDown: false } ? Vector3.Distance(hand.Object.Position, hand.GetAttachSocket().Position) : 0;

    /// <summary>The player has gone on, and the hand hasn't: no blow that met something draws an arm out.</summary>
    private bool IsLeftBehind => Shoulder is { } shoulder
        && Vector3.Distance(hand.Object.Position, shoulder) > Vector3.Distance(hand.GetAttachSocket().Position, shoulder) + Behind;

    private Vector3? Shoulder => hand.playerBip.OrNull()?.animator?.Bone(hand.playerHand == PlayerHand.LeftHand ? "lUpperArm" : "rUpperArm").Position;

    /// <summary>From the shoulder on: a door's leaf gets between it and the ribs.</summary>
    private IEnumerable<Collider> Arm =>
        from muscle in hand.playerBip.OrNull()?.marionette?.Muscles ?? []
        where muscle.Name[0] == (hand.playerHand == PlayerHand.LeftHand ? 'l' : 'r')
            && (muscle.Name.EndsWith("Arm", StringComparison.Ordinal) || muscle.Name.EndsWith("Hand", StringComparison.Ordinal))
        select muscle.Body.Get<Collider>();

    /// <summary>0 for what may well be elsewhere: people, levers, trolleys, and an arrow that lies on its bow.</summary>
    private float AwayFrom(GrabbableEntity thing)
    {
        if (thing is not { GrabType: GrabbableEntity.GrabbableType.Object, fixture: GrabbableEntity.Fixture.None } || thing.Object.Has<Wheels>()) return 0;
        if (hand.otherHandEntityGrabber.OrNull()?.GetCurrentGrabbableEntity()?.rigidbody?.Object.HasBelow<IDrawn>() == true) return 0;
        return hand.Grip is { } grip ? Vector3.Distance(grip.Position, hand.GetAttachSocket().Position) : 0;
    }

    /// <summary>Whoever stands at a wall may have his hand beyond it: there it is the thing that is right.</summary>
    private bool IsBehindSomething() =>
        CameraRigs.cameraTransform is { } eye && Physics.Line(eye.Position, hand.GetAttachSocket().Position, out _, Layers.Mask(Layers.Scene));

    private void Free(Collider[] caught, Predicate<Collider> lets)
    {
        seconds = World.StepSeconds;
        var place = hand.GetAttachSocket().Position;
        var way = new Bounds(place, place);
        foreach (var own in caught) way = new(Vector3.Min(way.Min, own.Bounds.Min), Vector3.Max(way.Max, own.Bounds.Max));
        Physics.Near(way, near, Layers.Mask(Layers.Default, Layers.PropsLayer, Layers.Scene));
        foreach (var own in caught)
            foreach (var other in near)
            {
                if (other.IsTrigger || caught.Contains(other) || Physics.IsIgnored(own, other) || !lets(other)) continue;
                Physics.Ignore(own, other);
                passed.Add((own, other));
            }
    }
}
