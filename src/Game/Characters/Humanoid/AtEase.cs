namespace LastOrders;

/// <summary>
/// What a calm one does with hands that have nothing to do: one lies round the glass before him or on the counter for a while, and a foot on
/// the rail below; where there is none he thinks with a hand at his chin, or scratches himself.
/// Whoever stands too close before him is held off. It decides no fight.
/// </summary>
public sealed class AtEase(EnemyBip whose)
{
    private const float Low = 2.2f, High = 3.4f;       // units above the floor: what a hand lies on
    private const float Farthest = 0.92f;              // of his arm
    private const float Settles = 1;                   // seconds at his place before he looks for an edge
    private const float TooClose = 1.6f, Patience = 1; // units from where he stands (nearer than 1.3 nobody gets), seconds

    /// <summary>Both hands are in the movement.</summary>
    private static readonly string[] Busy = ["Sit", "BarLean", "BarAsleep", "BarPiano", "BarCards", "Tender", "Dance", "Stool", "Fight"];

    private (HandTouchMode Hand, Vector3 Place, Vector3 Fingers)? edge;
    private (HandTouchMode Foot, Vector3 Place)? rail;
    private (GrabbableEntity Glass, HandTouchMode Hand, Vector3 Stood)? drink;
    private float calmSince = float.PositiveInfinity, changesAt, crowdedSince = float.PositiveInfinity;
    private bool hasLooked, rests, holdsOff;
    private HandTouchMode own; // with which he touches himself

    private Animator Animator => whose.animator!;

    /// <summary>In each frame, parked or not.</summary>
    public void Update()
    {
        if (!whose.IsFree || !whose.isInSpot())
        {
            if (rests || holdsOff) whose.touching.LetGo();
            if (holdsOff) whose.controller!.computeTorsoIKTarget(default); // or he fights leaning back
            whose.weariness.LeansOver = 0;
            (calmSince, crowdedSince, hasLooked, rests, holdsOff) = (float.PositiveInfinity, float.PositiveInfinity, false, false, false);
            return;
        }
        calmSince = MathF.Min(calmSince, Time.Now);
        if (HoldOff()) return;
        if (Time.Now < calmSince + Settles) return;
        if (drink is { } his && !IsStill(his.Glass, his.Stood)) (drink, hasLooked) = (null, false); // somebody has taken it
        if (!hasLooked) Look();
        bool isFree = whose.habits.Now is null && !IsBusy(Animator.State) && Animator.HasHeadFree && !Holds(drink?.Hand ?? edge?.Hand ?? own);
        if (rests && !isFree || Time.Now > changesAt) Change(isFree && !rests);
    }

    private static bool IsBusy(string state)
    {
        foreach (string busy in Busy)
            if (state.StartsWith(busy, StringComparison.Ordinal)) return true;
        return false;
    }

    private void Change(bool on)
    {
        changesAt = Time.Now + (drink is not null || edge is not null ? Chance.Range(5f, 15) : on ? Chance.Range(2.5f, 6) : Chance.Range(8f, 25));
        if (on == rests) return;
        rests = on;
        if (!on) whose.touching.LetGo();
        else if (drink is var (glass, taking, _)) LayRound(glass, taking);
        else if (edge is var (hand, place, fingers)) whose.touching.Lay(hand, null, place, fingers, -Vector3.UnitY);
        else TouchHimself();
        if (on && rail is var (foot, step)) whose.touching.Lay(foot, null, step);
    }

    private void TouchHimself()
    {
        if (whose.attachedObjects.Find(static thing => thing.Exists()) is { } stuck) // on his back he can't quite reach it
        {
            whose.touching.Lay(own, stuck, default, state: HandTouchState.scratch);
            return;
        }
        float side = own == HandTouchMode.leftHand ? -1 : 1;
        if (Chance.Of(0.6f))
            whose.touching.Lay(own, Animator.Bone("head"), new(side * 0.2f, -0.1f, 0.36f), new(-side * 0.5f, 0.85f, 0.1f), new(-side * 0.4f, 0.1f, -0.9f),
                Chance.Of(0.5f) ? HandTouchState.scratch : HandTouchState.touch);
        else
            whose.touching.Lay(own, Animator.Bone("waist"), new(side * 0.16f, 0.1f, 0.44f), new(-side * 0.95f, -0.2f, 0.2f), new(0, 0, -1),
                HandTouchState.scratch);
    }

