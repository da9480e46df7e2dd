using System.Collections.Concurrent;
using System.Reflection;

namespace LastOrders.Engine;

/// <summary>Runs components of this class earlier (below 0) or later (above 0) than others within each hook.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class OrderAttribute(int order) : Attribute
{
    public int Order { get; } = order;
}

/// <summary>The trigger hooks of this class care for colliders on these layers alone: nobody looks for others on their behalf.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class HeedsAttribute(params int[] layers) : Attribute
{
    public uint Layers { get; } = layers.Aggregate(0u, static (all, layer) => all | 1u << layer);
}

[Flags]
internal enum Hook
{
    None = 0,
    Step = 1, BeforeSolver = 2, AfterSolver = 4, Frame = 8, Animate = 16, LateFrame = 32,
    Focus = 64, Quit = 128, Start = 256,
    ContactBegin = 512, ContactStay = 1024, ContactEnd = 2048,
    TriggerEnter = 4096, TriggerStay = 8192, TriggerExit = 16384, ParticleHit = 32768, Visible = 65536,
}

/// <summary>Which hooks a component class overrides, and in what order it wants to be called. Found out once per class.</summary>
/// <param name="Heeds">The layers that its trigger hooks care for.</param>
internal sealed record HookSet(Hook Hooks, int Order, uint Heeds)
{
    public const Hook Triggers = Hook.TriggerEnter | Hook.TriggerStay | Hook.TriggerExit;

    private static readonly ConcurrentDictionary<Type, HookSet> Known = new();
    private static readonly Func<Type, HookSet> find = Find;

    public static HookSet Of(Component component) => Of(component.GetType());
    public static HookSet Of(Type type) => Known.GetOrAdd(type, find);

    private static HookSet Find(Type type)
    {
        var hooks = Hook.None;
        foreach (var hook in Enum.GetValues<Hook>())
        {
            var method = type.GetMethod("On" + hook, BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public);
            if (method is not null && method.DeclaringType != typeof(Component)) hooks |= hook;
        }
        uint heeds = (hooks & Triggers) == 0 ? 0 : type.GetCustomAttribute<HeedsAttribute>()?.Layers ?? Physics.AllLayers;
        return new HookSet(hooks, type.GetCustomAttribute<OrderAttribute>()?.Order ?? 0, heeds);
    }
}

/// <summary>The running components of a world, listed by the hooks that they override.</summary>
internal sealed class HookLists
{
    private readonly HookList step = new(), beforeSolver = new(), afterSolver = new(), frame = new(), animate = new(), late = new();
    private readonly HookList focus = new(), quit = new(), visible = new();
    private List<Component> starting = [], startingNow = [];

    private int places;

    public void Add(Component component)
    {
        var set = HookSet.Of(component);
        component.PlaceInLine = ++places;
        foreach (var (hook, list) in Lists())
            if ((set.Hooks & hook) != 0) list.Add(component, set.Order);
        if (!component.Started)
            if ((set.Hooks & Hook.Start) != 0) starting.Add(component);
            else component.Started = true;
    }

    public void Remove(Component component)
    {
        var set = HookSet.Of(component);
        foreach (var (hook, list) in Lists())
            if ((set.Hooks & hook) != 0) list.Remove(component, set.Order);
    }

    /// <summary>Leaves a component out of the frames, or takes it in again.</summary>
    public void Doze(Component component, bool dozes) => frame.Doze(component, HookSet.Of(component).Order, dozes);

    /// <summary>Tells everything new that its first frame comes; what is added meanwhile starts in the same round.</summary>
    private void StartNew(World world)
    {
        while (starting.Count > 0)
        {
            (starting, startingNow) = (startingNow, starting);
            startingNow.Sort(static (a, b) => HookSet.Of(a).Order != HookSet.Of(b).Order
                ? HookSet.Of(a).Order.CompareTo(HookSet.Of(b).Order) : a.Id.CompareTo(b.Id));
            foreach (var component in startingNow)
            {
                if (component.Started || !component.IsRunning) continue;
                component.Started = true;
                world.Guard(component, Component.Calls.Start);
            }
            startingNow.Clear();
        }
    }

