namespace LastOrders;

/// <summary>Whom and what his body passes through.</summary>
public partial class Bipedal
{
    private readonly List<Collider> puppetColliders = [];

    /// <summary>Everything but the head, which always bumps.</summary>
    public void SetPuppetColliderList()
    {
        puppetColliders.Clear();
        foreach (var muscle in marionette!.Muscles)
            if (muscle.Name != "head" && muscle.Body.Get<Collider>() is { } collider) puppetColliders.Add(collider);
    }

    public void SetObjectIgnoreCollisionWithPuppet(Collider? target, bool ignore)
    {
        if (character is null || !target.Exists()) return;
        if (puppetColliders.Count == 0) SetPuppetColliderList();
        foreach (var own in puppetColliders) Physics.Ignore(own, target, ignore);
    }

    public void IgnoreCollisionWithColliders(IReadOnlyList<Collider> colliders, bool ignore)
    {
        foreach (var muscle in marionette!.Muscles)
            ZUPUtils.IgnoreCollisionBetweenColliderArray(muscle.Body.Object.GetAllBelow<Collider>(inactive: true), colliders, ignore);
    }

    public void ignoreCollisionWithOtherBodyParts(bool ignore)
    {
        foreach (var segment in character!.arbs)
            foreach (var other in character.arbs)
                if (other != segment) IgnoreBetween(segment, other, ignore);
    }

    public void ignoreCollisionWithOtherBipedal(Bipedal other, bool ignore)
    {
        if (character is null) return;
        foreach (var segment in character.arbs) ignoreCollisionARBWithOtherBipedal(segment, other, "", ignore);
    }

    /// <param name="tag">Only segments that carry it; empty means all.</param>
    public void ignoreCollisionARBWithOtherBipedal(CWRigidBody segment, Bipedal other, string tag, bool ignore)
    {
        if (other.character is null) return;
        foreach (var theirs in other.character.arbs)
            if (tag == "" || theirs.Object.Tag == tag) IgnoreBetween(segment, theirs, ignore);
    }

    public void ignoreCollisionTrunkWithLowerArm(bool ignore)
    {
        foreach (var trunk in new[] { controller!.root, controller.belly, controller.torso, controller.head })
        {
            IgnoreBetween(trunk, controller.lHand, ignore);
            IgnoreBetween(trunk, controller.rHand, ignore);
        }
    }

    public void ignoreCollisionWithLowerLeg(bool ignore)
    {
        foreach (var left in new[] { controller!.lLowerLeg, controller.lUpperLeg })
        {
            IgnoreBetween(left, controller.rUpperLeg, ignore);
            IgnoreBetween(left, controller.rLowerLeg, ignore);
        }
    }

    private static void IgnoreBetween(CWRigidBody one, CWRigidBody two, bool ignore)
    {
        if (two.Get<Collider>() is { } other) IgnoreBetween(one, other, ignore);
    }

    private static void IgnoreBetween(CWRigidBody segment, Collider other, bool ignore)
    {
        if (segment.Get<Collider>() is { } own) Physics.Ignore(own, other, ignore);
    }

    // What his hands and feet reach for.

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

    // What he wears, and where.

    private const float MouthRadius = 0.2f;

    public SceneObject? GetBodyPart(BodyParts part) => part switch
    {
        BodyParts.lUpperLeg => controller!.lUpperLeg.Object,
        BodyParts.rUpperLeg => controller!.rUpperLeg.Object,
        BodyParts.lLowerLeg => controller!.lLowerLeg.Object,
        BodyParts.rLowerLeg => controller!.rLowerLeg.Object,
        BodyParts.lFoot => controller!.lFoot.Object.Children.FirstOrDefault(),
        BodyParts.rFoot => controller!.rFoot.Object.Children.FirstOrDefault(),
        BodyParts.lHand => controller!.lHand.Object,
        BodyParts.rHand => controller!.rHand.Object,
        BodyParts.root or BodyParts.belly => controller!.belly.Object,
        BodyParts.torso => controller!.torso.Object,
        BodyParts.head => controller!.head.Object,
        BodyParts.hatPoint => hatPoint,
        BodyParts.glassPoint => glassPoint,
        BodyParts.maskPoint => maskPoint,
        BodyParts.nosePoint => nosePoint,
        BodyParts.mouthPoint => mouthPoint,
        BodyParts.leftFootPoint => leftFootPoint,
        BodyParts.rightFootPoint => rightFootPoint,
        _ => null,
    };

    public void addHat(SceneObject thing)
    {
        hat = thing;
        SetLayers(thing, Layers.WornHats);
        if (thing.Get<RigidBody>() is { } body) body.IsKinematic = true;
        if (thing.Get<GrabbableEntity>() is { } grip) grip.Enabled = false;
        if (!hatPoint.Exists()) return;
        thing.SetParent(hatPoint);
        thing.SetPose(hatPoint.Position, hatPoint.Rotation);
    }

    /// <summary>Knocks it off.</summary>
    public void removeHat(Vector3 force)
    {
        if (hat.OrNull() is not { } thing) return;
        hat = null;
        thing.SetParent(null);
        SetLayers(thing, Layers.PropsLayer);
        if (thing.Get<GrabbableEntity>() is { } grip) grip.Enabled = true;
        if (thing.Get<RigidBody>() is { } body)
        {
            body.IsKinematic = false;
            body.AddImpulse(force);
        }
        DiscoveryManager.DiscoveryFound(DiscoveryID.Hatz);
    }

    /// <summary>Makes sure that he can be fed.</summary>
    public void ValidateMouthPoint()
    {
        if (!mouthPoint.Exists() && maskPoint.Exists())
        {
            mouthPoint = new SceneObject();
            (maskPoint.Parent ?? maskPoint).Add(mouthPoint);
        }
        if (!mouthPoint.Exists()) return;
        (mouthPoint.Name, mouthPoint.Tag, mouthPoint.Layer) = ("mouthPoint", "EnemyMouth", Layers.EnemyRole);
        (mouthPoint.LocalPosition, mouthPoint.LocalScale) = (default, Vector3.One);
        mouthPoint.LocalRotation = Quaternion.CreateFromYawPitchRoll(0, MathF.PI / 2, MathF.PI / 2);
        if (!mouthPoint.Has<Collider>()) mouthPoint.Add(mouthCollider = new SphereCollider());
        if (mouthCollider.Exists()) (mouthCollider.Radius, mouthCollider.IsTrigger) = (MouthRadius, true);
    }

    /// <summary>Takes a line out of a shuffled bag of line numbers, which is filled again when it is empty; −1 without lines.</summary>
    public int getDialogIndex(List<int> bag, int lines)
    {
        if (lines <= 0) return -1;
        if (bag.Count == 0) bag.AddRange(Enumerable.Range(0, lines));
        int at = Whim.Range(0, bag.Count), line = bag[at];
        bag.RemoveAt(at);
        return line;
    }

    private static void SetLayers(SceneObject thing, int layer)
    {
        thing.Layer = layer;
        foreach (var child in thing.Children) child.Layer = layer;
    }
}
