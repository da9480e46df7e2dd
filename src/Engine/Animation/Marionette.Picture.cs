namespace LastOrders.Engine;

/// <summary>What is seen of the bodies, and what they may touch.</summary>
public sealed partial class Marionette
{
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

        shown ??= new BodyPose(Animator.Skeleton);
        Animator.Show(shown);
        foreach (var muscle in muscles)
        {
            if (muscle.ShowsPose && !isLetGo) continue;
            var body = muscle.Body.Object;
            shown.Follow(muscle.Joint);
            if (muscle.Above is null) shown.HangAlone(muscle.Joint, Vector3.Lerp(shown.Positions[muscle.Joint], body.Position, seen),
                Quaternion.Slerp(shown.Rotations[muscle.Joint], body.Rotation, seen));
            else shown.TurnAlone(muscle.Joint, Quaternion.Slerp(shown.Rotations[muscle.Joint], body.Rotation, seen));
        }
        shown.Follow(shown.Skeleton.Count - 1);
        Animator.Write(shown);
        Written?.Invoke();
    }

    /// <summary>
    /// Feet that follow a clip pass through the floor: it is the shins that reach down and stand on it. Trapped toes would hold the
    /// whole figure back on its way up. Neighbouring segments overlap, and legs that may cross never tangle.
    /// </summary>
    internal bool LetsTouch(int segment, Collider other)
    {
        if (other.Body is not { } body || body is { IsKinematic: true, Figure: null })
            return !SlipsThrough && (isLetGo || !muscles[segment].PassesScenery);
        if (body.Figure != this) return true;
        if (!InternalCollisions) return false;
        var (one, two) = (muscles[segment], muscles[body.Segment]);
        return !IsNear(one, two) && !IsNear(two, one) && one.Above != two.Above && !(one.IsLeg && two.IsLeg);
    }

    private static bool IsNear(Muscle one, Muscle two) => one.Above == two || one.Above?.Above == two;

    /// <summary>The rules of touching have changed.</summary>
    private void Release()
    {
        foreach (var muscle in muscles) muscle.Body.Solid?.Release();
    }
}
