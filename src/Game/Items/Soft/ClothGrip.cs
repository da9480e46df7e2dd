namespace LastOrders;

/// <summary>
/// Where hands can take a cloth. As long as nobody does, it stays on the cloth wherever that goes; then the cloth has to follow, with all that
/// stands on it.
/// </summary>
public sealed class ClothGrip : Component
{
    private const float Wide = 0.5f; // units of cloth in a fist

    public required Cloth cloth;

    /// <summary>On the mesh, in its own space.</summary>
    public Vector3 place;

    /// <summary>The cloth has come apart here.</summary>
    public bool IsTorn { get; private set; }

    private readonly List<ParticlePin> pins = [];
    private ParticlePin? lead; // to where the host's cloth lies
    private float astray;      // seconds that this one has been lying elsewhere
    private RigidBody body = null!;
    private int particle;
    private float toldAt = float.NegativeInfinity;

    protected override void OnStart()
    {
        (body, particle) = (Get<RigidBody>()!, cloth.Nearest(place));
        var entity = Get<GrabbableEntity>()!;
        entity.OnGrabbedEntity += Take;
        entity.OnReleaseEntity += LetGo;
        LetGo();
        cloth.isToldWhereToTear = Conduit.IsGuest;
        cloth.Torn += Tell;
    }

    /// <summary>The host's cloth tears, and friends hear where: at the nearest grip.</summary>
    private void Tell(Vector3 at)
    {
        const float Pause = 0.15f; // seconds: a long tear is told in pieces
        if (Conduit.IsGuest || Time.Now - toldAt < Pause) return;
        if (Scenes.FindAll<ClothGrip>()
            .Exists(other => other.cloth == cloth && Vector3.Distance(other.Object.Position, at) < Vector3.Distance(Object.Position, at))) return;
        IsTorn = true;
        if (Get<ObjectNetwork>() is not { entity: { IsAttached: true } entity }) return;
        toldAt = Time.Now;
        DestructibleObjectBreak.Post(entity);
    }

    /// <summary>The cloth tears here; on guests when the host says so.</summary>
    public void Tear()
    {
        cloth.OrNull()?.TearAt(place);
        IsTorn = true;
    }

    private void Take()
    {
        Lead(false);
        var middle = cloth.Net.At[particle];
        for (int i = 0; i < cloth.Net.Count; i++)
            if (Vector3.Distance(cloth.Net.At[i], middle) < Wide) pins.Add(cloth.Attach(new(i, new Pin(Object, cloth.Net.At[i] - middle))));
    }

    private void LetGo()
    {
        foreach (var pin in pins) cloth.Release(pin);
        pins.Clear();
        body.IsKinematic = true;
    }

    private void Lead(bool value)
    {
        const float Spring = 12, Damping = 0.6f;
        astray = 0;
        if (lead is not null) cloth.Release(lead);
        lead = value ? cloth.Attach(new(particle, new Pin(Object)) { spring = Spring, damping = Damping }) : null;
    }

    /// <summary>A guest's is where the host says, until the cloth draws it back. After a while it draws the cloth.</summary>
    protected override void OnAfterSolver()
    {
        const float Same = 0.02f, Far = 0.1f, Patience = 1; // units, units, seconds
        if (!cloth.Exists()) Object.Destroy();
        if (!cloth.Exists() || pins.Count > 0 || lead is not null) return;
        float apart = Vector3.Distance(Object.Position, cloth.Net.At[particle]);
        astray = apart > Far && Conduit.IsGuest ? astray + World.StepSeconds : 0;
        if (astray > Patience) Lead(true);
        else if (apart > Same) Object.Position = cloth.Net.At[particle];
    }
}
