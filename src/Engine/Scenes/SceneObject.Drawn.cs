namespace LastOrders.Engine;

/// <summary>
/// Where the object appears in a picture: between its last two poses, as far as time has gone since the step or frame that
/// moved it. Each object of a tree blends its own part, place and turn apart, so a view that turns with the frames rides
/// smoothly on feet that walk with the steps.
/// </summary>
public sealed partial class SceneObject
{
    private const float LongestGlide = 2.5f; // units in one step; farther is a teleport, which must not smear

    private Vector3 earlierPosition;
    private Quaternion earlierRotation;
    private int movedIn = -1, turnedIn = -1;

    private int drawnIn;
    private Vector3 drawnPosition;
    private Quaternion drawnRotation;

    /// <summary>Shows the object where it is now, without gliding there.</summary>
    public void Settle() => movedIn = turnedIn = -1;

    internal (Vector3 Position, Quaternion Rotation) DrawnPose(World world)
    {
        if (drawnIn == world.Views.Picture) return (drawnPosition, drawnRotation);
        drawnIn = world.Views.Picture;

        var (at, turn) = (localPosition, localRotation);
        float moved = world.BlendSince(movedIn), turned = world.BlendSince(turnedIn);
        if (moved >= 1 || Vector3.DistanceSquared(earlierPosition, at) < LongestGlide * LongestGlide)
        {
            if (moved < 1) at = Vector3.Lerp(earlierPosition, at, moved);
            if (turned < 1) turn = Quaternion.Slerp(earlierRotation, turn, turned);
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

    /// <summary>Takes a new pose and keeps the one from before the first change in a step or frame.</summary>
    private void Take(Vector3 place, Quaternion turn)
    {
        const float sameTurn = 1e-12f, samePlace = 1e-10f; // squares of what rounding does
        if (movedIn != World.Moment && Vector3.DistanceSquared(place, localPosition) > samePlace)
            (earlierPosition, movedIn) = (localPosition, World.Moment);
        if (turnedIn != World.Moment && (turn - localRotation).LengthSquared() > sameTurn)
            (earlierRotation, turnedIn) = (localRotation, World.Moment);
        (localPosition, localRotation) = (place, turn);
        MarkMoved();
    }
}
