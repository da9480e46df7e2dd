namespace LastOrders.Tests;

public sealed class ModelTests
{
    [Fact]
    public void PeopleLookForwardWithTheirLeftHandOnTheLeft()
    {
        var otis = Model.Load("cast/Otis.glb");
        Assert.True(otis.Find("lHand")!.Position.X < -1);
        Assert.True(otis.Find("rHand")!.Position.X > 1);
        Assert.True(otis.Find("lEye")!.Position.Z > otis.Find("head")!.Position.Z + 0.1f);
    }

    /// <summary>Otherwise a person would be crumpled before anybody has touched him.</summary>
    [Fact]
    public void InTheirRestPoseBonesLeaveTheSkinAsItIs()
    {
        var skin = Model.Load("cast/Mia.glb").Skin!;
        for (int i = 0; i < skin.Joints.Count; i++)
        {
            var joint = skin.Joints[i];
            var rest = skin.Rest[i] * Matrix4x4.CreateFromQuaternion(joint.Rotation) * Matrix4x4.CreateTranslation(joint.Position);
            Assert.True(Vector3.Distance(Vector3.One, Vector3.Transform(Vector3.One, rest)) < 0.001f, joint.Name);
        }
        Assert.All(skin.Mesh.Vertices,
            static v => Assert.Equal(255u, (v.Weights & 255) + (v.Weights >> 8 & 255) + (v.Weights >> 16 & 255) + (v.Weights >> 24)));
    }

    /// <summary>Or the elbow of a folded arm has teeth; and what isn't whole is drawn as hair, with gaps.</summary>
    [Theory]
    [InlineData("Hank")]
    [InlineData("Otis")]
    public void SleevesHaveCornersEnoughToFoldAndNoHoles(string name)
    {
        var skin = Model.Load($"cast/{name}.glb").Skin!;
        int arm = skin.IndexOf("lUpperArm"), forearm = skin.IndexOf("lLowerArm");
        int ShareOf(Vertex corner, int joint) =>
            Enumerable.Range(0, 4).Sum(i => (corner.Joints >> 8 * i & 255) == joint ? (int)(corner.Weights >> 8 * i & 255) : 0);
        var sleeve = skin.Mesh.Indices.Select(i => skin.Mesh.Vertices[i]).Chunk(3)
            .Where(triangle => triangle.All(corner => ShareOf(corner, arm) + ShareOf(corner, forearm) > 250)).ToList();
        Assert.InRange(sleeve.Max(triangle => triangle.Max(corner => ShareOf(corner, forearm)) - triangle.Min(corner => ShareOf(corner, forearm))), 64, 128);
        Assert.All(sleeve.SelectMany(static triangle => triangle), static corner => Assert.True(corner.Colour >> 24 is 0 or 255));
    }

    [Fact]
    public void TrianglesFaceTheWayTheirNormalsPoint()
    {
        var material = new Material("any");
        foreach (var mesh in (Mesh[])[Model.Load("things/Chair.glb").Find("whole")!.Mesh!, Shapes.Box(Vector3.One, material),
            Shapes.Turned(material, 9, (0, 1), (1, 0.5f))])
        {
            int right = 0;
            for (int i = 0; i < mesh.Indices.Length; i += 3)
            {
                var (a, b, c) = (mesh.Vertices[mesh.Indices[i]], mesh.Vertices[mesh.Indices[i + 1]], mesh.Vertices[mesh.Indices[i + 2]]);
                var outward = Vector3.Cross(c.Position - a.Position, b.Position - a.Position);
                if (Vector3.Dot(outward, a.Normal + b.Normal + c.Normal) >= 0) right++;
            }
            Assert.True(right > mesh.Indices.Length / 3 * 0.95f, $"{mesh.Name}: {right} of {mesh.Indices.Length / 3}");
        }
    }

    [Fact]
    public void AMissingModelIsNamedAndLeavesACrate()
    {
        using var silence = new Silence();
        var crate = Model.Load("things/Unicorn.glb").Build();
        Assert.NotNull(crate.GetBelow<MeshView>()?.Mesh);
        Assert.Contains(silence.Errors, static line => line.Contains("things/Unicorn.glb"));
    }
}
