namespace LastOrders;

/// <summary>
/// What somebody means who looks roughly at it and puts out a hand: the thing under the crosshair, what lies on that, or what is near it.
/// </summary>
/// <param name="canReach">Asked for a thing's grip and its place in the world.</param>
internal struct Glance(Vector3 eye, Vector3 look, PlayerHand hand, Func<GrabbableEntity, Vector3, bool> canReach)
{
    /// <summary>Radians from the edge of a thing. In a fight he only glances at it. If he looks at somebody or something, he hardly means its neighbour.</summary>
    private const float Cone = 9 * MathF.PI / 180, HastyCone = 15 * MathF.PI / 180, NarrowCone = 3 * MathF.PI / 180, ScantCone = MathF.PI / 180;

    /// <summary>Units. So much nearer than what the crosshair lies on is what he has narrowly missed.</summary>
    private const float Before = 0.8f;

    /// <summary>Units that what lies there may be behind the point that is looked at.</summary>
    private const float Beyond = 0.12f;

    /// <summary>Radians. What lies on a tray is meant, not the tray, unless one looks at its bare middle, or rather at where the tray itself is held.</summary>
    private const float LyingCone = 3 * MathF.PI / 180;

    private const float FriendCone = 14 * MathF.PI / 180;
    private const float Smaller = 1.6f;      // times: so much longer is what carries it
    private const float Range = 7;           // units from the eye; DeskReach decides
    private const float FartherRange = 12;   // what lies on the floor over there could be a weapon, too
    private const float FriendRange = 30;    // units, across a bar: he waits for help
    private const float Roughly = 0.1f;      // units: a bottle over there is thin

    private static readonly uint Takable = Layers.Mask(Layers.Default, Layers.PropsLayer, Layers.EnemyRole, Layers.PlayerRole, Layers.Darts);

    private static readonly List<Collider> near = [];
    private bool knowsWhatIsNear;

    static Glance() => World.OnFresh(near.Clear);

    /// <summary>A stool lies over a fallen friend, or beside him: he is meant, unless the crosshair is right on what lies beside him.</summary>
    public GrabbableEntity? Meant()
    {
        var found = FirstThing();
        if (found is not { GrabType: GrabbableEntity.GrabbableType.Object } || FriendWithin() is not { } friend) return found;
        bool isLookedAt = Sees(out var hit) && hit.Object.GetAbove<GrabbableEntity>() == found;
        return isLookedAt && !LiesOnHim(found, friend) ? found : friend;
    }

    /// <summary>
    /// What the crosshair lies on, if the hand can get it. Beside it only what plainly stands before it, or lies on it, is meant; something
    /// near the crosshair is taken where that lies on nothing that could be had.
    /// </summary>
    private GrabbableEntity? FirstThing()
    {
        bool sees = Sees(out var hit, FartherRange);
        if (sees && Limb(hit, MayBeTaken) is { } limb) return FriendWithin() ?? limb; // others crawl over him
        float away = sees ? Vector3.Distance(eye, hit.Point) : Range;
        if (away > Range) (sees, away) = (false, Range);
        if (Blade(away) is { } blade) return blade;
        var seen = sees ? hit.Object.GetAbove<GrabbableEntity>() ?? ChestGrip.Of(hit.Object) : null;
        bool isFree = seen is not null && MayBeTaken(seen), isThing = seen is { GrabType: GrabbableEntity.GrabbableType.Object };

        if (isFree && !isThing && HasGripWithin(seen!)) return seen;
        if ((sees && hit.Object.Has<CWRigidBody>() ? away : Somebody(away)) is { } before) return Nearest(NarrowCone, before) ?? SomebodyLying();
        if (!isFree || !isThing) return Nearest(seen is not null ? NarrowCone : Fray.IsOn ? HastyCone : Cone, Range) ?? SomebodyLying();
        return HasGripWithin(seen!) ? LyingOn(seen!, away) ?? seen
            : Nearest(ScantCone, away - Before, IsSmallerThan(seen!)); // nobody misses a table and looks at its chair
    }

