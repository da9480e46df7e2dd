namespace LastOrders;

/// <summary>Where blows, grabs and throws go, and the step that takes the player there.</summary>
public sealed partial class DesktopDevice
{
    private const float LongestStep = 1.4f, StepTime = 0.1f; // towards the target of a blow
    private const float ThrowSpeed = 22, HandShare = 2 / 3f; // the throw itself makes up for the rest

    private readonly DeskAim aim = new();
    private GrabbableEntity? shown;
    private Vector3 step; // still to go, in the world
    private float stepLeft;

    /// <summary>Finds who is meant and, when he is too far away, sets out towards him.</summary>
    internal CWRigidBody? Strike(PlayerHand hand, bool swing)
    {
        var eye = ToWorld(Head.Eye);
        var target = DeskAim.Body(eye, Gaze, Reach + LongestStep + (swing ? 0.3f : 0));
        if (target is null) return null;
        var way = DeskAim.CenterOf(target) - eye;
        float gap = way.Length() - 0.36f - (Reach - 0.1f);
        way.Y = 0;
        if (gap > 0 && way != default)
        {
            step = Vector3.Normalize(way) * Math.Min(gap + 0.1f, LongestStep + 0.3f);
            stepLeft = StepTime;
        }
        return target;
    }

    /// <summary>The play area moves, so walls and tables stop the step as they stop walking.</summary>
    private void TakeStep()
    {
        if (stepLeft <= 0) return;
        stepLeft -= World.StepSeconds;
        GameManager.instance.OrNull()?.CallMovePlayerArea(Vector3.Normalize(step), step.Length() / StepTime);
    }

    internal GrabbableEntity? ThingFor(PlayerHand hand) => aim.Thing(ToWorld(Head.Eye), Gaze, hand);

    /// <summary>How the hand must move so that the thing lands where the player looks.</summary>
    internal Vector3 ThrowVelocity(GrabbableEntity thing, Vector3 fist)
    {
        bool isPerson = thing.GrabType == GrabbableEntity.GrabbableType.Body; // he hangs before the eyes, and his weight counts later
        float speed = ThrowSpeed / MathF.Pow(isPerson ? 1 : Math.Max(1, thing.rigidbody.OrNull()?.Mass ?? 1), 0.28f);
        var goal = PlayerLookTargeting.lookObject.Exists() && !isPerson ? PlayerLookTargeting.lookPoint : ToWorld(Head.Eye) + Gaze * 30;
        var from = ToWorld(fist);
        if (!Ballistics.LaunchVelocities(from, goal, speed, out var velocity, out _)) velocity = Vector3.Normalize(goal - from + Vector3.UnitY) * speed;
        return Vector3.Transform(velocity * HandShare, Quaternion.Conjugate(Area!.Rotation));
    }

    /// <summary>What a free hand would take now lights up.</summary>
    private void ShowWhatCanBeTaken()
    {
        var thing = GameGlobeData.isGamePaused ? null
            : IsFree(PlayerHand.RightHand) ? ThingFor(PlayerHand.RightHand)
            : IsFree(PlayerHand.LeftHand) ? ThingFor(PlayerHand.LeftHand) : null;
        if (thing == shown) return;
        shown.OrNull()?.RemoveHighlight();
        shown = thing;
        thing?.Highlight();
    }

    private bool IsFree(PlayerHand hand) => GrabberOf(hand) is { } grabber && grabber.GetCurrentGrabbableEntity() is null;

    // What comes back from the body: blows that land, arms that are struck.

    private const float HeavyBlow = 110; // N·s

    private readonly Dictionary<PlayerHand, Bipedal> passed = [];
    private PlayerBip? taken;
    private bool guards;

    /// <summary>A new body's hands report to the hands of this device.</summary>
    private void TakeOver(PlayerBip? body)
    {
        taken = body;
        passed.Clear();
        if (body is null) return;
        body.RaiseGuard(guards = false);
        body.Blocked += Feel;
        Connect(left, body.leftTEntityGrabber);
        Connect(right, body.rightEntityGrabber);
    }

    private void Connect(DeskHand hand, EntityGrabber? grabber)
    {
        if (!grabber.Exists()) return;
        // closing a fist beside a table is no grab: the hand takes what it has reached for
        grabber.mayTake = thing => hand.Wanted.OrNull() is { } wanted && (wanted.Object == thing || wanted.rigidbody?.Object == thing);
        if (grabber.handPoint.Exists()) grabber.handPoint.Landed += (contact, feedback) => Land(hand, contact, feedback);
    }

    private void Land(DeskHand hand, Contact contact, HitFeedback feedback)
    {
        bool isHeavy = feedback.force.Length() > HeavyBlow;
        hand.Land(ToArea(contact.Point));
        if (isHeavy) Kick(0.36f, hand == left ? 0.44f : -0.44f, 3);
        else Kick(0.16f, hand == left ? 0.12f : -0.12f, 1);
    }
    /// <summary>A blow was caught: the arm gives way and the view rolls a little.</summary>
    private void Feel(PlayerHand arm)
    {
        (arm == PlayerHand.LeftHand ? left : right).GiveWay();
        Kick(-0.5f, arm == PlayerHand.LeftHand ? -0.9f : 0.9f);
    }

    private void Guard(bool up)
    {
        if (up != guards) Body?.RaiseGuard(guards = up);
    }

    /// <summary>While a blow is on its way to somebody, his arms don't stop the fist: raised ones would end every jab.</summary>
    internal void PassArms(PlayerHand hand, Bipedal? victim)
    {
        if (passed.Remove(hand, out var before) && before.Exists()) Ignore(hand, before, false);
        if (!victim.Exists() || Body is null) return;
        passed[hand] = victim;
        Ignore(hand, victim, true);
    }

    private static void Ignore(PlayerHand hand, Bipedal victim, bool ignore)
    {
        string side = hand == PlayerHand.LeftHand ? "l" : "r";
        foreach (var own in ArmsOf(Body).Where(c => c.Object.Name.StartsWith(side, StringComparison.Ordinal)))
            foreach (var his in ArmsOf(victim)) Physics.Ignore(own, his, ignore);
    }

    private static IEnumerable<Collider> ArmsOf(Bipedal? person) =>
        from muscle in person?.marionette?.Muscles ?? []
        where muscle.Name.EndsWith("Arm", StringComparison.Ordinal) || muscle.Name.EndsWith("Hand", StringComparison.Ordinal)
        select muscle.Body.Get<Collider>();
}
