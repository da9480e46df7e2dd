namespace LastOrders;

/// <summary>
/// What somebody gets hold of while he is nothing but a body: an edge on his way down, off which he slips again, and the arm that drags him.
/// A spring holds his hand there: no muscle could.
/// </summary>
public sealed class Clutching(EnemyBip whose)
{
    private const float Spring = 2000, Damper = 40;             // N for each unit, N·s
    private const float LooseSpring = 900;                      // at an arm that moves
    private const float Reflex = 0.6f, Within = 1.1f;           // seconds after he has begun to fall, arm's lengths
    private const float Low = 1.8f, High = 3.4f, Slips = 1.2f;  // units above the floor, units
    private const float Forearm = 0.5f, Startled = 0.4f;        // units from the hand that drags him, seconds until he has found it

    private const float Beats = 12;                             // N·s
    private const float Shoulders = 0.45f;                      // units from the middle of what both hands hold

    private readonly List<CWRigidBody> hands = [];
    private bool wasFallen, hasHeldOn, flies;
    private float fellAt = float.NegativeInfinity, holdsUntil, draggedAt, looksAt;

    /// <summary>Before each step of a body that nothing else holds.</summary>
    public void Update()
    {
        if (whose.isFallDown && !wasFallen) fellAt = Time.Now;
        wasFallen = whose.isFallDown;
        if (!whose.isDragging) draggedAt = Time.Now;
        hasHeldOn &= whose.isInWater;
        if (hands.Count > 0)
        {
            if (Time.Now > holdsUntil || hands.TrueForAll(static hand => Vector3.Distance(hand.getWorldBottomPosition(), Goal(hand)) > Slips)) LetGo();
        }
        else if (whose.isDragging) Grip();
        else if (whose.isFallDown && Time.Now < fellAt + Reflex && Time.Now > looksAt) CatchEdge();
        Fly();
    }

    /// <summary>Thrown up he spreads his arms; on his way down they go ahead, to the floor.</summary>
    private void Fly()
    {
        whose.FlyingState(whose is { isFallDown: true, isDragging: false, isInWater: false } && hands.Count == 0);
        var body = whose.controller!;
        if (whose.reactionType == 0)
        {
            Land();
            return;
        }
        flies = true;
        var (left, right) = (body.leftShoulder.getChildJointWorldPosition(), body.rightShoulder.getChildJointWorldPosition());
        bool rises = whose.reactionType == 1;
        var way = rises ? Vector3.UnitY * 0.5f : MathLib.Direction(body.comVelocity) + body.torso.Object.Forward;
        var aside = MathLib.Direction(left - right) * (rises ? 1 : 0.4f);
        body.computeIKLeftArmTargets(left + MathLib.Direction(way + aside) * body.armLength);
        body.computeIKRightArmTargets(right + MathLib.Direction(way - aside) * body.armLength);
    }

    public void LetGo()
    {
        foreach (var hand in hands) hand.removeFixedPositionJoint();
        hands.Clear();
    }

    /// <summary>Before the water carries him over its rim, once.</summary>
    public void HoldOn(Vector3 rim, float seconds)
    {
        if (hasHeldOn || !whose.isInWater) return;
        hasHeldOn = true;
        LetGo();
        var body = whose.controller!;
        var aside = MathLib.Direction((body.leftShoulder.getChildJointWorldPosition() - body.rightShoulder.getChildJointWorldPosition()) with { Y = 0 })
            * Shoulders;
        Hold(body.lHand, null, rim + aside, Spring, seconds);
        Hold(body.rHand, null, rim - aside, Spring, seconds);
    }

    private static Vector3 Goal(CWRigidBody hand) => hand.fixedTarget.OrNull()?.ToWorld(hand.fixTargetPosition) ?? hand.fixTargetPosition;

    /// <summary>The hand that is free goes to the arm that pulls, lets go now and then, and tries again.</summary>
    private void Grip()
    {
        if (whose.Holder is not { } holder || Time.Now < draggedAt + Startled || Time.Now < looksAt) return;
        var body = whose.controller!;
        var held = body.character.arbs.MinBy(part => Vector3.DistanceSquared(part.Object.Position, holder.Position))!;
        bool isLeftHeld = held.bodyName is ['l', ..] || held.bodyName[0] != 'r'
            && Vector3.DistanceSquared(body.lHand.Object.Position, holder.Position) > Vector3.DistanceSquared(body.rHand.Object.Position, holder.Position);
        var (free, shoulder) = isLeftHeld ? (body.rHand, body.rightShoulder) : (body.lHand, body.leftShoulder);
        if (held == body.torso) // by the collar: he beats at whatever it is
        {
            looksAt = Time.Now + Chance.Range(0.25f, 0.45f);
            free.body!.AddImpulse(MathLib.Direction(holder.Position - free.getWorldBottomPosition()) * Beats);
            return;
        }
        looksAt = Time.Now + Chance.Range(0.3f, 0.8f);
        if (Vector3.Distance(shoulder.getChildJointWorldPosition(), holder.Position) > body.armLength * Within) return;
        Hold(free, holder, new(0, 0, -Forearm), LooseSpring, Chance.Range(0.8f, 2.5f));
    }

    /// <summary>His arms are his movement's again, also when somebody has put him on his feet in mid-air.</summary>
    public void Land()
    {
        if (flies) whose.controller!.ReleaseArms();
        flies = false;
    }

    private void CatchEdge()
    {
        looksAt = Time.Now + 0.06f;
        var body = whose.controller!;
        float floor = whose.animator!.Object.Position.Y, nearest = body.armLength * Within;
        (CWRigidBody Hand, Vector3 Edge)? found = null;
        foreach (var (one, shoulder) in (ReadOnlySpan<(CWRigidBody, CWJoint)>)[(body.lHand, body.leftShoulder), (body.rHand, body.rightShoulder)])
        {
            var from = shoulder.getChildJointWorldPosition();
            for (int i = 0; i < 8; i++)
                for (float far = 0.5f; far < nearest; far += 0.4f)
                {
                    var over = (from + Vector3.Transform(Vector3.UnitZ, Yaw.Turn(i * MathF.Tau / 8)) * far) with { Y = floor + High };
                    if (!Physics.Ray(over, -Vector3.UnitY, High - Low, out var hit, Layers.Mask(Layers.Scene, Layers.PropsLayer)) || hit.Normal.Y < 0.9f
                        || hit.Collider.Body is { IsKinematic: false } || Vector3.Distance(from, hit.Point) is var away && away >= nearest) continue;
                    (nearest, found) = (away, (one, hit.Point));
                }
        }
        if (found is var (free, edge)) Hold(free, null, edge, Spring, Chance.Range(0.5f, 0.8f));
    }

    private void Hold(CWRigidBody with, SceneObject? target, Vector3 place, float spring, float seconds)
    {
        with.addFixedPositionJoint(target, place, spring, Damper);
        hands.Add(with);
        holdsUntil = Time.Now + seconds;
    }
}
