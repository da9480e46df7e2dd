using System.Reflection;
using System.Runtime.CompilerServices;

namespace LastOrders;

/// <summary>Compiles the game before it is needed: otherwise the first blow, the first fall and the first broken bottle each cost a frame.</summary>
public static class Precompiler
{
    private const BindingFlags Own = BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;

    // Where a module lists what its code calls: members of others, and generic methods with their types filled in.
    private const int MemberReferences = 0x0A000000, FilledMethods = 0x2B000000;

    public static void Run(params IEnumerable<Assembly> assemblies)
    {
        foreach (var assembly in assemblies)
        {
            foreach (var type in assembly.GetTypes())
            {
                if (type.ContainsGenericParameters) continue;
                foreach (var method in type.GetMethods(Own).Concat<MethodBase>(type.GetConstructors(Own)))
                    if (!method.ContainsGenericParameters && method.GetMethodBody() is not null) Prepare(method, null);
            }
            PrepareGenerics(assembly.ManifestModule, MemberReferences);
            PrepareGenerics(assembly.ManifestModule, FilledMethods);
        }
    }

    /// <summary>The same beside the game, which goes on meanwhile.</summary>
    public static void Start(params Assembly[] assemblies) =>
        new Thread(() => Run(assemblies)) { IsBackground = true, Priority = ThreadPriority.BelowNormal, Name = "precompiler" }.Start();

    /// <summary>Lists and queries of the game's own values are compiled anew for each kind of value.</summary>
    private static void PrepareGenerics(Module module, int table)
    {
        for (int row = 1; ; row++)
        {
            MethodBase? method;
            try { method = module.ResolveMember(table + row) as MethodBase; }
            catch (ArgumentOutOfRangeException) { return; } // that was the last one
            catch (Exception error) when (error is ArgumentException or BadImageFormatException or TypeLoadException or MissingMemberException) { continue; } // within other generics
            if (method is null || method.ContainsGenericParameters || method.IsAbstract) continue;
            RuntimeTypeHandle[] types =
            [
                .. (method.DeclaringType?.GetGenericArguments() ?? []).Concat(method.IsGenericMethod ? method.GetGenericArguments() : []).Select(static type => type.TypeHandle),
            ];
            if (types.Length > 0) Prepare(method, types);
            if (method.DeclaringType is { IsGenericType: true, Namespace: "System.Collections.Generic" } list && lists.Add(list)) PrepareGrowth(list);
        }
    }

    private static readonly HashSet<Type> lists = [];

    /// <summary>What a list calls by itself when something is added to it: nobody's code names that, and the first wound would wait for it.</summary>
    private static void PrepareGrowth(Type list)
    {
        if (!Array.Exists(list.GetGenericArguments(), static type => type.IsValueType)) return; // all others share their code
        var types = Array.ConvertAll(list.GetGenericArguments(), static type => type.TypeHandle);
        foreach (var method in list.GetMethods(Own))
            if (!method.IsGenericMethod && method.Name is "AddWithResize" or "Grow" or "set_Capacity" or "Resize" or "Initialize" or "TryInsert" or "AddIfNotPresent" or "CopyTo" or "RemoveAt") Prepare(method, types);
    }

    private static void Prepare(MethodBase method, RuntimeTypeHandle[]? types)
    {
        method.MethodHandle.GetFunctionPointer(); // one that nobody has asked for yet has no place for its code, and would be passed over
        RuntimeHelpers.PrepareMethod(method.MethodHandle, types);
    }
}
