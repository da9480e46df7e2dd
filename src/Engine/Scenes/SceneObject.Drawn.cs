namespace LastOrders.Engine;

/// <summary>
/// Where the object appears in a picture: between its last two poses, as far as time has gone since the step or frame that
/// moved it. Each object of a tree blends its own part, so a head that turns with the frames rides smoothly on a body that
/// walks with the steps.
/// </summary>
public sealed partial class SceneObject
{
    private const float LongestGlide = 2.5f; // units in one step; farther is a teleport, which must not smear

    private Vector3 earlierPosition;
    private Quaternion earlierRotation;
    private int movedIn = -1;

    private int drawnIn;
    private Vector3 drawnPosition;
    private Quaternion drawnRotation;

    /// <summary>Shows the object where it is now, without gliding there.</summary>
    public void Settle() => movedIn = -1;

    internal (Vector3 Position, Quaternion Rotation) DrawnPose(World world)
    {
        if (drawnIn == world.Views.Picture) return (drawnPosition, drawnRotation);
        drawnIn = world.Views.Picture;

        float blend = world.BlendSince(movedIn);
        var (at, turn) = (localPosition, localRotation);
        if (blend < 1 && Vector3.DistanceSquared(earlierPosition, at) < LongestGlide * LongestGlide)
        {
            at = Vector3.Lerp(earlierPosition, at, blend);
            turn = Quaternion.Slerp(earlierRotation, turn, blend);
        }
        if (Parent is null) (drawnPosition, drawnRotation) = (at, turn);
        else
        {
            var (parentAt, parentTurn) = Parent.DrawnPose(world);
            drawnPosition = parentAt + Vector3.Transform(at * Parent.Scale, parentTurn);
            drawnRotation = Quaternion.Normalize(parentTurn * turn);
        }
        return (drawnPosition, drawnRotation);
    }

    internal Matrix4x4 DrawnMatrix(World world)
    {
        var (at, turn) = DrawnPose(world);
        return Matrix4x4.CreateScale(Scale) * Matrix4x4.CreateFromQuaternion(turn) * Matrix4x4.CreateTranslation(at);
    }

    /// <summary>Keeps the pose from before the first change in a step or frame.</summary>
    private void Remember()
    {
        if (movedIn == World.Moment) return;
        (earlierPosition, earlierRotation, movedIn) = (localPosition, localRotation, World.Moment);
    }
}
