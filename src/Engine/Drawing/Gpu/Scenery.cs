using Silk.NET.OpenGL;

namespace LastOrders.Engine;

/// <summary>Everything in a world that has a mesh, sorted into batches for one camera after the other.</summary>
/// <param name="far">Beyond this distance people are drawn with their simple mesh.</param>
internal sealed class Scenery(PicturePages pages, float far) : IDisposable
{
    private const float Smallest = 0.9f; // units: what is smaller throws no shadow worth a call
    private const float Across = 6;      // units: from there on things are drawn together, in few triangles
    private const int Many = 24;         // things that come at once, and so belong to the place
    private const int Faces = 5;         // people in one picture who are drawn in full, the player's own body among them
    private const float Close = 9;       // units: up to there everybody is

    private readonly Dictionary<Mesh, Batch> shared = [];
    private readonly Dictionary<View, Batch> own = [], distant = [];
    private readonly List<Batch> touched = [];
    private readonly Dictionary<View, (Assortment In, int Number, Mesh Mesh)> together = [];
    private readonly BodyShadows bodies = new();
    private readonly Dictionary<RigidBody, bool> solids = []; // in this shadow map, and whether simple shapes stand for them
    private readonly List<(Collider Of, bool IsRound, Matrix4x4 Shape)> solid = []; // of one body
    private readonly List<float> distances = [];
    private float detailed = float.PositiveInfinity; // units, in this picture
    private Instance[] instances = new Instance[256];
    private readonly uint instanceBuffer = Gpu.Gl.GenBuffer();

    /// <summary>Shows everybody with his simple mesh.</summary>
    public bool IsSmall { get; set; }

    /// <summary>Units, for each unit of distance: what is smaller would be a few pixels, and is left out.</summary>
    public float Least { get; set; }

    /// <summary>What else can be seen: things far away.</summary>
    public List<Assortment> Assortments { get; } = [];

    /// <summary>What can be seen, in no special order. Skinned ones have their bones.</summary>
    public List<Batch> Batches => touched;

    /// <summary>Chooses what lies in sight and writes down where it stands.</summary>
    /// <param name="shadows">Only what moves and casts a shadow, with simple shapes in place of people.</param>
    public void Collect(World world, Vector3 eye, in Frustum sight, bool shadows, ConstantStream constants)
    {
        foreach (var batch in touched) batch.Instances.Clear();
        touched.Clear();
        foreach (var assortment in Assortments) assortment.Clear();
        solids.Clear();
        if (!shadows) detailed = FindDetailed(world, eye, sight);
        foreach (var view in world.Views.Shown)
        {
            if (!view.IsShown || view.Mesh is not { } mesh || shadows && (!view.CastsShadow || mesh.HasBakedLight)) continue;
            if (shadows && mesh.Bounds.Size.Length() < Smallest || !sight.Touches(view.Bounds)) continue;
            if (Least > 0 && mesh.Bounds.Size.Length() < Least * Vector3.Distance(view.Object.Position, eye)) continue;
            if (shadows && view is SkinView person) bodies.Add(world, person, IsFar(person, eye), Touch(SharedBatch(BodyShadows.Egg)).Instances);
            else if (!shadows) Add(world, view, eye, constants);
            else if (view.HasOwnShadow || !IsShaded(world, view, mesh)) AddShadow(world, view, eye, constants);
        }
        foreach (var assortment in Assortments)
        {
            if (!assortment.IsSeen) continue;
            WritePalette(assortment.Batch, constants);
            assortment.WritePoses(constants);
        }
        foreach (var batch in touched) WritePalette(batch, constants);
        SendInstances();
    }

    /// <summary>Makes the mesh ready before it is first seen, so that the picture doesn't stutter then.</summary>
    public void Prepare(View view)
    {
        if (view.Mesh is null) return;
        var batch = BatchOf(view, view.Object.Position);
        batch.Page = pages.With(batch.Paged, batch.Page);
    }

    public void Bind(Batch batch, ConstantStream constants)
    {
        Gpu.Gl.BindBuffer(BufferTargetARB.ArrayBuffer, instanceBuffer);
        batch.Mesh.Bind(batch.FirstInstance);
        batch.Page?.Bind();
        constants.Bind(1, batch.Palette, Limits.Together * 48);
        if (batch.Bones >= 0) constants.Bind(2, batch.Bones, Limits.Bones * 48);
    }

    /// <summary>Finds out which of those that have just come can be drawn together.</summary>
    public void Sort(List<MeshView> arrived)
    {
        if (arrived.Count < Many) return;
        var all = arrived.Where(static view => view is { Mesh: { HasBakedLight: false, Parts.Count: > 0 } }).ToArray();
        Parallel.ForEach(all.Select(static view => view.Mesh!).Distinct(), static mesh => Thinned.Of(mesh));
        var things = all.Where(static view => view.LookVersion == 0).ToArray().AsSpan();
        while (Assortment.Fitting(things) is var count and > 0)
        {
            var assortment = new Assortment(things[..count], instanceBuffer) { Living = count };
            for (int i = 0; i < count; i++) together[things[i]] = (assortment, i, things[i].Mesh!);
            Assortments.Add(assortment);
            things = things[count..];
        }
    }

