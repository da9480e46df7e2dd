using System.Reflection;

namespace LastOrders;

/// <summary>Copying a component with everything that content or the game has set on it.</summary>
public static class ComponentExtensions
{
    public static T? GetCopyOf<T>(this T comp, T other) where T : Component
    {
        var type = comp.GetType();
        if (type != other.GetType())
        {
            OnScreenLog.AddError($"The type \"{type}\" of \"{comp}\" does not match the type \"{other.GetType()}\" of \"{other}\"!");
            return null;
        }
        // What the engine itself keeps on a component says whose it is, and is never copied.
        for (var level = type; level != typeof(Component); level = level.BaseType!)
            foreach (var field in level.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                field.SetValue(comp, field.GetValue(other));
        return comp;
    }

    public static T AddComponentCopy<T>(this SceneObject go, T toAdd) where T : Component
    {
        var copy = (T)Activator.CreateInstance(toAdd.GetType())!;
        copy.GetCopyOf(toAdd);
        return go.Add(copy);
    }
}
