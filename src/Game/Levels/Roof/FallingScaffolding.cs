namespace LastOrders;

/// <summary>Storeys that stand on each other until one of them is struck: then all go, towards a point.</summary>
public sealed class FallingScaffolding : Component
{
    /// <summary>The farther away it is, the harder they are pushed.</summary>
    public SceneObject? FallDirection;

    public GivesWay[] storeys = [];
    public bool startFalling { get; private set; }

    protected override void OnStart()
    {
        foreach (var storey in storeys) storey.Fell += StartFall;
    }

    public void StartFall()
    {
        if (startFalling || !FallDirection.Exists()) return;
        startFalling = true;
        foreach (var storey in storeys)
        {
            if (!storey.Exists() || storey.Get<RigidBody>() is not { } body) continue;
            storey.Fall();
            body.AddImpulseAt(FallDirection.Position - Object.Position, storey.Object.Position + Vector3.UnitY * 4);
        }
    }
}

/// <summary>Screams that get smaller: for whoever drops through it.</summary>
[Heeds(Layers.Default, Layers.PlayerRole, Layers.EnemyRole, Layers.PropsLayer)]
public sealed class FallingEffect : Component
{
    /// <summary>Only people, and each of them once.</summary>
    public bool onlyEnemies = true;

    public AudioClip[] fallingAudioClip = [];
    public required AudioSource audioSource;

    private readonly HashSet<SceneObject> heard = [];
    private Collider? lastCollider;

    protected override void OnTriggerEnter(Collider other)
    {
        if (fallingAudioClip.Length == 0) return;
        if (onlyEnemies)
        {
            if (other.Body?.Get<GrabbableEntity>() is not { grabbableType: GrabbableEntity.GrabbableType.Body } || !heard.Add(other.Object.Root)) return;
        }
        else
        {
            if (audioSource.IsPlaying || other == lastCollider) return;
            lastCollider = other;
        }
        audioSource.Object.Position = other.Object.Position;
        audioSource.PlayOneShot(Takes.Another(fallingAudioClip));
    }
}
