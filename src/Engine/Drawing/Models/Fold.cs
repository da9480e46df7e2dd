namespace LastOrders.Engine;

/// <summary>
/// An elbow or a knee. Between two bones alone the skin of a folded limb would lie as flat as if it was cut off there: it follows a third one,
/// which turns half as far and exists only in the picture, after all others.
/// </summary>
/// <param name="At">Where the limb folds, in the space of the unbent skin.</param>
internal readonly record struct Fold(int Upper, int Lower, Vector3 At)
{
    private static readonly (string Upper, string Lower)[] known =
        [("lUpperArm", "lLowerArm"), ("rUpperArm", "rLowerArm"), ("lUpperLeg", "lLowerLeg"), ("rUpperLeg", "rLowerLeg")];

    public static Fold[] Of(IReadOnlyList<ModelNode> joints)
    {
        var numbers = joints.Select(static (joint, i) => (joint.Name, i)).DistinctBy(static joint => joint.Name).ToDictionary();
        Fold[] found = [.. known.Where(limb => numbers.ContainsKey(limb.Upper) && numbers.ContainsKey(limb.Lower))
            .Select(limb => new Fold(numbers[limb.Upper], numbers[limb.Lower], joints[numbers[limb.Lower]].Position))];
        return joints.Count + found.Length <= Limits.Bones ? found : [];
    }

    /// <summary>What a corner has of both bones goes to the one between them.</summary>
    public void Take(ref Vertex corner, uint between)
    {
        int upper = Find(corner, Upper), lower = Find(corner, Lower);
        if (upper < 0 || lower < 0) return;
        uint first = corner.Weights >> upper & 255, second = corner.Weights >> lower & 255, both = Math.Min(first, second);
        var (less, more) = first < second ? (upper, lower) : (lower, upper);
        corner.Joints = corner.Joints & ~(255u << less) | between << less;
        corner.Weights = corner.Weights + (both << less) - (both << more);
    }

    /// <summary>What a corner has of each of the two, of 255.</summary>
    public (int Upper, int Lower) SharesOf(in Vertex corner)
    {
        int upper = Find(corner, Upper), lower = Find(corner, Lower);
        return (upper < 0 ? 0 : (int)(corner.Weights >> upper & 255), lower < 0 ? 0 : (int)(corner.Weights >> lower & 255));
    }

    /// <summary>How far its share is shifted in the corner's, or -1.</summary>
    private static int Find(in Vertex corner, int joint)
    {
        for (int shift = 0; shift < 32; shift += 8)
            if ((corner.Joints >> shift & 255) == joint && (corner.Weights >> shift & 255) > 0) return shift;
        return -1;
    }

    /// <summary>Where the bone between these two takes the skin.</summary>
    public Matrix4x4 Between(in Matrix4x4 upper, in Matrix4x4 lower)
    {
        float size = new Vector3(upper.M11, upper.M12, upper.M13).Length();
        if (size < 1e-6f) return upper; // hidden
        var turn = Matrix4x4.CreateFromQuaternion(Quaternion.Slerp(Turn(upper, size), Turn(lower, size), 0.5f)) * size;
        var place = (Vector3.Transform(At, upper) + Vector3.Transform(At, lower)) / 2 - Vector3.TransformNormal(At, turn);
        (turn.Translation, turn.M44) = (place, 1);
        return turn;
    }

    private static Quaternion Turn(Matrix4x4 pose, float size) => Quaternion.CreateFromRotationMatrix(pose * (1 / size));
}
