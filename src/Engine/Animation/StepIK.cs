namespace LastOrders.Engine;

/// <summary>
/// Feet on which somebody stands stay where they are, while he turns or is pushed: movements alone would drag them along. One that is left
/// behind too far, and that the movement doesn't lift, takes a step of its own.
/// </summary>
public sealed class StepIK : PoseBender
{
    private const float Upright = 0.65f;  // share of his height at which the hips of somebody on his feet are at least
    private const float Elsewhere = 1.5f; // units: farther from one pose to the next he was put there

    private readonly Sole[] feet = [new(), new()];
    private int hips;
    private double last;

    /// <summary>The floor has moved with him on it.</summary>
    public void Carry(Vector3 way)
    {
        foreach (var foot in feet) foot.Anchor += way;
    }

    internal override void Bend(BodyPose pose)
    {
        float floor = pose.Ground.Position.Y;
        if (feet[0].Leg == default)
        {
            hips = pose.Skeleton["pelvis"];
            for (int i = 0; i < 2; i++) feet[i].Measure(pose.Skeleton, i == 0 ? 'l' : 'r');
        }
        float passed = Math.Clamp((float)(World.Current.GameNow - last), 0, 0.1f), scale = pose.Ground.Scale;
        last = World.Current.GameNow;
        bool stands = Get<Animator>() is not { IsLetGo: true } && pose.Positions[hips].Y - floor > Upright * pose.Skeleton.Hips * scale;
        for (int i = 0; i < 2; i++)
        {
            if (stands) feet[i].Follow(pose, floor, passed, mayStep: feet[1 - i] is { Steps: false, IsDown: true });
            else feet[i].Forget();
        }
    }

    private sealed class Sole
    {
        private const float Touches = 0.035f;                // units that heel or ball are above the floor
        private const float Behind = 0.35f, Twisted = 0.4f;  // units and radians at which he sets it anew
        private const float FarBehind = 0.6f, FarRound = 0.65f; // at which he does it at once
        private const float Farthest = 0.8f, Widest = 0.9f;  // and beyond which it is dragged after all
        private const float Waits = 0.6f, StepSeconds = 0.24f, Lift = 0.16f;
        private const float Recovers = 14;                   // share of the way, per second, that a lifted foot comes back to its movement
        private const float Nothing = 0.012f, Sinks = 0.02f; // units that a sole may be in the floor

        private Vector3 heel, ball; // in the foot's space
        private Vector3 off;        // from where the movement has it
        private float yaw, turned, stoodFor, step;
        private bool isOnBall;

        public Limb Leg { get; private set; }

        /// <summary>Where heel or ball stand in the world.</summary>
        public Vector3 Anchor { get; set; }

        public bool Steps => step > 0;
        public bool IsDown { get; private set; }

        public void Measure(Skeleton skeleton, char side)
        {
            Leg = Limb.Leg(skeleton, side);
            var (ankle, back) = (skeleton.Rest.Positions[Leg.End], Quaternion.Conjugate(skeleton.Rest.Rotations[Leg.End]));
            heel = Vector3.Transform(new Vector3(0, -ankle.Y, -0.15f), back);
            ball = Vector3.Transform(skeleton.Rest.Positions[skeleton[side + "Toe"]] with { Y = 0 } - ankle, back);
        }

        public void Forget() => (off, turned, step, IsDown) = (default, 0, 0, false);

        public void Follow(BodyPose pose, float floor, float passed, bool mayStep)
        {
            var (ankle, rotation) = (pose.Positions[Leg.End], pose.Rotations[Leg.End]);
            var atHeel = ankle + Vector3.Transform(heel * pose.Ground.Scale, rotation);
            var atBall = ankle + Vector3.Transform(ball * pose.Ground.Scale, rotation);
            bool onBall = atBall.Y < atHeel.Y + (isOnBall ? 0.02f : -0.02f);
            var point = onBall ? atBall : atHeel;
            float ahead = Yaw.Of(atBall - atHeel);
            if (IsDown && Vector3.DistanceSquared(Anchor, point) > Elsewhere * Elsewhere) Forget();
            if (onBall != isOnBall) // it turns about the other point from now on, and is where it is
            {
                var length = (onBall ? atBall - atHeel : atHeel - atBall) with { Y = 0 };
                off += Vector3.Transform(length, Yaw.Turn(turned)) - length;
                (isOnBall, Anchor, yaw) = (onBall, point + off, ahead + turned);
            }

            if (step > 0) Step(passed);
            else if (point.Y - floor < Touches) Stand(point, ahead, passed, mayStep);
            else Recover(passed);
            float sunk = MathF.Max(0, floor - Sinks - MathF.Min(atHeel.Y, atBall.Y)); // on his way from one movement into another
            if (off.LengthSquared() > Nothing * Nothing || MathF.Abs(turned) > Nothing || sunk > 0) Put(pose, point, ankle, rotation, sunk);
        }

        private void Stand(Vector3 point, float ahead, float passed, bool mayStep)
        {
            if (!IsDown) (Anchor, yaw) = (point + off, ahead + turned);
            stoodFor = IsDown ? stoodFor + passed : 0;
            IsDown = true;
            (off, turned) = ((Anchor - point) with { Y = 0 }, MathF.IEEERemainder(yaw - ahead, MathF.Tau));
            float length = off.Length();
            bool isDue = stoodFor > Waits ? length > Behind || MathF.Abs(turned) > Twisted : length > FarBehind || MathF.Abs(turned) > FarRound;
            if (mayStep && isDue) step = passed / StepSeconds;
            if (length > Farthest) off *= Farthest / length;
            turned = Math.Clamp(turned, -Widest, Widest);
            (Anchor, yaw) = (point + off, ahead + turned);
        }

        private void Step(float passed)
        {
            float left = 1 - Eases.Smooth(step);
            step += passed / StepSeconds;
            float share = step >= 1 || left < 0.001f ? 0 : (1 - Eases.Smooth(step)) / left;
            (off, turned) = (off with { Y = 0 } * share, turned * share);
            if (step < 1) off.Y = Lift * MathF.Sin(step * MathF.PI);
            else (step, IsDown) = (0, false);
        }

        private void Recover(float passed)
        {
            float share = MathF.Exp(-Recovers * passed);
            (off, turned, IsDown) = (off * share, turned * share, false);
        }

        private void Put(BodyPose pose, Vector3 point, Vector3 ankle, Quaternion rotation, float up)
        {
            var turn = Yaw.Turn(turned);
            var knee = pose.Positions[Leg.Lower] - (pose.Positions[Leg.Upper] + ankle) / 2;
            Leg.Reach(pose, point + off + Vector3.UnitY * up + Vector3.Transform(ankle - point, turn),
                knee + Vector3.Transform(Vector3.UnitZ, rotation) * 0.1f);
            pose.Turn(Leg.End, turn * rotation);
        }
    }
}
