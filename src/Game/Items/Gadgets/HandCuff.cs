namespace LastOrders;

/// <summary>
/// Two cuffs on a chain. Whoever is touched on his forearm while a hand holds them wears one and goes where they go; the other takes
/// his second hand, or somebody else's. He can't strike with it, and only his defeat opens it.
/// </summary>
public sealed class HandCuff : EntityEventListener, ISeeks
{
    private const float Feels = 0.2f, Wakes = 0.5f; // units around the middle of a cuff
    private const float Limp = 0.1f;                 // an arm follows its cuff, not his will
    private const float Strength = 50;               // of the hold, for each kilogram
    private const float Meant = 6, Cone = 0.8f;      // units, and radians from the crosshair to a wrist

    /// <summary>The middles of the cuffs, and what closes them.</summary>
    public required SceneObject handLock1Tans, handLock2Tans, jaw1, jaw2;

    public AudioClip? arrestSound;

    private readonly List<Collider> near = [];
    private List<CWRigidBody> felt = [], feltBefore = [];
    private Collider[] myColliders = [];
    private objectController controller = null!;
    private DriveJoint? handJoint1, handJoint2;
    private CWRigidBody? hitBody;

    /// <summary>Whom each cuff has.</summary>
    public Bipedal? lockedEnemy { get; private set; }

    /// <inheritdoc cref="lockedEnemy"/>
    public Bipedal? lockedEnemy2 { get; private set; }

    public SceneObject Tip => handJoint1.Exists() ? handLock2Tans : handLock1Tans;

    protected override void OnCreated()
    {
        controller = Get<objectController>()!;
        controller.OnGrab += DisableHandCuffCollider;
        controller.OnDrop += LieOnFloors;
        myColliders = [.. Object.GetAllBelow<Collider>()];
        Show();
    }

    protected override void OnDestroyed()
    {
        controller.OnGrab -= DisableHandCuffCollider;
        controller.OnDrop -= LieOnFloors;
        unlockHand(lockedEnemy);
        unlockHand(lockedEnemy2);
    }

    /// <summary>In a hand they push nobody away.</summary>
    public void DisableHandCuffCollider() => Array.ForEach(myColliders, static part => part.Enabled = false);

    private void LieOnFloors() => Array.ForEach(myColliders, static part => part.Enabled = true);

    /// <summary>The free wrist that is nearest to the crosshair.</summary>
    public Vector3? Goal(Vector3 eye, Vector3 look)
    {
        Vector3? found = null;
        float best = Cone;
        foreach (var body in Bipedal.Known)
        {
            if (body is not { isDead: false, animator: { } pose } patron || body is PlayerBip || !patron.Exists()) continue;
            bool isAwake = patron.Object.IsActive; // then his arms are where others have pushed them
            Consider(patron.leftHandLock, isAwake ? patron.getBodyByName("lHand")!.Object : pose.Bone("lHand"));
            Consider(patron.rightHandLock, isAwake ? patron.getBodyByName("rHand")!.Object : pose.Bone("rHand"));
        }
        return found;

        void Consider(SceneObject? cuff, SceneObject wrist)
        {
            var way = wrist.Position - eye;
            float angle = MathF.Acos(Math.Clamp(Vector3.Dot(Vector3.Normalize(way), look), -1, 1));
            if (!cuff.Exists() && way.Length() < Meant && angle < best) (best, found) = (angle, wrist.Position);
        }
    }

    /// <summary>Looks for wrists only while the player at this computer holds them; the other peers are told what was locked.</summary>
    protected override void OnStep()
    {
        (felt, feltBefore) = (feltBefore, felt);
        felt.Clear();
        if (!controller.isGrabbed || controller.entityGrabber.OrNull()?.playerBip is not { isNetworked: false }) return;
        Physics.OverlapSphere(Tip.Position, Wakes, near, Layers.Mask(Layers.Character)); // who stands about half asleep has no arms yet
        foreach (var hull in near) Bipedal.Behind(hull)?.WakeUp();
        Feel(handLock1Tans);
        Feel(handLock2Tans);
        if (controller.entityGrabber!.GetHandPoint() is { isFetching: true } or { isAtRest: true }) felt.Clear(); // whoever stands there isn't meant
        foreach (var segment in felt)
            if (!feltBefore.Contains(segment)) Touch(segment);
    }

    private void Feel(SceneObject cuff)
    {
        Physics.OverlapSphere(cuff.Position, Feels, near, Layers.Mask(Layers.EnemyRole));
        foreach (var part in near)
            if (part.Object is { Tag: "enemyTrunk_Hand" } limb && limb.Get<CWRigidBody>() is { } segment && !felt.Contains(segment))
                felt.Insert(segment.partType == BodyPartType.Arm ? 0 : felt.Count, segment); // a hand itself holds no cuff, but would use it up
    }

    private void Touch(CWRigidBody segment)
    {
        if (segment.ownerBipedal.OrNull() is not { isDead: false } victim) return;
        hitBody = segment;
        if (!handJoint1.Exists() && lockedEnemy is null)
        {
            lockedEnemy = victim;
            Lock(victim, segment.bodyName, handLock1Tans, ref handJoint1);
        }
        else if (!handJoint2.Exists())
        {
            if (lockedEnemy2 is null && victim != lockedEnemy) lockedEnemy2 = victim;
            Lock(victim, segment.bodyName, handLock2Tans, ref handJoint2);
        }
        if (GameGlobeData.isNetwork)
            WeaponDeeds.SendHandCuffLock(victim, segment.bodyName, this);
    }

