using System.Reflection;
using System.Reflection.Emit;
using System.Runtime;
using System.Runtime.CompilerServices;

namespace LastOrders.Engine;

/// <summary>Compiles the game before it is needed: otherwise the first blow, the first fall and the first broken bottle each cost a frame.</summary>
public static class Precompiler
{
    private const BindingFlags Own = BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;

    // Where a module lists what its code calls: members of others, and generic methods with their types filled in.
    private const int MemberReferences = 0x0A000000, FilledMethods = 0x2B000000;

    public static void Run(params Assembly[] assemblies)
    {
        foreach (var type in assemblies.SelectMany(static assembly => assembly.GetTypes()))
        {
            if (type.ContainsGenericParameters) continue;
            if (type.IsSubclassOf(typeof(Component))) HookSet.Of(type);
            foreach (var method in MethodsOf(type))
                if (!method.ContainsGenericParameters && method.GetMethodBody() is not null) Prepare(method);
        }
        foreach (var assembly in assemblies)
            foreach (int table in (ReadOnlySpan<int>)[MemberReferences, FilledMethods]) FollowAll(assembly.ManifestModule, table);
    }

    /// <summary>Beside the program's start: what the last one needed, in the same order. Ends with <see cref="Start"/>.</summary>
    /// <param name="folder">Where that is written down for the next time.</param>
    /// <returns>False for a program packed into one file: the runtime can't write down what lies in there.</returns>
    public static bool FollowLastStart(string folder)
    {
        if (!File.Exists(Path.Combine(AppContext.BaseDirectory, "LastOrders.Engine.dll"))) return false;
        ProfileOptimization.SetProfileRoot(folder);
        ProfileOptimization.StartProfile("start.compiled");
        return true;
    }

    /// <summary>The same as <see cref="Run"/> beside the game, which goes on meanwhile.</summary>
    public static void Start(params Assembly[] assemblies)
    {
        ProfileOptimization.StartProfile(null);
        new Thread(() =>
        {
            try { Run(assemblies); }
            catch (Exception error) { Log.Info("Precompiler", $"The rest is compiled when it is needed: {error.Message}"); } // it only saves time
        })
        { IsBackground = true, Priority = ThreadPriority.BelowNormal, Name = "precompiler" }.Start();
    }

    private static void FollowAll(Module module, int table)
    {
        for (int row = 1; ; row++)
        {
            MethodBase? method;
            try { method = module.ResolveMember(table + row) as MethodBase; }
            catch (ArgumentOutOfRangeException) { return; } // that was the last one
            catch (Exception error) when (IsWithinGenerics(error)) { continue; }
            if (method is not null) Follow(method);
        }
    }

    private static readonly HashSet<(Module, int, string)> known = [];
    private static readonly HashSet<Type> begun = [];
    private static readonly Stack<MethodBase> waiting = [];

    /// <summary>
    /// Lists and queries are compiled anew for each kind of value that the game fills them with, and so is all that they call in turn: no
    /// module lists that. All classes share one code.
    /// </summary>
    private static void Follow(MethodBase first)
    {
        waiting.Push(first);
        while (waiting.TryPop(out var method))
        {
            if (method.ContainsGenericParameters || TypesOf(method) is not { Length: > 0 } types) continue;
            if (!known.Add((method.Module, method.MetadataToken, string.Join(' ', types.Select(static type => type.IsValueType ? type.TypeHandle.Value : 0)))))
                continue;
            if (method.DeclaringType is { IsGenericType: true } type && begun.Add(type)) Begin(type);
            if (method.IsAbstract) Ask((MethodInfo)method);
            if (method.IsAbstract || method.GetMethodBody()?.GetILAsByteArray() is not { } code) continue;
            if (!method.MethodImplementationFlags.HasFlag(MethodImplAttributes.AggressiveInlining)) Prepare(method); // else it is part of its callers
            foreach (var called in CallsIn(code, method)) waiting.Push(called);
            if (method.IsConstructor && IsHidden(method.DeclaringType!))
                foreach (var other in MethodsOf(method.DeclaringType!))
                    if (!MakesAnother(other)) waiting.Push(other);
        }
    }

    /// <summary>Whoever gets one knows it only as something more general, so no call names its methods.</summary>
    private static bool IsHidden(Type type) => !type.IsVisible || type.IsAssignableTo(typeof(System.Collections.IEnumerator));

    /// <summary>A query on a query: those that the game asks are named somewhere, and each could go on for ever.</summary>
    private static bool MakesAnother(MethodBase method) =>
        method is MethodInfo { ReturnType: { IsAbstract: true } made } && made.IsAssignableTo(typeof(System.Collections.IEnumerable));

    private static readonly Dictionary<Type, List<Type>> makers = [];       // of an interface, those that the game fills with values
    private static readonly Dictionary<Type, List<MethodInfo>> asked = []; // and what it asks of them by the interface alone

