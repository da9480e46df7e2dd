namespace LastOrders.Engine;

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

    internal override void Bend(BodyPose pose)
    {
        int head = pose.Skeleton["head"];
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
