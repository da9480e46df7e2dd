namespace LastOrders;

/// <summary>Turned over, it loses what is in it, piece by piece.</summary>
public sealed class ActivatePhysicsLookingAt : Component
{
    /// <summary>How far it has to be turned: 1 is upside down.</summary>
    public float dotProductBetweenLocalUpAndGlobalDownRequired = 0.4f;

    /// <summary>They have no bodies of their own yet.</summary>
    public List<SceneObject> objects = [];

    public AudioClip[] groundHitSounds = [];

    private bool activated;

    protected override void OnStart() => objects = [.. objects.OrderByDescending(static thing => thing.Position.Y)];

    protected override void OnStep()
    {
        if (activated || -Object.Up.Y < dotProductBetweenLocalUpAndGlobalDownRequired) return;
        activated = true;
        Run(ActivatePhysics());
    }

    private IEnumerator<Wait> ActivatePhysics()
    {
        var speed = Get<RigidBody>()?.Velocity ?? default;
        foreach (var thing in objects)
        {
            if (!thing.Exists()) continue;
            thing.SetParent(null);
            if (thing.Get<MeshView>()?.Mesh is { } mesh) thing.Add(new BoxCollider { Center = mesh.Bounds.Center, Size = mesh.Bounds.Size * 0.8f });
            thing.Layer = Layers.Debris;
            thing.Add(new RigidBody { Mass = Whim.Range(1, 4), RollingResistance = 10 }).Velocity = speed;
            thing.Add(new Fragment { groundHitSounds = groundHitSounds });
            yield return Wait.Seconds(Whim.Range(0.02f, 0.1f));
        }
    }
}
