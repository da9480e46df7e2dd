namespace LastOrders;

/// <summary>
/// Whoever is knocked out sees himself from outside, in the middle of the picture: from the free side, with nobody and nothing between, and
/// never over the shoulder of whoever struck him. The view goes round him a little, and is elsewhere when somebody steps into it.
/// </summary>
public sealed partial class KnockOutView
{
    private const int Directions = 24;
    private static readonly float[] Distances = [6.8f, 5.5f, 8, 4.2f, 3], Heights = [3, 4, 5, 6.5f]; // units, the best first
    private const float BestSide = 125, Behind = 55;  // degrees between the view and whoever struck, seen from the fallen
    private const float Shoulders = 1.1f, Large = 2;  // units that a patron and a machine take up
    private const float Fills = 4.4f, Filled = 6, Close = 2.8f; // units in which somebody fills a third of the picture, what that costs, and all of it
    private const float Beside = 1;                   // units from him, in which things only lie about
    private const float Onlooker = 0.15f, Depth = 0.08f; // what each of them, and each unit behind him, is worth
    private const int Walled = 100;
    private const float Hangs = 3.4f, Nearest = 1.4f; // units in which a lamp or a cord takes some of the picture, and much of it
    private const float Frame = 5.5f, Framed = 0.15f; // units before the eyes, in which things cover much of the picture; what covered fifteenths cost, squared
    private const float WithoutHim = 4, Cut = 4;      // what it costs not to see who did it, and not to see a limb of his own
    private const float HalfPicture = 35;             // degrees to each side, in which somebody is seen well
    private const float Turn = 0.07f;                 // radians a second
    private const float Crossed = 2;                  // what it costs that somebody will stand before him
    private const float Patience = 0.3f, Resigned = 0.8f; // seconds that somebody may pass before him, and until it looks again for what couldn't be found
    private const float Calm = 1.5f;                  // seconds from one cut to the next
    private const float Free = 0.6f, Stands = 2;      // units around the eyes, and from the floor to his middle
    private const float OffTheFloor = 1.5f;           // units that it may be beside it, over a table
    // how far above him it looks, for each unit between: somebody bows there, then a board comes down
    private const float ForTheWinner = 0.14f, ForTheBoard = 0.36f;

    private readonly PlayerBip fallen;
    private readonly bool isIndoors;
    private readonly MechanicalBull[] bulls = [.. Scenes.FindAll<MechanicalBull>()]; // it may buck any time
    private readonly SceneObject stand = Scenes.Add(new SceneObject("onlooker", new NavAgent { Fixed = true, Radius = 1.4f })); // who goes home goes round it
    private readonly LiveView[] curtains =
        [.. Scenes.FindAll<LiveView>().Where(static view => IsCurtain(view.Bounds.Size) && view.Object.GetAbove<RigidBody>() is null)];
    private readonly DrawnWalls drawn;                // a curtain, a lamp or a sign over a stall stops nobody, but hides everything
    private Vector3 around, middle;                   // what it goes round, and the body's middle
    private float yaw, distance, height, turn, above, covered, pan;
    private float until = float.PositiveInfinity;     // real time
    private float missed;                             // seconds without whoever did it
    private bool hasLooked;                           // for him: once, as each search is a cut
    private float lastCut;                            // real time
    private int hidden;                               // as much of him as can't be helped

    /// <param name="flight">How far he is going to fly, over the floor.</param>
    public KnockOutView(PlayerBip fallen, Vector3 flight)
    {
        this.fallen = fallen;
        middle = Middle();
        isIndoors = HasRoof(middle);
        if (Physics.Ray(middle, flight, flight.Length(), out var wall, Layers.Walls)) flight = wall.Point - middle;
        var reach = new Vector3(Distances.Max() + flight.Length() + Frame);
        drawn = new DrawnWalls(new Bounds(middle - reach, middle + reach));
        FindPlace((middle + flight) with { Y = GameGlobeData.planeLevel + 0.3f });
        pan = TowardsTheWinner(Eye, middle);
        LeaveOutWhoHidesHim();
    }

    /// <summary>Units round the eyes of somebody who sees himself lie, in which others aren't drawn; else 0.</summary>
    public static float Elbows =>
        GameManager.instance.OrNull() is { playerBip: { isFallDown: true }, KnockOut.ownFall: { } } ? Close : 0;

