using System.Runtime.CompilerServices;

namespace LastOrders.Content;

/// <summary>What a thing falls into. The pieces lie ready inside the whole one, hidden, and wait.</summary>
internal sealed class Pieces
{
    private const float Speed = 5, Fastest = 24;
    private static readonly ConditionalWeakTable<Mesh, Vector3[]> hulls = [];

    /// <param name="thing">Built from a model that brings pieces, or from one that doesn't.</param>
    /// <param name="ofItem">Put together from parts: its pieces go as soon as they are out of sight.</param>
    public Pieces(SceneObject thing, float mass, Stuff of, bool ofItem = false)
    {
        if (thing.Child(ExploderObject.FragmentContainer) is not { } container) return;
        Container = container;
        container.SetActive(false);
        float each = mass / container.Children.Count;
        var clatter = new Clatter();
        Push = Speed * each;
        foreach (var piece in container.Children)
        {
            piece.Layer = Layers.Debris;
            piece.Get<MeshView>()!.CastsShadow = of != Stuff.Glass;
            piece.Add(new ConvexCollider { Points = hulls.GetValue(piece.Get<MeshView>()!.Mesh!, HullOf), Surface = of.Surface });
            piece.Add(new RigidBody { Mass = each, MaxSpeed = Fastest, AngularDamping = 0.8f, SleepsAfter = 0.3f });
            if (!ofItem) piece.Add(new Fragment { groundHitSounds = of.Knocks, clatter = clatter });
            else
            {
                piece.Add(new FragmentComponent());
                piece.Add(new FragmentCameraBehaviour());
            }
        }
    }

    public SceneObject? Container { get; }

    /// <summary>N·s that sends each of them off at a good speed.</summary>
    public float Push { get; }

    /// <summary>They fly away from this point; without it, from the thing's foot.</summary>
    public void FlyFrom(Vector3 point)
    {
        if (Container is null) return;
        Container.LocalPosition = point;
        foreach (var piece in Container.Children) piece.LocalPosition -= point;
    }

    /// <summary>Some two dozen outermost corners: a splinter needs no more to fall like one.</summary>
    private static Vector3[] HullOf(Mesh mesh)
    {
        HashSet<Vector3> corners = [];
        for (int x = -2; x <= 2; x++)
            for (int y = -2; y <= 2; y++)
                for (int z = -2; z <= 2; z++)
                {
                    var way = new Vector3(x, y, z);
                    if (Math.Max(Math.Abs(x), Math.Max(Math.Abs(y), Math.Abs(z))) == 2 && (x + y + z) % 2 == 0)
                        corners.Add(mesh.Vertices.MaxBy(v => Vector3.Dot(v.Position, way)).Position);
                }
        return [.. corners];
    }
}
