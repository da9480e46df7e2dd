using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;
using Solid = Jitter2.Dynamics.RigidBody;

namespace LastOrders.Engine;

/// <summary>
/// Looks after each step who is inside which trigger. Triggers meet each other too, and everything that stands still. Where neither
/// side has anybody who heeds the other, nobody looks. The solver knows nothing of triggers: they are few, and kept here.
/// </summary>
internal sealed class TriggerWatch(BoxTree solids, TouchRules rules, Stirrings stirrings)
{
    private record struct Pair(Collider A, Collider B, int Since, int SeenAt)
    {
        public readonly bool Hears(Hook news) => A.Hears(news) || B.Hears(news);
    }

    private readonly List<Collider> triggers = [];
    private readonly List<(Vector128<float> Low, Vector128<float> High)> boxes = []; // of each trigger, in this step
    private readonly List<RigidBodyShape> near = [];
    private readonly Dictionary<(int, int), Pair> inside = [];
    private readonly List<((int, int) Key, Pair Pair, Hook Kind, Action<Component, Collider> Hook)> news = [];
    private uint heededBySolids;
    private int steps;

    public void Add(Collider trigger) => triggers.Add(trigger);
    public void Remove(Collider trigger) => triggers.Remove(trigger);

    /// <summary>Somebody on a solid thing wants to know of triggers on these layers.</summary>
    public void Heed(uint layers) => heededBySolids |= layers;

    public void Compare()
    {
        news.Clear();
        steps++;
        boxes.Clear();
        foreach (var trigger in triggers)
        {
            trigger.Surround();
            boxes.Add((trigger.Box.Min.ToVector(), trigger.Box.Max.ToVector()));
        }
        foreach (var trigger in triggers)
        {
            if (steps - trigger.LookedAt < trigger.LooksEvery || IsCalm(trigger)) continue;
            (trigger.LookedAt, trigger.LookedFrom) = (steps, (trigger.Solid!.Position, trigger.Solid.Orientation));
            FindInside(trigger);
        }
        foreach (var (key, pair) in inside)
        {
            if (pair.Since == steps) continue;
            if (pair.SeenAt == steps || pair.A.LookedAt != steps && pair.B.LookedAt != steps && CanLast(pair))
            {
                if (pair.Hears(Hook.TriggerStay)) news.Add((key, pair, Hook.TriggerStay, Component.Calls.TriggerStay));
                continue;
            }
            inside.Remove(key);
            news.Add((key, pair, Hook.TriggerExit, Component.Calls.TriggerExit));
        }
        news.Sort(static (x, y) => x.Key.CompareTo(y.Key)); // the order in which they are found depends on the solver's tree
    }

    public void Tell(World world)
    {
        foreach (var (_, (a, b, _, _), kind, hook) in news)
        {
            if (a.IsDestroyed || b.IsDestroyed) continue;
            a.Hear(world, kind, hook, b);
            b.Hear(world, kind, hook, a);
        }
    }

    /// <summary>Adds every trigger that touches a box.</summary>
    public void Search(in JBoundingBox box, uint layers, List<RigidBodyShape> found)
    {
        foreach (var trigger in triggers)
        {
            trigger.Surround();
            if ((layers >> trigger.Object.Layer & 1) != 0 && !JBoundingBox.Disjoint(trigger.Box, box)) found.AddRange(trigger.Shapes);
        }
    }

    /// <summary>The nearest trigger along a ray, if it is nearer than what was met before.</summary>
    public RigidBodyShape? Ray(in JVector from, in JVector way, uint layers, ref JVector normal, ref float distance)
    {
        RigidBodyShape? nearest = null;
        foreach (var trigger in triggers)
        {
            if ((layers >> trigger.Object.Layer & 1) == 0) continue;
            var at = trigger.Solid!;
            var (origin, direction) = (JVector.ConjugatedTransform(from - at.Position, at.Orientation), JVector.ConjugatedTransform(way, at.Orientation));
            foreach (var shape in trigger.Shapes)
                if (shape.LocalRayCast(origin, direction, out var facing, out float reach) && reach > 0 && reach < distance)
                    (nearest, normal, distance) = (shape, JVector.Transform(facing, at.Orientation), reach);
        }
        return nearest;
    }

    /// <summary>It stands where it last looked, and in no step since has anything stirred there. Other triggers that move look for themselves.</summary>
    private bool IsCalm(Collider trigger) =>
        trigger.LooksEvery == 1 && trigger.LookedFrom == (trigger.Solid!.Position, trigger.Solid.Orientation)
            && !stirrings.Touch(trigger.Box, trigger.HeededLayers, 1u << trigger.Object.Layer);

    /// <summary>Nobody has looked this time, and both are still there.</summary>
    private bool CanLast(Pair pair) => pair is { A: { Solid: not null, IsTrigger: true }, B.Solid: not null } && rules.MayMeet(pair.A, pair.B);

    private void FindInside(Collider trigger)
    {
        uint own = 1u << trigger.Object.Layer, heeded = trigger.HeededLayers, met = rules.LayersMeeting(trigger);
        if ((heededBySolids & own) == 0) met &= heeded;
        if (met != 0)
        {
            near.Clear();
            solids.Search(trigger.Box, met, near, heeded, own);
            foreach (var shape in near) Meet(trigger, ColliderShapes.OwnerOf(shape), shape);
        }
        var (low, high) = (trigger.Box.Min.ToVector(), trigger.Box.Max.ToVector());
        var all = CollectionsMarshal.AsSpan(boxes);
        for (int i = 0; i < all.Length; i++)
        {
            if (!Vector128.LessThanOrEqualAll(low, all[i].High) || !Vector128.LessThanOrEqualAll(all[i].Low, high)) continue;
            var other = triggers[i];
            if ((heeded >> other.Object.Layer & 1) == 0 && (other.HeededLayers & own) == 0) continue;
            foreach (var shape in other.Shapes) Meet(trigger, other, shape);
        }
    }

    private void Meet(Collider trigger, Collider other, RigidBodyShape shape)
    {
        if (other.Solid is not { } solid || solid == trigger.Solid) return;
        if (!other.IsTrigger && other.Body is null && trigger.Body is null) return;   // a zone laid through a wall
        var key = (Math.Min(trigger.Id, other.Id), Math.Max(trigger.Id, other.Id));
        ref var pair = ref CollectionsMarshal.GetValueRefOrNullRef(inside, key);
        bool isKnown = !Unsafe.IsNullRef(ref pair);
        if (isKnown && pair.SeenAt == steps || !rules.MayMeet(trigger, other) || !Overlap(trigger, shape, solid)) return;
        if (isKnown) pair.SeenAt = steps;
        else
        {
            var entered = new Pair(trigger, other, steps, steps);
            inside.Add(key, entered);
            news.Add((key, entered, Hook.TriggerEnter, Component.Calls.TriggerEnter));
        }
    }

    private static bool Overlap(Collider trigger, RigidBodyShape shape, Solid solid)
    {
        var at = trigger.Solid!;
        foreach (var own in trigger.Shapes)
        {
            bool? overlaps = own is SolidShape one && shape is SolidShape two ? one.Overlaps(two, at, solid) : null;
            if (overlaps ?? NarrowPhase.Overlap(own, shape, at.Orientation, solid.Orientation, at.Position, solid.Position)) return true;
        }
        return false;
    }
}
