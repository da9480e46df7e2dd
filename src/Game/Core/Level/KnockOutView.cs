namespace LastOrders;

/// <summary>
/// Whoever is knocked out sees himself from outside, in the middle of the picture, and never over the shoulder of whoever struck him. The view goes
/// round him a little, and is elsewhere when he has slid behind something.
/// </summary>
public sealed partial class KnockOutView
{
    private const float BestSide = 125, Behind = 55;  // degrees between the view and whoever struck, seen from the fallen
    private const float OverHisShoulder = 6;          // what that costs, in limbs that can't be seen
    private const float LeftOut = 0.8f;               // the same for somebody who stands before him, and can't be in the picture
    private const float Turn = 0.07f;                 // radians a second
    private const float Hangs = 3.4f, Nearest = 1.4f; // units in which a lamp or a sign takes some of the picture, and much of it
    private const float Large = 5;                    // units from the eyes in which somebody fills the picture
    private const float Low = 1;                      // units above the floor
    // how far above him it looks, for each unit between: somebody bows there, then a board comes down
    private const float ForTheWinner = 0.14f, ForTheBoard = 0.36f;

    private readonly PlayerBip fallen;
    private readonly SceneObject stand = Scenes.Add(new SceneObject("onlooker", new NavAgent { Fixed = true, Radius = 1.4f })); // who goes home goes round it
    private readonly DrawnWalls drawn; // a curtain, a lamp or a sign over a stall stops nobody, but hides everything
    private readonly Lookout lookout;
    private readonly Vector3 struckFrom;
    private Vector3 middle;            // of his body
    private float above, pan;
    private float until = float.PositiveInfinity; // real time
    private bool hasLanded, isHis, leavesRoomAbove;

    /// <param name="flight">How far he is going to fly, over the floor.</param>
    public KnockOutView(PlayerBip fallen, Vector3 flight)
    {
        const float Around = 14, Shoulders = 1, Aside = 3; // units
        this.fallen = fallen;
        middle = Middle();
        struckFrom = fallen.punchEnemy.OrNull()?.GetRootPosition() ?? middle; // by nobody: he tips over backwards
        if (Physics.Ray(middle, flight, flight.Length(), out var wall, Layers.Walls))
            flight = MathLib.Direction(flight) * Math.Max(0, wall.Distance - Shoulders);
        if (Lookout.HasRoof(middle) && !Lookout.HasRoof(middle + flight)) flight = default; // nobody falls out of the door
        if (!NavMesh.Nearest(OnTheFloor(middle + flight), Aside, out var lies)) lies = middle + flight; // not in a counter, but beside it
        drawn = new DrawnWalls(new Bounds(middle - new Vector3(Around), middle + new Vector3(Around)));
        lookout = new(BestSide, distances: [6.8f, 5.5f, 8, 4.2f, 3], heights: [3, 4, 5, 6.5f], Hidden, Crowded) { Middle = OnTheFloor(lies) };
        lookout.Find(WhereItCameFrom);
        pan = TowardsTheWinner(Eye);
        LeaveOutWhoHidesHim();
    }

    /// <summary>Units round the eyes of somebody who sees himself lie, in which others aren't drawn; else 0.</summary>
    public static float Elbows => GameManager.instance.OrNull() is { playerBip: { isFallDown: true }, KnockOut.ownFall: { } } ? 2.8f : 0;

    public Vector3 Eye => lookout.Eye;

    /// <summary>What it looks at.</summary>
    public Vector3 Sight => SightFrom(Eye, above, pan);

    /// <summary>The same, when it has come to rest for the board.</summary>
    public Vector3 SightAtLast => SightFrom(Eye, ForTheBoard, pan);

    /// <summary>He may look about by himself now, from there; not while somebody pulls him up.</summary>
    public bool IsOver
    {
        get => Time.RealNow > until && !fallen.isDragging;
        set => until = value ? Time.RealNow : float.PositiveInfinity;
    }

    /// <summary>While he only waits, it still takes care that nobody hides him.</summary>
    /// <param name="looksAbout">He moves it now.</param>
    public bool IsLeftToHim(bool looksAbout) => isHis = IsOver && (isHis || looksAbout);

