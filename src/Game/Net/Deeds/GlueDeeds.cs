namespace LastOrders;

/// <summary>Everybody sees glue fly and stick; whoever comes later is told what it sits on, and what that is held to.</summary>
/// <param name="glob">A drop of it.</param>
public sealed class GlueDeeds(Template glob) : PeerListener
{
    private const float Patience = 15; // real seconds

    public override void Met(Connection newcomer)
    {
        foreach (var drop in SuperGlueGlobLogic.Stuck)
        {
            if (drop.Thing is not { } thing || EntityOf(drop) is not { } entity || entity.Object != thing) continue;
            var told = GlueLeft.Create();
            (told.thing, told.point, told.normal) = (entity, thing.ToLocal(drop.Object.Position),
                Vector3.Transform(drop.Object.Forward, Quaternion.Conjugate(thing.Rotation)));
            if (drop.Seam is var (to, anchor)) (told.heldTo, told.anchor) = (EntityOf(to), anchor);
            told.TargetConnection = newcomer;
            told.Send();
        }
    }

    public override void OnEvent(GlueLeft received) => Run(Stick(received.thing, received.point, received.normal, received.heldTo, received.anchor));

    /// <summary>Things are held as they lie, so all must lie where they are first.</summary>
    private IEnumerator<Wait> Stick(ConduitEntity? on, Vector3 point, Vector3 normal, ConduitEntity? heldTo, Vector3 anchor)
    {
        if (GameGlobeData.isLoading) yield return ConduitUtils.Until(static () => !GameGlobeData.isLoading, Patience);
        if (on.OrNull()?.Object is not { } thing || !thing.Has<GrabbableEntity>() || normal.LengthSquared() < 0.5f) yield break;
        var drop = glob.Make(thing.ToWorld(point), Quaternion.Identity).Get<SuperGlueGlobLogic>()!;
        drop.Find(thing, thing.ToWorld(point), Vector3.Transform(normal, thing.Rotation));
        if (heldTo.OrNull()?.Get<RigidBody>() is { } other && other.Object != thing) drop.HoldTo(other, anchor);
    }
}