    private static List<T> Of<T>(Dictionary<Type, List<T>> all, Type contract) => all.TryGetValue(contract, out var list) ? list : all[contract] = [];

    /// <summary>Whoever asks a list as a list doesn't say which method of which class answers.</summary>
    private static void Ask(MethodInfo method)
    {
        var contract = method.DeclaringType!;
        if (contract.IsGenericType)
        {
            Of(asked, contract).Add(method);
            foreach (var type in Of(makers, contract)) Answer(type, method);
        }
        else
            foreach (var type in contract.Assembly.GetTypes())
                if (type is { IsAbstract: false, ContainsGenericParameters: false } && type.IsAssignableTo(contract)) Answer(type, method);
    }

    private static void Answer(Type type, MethodInfo method)
    {
        if (MakesAnother(method)) return;
        var sought = method.IsGenericMethod ? method.GetGenericMethodDefinition() : method;
        MethodInfo? answer;
        if (method.DeclaringType!.IsInterface)
        {
            var map = type.GetInterfaceMap(method.DeclaringType);
            answer = Array.IndexOf(map.InterfaceMethods, sought) is >= 0 and var at ? map.TargetMethods[at] : null;
        }
        else answer = Array.Find(type.GetMethods(Own & ~BindingFlags.DeclaredOnly), own => own.GetBaseDefinition() == sought);
        if (answer is not null) waiting.Push(answer.IsGenericMethodDefinition ? answer.MakeGenericMethod(method.GetGenericArguments()) : answer);
    }

    /// <summary>What a type needs before its first use. A library's comparer or store for all is only found by running it.</summary>
    private static void Begin(Type type)
    {
        if (type.TypeInitializer is { } first) waiting.Push(first);
        if (!type.IsInterface)
            foreach (var contract in type.GetInterfaces())
            {
                if (!contract.IsGenericType) continue;
                Of(makers, contract).Add(type);
                foreach (var method in Of(asked, contract).ToArray()) Answer(type, method);
            }
        if (type.Namespace?.StartsWith("System", StringComparison.Ordinal) != true) return;
        RuntimeHelpers.RunClassConstructor(type.TypeHandle);
        if ((type.GetProperty("Default") ?? type.GetProperty("Shared"))?.GetMethod is not { IsStatic: true } forAll) return;
        foreach (var method in MethodsOf(forAll.Invoke(null, null)!.GetType())) waiting.Push(method);
    }

    private static IEnumerable<MethodBase> MethodsOf(Type type) => type.GetMethods(Own).Concat<MethodBase>(type.GetConstructors(Own));

    private static Type[] TypesOf(MethodBase method) =>
        [.. method.DeclaringType?.GetGenericArguments() ?? [], .. method.IsGenericMethod ? method.GetGenericArguments() : []];

    private static void Prepare(MethodBase method)
    {
        method.MethodHandle.GetFunctionPointer(); // one that nobody has asked for yet has no place for its code, and would be passed over
        RuntimeHelpers.PrepareMethod(method.MethodHandle, TypesOf(method) is { Length: > 0 } types ? [.. types.Select(static type => type.TypeHandle)] : null);
    }

    private static bool IsWithinGenerics(Exception error) =>
        error is ArgumentException or BadImageFormatException or TypeLoadException or MissingMemberException;

    // How a method's code is read: each instruction is one or two bytes, and what it is about.

    private static readonly Dictionary<short, OpCode> instructions = typeof(OpCodes).GetFields().Select(static field => (OpCode)field.GetValue(null)!)
        .ToDictionary(static code => code.Value);

    private static List<MethodBase> CallsIn(byte[] code, MethodBase method)
    {
        List<MethodBase> calls = [];
        var (types, own) = (method.DeclaringType?.GetGenericArguments(), method.IsGenericMethod ? method.GetGenericArguments() : null);
        for (int at = 0; at < code.Length;)
        {
            var instruction = instructions[code[at] == 0xFE ? (short)(0xFE00 | code[++at]) : code[at]];
            at++;
            if (instruction.OperandType is OperandType.InlineMethod or OperandType.InlineField)
            {
                try
                {
                    var member = method.Module.ResolveMember(BitConverter.ToInt32(code, at), types, own);
                    if ((member as MethodBase ?? member?.DeclaringType?.TypeInitializer) is { } called) calls.Add(called);
                }
                catch (Exception error) when (IsWithinGenerics(error)) { }
            }
            at += instruction.OperandType switch
            {
                OperandType.InlineNone => 0,
                OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
                OperandType.InlineVar => 2,
                OperandType.InlineI8 or OperandType.InlineR => 8,
                OperandType.InlineSwitch => 4 + 4 * BitConverter.ToInt32(code, at),
                _ => 4,
            };
        }
        return calls;
    }
}
