namespace LastOrders.Content;

/// <summary>Lies about in the street and on the first counter, for whoever wants to see somebody he knows in the bar.</summary>
internal static class PhotoTablet
{
    private static readonly Vector4 Rubber = new(0.02f, 0.22f, 0.24f, 1);
    private static readonly Thing Body = new("Tablet", 1.2f, Stuff.Metal);

    /// <param name="isAmongThem">In a bar it works at once.</param>
    public static SceneObject Lying(Vector3 place, float yaw, bool isAmongThem = false)
    {
        Template template = Body;
        var tablet = template.Build();
        tablet.SetPose(place, Yaw.Turn(yaw) * Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.PI / 2));
        Paint(tablet);
        tablet.Add(new TabletInTheStreet
        {
            isAmongThem = isAmongThem,
            inHand = static () =>
            {
                var held = Model.Load("things/Tablet.glb").Build();
                foreach (var collider in held.GetAllBelow<Collider>()) collider.Object.Destroy();
                return Paint(held);
            },
        });
        return tablet;
    }

    private static SceneObject Paint(SceneObject tablet)
    {
        tablet.GetBelow<MeshView>()!.OwnMaterial("phoneCase").Colour = Rubber;
        return tablet;
    }
}
