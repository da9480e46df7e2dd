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

    /// <summary>Radians. If what he looks at can't be had, he hardly means its neighbour.</summary>
    private const float GrabCone = 14 * MathF.PI / 180, NarrowCone = 5 * MathF.PI / 180;

    /// <summary>Radians. What lies on a tray is meant, not the tray, unless one looks at its bare middle, or rather at where the tray itself is held.</summary>
    private const float LyingCone = 4 * MathF.PI / 180;

    private const float Smaller = 1.6f; // times: so much longer is what carries it

    private const float GrabRange = 6.5f; // from the eye; DeskReach decides

    private const float FartherRange = 8.8f; // four units beyond the longest reach
    private const float Roughly = 0.1f; // a bottle over there is thin

    private static readonly uint Takable = Layers.Mask(Layers.Default, Layers.PropsLayer, Layers.EnemyRole, Layers.PlayerRole, Layers.Darts);
    private const float BeyondGlasses = 0.4f;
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

    /// <summary>The thing or body part near the crosshair that the hand can get, with nothing in between.</summary>
    /// <param name="canReach">Asked for a thing's grip and its place in the world.</param>
    public GrabbableEntity? Thing(Vector3 eye, Vector3 look, PlayerHand hand, Func<GrabbableEntity, Vector3, bool> canReach)
    {
        // A large thing is meant wherever one looks at it, not only at its grip.
        bool sees = Physics.Ray(eye, look, GrabRange, out var hit, Takable | Layers.Mask(Layers.Scene));
        if (sees && IsOnOwnHead(hit.Object.GetAbove<BaseWearable>()))
            sees = Physics.Ray(eye + look * BeyondGlasses, look, GrabRange, out hit, Takable | Layers.Mask(Layers.Scene));
        var seen = sees ? hit.Object.GetAbove<GrabbableEntity>() ?? ChestGrip.Of(hit.Object) : null;
        if (seen is not null && MayBeTaken(seen) && HasGripWithin(seen, hand, canReach))
        {
            if (seen.GrabType != GrabbableEntity.GrabbableType.Object) return seen;
            var (grips, cone) = (seen.grabPoints.GetGrabPoints(hand), LyingCone);
            for (int i = 0; i < grips.Count; i++) cone = MathF.Min(cone, Angle(grips[i].Position - eye, look));
            return Nearest(eye, look, hand, canReach, cone, seen, before: hit.Distance) ?? seen;
        }
        return Nearest(eye, look, hand, canReach, seen is null ? GrabCone : NarrowCone, seen)
            ?? (FallenFriend(eye, look, GrabRange) is { } friend && HasGripWithin(friend, hand, canReach) ? friend : null);
    }

    /// <param name="before">So far away is what it lies on, if it has to lie there.</param>
    private GrabbableEntity? Nearest(Vector3 eye, Vector3 look, PlayerHand hand, Func<GrabbableEntity, Vector3, bool> canReach, float cone,
        GrabbableEntity? seen, float? before = null)
    {
        const float deep = 0.3f; // what lies there may have its grip a little behind the point that is looked at
        float widest = MathF.Cos(cone), best = float.MaxValue;
        GrabbableEntity? found = null;
        bool hasLooked = false;
        var all = GrabbableEntity.Known;
        for (int i = 0; i < all.Count; i++)
        {
            if (all[i] == seen || !IsFree(all[i])) continue;
            var grips = all[i].grabPoints.GetGrabPoints(hand);
            for (int g = 0; g < grips.Count; g++)
            {
                var place = grips[g].Position;
                var way = place - eye;
                float distance = way.Length();
                if (distance > (before + deep ?? GrabRange) || Vector3.Dot(way, look) < distance * widest) continue;
                if (before is not null && LengthOf(all[i]) * Smaller > LengthOf(seen!)) continue;
                float score = Angle(way, look) + distance * 0.01f;
                if (score >= best || !MayBeTaken(all[i])) continue;
                if (!hasLooked) Physics.OverlapSphere(eye, GrabRange, near, Takable);
                hasLooked = true;
                if ((all[i].onlyGrabTriggers || IsNear(all[i])) && !IsHidden(eye, place) && canReach(all[i], place)) (best, found) = (score, all[i]);
            }
        }
        return found;
    }

    /// <summary>The thing under the crosshair, or the friend who lies there, if it could be had from nearer.</summary>
    public static GrabbableEntity? Farther(Vector3 eye, Vector3 look) =>
        Physics.SphereCast(eye, Roughly, look, FartherRange, out var hit, Layers.Mask(Layers.Default, Layers.PropsLayer))
        && hit.Object.GetAbove<GrabbableEntity>() is { GrabType: GrabbableEntity.GrabbableType.Object } thing && MayBeTaken(thing) && !IsHidden(eye, hit.Point)
        ? thing : FallenFriend(eye, look, FartherRange);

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
                if (Vector3.Distance(place, eye) < range && Angle(place - eye, look) < GrabCone && !IsHidden(eye, place)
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
