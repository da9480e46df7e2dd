namespace LastOrders;

/// <summary>
/// What the player means when he looks roughly at it: whom or what a blow is for, and the thing that a hand shall take.
/// </summary>
internal sealed class DeskAim
{
    /// <summary>Radians. A blow bends by less than a head's width; more help would hit what was plainly not aimed at.</summary>
    private const float BlowCone = 9 * MathF.PI / 180;

    private const float FaceRadius = 0.4f; // units
    private const float Beside = 1;        // units that a part of a machine may be farther away than its mark

    /// <summary>Radians from the edge of a thing. If he looks at somebody or something, he hardly means its neighbour.</summary>
    private const float GrabCone = 9 * MathF.PI / 180, NarrowCone = 3 * MathF.PI / 180;

    /// <summary>Units. So much nearer than what the crosshair lies on is what he has narrowly missed.</summary>
    private const float Before = 0.8f;

    /// <summary>Units that what lies there may be behind the point that is looked at.</summary>
    private const float Beyond = 0.12f;

    /// <summary>Radians. What lies on a tray is meant, not the tray, unless one looks at its bare middle, or rather at where the tray itself is held.</summary>
    private const float LyingCone = 3 * MathF.PI / 180;

    private const float FriendCone = 14 * MathF.PI / 180;

    private const float Smaller = 1.6f; // times: so much longer is what carries it

    private const float GrabRange = 6.5f; // from the eye; DeskReach decides

    private const float FartherRange = 8.8f; // four units beyond the longest reach
    private const float FriendRange = 30; // across a bar: he waits for help
    private const float Roughly = 0.1f; // a bottle over there is thin

    private static readonly uint Takable = Layers.Mask(Layers.Default, Layers.PropsLayer, Layers.EnemyRole, Layers.PlayerRole, Layers.Darts);
    private readonly List<Collider> near = [];

    /// <summary>The head, chest, belly or mark whose edge is nearest to the crosshair; where there is none, the pane under it.</summary>
    public static BlowAim? Blow(Vector3 eye, Vector3 look, float reach)
    {
        BlowAim? found = null;
        float best = float.MaxValue;
        foreach (var body in Bipedal.Known)
        {
            if (body is PlayerBip || !body.Exists() || !body.Object.IsActive) continue;
            foreach (var (part, radius) in body.AimPoints) Consider(new BlowAim(part), radius);
        }
        foreach (var mark in StrikeTarget.Known) Consider(new BlowAim(null, mark), mark.radius);
        return found ?? Friend(eye, look, reach) ?? Machine(eye, look, reach) ?? Pane(eye, look, reach);

        void Consider(BlowAim aim, float radius)
        {
            var way = aim.Center - eye;
            float distance = way.Length();
            if (distance - radius > reach || distance < 0.1f) return;
            float angle = Angle(way, look);
            float edge = Math.Max(0, angle - MathF.Asin(Math.Min(1, radius / distance)));
            float score = edge + angle * 0.25f + distance * 0.02f;
            if (edge <= BlowCone && score < best) (best, found) = (score, aim);
        }
    }

    /// <summary>In a brawl friends stand everywhere: one of them is meant only if there is nobody else, and by his face under the crosshair.</summary>
    private static BlowAim? Friend(Vector3 eye, Vector3 look, float reach)
    {
        foreach (var body in Bipedal.Known)
        {
            if (body is not PlayerBip { isNetworked: true, isFallDown: false } || !body.Exists() || body.controller?.head is not { } head) continue;
            var aim = new BlowAim(head);
            var way = aim.Center - eye;
            if (way.Length() - FaceRadius < reach && Vector3.Cross(way, look).Length() < FaceRadius && Vector3.Dot(way, look) > 0) return aim;
        }
        return null;
    }

    /// <summary>The mark of what he looks at, be it above or below his eyes.</summary>
    private static BlowAim? Machine(Vector3 eye, Vector3 look, float reach)
    {
        foreach (var mark in StrikeTarget.Known)
            if (mark.of.Exists() && Vector3.Distance(eye, mark.Center) - mark.radius < reach
                && Physics.Ray(eye, look, reach + Beside, out var seen, Layers.Mask(Layers.Default, Layers.Scene, Layers.PropsLayer))
                && seen.Object.IsPartOf(mark.of)) return new BlowAim(null, mark);
        return null;
    }

    private static BlowAim? Pane(Vector3 eye, Vector3 look, float reach) =>
        Physics.Ray(eye, look, reach, out var hit, Layers.Mask(Layers.Default, Layers.Scene, Layers.PropsLayer))
        && hit.Object.GetAbove<StaticDestructibleObject>() is { hasExploded: false } pane ? new BlowAim(null, Pane: pane, Place: hit.Point) : null;

