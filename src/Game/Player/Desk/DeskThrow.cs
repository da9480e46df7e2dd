namespace LastOrders;

/// <summary>How something has to leave the hand, or the string, to come down where the player looks.</summary>
internal sealed class DeskThrow(DesktopDevice desk)
{
    private const float Speed = 22;       // units a second, for whatever weighs no more than a kilogram
    private const float HandShare = 2 / 3f; // of that, as the throw itself makes up for the rest
    private const float FarLift = 0.25f;  // slope, for what is out of reach: more would be into the ceiling
    private const float Nowhere = 30;     // units ahead, when the player looks at nothing

    private readonly ThrowPath path = new();
    private Vector3 walks, stood; // units a second, and where the play area was in the last step

    private Vector3 Eye => desk.ToWorld(desk.Head.Eye);

    /// <summary>In each physics step.</summary>
    /// <param name="stands">Where the play area is.</param>
    public void MeasureWalk(Vector3 stands) => (walks, stood) = ((stands - stood) / World.StepSeconds, stands);

    /// <summary>How the hand must move, within the play area.</summary>
    /// <param name="fist">Where it is.</param>
    public Vector3 HandSpeed(GrabbableEntity thing, Vector3 fist)
    {
        if (RingFor(thing) is { } ring) ring.See(thing, ring.Goal(Eye, desk.Gaze));
        var flight = FlightOf(thing, fist, out bool isInReach);
        if (isInReach && !thing.IsSomebody) flight *= HandShare; // else with all one's strength
        var ahead = MathLib.Direction(flight);
        flight -= walks - ahead * Math.Max(0, Vector3.Dot(walks, ahead)); // who walks on aside or back makes up for it
        return desk.Inwards(flight);
    }

    /// <summary>Which way something must leave a string, within the play area.</summary>
    /// <param name="shaft">Units from its middle to either end: its end is here, its point there.</param>
    public Vector3 ShotWay(Vector3 from, float speed, float shaft)
    {
        var along = MathLib.Direction(desk.LookPoint - desk.ToWorld(from)) * shaft;
        return desk.Turned(Vector3.Normalize(Flight(desk.ToWorld(from) + along, desk.LookPoint - along, speed, out _)));
    }

    /// <summary>The line along which the thing in this hand would fly, while the hand winds up.</summary>
    public void Show(DeskHand hand)
    {
        if (hand is { IsWindingUp: true, Use: ItemUse.Throw, Held: { } thing }) path.Show(desk.ToWorld(hand.Fist), FlightOf(thing, hand.Fist, out _));
        else path.Hide();
    }

    private Vector3 FlightOf(GrabbableEntity thing, Vector3 fist, out bool isInReach)
    {
        if (thing.enemyBip.OrNull() is { } person) return FlightOf(person, out isInReach);
        float speed = Speed / MathF.Pow(Math.Max(1, thing.rigidbody.OrNull()?.Mass ?? 1), 0.28f);
        var goal = PlayerLookTargeting.lookObject.Exists() ? PlayerLookTargeting.lookPoint : Eye + desk.Gaze * Nowhere;
        var from = desk.ToWorld(fist);
        isInReach = true;
        return RingFor(thing) is { } ring ? ring.Flight(from, ring.Goal(Eye, desk.Gaze)) : Flight(from, goal, speed, out isInReach);
    }

    /// <summary>Somebody who is thrown flies with all his limbs, from where his middle is, and at whoever is looked at.</summary>
    private Vector3 FlightOf(EnemyBip person, out bool isInReach)
    {
        const float Far = 15; // units
        var goal = DeskAim.Somebody(Eye, desk.Gaze, Far)?.Center ?? Eye + desk.Gaze * Nowhere;
        return Flight(person.GetRootPosition(), goal, Speed * EntityGrabber.PersonShare, out isInReach) / EntityGrabber.PersonShare;
    }

    private static Vector3 Flight(Vector3 from, Vector3 goal, float speed, out bool isInReach)
    {
        isInReach = Ballistics.LaunchVelocities(from, goal, speed, out var velocity, out _);
        return isInReach ? velocity : Vector3.Normalize(Vector3.Normalize(goal - from) + Vector3.UnitY * FarLift) * speed;
    }

    private ThrowRing? RingFor(GrabbableEntity thing) =>
        thing.GrabType == GrabbableEntity.GrabbableType.Body ? null : ThrowRing.Meant(Eye, desk.Gaze);
}
