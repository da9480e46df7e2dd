namespace LastOrders.Engine;

/// <summary>Turns single joints farther than the movement does, for whoever works out elsewhere by how much.</summary>
public sealed class JointTurns : PoseBender
{
    private readonly SortedList<int, Turn> turns = [];

    /// <param name="By">Around the axes of the upright body, which the joint above carries along.</param>
    /// <param name="FromGround">They stay upright instead, whatever is above it does.</param>
    /// <param name="Covers">From how the joint is at rest, and not from the movement.</param>
    public readonly record struct Turn(Quaternion By, bool FromGround = false, bool Covers = false);

    /// <summary>Until it is set again.</summary>
    public void Set(string joint, Turn turn) => turns[Get<Animator>()!.Skeleton[joint]] = turn;

    public void Clear() => turns.Clear();

    internal override void Bend(BodyPose pose)
    {
        var (skeleton, rest) = (pose.Skeleton, pose.Skeleton.Rest);
        for (int i = 0; i < turns.Count; i++) // those above come first
        {
            var (joint, turn) = (turns.GetKeyAtIndex(i), turns.GetValueAtIndex(i));
            int above = skeleton.Parents[joint];
            var frame = above < 0 || turn.FromGround ? pose.Ground.Rotation : pose.Rotations[above] * Quaternion.Conjugate(rest.Rotations[above]);
            var from = turn.Covers ? frame * rest.Rotations[joint] : pose.Rotations[joint];
            pose.Turn(joint, frame * turn.By * Quaternion.Conjugate(frame) * from);
        }
    }
}
