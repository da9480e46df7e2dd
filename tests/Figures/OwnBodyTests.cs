namespace LastOrders.Tests;

public sealed class OwnBodyTests
{
    private static readonly string[] trunk = ["pelvis", "waist", "torso", "neck", "head"];

    /// <summary>All movements are made on one slim body: on others, hands were in the coat, and a small fighter's fists in his neck.</summary>
    [Theory]
    [InlineData("Pam", "BarScold")]
    [InlineData("Dolores", "BarScold")]
    [InlineData("Greta", "BarTalk")]
    [InlineData("Greta", "IdleDefense.Slapper")]
    [InlineData("Mia", "IdleDefense.Slapper")]
    [InlineData("Zed", "IdleDefense.Scrapper")]
    public void NobodysHandsAreInHim(string name, string clip)
    {
        const int Moments = 5;
        using var ring = new Ring();
        var who = ring.Enter(name);
        for (int i = 0; i < Moments; i++)
        {
            who.animator!.Play(clip, 0, (float)i / Moments);
            ring.Run(0.4f);
            float inside = Inside(who.animator.View);
            Assert.True(inside < 0.3f, $"{inside:P0} of them are, after {who.animator.NormalizedTime:P0} of it.");
        }
    }

    /// <returns>Share of the hands' corners: those that lie on him count a little.</returns>
    private static float Inside(SkinView view)
    {
        const float On = 0.04f; // units below the skin
        var (body, hands) = (new List<(Vector3 At, Vector3 Out)>(), new List<Vector3>());
        var (skin, mesh) = (view.Skin, view.Skin.Mesh);
        var bent = view.Bones.Select((bone, i) => skin.Rest[i] * Matrix4x4.CreateScale(bone.Scale) * Matrix4x4.CreateFromQuaternion(bone.Rotation)
            * Matrix4x4.CreateTranslation(bone.Position)).ToArray();
        foreach (var part in mesh.Parts.Where(static part => part.Name is "body" or "face" or "hands"))
            foreach (int i in mesh.Indices.Skip(part.FirstIndex).Take(part.IndexCount).Distinct())
            {
                var corner = mesh.Vertices[i];
                Matrix4x4 pose = default;
                float inTrunk = 0, inHand = 0;
                for (int shift = 0; shift < 32; shift += 8)
                {
                    int joint = (int)(corner.Joints >> shift & 255);
                    float share = (corner.Weights >> shift & 255) / 255f;
                    string name = skin.Joints[joint].Name;
                    pose += bent[joint] * share;
                    if (trunk.Contains(name)) inTrunk += share;
                    if (name.EndsWith("Hand", StringComparison.Ordinal) || Skeleton.IsFinger(name)) inHand += share;
                }
                var at = Vector3.Transform(corner.Position, pose);
                if (inTrunk > 0.8f) body.Add((at, Vector3.Normalize(Vector3.TransformNormal(corner.Normal, pose))));
                else if (inHand > 0.9f) hands.Add(at);
            }
        return (float)hands.Average(hand => body.MinBy(corner => Vector3.DistanceSquared(corner.At, hand)) is var near
            && Vector3.Dot(near.At - hand, near.Out) > On ? 1 : 0);
    }
}
