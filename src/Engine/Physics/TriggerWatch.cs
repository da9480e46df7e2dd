using Jitter2.Collision;
using Jitter2.DataStructures;
using Jitter2.LinearMath;

namespace LastOrders.Engine;

/// <summary>Looks after each step who is inside which trigger. Triggers meet each other too, and everything that stands still.</summary>
internal sealed class TriggerWatch(DynamicTree tree, TouchRules rules)
{
    private readonly record struct Pair(Collider A, Collider B);

    private readonly struct Finds(List<IDynamicTreeProxy> found) : ISink<IDynamicTreeProxy>
    {
        public void Add(in IDynamicTreeProxy proxy) => found.Add(proxy);
    }

    private readonly List<Collider> triggers = [];
    private readonly List<IDynamicTreeProxy> near = [];
    private readonly List<(Pair Pair, Action<Component, Collider> Hook)> news = [];
    private Dictionary<(int, int), Pair> now = [], before = [];

    public void Add(Collider trigger) => triggers.Add(trigger);
    public void Remove(Collider trigger) => triggers.Remove(trigger);

    public void Compare()
    {
        news.Clear();
        foreach (var trigger in triggers) FindInside(trigger);
        foreach (var (key, pair) in before)
            if (!now.ContainsKey(key)) news.Add((pair, Component.Calls.TriggerExit));
        foreach (var (key, pair) in now)
            news.Add((pair, before.ContainsKey(key) ? Component.Calls.TriggerStay : Component.Calls.TriggerEnter));
        (now, before) = (before, now);
        now.Clear();
    }

    public void Tell(World world)
    {
        foreach (var ((a, b), hook) in news)
        {
            if (a.IsDestroyed || b.IsDestroyed) continue;
            a.Hear(world, hook, b);
            b.Hear(world, hook, a);
        }
    }

    private void FindInside(Collider trigger)
    {
        var at = trigger.Solid!;
        foreach (var shape in trigger.Shapes)
        {
            near.Clear();
            var finds = new Finds(near);
            tree.Query(ref finds, shape.WorldBoundingBox);
            foreach (var proxy in near)
            {
                if (proxy is not IColliderShape { Owner: { } other } || other.Solid is not { } solid || solid == at) continue;
                if (!other.IsTrigger && other.Body is null && trigger.Body is null) continue;   // a zone laid through a wall
                var key = (Math.Min(trigger.Id, other.Id), Math.Max(trigger.Id, other.Id));
                if (now.ContainsKey(key) || !rules.MayMeet(trigger, other)) continue;
                if (NarrowPhase.Overlap(shape, (Jitter2.Collision.Shapes.RigidBodyShape)proxy, at.Orientation, solid.Orientation, at.Position, solid.Position))
                    now.Add(key, new Pair(trigger, other));
            }
        }
    }
}
