namespace LastOrders.Engine;

/// <summary>
/// Makes one mesh of all that is stiff below its object. Kept for whoever puts a thing together from many pieces that never come apart: so far nothing is.
/// </summary>
public sealed class MeshCombiner : Component
{
    /// <summary>With a part for each material, known by its name. The pieces stay as they are.</summary>
    public void combineMeshes()
    {
        List<Material> materials = [];
        List<List<int>> triangles = []; // of each material
        List<Vertex> corners = [];
        foreach (var view in Object.GetAllBelow<MeshView>())
        {
            if (view.Mesh is not { } mesh) continue;
            int first = corners.Count;
            int[] slots = [.. view.Materials.Select(SlotOf)];
            foreach (var part in mesh.Parts)
                foreach (int corner in mesh.Indices.AsSpan(part.FirstIndex, part.IndexCount)) triangles[slots[part.Material]].Add(first + corner);
            foreach (var corner in mesh.Vertices) corners.Add(Placed(corner, view.Object) with { Slot = (uint)slots[corner.Slot] });
        }
        List<MeshPart> parts = [];
        foreach (var own in triangles) parts.Add(new(materials[parts.Count].Name, parts.Sum(static part => part.IndexCount), own.Count, parts.Count));
        Object.GetOrAdd<MeshView>().Mesh = new Mesh(Object.Name, [.. corners], [.. triangles.SelectMany(static own => own)], parts, materials);

        int SlotOf(Material material)
        {
            if (materials.FindIndex(known => known.Name == material.Name) is >= 0 and var slot) return slot;
            materials.Add(material);
            triangles.Add([]);
            return materials.Count - 1;
        }
    }

    private Vertex Placed(Vertex corner, SceneObject piece) => corner with
    {
        Position = Object.ToLocal(piece.ToWorld(corner.Position)),
        Normal = Vector3.Transform(corner.Normal, Quaternion.Conjugate(Object.Rotation) * piece.Rotation),
    };
}