    /// <summary>Of somebody who was knocked out the hand takes what is nearest to the limb that is looked at, whichever that is.</summary>
    private GrabbableEntity? Limb(RayHit seen, Predicate<GrabbableEntity> isMeant) =>
        seen.Object.Get<CWRigidBody>()?.ownerBipedal is EnemyBip who ? PartOf(who, seen.Point, isMeant) : null;

    private GrabbableEntity? PartOf(EnemyBip who, Vector3 near, Predicate<GrabbableEntity> isMeant)
    {
        var (found, least) = ((GrabbableEntity?)null, float.MaxValue);
        foreach (var part in who.grabbableBodyController.OrNull()?.grabbableEntities ?? [])
        {
            float distance = Vector3.Distance(part.Object.Position, near);
            if (distance < least && isMeant(part) && HasGripWithin(part)) (found, least) = (part, distance);
        }
        return found;
    }

    private GrabbableEntity? SomebodyLying() =>
        FriendWithin() ?? (Beaten(eye, look, FartherRange, IsFree) is var (who, near) ? PartOf(who, near, IsFree) : null);

    /// <summary>Whom the player has just knocked out, if he can be reached: nobody may take him yet.</summary>
    public GrabbableEntity? BeatenJustNow() =>
        Beaten(eye, look, FartherRange, IsFreeSoon) is var (who, near) ? PartOf(who, near, IsFreeSoon) : null;

    private static bool IsFreeSoon(GrabbableEntity part) => part is { IsGrabbed: false, enemyBip: { isDead: true, isFallDown: true, IsFlying: false } };

    /// <summary>Who lies or crawls nearest to where one looks, and which place of his.</summary>
    private static (EnemyBip Who, Vector3 Near)? Beaten(Vector3 eye, Vector3 look, float range, Predicate<GrabbableEntity> isMeant)
    {
        var (found, least) = (((EnemyBip, Vector3)?)null, Cone);
        foreach (var body in Bipedal.Known)
        {
            if (body is not EnemyBip { isDead: true, grabbableBodyController.grabbableEntities: { } parts, marionette: { } limbs } who) continue;
            if (!who.Exists() || !who.Object.IsActive || !Array.Exists(parts, isMeant)) continue;
            foreach (var limb in limbs.Muscles)
            {
                var place = limb.Body.Object.Position;
                float off = DeskAim.Angle(place - eye, look);
                if (off < least && Vector3.Distance(place, eye) < range && !DeskAim.IsHidden(eye, place)) (found, least) = ((who, place), off);
            }
        }
        return found;
    }

    /// <summary>No ray meets the last part of a blade: whoever looks at that means it, too, and not what is behind it.</summary>
    private GrabbableEntity? Blade(float before)
    {
        const float Broad = 0.15f; // units from its middle
        var all = GrabbableEntity.Known;
        for (int i = 0; i < all.Count; i++)
        {
            if (!IsFree(all[i]) || Vector3.DistanceSquared(all[i].Object.Position, eye) > Range * Range || all[i].Get<Sword>() is not { } sword) continue;
            var (root, point) = sword.Edge;
            var (edge, normal) = (point - root, Vector3.Cross(point - root, look));
            float share = Vector3.Dot(Vector3.Cross(eye - root, look), normal) / MathF.Max(normal.LengthSquared(), 1e-6f); // where the look passes it
            var way = root + edge * Math.Clamp(share, 0, 1) - eye;
            float ahead = Vector3.Dot(way, look);
            if (ahead > 0 && ahead < before && (way - look * ahead).Length() < Broad && MayBeTaken(all[i]) && HasGripWithin(all[i])) return all[i];
        }
        return null;
    }

    /// <summary>
    /// The thing under the crosshair, or the friend who lies there, if it could be had from nearer. Whoever looks at somebody doesn't mean what is behind him.
    /// </summary>
    public static GrabbableEntity? Farther(Vector3 eye, Vector3 look) =>
        SeesThing(eye, look, FartherRange, out var hit)
        && hit.Object.GetAbove<GrabbableEntity>() is { GrabType: GrabbableEntity.GrabbableType.Object } thing && MayBeTaken(thing)
        && !DeskAim.IsHidden(eye, hit.Point) && DeskAim.Thrown(eye, look, hit.Distance, beside: 0) is null
            ? thing : FallenFriend(eye, look, FriendRange) ?? FartherBeaten(eye, look) ?? JustOutOfReach(eye, look);