    /// <summary>Lets go of what belonged to views that are gone.</summary>
    public void Tidy()
    {
        foreach (var batches in (Dictionary<View, Batch>[])[own, distant])
            foreach (var (view, batch) in batches)
                if (view.IsDestroyed)
                {
                    batch.Dispose();
                    batches.Remove(view);
                }
        foreach (var (view, place) in together)
            if (view.IsDestroyed)
            {
                together.Remove(view);
                if (--place.In.Living > 0) continue;
                place.In.Dispose();
                Assortments.Remove(place.In);
            }
    }

    public int Count => shared.Count + own.Count + distant.Count + Assortments.Count;

    /// <summary>Gives back the meshes that aren't among these.</summary>
    public void Keep(HashSet<Mesh> shown)
    {
        foreach (var (mesh, batch) in shared)
            if (!shown.Contains(mesh))
            {
                batch.Dispose();
                shared.Remove(mesh);
            }
        Tidy();
    }

    public void Dispose()
    {
        foreach (var batch in own.Values.Concat(distant.Values)) batch.Dispose();
        foreach (var batch in shared.Values) batch.Dispose();
        foreach (var assortment in Assortments) assortment.Dispose();
        Gpu.Gl.DeleteBuffer(instanceBuffer);
    }

    /// <summary>By what the physics knows of it: boxes and eggs instead of thousands of triangles, in two draws for all things.</summary>
    private bool IsShaded(World world, View view, Mesh mesh)
    {
        if (view is not MeshView || view.Object.GetAbove<RigidBody>() is not { } body) return false;
        if (solids.TryGetValue(body, out bool isSimple)) return isSimple;
        solid.Clear();
        isSimple = true;
        for (int i = 0; i < body.Colliders.Count; i++)
        {
            var collider = body.Colliders[i];
            if (collider.IsTrigger) continue;
            if (ThingShadows.ShapeOf(collider) is { } known) solid.Add((collider, known.IsRound, known.Shape));
            else isSimple = false;
        }
        isSimple &= solid.Count > 0;
        if (!isSimple) solid.Clear();
        foreach (var (collider, round, shape) in solid)
        {
            var looks = mesh.Bounds.Size.Length() < ThingShadows.Small ? ThingShadows.SmallBox : round ? BodyShadows.Egg : ThingShadows.Box;
            var size = looks == ThingShadows.SmallBox ? 2 : 1;
            Touch(SharedBatch(looks)).Instances.Add(new Instance(Matrix4x4.CreateScale(size) * shape * collider.Object.DrawnMatrix(world), default));
        }
        return solids[body] = isSimple;
    }

    private void AddShadow(World world, View view, Vector3 eye, ConstantStream constants)
    {
        if (view is MeshView) Touch(SharedBatch(Thinned.Of(view.Mesh!))).Instances.Add(new Instance(view.Object.DrawnMatrix(world), default));
        else Add(world, view, eye, constants);
    }

    private void Add(World world, View view, Vector3 eye, ConstantStream constants)
    {
        if (view.LookVersion == 0 && view.Highlight.W == 0 && together.TryGetValue(view, out var place) && place.Mesh == view.Mesh
            && (IsSmall || Vector3.Distance(view.Object.Position, eye) > Across * view.Object.Scale.Y))
        {
            place.In.Show(place.Number, view.Object.DrawnMatrix(world));
            return;
        }
        var batch = Touch(BatchOf(view, eye));
        if (view is SkinView skin)
        {
            batch.Bones = WriteBones(world, skin, constants);
            batch.IsNear = Vector3.Distance(skin.Bones[0].Position, eye) < Close;
            if (batch.Mesh.Mesh == skin.Mesh) ShowFace(world, skin, batch);
            var look = new Vector4(skin.Bruises == 1 ? 1 : 0, skin.Bruises >= 2 ? 1 : 0, skin.IsOwn ? 1 : 0, 0);
            batch.Instances.Add(new Instance(look, default, default, view.Highlight));
        }
        else if (view is LiveView live)
        {
            if (live.Write(world) is { Length: > 0 } corners) batch.Mesh.Replace(0, corners);
            batch.Instances.Add(new Instance(live.isLocal ? view.Object.DrawnMatrix(world) : Matrix4x4.Identity, view.Highlight));
        }
        else batch.Instances.Add(new Instance(view.Object.DrawnMatrix(world), view.Highlight));
    }

    private Batch Touch(Batch batch)
    {
        if (batch.Instances.Count == 0) touched.Add(batch);
        return batch;
    }

