namespace LastOrders.Engine;

/// <summary>
/// A tree that can be made again and again. It is written as a method that builds the tree, so every copy is complete,
/// points only into itself, and the compiler checks every field.
/// </summary>
public sealed class Template(string name, Func<SceneObject> build)
{
    private SceneObject? prototype;

    public string Name { get; } = name;

    /// <summary>What it stands beside where many are shown.</summary>
    public string Family { get; init; } = "";

    /// <summary>A tree of its own that never enters a scene: for reading components without making a copy.</summary>
    public SceneObject Prototype => prototype ??= build();

    /// <summary>A new tree that stands in no scene yet.</summary>
    public SceneObject Build()
    {
        var made = build();
        if (made.Name == "") made.Name = Name;
        return made;
    }

    /// <summary>Makes one in the active scene, or below a parent.</summary>
    public SceneObject Make(Vector3 position, Quaternion rotation, SceneObject? parent = null)
    {
        var made = Build();
        if (parent is null)
        {
            made.SetPose(position, rotation);
            return Scenes.Add(made);
        }
        bool active = made.ActiveSelf;
        made.SetActive(false);
        parent.Add(made);
        made.SetPose(position, rotation);
        made.SetActive(active);
        return made;
    }

    public SceneObject Make(SceneObject? parent = null) =>
        Make(parent?.Position ?? Vector3.Zero, parent?.Rotation ?? Quaternion.Identity, parent);

    public override string ToString() => Name;
}