    private static bool IsStill(GrabbableEntity glass, Vector3 stood) =>
        glass.Exists() && !glass.IsGrabbed && glass.Object.Up.Y > 0.97f && Vector3.Distance(glass.Object.Position, stood) < 0.1f;

    /// <summary>Something to drink, in reach and on a counter: nobody else's hand is on it.</summary>
    private void FindDrink(Vector3 shoulder, HandTouchMode hand, float reach)
    {
        foreach (var thing in GrabbableEntity.Known)
        {
            if (thing.Get<objectController>() is not { shouldCreateDrinkParticles: true } || !IsStill(thing, thing.Object.Position)) continue;
            var off = thing.Object.Position - Animator.Object.Position;
            float away = Vector3.Distance(thing.Object.Position, shoulder);
            if (off.Y < Low || off.Y > High || away > reach || Vector3.Dot(off, Animator.Object.Forward) < 0.4f || IsSomebodys(thing)) continue;
            (drink, reach) = ((thing, hand, thing.Object.Position), away);
        }
    }

    private bool IsSomebodys(GrabbableEntity glass)
    {
        foreach (var other in Bipedal.Known)
            if (other != whose && other is EnemyBip patron && patron.atEase.drink?.Glass == glass) return true;
        return false;
    }

    /// <summary>From his side of it, thumb up.</summary>
    private void LayRound(GrabbableEntity glass, HandTouchMode hand)
    {
        const float Waist = 0.35f; // units above its foot
        float side = hand == HandTouchMode.leftHand ? -1 : 1;
        float thick = glass.colliders.Select(static part => MathF.Min(part.Bounds.Size.X, part.Bounds.Size.Z)).DefaultIfEmpty(0.3f).Min() / 2;
        var turn = Animator.Object.Rotation;
        var (palm, fingers) = (Vector3.Transform(Vector3.UnitX * -side, turn), Vector3.Transform(Vector3.UnitZ, turn));
        whose.touching.Lay(hand, null, glass.Object.Position + Vector3.UnitY * Waist - palm * thick, fingers, palm, HandTouchState.grab);
    }

    /// <summary>A player's chest at his own is too much for anybody.</summary>
    private bool HoldOff()
    {
        var chest = PlayerBip.Local?.controller?.torso.Object;
        bool isClose = whose.getTargetArea() == ColliderArea.nearArea && chest is not null && whose.Object.ActiveSelf && !IsBusy(Animator.State)
            && (chest.Position - Animator.Object.Position) with { Y = 0 } is var way && way.Length() < TooClose
            && Vector3.Dot(way, Animator.Object.Forward) > way.Length() / 2;
        crowdedSince = isClose ? MathF.Min(crowdedSince, Time.Now) : float.PositiveInfinity;
        bool now = Time.Now > crowdedSince + Patience && !Holds(HandTouchMode.leftHand) && !Holds(HandTouchMode.rightHand);
        if (now == holdsOff) return holdsOff;
        (holdsOff, rests) = (now, false);
        if (now) whose.setHandTouchState(HandTouchState.resist, chest, new(0, 0.5f, 0), HandTouchMode.doubleHand);
        else whose.touching.LetGo();
        var body = Animator.Object;
        // and leans back
        whose.setHandTouchState(HandTouchState.resist, null, now ? body.Position + body.Up * 3 - body.Forward * 1.4f : default, HandTouchMode.torso);
        return holdsOff;
    }

    private bool Holds(HandTouchMode hand) => Movements.All.Find(Animator.State)?.Glass == (hand == HandTouchMode.leftHand ? "l" : "r");

