namespace LastOrders;

/// <summary>
/// What stands on a tray stands firm while somebody carries it, until a hand takes it. Whoever strikes with the tray or throws it sends
/// everything flying.
/// </summary>
public sealed class TrayLoad : Component
{
    private const float Flung = 14;         // units a second: nobody carries drinks like that
    private const float Steep = 0.4f;       // its upward way: nothing stands on a tray that is on its edge
    private const float Arrives = 0.3f;     // seconds until it lies in the hand
    private const float Reach = 0.55f, High = 0.3f;

    private readonly List<(GrabbableEntity Thing, Joint Foot)> load = [];
    private EntityGrabber? waiter;
    private float since;

    public bool Carries(Collider part) => load.Exists(one => Array.IndexOf(one.Thing.colliders, part) >= 0);

    protected override void OnStart()
    {
        if (Get<GrabbableEntity>() is not { } tray) return;
        tray.OnGrabbedEntity += Hold;
        tray.OnReleaseEntity += LetGo;
    }

    protected override void OnStep()
    {
        if (load.Count > 0 && Time.Now > since + Arrives && (Get<RigidBody>()!.Velocity.Length() > Flung || Object.Up.Y < Steep)) LetGo();
        else if (load.Exists(static one => !one.Thing.Exists() || one.Thing.IsGrabbed)) LetGo(static one => !one.Thing.Exists() || one.Thing.IsGrabbed);
    }

    private void Hold()
    {
        LetGo();
        (waiter, since) = (Get<GrabbableEntity>()!.GetCurrentEntityGrabber(), Time.Now);
        List<Collider> above = [];
        Physics.OverlapBox(Object.ToWorld(new(0, High / 2 + 0.05f, 0)), new(Reach, High / 2, Reach), Object.Rotation, above, Layers.Mask(Layers.PropsLayer));
        foreach (var thing in above.Select(static part => part.Object.GetAbove<GrabbableEntity>()).OfType<GrabbableEntity>().Distinct())
        {
            if (thing.Object == Object || thing.IsGrabbed || thing.rigidbody is not { IsKinematic: false }) continue;
            waiter?.PlayerIgnoreCollisionsWithEntityExtern(thing, true, ignoreWithPuppet: true);
            // Not a fixed joint: that would be glue.
            load.Add((thing, thing.Object.Add(new HingeJoint { Connected = Get<RigidBody>(), Limits = (0, 0) })));
        }
    }

    private void LetGo() => LetGo(static _ => true);

    private void LetGo(Predicate<(GrabbableEntity Thing, Joint Foot)> which) => load.RemoveAll(one =>
    {
        if (!which(one)) return false;
        one.Foot.OrNull()?.Destroy();
        if (one.Thing.Exists() && !one.Thing.IsGrabbed) waiter.OrNull()?.PlayerIgnoreCollisionsWithEntityExtern(one.Thing, false, ignoreWithPuppet: true);
        return true;
    });
}
