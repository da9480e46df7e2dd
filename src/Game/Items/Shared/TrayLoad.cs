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
    private const float Jerks = 1.7f;       // times: a friend's copy of it comes later, and less smoothly
    private const float Alone = 0.3f;       // seconds, from step to step

    private readonly List<(GrabbableEntity Thing, Joint Foot)> load = [];
    private readonly List<(GrabbableEntity Thing, Vector3 Place, Quaternion Turn)> taken = []; // where it stood when the hand came, on the tray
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
        if (taken.Count > 0) Fasten();
        foreach (var (thing, _) in load)
            if (thing.Exists()) thing.Object.Get<ObjectNetwork>()?.LeaveAlone(Alone); // a friend's tray is a moment behind
        float jerks = waiter.OrNull()?.playerBip is { isNetworked: true } ? Jerks : 1;
        if (load.Count > 0 && Time.Now > since + Arrives * jerks && (Get<RigidBody>()!.Velocity.Length() > Flung * jerks || Object.Up.Y < Steep)) LetGo();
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
            taken.Add((thing, Object.ToLocal(thing.Object.Position), Quaternion.Conjugate(Object.Rotation) * thing.Object.Rotation));
        }
    }

    /// <summary>By now the tray is in the hand. A friend's copy of it has jumped there, without what stood on it.</summary>
    private void Fasten()
    {
        var tray = Get<RigidBody>()!;
        foreach (var (thing, place, turn) in taken)
        {
            if (!thing.Exists() || thing.IsGrabbed || thing.rigidbody is not { IsKinematic: false } body) continue;
            body.Teleport(Object.ToWorld(place), Quaternion.Normalize(Object.Rotation * turn));
            (body.Velocity, body.AngularVelocity) = (tray.Velocity, default);
            var foot = thing.Object.Add(new HingeJoint { Limits = (0, 0) }); // not a fixed joint: that would be glue
            foot.Connected = tray;
            load.Add((thing, foot));
        }
        taken.Clear();
    }

    private void LetGo()
    {
        taken.Clear();
        LetGo(static _ => true);
    }

    private void LetGo(Predicate<(GrabbableEntity Thing, Joint Foot)> which) => load.RemoveAll(one =>
    {
        if (!which(one)) return false;
        one.Foot.OrNull()?.Destroy();
        if (one.Thing.Exists() && !one.Thing.IsGrabbed) waiter.OrNull()?.PlayerIgnoreCollisionsWithEntityExtern(one.Thing, false, ignoreWithPuppet: true);
        return true;
    });
}