    /// <summary>A board comes down above him: the view stands still for it, before him, wherever he lies now.</summary>
    /// <returns>Its middle: in the upper half of the picture, when there is room.</returns>
    public Vector3 MakeRoomForTheBoard()
    {
        const float Read = 2.5f; // real seconds
        if (IsOver)
        {
            middle = Middle();
            lookout.Middle = OnTheFloor(middle);
            lookout.Find(WhereItCameFrom);
        }
        (leavesRoomAbove, until) = (true, Time.RealNow + Read);
        return middle + Vector3.UnitY * (ForTheBoard * 1.5f * Vector3.Distance(Eye, middle));
    }

    /// <summary>He stands again.</summary>
    public void End() => stand.Destroy();

    /// <summary>Each frame; its time is that of whoever watches.</summary>
    public void Update()
    {
        LeaveOutWhoHidesHim();
        float soon = 1 - MathF.Exp(-9 * Time.RealDelta);
        above = leavesRoomAbove ? float.Lerp(above, ForTheBoard, soon * 0.7f) // or the board would be there before its upper edge is seen
            : float.Lerp(above, fallen.HasLanded ? RoomForTheWinner() : 0, soon / 3);
        if (leavesRoomAbove) return;
        middle = Vector3.Lerp(middle, Middle(), soon);
        if (fallen.HasLanded && !hasLanded) lookout.LookAt(OnTheFloor(middle));
        hasLanded |= fallen.HasLanded;
        if (hasLanded) lookout.Middle = Vector3.Lerp(lookout.Middle, OnTheFloor(middle), soon / 12); // he may slide on
        lookout.GoOn(WhereItCameFrom, Turn * Time.RealDelta);
        pan = float.Lerp(pan, TowardsTheWinner(Eye), soon / 4);
        stand.Position = Eye with { Y = GameGlobeData.planeLevel };
    }

    private Vector3 WhereItCameFrom => struckFrom - lookout.Middle;

    /// <summary>Whoever bows nearer to the view than he lies would be cut off above the chest.</summary>
    private float RoomForTheWinner()
    {
        const float Upper = 0.5f, Hair = 0.4f; // radians from the middle of the picture to a head that is still whole; units
        if (fallen.punchEnemy.OrNull()?.controller?.head?.Object is not { } head) return ForTheWinner;
        Vector3 down = middle - Eye, up = head.Position + Vector3.UnitY * Hair - Eye;
        float slope = MathF.Tan(MathF.Atan2(up.Y, MathLib.Flat(up).Length()) - Upper);
        return Math.Clamp((slope * MathLib.Flat(down).Length() - down.Y) / down.Length(), ForTheWinner, ForTheBoard);
    }

    /// <summary>Radians: where it is narrow, he would bow outside the picture.</summary>
    private float TowardsTheWinner(Vector3 eye)
    {
        const float Whole = 0.5f, Farthest = 0.42f, Outside = 1.25f; // radians from the middle of the picture
        if (fallen.punchEnemy.OrNull() is not { } winner) return 0;
        float aside = MathF.IEEERemainder(Yaw.Of(winner.GetRootPosition() - eye) - Yaw.Of(middle - eye), MathF.Tau);
        return MathF.Abs(aside) > Outside ? 0 : MathF.Sign(aside) * Math.Clamp(MathF.Abs(aside) - Whole, 0, Farthest);
    }

    private Vector3 SightFrom(Vector3 eye, float above, float aside) =>
        eye + Vector3.Transform(middle - eye, Yaw.Turn(aside)) + Vector3.UnitY * (above * Vector3.Distance(eye, middle));

    /// <summary>How much of him can't be seen, now and where he will lie.</summary>
    private float Hidden(Vector3 eye)
    {
        var sight = SightFrom(eye, 0, TowardsTheWinner(eye));
        float count = (Hangs - FirstThatHangs(eye, sight)) / (Hangs - Nearest);
        foreach (var limb in fallen.cwRigidBodies)
            if (!IsInPicture(limb.Object.Position, eye, sight)) count++;
        foreach (var part in Parts(eye))
            if (Lookout.IsHidden(part, eye, drawn)) count++;
        return count;
    }

