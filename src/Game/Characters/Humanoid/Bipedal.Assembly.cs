namespace LastOrders;

/// <summary>Putting the body together, and finding its parts.</summary>
public partial class Bipedal
{
    protected override void OnCreated()
    {
        setLife(maxLife, false);
        actionEditor ??= Get<ActionEditor>();
        dragBody ??= Get<DragBodies>();
        SimGlobals.upAxis = Vector3.UnitY;
        if (agent.Exists()) agent.Enabled = false;
        SetOriginalPosition(Object.Root.Position, PositionOnGround.snapTo);
        OriginalRotation = Object.Root.Rotation;
    }

    protected override void OnDestroyed() { }

    /// <summary>Builds figure, controller and planner over the segments, once the states of his kind have been read.</summary>
    public virtual void initCharacter(SimBodyData statesData)
    {
        var figure = character = new Character { ownerObject = Object, name = "Bipedal" };
        foreach (string name in SimBodyData.bipBodies)
        {
            var segment = getBodyByName(name) ?? throw new InvalidOperationException($"{this} has no segment '{name}'.");
            if (name == "pelvis") figure.setRootCRB(segment, name);
            else figure.addArticulatedRigidBody(segment, name);
            segment.onCollisionEnterHandler += ResponseHitLimbsFeedback;
            segment.onParticleCollisionHandler += ResponsParticleCollision;
        }
        figure.setRootCJT(getJointByName("root", out var muscle)!, muscle!, "root");
        foreach (string name in SimBodyData.bipJoints) figure.addJoint(getJointByName(name, out muscle)!, muscle!, name);
        figure.computeMass();
        figure.setLocalAxis(leftAxis, upAxis, frontAxis, initalFront);
        if (disabledCharacterColliderObject.OrNull()?.Get<Collider>() is { } placeholder)
            foreach (var segment in figure.arbs) IgnoreBetween(segment, placeholder, true);

        if (bipedIK.Exists()) bipedIK.Enabled = true;
        controller = new IKVMCController(figure) { statesData = statesData, bipedIK = bipedIK, lookIK = lookik };
        actionEditor?.setController(controller);
        controller.onStartNewState += ResponseStartNewStateEvent;
        controller.onCurrentStateEnded += ResponseStateEndedEvent;
        behaviour = controller.behaviour = new BehaviourController(figure, controller);
        behaviour.initializeDefaultParameters();
        behaviour.conTransitionPlan();
        if (hat.OrNull() is { } worn) addHat(worn);
        startCharacter();
        characterIsReady = true;
    }

    public virtual void startCharacter() { }

    /// <summary>Asks for the neutral state.</summary>
    public void characterInitState() => controller!.gotoState(BipedalActions.standard, true);

    public CWRigidBody? getBodyByName(string name) => FindMuscle(name)?.Body.Get<CWRigidBody>();

    public CWJoint? getJointByName(string name, out Muscle? muscle)
    {
        int joint = SimBodyData.getJointIndex(name);
        muscle = name == "root" ? FindMuscle("pelvis") : joint >= 0 ? FindMuscle(SimBodyData.bipBodies[joint + 1]) : null;
        return muscle?.Body.Get<CWJoint>();
    }

    /// <summary>The picture's bone for a segment.</summary>
    public SceneObject? getBoneByName(string name) => SimBodyData.getBodyIndex(name) < 0 ? null : animator?.Bone(name);

    private Muscle? FindMuscle(string name)
    {
        foreach (var muscle in marionette!.Muscles)
            if (muscle.Name == name) return muscle;
        return null;
    }

    public void setKinematic(bool isKinematic)
    {
        if (character is null) return; // still being put together
        foreach (var segment in character.arbs) segment.body!.IsKinematic = isKinematic;
    }

    /// <summary>Every segment gets the same share.</summary>
    public void setTotalMass(float mass)
    {
        foreach (var segment in character!.arbs) segment.body!.Mass = mass / character.arbs.Count;
    }

    public void restoreMass()
    {
        foreach (var segment in character!.arbs) segment.body!.Mass = segment.mass;
    }

    public void setPin(float weight)
    {
        character!.rootCJT!.setPinWeight(weight);
        foreach (var joint in character.joints) joint.setPinWeight(weight);
    }

    public void setWeight(float spring, float damper)
    {
        foreach (var joint in character!.joints)
        {
            joint.setSpring(spring);
            joint.setDamper(damper);
        }
    }

    public virtual void resetBodyVelocity()
    {
        if (character is null) return;
        foreach (var segment in character.arbs) segment.body!.Velocity = segment.body.AngularVelocity = default;
    }
}
