namespace LastOrders;

/// <summary>Where hands take a thing. A point looks out of the wrist along the forearm, its upper side is the thumb's.</summary>
public sealed class GrabPoints
{
    public SceneObject[] grabLeftPoints = [], grabRightPoints = [];

    public SceneObject[] GetGrabPoints(PlayerHand hand) => hand == PlayerHand.LeftHand ? grabLeftPoints : grabRightPoints;

    /// <summary>Takes the direct children that are named as grab points, where none have been set.</summary>
    public void FindBelow(SceneObject thing)
    {
        if (grabLeftPoints.Length == 0) grabLeftPoints = Named(thing, GrabbableEntity.GrabPointLeft);
        if (grabRightPoints.Length == 0) grabRightPoints = Named(thing, GrabbableEntity.GrabPointRight);
    }

    /// <summary>One for each hand at the same place, for what has none from its model.</summary>
    /// <returns>The thing.</returns>
    public static SceneObject AddTo(SceneObject thing, Vector3 at = default, Quaternion? turn = null)
    {
        foreach (string side in (string[])[GrabbableEntity.GrabPointLeft, GrabbableEntity.GrabPointRight])
            thing.Add(new SceneObject(side) { LocalPosition = at, LocalRotation = turn ?? Quaternion.Identity });
        return thing;
    }

    private static SceneObject[] Named(SceneObject thing, string name) => [.. thing.Children.Where(c => c.Name.Contains(name))];
}
