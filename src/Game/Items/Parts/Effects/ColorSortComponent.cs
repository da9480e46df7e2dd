namespace LastOrders;

/// <summary>Gives something another colour from a list, when it is asked by hand.</summary>
public sealed class ColorSortComponent : ItemComponent
{
    public List<Vector4> colors = [];
    public View? mesh;

    /// <summary>Of the view's materials; unset, the first.</summary>
    public string? material;

    public override void ActivateComponent()
    {
        base.ActivateComponent();
        SetColor();
    }

    public void SetColor()
    {
        if (colors.Count == 0 || !mesh.Exists()) return;
        var (own, colour) = (mesh.OwnMaterial(material), Whim.Pick(colors));
        own.Colour = colour;
        if (own.Glow != default) own.Glow = new Vector3(colour.X, colour.Y, colour.Z) * Math.Max(own.Glow.X, Math.Max(own.Glow.Y, own.Glow.Z));
    }
}
