namespace LastOrders;

/// <summary>Whoever and whatever stands between him and his eyes isn't in the picture until it has gone on: a wedding guest, a suitcase.</summary>
public sealed partial class KnockOutView
{
    private const float Hiding = 0.25f;                // of him, from which on they are left out, each until he hides nothing any more
    private const float Beside = 1, Touching = 0.4f;   // units from him: what lies about where he has landed; he still flies among them
    private const int InARow = 4;                      // things, one behind the other

    private readonly LiveView[] curtains =
        [.. Scenes.FindAll<LiveView>().Where(static view => IsCurtain(view.Bounds.Size) && view.Object.GetAbove<RigidBody>() is null)];
    private readonly List<SceneObject> leftOut = [];
    private readonly Dictionary<SceneObject, int> hiding = []; // how many of his limbs

    /// <summary>What would hide him from himself all the same. Curtains and cords, too: somebody has pulled them along, or he lies among them.</summary>
    public static IEnumerable<View> Veils => GameManager.instance.OrNull() is not { playerBip: { isFallDown: true } player } night ? []
        : night.KnockOut.ownFall is { } fall ? fall.curtains.Where(fall.Hides).Concat(fall.ViewsLeftOut)
        : player.Object.Root.GetAllBelow<View>(); // struck from behind, he falls through his own eyes

    private IEnumerable<View> ViewsLeftOut => isHis ? [] : leftOut.Where(static one => one.Exists()).SelectMany(static one => one.GetAllBelow<View>());

    /// <summary>Or a cord: a string of flags across the room hides nobody.</summary>
    private static bool IsCurtain(Vector3 size) => size.Y > 2.5f && size.Y > Math.Max(size.X, size.Z);

    private bool Hides(View curtain)
    {
        const float Room = 0.8f, Step = 0.3f; // units round the eyes, and on the way to him
        if (!curtain.Exists()) return false;
        var (eye, way) = (Eye, middle - Eye);
        if (Vector3.Distance(Vector3.Clamp(eye, curtain.Bounds.Min, curtain.Bounds.Max), eye) < Room) return true;
        float far = way.Length();
        for (float along = 0; along < far; along += Step)
            if (curtain.Bounds.Contains(eye + way * (along / far))) return true;
        return false;
    }

    /// <summary>Friends stay: they come to help.</summary>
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
                if (other is not PlayerBip && other.Exists() && Lookout.IsBehind(part, eye, other)) Count(other.Object.Root);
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
            if (Lookout.IsLight(hit.Collider)) Count(hit.Object);
            since += hit.Distance + 0.3f;
        }
    }
}
