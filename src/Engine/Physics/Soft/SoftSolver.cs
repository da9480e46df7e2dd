namespace LastOrders.Engine;

/// <summary>
/// Rules over soft things: a place has one for all of them, and a prop can bring its own. Whatever is tuned here holds for all that it steps.
/// </summary>
public sealed class SoftSolver : Component
{
    /// <summary>The object that carries the one of the place, if its author has put one there.</summary>
    public const string SharedName = "KordSolver";

    /// <summary>All of them stay as they are.</summary>
    public bool isStopped;

    /// <summary>Times the small steps that each takes by itself: less is cheaper and slacker.</summary>
    public float fineness = 1;

    /// <summary>Times the weight of everything; 0 floats.</summary>
    public float gravity = 1;

    /// <summary>Blows through the place. Only cloth feels it.</summary>
    public Vector3 wind;

    private readonly List<SoftBody> all = [];

    public IReadOnlyList<SoftBody> All => all;

    /// <summary>The nearest one above an object, or else that of the scene.</summary>
    public static SoftSolver? Of(SceneObject thing) => thing.GetAbove<SoftSolver>() ?? Scenes.Find(SharedName)?.Get<SoftSolver>();

    internal void Take(SoftBody soft) => all.Add(soft);

    internal void Drop(SoftBody soft) => all.Remove(soft);
}