    /// <summary>The middle of a thing under the crosshair that can be knocked about or broken.</summary>
    /// <param name="from">Units from the eye: nearer hangs what he swings.</param>
    public static Vector3? Loose(Vector3 eye, Vector3 look, float from, float reach) =>
        reach > from && Physics.SphereCast(eye + look * from, Roughly, look, reach - from, out var hit, Layers.Mask(Layers.Default, Layers.PropsLayer))
        && hit.Body is not null && hit.Object.GetAbove<objectController>() is { isGrabbed: false } && !IsHidden(eye, hit.Point)
        ? hit.Collider.Bounds.Center : null;

    /// <summary>
    /// What the crosshair lies on, if the hand can get it. Beside it only what plainly stands before it, or lies on it, is meant; something
    /// near the crosshair is taken where that lies on nothing that could be had.
    /// </summary>
    /// <param name="canReach">Asked for a thing's grip and its place in the world.</param>
    public GrabbableEntity? Thing(Vector3 eye, Vector3 look, PlayerHand hand, Func<GrabbableEntity, Vector3, bool> canReach)
    {
        bool sees = Sees(eye, look, out var hit);
        float away = sees ? Vector3.Distance(eye, hit.Point) : GrabRange;
        var seen = sees ? hit.Object.GetAbove<GrabbableEntity>() ?? ChestGrip.Of(hit.Object) : null;
        bool isThing = seen is { GrabType: GrabbableEntity.GrabbableType.Object }, isMeant = seen is not null && MayBeTaken(seen);
        if (isMeant && !isThing && HasGripWithin(seen!, hand, canReach)) return seen;
        float? somebody = sees && hit.Object.Has<CWRigidBody>() ? away : Somebody(eye, look, away);
        if (isMeant && isThing && somebody is null && HasGripWithin(seen!, hand, canReach))
        {
            var (grips, cone) = (seen!.grabPoints.GetGrabPoints(hand), LyingCone);
            for (int i = 0; i < grips.Count; i++) cone = MathF.Min(cone, Angle(grips[i].Position - eye, look));
            return Nearest(eye, look, hand, canReach, cone, away + Beyond, thing => LiesOn(thing, seen)) ?? seen;
        }
        if (somebody is { } before) return Nearest(eye, look, hand, canReach, NarrowCone, before, null);
        if (isMeant && isThing) return Nearest(eye, look, hand, canReach, NarrowCone, away - Before, null);
        return Nearest(eye, look, hand, canReach, seen is null ? GrabCone : NarrowCone, GrabRange, null)
            ?? (FallenFriend(eye, look, GrabRange) is { } friend && HasGripWithin(friend, hand, canReach) ? friend : null);
    }

    /// <summary>
    /// How far away somebody's head or trunk is under the crosshair: what stands behind him isn't meant. While he is calm no ray meets him.
    /// </summary>
    private static float? Somebody(Vector3 eye, Vector3 look, float before)
    {
        float? nearest = null;
        foreach (var body in Bipedal.Known)
        {
            if (body is PlayerBip || !body.Exists() || !body.Object.IsActive) continue;
            foreach (var (part, radius) in body.AimPoints)
            {
                var way = new BlowAim(part).Center - eye;
                float ahead = Vector3.Dot(way, look);
                if (ahead > 0 && ahead < Math.Min(before, nearest ?? before) && (way - look * ahead).Length() < radius) nearest = ahead;
            }
        }
        return nearest;
    }

    /// <summary>The first thing under the crosshair, past his own arms, his glasses, and what he holds.</summary>
    private static bool Sees(Vector3 eye, Vector3 look, out RayHit hit)
    {
        const float past = 0.05f;
        var from = eye;
        for (float left = GrabRange; left > 0; left = GrabRange - Vector3.Distance(eye, from))
        {
            if (!Physics.Ray(from, look, left, out hit, Takable | Layers.Mask(Layers.Scene))) return false;
            if (!IsHisOwn(hit.Object)) return true;
            from = hit.Point + look * past;
        }
        hit = default;
        return false;
    }

    private static bool IsHisOwn(SceneObject seen) => seen.Get<CWRigidBody>()?.ownerBipedal is PlayerBip { isNetworked: false }
        || IsOnOwnHead(seen.GetAbove<BaseWearable>()) || seen.GetAbove<GrabbableEntity>()?.GetCurrentEntityGrabber()?.playerBip is { isNetworked: false };

