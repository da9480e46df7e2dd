using System.Text.Json.Nodes;

namespace LastOrders.Engine;

/// <summary>
/// What a model file holds: a tree of nodes, meshes, a skin and movements, all in the game's space (x right, y up, z forward).
/// Loads without a window too; each file is read once, and forgotten with the places that need it.
/// </summary>
public sealed class Model
{
    private static readonly Library<Model> Files = new(ModelFile.Read);

    internal Model(string name, IReadOnlyList<ModelNode> nodes) => (Name, Nodes) = (name, nodes);

    public string Name { get; }

    /// <summary>Parents stand before their children.</summary>
    public IReadOnlyList<ModelNode> Nodes { get; }

    /// <summary>The file is missing or broken: this is the crate that was put in its place.</summary>
    public bool IsStandIn { get; internal init; }

    /// <summary>Null for places and things.</summary>
    public Skin? Skin { get; internal init; }

    public IReadOnlyList<Clip> Clips { get; internal init; } = [];

    /// <summary>A file below the asset folder: "things/BeerBottle.glb". A missing or broken one gives a visible crate and a logged error.</summary>
    public static Model Load(string file) => Files.Get(file);

    /// <summary>The crate itself, for what has a model and still can't be made.</summary>
    public static Model StandIn(string name) => ModelFile.Crate(name);

    /// <summary>The same person in another skin, without what his head carries: that may have another shape now.</summary>
    public Model With(Skin skin) => new(Name, [.. Nodes.Where(static node => CarrierOf(node) == "")]) { Skin = skin, Clips = Clips };

    /// <summary>The joint on which a stiff part of a person hangs; they are the last in a file.</summary>
    private static string CarrierOf(ModelNode node) => node.Notes?["joint"]?.ToString() ?? "";

    /// <summary>A part by its name; a crate stands in for any part, too.</summary>
    public ModelNode? Find(string name)
    {
        if (IsStandIn) return Nodes[0];
        foreach (var node in Nodes)
            if (node.Name == name) return node;
        return null;
    }

    /// <summary>
    /// The file as a tree of scene objects: what is drawn has its view, nodes called "col.…" are colliders, markers are
    /// empty objects, and a skinned model has its bones as objects below "root" and a <see cref="SkinView"/> on top.
    /// </summary>
    public SceneObject Build()
    {
        var top = new SceneObject(Name) { HasEveryPart = IsStandIn };
        var made = new SceneObject[Nodes.Count];
        foreach (var node in Nodes)
        {
            made[node.Index] = Make(node);
            if (CarrierOf(node) is not "" and var joint && Find(joint) is { } carrier) Hang(made[node.Index], node, made[carrier.Index], carrier);
            else (node.Parent is { } parent ? made[parent.Index] : top).Add(made[node.Index]);
        }
        if (Skin is { } skin) top.Add(new SkinView(skin, [.. skin.Joints.Select(joint => made[joint.Index])]));
        return top;
    }

    private static void Hang(SceneObject part, ModelNode node, SceneObject bone, ModelNode joint)
    {
        bone.Add(part);
        (part.LocalPosition, part.LocalRotation) = node.PoseOn(joint);
        if (part.Get<MeshView>() is { } view) view.CastsShadow = false; // the person's own is coarser, and would lie on it in patches
    }

    /// <summary>One stiff part of it with all that hangs there, alone and at the origin.</summary>
    public SceneObject Build(string part)
    {
        if (IsStandIn) return Build();
        var top = Find(part) ?? throw new ArgumentException($"{Name} has no part '{part}'.");
        var made = new Dictionary<ModelNode, SceneObject> { [top] = Make(top) };
        (made[top].LocalPosition, made[top].LocalRotation) = (default, Quaternion.Identity);
        foreach (var node in Nodes)
            if (node.Parent is { } parent && made.TryGetValue(parent, out var above)) above.Add(made[node] = Make(node));
        return made[top];
    }

    private static SceneObject Make(ModelNode node)
    {
        bool collides = node.Name.StartsWith("col.", StringComparison.Ordinal);
        var thing = new SceneObject(node.Name) { LocalPosition = node.LocalPosition, LocalRotation = node.LocalRotation };
        if (collides) thing.Add(MakeCollider(node));
        else
        {
            thing.LocalScale = node.LocalScale;
            if (node.Mesh is { } mesh) thing.Add(new MeshView(mesh));
            if (node.Name.StartsWith("marker.lamp.", StringComparison.Ordinal)) thing.Add(MakeLamp(node));
        }
        return thing;
    }

    private const float AboveHeads = 6.5f;

    /// <summary>The haze around it; the lamp itself is part of the room. A neon tube is as long as its marker is wide.</summary>
    private static GlowCard MakeLamp(ModelNode node)
    {
        var colour = node.Notes?["color"]?.AsArray();
        bool isTube = node.Notes?["kind"]?.ToString() == "neon";
        return new GlowCard
        {
            colour = colour is null ? new Vector3(1, 0.62f, 0.3f) : new Vector3((float)colour[0]!, (float)colour[1]!, (float)colour[2]!),
            radius = (float?)node.Notes?["radius"] ?? 1.5f,
            length = isTube ? node.LocalScale.X : 0,
            strength = isTube ? 0.5f : 0.8f,
            throwsShadows = !isTube && node.Position.Y > AboveHeads,
        };
    }

