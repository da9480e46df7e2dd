namespace LastOrders;

/// <summary>What raised arms are good for.</summary>
public static class Cover
{
    private const float HalfCover = 70; // degrees
    private const float ArmShare = 0.8f;

    /// <summary>Somebody has his arms before his face: a fist ends on his forearm, which gives way a little.</summary>
    /// <returns>False when it comes from behind, or for the belly.</returns>
    public static bool Catches(Bipedal who, Blow blow)
    {
        if (FindCatcher(who, blow) is not { } arm) return false;
        blow.Hit.isBlocked = true;
        SoundManager.instance.OrNull()?.PlaySound(SoundManager.SoundType.blockArm, blow.At);
        arm.body!.AddImpulseAt(blow.Impulse * ArmShare, blow.At);
        return true;
    }

    /// <summary>The arm that a fist has met, or that closes its way: what comes from before him and is meant for head or chest passes them.</summary>
    private static CWRigidBody? FindCatcher(Bipedal who, Blow blow)
    {
        if (blow.Met is { partType: BodyPartType.Arm } met) return met;
        bool isCovered = blow.Segment == who.controller!.head || blow.Segment == who.controller.torso;
        return isCovered && MathLib.Angle(-blow.Impulse with { Y = 0 }, who.animator!.Object.Forward with { Y = 0 }) < HalfCover ? who.controller.lHand : null;
    }
}
