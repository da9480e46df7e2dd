using System.Runtime.InteropServices;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace LastOrders.Engine;

/// <summary>
/// Listens in on the solver for who touches whom, and tells the game after the step. The solver itself knows no staying, no end
/// for what was taken away, and only the velocities that are left after a hit.
/// </summary>
internal sealed class ContactLog(INarrowPhaseFilter edges, TouchRules rules) : INarrowPhaseFilter
{
    /// <summary>The normal points toward B, the velocity is B's minus A's. A has the lower id.</summary>
    private readonly record struct Touch(Collider A, Collider B, Vector3 Point, Vector3 Normal, Vector3 Velocity, float Depth)
    {
        public bool IsDeeperThan(in Touch other) => (Depth, Point.X, Point.Y, Point.Z).CompareTo((other.Depth, other.Point.X, other.Point.Y, other.Point.Z)) > 0;
    }

    private readonly List<(Touch Touch, Hook Kind, Action<Component, Contact> Hook)> news = [];
    private readonly List<Touch> rested = [];
    private bool isStirred;
    private Dictionary<(int, int), Touch> now = [], before = [];

    /// <summary>Called once a step for each pair that touches, before the solver changes any velocity.</summary>
    public bool Filter(RigidBodyShape a, RigidBodyShape b, ref JVector onA, ref JVector onB, ref JVector normal, ref float depth)
    {
        bool touches = edges.Filter(a, b, ref onA, ref onB, ref normal, ref depth);
        if (a is MeshFace floor && floor.LiftOut(b, out var deepest, out var surface, out var up))
        {
            (onA, onB, normal, depth, touches) = (surface, deepest, up, (surface - deepest).Length(), true);
            if (depth > Sunk) sunken.Add((floor, b, depth));
        }
        else if (b is MeshFace ground && ground.LiftOut(a, out deepest, out surface, out up))
        {
            (onA, onB, normal, depth, touches) = (deepest, surface, -up, (surface - deepest).Length(), true);
            if (depth > Sunk) sunken.Add((ground, a, depth));
        }
        if (!touches) return false;
        var (one, two) = (((IColliderShape)a).Owner, ((IColliderShape)b).Owner);
        var point = (onA + onB) * 0.5f;
        var velocity = (VelocityAt(b.RigidBody!, point) - VelocityAt(a.RigidBody!, point)).ToGame();
        var touch = one.Id < two.Id
            ? new Touch(one, two, point.ToGame(), normal.ToGame(), velocity, depth)
            : new Touch(two, one, point.ToGame(), -normal.ToGame(), -velocity, depth);
        if (depth < 0) ahead.Add((touch, a.ShapeId, b.ShapeId, onA - a.RigidBody!.Position));
        else Note(touch);
        return true;
    }

    /// <summary>The deepest of two colliders' contacts counts, in whatever order they are found: that is another one each time the game starts.</summary>
    private void Note(in Touch touch)
    {
        ref var known = ref CollectionsMarshal.GetValueRefOrAddDefault(now, (touch.A.Id, touch.B.Id), out bool isKnown);
        if (!isKnown || touch.IsDeeperThan(known)) known = touch;
    }

    private readonly List<(Touch Touch, ulong One, ulong Other, JVector OnOne)> ahead = [];

    /// <summary>
    /// What a quick body may meet within the step is asked about one by one, though it meets only the first: a head behind a guard isn't struck.
    /// Now the solver has decided, and nothing has moved yet.
    /// </summary>
    public void NoteWhatIsMet(Jitter2.World simulation)
    {
        foreach (var (touch, one, other, onOne) in ahead)
            if (simulation.GetArbiter(one, other, out var pair) && IsAmong(pair.Handle.Data, onOne)) Note(touch);
        ahead.Clear();
    }

    private static bool IsAmong(in ContactData met, JVector place) =>
        (met.UsageMask & 1) != 0 && met.Contact0.RelativePosition1 == place || (met.UsageMask & 2) != 0 && met.Contact1.RelativePosition1 == place
            || (met.UsageMask & 4) != 0 && met.Contact2.RelativePosition1 == place || (met.UsageMask & 8) != 0 && met.Contact3.RelativePosition1 == place;

    private const float Sunk = 0.05f; // units

    private readonly List<(MeshFace Floor, RigidBodyShape Thing, float Depth)> sunken = [];

    /// <summary>
    /// What is small and quick is below a floor before it has touched it. The solver lifts it out slowly, and meanwhile the next thing that falls
    /// on it may press it through.
    /// </summary>
    public void RaiseTheSunken()
    {
        // its deepest part takes the others along, in whatever order they came
        sunken.Sort(static (x, y) => (y.Depth, x.Thing.ShapeId).CompareTo((x.Depth, y.Thing.ShapeId)));
        foreach (var (floor, thing, _) in sunken)
        {
            // what hangs on a joint would tear at it
            if (thing.RigidBody is not { MotionType: MotionType.Dynamic, Constraints.Count: 0 } body || ((IColliderShape)thing).Owner.Body?.Figure is not null
                || !floor.LiftOut(thing, out var deepest, out var surface, out var up)) continue;
            if (surface - deepest is var way && JVector.Dot(way, up) > 0) body.Position += way;
        }
        sunken.Clear();
    }

