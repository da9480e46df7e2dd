namespace LastOrders.Tests;

public sealed class ClipTests
{
    /// <summary>A movement that pushes soles through the floor makes the muscles tremble against it.</summary>
    [Theory]
    [InlineData("Benny")] // thin
    [InlineData("Earl")]  // stout
    [InlineData("Gus")]   // as tall as the door
    public void NobodySinksIntoTheFloor(string name)
    {
        var model = Model.Load($"cast/{name}.glb");
        var pose = new BodyPose(Skeleton.Of(model));
        foreach (var clip in Model.Load("moves/moves.glb").Clips.Where(static clip => !Movements.All[clip.Name].IsHandShape))
            for (float time = 0; time <= clip.Seconds; time += 0.1f)
            {
                if (Posed(pose, clip, time).Positions[pose.Skeleton["pelvis"]].Y < 1.2f) continue; // a belly on the floor gives way
                float lowest = Lowest(model.Skin!, pose);
                Assert.True(lowest > -0.15f, $"{clip.Name} at {time:0.0} s reaches {lowest:0.00}");
            }
    }

    [Fact]
    public void BlowsComeFromWhereTheyCanBeSeenAndReachSomebody()
    {
        foreach (var clip in Model.Load("moves/moves.glb").Clips)
        {
            var movement = Movements.All[clip.Name];
            if (movement.Tip.Length == 0) continue;
            Assert.True(movement.WayAt(movement.Seconds / 5, 2.85f).Length() < 0.05f, $"{clip.Name} jumps without a warning");
            Assert.InRange(movement.Reach, 2.5f, 6.5f);
            Assert.InRange(movement.ImpactSeconds, 0.3f, movement.Seconds - 0.3f);
        }
    }

    private static BodyPose Posed(BodyPose pose, Clip clip, float time)
    {
        pose.Rest();
        foreach (var track in clip.Tracks)
        {
            int joint = pose.Skeleton[track.Node.Name];
            if (track.Turns) pose.Turns[joint] = clip.TurnAt(track, time);
            if (track.Moves) pose.Places[joint] = track.PositionAt(time) * (pose.Skeleton.Hips / 2.85f);
        }
        pose.Spread();
        return pose;
    }

    private static float Lowest(Skin skin, BodyPose pose)
    {
        var bent = new Matrix4x4[skin.Joints.Count];
        for (int i = 0; i < bent.Length; i++)
        {
            int joint = pose.Skeleton[skin.Joints[i].Name];
            bent[i] = skin.Rest[i] * Matrix4x4.CreateFromQuaternion(pose.Rotations[joint]) * Matrix4x4.CreateTranslation(pose.Positions[joint]);
        }
        return skin.FarMesh!.Vertices.Min(vertex =>
        {
            float height = 0;
            for (int k = 0; k < 32; k += 8)
                height += (vertex.Weights >> k & 255) / 255f * Vector3.Transform(vertex.Position, bent[vertex.Joints >> k & 255]).Y;
            return height;
        });
    }
}
