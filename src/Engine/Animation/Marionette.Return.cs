namespace LastOrders.Engine;

/// <summary>Letting go of the pose, and the way back to it.</summary>
public sealed partial class Marionette
{
    private const float ShortestReturn = 0.25f, ReturnSpeed = 3, PinRamp = 0.1f; // seconds, units a second, seconds

    private Quaternion[] turnsAway = [];
    private Vector3 hipsAway;
    private Quaternion hipsTurnAway;
    private float away, returnSeconds, sinceReturn;

    /// <summary>How much of the pin weight already acts after the body was let go.</summary>
    private float Gathered => away > 0 ? Math.Clamp(sinceReturn / PinRamp, 0.01f, 1) : 1;

    private void ChangeHold(bool free)
    {
        isLetGo = free;
        away = 0;
        if (!free) StartReturn();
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
        returnSeconds = MathF.Max(ShortestReturn, farthest / ReturnSpeed);
        (away, sinceReturn) = (1, 0);
    }

    /// <summary>Mixes what is left of the old pose into the movement.</summary>
    private void Return(BodyPose pose)
    {
        if (away <= 0) return;
        sinceReturn += World.StepSeconds;
        float way = Math.Clamp(sinceReturn / returnSeconds, 0, 1);
        away = 1 - way * way * (3 - 2 * way);
        if (away <= 0)
        {
            SlipsThrough = false;
            return;
        }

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
    }
}
