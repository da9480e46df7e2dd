namespace LastOrders;

/// <summary>What comes back from the body: blows that land, arms that are struck; and whom or what the arms pass through.</summary>
public sealed partial class DesktopDevice
{
    private const float Within = 4; // units, in which a limb can reach the player

    private readonly Dictionary<PlayerHand, Bipedal> passed = [];
    private readonly HashSet<DeskHand> raised = [];
    private PlayerBip? taken;
    private Vector3? coming; // the point at which a blow can be met, in the play area

    /// <summary>A new body's hands report to the hands of this device.</summary>
    private void TakeOver(PlayerBip? body)
    {
        taken = body;
        phone.TakeOver(body);
        passed.Clear();
        if (body is null) return;
        var unseen = Scenes.FindAll<Collider>().Where(static solid => solid.Object.Layer == Layers.Bound).ToArray();
        foreach (var hand in (ReadOnlySpan<PlayerHand>)[PlayerHand.LeftHand, PlayerHand.RightHand]) Pass(hand, unseen, true);
        Head.Tilt(-Head.Pitch); // whoever was knocked out in the last place looked at the floor
        raised.Clear();
        body.RaiseGuard(PlayerHand.LeftHand, false);
        body.RaiseGuard(PlayerHand.RightHand, false);
        body.Blocked += Feel;
        body.Struck += Reel;
        if (GameManager.instance.OrNull() is { } level)
        {
            level.PlayArea.Walked -= WatchHisBack;
            level.PlayArea.Walked += WatchHisBack;
        }
        Connect(left, body.leftTEntityGrabber);
        Connect(right, body.rightEntityGrabber);
    }

    private void Connect(DeskHand hand, EntityGrabber? grabber)
    {
        if (!grabber.Exists()) return;
        // closing a fist beside a table is no grab: the hand takes what it has reached for
        grabber.mayTake = thing => hand.Wanted.OrNull() is { } wanted && (wanted.Object == thing || wanted.rigidbody?.Object == thing);
        grabber.Recoiled += strength => Recoil(hand, strength);
        grabber.Clicked += () => TellItIsEmpty(hand);
        if (grabber.handPoint.Exists()) grabber.handPoint.Landed += (contact, feedback) => Land(hand, contact, feedback);
    }

    private void Land(DeskHand hand, Contact contact, HitFeedback feedback)
    {
        hand.Land(ToArea(contact.Point));
        if (feedback.isBlocked) Kick(-0.3f, -0.3f * hand.Side); // thrown back by raised arms
        else if (feedback.Weight == BlowWeight.Full) Kick(0.4f, -0.4f * hand.Side, 1.5f, stops: 0.07f);
        else if (feedback.Weight == BlowWeight.Heavy) Kick(1.1f, -1.2f * hand.Side, 4, stops: 0.16f);
    }

    /// <summary>A blow was caught: the arm gives way and the view rolls a little.</summary>
    private void Feel(PlayerHand arm)
    {
        (arm == PlayerHand.LeftHand ? left : right).GiveWay();
        Arms.Catch();
        Kick(-0.5f, arm == PlayerHand.LeftHand ? -0.9f : 0.9f);
        foreach (var person in Bipedal.Known)
            if (person is EnemyBip { Striking: { } limb } && person.Exists()
                && (limb.Object.Position - ToWorld(Head.Eye)) with { Y = 0 } is var way && way.Length() < Within)
                Stagger(-way, 0.6f);
    }

    /// <summary>A blow that wasn't caught, and didn't floor the player: his head flies back, and he needs a step.</summary>
    internal void Reel(Vector3 force)
    {
        const float Hard = 100; // N·s
        if (force == default) return;
        float share = Math.Min(1, force.Length() / Hard);
        var way = Turned(force);
        Kick(1.8f * share, MathF.CopySign(2.2f * share, way.X), 4 * share);
        Stagger(force, 1.1f * share);
    }

    /// <summary>What a hand holds went off: the hand jumps, and so does the view a little.</summary>
    private void Recoil(DeskHand hand, float strength)
    {
        hand.Recoil(strength);
        Kick(0.5f * strength, -0.12f * hand.Side * strength, 1.5f * strength);
    }

