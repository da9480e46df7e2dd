namespace LastOrders;

/// <summary>What a claw takes: the first loose thing or patron between its fingers hangs there until it lets go.</summary>
/// <param name="arm">Its body bears what hangs.</param>
/// <param name="hold">The point between the fingers.</param>
/// <param name="own">Whatever hangs there goes through them.</param>
public sealed class hookColliderDetection(SceneObject arm, SceneObject hold, Collider[] own)
{
    private const float MeetsAgain = 1; // seconds after which what it had may touch it

    private static readonly uint Loose = Layers.Mask(Layers.EnemyRole, Layers.PropsLayer);

    private readonly List<Collider> near = [];
    private Collider[] colliders = [];
    private DriveJoint? joint;
    private RigidBody? desiredBody;
    private Bipedal? enemyGrabbed;

    public bool isHoldingSomething => joint.Exists();

    /// <param name="feels">Units from the point between the fingers; twice as far, sleepers wake up.</param>
    /// <returns>Something hangs there now.</returns>
    public bool Take(float feels)
    {
        Physics.OverlapSphere(hold.Position, 2 * feels, near, Layers.Mask(Layers.Character));
        foreach (var hull in near) Bipedal.Behind(hull)?.WakeUp();
        Physics.OverlapSphere(hold.Position, feels, near, Loose);
        return near.Exists(Take);
    }

    private bool Take(Collider met)
    {
        if (own.Contains(met) || met.Body is not { } body) return false;
        if (met.Object.Layer == Layers.EnemyRole)
            return met.Object.Get<CWRigidBody>()?.ownerBipedal.OrNull() is { } patron && startGrab(patron, body);
        if (body.Object.Layer != Layers.PropsLayer || body.Object.GetAbove<GrabbableEntity>() is { IsGrabbed: true }) return false;
        startGrab(body, [.. body.Object.GetAllBelow<Collider>()]);
        return true;
    }

    private bool startGrab(Bipedal patron, RigidBody limb)
    {
        if (patron is EnemyBip { isDrag: true }) return false;
        enemyGrabbed = patron;
        patron.TakeAlong(hold, true);
        startGrab(limb, [.. patron.marionette!.Muscles.SelectMany(static muscle => muscle.Body.Object.GetAllBelow<Collider>())]);
        return true;
    }

    private void startGrab(RigidBody body, Collider[] parts)
    {
        (desiredBody, colliders) = (body, parts);
        body.IsKinematic = false;
        Pass(colliders, true);
        float mass = MathF.Max(1, body.Mass);
        var along = new Drive(30000 * mass, 900 * mass, 6000 * mass);
        var around = enemyGrabbed is null ? new Drive(300 * mass, 30 * mass) : default;
        joint = arm.Add(new DriveJoint
        {
            Connected = body, Anchor = arm.ToLocal(hold.Position), ConnectedAnchor = body.Object.ToLocal(hold.Position), X = along, Y = along, Z = along,
            AngularX = around, AngularYZ = around,
        });
    }

    /// <summary>The fingers have moved on their arm.</summary>
    public void Follow()
    {
        if (joint.Exists()) joint.Anchor = arm.ToLocal(hold.Position);
    }

    public void endGrab()
    {
        enemyGrabbed.OrNull()?.TakeAlong(hold, false);
        joint.OrNull()?.Destroy();
        desiredBody.OrNull()?.Wake();
        (joint, desiredBody, enemyGrabbed) = (null, null, null);
        var free = colliders;
        colliders = [];
        if (free.Length > 0) GameManager.instance.OrNull()?.After(MeetsAgain, () => Pass([.. free.Except(colliders)], false)); // it may have him again
    }

    private void Pass(Collider[] parts, bool ignore)
    {
        foreach (var part in parts)
            foreach (var mine in own)
                if (part.Exists() && mine.Exists()) Physics.Ignore(part, mine, ignore);
    }
}
