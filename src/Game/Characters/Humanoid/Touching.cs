namespace LastOrders;

/// <summary>
/// What somebody's hands and feet are on, whatever his movement does with them: a counter, a sore jaw, the arm that holds him. It fades in and
/// out, and no hand gets there faster than hands move. Who reels or lies has other worries. Every peer finds out by itself.
/// </summary>
public sealed class Touching(Bipedal whose)
{
    private const float Fade = 0.4f, Startled = 0.15f, Fastest = 7; // seconds at least, seconds when he needs it, units a second
    private const float ToPalm = 0.27f, Thick = 0.07f; // units from the wrist along the hand, and through it
    private const float Rubs = 0.04f, RubsASecond = 3; // units to each side
    private const float Bent = 0.5f, Both = 0.4f;      // of an arm's length: before he pushes, and how much nearer one hand may be when both go there

    private readonly Limb[] limbs = [new("lHand", 1), new("rHand", -1), new("lFoot", 0), new("rFoot", 0)];

    /// <summary>A hand or a foot.</summary>
    /// <param name="side">Of a hand: 1 left, −1 right.</param>
    private sealed class Limb(string bone, int side)
    {
        public string Bone => bone;
        public int Side => side;

        /// <summary>Of the animator: what its fingers play.</summary>
        public string Layer => side > 0 ? "left fingers" : "right fingers";

        public bool IsOn;
        public SceneObject? Thing;
        public Vector3 Place, Fingers, Palm; // in the thing's space
        public HandTouchState State;
        public float Weight, Share = 1, Seconds = Fade, Next;
        public bool Pushes;
        public Vector3 At;
    }

    public HandTouchState State { get; private set; }

    public bool IsTouching => Array.Exists(limbs, static limb => limb.IsOn);

    /// <summary>Or still on its way back.</summary>
    public bool IsSeen => Array.Exists(limbs, static limb => limb.Weight > 0);

    /// <summary>Where a hand is that has arrived, and whose wrist belongs there.</summary>
    public (string Bone, Vector3 Wrist)? Where =>
        Array.Find(limbs, static limb => limb is { IsOn: true, Weight: >= 1, Side: not 0 }) is { } hand ? (hand.Bone, hand.At + Raised) : null;

    /// <summary>How far above his feet his stilts begin: limbs are bent before he is put onto them.</summary>
    private Vector3 Raised => whose.animator!.Get<Elevation>() is { IsRunning: true, height: var height } ? Vector3.UnitY * height : default;

    /// <summary>A hand or a foot goes somewhere and stays there.</summary>
    /// <param name="place">In the thing's space; in the world without one.</param>
    /// <param name="fingers">Where they point, and where the palm looks, in the same space. Without them the hand keeps its turn.</param>
    /// <param name="weight">How much of the way it goes there from its movement.</param>
    public void Lay(HandTouchMode limb, SceneObject? thing, Vector3 place, Vector3 fingers = default, Vector3 palm = default,
        HandTouchState state = HandTouchState.touch, float weight = 1)
    {
        State = state;
        var it = Of(limb);
        if (state == HandTouchState.grab && it.Side != 0) whose.animator!.PlayOn(it.Layer, "Grab");
        if (it.Weight <= 0) it.At = default;
        (it.IsOn, it.Thing, it.Place, it.Fingers, it.Palm, it.State, it.Next, it.Share) = (true, thing, place, fingers, palm, state, 0, weight);
    }

    /// <inheritdoc cref="Bipedal.setHandTouchState"/>
    public void Ask(HandTouchState state, SceneObject? thing, Vector3 place, HandTouchMode mode)
    {
        if (state == HandTouchState.none || whose.animator is not { } animator || whose.controller is not { } body)
        {
            LetGo();
            return;
        }
        var at = thing?.ToWorld(place) ?? place;
        if (mode >= HandTouchMode.spine)
        {
            body.AskJoint(mode, at);
            return;
        }
        float left = Vector3.Distance(animator.Bone("lUpperArm").Position, at), right = Vector3.Distance(animator.Bone("rUpperArm").Position, at);
        bool isLeft = left < right,
            goBoth = mode == HandTouchMode.doubleHand || mode == HandTouchMode.autoDoubleHand && MathF.Abs(left - right) < Both * body.armLength;
        if (mode is HandTouchMode.autoHand or HandTouchMode.autoDoubleHand && !goBoth) LetGo(isLeft ? HandTouchMode.rightHand : HandTouchMode.leftHand);
        if (goBoth || mode == HandTouchMode.leftHand || isLeft && mode is HandTouchMode.autoHand or HandTouchMode.autoDoubleHand)
            Reach(HandTouchMode.leftHand, "lUpperArm");
        if (goBoth || mode == HandTouchMode.rightHand || !isLeft && mode is HandTouchMode.autoHand or HandTouchMode.autoDoubleHand)
            Reach(HandTouchMode.rightHand, "rUpperArm");
        if (mode is HandTouchMode.leftFoot or HandTouchMode.rightFoot) Lay(mode, thing, place, state: state);

        void Reach(HandTouchMode hand, string shoulder)
        {
            var palm = MathLib.Direction(at - animator.Bone(shoulder).Position);
            var fingers = MathLib.Direction(Vector3.UnitY - palm * palm.Y);
            var back = Quaternion.Conjugate(thing?.Rotation ?? Quaternion.Identity);
            Lay(hand, thing, place, Vector3.Transform(fingers, back), Vector3.Transform(palm, back), state);
        }
    }