    /// <summary>Frames of colliders are unit shapes whose scale is the size.</summary>
    private static Collider MakeCollider(ModelNode node)
    {
        var size = node.LocalScale;
        return node.Name.Split('.')[1] switch
        {
            "box" => new BoxCollider { Size = size },
            "sphere" => new SphereCollider { Radius = size.X / 2 },
            "capsule" => new CapsuleCollider { Radius = size.X / 2, Height = size.Y },
            "convex" when node.Mesh is { } mesh => new ConvexCollider { Points = Points(mesh, size) },
            "mesh" when node.Mesh is { } mesh => new MeshCollider { Points = Points(mesh, size), Triangles = mesh.Indices },
            _ => throw new InvalidDataException($"'{node.Name}' is no collider: write col.box, col.sphere, col.capsule, col.convex or col.mesh."),
        };
    }

    private static Vector3[] Points(Mesh mesh, Vector3 scale) => [.. mesh.Vertices.Select(v => v.Position * scale)];
}

/// <summary>A named place in a model: a joint, a marker, a collider's frame or something drawn.</summary>
public sealed class ModelNode
{
    internal ModelNode(string name, int index, ModelNode? parent, Vector3 localPosition, Quaternion localRotation, Vector3 localScale)
    {
        (Name, Index, Parent) = (name, index, parent);
        (LocalPosition, LocalRotation, LocalScale) = (localPosition, localRotation, localScale);
        if (parent is null) (Position, Rotation, Scale) = (localPosition, localRotation, localScale);
        else
        {
            Position = parent.Position + Vector3.Transform(localPosition * parent.Scale, parent.Rotation);
            Rotation = Quaternion.Normalize(parent.Rotation * localRotation);
            Scale = parent.Scale * localScale;
        }
    }

    public string Name { get; }
    public int Index { get; }
    public ModelNode? Parent { get; }
    public Vector3 LocalPosition { get; }
    public Quaternion LocalRotation { get; }
    public Vector3 LocalScale { get; }

    /// <summary>In the model's space.</summary>
    public Vector3 Position { get; }

    public Quaternion Rotation { get; }
    public Vector3 Scale { get; }

    /// <summary>In the node's space; for a skinned model in the model's.</summary>
    public Mesh? Mesh { get; internal set; }

    /// <summary>What the author noted on it, such as a lamp's colour.</summary>
    public JsonNode? Notes { get; internal init; }

    /// <summary>How it lies in the space of another one, at rest.</summary>
    public (Vector3 Position, Quaternion Rotation) PoseOn(ModelNode other)
    {
        var back = Quaternion.Conjugate(other.Rotation);
        return (Vector3.Transform(Position - other.Position, back), Quaternion.Normalize(back * Rotation));
    }

    public override string ToString() => Name;
}

/// <summary>A recorded movement: 30 poses a second for every joint that takes part.</summary>
/// <param name="turns">Pose after pose: whoever plays it reads two of them from end to end.</param>
/// <param name="turning">Joints in each of those.</param>
public sealed class Clip(string name, float seconds, Quaternion[] turns, int turning, IReadOnlyList<ClipTrack> tracks)
{
    public const int Rate = 30;

    public string Name { get; } = name;
    public float Seconds { get; } = seconds;
    public IReadOnlyList<ClipTrack> Tracks { get; } = tracks;

    /// <summary>
    /// The poses before and after a time in seconds, each with a turn for every <see cref="ClipTrack.Column"/>, and how far it is from one to the other.
    /// </summary>
    internal void At(float time, out ReadOnlySpan<Quaternion> before, out ReadOnlySpan<Quaternion> after, out float way)
    {
        (int from, int to, way) = Between(time, turning == 0 ? 1 : turns.Length / turning);
        before = turns.AsSpan(from * turning, turning);
        after = turns.AsSpan(to * turning, turning);
    }

    /// <summary>Local rotation at a time in seconds, held before the start and after the end.</summary>
    public Quaternion TurnAt(ClipTrack track, float time)
    {
        At(time, out var before, out var after, out float way);
        return Quaternion.Lerp(before[track.Column], after[track.Column], way); // so near each other that the arc is a line
    }

    internal static (int From, int To, float Way) Between(float time, int count)
    {
        float at = Math.Clamp(time * Rate, 0, count - 1);
        int from = (int)at;
        return (from, Math.Min(from + 1, count - 1), at - from);
    }
}

/// <summary>One node's part in a clip; what it doesn't turn or move stays as the model has it.</summary>
/// <param name="column">Its turn in each pose of the clip; below 0 there is none.</param>
public sealed class ClipTrack(ModelNode node, int column, Vector3[]? moves)
{
    public ModelNode Node { get; } = node;
    public bool Turns => Column >= 0;
    public bool Moves { get; } = moves is not null;
    internal int Column { get; } = column;

    /// <summary>Local position at a time in seconds, held before the start and after the end.</summary>
    public Vector3 PositionAt(float time)
    {
        if (moves is null) return Node.LocalPosition;
        var (from, to, way) = Clip.Between(time, moves.Length);
        return Vector3.Lerp(moves[from], moves[to], way);
    }
}
