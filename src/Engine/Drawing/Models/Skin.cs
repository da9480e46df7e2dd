namespace LastOrders.Engine;

/// <summary>The joints that bend a mesh, in the order in which its corners name them.</summary>
/// <param name="Rest">Takes a point of the unbent mesh into its joint's space.</param>
/// <param name="FarMesh">The whole body in few triangles, for who is far away.</param>
public sealed record Skin(IReadOnlyList<ModelNode> Joints, Matrix4x4[] Rest, Mesh Mesh, Mesh? FarMesh)
{
    public int IndexOf(string joint)
    {
        for (int i = 0; i < Joints.Count; i++)
            if (Joints[i].Name == joint) return i;
        return -1;
    }

    /// <summary>What follows a later joint follows the nearest one from which that hangs.</summary>
    internal void Stiffen(int most)
    {
        var follows = new uint[Joints.Count];
        for (int i = 0; i < follows.Length; i++)
        {
            int joint = i;
            while (joint >= most) joint = Joints[joint].Parent is { } parent ? IndexOf(parent.Name) : 0;
            follows[i] = (uint)Math.Max(joint, 0);
        }
        foreach (var mesh in (Mesh?[])[Mesh, FarMesh])
            foreach (ref var corner in (mesh?.Vertices ?? []).AsSpan())
            {
                uint joints = corner.Joints;
                corner.Joints = follows[joints & 255] | follows[joints >> 8 & 255] << 8 | follows[joints >> 16 & 255] << 16 | follows[joints >> 24] << 24;
            }
    }
}
