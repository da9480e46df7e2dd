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
}
