using System.Collections;
using System.Reflection;

namespace LastOrders.Engine;

/// <summary>Process-wide state begins anew with every world, as if the game had just been started.</summary>
public sealed partial class World
{
    /// <summary>
    /// Gives the static fields of a class their first values back in every later world:
    /// <c>static GameGlobeData() => World.Renews(typeof(GameGlobeData));</c>
    /// </summary>
    public static void Renews(Type type)
    {
        List<(FieldInfo Field, object? First)> fields = [];
        foreach (var field in type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
            if (!field.IsLiteral && !field.IsInitOnly) fields.Add((field, field.GetValue(null)));
        OnFresh(() =>
        {
            foreach (var (field, first) in fields) field.SetValue(null, Unused(first));
        });
    }

    /// <summary>A list that stood in a field has been filled meanwhile, so it is replaced by an empty one.</summary>
    private static object? Unused(object? first) =>
        first is IList and not Array ? Activator.CreateInstance(first.GetType()) : first;
}