    private Batch BatchOf(View view, Vector3 eye)
    {
        if (view is MeshView)
        {
            var mesh = IsSmall || Vector3.Distance(view.Object.Position, eye) > Across * view.Object.Scale.Y ? Thinned.Known(view.Mesh!) : view.Mesh!;
            return view.LookVersion == 0 ? SharedBatch(mesh) : OwnBatch(mesh == view.Mesh ? own : distant, view, mesh, view);
        }
        // The simple mesh is a whole body in its usual colours: whoever shows only his head, or is painted, keeps the other one.
        if (view is SkinView { Skin.FarMesh: { } simple, HasOwnMaterials: false } skin && !skin.IsHidden("body") && (IsSmall || IsFar(skin, eye)))
            return OwnBatch(distant, view, simple, null);
        return OwnBatch(own, view, view.Mesh!, view);
    }

    private bool IsFar(SkinView person, Vector3 eye) => Vector3.Distance(person.Bones[0].Position, eye) > detailed;

    /// <summary>How far people are drawn in full: less far in a crowd.</summary>
    private float FindDetailed(World world, Vector3 eye, in Frustum sight)
    {
        distances.Clear();
        foreach (var view in world.Views.Shown)
        {
            if (view is not SkinView { IsShown: true, Skin.FarMesh: not null } person || !sight.Touches(person.Bounds)) continue;
            float distance = Vector3.Distance(person.Bones[0].Position, eye);
            if (distance < far) distances.Add(distance);
        }
        if (distances.Count <= Faces) return far;
        distances.Sort();
        return MathF.Max(Close, distances[Faces - 1]);
    }

    private Batch OwnBatch(Dictionary<View, Batch> batches, View view, Mesh mesh, View? look)
    {
        if (batches.TryGetValue(view, out var batch) && batch.Mesh.Mesh != mesh)
        {
            batch.Dispose();
            batch = null;
        }
        if (batch is null) batches[view] = batch = new Batch(new GpuMesh(mesh, instanceBuffer, (view as SkinView)?.Skin.Drawn(mesh.Vertices)));
        batch.Follow(look);
        return batch;
    }

    private Batch SharedBatch(Mesh mesh)
    {
        if (shared.TryGetValue(mesh, out var batch)) return batch;
        shared[mesh] = batch = new Batch(new GpuMesh(mesh, instanceBuffer));
        batch.Follow(null);
        return batch;
    }

    private void WritePalette(Batch batch, ConstantStream constants)
    {
        var page = batch.Page = pages.With(batch.Paged, batch.Page);
        var materials = batch.Materials;
        var rows = constants.Take<Vector4>(Math.Min(materials.Count, Limits.Together) * 3, out int offset);
        for (int i = 0; i < Math.Min(materials.Count, Limits.Together); i++)
        {
            var material = materials[i];
            rows[i * 3] = material.Colour;
            rows[i * 3 + 1] = new Vector4(material.Glow, material.Roughness);
            rows[i * 3 + 2] = new Vector4(page.LayerOf(material.Picture), material.Metal, material.ShinesThrough ? 1 : 0, 0);
        }
        batch.Palette = offset;
    }

    private static int WriteBones(World world, SkinView skin, ConstantStream constants)
    {
        var rows = constants.Take<Vector4>(Limits.Bones * 3, out int offset);
        Span<Matrix4x4> poses = stackalloc Matrix4x4[Limits.Bones];
        int count = Math.Min(skin.Bones.Count, Limits.Bones);
        for (int i = 0; i < count; i++) poses[i] = skin.Skin.Rest[i] * skin.Bones[i].DrawnMatrix(world);
        foreach (var fold in skin.Skin.Folds) poses[count++] = fold.Between(poses[fold.Upper], poses[fold.Lower]);
        for (int i = 0; i < count; i++)
        {
            ref readonly var m = ref poses[i];
            rows[i * 3] = new Vector4(m.M11, m.M21, m.M31, m.M41);
            rows[i * 3 + 1] = new Vector4(m.M12, m.M22, m.M32, m.M42);
            rows[i * 3 + 2] = new Vector4(m.M13, m.M23, m.M33, m.M43);
        }
        return offset;
    }

    private static void ShowFace(World world, SkinView skin, Batch batch)
    {
        foreach (var part in skin.Loose)
            if (part.Write(world) is { Length: > 0 } corners) batch.Mesh.Replace(part.First, corners);
        if (batch.ShapesVersion == skin.ShapesVersion) return;
        batch.ShapesVersion = skin.ShapesVersion;
        var vertices = skin.BendFace(out int first);
        batch.Mesh.Replace(first, vertices);
    }

    private void SendInstances()
    {
        int count = 0;
        foreach (var batch in touched)
        {
            batch.FirstInstance = count;
            count += batch.Instances.Count;
            if (count > instances.Length) Array.Resize(ref instances, Helpers.ClosestPowerOfTwo(count));
            batch.Instances.CopyTo(instances, batch.FirstInstance);
        }
        Gpu.Gl.BindBuffer(BufferTargetARB.ArrayBuffer, instanceBuffer);
        Gpu.Gl.BufferData<Instance>(BufferTargetARB.ArrayBuffer, instances.AsSpan(0, count), BufferUsageARB.StreamDraw);
    }
}
