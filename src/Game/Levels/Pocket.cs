namespace LastOrders;

/// <summary>A hole in a table: balls roll in, and are gone.</summary>
[Heeds(Layers.PropsLayer)]
public sealed class Pocket : Component
{
    private const float Widest = 0.15f; // units: the radius that goes in
    private const float Falls = 0.12f, Deep = 0.3f; // seconds and units, until it is out of sight

    public AudioClip[] drops = [];

    protected override void OnTriggerEnter(Collider other)
    {
        if (other is not SphereCollider { Radius: < Widest }
            || other.Object.GetAbove<GrabbableEntity>() is not { IsGrabbed: false, isGrabbable: true } ball) return;
        Takes.Play(drops, Object.Position, 0.7f);
        if (!Conduit.IsGuest) Run(Swallow(ball)); // the host ends it for all
    }

    private IEnumerator<Wait> Swallow(GrabbableEntity ball)
    {
        ball.isGrabbable = false;
        if (ball.rigidbody.OrNull() is { } body) body.IsKinematic = true;
        var from = ball.Object.Position;
        for (float since = 0; since < Falls && ball.Exists(); since += Time.Delta)
        {
            float way = since / Falls;
            ball.Object.Position = Vector3.Lerp(from, Object.Position, MathF.Sqrt(way)) - Vector3.UnitY * (Deep * way * way);
            yield return Wait.Frame;
        }
        if (ball.Exists()) ball.Object.Destroy();
    }
}
