namespace LastOrders;

/// <summary>Whom or what a blow is for, when the player looks roughly at it.</summary>
internal static class DeskAim
{
    /// <summary>Radians. A blow bends by less than a head's width; more help would hit what was plainly not aimed at.</summary>
    private const float BlowCone = 9 * MathF.PI / 180;

    private const float FaceRadius = 0.4f, Chin = 0.15f; // units; who is smaller looks there
    private const float Roughly = 0.1f; // a bottle over there is thin

    /// <summary>The head, chest, belly or mark whose edge is nearest to the crosshair; where there is none, the pane under it.</summary>
    public static BlowAim? Blow(Vector3 eye, Vector3 look, float reach)
    {
        BlowAim? found = null;
        float best = float.MaxValue;
        bool isFight = Fray.HasFoe;
        foreach (var body in Bipedal.Known)
        {
            if (body is PlayerBip || !body.Exists() || !body.Object.IsActive) continue;
            float cone = isFight && body is EnemyBip { isFemale: true } ? 0 : BlowCone; // nobody's fist looks for a woman who walks by
            foreach (var (part, radius) in body.AimPoints) Consider(new BlowAim(part), radius, cone);
        }
        foreach (var mark in StrikeTarget.Known) Consider(new BlowAim(null, mark), mark.radius, BlowCone);
        return found ?? Friend(eye, look, reach) ?? Pane(eye, look, reach);

        void Consider(BlowAim aim, float radius, float cone)
        {
            var way = aim.Center - eye;
            float distance = way.Length();
            if (distance - radius > reach || distance < 0.1f) return;
            float angle = Angle(way, look);
            float edge = Math.Max(0, angle - MathF.Asin(Math.Min(1, radius / distance)));
            float score = edge + angle * 0.25f + distance * 0.02f;
            if (edge <= cone && score < best) (best, found) = (score, aim);
        }
    }

    /// <summary>
    /// Whom a throw is for, or a hand: whoever is under the crosshair, or beside it by less than half his width, and not the wall behind him. While he is
    /// calm no ray meets him, and he sways.
    /// </summary>
    /// <param name="reach">Units to what a ray meets.</param>
    /// <param name="beside">Units from somebody's edge.</param>
    public static BlowAim? Somebody(Vector3 eye, Vector3 look, float reach, float beside = 0.35f)
    {
        const float Nearest = 1.5f; // units: nearer is whom the player holds
        const float Behind = 1;     // what stands so near to somebody may be meant
        BlowAim? found = null;
        float best = beside;
        foreach (var body in Bipedal.Known)
        {
            if (body is PlayerBip { isNetworked: false } or EnemyBip { playerHoldingID: "self" }) continue;
            if (!body.Exists() || !(body.Object.IsActive || IsParked(body))) continue;
            foreach (var (part, radius) in body.AimPoints)
            {
                var aim = new BlowAim(part);
                var way = aim.Center - eye;
                float ahead = Vector3.Dot(way, look), off = Vector3.Cross(way, look).Length() - radius;
                if (ahead > Nearest && ahead + (off > 0 ? Behind : 0) < reach && off < best && !IsHidden(eye, aim.Center)) (best, found) = (off, aim);
            }
        }
        return found;
    }

    /// <summary>Somebody who can still be beaten is within reach, even if the player looks past him or over his head.</summary>
    public static bool IsAnybodyBefore(Vector3 eye, Vector3 look, float reach)
    {
        const float InThePicture = 50 * MathF.PI / 180; // to either side
        foreach (var body in Bipedal.Known)
        {
            if (body is PlayerBip || !body.Exists() || body.isDead || !(body.Object.IsActive || IsParked(body))) continue;
            foreach (var (part, radius) in body.AimPoints)
                if (new BlowAim(part).Center - eye is var way && way.Length() - radius < reach
                    && Angle(way with { Y = 0 }, look with { Y = 0 }) < InThePicture) return true;
        }
        return false;
    }

    /// <summary>A patron stands or sits some way off, and only his picture moves.</summary>
    private static bool IsParked(Bipedal body) => body.disabledCharacterColliderObject.OrNull() is { IsActive: true };

    /// <summary>In a brawl friends stand everywhere: one of them is meant only if there is nobody else, and by his face under the crosshair.</summary>
    private static BlowAim? Friend(Vector3 eye, Vector3 look, float reach)
    {
        foreach (var body in Bipedal.Known)
        {
            if (body is not PlayerBip { isNetworked: true, isFallDown: false } || !body.Exists() || body.controller?.head is not { } head) continue;
            var aim = new BlowAim(head);
            var way = aim.Center - eye;
            if (way.Length() - FaceRadius < reach && Vector3.Cross(way, look).Length() < FaceRadius + Chin && Vector3.Dot(way, look) > 0) return aim;
        }
        return null;
    }

    private static BlowAim? Pane(Vector3 eye, Vector3 look, float reach) =>
        Physics.Ray(eye, look, reach, out var hit, Layers.Mask(Layers.Default, Layers.Scene, Layers.PropsLayer))
        && hit.Object.GetAbove<StaticDestructibleObject>() is { hasExploded: false } pane ? new BlowAim(null, Pane: pane, Place: hit.Point) : null;

    /// <summary>The middle of a thing under the crosshair that can be knocked about or broken.</summary>
    /// <param name="from">Units from the eye: nearer hangs what the player swings.</param>
    public static Vector3? Loose(Vector3 eye, Vector3 look, float from, float reach) =>
        reach > from && Physics.SphereCast(eye + look * from, Roughly, look, reach - from, out var hit, Layers.Mask(Layers.Default, Layers.PropsLayer))
        && hit.Body is not null && hit.Object.GetAbove<objectController>() is { isGrabbed: false } && !IsHidden(eye, hit.Point)
        ? hit.Collider.Bounds.Center : null;

    internal static bool IsHidden(Vector3 eye, Vector3 point) =>
        Physics.Line(eye, Vector3.Lerp(eye, point, 0.92f), out _, Layers.Mask(Layers.Scene));

    internal static float Angle(Vector3 way, Vector3 look) => MathF.Acos(Math.Clamp(Vector3.Dot(Vector3.Normalize(way), look), -1, 1));
}
