using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;
using SweepStatus = Jitter2.Collision.NarrowPhase.SweepStatus;

namespace LastOrders.Engine;

/// <summary>
/// Finds what a continuous body will meet within the coming step where the solver doesn't. Its own search follows two shapes until they are
/// nearer than it can tell how near they are, and gives up on up to a quarter of all round ones: a cue goes through a head.
/// </summary>
internal sealed class SecondLook(Jitter2.World simulation, BoxTree solids, TouchRules rules, ContactLog contacts)
{
    private const float Near = 0.002f;                  // units: twenty times what the solver's distances may be wrong by
    private const float Least = World.StepSeconds / 64; // seconds from one look to the next, or whoever passes close by would take thousands

    /// <summary>The points are those that will touch, where they are now.</summary>
    private readonly record struct Meeting(RigidBodyShape A, RigidBodyShape B, float Time, JVector OnA, JVector OnB, JVector Normal);

    private readonly List<RigidBodyShape> around = [];

    public void Take(RigidBody body)
    {
        foreach (var shape in body.Solid!.Shapes)
        {
            around.Clear();
            solids.Search(shape.WorldBoundingBox, Physics.AllLayers, around);
            around.Sort(static (x, y) => x.ShapeId.CompareTo(y.ShapeId)); // two triangles may be met at once
            var (first, isLost) = (default(Meeting?), false); // only the first: a hand before the head saves it
            foreach (var other in around)
                if (other.RigidBody != shape.RigidBody && rules.Filter(shape, other) && Meets(shape, other) is { } found
                    && !(found.Time >= first?.Time) && SolverFinds(found) is not SweepStatus.Miss and var status)
                    (first, isLost) = (found, status == SweepStatus.Failed);
            if (isLost) Tell(first!.Value);
        }
    }

    /// <summary>Goes ahead by the time they need at least until they touch, again and again.</summary>
    private static Meeting? Meets(RigidBodyShape a, RigidBodyShape b)
    {
        if (b.ShapeId < a.ShapeId) (a, b) = (b, a); // as the solver has them
        ref var one = ref a.RigidBody!.Data;
        ref var two = ref b.RigidBody!.Data;
        float turning = Reach(a) * one.AngularVelocity.Length() + Reach(b) * two.AngularVelocity.Length();
        Meeting? last = null;
        for (float time = 0; time < World.StepSeconds;)
        {
            var (turnOne, turnTwo) = (MathHelper.RotationQuaternion(one.AngularVelocity, time), MathHelper.RotationQuaternion(two.AngularVelocity, time));
            var (here, there) = (one.Position + time * one.Velocity, two.Position + time * two.Velocity);
            if (!NarrowPhase.Distance(a, b, turnOne * one.Orientation, turnTwo * two.Orientation, here, there, out var onA, out var onB, out var normal, out float gap))
                return last;
            last = new Meeting(a, b, time, one.Position + JVector.ConjugatedTransform(onA - here, turnOne),
                two.Position + JVector.ConjugatedTransform(onB - there, turnTwo), normal);
            if (gap < Near) return last;
            float closing = JVector.Dot(one.Velocity - two.Velocity, normal) + turning;
            if (closing <= 0) return null;
            time += MathF.Max(gap / closing, Least);
        }
        return null;
    }

    private static SweepStatus SolverFinds(in Meeting meeting)
    {
        var (a, b) = (meeting.A, meeting.B);
        ref var one = ref a.RigidBody!.Data;
        ref var two = ref b.RigidBody!.Data;
        return NarrowPhase.Sweep(a, b, one.Orientation, two.Orientation, one.Position, two.Position, one.Velocity, two.Velocity, one.AngularVelocity,
            two.AngularVelocity, Reach(a), Reach(b), World.StepSeconds, out _, out _, out _, out _);
    }

    private void Tell(in Meeting meeting)
    {
        var (a, b, _, onA, onB, normal) = meeting;
        float depth = JVector.Dot(normal, onA - onB);
        if (contacts.Filter(a, b, ref onA, ref onB, ref normal, ref depth))
            simulation.RegisterContact(a.ShapeId, b.ShapeId, a.RigidBody!, b.RigidBody!, onA, onB, normal);
    }

    /// <summary>How far it goes from the point about which its body turns.</summary>
    private static float Reach(RigidBodyShape shape)
    {
        ref var at = ref shape.RigidBody!.Data;
        shape.CalculateBoundingBox(at.Orientation, at.Position, out var box);
        return JVector.Max(JVector.Abs(box.Min - at.Position), JVector.Abs(box.Max - at.Position)).Length();
    }
}
