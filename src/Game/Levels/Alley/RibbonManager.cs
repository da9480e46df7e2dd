namespace LastOrders;

/// <summary>Tape across the way. Whoever walks into it lets it snap back to where it was tied first.</summary>
public sealed class RibbonManager : Component
{
    /// <summary>Shrinks along its own x axis.</summary>
    public required SceneObject ribbon;

    public AudioClip? snap;

    /// <summary>Shares of its length in a second.</summary>
    public float scaleRate = 3;

    public bool isReleased { get; private set; }

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.Tag.Contains("playerTrunk") || other.Object.Tag.Contains("enemyTrunk")) ReleaseRibbon();
    }

    public void ReleaseRibbon()
    {
        if (isReleased) return;
        isReleased = true;
        SoundManager.instance.OrNull()?.playSound(snap, ribbon.Position, 1);
        Run(Shrink());
    }

    private IEnumerator<Wait> Shrink()
    {
        for (float left = ribbon.LocalScale.X; left > 0; left -= Time.Delta * scaleRate)
        {
            ribbon.LocalScale = ribbon.LocalScale with { X = left };
            yield return Wait.Frame;
        }
        ribbon.SetActive(false);
    }
}
