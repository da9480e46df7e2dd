namespace LastOrders;

/// <summary>Touches something that nobody could aim at: near where the player looks, it finds the way itself.</summary>
public interface ISeeks
{
    /// <summary>With what it touches.</summary>
    SceneObject Tip { get; }

    /// <summary>In the world. Nothing there: the point looked at.</summary>
    Vector3? Goal(Vector3 eye, Vector3 look);
}
