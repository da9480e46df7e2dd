namespace LastOrders;

/// <summary>A hole in a table: balls fall in, and are gone.</summary>
[Heeds(Layers.PropsLayer)]
public sealed class Pocket : Component
{
    private const float Widest = 0.15f; // units: the radius that goes in

    public AudioClip[] drops = [];

    protected override void OnTriggerEnter(Collider other)
    {
        if (other is not SphereCollider { Radius: < Widest } || other.Object.GetAbove<GrabbableEntity>() is not { IsGrabbed: false } ball) return;
        if (drops.Length > 0) SoundManager.instance.OrNull()?.playSound(Takes.Another(drops), Object.Position, 0.7f);
        if (!GameGlobeData.IsGuest) ball.Object.Destroy(); // the host ends it for all
    }
}
