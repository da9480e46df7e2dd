namespace LastOrders;

/// <summary>How somebody's blow gets to a player, and what of him may stop it.</summary>
public sealed class Reach(Bipedal whose)
{
    /// <summary>He follows whoever gives way, but not faster than one can see it coming.</summary>
    private const float LungeSpeed = 7, LungeSeconds = 0.33f;

    /// <summary>From here on he throws himself where he meant to, and turns after nobody faster than so many degrees a second: a step saves.</summary>
    private const float SetSeconds = 0.3f, SetTurn = 10;

    /// <summary>Between the middle of a head and the fist on it.</summary>
    private const float Cheek = 0.15f;

    /// <summary>How far round a raised forearm one is safe.</summary>
    private const float GuardRadius = 0.65f;

    private const float FistMiddle = 0.3f; // from the wrist, along the hand

    /// <summary>Radians that he bows to somebody of half his size.</summary>
    private const float Bows = 0.8f;

    /// <summary>Units above the floor. Fists of whoever has his hips higher would pass over a player's chest, and feet of others below it.</summary>
    private const float LevelHips = 2.75f;

    private PlayerBip? passed; // by whose arms he goes
    private Vector3 way;
    private float speed;

    /// <summary>Faces the player while he draws back, and follows him as far as a body can that is already on its way.</summary>
    public void Turn(Movement clip, PlayerBip target)
    {
        float left = clip.ImpactSeconds - whose.animator!.NormalizedTime * clip.Seconds;
        if (left > SetSeconds)
        {
            whose.setDirectionWithTargetPosition(target.getPlayerHeadPosition());
            return;
        }
        var walker = whose.animator.Object;
        float off = MathF.IEEERemainder(Yaw.Of(target.getPlayerHeadPosition() - walker.Position) - Yaw.Of(walker.Forward), MathF.Tau);
        float most = float.DegreesToRadians(SetTurn) * Time.Delta;
        walker.Rotation = Quaternion.Normalize(Yaw.Turn(Math.Clamp(off, -most, most)) * walker.Rotation);
    }

    /// <summary>Bends the clip's own step so that the fist, and not his face, arrives at the player when it strikes.</summary>
    public void Lunge(Movement clip, PlayerBip target)
    {
        var animator = whose.animator!;
        float now = animator.NormalizedTime * clip.Seconds, left = clip.ImpactSeconds - now;
        if (left is <= 0 or > LungeSeconds) speed = 0;
        else if (left > SetSeconds || speed == 0) speed = Aim(clip, target, now, left);
        whose.agent.OrNull()?.Move(way * (speed * Time.Delta));
    }

    /// <summary>How fast he has to go, and which way, to be there in time.</summary>
    private float Aim(Movement clip, PlayerBip target, float now, float left)
    {
        var animator = whose.animator!;
        way = animator.Object.Forward;
        float hips = animator.Skeleton.Hips, stillToCome = clip.WayAt(clip.ImpactSeconds, hips).Z - clip.WayAt(now, hips).Z;
        float strikesAt = clip.ReachFor(hips) - clip.WayAt(clip.ImpactSeconds, hips).Z;
        float away = Vector3.Dot((target.getPlayerHeadPosition() - animator.Object.Position) with { Y = 0 }, way); // his body comes a little behind
        float missing = away - strikesAt - Cheek - stillToCome;
        return Math.Clamp(missing / MathF.Max(left, Time.Delta), -LungeSpeed, LungeSpeed);
    }

    /// <summary>Told in each frame: he passes the player's arms, and bows to a smaller one, above whom his fists would fly; a short man kicks higher.</summary>
    /// <param name="feelsFists">One that is on its way to somebody meets him all the same, but not his arms.</param>
    public void GoFor(PlayerBip target, bool strikes, bool feelsFists = false)
    {
        if (whose.animator!.Get<PostureIK>() is { } posture)
        {
            float size = whose is EnemyBip ? whose.animator.Skeleton.Hips / LevelHips : 1; // machines strike as they are built
            bool kicks = Movements.All.Find(whose.animator.State) is { Tip: "lFoot" or "rFoot" };
            posture.Bow = strikes && !kicks ? Bows * 2 * Math.Clamp(1 - target.Object.LocalScale.X / MathF.Max(1, size), 0, 0.5f) : 0;
            posture.Kicks = strikes && kicks ? MathF.Max(1, 1 / size) : 1;
        }
        PassArms(target, strikes, feelsFists);
    }

