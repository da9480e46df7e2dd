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
/// weight 1 it does what the clips say, with 0 it is nothing but a body with stiff limbs. A segment that shall stand still through
/// every change of mode is told so by <see cref="RigidBody.StaysKinematic"/>.
/// </summary>
[Order(100)]
public sealed class Marionette : Component
{
    private readonly List<Muscle> muscles = [];
    private bool isLetGo, isRebuilt, isElsewhere = true, hasMoved, isTracked;
    private float pulledBy = -1;

    /// <summary>Whose pose it follows and whose bones it moves.</summary>
    public required Animator Animator { get; init; }

    /// <summary>Pelvis, waist, torso, head, then each arm and each leg from the trunk outwards, left before right.</summary>
    public required Listed<Muscle> Muscles { get => new(muscles); init => muscles.AddRange(value); }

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

    /// <summary>Walls and furniture don't hold it back on its way to the pose; ends when it has arrived, or is let go.</summary>
    public bool SlipsThrough { get; set { field = value; Release(); } }

    /// <summary>His arms move among glasses and furniture without sweeping them away: only what flies at him meets them.</summary>
    public bool IsAtEase { get; set { if (field != value) { field = value; Release(); } } }

    /// <summary>At ease on a chair: his legs are among those of the table.</summary>
    public bool IsSeated { get; set { if (field != value) { field = value; Release(); } } }

    /// <summary>At ease on a bench: no limp leg gets caught between his.</summary>
    public bool IsOnABench { get; set { if (field != value) { field = value; Release(); } } }

    /// <summary>Let go of, it first comes into the pose in which a movement begins, which waits for it: for somebody who gets up.</summary>
    public bool JoinsFirst { get; set; }

    /// <summary>Units a second that no segment exceeds on its way to the pose.</summary>
    public float FastestLimb { get; set; } = float.PositiveInfinity;

    /// <summary>Units between its hips and where the pose has them.</summary>
    public float Astray => Vector3.Distance(muscles[0].Body.Object.Position, muscles[0].Last.Position);

    /// <summary>It has taken its first pose.</summary>
    public bool IsSetUp { get; private set; }

    /// <summary>The picture's bones have just been written.</summary>
    public event Action? Written;

