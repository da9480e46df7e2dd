/*
 * Finds the turns of a limb's two joints from its start, its target and the lengths of its bones.
 * getIKOrientations first has solve place the elbow or knee, then measures the bend between the
 * bones, and gives the upper bone to the leg or the arm method, depending on whether the limb
 * hangs from the root.
 */
namespace LastOrders;

/// <summary>Solves a limb of two bones in closed form, for figures without a solver of their own. All in the space of the segment above.</summary>
public static class TwoLinkIK
{
    /// <summary>
    /// The share of the limb's full length it may stretch to. The small bend left over keeps the
    /// bones out of line, so that their cross product still has a direction.
    /// </summary>
    private const float Longest = 0.993f;

    /// <summary>The turns of the upper joint and of the lower one that bring the limb's end to a point.</summary>
    public static (Quaternion Upper, Quaternion Lower) getIKOrientations(IKVMCController con, CWRigidBody above, Vector3 start, Vector3 target,
        Vector3 normal, Vector3 upper, Vector3 lowerNormal, Vector3 lower)
    {
        var reach = target - start;
        // The part of the normal at right angles to the reach: reach (0,-2,0) and normal (1,1,0)
        // give (1,0,0).
        var plane = MathLib.Direction(Vector3.Cross(reach, Vector3.Cross(normal, reach)));
        var middle = solve(start, target, plane, upper.Length(), lower.Length());
        var (vParent, vChild) = (middle - start, target - middle);
        var turn = above == con.root ? getParentLegOrientation(con, vParent) : getParentArmOrientation(con, above, vParent, vChild);
        float bend = getChildRotationAngle(vParent, vChild, plane);
        // The bend is measured against plane, so its sign flips if the lower joint's own normal
        // points the other way.
        return (turn, Rotations.Around(Vector3.UnitX, Vector3.Dot(plane, lowerNormal) < 0 ? -bend : bend));
    }

    /// <summary>Where the elbow or knee goes: one of the two sides on which both bones meet.</summary>
    public static Vector3 solve(Vector3 p1, Vector3 p2, Vector3 n, float r1, float r2)
    {
        // Law of cosines: bones of 0.5 and a distance of 0.8 put the joint 0.4 along the way and
        // 0.3 aside. A target too near for unequal bones would make the root negative, hence the
        // zero. Reversing n picks the other side.
        float distance = MathF.Min(Vector3.Distance(p1, p2), (r1 + r2) * Longest);
        float along = (r1 * r1 - r2 * r2 + distance * distance) / (2 * distance);
        var way = MathLib.Direction(p2 - p1);
        return p1 + along * way - MathF.Sqrt(MathF.Max(0, r1 * r1 - along * along)) * MathLib.Direction(Vector3.Cross(way, n));
    }

    /// <summary>Degrees.</summary>
    public static float getChildRotationAngle(Vector3 vParent, Vector3 vChild, Vector3 n)
    {
        // Zero is a straight limb, not a folded one.
        float angle = MathLib.Angle(vParent, vChild);
        return Vector3.Dot(Vector3.Cross(vChild, vParent), n) < 0 ? -angle : angle;
    }

    public static Quaternion getParentLegOrientation(IKVMCController con, Vector3 vParent)
    {
        var (left, up, front) = (con.character.localLeftAxis, con.character.localUpAxis, con.character.localFrontAxis);
        var fromSide = vParent;
        // Dropping the sideways part leaves the swing as seen from the side, measured from
        // straight down.
        fromSide[con.localLeftAxisID] = 0;
        float forward = MathLib.Angle(fromSide, -up);
        if (Vector3.Dot(left, Vector3.Cross(fromSide, -up)) < 0) forward = -forward;

        var fromFront = vParent;
        fromFront[con.localFrontAxisID] = 0;
        float aside = MathLib.Angle(fromFront, -up);
        var axis = Vector3.Cross(fromFront, -up);
        // Above the horizontal it measures from up instead, which keeps the angle within 90
        // degrees: 150 becomes 30.
        if (aside > 90) (aside, axis) = (MathLib.Angle(fromFront, up), Vector3.Cross(up, fromFront));
        if (Vector3.Dot(front, axis) < 0) aside = -aside;
        // The right factor acts first: forward around X, then aside around Y.
        return Rotations.Around(Vector3.UnitY, aside) * Rotations.Around(Vector3.UnitX, forward);
    }

    public static Quaternion getParentArmOrientation(IKVMCController con, CWRigidBody above, Vector3 vParent, Vector3 vChild)
    {
        var reach = vParent + vChild;
        float raised = MathLib.Angle(reach, con.character.localUpAxis), bent = MathLib.Angle(vParent, vChild), front = reach[con.localFrontAxisID];
        // Chooses whether the frame's axis runs along the bone or against it. A raised hand behind
        // the front axis with the elbow bent by 100 degrees gives -1.
        bool along = raised <= 90 ? !(bent > 80 && front < 0) : bent > 30 && front > 0;
        float sign = along ? 1 : -1;
        var bone = MathLib.Direction(vParent) * sign;
        var side = Vector3.Cross(MathLib.Direction(Vector3.Cross(vParent, vChild)), bone);
        var frame = above.Object.Rotation;
        var rest = MathLib.Look(Vector3.UnitX * sign, Vector3.UnitY * sign);
        // Bone and side are taken to world space, then the segment's rotation and the rest pose
        // are undone, which leaves a local turn.
        return Quaternion.Conjugate(frame * rest) * MathLib.Look(Vector3.Transform(bone, frame), Vector3.Transform(side, frame));
    }
}
