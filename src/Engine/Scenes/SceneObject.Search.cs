namespace LastOrders.Engine;

/// <summary>Finding components by class or interface, and objects by name.</summary>
public sealed partial class SceneObject
{
    /// <summary>The first component of this kind on the object itself.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var component in components)
            if (component is T wanted) return wanted;
        return null;
    }

    public bool Has<T>() where T : class => Get<T>() is not null;

    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add(new T());

    /// <summary>The first one on this object or below it, depth first. Inactive objects count only where asked.</summary>
    public T? GetBelow<T>(bool inactive = false) where T : class
    {
        if (Get<T>() is { } own) return own;
        foreach (var child in children)
            if ((inactive || child.activeSelf) && child.GetBelow<T>(inactive) is { } found) return found;
        return null;
    }

    public List<T> GetAllBelow<T>(bool inactive = false) where T : class
    {
        List<T> found = [];
        Collect(found, inactive);
        return found;
    }

    /// <summary>The first one on this object or above it.</summary>
    public T? GetAbove<T>() where T : class
    {
        for (var at = this; at is not null; at = at.Parent)
            if (at.Get<T>() is { } found) return found;
        return null;
    }

    /// <summary>A direct child by its exact name.</summary>
    public SceneObject? Child(string name)
    {
        foreach (var child in children)
            if (child.Name == name) return child;
        return null;
    }

    /// <summary>The first object of this exact name below this one, depth first, inactive ones included.</summary>
    public SceneObject? Below(string name)
    {
        foreach (var child in children)
        {
            if (child.Name == name) return child;
            if (child.Below(name) is { } found) return found;
        }
        return null;
    }

    internal void Collect<T>(List<T> found, bool inactive) where T : class
    {
        foreach (var component in components)
            if (component is T wanted) found.Add(wanted);
        foreach (var child in children)
            if (inactive || child.activeSelf) child.Collect(found, inactive);
    }
}
