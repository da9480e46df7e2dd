namespace LastOrders.Tests;

/// <summary>What can be done to the joints of a body by hand.</summary>
public sealed class JointTests
{
    /// <summary>Standing and falling. All other sides turn as they did.</summary>
    [Theory]
    [InlineData("lShoulder", "y", JointMotion.Free)]
    [InlineData("lShoulder", "z", JointMotion.Limited)]
    [InlineData("rHip", "x", JointMotion.Limited)]
    [InlineData("rHip", "y", JointMotion.Free)]
    [InlineData("torso_head", "xz", JointMotion.Free)]
    [InlineData("lShoulder", "yz", JointMotion.Limited)]
    [InlineData("lKnee", "x", JointMotion.Free)]
    [InlineData("lKnee", "z", JointMotion.Free)]
    public void ASideThatIsLockedStaysWhileTheOthersTurn(string name, string locked, JointMotion others)
    {
        using var ring = new Ring();
        var otis = ring.Enter();
        var joint = otis.character!.getJointByName(name)!;
        joint.setAngularXMotion(locked.Contains('x') ? JointMotion.Locked : others);
        joint.setAngularYMotion(locked.Contains('y') ? JointMotion.Locked : others);
        joint.setAngularZMotion(locked.Contains('z') ? JointMotion.Locked : others);
        ring.Run(1);
        float held = 0, free = 0, trembles = 0;
        void Look()
        {
            var sides = Sides(joint);
            for (int i = 0; i < 3; i++)
                if (locked.Contains("xyz"[i])) held = MathF.Max(held, MathF.Abs(sides[i]));
                else free = MathF.Max(free, MathF.Abs(sides[i]));
        }
        var before = otis.character.getState();
        ring.Watch(1, _ =>
        {
            Look();
            var now = otis.character.getState();
            trembles = MathF.Max(trembles, now.Zip(before).Max(static one => Vector3.Distance(one.First.position, one.Second.position)) / World.StepSeconds);
            before = now;
        });
        Ring.Strike(otis, 140, 420);
        ring.Watch(2, _ => Look());
        Assert.True(otis.isFallDown);
        Assert.True(held < 4, $"It turns by {held:F0} degrees.");
        Assert.True(free > 8, $"Its other sides turn by {free:F0} degrees.");
        Assert.True(trembles < 1, $"He trembles at {trembles:F1} a second.");

        joint.setAngularMotion(JointMotion.Limited);
        ring.Run(10);
        Assert.True(!otis.isFallDown && otis.OffPose() < 0.1f, "It isn't as it was.");
    }

    /// <summary>Degrees off how he was made: bent, twisted and aside.</summary>
    private static Vector3 Sides(CWJoint joint)
    {
        var (child, parent) = (joint.child!, joint.parent!);
        var rest = Quaternion.Conjugate(parent.currentState.orientation) * child.currentState.orientation;
        var turn = Quaternion.Conjugate(rest) * (Quaternion.Conjugate(parent.Object.Rotation) * child.Object.Rotation);
        var length = Vector3.Transform(Vector3.UnitY, turn);
        float twist = MathF.IEEERemainder(2 * MathF.Atan2(turn.Y, turn.W), MathF.Tau);
        return new Vector3(MathF.Asin(Math.Clamp(length.Z, -1, 1)), twist, MathF.Asin(Math.Clamp(length.X, -1, 1))) * (180 / MathF.PI);
    }

    [Fact]
    public void WhoIsTakenToTheMiddleGoesOnFallingAndGetsUpThere()
    {
        using var ring = new Ring();
        var otis = ring.Enter(at: new(9, 0, -6));
        ring.Run(1);
        Ring.Strike(otis, 180, 320);
        ring.Run(0.4f);
        Assert.True(otis.isFallDown);
        var before = otis.character!.getState();
        otis.character.recenter();
        var way = before[0].position with { Y = 0 };
        foreach (var (was, now) in before.Zip(otis.character.getState()))
        {
            Assert.True(Vector3.Distance(was.position - way, now.position) < 0.1f, "A limb stays behind.");
            Assert.Equal((was.orientation, was.velocity, was.angularVelocity), (now.orientation, now.velocity, now.angularVelocity));
        }
        ring.Run(12);
        Assert.False(otis.isFallDown);
        Assert.True((otis.GetRootPosition() with { Y = 0 }).Length() < 3 && otis.OffPose() < 0.1f, $"He is at {otis.GetRootPosition()}.");
    }

    [Theory]
    [InlineData("lLowerArm", true, "lShoulder lElbow lWrist")]
    [InlineData("lLowerArm", false, "lWrist")]
    [InlineData("rUpperLeg", true, "rHip rKnee rAnkle")]
    [InlineData("torso", true, "waist_torso torso_head lShoulder rShoulder lElbow rElbow lWrist rWrist")]
    [InlineData("", false, "")] // everything
    public void ALimbIsStrengthenedFromOneSegmentOn(string segment, bool isFirst, string expected)
    {
        using var ring = new Ring();
        var otis = ring.Enter();
        var body = otis.character!;
        if (segment == "") body.setBodySpringStuff(3000, 70);
        else body.setBodySpringStuff(otis.getBodyByName(segment)!, 3000, 70, isFirst);
        Assert.Equal(segment == "" ? SimBodyData.bipJoints : expected.Split(' '),
            body.joints.Where(static joint => joint.muscle is { MuscleWeight: 1.5f, MuscleDamper: 0.7f }).Select(static joint => joint.jointName));
    }
}
