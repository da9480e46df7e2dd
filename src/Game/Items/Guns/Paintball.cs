namespace LastOrders;

/// <summary>Bursts on the first thing it meets, and leaves its colour there.</summary>
public sealed class Paintball : Component
{
    private const float MarkSize = 0.9f;

    /// <summary>One is picked for each ball; red without any.</summary>
    public Vector4[] colors = [];

    /// <summary>A splash of that colour.</summary>
    public Func<Vector4, Template>? spatter;

    /// <summary>Its own gun doesn't burst it.</summary>
    public GunController? parent;

    private Vector4 colour = new(1, 0, 0, 1);
    private bool createdSplat;

    protected override void OnCreated()
    {
        if (colors.Length > 0) colour = Whim.Pick(colors);
        foreach (var view in Object.GetAllBelow<MeshView>()) view.OwnMaterial().Colour = colour;
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (createdSplat || (parent.Exists() && contact.OtherObject == parent.Object)) return;
        createdSplat = true;
        spatter?.Invoke(colour).Make(contact.Point, Rotations.Facing(contact.Normal));
        Paint.On(contact.Other, new Decal(DecalShape.Splat, contact.Point, contact.Normal, new Vector2(MarkSize), colour) { Seconds = 90 });
        Object.Destroy();
    }
}
