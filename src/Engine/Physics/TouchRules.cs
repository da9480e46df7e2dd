using Jitter2.Collision;

namespace LastOrders.Engine;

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

    public bool LayersMeet(Collider a, Collider b) => (layers[a.Object.Layer] & 1u << b.Object.Layer) != 0;

    public bool MayMeet(Collider a, Collider b) =>
        LayersMeet(a, b) && !a.Ignores(b) && !(a.Body is { } body && b.Body is { } other && body.IsTiedTo(other))
        && Lets(a, b) && Lets(b, a);

    private static bool Lets(Collider a, Collider b) => a.Body is not { Figure: { } figure, Segment: var segment } || figure.LetsTouch(segment, b);

    public bool Filter(IDynamicTreeProxy a, IDynamicTreeProxy b) =>
        a is IColliderShape { Owner: { IsTrigger: false } one } && b is IColliderShape { Owner: { IsTrigger: false } two } && MayMeet(one, two);
}
