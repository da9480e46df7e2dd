using System.Runtime.CompilerServices;

namespace LastOrders;

/// <summary>
/// Lets swing what hangs from people: skirts, coat tails, aprons and long hair. It is found by where it lies on the body, so whoever is made
/// anew tomorrow has it, too.
/// </summary>
public static class LooseClothes
{
    /// <param name="Leads">Which corners are of the piece that goes around both legs, or else of the largest: aprons and robes go along with a skirt.</param>
    /// <param name="Thigh">How far it is outside of the segment in it.</param>
    private sealed record Hem(float[] Slack, bool[] Leads, bool IsApron, float Thigh);

    private sealed record Cut(Hem? Hem, float[]? Strands);

    private static readonly ConditionalWeakTable<Skin, Cut> known = []; // the next patron often wears the same

    /// <param name="model">Gets the parts that move it.</param>
    /// <param name="picture">Of a person.</param>
    public static void Hang(SceneObject model, SkinView picture)
    {
        var cut = known.GetValue(picture.Skin, static skin => new(HemOf(skin), Strands(skin)));
        if (cut.Hem is { } hem)
        {
            var cloth = new LooseSkin(picture, hem.Slack, leads: hem.Leads) { lying = 30, stout = hem.Thigh };
            if (hem.IsApron) (cloth.lying, cloth.sinks) = (1, 0.8f); // with more room it would slip up to the belly
            model.Add(cloth);
        }
        if (cut.Strands is { } strands) // that meets nothing: the back of a seat would push it out at the throat
            model.Add(new LooseSkin(picture, strands, spacing: 0.15f) { massPerArea = 0.4f, stiffness = 4, sinks = 0, farthest = 10, layers = 0 });
    }

    /// <summary>
    /// Whatever goes around both legs, or lies before them, farther down than trousers part: down to its hem, for stout thighs melt together in
    /// trousers, too.
    /// </summary>
    private static Hem? HemOf(Skin skin)
    {
        const float Parts = 0.4f, Begins = 0.1f, Rim = 0.12f, Swings = 0.6f; // shares of the thigh, and of what hangs
        const float Apron = 0.25f, Seam = 0.01f; // share of the thigh: below it a shirt's hem has to stay; and units: it has a seam
        if (PlaceOf(skin, "lUpperLeg") is not { Y: var hip } || PlaceOf(skin, "lLowerLeg") is not { Y: var knee }) return null;
        var (mesh, thigh) = (skin.Mesh, hip - knee);
        var pieces = new Pieces(mesh, "body");
        HashSet<int> front = [], back = []; // pieces that go from one leg to the other there
        Dictionary<int, float> ends = [], joined = []; // the lowest height of each piece, and the lowest at which it goes from one leg to the other
        foreach (var (a, b, c) in pieces.Triangles)
        {
            Vector3 p = mesh.Vertices[a].Position, q = mesh.Vertices[b].Position, r = mesh.Vertices[c].Position, low = Vector3.Min(p, Vector3.Min(q, r)),
                high = Vector3.Max(p, Vector3.Max(q, r));
            int piece = pieces.Of(a);
            ends[piece] = MathF.Min(ends.GetValueOrDefault(piece, hip), low.Y);
            if (low.X > Seam || high.X < -Seam) continue;
            joined[piece] = MathF.Min(joined.GetValueOrDefault(piece, hip), low.Y);
            if (low.Y < hip - thigh * Parts) (low.Z > 0 ? front : back).Add(piece);
        }
        bool Hangs(int piece) => joined.GetValueOrDefault(piece, hip) < hip - thigh * Parts && joined[piece] - ends[piece] < thigh * Rim;
        var hanging = ends.Keys.Where(Hangs).ToHashSet();
        if (hanging.Count == 0) return null;
        int leader = pieces.Triangles.CountBy(triangle => pieces.Of(triangle.A)).Where(piece => hanging.Contains(piece.Key))
            .MaxBy(piece => (front.Contains(piece.Key) && back.Contains(piece.Key), piece.Value)).Key;
        bool[] leads = [.. Enumerable.Range(0, mesh.Vertices.Length).Select(corner => pieces.Has(corner) && pieces.Of(corner) == leader)];
        float highest = hip - thigh * (hanging.IsSubsetOf(back) ? Begins : Apron);
        bool IsOf(int corner) => pieces.Has(corner) && hanging.Contains(pieces.Of(corner));
        var slack = SlackOf(mesh, corner => IsOf(corner) ? (highest - mesh.Vertices[corner].Position.Y) * Swings : 0);
        return slack is null ? null : new(slack, leads, !hanging.Overlaps(back), Thigh(skin, slack));
    }

