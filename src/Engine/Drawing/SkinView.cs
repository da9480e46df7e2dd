namespace LastOrders.Engine;

/// <summary>
/// Shows a mesh bent by bones. The bones are scene objects: whoever moves them moves the picture, and things can hang on them.
/// </summary>
public sealed class SkinView : View
{
    private readonly float[] shapes;

    public SkinView(Skin skin, IReadOnlyList<SceneObject> bones)
    {
        (Skin, Bones, Mesh) = (skin, bones, skin.Mesh);
        shapes = new float[skin.Mesh.BlendShapes.Count];
    }

    public Skin Skin { get; }

    /// <summary>One for each joint of the skin.</summary>
    public IReadOnlyList<SceneObject> Bones { get; }

    public override Mesh? Mesh { get; set; }

    /// <summary>How strongly the face wears each blend shape, 0 to 1.</summary>
    public ReadOnlySpan<float> Shapes => shapes;

    internal int ShapesVersion { get; private set; }

    public void SetShape(int index, float weight)
    {
        if ((uint)index >= shapes.Length || shapes[index] == weight) return;
        shapes[index] = weight;
        ShapesVersion++;
    }

    public int FindShape(string name)
    {
        for (int i = 0; i < Skin.Mesh.BlendShapes.Count; i++)
            if (Skin.Mesh.BlendShapes[i].Name == name) return i;
        return -1;
    }
}
