namespace LastOrders;

/// <summary>What his hands and feet reach for.</summary>
public partial class Bipedal
{
    /// <summary>What one hand or foot reaches for, and how it pushes against it.</summary>
    private struct Touch
    {
        public SceneObject? Object;
        public Vector3 Point;
        public bool Pushes;
        public float Timer, MaxTimer;

        public readonly Vector3 Place => InWorld(Object, Point);
    }

    private const float Ticks = 50; // a second
    private const float SamePlace = 0.01f, BothHands = 0.4f;

    public HandTouchState handTouchState;
    private Touch leftHandTouch, rightHandTouch, leftFootTouch, rightFootTouch;

    /// <summary>In the world, by <see cref="HandTouchMode"/>; nothing where nothing is wished.</summary>
    private readonly Vector3[] jointTouches = new Vector3[(int)HandTouchMode.rightKnee + 1];

    public void setHandTouchState(HandTouchState state, SceneObject? target, Vector3 localPoint, HandTouchMode mode)
    {
        handTouchState = state;
        if (state == HandTouchState.none) mode = HandTouchMode.doubleHand;
        var touch = new Touch { Object = target, Point = localPoint };
        switch (mode)
        {
            case HandTouchMode.leftHand: leftHandTouch = touch; break;
            case HandTouchMode.rightHand: rightHandTouch = touch; break;
            case HandTouchMode.doubleHand: leftHandTouch = rightHandTouch = touch; break;
            case HandTouchMode.leftFoot: leftFootTouch = touch; break;
            case HandTouchMode.rightFoot: rightFootTouch = touch; break;
            case HandTouchMode.autoHand: TouchWithNearer(touch, both: false); break;
            case HandTouchMode.autoDoubleHand: TouchWithNearer(touch, both: true); break;
            case > HandTouchMode.spine: jointTouches[(int)mode] = localPoint; break;
        }
    }

    private void ReleaseHands() => setHandTouchState(HandTouchState.none, null, default, HandTouchMode.doubleHand);

    private void TouchWithNearer(Touch touch, bool both)
    {
        float left = Vector3.Distance(touch.Place, controller!.leftShoulder.getChildJointWorldPosition());
        float right = Vector3.Distance(touch.Place, controller.rightShoulder.getChildJointWorldPosition());
        if (both && MathF.Abs(left - right) < BothHands * controller.armLength)
        {
            leftHandTouch = rightHandTouch = touch;
            return;
        }
        ref var near = ref leftHandTouch;
        ref var far = ref rightHandTouch;
        if (right <= left)
        {
            near = ref rightHandTouch;
            far = ref leftHandTouch;
        }
        near = touch;
        if (both || far.Object == touch.Object && Vector3.Distance(far.Point, touch.Point) < SamePlace) far = default;
    }

    public void resetResist()
    {
        leftHandTouch = new Touch { Object = leftHandTouch.Object, Point = leftHandTouch.Point };
        rightHandTouch = new Touch { Object = rightHandTouch.Object, Point = rightHandTouch.Point };
    }

    /// <summary>Tells the controller where the limbs shall go.</summary>
    public void updateHandTouchState()
    {
        var con = controller!;
        switch (handTouchState)
        {
            case HandTouchState.none: con.leftArmReachTargetPosition = con.rightArmReachTargetPosition = default; break;
            case HandTouchState.touch:
                (con.leftArmReachTargetPosition, con.rightArmReachTargetPosition) = (leftHandTouch.Place, rightHandTouch.Place);
                (con.leftLegReachTargetPosition, con.rightLegReachTargetPosition) = (leftFootTouch.Place, rightFootTouch.Place);
                ShowJointTargets(con);
                break;
            case HandTouchState.resist or HandTouchState.hit:
                con.leftArmReachTargetPosition = PushAgainst(ref leftHandTouch, con.leftShoulder, con.lHand);
                con.rightArmReachTargetPosition = PushAgainst(ref rightHandTouch, con.rightShoulder, con.rHand);
                break;
        }
    }

    private void ShowJointTargets(IKVMCController con)
    {
        Vector3 At(HandTouchMode joint) => jointTouches[(int)joint];
        (con.leftShoulderTargetPosition, con.rightShoulderTargetPosition) = (At(HandTouchMode.leftShoulder), At(HandTouchMode.rightShoulder));
        (con.leftHipTargetPosition, con.rightHipTargetPosition) = (At(HandTouchMode.leftHip), At(HandTouchMode.rightHip));
        (con.headTargetPosition, con.torsoTargetPosition) = (At(HandTouchMode.head), At(HandTouchMode.torso));
        (con.leftElbowTargetPosition, con.rightElbowTargetPosition) = (At(HandTouchMode.leftElbow), At(HandTouchMode.rightElbow));
        (con.leftKneeTargetPosition, con.rightKneeTargetPosition) = (At(HandTouchMode.leftKnee), At(HandTouchMode.rightKnee));
    }

    /// <summary>The arm is bent, and straightens in short thrusts when what it resists comes near.</summary>
    private Vector3 PushAgainst(ref Touch touch, CWJoint shoulder, CWRigidBody hand)
    {
        if (touch.Object.OrNull() is not { } thing)
        {
            (touch.Pushes, touch.Timer, touch.MaxTimer) = (false, 0, 0);
            return default;
        }
        bool hits = handTouchState == HandTouchState.hit;
        float arm = controller!.armLength, tick = Ticks * Time.Delta;
        bool isNear = Vector3.Distance(hand.getWorldBottomPosition(), thing.Position) < arm * (hits ? 1.2f : 1.5f);
        if (hits && isNear) (touch.Pushes, touch.Timer, touch.MaxTimer) = (true, 0, Chance.Range(10, 15));
        else if (touch.Pushes || !hits && isNear)
        {
            touch.Timer += tick;
            if (touch.Timer >= touch.MaxTimer) (touch.Pushes, touch.Timer, touch.MaxTimer) = (!touch.Pushes && !hits, 0, Chance.Range(7, 15));
        }
        var start = shoulder.getChildJointWorldPosition();
        return start + MathLib.Direction(thing.Position - start) * arm * (touch.Pushes ? 1 : 0.5f);
    }
}
