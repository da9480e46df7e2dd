namespace LastOrders.Engine;

/// <summary>Legs that keep standing where they stand until the body has gone too far from them.</summary>
public sealed partial class TrackedBodyIK
{
    private const float StepSeconds = 0.24f, StepHeight = 0.25f;
    private const float Apart = 0.36f; // a foot from the middle
    private const float MostTurned = 0.7f; // radians

    private readonly Foot left = new(-1), right = new(1);
    private float heading;
    private double lastStepped;
    private Vector3 lastPlace;

    /// <summary>How far a foot may be from its place before it steps.</summary>
    public float FootDistance { get; set; } = 0.45f;

    /// <summary>After a teleport or a turn of the play area: the legs start from where they are now.</summary>
    public void Reset() => left.IsPlaced = right.IsPlaced = false;

    private void Step(BodyPose pose)
    {
        float passed = (float)(World.Current.GameNow - lastStepped);
        lastStepped = World.Current.GameNow;
        var middle = pose.Positions[pelvis] with { Y = pose.Ground.Position.Y };
        var going = passed > 0 ? (middle - lastPlace) / passed : default;
        if (passed > 0) lastPlace = middle;
        if (going.Length() > 12) going = default;

        left.Advance(this, middle, going, passed, right.IsStepping);
        right.Advance(this, middle, going, passed, left.IsStepping);
        Stand(pose, leftLeg, left);
        Stand(pose, rightLeg, right);
    }

    private void Stand(BodyPose pose, Limb leg, Foot foot)
    {
        var ankle = Vector3.UnitY * (pose.Skeleton.Rest.Positions[leg.End].Y * pose.Ground.Scale);
        leg.Reach(pose, foot.Place + ankle, Vector3.Transform(new Vector3(foot.Side * 0.15f, 0, 1), Yaw.Turn(heading)));
        pose.Turn(leg.End, Yaw.Turn(foot.Heading) * pose.Skeleton.Rest.Rotations[leg.End]);
    }

    private sealed class Foot(float side)
    {
        private Vector3 from;
        private float fromHeading, time;

        public float Side => side;
        public bool IsPlaced;
        public bool IsStepping { get; private set; }
        public Vector3 Place { get; private set; }
        public float Heading { get; private set; }

        public void Advance(TrackedBodyIK body, Vector3 middle, Vector3 going, float passed, bool otherSteps)
        {
            // The next place lies ahead of a walking body.
            var home = middle + Vector3.Transform(new Vector3(Apart * side, 0, 0), Yaw.Turn(body.heading)) + going * (StepSeconds * 0.9f);
            if (!IsPlaced) (Place, Heading, IsPlaced, IsStepping) = (home, body.heading, true, false);
            float turned = MathF.Abs(MathF.IEEERemainder(body.heading - Heading, MathF.Tau));
            bool isFar = Vector3.Distance(Place with { Y = home.Y }, home) > body.FootDistance || turned > MostTurned;
            if (!IsStepping && !otherSteps && isFar) (from, fromHeading, time, IsStepping) = (Place, Heading, 0, true);
            if (!IsStepping) return;

            time += passed;
            float way = Math.Min(1, time / StepSeconds), smooth = way * way * (3 - 2 * way);
            Place = Vector3.Lerp(from, home, smooth) + Vector3.UnitY * (StepHeight * MathF.Sin(MathF.PI * way));
            Heading = fromHeading + MathF.IEEERemainder(body.heading - fromHeading, MathF.Tau) * smooth;
            IsStepping = way < 1;
        }
    }
}
