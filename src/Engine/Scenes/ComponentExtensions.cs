using System.Reflection;

namespace LastOrders.Engine;

public static class ComponentExtensions
{
    private const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>
    /// From now on it knows all that another one of exactly its kind knows; its object, its number and its routines stay its own. Not for colliders
    /// and bodies: two would claim the same place in the solver. Kept for whoever copies components: nobody does yet.
    /// </summary>
    public static T? GetCopyOf<T>(this T comp, T other) where T : Component
    {
        if (comp.GetType() != other.GetType())
        {
            Log.Error("Scene", $"The type \"{comp.GetType()}\" of \"{comp}\" does not match the type \"{other.GetType()}\" of \"{other}\"!");
            return null;
        }
        for (var type = comp.GetType(); type != typeof(Component); type = type.BaseType!)
            foreach (var field in type.GetFields(Own)) field.SetValue(comp, field.GetValue(other));
        return comp;
    }
}
