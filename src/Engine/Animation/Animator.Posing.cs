namespace LastOrders.Engine;

/// <summary>From the states to a pose.</summary>
public sealed partial class Animator
{
    private float pace;

    /// <summary>The clips bend the pose, then reaching and looking do. Asked by the muscles in the middle of a frame.</summary>
    /// <param name="hips">Where the hips really are, when the body has been let go; the pose is hung onto them.</param>
    internal BodyPose PoseNow(RigidBody? hips)
    {
        var (position, rotation, back) = trail.At(World.Current.GameNow);
        return Find(position, rotation, back, hips);
    }

    /// <summary>The object was put somewhere else and plays something else: nothing leads there from before.</summary>
    internal void StartAfresh()
    {
        trail.Restart(Object);
        layers[0].Arrive();
    }

    protected override void OnEnabled() => trail.Restart(Object);

    protected override void OnAnimate()
    {
        float passed = Time.Delta * Speed;
        if (passed > 0)
        {
            var way = layers[0].Advance(passed * Gait(), Skeleton.Hips);
            for (int i = 1; i < layers.Length; i++) layers[i].Advance(passed, Skeleton.Hips);
            if (RootMotion && way != Vector3.Zero) Step(Vector3.Transform(way * Object.Scale.Y, Object.Rotation));
        }
        trail.Add(World.Current.GameNow, Object);
        if (!HasMuscles) Write(Find(Object.Position, Object.Rotation, 0, null));
    }

    /// <summary>The pose as it was last found.</summary>
    internal void Show(BodyPose into) => into.CopyFrom(pose);

    /// <summary>The pose hangs on the body's real hips, wherever those are.</summary>
    internal bool IsLetGo { get; private set; }

    /// <summary>The pose in which the picture was last put.</summary>
    internal BodyPose? Shown { get; private set; }

    /// <summary>Puts the picture's bones into a pose.</summary>
    internal void Write(BodyPose shown)
    {
        Shown = shown;
        bones[0].SetPose(shown.Positions[0], shown.Rotations[0]);
        for (int i = 1; i < bones.Length; i++) bones[i].SetLocalPose(shown.Places[i], shown.Turns[i]);
    }

    private BodyPose Find(Vector3 position, Quaternion rotation, float back, RigidBody? hips)
    {
        for (int i = 0; i < layers.Length; i++) layers[i].Bend(pose, spare, back);
        pose.Ground = (position, rotation, Object.Scale.Y);
        pose.Spread();
        IsLetGo = hips is not null;
        if (hips is not null) pose.HangOn(Skeleton["pelvis"], hips.Object.Position, hips.Object.Rotation);
        foreach (var bender in benders ??= [.. Object.Components.OfType<PoseBender>()])
            if (bender.IsRunning) bender.Bend(pose);
        return pose;
    }

    /// <summary>Legs that walk on the spot go as fast as the floor really passes.</summary>
    private float Gait()
    {
        if (layers[0].Now is not { Speed: > 0 } gait) return 1;
        pace += (trail.Speed / (gait.SpeedFor(Skeleton.Hips) * Object.Scale.Y) - pace) * 0.2f;
        return Math.Clamp(pace, 0.3f, 1.6f);
    }

    private void Step(Vector3 way)
    {
        if (Get<NavAgent>() is { IsRunning: true } agent) agent.Move(way);
        else Object.Position += way;
    }
}
