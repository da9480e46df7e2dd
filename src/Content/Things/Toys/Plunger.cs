using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    private static readonly AudioClip Suck = new("Suck", 0.4f, static () => new Sketch(0.32)
        .Sine(0, 180, 420, 0.03, 0.002, 0.1, 1).Burst(0, 600, 0.9, 0.002, 0.06, 0.8).Bubble(0.05, 500, 0.5, 0.4).InRoom(0.2, 0.1, 0.1).Faded()
        .Loud(-17).Samples);

    private static readonly AudioClip Plop = new("Plop", 0.4f, static () => new Sketch(0.3)
        .Sine(0, 240, 900, 0.02, 0.001, 0.07, 1).Bubble(0.01, 700, 0.8, 0.5).Burst(0, 900, 0.8, 0.001, 0.03, 0.6).InRoom(0.2, 0.1, 0.1).Faded()
        .Loud(-15).Samples);

    private const float Drags = 3, Reels = 2; // seconds for which it takes him along when it was thrown, and until he falls after the plop

    /// <summary>Sticks to whom it meets. He can be swung round by it and flung, until it comes off with a plop; thrown, it takes him along.</summary>
    public static readonly Template Plunger = new Thing("Plunger", 0.9f, Stuff.Wood)
    {
        BreaksAt = 9, Knocks = 5, Hurt = 14,
        Parts = static it =>
        {
            Feel(it, "marker.tip", 0.35f,
                new()
                {
                    activationEventList = [OnGrab], deactivationEventList = [OnDelayFinished], maxActivations = 0, layers = Patrons,
                    sendNetworkEvents = true,
                });
            var cup = new AttacherComponent
            {
                activationEventList = [OnCollisionTriggerEnter], deactivationEventList = [OnDelayFinished], enemyCanBreakJointToMove = false,
                disableEnemyStuckCheck = true, dontAttachOnAlreadyAttachedEnemies = true,
                disableMaxVelocityOnBipedal = true, ignoreCollisionBetweenEnemyAndPlayer = true, syncAttachedPosition = true,
                syncAttachOption = AttacherComponent.SyncAttachOption.Both,
                resetVelocityAfterAttach = true, conectedJointMass = 40, blockDisappearWhileAttached = true,
                hasTimeLimitOnMultiplayer = true, timeToBreakJoint = 4, timeForReattach = 2, limitDistance = 0.6f, requiredTimeAboveLimitDistance = 0.3f,
            };
            var leash = new EnemyGrabberComponent { activationEventList = [OnAttacherJoin], deactivationEventList = [OnAttacherBreak] };
            leash.activateEvents.Add(leash.StartGrabEnemy);
            leash.deactivateEvents.Add(() => cup.MakeEnemyDrag(Reels));
            var bullseye =
                new CheckDistanceFromBodyPartComponent { activationEventList = [OnAttacherJoin], bodyParts = ["head"], minDistanceFromBodyPart = 1.6f };
            bullseye.OnFindBodyPart.Add(() => DiscoveryManager.DiscoveryFound(DiscoveryID.Bullzeye, whose: PlayerBip.WhoMoved(it)));
            return
            [
                new DelayComponent { activationEventList = [OnDrop], deactivationEventList = [OnGrab], delay = Drags }, cup, leash, bullseye,
                Sound(it, Suck, OnAttacherJoin), Sound(it, Plop, OnAttacherBreak),
            ];
        },
    };
}