    protected internal override void Met(Connection newcomer)
    {
        foreach (var cuff in new[] { handLock1Tans, handLock2Tans })
            foreach (var victim in new[] { lockedEnemy, lockedEnemy2 })
            {
                if (!victim.Exists() || cuff != victim.leftHandLock && cuff != victim.rightHandLock) continue;
                var told = HandCuffLock.Create();
                (told.enemy, told.handCuff) = (victim.Object.GetAbove<ConduitEntity>(), entity);
                (told.bodyName, told.TargetConnection) = (cuff == victim.leftHandLock ? "lLowerArm" : "rLowerArm", newcomer);
                told.Send();
            }
    }

    /// <summary>Another player has touched somebody with them.</summary>
    public void LockFromNetwork(Bipedal victim, string bodyName)
    {
        hitBody = victim.getBodyByName(bodyName);
        if (lockedEnemy is null || lockedEnemy == victim) lockedEnemy = victim;
        else lockedEnemy2 ??= victim;
        if (!handJoint1.Exists()) Lock(victim, bodyName, handLock1Tans, ref handJoint1);
        else if (!handJoint2.Exists()) Lock(victim, bodyName, handLock2Tans, ref handJoint2);
    }

    private void Lock(Bipedal victim, string bodyName, SceneObject cuff, ref DriveJoint? joint)
    {
        bool isLeft = bodyName == "lLowerArm";
        if (!isLeft && bodyName != "rLowerArm" || (isLeft ? victim.leftHandLock : victim.rightHandLock).Exists()) return;
        victim.IgnoreCollisionWithColliders(myColliders, true);
        joint = lockHand(victim.getBodyByName(isLeft ? "lHand" : "rHand")!.Object, cuff);
        if (isLeft) victim.leftHandLock = cuff;
        else victim.rightHandLock = cuff;
        Show();
    }

    /// <summary>Holds a hand by its wrist.</summary>
    public DriveJoint lockHand(SceneObject hand, SceneObject lockPos)
    {
        var body = Get<RigidBody>()!;
        float strength = Strength * body.Mass;
        var along = new Drive(15000 * strength, 50 * strength, 350 * strength);
        SoundManager.instance.OrNull()?.playSound(arrestSound, Object.Position, 1);
        return hand.Add(new DriveJoint { Connected = body, ConnectedAnchor = Object.ToLocal(lockPos.Position), X = along, Y = along, Z = along });
    }

    protected override void OnLateFrame()
    {
        Hold(lockedEnemy, controller.isGrabbed);
        Hold(lockedEnemy2, lockedEnemy.Exists());
    }

    /// <summary>The patron reels for as long as he is led.</summary>
    private void Hold(Bipedal? victim, bool isLed)
    {
        if (victim is null) return;
        if (!victim.Exists() || victim.isDead)
        {
            unlockHand(victim);
            return;
        }
        SetArms(victim, Limp);
        if (!isLed) victim.isKeepHurting = false;
        else if (!victim.isHurting)
        {
            victim.isKeepHurting = true;
            victim.startHurt(new HitFeedback { feedbackARB = hitBody }, false, null, false);
        }
    }

    private static void SetArms(Bipedal victim, float pin)
    {
        if (victim.marionette.OrNull() is not { } marionette) return;
        foreach (var muscle in marionette.Muscles)
            if (muscle.Name is [var side, .. "UpperArm" or "LowerArm" or "Hand"] && (side == 'l' ? victim.leftHandLock : victim.rightHandLock).Exists())
                muscle.PinWeight = pin;
    }

    /// <summary>Lets somebody go.</summary>
    public void unlockHand(Bipedal? bip)
    {
        if (bip is null) return;
        if (bip == lockedEnemy) lockedEnemy = null;
        if (bip == lockedEnemy2) lockedEnemy2 = null;
        if (bip.Exists())
        {
            SetArms(bip, 1);
            bip.IgnoreCollisionWithColliders(myColliders, false);
        }
        bip.isKeepHurting = false;
        Open(bip, handLock1Tans, ref handJoint1);
        Open(bip, handLock2Tans, ref handJoint2);
        Show();
    }

    /// <summary>If it is round a hand of this patron: the other one may wear somebody else's.</summary>
    private static void Open(Bipedal bip, SceneObject cuff, ref DriveJoint? joint)
    {
        if (bip.leftHandLock != cuff && bip.rightHandLock != cuff) return;
        if (bip.leftHandLock == cuff) bip.leftHandLock = null;
        else bip.rightHandLock = null;
        joint.OrNull()?.Destroy();
        joint = null;
    }

    /// <summary>A free cuff gapes.</summary>
    private void Show()
    {
        const float Gape = 0.75f; // radians
        jaw1.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, handJoint1.Exists() ? 0 : -Gape);
        jaw2.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, handJoint2.Exists() ? 0 : Gape);
    }
}
