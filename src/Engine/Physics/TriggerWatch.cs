using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.DataStructures;
using Jitter2.LinearMath;

namespace LastOrders.Engine;

/// <summary>
/// Looks after each step who is inside which trigger. Triggers meet each other too, and everything that stands still. Where neither
/// side has anybody who heeds the other, nobody looks.
/// </summary>
internal sealed class TriggerWatch(DynamicTree tree, TouchRules rules, Stirrings stirrings)
{
    private readonly record struct Pair(Collider A, Collider B)
    {
        public bool Hears(Hook news) => A.Hears(news) || B.Hears(news);
    }

    /// <summary>Takes those whom a trigger on a layer may meet, if one of the two heeds the other.</summary>
    private readonly struct Finds(List<IDynamicTreeProxy> found, uint own, uint met, uint heeded) : ISink<IDynamicTreeProxy>
    {
        public void Add(in IDynamicTreeProxy proxy)
        {
            uint layer = ColliderShapes.LayerOf(proxy);
            if ((met & layer) != 0 && ((heeded & layer) != 0 || (ColliderShapes.HeededBy(proxy) & own) != 0)) found.Add(proxy);
        }
    }

    private readonly List<Collider> triggers = [];
    private readonly List<IDynamicTreeProxy> near = [];
    private readonly List<(Pair Pair, Hook Kind, Action<Component, Collider> Hook)> news = [];
    private Dictionary<(int, int), Pair> now = [], before = [];
    private int steps;

    public void Add(Collider trigger) => triggers.Add(trigger);
    public void Remove(Collider trigger) => triggers.Remove(trigger);

    public void Compare()
    {
        news.Clear();
        steps++;
        foreach (var trigger in triggers)
        {
            if (steps - trigger.LookedAt < trigger.LooksEvery || IsCalm(trigger)) continue;
            (trigger.LookedAt, trigger.LookedFrom) = (steps, (trigger.Solid!.Position, trigger.Solid.Orientation));
            FindInside(trigger);
        }
        foreach (var (key, pair) in before)
        {
            if (now.ContainsKey(key)) continue;
            if (pair.A.LookedAt != steps && pair.B.LookedAt != steps && CanLast(pair)) now.Add(key, pair);
            else news.Add((pair, Hook.TriggerExit, Component.Calls.TriggerExit));
        }
        foreach (var (key, pair) in now)
            if (!before.ContainsKey(key)) news.Add((pair, Hook.TriggerEnter, Component.Calls.TriggerEnter));
            else if (pair.Hears(Hook.TriggerStay)) news.Add((pair, Hook.TriggerStay, Component.Calls.TriggerStay));
        (now, before) = (before, now);
        now.Clear();
    }

    public void Tell(World world)
    {
        foreach (var ((a, b), kind, hook) in news)
        {
            if (a.IsDestroyed || b.IsDestroyed) continue;
            a.Hear(world, kind, hook, b);
            b.Hear(world, kind, hook, a);
        }
    }

    /// <summary>It stands where it last looked, and in no step since has anything stirred there. Other triggers that move look for themselves.</summary>
    private bool IsCalm(Collider trigger)
    {
        if (trigger.LooksEvery > 1 || trigger.LookedFrom != (trigger.Solid!.Position, trigger.Solid.Orientation)) return false;
        foreach (var shape in trigger.Shapes)
            if (stirrings.Touch(shape.WorldBoundingBox)) return false;
        return true;
    }

    /// <summary>Nobody has looked this time, and both are still there.</summary>
    private bool CanLast(Pair pair) => pair is { A: { Solid: not null, IsTrigger: true }, B.Solid: not null } && rules.MayMeet(pair.A, pair.B);

    private void FindInside(Collider trigger)
    {
        var at = trigger.Solid!;
        var finds = new Finds(near, 1u << trigger.Object.Layer, rules.LayersMeeting(trigger), trigger.HeededLayers);
        foreach (var shape in trigger.Shapes)
        {
            near.Clear();
            tree.Query(ref finds, shape.WorldBoundingBox);
            foreach (var proxy in near)
            {
                var other = ColliderShapes.OwnerOf(proxy);
                if (other.Solid is not { } solid || solid == at) continue;
                if (!other.IsTrigger && other.Body is null && trigger.Body is null) continue;   // a zone laid through a wall
                var key = (Math.Min(trigger.Id, other.Id), Math.Max(trigger.Id, other.Id));
                if (now.ContainsKey(key) || !rules.MayMeet(trigger, other)) continue;
                bool? overlaps = shape is SolidShape one && proxy is SolidShape two ? one.Overlaps(two, at, solid) : null;
                if (overlaps ?? NarrowPhase.Overlap(shape, (RigidBodyShape)proxy, at.Orientation, solid.Orientation, at.Position, solid.Position))
                    now.Add(key, new Pair(trigger, other));
            }
        }
    }
}