    /// <summary>All at once, or one of them.</summary>
    public void LetGo(HandTouchMode? only = null)
    {
        foreach (var limb in limbs) limb.IsOn &= only is { } one && Of(one) != limb;
        if (!IsTouching) State = HandTouchState.none;
    }

    private Limb Of(HandTouchMode mode) =>
        limbs[mode switch { HandTouchMode.leftHand => 0, HandTouchMode.rightHand => 1, HandTouchMode.leftFoot => 2, _ => 3 }];

    /// <summary>In each frame, parked or not.</summary>
    public void Update()
    {
        if (whose.bipedIK.OrNull() is not { } reach || whose.animator is not { } animator) return;
        bool feels = !whose.actingThroughPhysics && !whose.isFallDown;
        bool isSeen = false;
        foreach (var limb in limbs)
        {
            if (limb.Thing is not null && !limb.Thing.Exists()) limb.IsOn = false;
            if (!limb.IsOn && limb.Weight <= 0) continue;
            var effector = limb.Bone switch { "lHand" => reach.LeftHand, "rHand" => reach.RightHand, "lFoot" => reach.LeftFoot, _ => reach.RightFoot };
            if (!feels)
            {
                (limb.IsOn, limb.Weight) = (false, 0); // feet are the balance's now
                if (limb.State == HandTouchState.grab) animator.SetLayerWeight(limb.Layer, 0);
                if (limb.Side != 0) effector.PositionWeight = effector.RotationWeight = 0;
                continue;
            }
            if (whose.isAttacking) (limb.IsOn, limb.Seconds) = (false, MathF.Min(limb.Seconds, Startled)); // the blow needs it
            isSeen = true;
            Move(limb, effector, animator);
        }
        if (isSeen) reach.Enabled = true;
        else if (!whose.Object.ActiveSelf && feels) reach.Enabled = false; // it costs nothing while he is parked
    }

    private void Move(Limb limb, Effector effector, Animator animator)
    {
        float size = animator.Skeleton.Hips / 2.85f;
        var turn = limb.Thing?.Rotation ?? Quaternion.Identity;
        var goal = limb.Thing?.ToWorld(limb.Place) ?? limb.Place;
        var (fingers, palm) = (Vector3.Transform(limb.Fingers, turn), Vector3.Transform(limb.Palm, turn));
        if (limb.State is HandTouchState.resist or HandTouchState.hit)
            goal = Push(limb, animator.Bone(limb.Side > 0 ? "lUpperArm" : "rUpperArm").Position, goal);
        if (limb.State == HandTouchState.scratch) goal += Vector3.Cross(fingers, palm) * (Rubs * MathF.Sin(Time.Now * RubsASecond * MathF.Tau));
        if (limb.Side != 0 && limb.Palm != default) goal -= (fingers * ToPalm + palm * Thick) * size;

        var raised = Raised;
        goal -= raised;
        if (limb.At == default) // it has only just been asked
        {
            limb.At = goal;
            limb.Seconds = MathF.Max(Fade, Vector3.Distance(animator.Bone(limb.Bone).Position - raised, goal) * 1.5f / Fastest);
        }
        limb.At += (goal - limb.At).AtMost(Fastest * Time.Delta);
        limb.Weight = Math.Clamp(limb.Weight + (limb.IsOn ? 1 : -1) * Time.Delta / limb.Seconds, 0, 1);
        float weight = Eases.Smooth(limb.Weight) * limb.Share;
        (effector.Position, effector.PositionWeight, effector.RotationWeight) = (limb.At, weight, 0);
        if (limb.State == HandTouchState.grab && limb.Side != 0) animator.SetLayerWeight(limb.Layer, weight); // the fingers close with it
        if (limb.Side == 0 || limb.Palm == default) return;
        var skeleton = animator.Skeleton;
        int joint = skeleton[limb.Bone];
        var wanted = MathLib.Look(fingers, Vector3.Cross(fingers, palm) * limb.Side) * Quaternion.Conjugate(TrackedBodyIK.Palm(skeleton, joint));
        (effector.Rotation, effector.RotationWeight) = (wanted * Quaternion.Conjugate(skeleton.Rest.Rotations[joint]), weight);
    }

    /// <summary>Arms bend and stretch against whoever is too near, as long as he is.</summary>
    private Vector3 Push(Limb limb, Vector3 shoulder, Vector3 goal)
    {
        if (Time.Now > limb.Next) (limb.Pushes, limb.Next) = (!limb.Pushes, Time.Now + Chance.Range(0.14f, 0.28f));
        float arm = whose.controller!.armLength, away = Vector3.Distance(shoulder, goal);
        return shoulder + MathLib.Direction(goal - shoulder) * MathF.Min(away, arm * (limb.Pushes ? 1 : Bent));
    }
}
