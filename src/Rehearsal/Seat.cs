using System.Reflection;
using System.Runtime.CompilerServices;
using System.Runtime.Loader;

namespace LastOrders.Rehearsals;

/// <summary>
/// One player's whole game. Everything of it is loaded for this seat alone, static fields included, so only what the framework brings
/// may cross: numbers, texts, vectors, lists of them.
/// </summary>
public sealed class Seat
{
    private readonly Room room = new();

    internal bool IsTaken { get; set; }

    /// <summary>Seconds for which it hangs, as when somebody drags its window.</summary>
    public double HangsFor { get; set; }

    /// <summary>Runs the same code in this seat's game. What it captured is copied.</summary>
    public void Do(Action what) => ((Action)Here(what))();

    /// <inheritdoc cref="Do"/>
    public T Ask<T>(Func<T> question)
    {
        if (!typeof(T).IsEnum) return ((Func<T>)Here(question))();
        var (method, target) = Find(question);
        return (T)Enum.ToObject(typeof(T), method.Invoke(target, null)!);
    }

    private Delegate Here(Delegate code)
    {
        var (method, target) = Find(code);
        return Delegate.CreateDelegate(code.GetType(), target, method);
    }

    private (MethodInfo Method, object? Target) Find(Delegate code)
    {
        var module = room.LoadFromAssemblyName(code.Method.Module.Assembly.GetName()).ManifestModule;
        return ((MethodInfo)module.ResolveMethod(code.Method.MetadataToken)!, Copy(code.Target));
    }

    /// <summary>The compiler keeps what a lambda captures in an object of its own; another game needs another one.</summary>
    private object? Copy(object? value)
    {
        if (value is null || AssemblyLoadContext.GetLoadContext(value.GetType().Assembly) == room || IsShared(value.GetType())) return value;
        var type = room.LoadFromAssemblyName(value.GetType().Assembly.GetName()).ManifestModule.ResolveType(value.GetType().MetadataToken);
        if (type.IsEnum) return Enum.ToObject(type, value);
        if (!type.IsDefined(typeof(CompilerGeneratedAttribute))) return null; // of the test itself nothing is needed
        object copy = RuntimeHelpers.GetUninitializedObject(type);
        const BindingFlags All = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
        foreach (var field in value.GetType().GetFields(All)) type.GetField(field.Name, All)!.SetValue(copy, Copy(field.GetValue(value)));
        return copy;
    }

    private static bool IsShared(Type type) => AssemblyLoadContext.GetLoadContext(type.Assembly) == AssemblyLoadContext.Default
        && !File.Exists(Path.Combine(AppContext.BaseDirectory, type.Assembly.GetName().Name + ".dll"));

    private sealed class Room() : AssemblyLoadContext("seat")
    {
        protected override Assembly? Load(AssemblyName name) =>
            Path.Combine(AppContext.BaseDirectory, name.Name + ".dll") is var file && File.Exists(file) ? LoadFromAssemblyPath(file) : null;
    }
}
