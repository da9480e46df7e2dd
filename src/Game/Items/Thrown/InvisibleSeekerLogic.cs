namespace LastOrders;

/// <summary>Looks for somebody all around, farther with every step, until there is one.</summary>
public sealed class InvisibleSeekerLogic : Component
{
    private const float First = 1, Growth = 1;  // units, and as many more a step

    public bool doSeek = true;

    /// <summary>The farthest; then it begins near by again.</summary>
    public float distanceToSeek = 50;

    private readonly List<Collider> met = [];
    private float reach;
    private bool isSeeking;

    /// <summary>A limb, or a sleeper's hull.</summary>
    public SceneObject? foundObject { get; private set; }

    public void Seek()
    {
        (foundObject, reach, isSeeking) = (null, First, true);
    }

    protected override void OnStep()
    {
        if (!isSeeking || !doSeek) return;
        Physics.OverlapSphere(Object.Position, reach, met, Layers.Mask(Layers.EnemyRole, Layers.Character));
        if (met.Count > 0) (foundObject, isSeeking) = (met.MinBy(c => Vector3.DistanceSquared(c.Object.Position, Object.Position))!.Object, false);
        reach = reach < distanceToSeek ? reach + Growth : First;
    }
}
