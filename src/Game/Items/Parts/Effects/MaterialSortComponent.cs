namespace LastOrders;

/// <summary>Gives something another look from a list, when it is asked by hand: events alone change nothing.</summary>
public sealed class MaterialSortComponent : ItemComponent
{
    public Material[] materials = [];
    public View? target;

    public int materialIndex { get; private set; }

    public override void ActivateComponent()
    {
        base.ActivateComponent();
        SortMaterial();
    }

    public void SortMaterial() => SetMaterial(Whim.Range(0, materials.Length));

    public void SetMaterial(int index)
    {
        if (materials.Length == 0 || !target.Exists()) return;
        materialIndex = Math.Clamp(index, 0, materials.Length - 1);
        var (own, chosen) = (target.OwnMaterial(), materials[materialIndex]);
        (own.Colour, own.Glow, own.Roughness, own.Metal, own.Picture) = (chosen.Colour, chosen.Glow, chosen.Roughness, chosen.Metal, chosen.Picture);
    }
}