    /// <summary>Finds out what is new against the last step.</summary>
    public void Compare()
    {
        news.Clear();
        WakeRested();
        foreach (var (key, touch) in before)
        {
            if (now.ContainsKey(key)) continue;
            if (RestsOn(touch)) rested.Add(touch);
            else Add(touch, Hook.ContactEnd, Component.Calls.ContactEnd);
        }
        foreach (var (key, touch) in now)
            if (!before.ContainsKey(key) && !HasOnlyStirred(touch)) Add(touch, Hook.ContactBegin, Component.Calls.ContactBegin);
            else if (!RestsOn(touch)) Add(touch, Hook.ContactStay, Component.Calls.ContactStay);
        // The solver finds pairs in an order that depends on how many ids were ever given out.
        news.Sort(static (x, y) => x.Touch.A.Id != y.Touch.A.Id
            ? x.Touch.A.Id.CompareTo(y.Touch.A.Id) : x.Touch.B.Id.CompareTo(y.Touch.B.Id));
        (now, before) = (before, now);
        now.Clear();
    }

    /// <summary>Something has woken, come or gone: it may have been at rest on something.</summary>
    public void Stir() => isStirred = true;

    /// <summary>What lies still stays where it is noted, until one of the two wakes or goes.</summary>
    private void WakeRested()
    {
        if (!isStirred) return;
        isStirred = false;
        var all = CollectionsMarshal.AsSpan(rested);
        int kept = 0;
        for (int i = 0; i < all.Length; i++)
        {
            ref var touch = ref all[i];
            if (!IsAsleep(touch)) before.TryAdd((touch.A.Id, touch.B.Id), touch);
            else if (kept++ < i) all[kept - 1] = touch;
        }
        rested.RemoveRange(kept, rested.Count - kept);
    }

    /// <summary>Woken and asleep again within one step: no new touch.</summary>
    private bool HasOnlyStirred(in Touch touch)
    {
        if (!IsAsleep(touch)) return false;
        for (int i = 0; i < rested.Count; i++)
        {
            if (rested[i].A != touch.A || rested[i].B != touch.B) continue;
            rested.RemoveAt(i);
            return true;
        }
        return false;
    }

    public void Tell(World world)
    {
        foreach (var ((a, b, point, normal, velocity, _), kind, hook) in news)
        {
            if (kind != Hook.ContactEnd && (a.IsDestroyed || b.IsDestroyed)) continue;
            a.Hear(world, kind, hook, new Contact(a, b, point, -normal, velocity));
            b.Hear(world, kind, hook, new Contact(b, a, point, normal, -velocity));
        }
    }

    private void Add(in Touch touch, Hook kind, Action<Component, Contact> hook)
    {
        if (touch.A.Hears(kind) || touch.B.Hears(kind)) news.Add((touch, kind, hook));
    }

    /// <summary>The solver is silent about sleepers, but they still lie where they lay.</summary>
    private bool RestsOn(in Touch touch) => IsAsleep(touch) && rules.MayMeet(touch.A, touch.B);

    private static bool IsAsleep(in Touch touch) =>
        touch is { A: { Solid.IsActive: false, IsTrigger: false }, B: { Solid.IsActive: false, IsTrigger: false } };

    private static JVector VelocityAt(Jitter2.Dynamics.RigidBody body, JVector point) =>
        body.Velocity + JVector.Cross(body.AngularVelocity, point - body.Position);
}

/// <summary>Who may touch whom: by layer, by pairs that were told to ignore each other, and never two bodies in one joint.</summary>
internal sealed class TouchRules : IBroadPhaseFilter
{
    private readonly uint[] layers = new uint[32];

    public TouchRules() => Array.Fill(layers, Physics.AllLayers);

    public void SetLayers(int a, int b, bool collide)
    {
        layers[a] = collide ? layers[a] | 1u << b : layers[a] & ~(1u << b);
        layers[b] = collide ? layers[b] | 1u << a : layers[b] & ~(1u << a);
    }

    public uint LayersMeeting(Collider one) => layers[one.Object.Layer];

    private bool LayersMeet(Collider a, Collider b) => (layers[a.Object.Layer] & 1u << b.Object.Layer) != 0;

    public bool MayMeet(Collider a, Collider b) =>
        LayersMeet(a, b) && !a.IsOnlySeen && !b.IsOnlySeen && !a.Ignores(b) && !(a.Body is { } body && b.Body is { } other && body.IsTiedTo(other))
        && Lets(a, b) && Lets(b, a);

    private static bool Lets(Collider a, Collider b) => a.Body is not { Figure: { } figure, Segment: var segment } || figure.LetsTouch(segment, b);

    public bool Filter(IDynamicTreeProxy a, IDynamicTreeProxy b) =>
        MayMeet(ColliderShapes.OwnerOf(a), ColliderShapes.OwnerOf(b));
}
