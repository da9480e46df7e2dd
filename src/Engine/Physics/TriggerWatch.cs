using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.DataStructures;
using Jitter2.LinearMath;

namespace LastOrders.Engine;

/// <summary>
/// Looks after each step who is inside which trigger. Triggers meet each other too, and everything that stands still. Where nobody
/// listens on either side, nobody looks.
/// </summary>
internal sealed class TriggerWatch(DynamicTree tree, TouchRules rules)
{
    private const Hook News = Hook.TriggerEnter | Hook.TriggerStay | Hook.TriggerExit;

    private readonly record struct Pair(Collider A, Collider B)
    {
        public bool Hears(Hook news) => A.Hears(news) || B.Hears(news);
    }

    private readonly struct Finds(List<IDynamicTreeProxy> found) : ISink<IDynamicTreeProxy>
    {
        public void Add(in IDynamicTreeProxy proxy) => found.Add(proxy);
    }

    private readonly List<Collider> triggers = [];
    private readonly List<IDynamicTreeProxy> near = [];
    private readonly List<(Pair Pair, Hook Kind, Action<Component, Collider> Hook)> news = [];
    private Dictionary<(int, int), Pair> now = [], before = [];

    public void Add(Collider trigger) => triggers.Add(trigger);
    public void Remove(Collider trigger) => triggers.Remove(trigger);

    public void Compare()
    {
        news.Clear();
        foreach (var trigger in triggers) FindInside(trigger);
        foreach (var (key, pair) in before)
            if (!now.ContainsKey(key)) news.Add((pair, Hook.TriggerExit, Component.Calls.TriggerExit));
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

    private void FindInside(Collider trigger)
    {
        var at = trigger.Solid!;
        bool isHeard = trigger.Hears(News);
        foreach (var shape in trigger.Shapes)
        {
            near.Clear();
            var finds = new Finds(near);
            tree.Query(ref finds, shape.WorldBoundingBox);
            foreach (var proxy in near)
            {
                if (proxy is not IColliderShape { Owner: { } other } || !rules.LayersMeet(trigger, other)) continue;
                if (other.Solid is not { } solid || solid == at || !(isHeard || other.Hears(News))) continue;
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