    /// <summary>Once, when he has come to his place.</summary>
    private void Look()
    {
        (hasLooked, edge, rail, drink, own) =
            (true, null, null, null, Holds(HandTouchMode.rightHand) || Chance.Of(0.3f) ? HandTouchMode.leftHand : HandTouchMode.rightHand);
        changesAt = Time.Now + Chance.Range(0.5f, 8);
        if (whose.controller is not { } body) return;
        float floor = Animator.Object.Position.Y, reach = body.armLength * Farthest, best = float.MaxValue;
        foreach (var (hand, shoulder, side) in (ReadOnlySpan<(HandTouchMode, string, float)>)[(HandTouchMode.leftHand, "lUpperArm", -1),
            (HandTouchMode.rightHand, "rUpperArm", 1)])
        {
            if (Holds(hand)) continue;
            var from = Animator.Bone(shoulder).Position;
            if (drink is null) FindDrink(from, hand, reach);
            for (int i = 0; i < 6; i++)
                for (float far = 0.5f; far < 1.5f; far += 0.15f)
                {
                    float turn = side * i * 20;
                    var way = Vector3.Transform(Vector3.UnitZ, Yaw.Turn(float.DegreesToRadians(turn)) * Animator.Object.Rotation);
                    if (!IsFree(from + way * far, floor, out var top)) continue;
                    float away = Vector3.Distance(from, top), cost = far + MathF.Abs(turn) / 200;
                    if (away > reach || cost >= best || !IsFree(top - way * 0.2f, floor, out _) || !IsFree(top + way * 0.15f, floor, out _)) continue;
                    (best, edge) = (cost, (hand, top, way));
                }
        }
        if (edge is null && drink is null && !IsBusy(Animator.State)) whose.weariness.LeansOver = FindWall();
        if (edge is var (one, _, ahead)) rail = FindRail(one == HandTouchMode.leftHand ? HandTouchMode.rightFoot : HandTouchMode.leftFoot, ahead, floor);
    }

    /// <summary>How far he has to lean, to his left, until a shoulder is against a wall; 0 where there is none beside him.</summary>
    private float FindWall()
    {
        const float Least = 0.35f, Most = 0.95f, Thick = 0.24f, Trunk = 1.5f; // units: from the shoulder, through it, and from his waist to it
        foreach (var (shoulder, side) in (ReadOnlySpan<(string, float)>)[("lUpperArm", 1), ("rUpperArm", -1)])
        {
            var from = Animator.Bone(shoulder).Position;
            var way = Vector3.Transform(Vector3.UnitX * -side, Animator.Object.Rotation);
            if (Physics.Ray(from, way, Most, out var wall, Layers.Mask(Layers.Scene)) && MathF.Abs(wall.Normal.Y) < 0.1f
                && Vector3.Distance(from, wall.Point) is > Least and var away)
                return side * MathF.Asin((away - Thick) / Trunk);
        }
        return 0;
    }

    /// <summary>Something flat at the height of a counter, with nothing standing there.</summary>
    private static bool IsFree(Vector3 at, float floor, out Vector3 top)
    {
        top = default;
        if (!Physics.Ray(at with { Y = floor + High }, -Vector3.UnitY, High - Low, out var hit, Layers.Mask(Layers.Scene, Layers.PropsLayer))) return false;
        top = hit.Point;
        return hit.Normal.Y > 0.95f && hit.Collider.Body is null or { IsKinematic: true };
    }

    /// <summary>The brass rail below a counter: a step at the height of a shin.</summary>
    private (HandTouchMode, Vector3)? FindRail(HandTouchMode foot, Vector3 ahead, float floor)
    {
        const float Lowest = 0.25f, Highest = 0.9f;
        var from = Animator.Bone(foot == HandTouchMode.leftFoot ? "lFoot" : "rFoot").Position;
        for (float far = 0.35f; far < 1.2f; far += 0.05f)
            if (Physics.Ray((from + ahead * far) with { Y = floor + Highest }, -Vector3.UnitY, Highest - Lowest, out var hit, Layers.Mask(Layers.Scene))
                && hit.Normal.Y > 0.6f)
                return (foot, hit.Point - ahead * 0.15f);
        return null;
    }
}