    /// <summary>From nearer it would be taken though the crosshair is beside it: so he is told that it could be had.</summary>
    private static GrabbableEntity? JustOutOfReach(Vector3 eye, Vector3 look) =>
        Closest(eye, look, NarrowCone, MayBeTaken) is { } thing && DeskAim.Thrown(eye, look, Range, beside: 0) is null ? thing : null;

    /// <summary>What the crosshair lies on, or, where that is nothing, what it only just misses.</summary>
    private static bool SeesThing(Vector3 eye, Vector3 look, float range, out RayHit hit)
    {
        uint things = Layers.Mask(Layers.Default, Layers.PropsLayer);
        return Physics.Ray(eye, look, range, out hit, things) && hit.Object.GetAbove<GrabbableEntity>() is not null
            || Physics.SphereCast(eye, Roughly, look, range, out hit, things);
    }

    private static GrabbableEntity? FartherBeaten(Vector3 eye, Vector3 look) =>
        Beaten(eye, look, FartherRange, static part => part is { isGrabbable: true, IsGrabbed: false, enemyBip.IsFlying: false }) is var (who, near)
        && DeskAim.Thrown(eye, look, Vector3.Distance(eye, near), beside: 0) is not { Victim.isFallDown: false }
            ? who.grabbableBodyController!.grabbableEntities[0] : null;

    /// <summary>The thing under the crosshair or near it, if a friend has it in his hand: one looks at him as much as at his glass.</summary>
    public static GrabbableEntity? HeldByAFriend(Vector3 eye, Vector3 look)
    {
        if (Under(eye, look) is { } thing && IsHeldByAFriend(thing)) return thing;
        return Closest(eye, look, Cone, IsHeldByAFriend)
            ?? (DeskAim.Thrown(eye, look, Range) is { Victim: PlayerBip { isFallDown: false } friend } ? HeldBy(friend) : null);
    }

    /// <summary>The thing in sight whose edge is least beside the crosshair.</summary>
    private static GrabbableEntity? Closest(Vector3 eye, Vector3 look, float cone, Predicate<GrabbableEntity> isMeant)
    {
        var (found, least) = ((GrabbableEntity?)null, cone);
        foreach (var one in GrabbableEntity.Known)
        {
            if (one.GrabType != GrabbableEntity.GrabbableType.Object || !isMeant(one)) continue;
            var (edge, way) = Off(eye, look, one, cone);
            if (edge < least && way.Length() < Range && !DeskAim.IsHidden(eye, eye + way)) (found, least) = (one, edge);
        }
        return found;
    }

    private static GrabbableEntity? HeldBy(PlayerBip friend) => friend.Grabbers.Select(static hand => hand.GetCurrentGrabbableEntity())
        .FirstOrDefault(static thing => thing is { GrabType: GrabbableEntity.GrabbableType.Object });

    private static bool IsHeldByAFriend(GrabbableEntity thing) => thing.GetCurrentEntityGrabber().OrNull()?.playerBip is { isNetworked: true };

    private static GrabbableEntity? Under(Vector3 eye, Vector3 look) =>
        Physics.SphereCast(eye, Roughly, look, Range, out var hit, Layers.Mask(Layers.Default, Layers.PropsLayer))
            ? hit.Object.GetAbove<GrabbableEntity>() : null;

    /// <summary>The first thing under the crosshair, past his own arms, his glasses, and what he holds.</summary>
    private bool Sees(out RayHit hit, float range = Range)
    {
        const float past = 0.05f;
        var from = eye;
        for (float left = range; left > 0; left = range - Vector3.Distance(eye, from))
        {
            if (!Physics.Ray(from, look, left, out hit, Takable | Layers.Mask(Layers.Scene))) return false;
            if (!IsHisOwn(hit.Object)) return true;
            from = hit.Point + look * past;
        }
        hit = default;
        return false;
    }

