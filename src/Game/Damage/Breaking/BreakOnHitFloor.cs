namespace LastOrders;

/// <summary>Breaks when it falls to the floor fast enough.</summary>
public sealed class BreakOnHitFloor : Component
{
    /// <summary>m/s.</summary>
    public float minVelocityToDestroy;

    private objectController? controller;

    protected override void OnCreated()
    {
        controller = Get<objectController>()!;
        controller.collisionGameplayEvent += OnTouched;
    }

    private void OnTouched(Contact contact)
    {
        var thing = controller!;
        if (contact.RelativeVelocity.Length() <= minVelocityToDestroy || thing.isExploding || !thing.breakable || thing.isGrabbed) return;
        if (contact.Other.Object.Tag != "ground" || contact.Own.Object.Tag == "propsbt") return;
        (thing.isFallHit, thing.isExploding) = (false, true);
        thing.ExplodeActivate(contact);
    }
}
