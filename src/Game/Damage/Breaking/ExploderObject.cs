namespace LastOrders;

/// <summary>
/// Breaks a thing into the pieces that wait hidden below it: they are set free, fly outward, and the whole one is gone.
/// Every call bursts again; whoever calls sees to it that it happens once.
/// </summary>
public class ExploderObject : Component
{
    public const string FragmentContainer = "fragments";

    /// <summary>N·s for each piece, away from the middle.</summary>
    public float eforce = 5;

    /// <summary>The whole thing goes when the pieces come.</summary>
    public bool destroySelf = true;

    /// <summary>Holds the pieces. Unset, it is the child called "fragments".</summary>
    public SceneObject? fragmentObj;

    public SceneObject[] fragments = [];

    public event Action? onExplodeHandler;
    public event Action<Contact>? OnExplodeWithInfo;

    protected override void OnStart() => TryGetFragments();

    /// <summary>True if they have been found by this call.</summary>
    public bool TryGetFragments()
    {
        if (fragmentObj is not null || Object.Child(FragmentContainer) is not { } container) return false;
        fragmentObj = container;
        fragments = [.. container.Children];
        return true;
    }

    public void Explode(Contact? contact)
    {
        if (contact is { } blow) OnExplodeWithInfo?.Invoke(blow);
        Explode();
    }

    public virtual void Explode() => Explode(Vector3.Zero);

    /// <param name="force">Pieces always fly by <see cref="eforce"/>.</param>
    public virtual void Explode(Vector3 force)
    {
        onExplodeHandler?.Invoke();
        if (fragmentObj.Exists()) ExplodeFragments(fragmentObj);
        if (destroySelf) Object.DestroyNow();   // the pieces need its room
    }

    private void ExplodeFragments(SceneObject container)
    {
        var middle = container.Position;
        container.SetActive(true);
        container.SetParent(null);
        foreach (var piece in fragments)
        {
            if (!piece.Exists()) continue;
            piece.SetParent(null);
            if (piece.Get<objectController>() is { } thing)
            {
                thing.EnableHit(0f);
                thing.shootable = true;
            }
            if (piece.Get<RigidBody>() is not { } body) continue;
            var way = piece.Position - middle;
            body.AddImpulse(way.LengthSquared() > 0 ? Vector3.Normalize(way) * eforce : default);
        }
    }
}

/// <summary>Leaves its marks where a thing was smashed: stains, cracks, dust, and what of it is still good for something.</summary>
public sealed class InstantiateOnExplode : Component
{
    private const float Reach = 999;

    public Template[] templates = [];

    /// <summary>How far off the surface they lie.</summary>
    public float adjust;

    /// <summary>What can be marked.</summary>
    public uint layerMask = Layers.Mask(Layers.Scene);

    private Contact? met;

    protected override void OnStart()
    {
        var exploder = Get<ExploderObject>()!;
        exploder.OnExplodeWithInfo += contact => met = contact;
        exploder.onExplodeHandler += Leave;
    }

    /// <summary>What was shot, or broken by a friend, has met nothing here: then they lie below it.</summary>
    private void Leave()
    {
        var (at, away) = met is { } blow ? (blow.Point, blow.Normal) : (Object.Position, Vector3.UnitY);
        foreach (var template in templates)
        {
            if (!Physics.Ray(at + away, -away, Reach, out var hit, layerMask)) continue; // from outside: thrown hard, it is in the floor already
            if (Conduit.Spawn(template, met is null ? hit.Point : at, Rotations.Facing(hit.Normal)) is not { } mark) continue;
            mark.Position += mark.Forward * adjust;
            if (mark.Get<ParticleSystem>() is { } effect) mark.Destroy(after: effect.duration * 2);
        }
    }
}
