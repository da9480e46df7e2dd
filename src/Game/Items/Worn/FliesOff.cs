namespace LastOrders;

/// <summary>A hat that was struck off a head turns over in the air: until it is clear of people it meets nobody, and no hand reaches for it.</summary>
internal sealed class FliesOff : Component
{
    private const float Clear = 0.45f; // seconds
    private const float Spin = 9;      // radians a second

    private float until;

    protected override void OnEnabled()
    {
        until = Time.Now + Clear;
        Set(Layers.Darts, isGrabbable: false);
        if (Get<RigidBody>() is { } body)
            body.AngularVelocity = Vector3.Cross(SimGlobals.upAxis, MathLib.Direction(body.Velocity)) * Spin + SimGlobals.upAxis * (Spin / 3);
        if (Object.GetAbove<ConduitEntity>() is { IsOwner: true }) Get<ObjectNetwork>()?.TellPush();
    }

    protected override void OnStep()
    {
        if (Time.Now > until || Get<BaseWearable>() is { isBeingWorn: true }) Destroy();
    }

    protected override void OnDisabled() => Set(Get<BaseWearable>() is { isBeingWorn: true } ? Layers.Darts : Layers.PropsLayer, isGrabbable: true);

    private void Set(int layer, bool isGrabbable)
    {
        Layers.Put(Object, layer);
        Get<GrabbableEntity>()?.SetIsGrabbable(isGrabbable);
    }
}
