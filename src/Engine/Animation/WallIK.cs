namespace LastOrders.Engine;

/// <summary>
/// Keeps hands and forearms out of walls and furniture: movements know nothing of the counter beside which somebody raises his fists. A blow goes where it
/// is meant to.
/// </summary>
public sealed class WallIK : PoseBender
{
    private const float Reach = 2.2f;        // units: with more room round him he needn't look
    private const float Thick = 0.16f;       // units round the middle of a limb
    private const float Slim = 0.12f;        // as thick it looks ahead: a thinner one would brush past every post
    private const float Hand = 0.3f;         // units from the wrist
    private const float Low = 0.3f;          // units: hands may be on the floor
    private const float Farthest = 1.2f;     // units
    private const float Quickness = 24;      // a second
    private const double LooksEvery = 0.05;  // seconds: hands glide anyway

    /// <summary>The layers that stop him.</summary>
    public uint Walls { get; init; } = Physics.AllLayers;

    /// <summary>His hands have something to do there: they lie on the counter, or on the keys of a piano.</summary>
    public bool IsAtHome { get; set; }

    private Limb[] arms = [];
    private readonly Gliding[] moved = new Gliding[2];
    private readonly Vector3[] goals = new Vector3[2];
    private double last, looked = double.MinValue;

    internal override void Bend(BodyPose pose)
    {
        var animator = Get<Animator>()!;
        if (animator.IsLetGo) return;
        if (arms.Length == 0) arms = [Limb.Arm(pose.Skeleton, 'l'), Limb.Arm(pose.Skeleton, 'r')];
        double now = World.Current.GameNow;
        float passed = Math.Clamp((float)(now - last), 0, 0.1f);
        last = now;
        if (IsAtHome || animator.Strikes || NavMesh.RoomAt(pose.Ground.Position) > Reach) (goals[0], goals[1], looked) = (default, default, double.MinValue);
        else if (now - looked >= LooksEvery) (goals[0], goals[1], looked) = (WayOut(pose, arms[0]), WayOut(pose, arms[1]), now);
        for (int i = 0; i < arms.Length; i++)
            if (moved[i].Toward(goals[i], Quickness, passed) is var way && way != default) arms[i].Carry(pose, way);
    }

    private Vector3 WayOut(BodyPose pose, Limb arm)
    {
        var (shoulder, elbow, wrist) = (pose.Positions[arm.Upper], pose.Positions[arm.Lower], pose.Positions[arm.End]);
        var fingers = wrist + Vector3.Transform(Vector3.UnitY * (Hand * pose.Ground.Scale), pose.Rotations[arm.End]);
        float floor = pose.Ground.Position.Y + Low;
        var way = Out(shoulder, elbow);
        way += Out(elbow + way, fingers + way);
        return way.AtMost(Farthest * pose.Ground.Scale);

        Vector3 Out(Vector3 from, Vector3 to) => Physics.SphereCast(from, Slim, to - from, Vector3.Distance(from, to), out var hit, Walls) && hit.Point.Y > floor
            ? hit.Normal * (Vector3.Dot(hit.Point - to, hit.Normal) + Thick) : default;
    }
}
