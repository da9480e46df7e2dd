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
}
