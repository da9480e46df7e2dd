namespace LastOrders;

/// <summary>Ties the patron whom its item's event brings to a wheel, by head, hands, feet and hips.</summary>
public sealed class WheelOfDeathComponent : ItemComponent
{
    /// <summary>Told to the item's other components when somebody is tied.</summary>
    public bool useOnAttachActivationEvent;
    public ActivationEventType onAttachActivationType;

    /// <summary>Where his hips go, and the way he looks.</summary>
    public required SceneObject enemyAttachPosition;

    public required AttacherComponent headAttacherComponent, rightArmAttacherComponent, leftArmAttacherComponent,
        rightLegAttacherComponent, leftLegAttacherComponent, hipsAttacherComponent;

    public EnemyBip? enemyBip { get; private set; }

    private AttacherComponent[] Straps =>
    [
        headAttacherComponent, rightArmAttacherComponent, leftArmAttacherComponent, rightLegAttacherComponent, leftLegAttacherComponent, hipsAttacherComponent,
    ];

    public override void ActivateComponent(object? target)
    {
        if (GetEnemyBipFromActivationTarget(target) is not { } found) return;
        enemyBip = found;
        CallWheelOfFortuneManager();
    }

    public void CallWheelOfFortuneManager()
    {
        if (enemyBip.OrNull() is { } victim) Run(MakeEnemyStuckOnWheel(victim));
    }

    /// <summary>He falls off, and may get up again.</summary>
    public void Release()
    {
        foreach (var strap in Straps) strap.DeactivateComponent();
        enemyBip.OrNull()?.setIsDragging(false);
        enemyBip = null;
    }

    protected override void OnDestroyed() => enemyBip.OrNull()?.setIsDragging(false);

    private IEnumerator<Wait> MakeEnemyStuckOnWheel(EnemyBip victim)
    {
        if (useOnAttachActivationEvent) Raise(onAttachActivationType, new[] { victim.Object });
        victim.setIsDragging(true);
        victim.startFallDown("Idle", true, BipedalActions.fall_down);
        victim.switchAnimation("TPose", 0, false, 0, 0);
        Spread(victim);
        yield return Wait.Step;
        var body = victim.controller!;
        CWRigidBody[] limbs = [body.head, body.rHand, body.lHand, body.rFoot, body.lFoot, body.belly];
        foreach (var (strap, limb) in Straps.Zip(limbs)) strap.ActivateComponent(new[] { limb.Object });
    }

    /// <summary>Arms out and up, legs apart, all in one step: a body that is pulled there limb by limb swings and stays crooked.</summary>
    private void Spread(Bipedal who)
    {
        var muscles = who.marionette!.Muscles;
        var skeleton = who.animator!.Skeleton;
        var pose = new BodyPose(skeleton);
        foreach (var (name, degrees) in ((string, float)[])[("lUpperArm", -84), ("rUpperArm", 84), ("lUpperLeg", -24), ("rUpperLeg", 24)])
        {
            int joint = skeleton[name];
            pose.Turn(joint, Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(degrees)) * pose.Rotations[joint]);
        }
        var (middle, facing) = (enemyAttachPosition.Position, enemyAttachPosition.Rotation);
        var hips = pose.Positions[skeleton[muscles[0].Name]];
        foreach (var muscle in muscles)
        {
            int joint = skeleton[muscle.Name];
            muscle.Body.Teleport(middle + Vector3.Transform(pose.Positions[joint] - hips, facing), Quaternion.Normalize(facing * pose.Rotations[joint]));
            muscle.Body.Velocity = muscle.Body.AngularVelocity = default;
        }
    }
}