    /// <summary>How far the middle of a thigh, in trousers or bare, is outside of the segment in it.</summary>
    private static float Thigh(Skin skin, float[] hems)
    {
        const float Segment = 0.2f, Most = 0.25f; // units
        if (skin.IndexOf("lUpperLeg") is not (>= 0 and var joint) || PlaceOf(skin, "lLowerLeg") is not { } knee) return 0;
        float length = Vector3.Distance(skin.Joints[joint].Position, knee);
        var around = skin.Mesh.Vertices.Where((_, i) => hems[i] == 0).Where(corner => IsCarried(corner, joint))
            .Select(corner => Vector3.Transform(corner.Position, skin.Rest[joint])).Where(at => at.Y / length is > 0.4f and < 0.8f)
            .Select(static at => new Vector2(at.X, at.Z).Length()).Order().ToArray();
        return around.Length == 0 ? 0 : Math.Clamp(around[around.Length * 3 / 4] - Segment, 0, Most);
    }

    private static bool IsCarried(Vertex corner, int joint)
    {
        for (int i = 0; i < 32; i += 8) if ((corner.Joints >> i & 255) == joint && (corner.Weights >> i & 255) > 127) return true;
        return false;
    }

    /// <summary>Whatever of the hair is lower than the ears, if it is more than a few curls on the neck.</summary>
    private static float[]? Strands(Skin skin)
    {
        const float Ears = 0.25f, Neck = -0.1f, Cheeks = 0.12f, Swings = 0.8f; // units from the joint of the head, for somebody of middle height
        if (PlaceOf(skin, "head") is not { } head || PlaceOf(skin, "pelvis") is not { Y: var hips }) return null;
        var (mesh, size) = (skin.Mesh, hips / 2.85f);
        var hair = new Pieces(mesh, "hair");
        float Hangs(int corner) => hair.Has(corner) && (mesh.Vertices[corner].Position - head) / size is { Z: < Cheeks } at ? Ears - at.Y : 0;
        var slack = SlackOf(mesh, corner => Hangs(corner) * size * Swings);
        return slack is not null && slack.Max() > (Ears - Neck) * size * Swings ? slack : null;
    }

    private static Vector3? PlaceOf(Skin skin, string joint) => skin.IndexOf(joint) is var i and >= 0 ? skin.Joints[i].Position : null;

    private static float[]? SlackOf(Mesh mesh, Func<int, float> of)
    {
        var slack = new float[mesh.Vertices.Length];
        for (int i = 0; i < slack.Length; i++) slack[i] = MathF.Max(0, of(i));
        return slack.Any(static share => share > 0) ? slack : null;
    }

    /// <summary>What hangs together in a part of a mesh. Corners at one place do, though they are drawn apart.</summary>
    private sealed class Pieces
    {
        private readonly Dictionary<Vector3, int> places = [];
        private readonly int[] place;
        private readonly List<int> next = [];

        public Pieces(Mesh mesh, string name)
        {
            const float Finest = 1 / 512f; // units
            place = new int[mesh.Vertices.Length];
            place.AsSpan().Fill(-1);
            foreach (var part in mesh.Parts)
                for (int i = part.FirstIndex; part.Name == name && i < part.FirstIndex + part.IndexCount; i += 3)
                {
                    foreach (int corner in (ReadOnlySpan<int>)[mesh.Indices[i], mesh.Indices[i + 1], mesh.Indices[i + 2]])
                    {
                        if (place[corner] >= 0) continue;
                        var at = Vector3.Round(mesh.Vertices[corner].Position / Finest);
                        if (places.TryAdd(at, next.Count)) next.Add(next.Count);
                        place[corner] = places[at];
                    }
                    Triangles.Add((mesh.Indices[i], mesh.Indices[i + 1], mesh.Indices[i + 2]));
                    next[Of(mesh.Indices[i + 1])] = next[Of(mesh.Indices[i + 2])] = Of(mesh.Indices[i]);
                }
        }

        public List<(int A, int B, int C)> Triangles { get; } = [];

        public bool Has(int corner) => place[corner] >= 0;

        /// <summary>The number of its piece.</summary>
        public int Of(int corner)
        {
            int at = place[corner];
            while (next[at] != at) at = next[at] = next[next[at]];
            return at;
        }
    }
}
