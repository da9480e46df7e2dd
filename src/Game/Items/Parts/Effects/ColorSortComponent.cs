namespace LastOrders;

/// <summary>Gives something another colour from a list, when it is asked by hand.</summary>
public sealed class ColorSortComponent : ItemComponent
{
    public List<Vector4> colors = [];
    public View? mesh;

    /// <summary>Of the view's materials; unset, the first.</summary>
    public string? material;

    /// <summary>How brightly it shines in that colour.</summary>
    public float glow;

    public override void ActivateComponent()
    {
        base.ActivateComponent();
        SetColor();
    }

    public void SetColor()
    {
        if (colors.Count == 0 || !mesh.Exists()) return;
        var (own, colour) = (mesh.OwnMaterial(material), Whim.Pick(colors));
        (own.Colour, own.Glow) = (colour, new Vector3(colour.X, colour.Y, colour.Z) * glow);
    }
}