    /// <summary>
    /// How far away somebody's head or trunk is under the crosshair: what stands behind him isn't meant. While he is calm no ray meets him.
    /// </summary>
    private float? Somebody(float before)
    {
        float? nearest = null;
        foreach (var body in Bipedal.Known)
        {
            if (body is PlayerBip or EnemyBip { isDead: true } || !body.Exists() || !body.Object.IsActive) continue;
            foreach (var (part, radius) in body.AimPoints)
            {
                var way = new BlowAim(part).Center - eye;
                float ahead = Vector3.Dot(way, look);
                if (ahead > 0 && ahead < Math.Min(before, nearest ?? before) && (way - look * ahead).Length() < radius) nearest = ahead;
            }
        }
        return nearest;
    }

    private GrabbableEntity? LyingOn(GrabbableEntity tray, float away)
    {
        var (grips, cone) = (tray.grabPoints.GetGrabPoints(hand), LyingCone);
        for (int i = 0; i < grips.Count; i++) cone = MathF.Min(cone, DeskAim.Angle(grips[i].Position - eye, look));
        return Nearest(cone, away + Beyond, thing => LiesOn(thing, tray));
    }

    /// <param name="cone">So far beside the crosshair its nearest edge may be.</param>
    /// <param name="farthest">From the eye, for things.</param>
    private GrabbableEntity? Nearest(float cone, float farthest, Predicate<GrabbableEntity>? isMeant = null)
    {
        float best = float.MaxValue;
        GrabbableEntity? found = null;
        var all = GrabbableEntity.Known;
        for (int i = 0; i < all.Count; i++)
        {
            if (!IsFree(all[i]) || Vector3.DistanceSquared(all[i].Object.Position, eye) > Range * Range) continue;
            var (edge, way) = Off(eye, look, all[i], cone);
            float distance = way.Length(), score = edge + distance * 0.003f;
            if (edge > cone || score >= best || distance > farthest && all[i].GrabType == GrabbableEntity.GrabbableType.Object) continue;
            if (!MayBeTaken(all[i]) || isMeant?.Invoke(all[i]) == false) continue;
            bool isCovered = IsBehindScenery(way);
            if (!all[i].onlyGrabTriggers && !IsNear(all[i])) continue;
            var grips = all[i].grabPoints.GetGrabPoints(hand);
            for (int g = 0; g < grips.Count; g++)
            {
                var grip = grips[g].Position;
                if (!DeskAim.IsHidden(eye, grip) && (!isCovered || DeskAim.Angle(grip - eye, look) < cone) && canReach(all[i], grip))
                    (best, found) = (score, all[i]);
            }
        }
        return found;
    }

    /// <summary>How far beside the crosshair its nearest edge is, in radians, and the way there.</summary>
    private static (float Edge, Vector3 Way) Off(Vector3 eye, Vector3 look, GrabbableEntity thing, float cone)
    {
        var best = (Edge: float.MaxValue, Way: new Vector3(float.MaxValue, 0, 0));
        foreach (var collider in thing.colliders)
        {
            if (!collider.Exists() || !collider.Enabled || collider.IsTrigger && !thing.onlyGrabTriggers) continue;
            var box = collider.Bounds;
            var middle = box.Center - eye;
            float ahead = Vector3.Dot(middle, look);
            if (ahead <= 0 || DeskAim.Angle(middle, look) - MathF.Asin(MathF.Min(1, box.Size.Length() / 2 / middle.Length())) > cone) continue;
            var way = collider.ClosestPoint(eye + look * ahead) - eye;
            float edge = DeskAim.Angle(way, look);
            if (edge < best.Edge) best = (edge, way);
        }
        return best;
    }

    /// <summary>A drawer reaches far into its desk: whoever looks at the top of that doesn't mean it.</summary>
    private bool IsBehindScenery(Vector3 way) => Physics.Ray(eye, Vector3.Normalize(way), way.Length() - 0.05f, out _, Layers.Mask(Layers.Scene));

    private bool HasGripWithin(GrabbableEntity thing)
    {
        var grips = thing.grabPoints.GetGrabPoints(hand);
        for (int i = 0; i < grips.Count; i++)
            if (canReach(thing, grips[i].Position)) return true;
        return false;
    }

    private bool IsNear(GrabbableEntity thing)
    {
        if (!knowsWhatIsNear) Physics.OverlapSphere(eye, Range, near, Takable);
        knowsWhatIsNear = true;
        foreach (var collider in near)
            if (collider.Object.GetAbove<GrabbableEntity>() == thing) return true;
        return false;
    }