    public void Step(World world) => Call(world, step, Component.Calls.Step);
    public void BeforeSolver(World world) => Call(world, beforeSolver, Component.Calls.BeforeSolver);
    public void AfterSolver(World world) => Call(world, afterSolver, Component.Calls.AfterSolver);
    public void Frame(World world) => Call(world, frame, Component.Calls.Frame);
    public void Animate(World world) => Call(world, animate, Component.Calls.Animate);
    public void LateFrame(World world) => Call(world, late, Component.Calls.LateFrame);
    public void Visible(World world) => visible.Call(world, Component.Calls.Visible);
    public void Quit(World world) => quit.Call(world, Component.Calls.Quit);
    public void Focus(World world, bool focused) =>
        focus.Call(world, focused ? Component.Calls.Focused : Component.Calls.Unfocused);

    /// <summary>What a routine or another hook has made meanwhile starts first: nothing is moved before it has begun.</summary>
    private void Call(World world, HookList list, Action<Component> hook)
    {
        StartNew(world);
        list.Call(world, hook);
    }

    private ReadOnlySpan<(Hook, HookList)> Lists() => lists ??=
    [
        (Hook.Step, step), (Hook.BeforeSolver, beforeSolver), (Hook.AfterSolver, afterSolver), (Hook.Frame, frame),
        (Hook.Animate, animate), (Hook.LateFrame, late), (Hook.Focus, focus), (Hook.Quit, quit),
        (Hook.Visible, visible),
    ];

    private (Hook, HookList)[]? lists;
}

/// <summary>Components in calling order. Safe to change while it is walked: newcomers wait for the next round.</summary>
internal sealed class HookList
{
    /// <summary>Whoever dozes keeps his place, but isn't even looked at.</summary>
    private record struct Entry(Component? Component, int Place, bool Dozes);

    private readonly SortedList<int, List<Entry>> groups = [];
    private readonly List<(Component Component, int Order)> newcomers = [];
    private int holes;
    private int walking;

    public void Add(Component component, int order)
    {
        if (walking > 0)
        {
            newcomers.Add((component, order));
            return;
        }
        if (!groups.TryGetValue(order, out var group)) groups.Add(order, group = []);
        group.Add(new Entry(component, component.PlaceInLine, component.Dozes));
    }

    public void Remove(Component component, int order)
    {
        if (newcomers.Count > 0 && Refuse(component)) return;
        if (Find(component, order, out int at) is not { } group) return;
        group[at] = group[at] with { Component = null };
        holes++;
    }

    private bool Refuse(Component newcomer) => newcomers.RemoveAll(entry => entry.Component == newcomer) > 0;

    public void Doze(Component component, int order, bool dozes)
    {
        if (Find(component, order, out int at) is { } group) group[at] = group[at] with { Dozes = dozes };
    }

    /// <summary>Places only grow, so that everybody is found at once.</summary>
    private List<Entry>? Find(Component component, int order, out int at)
    {
        at = 0;
        if (!groups.TryGetValue(order, out var group)) return null;
        for (int end = group.Count; at < end;)
        {
            int middle = (at + end) / 2;
            if (group[middle].Place < component.PlaceInLine) at = middle + 1;
            else end = middle;
        }
        return at < group.Count && group[at].Component == component ? group : null;
    }

    public void Call(World world, Action<Component> hook)
    {
        walking++;
        for (int g = 0; g < groups.Count; g++)
        {
            var group = groups.GetValueAtIndex(g);
            for (int i = 0; i < group.Count; i++)
                if (group[i] is { Dozes: false, Component: { } component }) world.Guard(component, hook);
        }
        if (--walking > 0) return;
        if (holes > 0)
            for (int g = 0; g < groups.Count; g++) groups.GetValueAtIndex(g).RemoveAll(static entry => entry.Component is null);
        holes = 0;
        foreach (var (component, order) in newcomers) Add(component, order);
        newcomers.Clear();
    }
}