    /// <summary>Its size or weights were changed: strengths are worked out anew, and the bodies put on the pose.</summary>
    public void Rebuild() => (isRebuilt, isElsewhere) = (false, true);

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
        Animator.Waits = 0;
    }

    /// <summary>Before every step: the pose for its end, and all forces that lead there.</summary>
    protected override void OnBeforeSolver()
    {
        bool free = Mode == MarionetteMode.Active && PinWeight <= 0 && IsSetUp;
        // so far he stood there with his arms stretched out
        if (!hasMoved && Animator.State != "") (hasMoved, isRebuilt, isElsewhere) = (true, isRebuilt && free, true);
        if (!isRebuilt) Animator.StartAfresh(goesOn: !isElsewhere); // whoever only wakes doesn't jump into his next movement
        var pose = Animator.PoseNow(free ? muscles[0].Body : null);
        if (!isRebuilt) TakePose(pose);
        if (free != isLetGo) ChangeHold(free);
        if (!free) Return(pose);
        foreach (var muscle in muscles) muscle.Next = (pose.Positions[muscle.Joint], pose.Rotations[muscle.Joint]);
        switch (Mode)
        {
            case MarionetteMode.Active: PullAll(); break;
            case MarionetteMode.Kinematic:
                foreach (var muscle in muscles)
                    if (!muscle.Body.StaysKinematic) muscle.Body.MoveTo(muscle.Next.Position, muscle.Next.Rotation);
                break;
            case MarionetteMode.Disabled:
                foreach (var muscle in muscles)
                    if (!muscle.Body.StaysKinematic) muscle.Body.Teleport(muscle.Next.Position, muscle.Next.Rotation);
                break;
        }
    }

    private void PullAll()
    {
        bool weightChanged = pulledBy != MuscleWeight;
        pulledBy = MuscleWeight;
        bool isLed = !isLetGo && !isTracked; // a player's limbs do what his own do, whatever is in their way
        foreach (var muscle in muscles)
        {
            if (muscle.FeelHold(isLed && away <= 0)) muscle.Body.Solid?.Release();
            muscle.Fastest = isLetGo ? float.PositiveInfinity : FastestLimb;
            muscle.Hang();
            muscle.Pull(MuscleWeight, weightChanged, isLed);
        }
        if (isLetGo) return;
        float pin = PinWeight * Gathered;
        foreach (var muscle in muscles) muscle.Pin(pin, FastestLimb);
    }

    /// <summary>At the start and after a change of size: the bodies stand where the pose is.</summary>
    private void TakePose(BodyPose pose)
    {
        World.Current.Physics.Settle(); // joints are tied in the pose in which the body was built
        isRebuilt = IsSetUp = true;
        isElsewhere = false;
        isTracked = Animator.Get<TrackedBodyIK>() is not null;
        foreach (var muscle in muscles)
        {
            muscle.Last = (pose.Positions[muscle.Joint], pose.Rotations[muscle.Joint]);
            muscle.Body.Teleport(muscle.Last.Position, muscle.Last.Rotation);
            muscle.Body.Velocity = muscle.Body.AngularVelocity = Vector3.Zero;
        }
        World.Current.Physics.Settle(); // limbs are about to be hung where the trunk is now
        foreach (var muscle in muscles) muscle.Grow(muscles);
        away = Animator.Waits = 0;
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

    // What is seen of the bodies, and what they may touch.

    private BodyPose? shown;
    private float seen = 1;

    /// <summary>After every step the picture takes the bodies' pose.</summary>
    protected override void OnAfterSolver()
    {
        foreach (var muscle in muscles) muscle.Last = muscle.Next;
        float goal = Mode == MarionetteMode.Disabled ? 0 : MappingWeight;
        float change = BlendTime > 0 ? World.StepSeconds / BlendTime : 1;
        seen = seen < goal ? MathF.Min(goal, seen + change) : MathF.Max(goal, seen - change);
        Animator.HasMuscles = seen > 0;
        if (!Animator.HasMuscles) return;

        NoticeLeap();
        shown ??= new BodyPose(Animator.Skeleton);
        Animator.Show(shown);
        foreach (var muscle in muscles)
        {
            if (muscle.ShowsPose && !isLetGo) continue;
            var body = muscle.Body.Object;
            shown.Follow(muscle.Joint);
            if (muscle.Above is null) shown.HangAlone(muscle.Joint, Vector3.Lerp(shown.Positions[muscle.Joint], body.Position, seen),
                Quaternion.Slerp(shown.Rotations[muscle.Joint], body.Rotation, seen));
            else shown.TurnAlone(muscle.Joint, seen >= 1 ? body.Rotation : Quaternion.Slerp(shown.Rotations[muscle.Joint], body.Rotation, seen));
        }
        shown.Follow(shown.Skeleton.Count - 1);
        if (leapLeft > 0) Leap(shown);
        if (!isTracked) KeepArmsApart(shown);
        Animator.Write(shown);
        Written?.Invoke();
    }

    /// <summary>Clips and whoever pushes a fist back fold an arm until it lies in its own sleeve: the picture stops where flesh would.</summary>
    private void KeepArmsApart(BodyPose pose)
    {
        const float Farthest = 145 * MathF.PI / 180;
        foreach (var arm in (ReadOnlySpan<Limb>)[Limbs[2], Limbs[3]])
        {
            var way = Vector3.Transform(Vector3.UnitY, pose.Turns[arm.Lower]);
            float fold = MathF.Atan2(-way.Z, way.Y);
            if (fold < -MathF.PI / 2) fold += 2 * MathF.PI; // past his own shoulder
            if (fold <= Farthest) continue;
            pose.Turns[arm.Lower] = Quaternion.CreateFromAxisAngle(Vector3.UnitX, fold - Farthest) * pose.Turns[arm.Lower];
            pose.Spread(arm.Lower);
        }
    }

    // Put on a hook or out of a corner, he is seen going there: nobody vanishes and is somewhere else.

    private const float ShortestLeap = 0.7f, FarthestLeap = 7, LeapSpeed = 12; // units in a step, units, units a second

    private Vector3 hipsBefore = new(float.NaN);
    private BodyPose? leapFrom;
    private float leapLeft, leapSeconds;

    private void NoticeLeap()
    {
        var hips = muscles[0].Body.Object.Position;
        float way = Vector3.Distance(hips, hipsBefore);
        hipsBefore = hips;
        if (isTracked || shown is null || Animator.Shown != shown || way is not (> ShortestLeap and < FarthestLeap)) return;
        (leapFrom ??= new BodyPose(Animator.Skeleton)).CopyFrom(shown);
        leapLeft = leapSeconds = MathF.Max(0.2f, way / LeapSpeed);
    }

    private void Leap(BodyPose pose)
    {
        leapLeft -= World.StepSeconds;
        float left = 1 - Eases.Smooth(1 - leapLeft / leapSeconds);
        int hips = muscles[0].Joint;
        var (place, turn) = (Vector3.Lerp(pose.Positions[hips], leapFrom!.Positions[hips], left),
            Quaternion.Slerp(pose.Rotations[hips], leapFrom.Rotations[hips], left));
        pose.Approach(leapFrom, left);
        pose.Spread();
        pose.HangOn(hips, place, turn);
    }

    /// <summary>
    /// Feet that follow a clip pass through the floor: it is the shins that reach down and stand on it. Trapped toes would hold the
    /// whole figure back on its way up. Neighbouring segments overlap, and legs that may cross never tangle.
    /// </summary>
    internal bool LetsTouch(int segment, Collider other)
    {
        if (IsAtEase && !isLetGo)
        {
            bool isLeg = muscles[segment].IsLeg;
            if ((muscles[segment].IsArm || IsSeated && isLeg) && !IsSomebodyOrFlies(other.Body) || IsOnABench && isLeg && IsLimpLeg(other.Body)) return false;
        }
        if (muscles[segment].IsCaught && other.Body?.Figure is null) return false;
        if (other.Body is not { } body || body is { IsKinematic: true, Figure: null })
            return !SlipsThrough && (isLetGo || !muscles[segment].PassesScenery);
        if (body.Figure != this) return true;
        if (!InternalCollisions) return false;
        var (one, two) = (muscles[segment], muscles[body.Segment]);
        return !IsNear(one, two) && !IsNear(two, one) && one.Above != two.Above && !(one.IsLeg && two.IsLeg);
    }

    private static bool IsSomebodyOrFlies(RigidBody? body)
    {
        const float flying = 3; // units a second
        return body is not null && (body.Figure is not null || body.Velocity.LengthSquared() > flying * flying);
    }

    private static bool IsLimpLeg(RigidBody? body) => body is { Figure: { isLetGo: true } somebody } && somebody.muscles[body.Segment].IsLeg;

    private static bool IsNear(Muscle one, Muscle two) => one.Above == two || one.Above?.Above == two;

    /// <summary>The rules of touching have changed.</summary>
    private void Release()
    {
        foreach (var muscle in muscles) muscle.Body.Solid?.Release();
    }

    // Letting go of the pose, and the way back to it.

    private const float ShortestReturn = 0.25f, ReturnSpeed = 3, Unhurried = 1.8f, PinRamp = 0.1f; // seconds, units a second, seconds

    private Quaternion[] turnsAway = [];
    private Vector3 hipsAway;
    private Quaternion hipsTurnAway;
    private float away, returnSeconds, sinceReturn;

    /// <summary>How much of the pin weight already acts after the body was let go.</summary>
    private float Gathered => away > 0 ? Math.Clamp(sinceReturn / PinRamp, 0.01f, 1) : 1;

    private void ChangeHold(bool free)
    {
        isLetGo = free;
        away = Animator.Waits = 0;
        if (free) SlipsThrough = false; // or he falls through the floor
        else StartReturn();
        ApplyLimits();
        Release();
    }

    /// <summary>Remembers how the body lies or stands: from there the pose blends into the movement, without a jerk.</summary>
    private void StartReturn()
    {
        Animator.StartAfresh();
        var pose = Animator.PoseNow(null);
        float farthest = 0;
        turnsAway = new Quaternion[muscles.Count];
        for (int i = 0; i < muscles.Count; i++)
        {
            var body = muscles[i].Body.Object;
            turnsAway[i] = muscles[i].Above is { } above ? Quaternion.Conjugate(above.Body.Object.Rotation) * body.Rotation : body.Rotation;
            farthest = MathF.Max(farthest, Vector3.Distance(body.Position, pose.Positions[muscles[i].Joint]));
            muscles[i].Last = (body.Position, body.Rotation);
        }
        (hipsAway, hipsTurnAway) = muscles[0].Last;
        returnSeconds = MathF.Max(ShortestReturn, farthest / (JoinsFirst ? Unhurried : ReturnSpeed));
        (away, sinceReturn) = (1, 0);
        RememberFeet(pose);
    }

    /// <summary>Mixes what is left of the old pose into the movement.</summary>
    private void Return(BodyPose pose)
    {
        if (away <= 0) return;
        sinceReturn += World.StepSeconds;
        away = 1 - Eases.Smooth(sinceReturn / returnSeconds);
        Animator.Waits = JoinsFirst ? away : 0;
        if (away <= 0)
        {
            SlipsThrough = JoinsFirst = false;
            return;
        }

        for (int i = 0; i < 2; i++) goals[i] = (pose.Positions[Limbs[i].End], pose.Rotations[Limbs[i].End]);
        int hips = muscles[0].Joint;
        pose.HangOn(hips, Vector3.Lerp(pose.Positions[hips], hipsAway, away), Quaternion.Slerp(pose.Rotations[hips], hipsTurnAway, away));
        for (int i = 1; i < muscles.Count; i++)
        {
            var (joint, above) = (muscles[i].Joint, muscles[i].Above!.Joint);
            pose.Follow(joint);
            var turn = Quaternion.Conjugate(pose.Rotations[above]) * pose.Rotations[joint];
            pose.TurnAlone(joint, pose.Rotations[above] * Quaternion.Slerp(turn, turnsAway[i], away));
        }
        pose.Follow(pose.Skeleton.Count - 1);
        if (JoinsFirst) KeepAboveFloor(pose);
        else if (stands) StepInto(pose);
    }

    private readonly (Vector3 Place, Quaternion Turn)[] stood = new (Vector3, Quaternion)[2], goals = new (Vector3, Quaternion)[2];
    private bool stands;
    private int goesFirst;

    /// <summary>Where his feet are, as long as he is on them.</summary>
    private void RememberFeet(BodyPose pose)
    {
        const float Upright = 0.65f; // of his height
        for (int i = 0; i < 2; i++)
        {
            var foot = muscles.Find(muscle => muscle.Joint == Limbs[i].End)!.Body.Object;
            (stood[i], goals[i]) = ((foot.Position, foot.Rotation), (pose.Positions[Limbs[i].End], pose.Rotations[Limbs[i].End]));
        }
        goesFirst = Vector3.DistanceSquared(stood[0].Place, goals[0].Place) > Vector3.DistanceSquared(stood[1].Place, goals[1].Place) ? 0 : 1;
        stands = !isTracked && muscles[0].Body.Object.Position.Y - Animator.Object.Position.Y > Upright * pose.Skeleton.Hips * pose.Ground.Scale;
    }

    /// <summary>One foot after the other goes to where the movement has it: drawn there, they would slide.</summary>
    private void StepInto(BodyPose pose)
    {
        const float Lift = 0.3f, Highest = 0.18f; // share of the step's length, units
        var knees = Vector3.Transform(Vector3.UnitZ, pose.Rotations[muscles[0].Joint]);
        for (int i = 0; i < 2; i++)
        {
            float way = Math.Clamp(2 * sinceReturn / returnSeconds - (i == goesFirst ? 0 : 1), 0, 1), there = Eases.Smooth(way);
            var at = Vector3.Lerp(stood[i].Place, goals[i].Place, there);
            at.Y += MathF.Min(Highest, Lift * Vector3.Distance(stood[i].Place, goals[i].Place)) * MathF.Sin(way * MathF.PI);
            var knee = pose.Positions[Limbs[i].Lower] - (pose.Positions[Limbs[i].Upper] + pose.Positions[Limbs[i].End]) / 2;
            Limbs[i].Reach(pose, at, knee + knees * 0.1f);
            pose.Turn(Limbs[i].End, Quaternion.Slerp(stood[i].Turn, goals[i].Turn, there));
        }
    }

    /// <summary>Legs, then arms.</summary>
    private Limb[] Limbs => field ??= [Limb.Leg(Animator.Skeleton, 'l'), Limb.Leg(Animator.Skeleton, 'r'), Limb.Arm(Animator.Skeleton, 'l'),
        Limb.Arm(Animator.Skeleton, 'r')];

    /// <summary>On the shortest way from one pose to another, feet would go through the floor on which somebody rolls over.</summary>
    private void KeepAboveFloor(BodyPose pose)
    {
        const float Least = 0.15f; // units that ankles and wrists are above it
        float floor = Animator.Object.Position.Y + Least;
        foreach (var limb in Limbs)
        {
            var end = pose.Positions[limb.End];
            if (end.Y >= floor) continue;
            var middle = pose.Positions[limb.Lower] - (pose.Positions[limb.Upper] + end) / 2;
            limb.Reach(pose, end with { Y = floor }, middle + Vector3.UnitY * 0.3f);
        }
    }
}
