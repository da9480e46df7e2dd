namespace LastOrders;

/// <summary>How a player's arms save him from a blow.</summary>
public partial class EnemyBip
{
    /// <summary>A blow that is caught softens him for this long.</summary>
    private const float BlockedTime = 0.5f, BlockedPin = 0.7f;

    /// <summary>How far round a raised forearm one is safe.</summary>
    private const float GuardRadius = 0.65f;

    private const float FistMiddle = 0.3f; // from the wrist, along the hand

    private bool passesArms;

    /// <summary>Only raised forearms guard. A blow isn't caught by a shoulder, or by hands that happen to hang in its way.</summary>
    private void PassArms(PlayerBip target)
    {
        bool strikes = isAttacking && !isDefense && animator!.NormalizedTime < 1;
        if (!strikes && !passesArms) return;
        passesArms = strikes;
        foreach (string name in (ReadOnlySpan<string>)["lHand", "rHand", "lLowerArm", "rLowerArm", "lUpperArm", "rUpperArm"])
        {
            if (target.getBodyByName(name) is not { } arm || arm.Get<Collider>() is not { } his) continue;
            bool passes = strikes && !Guards(arm);
            foreach (var muscle in marionette!.Muscles)
                if (muscle.Body.Get<Collider>() is { } mine) Physics.Ignore(mine, his, passes);
        }
    }

    /// <summary>The raised forearm by which the striking limb comes so closely that it is turned aside.</summary>
    private CWRigidBody? FindGuard()
    {
        if (!targetPlayer.Exists() || currPunch is null || getBodyByName(Movements.All[currPunch.name].Tip) is not { } tip) return null;
        var now = FistOf(tip);
        var before = now - tip.body!.Velocity * (World.StepSeconds / 2); // it flies half a metre in a step
        return Beside("lHand", "lLowerArm") ?? Beside("rHand", "rLowerArm");

        CWRigidBody? Beside(string hand, string forearm)
        {
            if (targetPlayer.getBodyByName(hand) is not { } fist || targetPlayer.getBodyByName(forearm) is not { } arm || !Guards(fist)) return null;
            Vector3 elbow = arm.Object.Position, way = FistOf(fist) - elbow;
            return Away(now) < GuardRadius || Away(before) < GuardRadius ? fist : null;

            float Away(Vector3 blow) =>
                Vector3.Distance(blow, elbow + way * Math.Clamp(Vector3.Dot(blow - elbow, way) / way.LengthSquared(), 0, 1));
        }
    }

    private static Vector3 FistOf(CWRigidBody hand) => hand.Object.Position + hand.Object.Up * FistMiddle;

    private static bool Guards(CWRigidBody arm) => arm.Object.Tag == "playerTrunk_Hand";

    /// <summary>Caught on an arm: his own goes soft for a moment, which is the player's chance.</summary>
    private IEnumerator<Wait> BeBlocked(CWRigidBody arm, Vector3 point)
    {
        (arm.ownerBipedal as PlayerBip)?.Block(arm);
        SoundManager.instance.OrNull()?.PlaySound(SoundManager.SoundType.blockArm, point);
        hitFeedback!.hasHit = true;
        startDefenseStand(false);
        if (marionette.Exists()) (marionette.PinWeight, marionette.MuscleWeight) = (BlockedPin, BlockedPin);
        yield return Wait.Seconds(BlockedTime);
        isAttacking = false;
        if (marionette.Exists()) (marionette.PinWeight, marionette.MuscleWeight) = (GameGlobeData.maxPinWeight, 1);
    }
}
