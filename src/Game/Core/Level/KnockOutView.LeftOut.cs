namespace LastOrders;

/// <summary>Whoever and whatever stands between him and his eyes isn't in the picture until it has gone on: a wedding guest, a suitcase.</summary>
public sealed partial class KnockOutView
{
    private const float Hiding = 0.25f;  // of him, from which on they are left out, each until he hides nothing any more
    private const float Carried = 10;    // kilograms: whatever is heavier has other things on it, which would float
    private const float Touching = 0.4f; // units from him: he still stands among them
    private const int InARow = 4;        // things, one behind the other

    private readonly List<SceneObject> leftOut = [];
    private readonly Dictionary<SceneObject, int> hiding = []; // how many of his limbs

    private IEnumerable<View> ViewsLeftOut => isHis ? [] : leftOut.Where(static one => one.Exists()).SelectMany(static one => one.GetAllBelow<View>());

    /// <summary>Friends stay: they come to help.</summary>
    private static bool CanBeLeftOut(Bipedal other) => other is not PlayerBip;

    private static bool CanBeLeftOut(Collider thing) => thing.Body is { IsKinematic: false, Mass: < Carried };

    private void LeaveOutWhoHidesHim()
    {
        hiding.Clear();
        int limbs = 0;
        var eye = Eye;
        foreach (var limb in fallen.cwRigidBodies)
        {
            limbs++;
            var part = limb.Object.Position;
            foreach (var other in Bipedal.Known)
                if (other != fallen && other.Exists() && CanBeLeftOut(other) && IsBehind(part, eye, other)) Count(other.Object.Root);
            CountThings(eye, part);
        }
        leftOut.RemoveAll(one => !one.Exists() || !hiding.ContainsKey(one));
        int hidden = hiding.Sum(one => leftOut.Contains(one.Key) ? 0 : one.Value);
        if (hidden > limbs * Hiding) leftOut.AddRange(hiding.Where(one => one.Value > 1 && !leftOut.Contains(one.Key)).Select(static one => one.Key));
    }

    private void Count(SceneObject one) => hiding[one] = hiding.GetValueOrDefault(one) + 1;

    private void CountThings(Vector3 eye, Vector3 part)
    {
        var way = Vector3.Normalize(part - eye);
        float far = Vector3.Distance(eye, part) - (fallen.HasLanded ? Beside : Touching), since = 0;
        for (int i = 0; i < InARow && since < far; i++)
        {
            if (!Physics.Ray(eye + way * since, way, far - since, out var hit, Layers.Mask(Layers.PropsLayer, Layers.Debris))) return;
            if (CanBeLeftOut(hit.Collider)) Count(hit.Object);
            since += hit.Distance + 0.3f;
        }
    }

    /// <summary>From his soles to his crown he is as wide as his shoulders.</summary>
    private static bool IsBehind(Vector3 part, Vector3 eye, Bipedal other)
    {
        const float Wide = 0.6f; // units to each side
        var hips = other.GetRootPosition();
        var up = (other.controller?.head.OrNull()?.Object.Position ?? hips + 2 * Vector3.UnitY) - hips;
        Vector3 sight = part - eye, ahead = Vector3.Normalize(sight), across = Vector3.Cross(ahead, up);
        if (across.Length() < 0.1f) return false; // lies along it
        float aside = Vector3.Dot(hips - eye, Vector3.Normalize(across));
        if (MathF.Abs(aside) > Wide) return false;
        var above = Vector3.Cross(Vector3.Normalize(across), ahead); // where the line passes his spine, in shares of the way from hips to head
        float share = Vector3.Dot(eye - hips, above) / Vector3.Dot(up, above);
        float far = Vector3.Dot(hips + up * share - eye, ahead);
        return share is > -1.2f and < 1.3f && far > 0 && far < sight.Length() - Touching;
    }
}