    public Vector3 Eye => At(around, yaw, distance, height);

    /// <summary>What it looks at.</summary>
    public Vector3 Sight => Above(above);

    /// <summary>The same, when it has come to rest for the board.</summary>
    public Vector3 SightAtLast => Above(ForTheBoard);

    private Vector3 Above(float share) => SightFrom(Eye, middle, share, pan);

    private static Vector3 SightFrom(Vector3 eye, Vector3 body, float above, float aside) =>
        eye + Vector3.Transform(body - eye, Yaw.Turn(aside)) + Vector3.UnitY * (above * Vector3.Distance(eye, body));

    /// <summary>He may look about by himself now, from there; not while somebody pulls him up.</summary>
    public bool IsOver
    {
        get => Time.RealNow > until && !fallen.isDragging;
        set => until = value ? Time.RealNow : float.PositiveInfinity;
    }

    private bool isHis;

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
            FindPlace(middle);
        }
        (leavesRoomAbove, until) = (true, Time.RealNow + Read);
        return middle + Vector3.UnitY * (ForTheBoard * 1.5f * Vector3.Distance(Eye, middle));
    }

    private bool leavesRoomAbove;

    /// <summary>He stands again.</summary>
    public void End() => stand.Destroy();

    /// <summary>Each frame; its time is that of whoever watches.</summary>
    public void Update()
    {
        LeaveOutWhoHidesHim();
        float soon = 1 - MathF.Exp(-9 * Time.RealDelta);
        above = leavesRoomAbove ? float.Lerp(above, ForTheBoard, soon * 0.7f) // or the board would be there before its upper edge is seen
            : float.Lerp(above, fallen.HasLanded ? ForTheWinner : 0, soon / 3);
        if (leavesRoomAbove) return;
        middle = Vector3.Lerp(middle, Middle(), soon);
        GoOn(soon / 12);
        stand.Position = Eye with { Y = GameGlobeData.planeLevel };
        pan = float.Lerp(pan, TowardsTheWinner(Eye, middle), soon / 4);
        int now = Hidden(Eye, middle, all: false);
        covered = now == 0 ? 0 : covered + Time.RealDelta;
        missed = !fallen.HasLanded || SeesWhoDidIt ? 0 : missed + Time.RealDelta;
        if (Time.RealNow < lastCut + Calm) return;
        bool looksForHim = missed > Resigned && !hasLooked;
        hasLooked |= looksForHim;
        if (looksForHim || covered > (now > hidden ? Patience : Resigned)) FindClearerPlace(now);
    }

    private bool SeesWhoDidIt => fallen.punchEnemy.OrNull() is not { } striker || Sees(striker, Eye, middle);

    /// <summary>Round him, and after him when he has slid away; before a wall, or what would come into the picture, it turns back.</summary>
    private void GoOn(float nearer)
    {
        var (place, side) = (around, yaw);
        if (fallen.punchEnemy.OrNull() is { } winner && MathF.IEEERemainder(Yaw.Of(winner.GetRootPosition() - around) - yaw, MathF.Tau) is var aside
            && MathF.Abs(aside) < float.DegreesToRadians(Behind) && aside * turn > 0) turn = -turn; // or it would soon look over his shoulder
        if (fallen.HasLanded) around = Vector3.Lerp(around, middle, nearer);
        yaw += turn * Time.RealDelta;
        var before = At(place, side, distance, height);
        if (!IsWalled(Eye, middle))
        {
            bool losesHim = fallen.punchEnemy.OrNull() is { } striker && Sees(striker, before, middle) && !Sees(striker, Eye, middle);
            if (losesHim || Spoilt(Eye, middle) > Spoilt(before, middle)) (yaw, turn) = (side, -turn);
        }
        else if (!IsWalled(before, middle)) (around, yaw, turn) = (place, side, -turn);
    }

    /// <summary>He may have slid out from behind a shelf since. Where nothing is gained, the view doesn't jump.</summary>
    private void FindClearerPlace(int now)
    {
        var (here, saw) = ((around, yaw, distance, height, turn), SeesWhoDidIt);
        FindPlace(fallen.HasLanded ? middle : around); // until then, that is where he will land
        if (hidden < now || hidden == now && !saw && SeesWhoDidIt) return;
        ((around, yaw, distance, height, turn), hidden) = (here, now);
        stand.Position = Eye with { Y = GameGlobeData.planeLevel };
    }

    /// <summary>Radians: where it is narrow, he would bow outside the picture.</summary>
    private float TowardsTheWinner(Vector3 eye, Vector3 body)
    {
        const float Whole = 0.5f, Farthest = 0.42f, Outside = 1.25f; // radians from the middle of the picture
        if (fallen.punchEnemy.OrNull() is not { } winner) return 0;
        float aside = MathF.IEEERemainder(Yaw.Of(winner.GetRootPosition() - eye) - Yaw.Of(body - eye), MathF.Tau);
        return MathF.Abs(aside) > Outside ? 0 : MathF.Sign(aside) * Math.Clamp(MathF.Abs(aside) - Whole, 0, Farthest);
    }

    private void FindPlace(Vector3 where)
    {
        (around, covered, float best) = (where, 0, float.MaxValue);
        for (int i = 0; i < Directions; i++)
            foreach (float far in Distances)
                foreach (float up in Heights)
                {
                    float side = i * MathF.Tau / Directions, cost = Cost(side, far, up, best);
                    if (cost < best) (best, yaw, distance, height) = (cost, side, far, up);
                }
        hidden = Hidden(Eye, around, all: false);
        lastCut = Time.RealNow;
        stand.Position = Eye with { Y = GameGlobeData.planeLevel };
        turn = CostOfTurning(Turn) < CostOfTurning(-Turn) ? Turn : -Turn;

        float CostOfTurning(float way) => Cost(yaw + 0.3f * MathF.Sign(way), distance, height, float.MaxValue) + OnItsWay(yaw, distance, way) * Crossed;
    }

    /// <summary>How many people it would see him behind, soon.</summary>
    private int OnItsWay(float side, float far, float way)
    {
        const float Soon = 6; // seconds
        int count = 0;
        foreach (var other in Bipedal.Known)
        {
            if (other == fallen || !other.Exists()) continue;
            var place = (other.GetRootPosition() - around) with { Y = 0 };
            float away = place.Length(), room = Shoulders / MathF.Max(away, Shoulders);
            float aside = MathF.IEEERemainder(Yaw.Of(place) - side, MathF.Tau) * MathF.Sign(way);
            if (away > Shoulders && away < far + Shoulders && aside > -room && aside < MathF.Abs(way) * Soon + room) count++;
        }
        return Math.Min(count, 3);
    }

    /// <summary>Less is better: who struck stands aside in the background, others look on, and the wall is far behind them.</summary>
    /// <param name="best">So far: what can't be better isn't looked at closely, as all this happens within a picture.</param>
    private float Cost(float side, float far, float up, float best)
    {
        var (eye, back) = (At(around, side, far, up), -Way(side));
        float fromStriker = fallen.punchEnemy.OrNull() is { } striker ? MathLib.Angle(Way(side), (striker.GetRootPosition() - around) with { Y = 0 })
            : BestSide;
        float cost = (fromStriker < Behind ? 25 : 0) + MathF.Abs(fromStriker - BestSide) / 50 + Array.IndexOf(Distances, far) * 0.4f + Array.IndexOf(Heights,
            up) * 0.3f;
        if (cost - 5 * Onlooker - 12 * Depth >= best) return float.MaxValue;
        int hidden = Hidden(eye, around);
        // not in a wall, nor behind one
        if (hidden == Walled || !NavMesh.Nearest(eye with { Y = GameGlobeData.planeLevel }, OffTheFloor, out _, NavMesh.Walkable)) return 1000 - far;

        int onlookers = 0, crowd = 0;
        foreach (var other in Bipedal.Known)
        {
            if (other == fallen || !other.Exists()) continue;
            if (other is EnemyBip patron) cost += Bothers(patron, eye);
            float aside = MathLib.Angle(back, (other.GetRootPosition() - eye) with { Y = 0 });
            if (other == fallen.punchEnemy && !Sees(other, eye, around)) cost += WithoutHim;
            if (aside < 2 * HalfPicture && Vector3.Distance(other.GetRootPosition() with { Y = eye.Y }, eye) < Fills) cost += Filled;
            if (Vector3.Distance(other.GetRootPosition(), eye) < far * 0.7f) crowd += aside < 2 * HalfPicture ? 1 : 0;
            else if (aside < HalfPicture) onlookers++;
        }
        float depth = Physics.Ray(around with { Y = GameGlobeData.planeLevel + 3 }, back, 12, out var wall, Layers.Walls) ? wall.Distance : 12;
        cost += Math.Min(OnItsWay(side, far, Turn), OnItsWay(side, far, -Turn)) * Crossed + hidden * 4 + CutOff(eye) * Cut;
        if (cost - 5 * Onlooker - 12 * Depth >= best) return float.MaxValue;
        return cost + Spoilt(eye, around) + Hidden(eye, middle) * 4 + crowd * 1.2f - Math.Min(onlookers, 5) * Onlooker - depth * Depth;
    }

    /// <summary>How many of his limbs the picture's edge would cut off now, while he still flies.</summary>
    private int CutOff(Vector3 eye)
    {
        var sight = SightFrom(eye, middle, 0, TowardsTheWinner(eye, middle));
        return fallen.cwRigidBodies.Count(limb => !IsInPicture(limb.Object.Position, eye, sight));
    }

    private static bool IsInPicture(Vector3 spot, Vector3 eye, Vector3 sight)
    {
        const float Aside = 1, Up = 0.55f, Head = 0.4f; // slopes from the middle of the picture; units round the spot
        Vector3 way = spot - eye, ahead = Vector3.Normalize(sight - eye), right = MathLib.Direction(new(ahead.Z, 0, -ahead.X));
        float far = Vector3.Dot(way, ahead);
        return MathF.Abs(Vector3.Dot(way, right)) < Aside * far - Head && MathF.Abs(Vector3.Dot(way, Vector3.Cross(ahead, right))) < Up * far - Head;
    }

    /// <summary>Whoever did it is in the picture, too, and behind nobody and nothing.</summary>
    private bool Sees(Bipedal striker, Vector3 eye, Vector3 body)
    {
        const float Face = 1.8f, Narrow = 0.7f; // units above his hips, and on each side of the line to him
        var face = striker.GetRootPosition() + Vector3.UnitY * Face;
        var way = face - eye;
        if (!IsInPicture(face, eye, SightFrom(eye, body, ForTheWinner, TowardsTheWinner(eye, body)))) return false;
        if (Physics.Line(eye, face, out _, Layers.Mask(Layers.Scene, Layers.PropsLayer))) return false;
        float length = (way with { Y = 0 }).Length();
        var towards = MathLib.Direction(way with { Y = 0 });
        foreach (var other in Bipedal.Known)
        {
            if (other == striker || other == fallen || !other.Exists()) continue;
            var place = (other.GetRootPosition() - eye) with { Y = 0 };
            float along = Vector3.Dot(place, towards);
            if (along > 0 && along < length && (place - towards * along).Length() < Narrow) return false;
        }
        return true;
    }

    /// <summary>Soon everybody goes back to his place: neither past one's nose nor to just there.</summary>
    private static float Bothers(EnemyBip patron, Vector3 eye)
    {
        const float Room = 2.2f, Passes = 2, Stays = 8;
        Vector3 from = patron.GetRootPosition() with { Y = eye.Y }, home = patron.OriginalPosition with { Y = eye.Y }, way = home - from;
        if (Vector3.Distance(home, eye) < Room) return Stays;
        float along = Math.Clamp(Vector3.Dot(eye - from, way) / MathF.Max(way.LengthSquared(), 0.01f), 0, 1);
        return Vector3.Distance(from + way * along, eye) < Room ? Passes : 0;
    }

    private Vector3 Middle() => (fallen.getPlayerHeadPosition() + 4 * fallen.GetRootPosition()) / 5;

    private static Vector3 At(Vector3 around, float side, float far, float up) => (around + Way(side) * far) with { Y = GameGlobeData.planeLevel + up };
    private static Vector3 Way(float yaw) => Vector3.Transform(Vector3.UnitZ, Yaw.Turn(yaw));
}
