namespace LastOrders.Content;

/// <summary>What was screwed to the building, and is as solid as a wall.</summary>
internal static class Fittings
{
    /// <param name="model">Also its name.</param>
    /// <param name="yaw">Which way it looks, in radians.</param>
    public static SceneObject Of(string model, Vector3 at, float yaw)
    {
        var fitting = Model.Load($"things/{model}.glb").Build();
        fitting.Name = model;
        fitting.SetPose(at, Yaw.Turn(yaw));
        fitting.Child(ExploderObject.FragmentContainer)?.SetActive(false); // until it breaks
        foreach (var part in fitting.GetAllBelow<Collider>()) part.Object.Layer = Layers.Scene;
        return fitting;
    }
}
