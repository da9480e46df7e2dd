namespace LastOrders;

/// <summary>How a player's arms save him from a blow.</summary>
public partial class EnemyBip
{
    /// <summary>A blow that is caught softens him for this long.</summary>
    private const float BlockedTime = 0.5f, BlockedPin = 0.7f;

    /// <summary>How high above the middle of the head a fist must be held to guard, and how far round the forearm it does.</summary>
    private const float GuardHeight = -0.12f, GuardRadius = 0.65f;

    private const float FistMiddle = 0.3f; // from the wrist, along the hand

    private bool passesLeft, passesRight;

    /// <summary>Only a fist before the face guards. A blow isn't caught by hands that happen to hang in its way.</summary>
    private void PassLoweredHands(PlayerBip target)
    {
        bool strikes = isAttacking && animator!.NormalizedTime < 1;
        Pass("lHand", "lLowerArm", ref passesLeft);
        Pass("rHand", "rLowerArm", ref passesRight);

        void Pass(string hand, string forearm, ref bool passes)
        {
            if (target.getBodyByName(hand) is not { } fist || passes == (strikes && !IsRaised(target, fist))) return;
            passes = !passes;
            foreach (var segment in (ReadOnlySpan<CWRigidBody?>)[fist, target.getBodyByName(forearm)])
                foreach (var muscle in marionette!.Muscles)
                    if (segment.OrNull()?.Get<Collider>() is { } his && muscle.Body.Get<Collider>() is { } mine) Physics.Ignore(mine, his, passes);
        }
    }

    /// <summary>The striking limb comes by a raised forearm so closely that it would be turned aside.</summary>
    private bool IsCaught(out Vector3 point)
    {
        point = default;
        if (!targetPlayer.Exists() || currPunch is null || getBodyByName(Movements.All[currPunch.name].Tip) is not { } tip) return false;
        point = FistOf(tip);
        var before = point - tip.body!.Velocity * (World.StepSeconds / 2); // it flies half a metre in a step
        return IsBeside(point, "lHand", "lLowerArm") || IsBeside(point, "rHand", "rLowerArm")
            || IsBeside(before, "lHand", "lLowerArm") || IsBeside(before, "rHand", "rLowerArm");

        bool IsBeside(Vector3 blow, string hand, string forearm)
        {
            if (targetPlayer.getBodyByName(hand) is not { } fist || targetPlayer.getBodyByName(forearm) is not { } arm || !IsRaised(targetPlayer, fist)) return false;
            Vector3 elbow = arm.Object.Position, way = FistOf(fist) - elbow;
            float share = Math.Clamp(Vector3.Dot(blow - elbow, way) / way.LengthSquared(), 0, 1);
            return Vector3.Distance(blow, elbow + way * share) < GuardRadius;
        }
    }

    private static Vector3 FistOf(CWRigidBody hand) => hand.Object.Position + hand.Object.Up * FistMiddle;

    private static bool IsRaised(PlayerBip target, CWRigidBody hand) => FistOf(hand).Y - target.getPlayerHeadPosition().Y > GuardHeight;

    /// <summary>Caught on an arm: his own goes soft for a moment, which is the player's chance.</summary>
    private IEnumerator<Wait> BeBlocked(Vector3 point)
    {
        SoundManager.instance.OrNull()?.PlaySound(SoundManager.SoundType.blockArm, point);
        hitFeedback!.hasHit = true;
        startDefenseStand(false);
        if (marionette.Exists()) (marionette.PinWeight, marionette.MuscleWeight) = (BlockedPin, BlockedPin);
        yield return Wait.Seconds(BlockedTime);
        isAttacking = false;
        if (marionette.Exists()) (marionette.PinWeight, marionette.MuscleWeight) = (GameGlobeData.maxPinWeight, 1);
    }
}
