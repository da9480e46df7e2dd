namespace LastOrders;

/// <summary>What is left of something electrical sparks once: at its first frame, or, if it goes before, at its end.</summary>
public sealed class startShock : Component
{
    public SceneObject? activateObj;

    private bool done;

    protected override void OnFrame() => Spark();

    protected override void OnDestroyed()
    {
        if (done || activateObj.OrNull() is not { } sparks) return;
        sparks.SetParent(null);
        sparks.Destroy(after: 2);
        Spark();
    }

    private void Spark()
    {
        if (done) return;
        done = true;
        activateObj.OrNull()?.SetActive(true);
    }
}