    /// <param name="cone">So far beside the crosshair its nearest edge may be.</param>
    /// <param name="farthest">From the eye, for things.</param>
    private GrabbableEntity? Nearest(Vector3 eye, Vector3 look, PlayerHand hand, Func<GrabbableEntity, Vector3, bool> canReach, float cone, float farthest,
        Predicate<GrabbableEntity>? isMeant)
    {
        float best = float.MaxValue;
        GrabbableEntity? found = null;
        bool hasLooked = false;
        var all = GrabbableEntity.Known;
        for (int i = 0; i < all.Count; i++)
        {
            if (!IsFree(all[i]) || Vector3.DistanceSquared(all[i].Object.Position, eye) > GrabRange * GrabRange) continue;
            var (edge, way) = Off(all[i], eye, look, cone);
            float distance = way.Length(), score = edge + distance * 0.003f;
            if (edge > cone || score >= best || distance > farthest && all[i].GrabType == GrabbableEntity.GrabbableType.Object) continue;
            if (!MayBeTaken(all[i]) || isMeant?.Invoke(all[i]) == false) continue;
            bool isCovered = IsBehindScenery(eye, way);
            if (!hasLooked) Physics.OverlapSphere(eye, GrabRange, near, Takable);
            hasLooked = true;
            if (!all[i].onlyGrabTriggers && !IsNear(all[i])) continue;
            var grips = all[i].grabPoints.GetGrabPoints(hand);
            for (int g = 0; g < grips.Count; g++)
                if (!IsHidden(eye, grips[g].Position) && (!isCovered || Angle(grips[g].Position - eye, look) < cone) && canReach(all[i], grips[g].Position))
                    (best, found) = (score, all[i]);
        }
        return found;
    }

    /// <summary>A drawer reaches far into its desk: whoever looks at the top of that doesn't mean it.</summary>
    private static bool IsBehindScenery(Vector3 eye, Vector3 way) =>
        Physics.Ray(eye, Vector3.Normalize(way), way.Length() - 0.05f, out _, Layers.Mask(Layers.Scene));

    /// <summary>How far beside the crosshair its nearest edge is, in radians, and the way there.</summary>
    private static (float Edge, Vector3 Way) Off(GrabbableEntity thing, Vector3 eye, Vector3 look, float cone)
    {
        var best = (Edge: float.MaxValue, Way: new Vector3(float.MaxValue, 0, 0));
        foreach (var collider in thing.colliders)
        {
            if (!collider.Exists() || !collider.Enabled || collider.IsTrigger && !thing.onlyGrabTriggers) continue;
            var box = collider.Bounds;
            var middle = box.Center - eye;
            float ahead = Vector3.Dot(middle, look);
            if (ahead <= 0 || Angle(middle, look) - MathF.Asin(MathF.Min(1, box.Size.Length() / 2 / middle.Length())) > cone) continue;
            var way = collider.ClosestPoint(eye + look * ahead) - eye;
            float edge = Angle(way, look);
            if (edge < best.Edge) best = (edge, way);
        }
        return best;
    }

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

    /// <summary>The thing under the crosshair, or the friend who lies there, if it could be had from nearer.</summary>
    public static GrabbableEntity? Farther(Vector3 eye, Vector3 look) =>
        Physics.SphereCast(eye, Roughly, look, FartherRange, out var hit, Layers.Mask(Layers.Default, Layers.PropsLayer))
        && hit.Object.GetAbove<GrabbableEntity>() is { GrabType: GrabbableEntity.GrabbableType.Object } thing && MayBeTaken(thing) && !IsHidden(eye, hit.Point)
        ? thing : FallenFriend(eye, look, FriendRange);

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
                if (Vector3.Distance(place, eye) < range && Angle(place - eye, look) < FriendCone && !IsHidden(eye, place)
                    && ChestGrip.Of(limb.Body.Object) is { } chest && MayBeTaken(chest)) return chest;
            }
        }
        return null;
    }

    private static bool MayBeTaken(GrabbableEntity thing) => IsFree(thing) && !IsOnOwnHead(thing.Get<BaseWearable>());

    private static bool IsFree(GrabbableEntity thing) => thing is { isEnabled: true, isGrabbable: true, IsGrabbed: false };

    /// <summary>He looks through his glasses and past his nose, not at them.</summary>
    private static bool IsOnOwnHead(BaseWearable? thing) => thing is { isBeingWorn: true, currentCharacter: PlayerBip { isNetworked: false } };

    private static float LengthOf(GrabbableEntity thing)
    {
        float longest = 0;
        foreach (var collider in thing.colliders) longest = MathF.Max(longest, collider.Bounds.Size.Length());
        return longest;
    }

    private static bool HasGripWithin(GrabbableEntity thing, PlayerHand hand, Func<GrabbableEntity, Vector3, bool> canReach)
    {
        var grips = thing.grabPoints.GetGrabPoints(hand);
        for (int i = 0; i < grips.Count; i++)
            if (canReach(thing, grips[i].Position)) return true;
        return false;
    }

    private bool IsNear(GrabbableEntity thing)
    {
        foreach (var collider in near)
            if (collider.Object.GetAbove<GrabbableEntity>() == thing) return true;
        return false;
    }

    private static bool IsHidden(Vector3 eye, Vector3 point) =>
        Physics.Line(eye, Vector3.Lerp(eye, point, 0.92f), out _, Layers.Mask(Layers.Scene));

    private static float Angle(Vector3 way, Vector3 look) => MathF.Acos(Math.Clamp(Vector3.Dot(Vector3.Normalize(way), look), -1, 1));
}
