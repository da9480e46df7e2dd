namespace LastOrders.Content;

/// <summary>A place as its author built it: walls, floor, light and markers. What stands in it is put there by <see cref="Furnish"/>.</summary>
public abstract class Place
{
    private readonly List<SceneObject> things = [];

    /// <summary>The scene's name, and that of its files in assets/places.</summary>
    public abstract string Name { get; }

    /// <summary>How it sounds in here.</summary>
    protected virtual RoomEcho Echo => new();

    /// <summary>What the author's file holds: it is drawn and walked on, and has parts that move.</summary>
    protected SceneObject Built { get; private set; } = null!;

    protected Markers Markers { get; private set; } = null!;

    /// <summary>Everything wakes up together, so that neighbours find each other.</summary>
    public void Build(Scene scene)
    {
        var file = Model.Load($"places/{Name}.glb");
        if (file.IsStandIn) throw new InvalidDataException($"assets/places/{Name}.glb can't be read: there is no such place.");
        Built = file.Build();
        MakeSolid(Built);
        foreach (var sign in Parts("sign")) foreach (var tubes in sign.GetAllBelow<MeshView>()) tubes.CastsShadow = false; // they are light
        Markers = new Markers(Name, Built);
        Add(Built);
        Add(Ground());
        var light = new PlaceLight { file = $"places/{Name}" };
        Shine(light);
        Add(new SceneObject("Light", light));
        Add(new SceneObject("Echo", Echo));
        Furnish(Markers);
        Conduit.Number(things);
        scene.Add(things);
    }

    protected abstract void Furnish(Markers place);

    /// <summary>Sets the haze and the exposure of the place.</summary>
    protected virtual void Shine(PlaceLight light) { }

    /// <summary>Puts something into the place as a root of its own.</summary>
    protected SceneObject Add(SceneObject thing)
    {
        World.Current.Breathe();
        things.Add(thing);
        return thing;
    }

    /// <summary>The first one of a kind that was put here.</summary>
    protected T? Placed<T>() where T : class =>
        things.Select(static thing => thing.GetBelow<T>(inactive: true)).FirstOrDefault(static found => found is not null);

    /// <summary>Puts a thing where the place's author has marked it.</summary>
    protected SceneObject Put(Template thing, SceneObject marker)
    {
        var made = Add(thing.Build());
        made.SetPose(marker.Position, marker.Rotation);
        return made;
    }

    /// <inheritdoc cref="Placed{T}"/>
    protected SceneObject? Placed(string name) => things.Find(thing => thing.Name == name);

    /// <summary>A moving part, such as "door.left".</summary>
    protected SceneObject? Part(string name) => Built.Below("part." + name);

    /// <summary>All moving parts of a kind: "fan" gives fan.0, fan.1…</summary>
    protected SceneObject[] Parts(string kind) => [.. Built.Children.Where(part => part.Name.StartsWith($"part.{kind}.", StringComparison.Ordinal))];

    /// <summary>A floor of triangles has no inside: whoever is thrown through it lands on this. Walkers know nothing of it.</summary>
    protected virtual SceneObject Ground() =>
        new("Ground Collider", new BoxCollider { Size = new(300, 10, 300), Center = new(0, -5.02f, 0) }, new RigidBody { IsKinematic = true })
        {
            Layer = Layers.Scene, Tag = "ground",
        };

    /// <summary>What one walks on, by a word in the names of its colliders; the first that fits counts, and "" fits all.</summary>
    private protected virtual (string Word, Floor Floor)[] Floors => Floor.Named;

    private void MakeSolid(SceneObject at)
    {
        at.Layer = at.Name.StartsWith("col.box.bound", StringComparison.Ordinal) ? Layers.Bound : Layers.Scene;
        if (at.Name.StartsWith("col.mesh.ground", StringComparison.Ordinal) || at.Name.StartsWith("col.box.ground", StringComparison.Ordinal))
        {
            at.Tag = "ground";
            var floor = Array.Find(Floors, floor => at.Name.Contains(floor.Word, StringComparison.Ordinal)).Floor ?? Floor.Boards;
            foreach (var collider in at.Components.OfType<Collider>()) collider.Surface = floor.Surface;
        }
        foreach (var child in at.Children) MakeSolid(child);
    }
}
