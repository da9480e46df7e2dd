namespace LastOrders.Engine;

/// <summary>How the segments of a figure take part in the world.</summary>
public enum MarionetteMode
{
    /// <summary>Muscles pull them to the pose; hits move them.</summary>
    Active,

    /// <summary>They are carried to the pose and push others; hits don't move them.</summary>
    Kinematic,

    /// <summary>The picture follows its movements alone.</summary>
    Disabled,
}

/// <summary>
/// The physical figure below a picture: segments that muscles pull to the animated pose, and that the picture follows. With pin
/// weight 1 it does what the clips say, with 0 it is nothing but a body with stiff limbs.
/// </summary>
[Order(100)]
public sealed partial class Marionette : Component
{
    private readonly List<Muscle> muscles = [];
    private bool isLetGo, isRebuilt;
    private float pulledBy = -1;

    /// <summary>Whose pose it follows and whose bones it moves.</summary>
    public required Animator Animator { get; init; }

    /// <summary>Pelvis, waist, torso, head, then each arm and each leg from the trunk outwards, left before right.</summary>
    public required IReadOnlyList<Muscle> Muscles { get => muscles; init => muscles.AddRange(value); }

    /// <summary>How firmly the bodies are held to the pose's place: 0 leaves them to physics.</summary>
    public float PinWeight { get; set; } = 1;

    /// <summary>How firmly limbs hold the pose's angles.</summary>
    public float MuscleWeight { get; set; } = 1;

    /// <summary>How much of the bodies' pose is seen; at 0 the picture shows the animation alone.</summary>
    public float MappingWeight { get; set; } = 1;

    public MarionetteMode Mode { get; set { field = value; ApplyMode(); } }

    /// <summary>Seconds in which the picture changes over between two modes.</summary>
    public float BlendTime { get; set; } = 0.2f;

    /// <summary>Limbs turn only as far as people can.</summary>
    public bool AngularLimits { get; set { field = value; ApplyLimits(); } }

    /// <summary>Arms and head meet the own trunk.</summary>
    public bool InternalCollisions { get; set { field = value; Release(); } }

    /// <summary>Walls and furniture don't hold it back on its way to the pose; ends when it has arrived.</summary>
    public bool SlipsThrough { get; set { field = value; Release(); } }

    /// <summary>It has taken its first pose.</summary>
    public bool IsSetUp { get; private set; }

    /// <summary>The picture's bones have just been written.</summary>
    public event Action? Written;

    /// <summary>Its size or weights were changed: strengths are worked out anew, and the bodies put on the pose.</summary>
    public void Rebuild() => isRebuilt = false;

    protected override void OnEnabled()
    {
        for (int i = 0; i < muscles.Count; i++)
        {
            var muscle = muscles[i];
            (muscle.Joint, muscle.Bone) = (Animator.Skeleton[muscle.Name], Animator.Bone(muscle.Name));
            (muscle.Body.Figure, muscle.Body.Segment) = (this, i);
        }
        isRebuilt = false;
        ApplyMode();
        ApplyLimits();
    }

    protected override void OnDisabled()
    {
        IsSetUp = false;
        Animator.HasMuscles = false;
    }

    /// <summary>Before every step: the pose for its end, and all forces that lead there.</summary>
    protected override void OnBeforeSolver()
    {
        bool free = Mode == MarionetteMode.Active && PinWeight <= 0 && IsSetUp;
        if (!isRebuilt) Animator.StartAfresh();
        var pose = Animator.PoseNow(free ? muscles[0].Body : null);
        if (!isRebuilt) TakePose(pose);
        if (free != isLetGo) ChangeHold(free);
        if (!free) Return(pose);
        foreach (var muscle in muscles) muscle.Next = (pose.Positions[muscle.Joint], pose.Rotations[muscle.Joint]);
        switch (Mode)
        {
            case MarionetteMode.Active: PullAll(); break;
            case MarionetteMode.Kinematic:
                foreach (var muscle in muscles) muscle.Body.MoveTo(muscle.Next.Position, muscle.Next.Rotation);
                break;
            case MarionetteMode.Disabled:
                foreach (var muscle in muscles) muscle.Body.Teleport(muscle.Next.Position, muscle.Next.Rotation);
                break;
        }
    }

    private void PullAll()
    {
        bool weightChanged = pulledBy != MuscleWeight;
        pulledBy = MuscleWeight;
        foreach (var muscle in muscles)
        {
            muscle.Hang();
            muscle.Pull(MuscleWeight, weightChanged);
        }
        if (isLetGo) return;
        float pin = PinWeight * Gathered;
        foreach (var muscle in muscles) muscle.Pin(pin);
    }

    /// <summary>At the start and after a change of size: the bodies stand where the pose is.</summary>
    private void TakePose(BodyPose pose)
    {
        World.Current.Physics.Settle(); // joints are tied in the pose in which the body was built
        isRebuilt = IsSetUp = true;
        foreach (var muscle in muscles)
        {
            muscle.Last = (pose.Positions[muscle.Joint], pose.Rotations[muscle.Joint]);
            muscle.Body.Teleport(muscle.Last.Position, muscle.Last.Rotation);
            muscle.Body.Velocity = muscle.Body.AngularVelocity = Vector3.Zero;
        }
        foreach (var muscle in muscles) muscle.Grow(muscles);
        away = 0;
    }

    private void ApplyMode()
    {
        if (!IsRunning) return;
        foreach (var muscle in muscles) muscle.Body.IsKinematic = Mode != MarionetteMode.Active;
    }

    private void ApplyLimits()
    {
        foreach (var muscle in muscles) muscle.HasLimits = AngularLimits || isLetGo;
    }
}
