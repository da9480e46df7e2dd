namespace LastOrders;

/// <summary>Changes by lot. In company the host draws for everybody, and also whoever comes later is told what.</summary>
public interface IDrawsLots
{
    void ShowDrawn(int lot);
}

/// <summary>Gives something another colour from a list, when it is asked by hand.</summary>
public sealed class ColorSortComponent : ItemComponent, IDrawsLots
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

    public void SetColor() => DrawLot(colors.Count, this);

    public void ShowDrawn(int lot)
    {
        if (!mesh.Exists() || lot < 0 || lot >= colors.Count) return;
        var (own, colour) = (mesh.OwnMaterial(material), colors[lot]);
        (own.Colour, own.Glow) = (colour, new Vector3(colour.X, colour.Y, colour.Z) * glow);
    }
}

/// <summary>Gives something another look from a list, when it is asked by hand: events alone change nothing.</summary>
public sealed class MaterialSortComponent : ItemComponent, IDrawsLots
{
    public Material[] materials = [];
    public View? target;

    /// <summary>All that the view has: a whole dress, instead of its first cloth.</summary>
    public bool allMaterials;

    public int materialIndex { get; private set; }

    public override void ActivateComponent()
    {
        base.ActivateComponent();
        SortMaterial();
    }

    public void SortMaterial() => DrawLot(materials.Length, this);

    public void ShowDrawn(int lot) => SetMaterial(lot);

    public void SetMaterial(int index)
    {
        if (materials.Length == 0 || !target.Exists()) return;
        materialIndex = Math.Clamp(index, 0, materials.Length - 1);
        var chosen = materials[materialIndex];
        foreach (var own in allMaterials ? target.OwnMaterials() : [target.OwnMaterial()])
            (own.Colour, own.Glow, own.Roughness, own.Metal, own.Picture) = (chosen.Colour, chosen.Glow, chosen.Roughness, chosen.Metal, chosen.Picture);
    }
}

/// <summary>Changes places with one of a list: under which cup is it?</summary>
public sealed class SortPositionComponent : ItemComponent, IDrawsLots
{
    public SceneObject[] objPositions = [];
    public SceneObject? target;
    public bool OnlyHostAuthority = true;

    public override void ActivateComponent(bool fromNetwork)
    {
        base.ActivateComponent(fromNetwork);
        if (!(OnlyHostAuthority && Conduit.IsGuest)) SortPosition();
    }

    private Vector3[]? places; // as they were in the beginning, from the item

    private Vector3[] Places => places ??= [.. objPositions.Select(place => Object.ToLocal(place.Position))];

    public void SortPosition()
    {
        if (objPositions.Length == 0 || !target.Exists()) return;
        var all = Places;
        ChangeWith(Chance.Pick(objPositions));
        if (!Conduit.IsGuest) baseItem.OrNull()?.itemNetwork?.TellDrawn(Array.IndexOf(all, Nearest(all, Object.ToLocal(target.Position))));
    }

    /// <summary>Guests find it where the host's is.</summary>
    /// <param name="lot">Which of the places it is at now.</param>
    public void ShowDrawn(int lot)
    {
        if (!target.Exists() || lot < 0 || lot >= Places.Length) return;
        var place = Object.ToWorld(Places[lot]);
        if (Vector3.Distance(target.Position, place) > Same) ChangeWith(objPositions.MinBy(other => Vector3.Distance(other.Position, place))!);
    }

    private const float Same = 0.01f; // units

    private static Vector3 Nearest(Vector3[] all, Vector3 to) => all.MinBy(place => Vector3.Distance(place, to));

    private void ChangeWith(SceneObject other) => (other.Position, target!.Position) = (target.Position, other.Position);
}
