namespace LastOrders;

/// <summary>
/// Whether a friend can have broken or set off the scenery, or struck the man, that he says he has: he stands before it, has shot, has thrown
/// something that can be there by now, or something else is flying about there.
/// </summary>
internal static class Evidence
{
    private const float Reach = 9, Beside = 4;  // units: the thrower's place and that of what flies are a moment apart
    private const float Flies = 2;              // units a second
    private const float Lately = 4;             // seconds

    /// <summary>By peer: what left his hand last.</summary>
    private static readonly (float At, Vector3 From, float Speed)[] throws = new (float, Vector3, float)[Session.Most];

    static Evidence() => World.OnFresh(static () => Array.Clear(throws));

    /// <summary>
    /// Whether a strike against the scenery counts where it is seen here. What a friend swings strikes on his screen; and a copy of somebody may fly
    /// harder than he does himself, so it counts only for a player who stands there, for he is believed. On its feet it walks after him, perhaps the
    /// short way.
    /// </summary>
    public static bool IsOursToTell(RigidBody? striker, Vector3 at)
    {
        const float There = 7; // units
        if (striker.OrNull() is not { } body) return true;
        if (body.Get<ObjectNetwork>() is { IsSteered: true }) return false;
        return body.Get<CWRigidBody>()?.ownerBipedal is not { isNetworked: true } copy || copy is not EnemyBip { IsSteady: true }
            && PlayerBip.Local.OrNull() is { } player && Vector3.Distance(player.getPlayerHeadPosition(), at) < There;
    }

    public static void NoteThrow(int peer, Vector3 from, float speed) => throws[peer] = (Time.Now, from, speed);

    public static bool Supports(int peer, PlayerBip? who, SceneObject scenery)
    {
        if (!who.Exists()) return false;
        var parts = scenery.GetAllBelow<Collider>().Select(static part => part.Bounds).Append(new(scenery.Position, scenery.Position)).ToArray();
        return IsWithin(who.getPlayerHeadPosition(), Reach) || who.playerHeadController.OrNull() is { } head && IsWithin(head.Newest, Reach)
            || ThingDeeds.HasShot(who)
            || throws[peer] is { Speed: > 0 } thrown && Time.Now - thrown.At is var since and < Lately && IsWithin(thrown.From, Reach + thrown.Speed * since)
            || Array.Exists(parts, part => IsStruck(part, scenery));

        bool IsWithin(Vector3 from, float limit) =>
            Array.Exists(parts, part => Vector3.DistanceSquared(from, Vector3.Clamp(from, part.Min, part.Max)) < limit * limit);
    }

    /// <summary>What somebody else has thrown flies by itself on each screen, and may have gone through the pane on his alone: then it has for all.</summary>
    public static bool SupportsBreak(int peer, PlayerBip? who, SceneObject scenery)
    {
        if (Supports(peer, who, scenery)) return true;
        for (int other = 0; other < throws.Length; other++)
            if (Supports(other, who, scenery)) return true;
        return false;
    }

    /// <summary>What a player has had in his hand may also have lain in wait there.</summary>
    public static bool SupportsBlow(int peer, PlayerBip? who, SceneObject limb)
    {
        if (Supports(peer, who, limb)) return true;
        List<Collider> near = [];
        Physics.OverlapSphere(limb.Position, Reach, near, Layers.Mask(Layers.PropsLayer));
        return who.Exists() && near.Exists(thing => thing.Object.GetAbove<GrabbableEntity>()?.GetLastEntityGrabber().OrNull()?.playerBip == who);
    }

    private static bool IsStruck(Bounds part, SceneObject scenery)
    {
        List<Collider> near = [];
        Physics.Near(new(part.Min - new Vector3(Beside), part.Max + new Vector3(Beside)), near,
            Layers.Mask(Layers.PropsLayer, Layers.EnemyRole, Layers.Character));
        return near.Exists(other => other.Body is { IsKinematic: false } body && body.Velocity.Length() > Flies
            && other.Object.Root != scenery.Root && !IsItsEnd(other.Object) && other.Object.Get<CWRigidBody>()?.ownerBipedal is not { IsInControl: true });

        // a balloon bobs about at the end of its own string
        bool IsItsEnd(SceneObject what) => what.GetAbove<GrabbableEntity>()?.otherEndOf.OrNull()?.Root == scenery.Root;
    }
}
