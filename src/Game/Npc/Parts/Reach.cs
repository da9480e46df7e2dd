namespace LastOrders;

/// <summary>How somebody's blow gets to a player, and what of him may stop it.</summary>
public sealed class Reach(Bipedal whose)
{
    /// <summary>He follows whoever gives way, but not faster than one can see it coming.</summary>
    private const float LungeSpeed = 7, LungeSeconds = 0.31f;

    /// <summary>Between the middle of a head and the fist on it.</summary>
    private const float Cheek = 0.15f;

    /// <summary>How far round a raised forearm one is safe.</summary>
    private const float GuardRadius = 0.65f;

    private const float FistMiddle = 0.3f; // from the wrist, along the hand

    private bool passesArms;

    /// <summary>Bends the clip's own step so that the fist, and not his face, arrives at the player when it strikes.</summary>
    public void Lunge(Movement clip, PlayerBip target)
    {
        var animator = whose.animator!;
        float now = animator.NormalizedTime * clip.Seconds, left = clip.ImpactSeconds - now;
        if (left is <= 0 or > LungeSeconds) return;
        float hips = animator.Skeleton.Hips, stillToCome = clip.WayAt(clip.ImpactSeconds, hips).Z - clip.WayAt(now, hips).Z;
        float strikesAt = clip.Reach - clip.WayAt(clip.ImpactSeconds, hips).Z;
        float away = ((target.getPlayerHeadPosition() - animator.Object.Position) with { Y = 0 }).Length(); // his body comes a little behind
        float missing = away - strikesAt - Cheek - stillToCome;
        float speed = Math.Clamp(missing / MathF.Max(left, Time.Delta), -LungeSpeed, LungeSpeed);
        whose.agent.OrNull()?.Move(animator.Object.Forward * (speed * Time.Delta));
    }

    /// <summary>Told in each frame. Only raised forearms guard: a blow isn't caught by a shoulder, or by hands that happen to hang in its way.</summary>
    public void PassArms(PlayerBip target, bool strikes)
    {
        if (!strikes && !passesArms) return;
        passesArms = strikes;
        foreach (string name in (ReadOnlySpan<string>)["lHand", "rHand", "lLowerArm", "rLowerArm", "lUpperArm", "rUpperArm"])
        {
            if (target.getBodyByName(name) is not { } arm || arm.Get<Collider>() is not { } his) continue;
            bool passes = strikes && !Guards(arm);
            foreach (var muscle in whose.marionette!.Muscles)
                if (muscle.Body.Get<Collider>() is { } mine) Physics.Ignore(mine, his, passes);
        }
    }

    /// <summary>The hand of the raised forearm by which the striking limb comes so closely that it is turned aside.</summary>
    public CWRigidBody? FindGuard(Movement clip, PlayerBip target)
    {
        if (whose.getBodyByName(clip.Tip) is not { } tip) return null;
        var now = FistOf(tip);
        var before = now - tip.body!.Velocity * (World.StepSeconds / 2); // it flies half a metre in a step
        return Beside("lHand", "lLowerArm") ?? Beside("rHand", "rLowerArm");

        CWRigidBody? Beside(string hand, string forearm)
        {
            if (target.getBodyByName(hand) is not { } fist || target.getBodyByName(forearm) is not { } arm || !Guards(fist)) return null;
            Vector3 elbow = arm.Object.Position, way = FistOf(fist) - elbow;
            return Away(now) < GuardRadius || Away(before) < GuardRadius ? fist : null;

            float Away(Vector3 blow) =>
                Vector3.Distance(blow, elbow + way * Math.Clamp(Vector3.Dot(blow - elbow, way) / way.LengthSquared(), 0, 1));
        }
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
