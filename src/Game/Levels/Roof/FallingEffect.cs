namespace LastOrders;

/// <summary>Screams that get smaller: for whoever drops through it.</summary>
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
            audioSource.Object.Position = other.Object.Position;
        }
        else
        {
            if (audioSource.IsPlaying || other == lastCollider) return;
            lastCollider = other;
        }
        audioSource.PlayOneShot(Takes.Another(fallingAudioClip));
    }
}
