namespace LastOrders.Engine;

/// <summary>
/// Cloth on a rail: wider than the rail, so that it falls in folds. It gives way to whoever walks through, and costs next to nothing
/// while nobody does. The object stands at the middle of the rail, x along it.
/// </summary>
public sealed class Cloth : Component
{
    public float width = 3, height = 6;

    /// <summary>How much more cloth than rail.</summary>
    public float fullness = 1.5f;

    public int columns = 18, rows = 16, folds = 5;

    /// <summary>kg on a square unit.</summary>
    public float massPerArea = 0.12f;

    /// <inheritdoc cref="PointNet.Drag"/>
    public float drag = 0.9f;

    public float friction = 0.15f;

    /// <summary>What moves it.</summary>
    public uint layers = Physics.AllLayers;

    public required Material material;

    private LiveView view = null!;
    private Vector3[] shown = [];
    private float still, slips;

    public PointNet Net { get; private set; } = null!;
    public bool IsStill => still > 1;

    private int Index(int column, int row) => row * columns + column;

    protected override void OnStart()
    {
        Net = new PointNet(columns * rows) { Radius = 0.07f, Drag = drag, InnerDrag = 0.6f, Friction = friction, Steps = 6, Layers = layers, Passes = _ => slips > 0 };
        Hang();
        Net.Ties = [.. Weave()];
        shown = new Vector3[Net.Count];
        Object.Add(view = new LiveView(Build(), Write));
    }

    private void Hang()
    {
        float depth = width / folds * 0.155f * MathF.Sqrt(MathF.Max(0, fullness * fullness - 1));
        float wide = width * fullness / (columns - 1), high = height / (rows - 1);
        for (int y = 0; y < rows; y++)
            for (int x = 0; x < columns; x++)
            {
                float share = x / (columns - 1f);
                Net.Place(Index(x, y), Object.ToWorld(new Vector3((share - 0.5f) * width, -y * high, MathF.Sin(share * folds * MathF.Tau) * depth)));
                Net.Lightness[Index(x, y)] = y == 0 ? 0 : 1 / (massPerArea * wide * high);
            }
    }

    /// <summary>The threads that begin at each point: how far right and down they go, how they give, and whether they only keep it from folding.</summary>
    private static readonly (int Right, int Down, float Give, bool Pushes)[] Threads =
        [(1, 0, 0, false), (0, 1, 0, false), (1, 1, 0.004f, false), (-1, 1, 0.004f, false), (2, 0, 0.03f, true), (0, 2, 0.03f, true)];

    /// <summary>
    /// Lengths are measured as it hangs, never reckoned: so it keeps its folds, and no tie contradicts another. In a row, those come
    /// one after the other that share no point: the processor solves several at a time, twice as fast.
    /// </summary>
    private IEnumerable<PointNet.Tie> Weave()
    {
        for (int y = 0; y < rows; y++)
            foreach (var (right, down, give, pushes) in Threads)
                foreach (int turn in (int[])[0, 1])
                    for (int x = 0; x < columns; x++)
                    {
                        if (x + right < 0 || x + right >= columns || y + down >= rows || y + down == 0) continue; // the rail holds itself
                        if ((down == 0 ? x / right % 2 : 0) != turn) continue;
                        var (a, b) = (Index(x, y), Index(x + right, y + down));
                        yield return new(a, b, Vector3.Distance(Net.At[a], Net.At[b]) * (down == 2 ? 0.9f : 1), give, OnlyPushes: pushes);
                    }
    }

    protected override void OnAfterSolver()
    {
        const float Calm = 0.2f, SlipsFor = 0.5f; // seconds
        slips = IsDragged ? SlipsFor : slips - World.StepSeconds;
        bool isStirred = Net.LookAround(IsStill, 0.2f);
        still = isStirred || !IsStill && Net.TopSpeed() > Calm ? 0 : still + World.StepSeconds;
        if (IsStill)
        {
            Net.Rest();
            return;
        }
        Net.Advance();
        view.Around = Net.Around(0.3f);
    }

    /// <summary>Pulled out as far as it goes: now it slips off whoever took it along, instead of holding him like a net.</summary>
    private bool IsDragged
    {
        get
        {
            for (int x = 0; x < columns; x++)
            {
                var way = Net.At[Index(x, rows - 1)] - Net.At[x];
                if (way.X * way.X + way.Z * way.Z > 0.4f * height * height) return true;
            }
            return false;
        }
    }

    /// <summary>Every corner twice, with a side each.</summary>
    private Mesh Build()
    {
        var corners = new Vertex[Net.Count * 2];
        List<int> indices = [];
        int back = Net.Count;
        for (int y = 0; y + 1 < rows; y++)
            for (int x = 0; x + 1 < columns; x++)
            {
                int a = Index(x, y), b = a + 1, c = a + columns, d = c + 1;
                indices.AddRange([a, b, c, b, d, c, back + a, back + c, back + b, back + b, back + c, back + d]);
            }
        Write(corners, 1);
        return new Mesh("cloth", corners, [.. indices], [new MeshPart("cloth", 0, indices.Count, 0)], [material]);
    }

    /// <summary>The deeper in a fold, the darker: that is what makes it velvet.</summary>
    private void Write(Vertex[] corners, float blend)
    {
        const float Depth = 2.2f, Plain = 0.8f, Darkest = 0.42f;
        for (int i = 0; i < shown.Length; i++) shown[i] = Vector3.Lerp(Net.Before[i], Net.At[i], blend);
        Vector3 At(int x, int y) => shown[Index(Math.Clamp(x, 0, columns - 1), Math.Clamp(y, 0, rows - 1))];
        for (int y = 0; y < rows; y++)
            for (int x = 0; x < columns; x++)
            {
                int i = Index(x, y);
                var normal = Vector3.Cross(At(x + 1, y) - At(x - 1, y), At(x, y - 1) - At(x, y + 1));
                normal = normal.LengthSquared() > 1e-10f ? Vector3.Normalize(normal) : Vector3.UnitZ;
                float hollow = Vector3.Dot(shown[i] - (At(x - 2, y) + At(x + 2, y)) / 2, normal) * Depth;
                var uv = new Vector2(x / (columns - 1f), y / (rows - 1f));
                corners[i] = Tube.Corner(shown[i], -normal, uv, Math.Clamp(Plain - hollow, Darkest, 1));
                corners[Net.Count + i] = Tube.Corner(shown[i], normal, uv, Math.Clamp(Plain + hollow, Darkest, 1));
            }
    }
}
