namespace LastOrders.Engine;

/// <summary>An arm or a leg: two long bones and what is at their end.</summary>
/// <param name="Folds">1 for knees, −1 for elbows: which way the joint between the bones opens, around their own x axis.</param>
internal readonly record struct Limb(int Upper, int Lower, int End, float Folds)
{
    private const float Longest = 0.993f; // a limb that is quite straight snaps

    public static Limb Arm(Skeleton skeleton, char side) =>
        new(skeleton[side + "UpperArm"], skeleton[side + "LowerArm"], skeleton[side + "Hand"], -1);

    public static Limb Leg(Skeleton skeleton, char side) =>
        new(skeleton[side + "UpperLeg"], skeleton[side + "LowerLeg"], skeleton[side + "Foot"], 1);

    /// <summary>Bends the limb so that its end comes to a point, as near as it can.</summary>
    /// <param name="toward">Where the knee or elbow goes.</param>
    public void Reach(BodyPose pose, Vector3 target, Vector3 toward, float weight = 1)
    {
        if (weight <= 0) return;
        var (start, middle, end) = (pose.Positions[Upper], pose.Positions[Lower], pose.Positions[End]);
        if (weight < 1) target = Vector3.Lerp(end, target, weight);
        float upper = Vector3.Distance(start, middle), lower = Vector3.Distance(middle, end);
        var way = target - start;
        float length = way.Length();
        if (length < 1e-4f) return;
        way /= length;
        length = Math.Clamp(length, MathF.Abs(upper - lower) + 0.01f, (upper + lower) * Longest);

        var side = toward - way * Vector3.Dot(toward, way);
        if (side.LengthSquared() < 1e-6f) return;
        side = Vector3.Normalize(side);
        float cosine = Math.Clamp((upper * upper + length * length - lower * lower) / (2 * upper * length), -1, 1);
        var bone = way * cosine + side * MathF.Sqrt(1 - cosine * cosine);
        var hinge = Vector3.Cross(side, way) * Folds;

        // What the hand turned the forearm by stays in it.
        var twist = Twist(pose.Turns[Lower]);
        pose.Turn(Upper, Along(bone, hinge));
        pose.Turn(Lower, Along(Vector3.Normalize(start + way * length - (start + bone * upper)), hinge) * twist);
    }

    /// <summary>Its end goes aside, turned as it was, and the joint between follows.</summary>
    public void Carry(BodyPose pose, Vector3 way)
    {
        var (end, turn) = (pose.Positions[End], pose.Rotations[End]);
        Reach(pose, end + way, pose.Positions[Lower] + way - (pose.Positions[Upper] + end) / 2);
        pose.Turn(End, turn);
    }

    /// <summary>A bone's rotation from its direction and the axis around which it folds.</summary>
    private static Quaternion Along(Vector3 y, Vector3 x)
    {
        var z = Vector3.Cross(x, y);
        return Quaternion.CreateFromRotationMatrix(new Matrix4x4(x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, z.X, z.Y, z.Z, 0, 0, 0, 0, 1));
    }

    /// <summary>The part of a turn that goes around the bone's own length.</summary>
    public static Quaternion Twist(Quaternion turn)
    {
        var twist = new Quaternion(0, turn.Y, 0, turn.W);
        return twist.LengthSquared() < 1e-8f ? Quaternion.Identity : Quaternion.Normalize(twist);
    }
}

/// <summary>Turns a joint about the upright, and with it all that hangs on it: arms reach, and strike, to where the chest looks.</summary>
public sealed class SwivelIK : PoseBender
{
    public string Joint = "torso";

    /// <summary>Radians off the movement.</summary>
    public float Angle;

    internal override void Bend(BodyPose pose)
    {
        if (MathF.Abs(Angle) < 1e-3f) return;
        int joint = pose.Skeleton[Joint];
        pose.Turn(joint, Yaw.Turn(Angle) * pose.Rotations[joint]);
    }
}

/// <summary>Turns the head and the eyes of an animated body to what they shall look at.</summary>
public sealed class LookAtIK : PoseBender
{
    private const float Farthest = 1.2f, EyesOnly = 0.1f, Quickness = 7; // radians, radians, a second

    /// <summary>An object to follow; it wins over the point.</summary>
    public SceneObject? Target;

    public Vector3 TargetPosition;

    /// <summary>0 leaves the head to the movement.</summary>
    public float Weight;

    private Vector3 turned; // how far the head is off its movement, as a world axis times the angle
    private double lastBent;
    private int head = -1;

    internal override void Bend(BodyPose pose)
    {
        if (head < 0) head = pose.Skeleton["head"];
        var rotation = pose.Rotations[head];
        var goal = Vector3.Zero;
        if (Weight > 0)
        {
            var eyes = pose.Positions[head] + Vector3.Transform(new Vector3(0, 0.36f, 0.37f) * pose.Ground.Scale, rotation);
            var way = (Target.OrNull()?.Position ?? TargetPosition) - eyes;
            if (way.LengthSquared() > 1e-4f) goal = Between(Vector3.Transform(Vector3.UnitZ, rotation), Vector3.Normalize(way)) * Weight;
            float angle = goal.Length();
            if (angle > Farthest) goal *= Farthest / angle;
            else if (angle < EyesOnly) goal = Vector3.Zero;
        }
        // Nobody's head snaps round.
        float passed = (float)(World.Current.GameNow - lastBent);
        lastBent = World.Current.GameNow;
        turned = Vector3.Lerp(turned, goal, MathF.Min(1, passed * Quickness));
        float turn = turned.Length();
        if (turn > 1e-3f) pose.Turn(head, Quaternion.CreateFromAxisAngle(turned / turn, turn) * rotation);
    }

    private static Vector3 Between(Vector3 from, Vector3 to)
    {
        var axis = Vector3.Cross(from, to);
        float sine = axis.Length();
        return sine < 1e-5f ? Vector3.Zero : axis / sine * MathF.Atan2(sine, Vector3.Dot(from, to));
    }
}
