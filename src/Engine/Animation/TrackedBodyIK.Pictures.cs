namespace LastOrders.Engine;

/// <summary>Arms that are somewhere else for single pictures only: the bones stay, and with them all that muscles, hits and hands go by.</summary>
public sealed partial class TrackedBodyIK
{
    private BodyPose? pictured;

    /// <summary>Until <see cref="DrawOwnArms"/>, pictures show them reaching for other wrists than his.</summary>
    /// <param name="leftWay">How far the left one is on its way there; at 0 his own is seen.</param>
    /// <param name="rightWay">The right one.</param>
    public void DrawArms(SceneObject left, float leftWay, SceneObject right, float rightWay)
    {
        if (!isReady || Get<Animator>() is not { Shown: { } pose } figure) return;
        (pictured ??= new BodyPose(pose.Skeleton)).CopyFrom(pose);
        Draw(figure, pictured, leftArm, left, leftWay, -1, LeftArmLength);
        Draw(figure, pictured, rightArm, right, rightWay, 1, RightArmLength);
    }

    public void DrawOwnArms()
    {
        if (!isReady || Get<Animator>() is not { } figure) return;
        foreach (var arm in (ReadOnlySpan<Limb>)[leftArm, rightArm]) figure.Bone(arm.Upper).DrawAnew();
    }

    private void Draw(Animator figure, BodyPose pose, Limb arm, SceneObject wrist, float way, float side, float length)
    {
        if (way <= 0) return;
        Reach(pose, arm, wrist, side, length);
        foreach (int joint in (ReadOnlySpan<int>)[arm.Upper, arm.Lower, arm.End])
            figure.Bone(joint).DrawElsewhere(World.Current, pose.Places[joint], pose.Turns[joint], way);
    }
}
