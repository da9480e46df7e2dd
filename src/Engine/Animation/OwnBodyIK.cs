namespace LastOrders.Engine;

/// <summary>
/// Keeps hands and forearms out of one's own trunk and head. Movements are made for somebody slim: a stout woman's hand on her hip would be in her
/// coat, and small fists before the chin in a thick neck.
/// </summary>
/// <param name="skin">His own.</param>
public sealed class OwnBodyIK(Skin skin) : PoseBender
{
    private const float Presses = 0.05f;     // units: so near may a wrist's middle come to the surface
    private const float Farthest = 0.6f;     // units
    private const float Quickness = 14;      // a second: hands glide aside
    private const int Sweeps = 2;
    private const double LooksEvery = 0.05;  // seconds: hands glide anyway

    /// <summary>Along the forearm, or beyond the wrist in units; the wrist moves by more than what lies before it.</summary>
    private static readonly (float Forearm, float Hand)[] points = [(1, 0.28f), (1, 0.12f), (1, 0), (0.6f, 0)];

    private readonly TrunkShape shape = TrunkShape.Of(skin);
    private int[] joints = []; // of the shape's pieces
    private Vector3[] lengths = []; // of these joints: where each points
    private Limb[] arms = [];
    private readonly Gliding[] moved = new Gliding[2]; // each hand, as the upright body has it
    private readonly Vector3[] goals = new Vector3[2];
    private double last, looked = double.MinValue;

    /// <summary>Measures somebody beforehand, on any thread: when he walks in, that would cost a frame.</summary>
    public static void Measure(Skin skin) => TrunkShape.Of(skin);

    internal override void Bend(BodyPose pose)
    {
        var animator = Get<Animator>()!;
        if (animator.IsLetGo) return;
        if (arms.Length == 0) FindJoints(pose.Skeleton);
        double now = World.Current.GameNow;
        float passed = Math.Clamp((float)(now - last), 0, 0.1f);
        last = now;
        if (animator.Strikes) (goals[0], goals[1], looked) = (default, default, double.MinValue);
        else if (now - looked >= LooksEvery) (goals[0], goals[1], looked) = (Goal(pose, arms[0]), Goal(pose, arms[1]), now);
        for (int i = 0; i < arms.Length; i++)
            if (moved[i].Toward(goals[i], Quickness, passed) is var way && way != default) arms[i].Carry(pose, Vector3.Transform(way, pose.Ground.Rotation));
    }

    private void FindJoints(Skeleton skeleton)
    {
        joints = [.. Enumerable.Range(0, shape.Count).Select(piece => skeleton[shape.JointOf(piece)])];
        lengths = new Vector3[joints.Length];
        arms = [Limb.Arm(skeleton, 'l'), Limb.Arm(skeleton, 'r')];
    }

    /// <summary>As the upright body has it.</summary>
    private Vector3 Goal(BodyPose pose, Limb arm)
    {
        for (int i = 0; i < joints.Length; i++) lengths[i] = Vector3.Transform(Vector3.UnitY, pose.Rotations[joints[i]]);
        var way = WayOut(pose, arm);
        return way == Vector3.Zero ? way : Vector3.Transform(way, Quaternion.Conjugate(pose.Ground.Rotation));
    }

    private Vector3 WayOut(BodyPose pose, Limb arm)
    {
        var (elbow, wrist, turn) = (pose.Positions[arm.Lower], pose.Positions[arm.End], pose.Rotations[arm.End]);
        float scale = pose.Ground.Scale;
        var along = Vector3.Transform(Vector3.UnitY * scale, turn);
        var way = Vector3.Zero;
        for (int sweep = 0; sweep < Sweeps; sweep++)
        {
            var before = way;
            foreach (var (forearm, hand) in points)
            {
                var place = Vector3.Lerp(elbow, wrist, forearm) + along * hand;
                for (int i = 0; i < joints.Length; i++)
                {
                    var off = (place + way * forearm - pose.Positions[joints[i]]) / scale;
                    if (!shape.MayMeet(i, off, lengths[i], Presses)) continue;
                    var frame = pose.Rotations[joints[i]];
                    var own = shape.WayOut(i, Vector3.Transform(off, Quaternion.Conjugate(frame)), Presses);
                    if (own != Vector3.Zero) way += Vector3.Transform(own * scale, frame) / forearm; // turning nothing gives a little, by rounding
                }
            }
            if (way == before) break;
        }
        return way.AtMost(Farthest * scale);
    }
}