    /// <summary>Only raised forearms guard: a blow isn't caught by a shoulder, or by hands that happen to hang in its way.</summary>
    private void PassArms(PlayerBip target, bool strikes, bool feelsFists)
    {
        if (passed != target && passed.OrNull() is { } other) PassArms(other, strikes: false, feelsFists: false); // he means somebody else now
        if (!strikes && passed is null) return;
        passed = strikes ? target : null;
        foreach (string name in (ReadOnlySpan<string>)["lHand", "rHand", "lLowerArm", "rLowerArm", "lUpperArm", "rUpperArm"])
        {
            if (target.getBodyByName(name) is not { } arm || arm.Get<Collider>() is not { } his) continue;
            bool passes = strikes && !Guards(arm), isStruck = feelsFists && passes && Strikes(target, arm);
            foreach (var muscle in whose.marionette!.Muscles)
                if (muscle.Body.Get<Collider>() is { } mine)
                    Physics.Ignore(mine, his, passes && !(isStruck && muscle.Body.Get<CWRigidBody>() is { IsArm: false }));
        }
    }

    private static bool Strikes(PlayerBip player, CWRigidBody arm)
    {
        foreach (var hand in player.Grabbers)
            if (hand.IsLeft == (arm.bodyName[0] == 'l')) return hand.handPoint.OrNull() is { } fist && (fist.meant.Exists() || fist.Swings);
        return false;
    }

    /// <summary>The hand of the player's raised arm by which the striking limb comes so closely that it is turned aside.</summary>
    public CWRigidBody? FindGuard(Movement clip, PlayerBip target)
    {
        if (whose.getBodyByName(clip.Tip) is not { } tip) return null;
        var now = FistOf(tip);
        var before = now - tip.body!.Velocity * (World.StepSeconds / 2); // it flies half a metre in a step
        return FindArm(target, new(before, now), GuardRadius, Guards);
    }

    /// <summary>The hand of the arm that comes so near to a way, measured from the elbow to the fist.</summary>
    public static CWRigidBody? FindArm(Bipedal person, Segment path, float within, Predicate<CWRigidBody>? counts = null)
    {
        foreach (string side in (ReadOnlySpan<string>)["l", "r"])
        {
            if (person.getBodyByName(side + "Hand") is not { } fist || person.getBodyByName(side + "LowerArm") is not { } arm) continue;
            if (counts?.Invoke(fist) == false) continue;
            if (new Segment(arm.Object.Position, FistOf(fist)).getShortestSegmentTo(path).Length < within) return fist;
        }
        return null;
    }

    /// <summary>What a limb touches with fist and forearm, or with foot and shin.</summary>
    public ContactPointInfo? FirstTouch(PunchBody limb)
    {
        string[] names = limb switch
        {
            PunchBody.leftHand => ["lHand", "lLowerArm"],
            PunchBody.rightHand => ["rHand", "rLowerArm"],
            PunchBody.doubleHand => ["rHand", "lHand", "rLowerArm", "lLowerArm"],
            PunchBody.leftFoot => ["lFoot", "lLowerLeg"],
            PunchBody.rightFoot => ["rFoot", "rLowerLeg"],
            PunchBody.head => ["head"],
            _ => [],
        };
        foreach (string name in names)
            if (whose.getBodyByName(name) is { contactPoints: [var touch, ..] }) return touch;
        return null;
    }

    private static Vector3 FistOf(CWRigidBody hand) => hand.Object.Position + hand.Object.Up * FistMiddle;

    private static bool Guards(CWRigidBody arm) => arm.Object.Tag == "playerTrunk_Hand";
}