    /// <summary>One runs to him: from his feet his head is farther than any thing could be.</summary>
    private GrabbableEntity? FriendWithin() => FallenFriend(eye, look, FartherRange) is { } friend && HasGripWithin(friend) ? friend : null;

    /// <summary>Or close before him. What is only under his hand is beside him.</summary>
    private static bool LiesOnHim(GrabbableEntity thing, GrabbableEntity friend)
    {
        const float Gap = 0.7f; // units: what stands so close to him is only in the way
        foreach (var limb in friend.Get<CWRigidBody>()!.ownerBipedal!.cwRigidBodies)
        {
            if (limb.IsArm || limb.IsHand || limb.IsFoot || limb.Get<Collider>() is not { } flesh) continue;
            foreach (var solid in thing.colliders)
            {
                if (!solid.Exists() || solid.IsTrigger) continue;
                var near = solid.ClosestPoint(flesh.Bounds.Center);
                if (Vector3.Distance(near, flesh.ClosestPoint(near)) < Gap) return true;
            }
        }
        return false;
    }

    /// <summary>He is large and lies any way: near one of his limbs is near enough.</summary>
    private static GrabbableEntity? FallenFriend(Vector3 eye, Vector3 look, float range)
    {
        if (!GameGlobeData.isNetwork) return null;
        foreach (var body in Bipedal.Known)
        {
            if (body is not PlayerBip { isNetworked: true, isFallDown: true, marionette: { } limbs } || !body.Exists()) continue;
            foreach (var limb in limbs.Muscles)
            {
                var place = limb.Body.Object.Position;
                if (Vector3.Distance(place, eye) < range && DeskAim.Angle(place - eye, look) < FriendCone && !DeskAim.IsHidden(eye, place)
                    && ChestGrip.Of(limb.Body.Object) is { } chest && MayBeTaken(chest)) return chest;
            }
        }
        return null;
    }

    private static Predicate<GrabbableEntity> IsSmallerThan(GrabbableEntity other) => thing => LengthOf(thing) < LengthOf(other);

    /// <summary>What stands on a tray, and not what stands beside it.</summary>
    private static bool LiesOn(GrabbableEntity thing, GrabbableEntity tray)
    {
        const float gap = 0.15f;
        if (thing == tray || LengthOf(thing) * Smaller > LengthOf(tray)) return false;
        foreach (var solid in thing.colliders)
        {
            if (!solid.Exists() || solid.IsTrigger) continue;
            var foot = solid.Bounds.Center with { Y = solid.Bounds.Min.Y - gap / 2 };
            foreach (var top in tray.colliders)
                if (top.Exists() && !top.IsTrigger && IsAbove(foot, top.Bounds) && Vector3.Distance(top.ClosestPoint(foot), foot) < gap) return true;
        }
        return false;

        static bool IsAbove(Vector3 foot, Bounds top) => foot.X > top.Min.X && foot.X < top.Max.X && foot.Z > top.Min.Z && foot.Z < top.Max.Z;
    }

    private static float LengthOf(GrabbableEntity thing)
    {
        float longest = 0;
        foreach (var collider in thing.colliders) longest = MathF.Max(longest, collider.Bounds.Size.Length());
        return longest;
    }

    private static bool IsHisOwn(SceneObject seen) => seen.Get<CWRigidBody>()?.ownerBipedal is PlayerBip { isNetworked: false }
        || IsOnOwnHead(seen.GetAbove<BaseWearable>()) || seen.GetAbove<GrabbableEntity>()?.GetCurrentEntityGrabber()?.playerBip is { isNetworked: false };

    private static bool MayBeTaken(GrabbableEntity thing) => IsFree(thing) && !IsOnOwnHead(thing.Get<BaseWearable>());

    private static bool IsFree(GrabbableEntity thing) =>
        thing is { isEnabled: true, isGrabbable: true, IsGrabbed: false } and not { enemyBip: { IsFlying: true } };

    /// <summary>He looks through his glasses and past his nose, not at them.</summary>
    private static bool IsOnOwnHead(BaseWearable? thing) => thing is { isBeingWorn: true, currentCharacter: PlayerBip { isNetworked: false } };
}
