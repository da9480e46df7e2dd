namespace LastOrders;

/// <summary>Lays the fingers around whatever a hand holds: each closes until it touches, however thick the thing is.</summary>
public sealed class GripFitter : Component
{
    /// <summary>Seconds after a grab: when the thing arrives in the hand, and when it lies still.</summary>
    private static readonly float[] Looks = [0.1f, 0.35f];

    public PlayerBip? body;

    private readonly Grip left = new(), right = new();
    private Fingers? fingers;

    private sealed class Grip
    {
        public GrabbableEntity? Thing;
        public float Since;
        public int Looked;
    }

    protected override void OnCreated() => fingers = Get<Fingers>();

    protected override void OnFrame()
    {
        if (!body.Exists() || fingers is null || body.isPhoneVisible) return; // one that still helps with a cake would cover the phone
        if (body.leftTEntityGrabber.OrNull() is { } one) Fit(fingers, one, left);
        if (body.rightEntityGrabber.OrNull() is { } other) Fit(fingers, other, right);
    }

    private void Fit(Fingers fingers, EntityGrabber hand, Grip grip)
    {
        var own = hand.GetCurrentGrabbableEntity();
        var thing = own ?? hand.helpsWith.OrNull();
        if (thing != grip.Thing)
        {
            if (thing is null && hand.IsHandClosed) fingers.Show(hand.IsLeft, HandShape.Fist);
            (grip.Thing, grip.Since, grip.Looked) = (thing, 0, 0);
            if (own?.itemGrabData is { isGlove: false, hasHandles: false } && hand.Wrist is { } wrist) LayInHollow(fingers, hand, own, wrist);
        }
        fingers.Pull(hand.IsLeft, HasTrigger(own) && own!.objectController.OrNull()?.IsTriggerPressed == true);
        if (thing is null || grip.Looked == Looks.Length) return;
        grip.Since += Time.Delta;
        if (grip.Since < Looks[grip.Looked]) return;
        grip.Looked++;
        var around = thing.itemGrabData is { isGlove: true } or { hasHandles: true } ? HandShape.Fist : Around(fingers, hand.IsLeft, thing);
        fingers.Show(hand.IsLeft, HasTrigger(own) ? around with { Index = HandShape.Trigger.Index } : around);
    }

    private static bool HasTrigger(GrabbableEntity? thing) => thing?.itemGrabData?.use is ItemUse.Aim or ItemUse.Run;

    /// <summary>Only in the picture: whatever strikes or flies does so as if nothing had moved.</summary>
    private void LayInHollow(Fingers fingers, EntityGrabber hand, GrabbableEntity thing, SceneObject wrist)
    {
        var (skeleton, scale) = (body!.animator!.Skeleton, body.animator.Object.Scale.Y);
        var palm = TrackedBodyIK.Palm(skeleton, skeleton[hand.IsLeft ? "lHand" : "rHand"]);
        var (at, turn) = fingers.InHollow(hand.IsLeft, skeleton, wrist.Position, wrist.Rotation * Quaternion.Conjugate(palm), scale,
            hand.attachSocket!.LocalPosition.Z, Touching(thing));
        var seen = new SceneObject("Seen");
        seen.SetPose(at, turn * palm);
        wrist.Add(seen, keepWorldPose: true); // goes with it
        if (hand.IsLeft) body.controlIK!.LeftSeen = seen;
        else body.controlIK!.RightSeen = seen;
        hand.SolveAgain(true);
    }

    private HandShape Around(Fingers fingers, bool isLeft, GrabbableEntity thing)
    {
        var animator = body!.animator!;
        var wrist = animator.Bone(isLeft ? "lHand" : "rHand");
        return fingers.Around(isLeft, animator.Skeleton, wrist.Position, wrist.Rotation, animator.Object.Scale.Y, Touching(thing));
    }

    /// <summary>Whether a ball meets the thing.</summary>
    private static Func<Vector3, float, bool> Touching(GrabbableEntity thing)
    {
        var solid = thing.GetPhysicalColliders().Where(static c => c.IsRunning && c.Object.IsActive).ToArray(); // not the shards that wait inside it
        return (at, radius) =>
        {
            foreach (var part in solid)
                if (part.Contains(at) || Vector3.DistanceSquared(part.ClosestPoint(at), at) < radius * radius) return true;
            return false;
        };
    }
}
