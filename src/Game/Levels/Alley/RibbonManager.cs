namespace LastOrders;

/// <summary>Tape across the way. Whoever walks into it lets it snap back to where it was tied first, and so does a post that is taken away.</summary>
[Heeds(Layers.PlayerRole, Layers.Hands, Layers.EnemyRole)]
public sealed class RibbonManager : Component, ISetOff
{
    /// <summary>Shrinks along its own x axis.</summary>
    public required SceneObject ribbon;

    /// <summary>What it is tied to; it snaps back to the first.</summary>
    public SceneObject? pullA, pullB;

    /// <summary>Patrons go round it while it stands; where no other way leads they tear it.</summary>
    public required SceneObject navMeshObstacle;

    public AudioClip? snap;

    /// <summary>Shares of its length in a second.</summary>
    public float scaleRate = 3;

    public bool isReleased { get; private set; }

    public event Action? WasSetOff;
    public bool IsSetOff => isReleased;
    public void SetOff() => ReleaseRibbon();

    private const float Slack = 0.25f; // units that a post may be pushed

    private Vector3 stoodA, stoodB;

    protected override void OnStart() => (stoodA, stoodB) = (pullA.OrNull()?.Position ?? default, pullB.OrNull()?.Position ?? default);

    protected override void OnStep()
    {
        if (!isReleased && (HasLeft(pullA, stoodA) || HasLeft(pullB, stoodB))) ReleaseRibbon();
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.IsTrunk) ReleaseRibbon();
    }

    public void ReleaseRibbon()
    {
        if (isReleased) return;
        isReleased = true;
        WasSetOff?.Invoke();
        SoundManager.instance.OrNull()?.playSound(snap, ribbon.Position, 1);
        Run(Shrink());
    }

    private static bool HasLeft(SceneObject? post, Vector3 stood) => post is not null && (!post.Exists() || Vector3.Distance(post.Position, stood) > Slack);

    private IEnumerator<Wait> Shrink()
    {
        for (float left = ribbon.LocalScale.X; left > 0; left -= Time.Delta * scaleRate)
        {
            ribbon.LocalScale = ribbon.LocalScale with { X = left };
            yield return Wait.Frame;
        }
        ribbon.SetActive(false);
        navMeshObstacle.SetActive(false);
    }
}