    private void Guard(bool up)
    {
        Arms.Advance(up && Fray.IsOn, Time.Delta);
        foreach (var hand in (ReadOnlySpan<DeskHand>)[left, right])
            if (hand.IsRaised ? raised.Add(hand) : raised.Remove(hand)) PlayerBip.Local?.RaiseGuard(hand.Which, hand.IsRaised);
        coming = up ? Coming() : null;
    }

    /// <summary>Where a raised forearm is wanted, if a blow is on its way: low for a kick, wherever the player looks.</summary>
    internal Vector3? Catches(DeskHand hand) => coming is { } place && place.X * hand.Side >= 0 ? place : null;

    /// <summary>The nearest limb that is about to strike the player, met before it arrives. Nothing guards his back.</summary>
    private Vector3? Coming()
    {
        const float Before = 0.95f, Lowest = 2.3f, Highest = 5.4f; // units: ahead of the player, and over the floor
        Vector3? nearest = null;
        float best = Within;
        foreach (var person in Bipedal.Known)
        {
            if (person is PlayerBip || person.Striking is not { } limb) continue;
            var place = ToArea(limb.Object.Position);
            var way = place with { Y = 0 };
            if (way.Length() >= best || IsBehind(place) && IsBehind(ToArea(person.GetRootPosition()))) continue;
            (best, nearest) = (way.Length(), Vector3.Normalize(way) * Before + Vector3.UnitY * Math.Clamp(place.Y, Lowest, Highest));
        }
        return nearest;

        // A hook may come round from behind, but its man is seen.
        static bool IsBehind(Vector3 place) => place.Z < -0.3f * (place with { Y = 0 }).Length();
    }

    /// <summary>While a blow is on its way to somebody, his arms don't stop the fist: raised ones would end every jab.</summary>
    internal void PassArms(PlayerHand hand, Bipedal? victim)
    {
        if (passed.Remove(hand, out var before) && before.Exists()) Pass(hand, ArmsOf(before), false);
        if (GrabberOf(hand)?.GetHandPoint() is { } fist) fist.meant = victim;
        if (victim is not { isGuarding: false } || !victim.Exists() || PlayerBip.Local is null) return;
        passed[hand] = victim;
        Pass(hand, ArmsOf(victim), true);
    }

    private readonly Dictionary<PlayerHand, Collider[]> raisedThings = [];

    /// <summary>From being drawn back until it is at rest again, a thing goes past the player's own head, which would stop a chair.</summary>
    internal void PassHead(PlayerHand hand, GrabbableEntity? thing)
    {
        if (PlayerBip.Local?.controller?.head.OrNull()?.Get<Collider>() is not { } head) return;
        if (raisedThings.Remove(hand, out var before))
            foreach (var part in before)
                if (part.Exists()) Physics.Ignore(part, head, false);
        if (thing is not { GrabType: GrabbableEntity.GrabbableType.Object }) return;
        foreach (var part in raisedThings[hand] = [.. thing.GetPhysicalColliders()]) Physics.Ignore(part, head);
    }

    /// <summary>While a hand reaches for a thing, nothing that stands around it stops the arm.</summary>
    internal static void Pass(PlayerHand hand, IReadOnlyCollection<Collider> others, bool ignore)
    {
        string side = hand == PlayerHand.LeftHand ? "l" : "r";
        foreach (var own in ArmsOf(PlayerBip.Local).Where(c => c.Object.Name.StartsWith(side, StringComparison.Ordinal)))
            foreach (var other in others)
                if (other.Exists()) Physics.Ignore(own, other, ignore);
    }

    private static Collider[] ArmsOf(Bipedal? person) => person?.marionette is not { } limbs ? [] :
    [
        .. from muscle in limbs.Muscles
        where muscle.Name.EndsWith("Arm", StringComparison.Ordinal) || muscle.Name.EndsWith("Hand", StringComparison.Ordinal)
        select muscle.Body.Get<Collider>(),
    ];
}
