namespace LastOrders.Engine;

/// <summary>Carries the whole pose higher above the floor: for somebody who stands on what he has brought along.</summary>
public sealed class Elevation : PoseBender
{
    public float height;

    internal override void Bend(BodyPose pose)
    {
        if (Get<Animator>() is { IsLetGo: true }) return;
        int hips = pose.Skeleton["pelvis"];
        pose.HangOn(hips, pose.Positions[hips] + Vector3.UnitY * height, pose.Rotations[hips]);
    }
}
