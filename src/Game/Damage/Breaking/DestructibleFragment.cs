namespace LastOrders;

/// <summary>A part of something bigger that can be knocked out of it, and takes along what it held.</summary>
public sealed class DestructibleFragment : DestructibleObjectBase
{
    private const float Tick = 0.21f, StaysFor = 2.5f;

    /// <summary>These fall with it.</summary>
    public DestructibleFragment[] fragmentsToDrop = [];

    /// <summary>The push lasts one step only: take a large number.</summary>
    public float forceMultiplier = 1;

    private View? myRenderer;
    private NavObstacle? obstacle;

    protected override void OnCreated()
    {
        base.OnCreated();
        rb = Get<RigidBody>();
        myRenderer = Object.GetBelow<View>(inactive: true);
        obstacle = Get<NavObstacle>();
    }

    public override void ExplodeActivate(Vector3 force) => Run(Fall(force));

    private IEnumerator<Wait> Fall(Vector3 force)
    {
        if (obstacle.Exists()) obstacle.Enabled = false;
        isExploding = true;
        if (rb.Exists())
        {
            (rb.IsKinematic, rb.IsContinuous) = (false, true);
            rb.Wake();
            rb.AddForce(force * forceMultiplier);
        }
        foreach (var other in fragmentsToDrop)
            if (!other.hasExploded) other.Explode();
        yield return Wait.Seconds(0.1f);
        if (!rb.Exists()) yield break;
        rb.Object.Layer = Layers.PropsLayer;
        Run(CleanUp(rb));
        yield return Wait.Seconds(0.1f);
        if (rb.Exists()) rb.IsContinuous = false;
    }

    private IEnumerator<Wait> CleanUp(RigidBody body)
    {
        yield return Wait.Seconds(0.75f);
        body.Object.Layer = Layers.Debris;
        yield return Wait.Seconds(Chance.Range(0, 0.25f));
        for (float timer = Tick; ; timer += Tick)
        {
            yield return Wait.Seconds(Tick);
            if (timer <= StaysFor || ZUPUtils.IsVisibleFrom(myRenderer, CameraRigs.ActiveCamera)) continue;
            (Object.Parent is { Children.Count: < 2 } parent ? parent : Object).Destroy();
            yield break;
        }
    }
}