    private Vector3[] Parts(Vector3 eye)
    {
        Vector3 lies = lookout.Middle, ahead = MathLib.Direction((lies - eye) with { Y = 0 }), across = new(ahead.Z, 0, -ahead.X);
        var foot = fallen.getBodyByName("lFoot").OrNull()?.Object.Position ?? middle;
        return [middle, fallen.getPlayerHeadPosition(), foot, lies, lies + across, lies - across];
    }

    /// <summary>How the others spoil the picture. Later they may do what they like: whoever hides him is left out of it.</summary>
    private float Crowded(Vector3 eye)
    {
        float count = 0;
        foreach (var part in Parts(eye))
            if (Lookout.IsBehindSomebody(part, eye, fallen)) count += LeftOut;
        var ahead = MathLib.Direction((lookout.Middle - eye) with { Y = 0 });
        foreach (var other in Bipedal.Known)
            if (other is EnemyBip patron && patron.Exists() && Passes(patron, eye + ahead * Large / 2)) count++;
        if (fallen.punchEnemy.OrNull() is not { } winner) return count;
        if (!Sees(winner, eye)) count++;
        return MathLib.Angle(-ahead, WhereItCameFrom with { Y = 0 }) < Behind ? count + OverHisShoulder : count;
    }

    /// <summary>Soon everybody goes back to his place: not right before the eyes, nor to just there.</summary>
    private static bool Passes(EnemyBip patron, Vector3 place)
    {
        Vector3 from = (patron.GetRootPosition() - place) with { Y = 0 }, way = (patron.OriginalPosition - place) with { Y = 0 } - from;
        return (from + way * Math.Clamp(-Vector3.Dot(from, way) / MathF.Max(way.LengthSquared(), 0.01f), 0, 1)).Length() < Large * 0.65f;
    }

    /// <summary>Units to what comes into the picture from above or from a side, now or when the view has risen for the board.</summary>
    private float FirstThatHangs(Vector3 eye, Vector3 sight)
    {
        const float Aside = 1.15f, Lowest = -0.3f, Highest = 0.8f; // slopes
        Vector3 ahead = Vector3.Normalize(sight - eye), right = MathLib.Direction(new(ahead.Z, 0, -ahead.X)), up = Vector3.Cross(ahead, right);
        return Hangs * drawn.Before(eye, (ahead + up * ((Highest + Lowest) / 2)) * Hangs, right * (Aside * Hangs), up * ((Highest - Lowest) / 2 * Hangs));
    }

    private static bool IsInPicture(Vector3 spot, Vector3 eye, Vector3 sight)
    {
        const float Aside = 1, Up = 0.55f, Head = 0.4f; // slopes from the middle of the picture; units round the spot
        Vector3 way = spot - eye, ahead = Vector3.Normalize(sight - eye), right = MathLib.Direction(new(ahead.Z, 0, -ahead.X));
        float far = Vector3.Dot(way, ahead);
        return MathF.Abs(Vector3.Dot(way, right)) < Aside * far - Head && MathF.Abs(Vector3.Dot(way, Vector3.Cross(ahead, right))) < Up * far - Head;
    }

    /// <summary>His face is in the picture, and behind nobody and nothing.</summary>
    private bool Sees(Bipedal winner, Vector3 eye)
    {
        var face = winner.GetRootPosition() + Vector3.UnitY * 1.8f;
        return IsInPicture(face, eye, SightFrom(eye, ForTheWinner, TowardsTheWinner(eye))) && !Lookout.IsHidden(face, eye)
            && !Lookout.IsBehindSomebody(face, eye, winner);
    }

    private Vector3 Middle() => (fallen.getPlayerHeadPosition() + 4 * fallen.GetRootPosition()) / 5;

    private static Vector3 OnTheFloor(Vector3 place) => place with { Y = GameGlobeData.planeLevel + Low };
}
