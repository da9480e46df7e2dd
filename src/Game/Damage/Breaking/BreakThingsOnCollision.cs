namespace LastOrders;

/// <summary>Breaks the breakable things that it strikes: a chair sweeps a table clean.</summary>
public sealed class BreakThingsOnCollision : Component
{
    private const float CalmAtStart = 5;

    public uint layersToDestroy = Layers.Mask(Layers.PropsLayer);
    public bool ExplodeOnCollide = true;

    /// <summary>m/s.</summary>
    public float minHitForce = 5;

    private objectController? objController;

    protected override void OnStart() => objController = Get<objectController>();

    protected override void OnContactBegin(Contact contact)
    {
        if (!ExplodeOnCollide || Time.SinceSceneLoad <= CalmAtStart || objController is { enableHit: false }) return;
        var other = contact.OtherObject;
        float speed = contact.RelativeVelocity.Length();
        if (!ZUPUtils.InLayerMask(other, layersToDestroy) || speed <= minHitForce) return;
        if (other.Get<objectController>() is not { breakable: true, breakableByObject: true } thing) return;
        if (thing.exploderSpeed > speed || thing.ignoreCollisionsWith.Contains(Object) || !thing.CanExplode()) return;
        thing.OnObjectBroken();
        other.Get<ExploderObject>()?.Explode();
    }
}
