namespace LastOrders;

/// <summary>Where everything ends that goes over the edge. One hears who arrives; he lies there for a while, small and flat, for all to see.</summary>
public sealed class StreetBelow : Component
{
    /// <summary>Seconds until the street is swept.</summary>
    public const float Lies = 9;

    public AudioClip[] thuds = [];
    public AudioClip? carAlarm;

    private readonly HashSet<SceneObject> landed = [];

    protected override void OnTriggerEnter(Collider other)
    {
        var fallen = other.Object.Root;
        if (other.Object.Layer == Layers.PlayerRole || other.Object.IsGround || !landed.Add(fallen)) return; // the street doesn't sweep itself away
        if (!fallen.HasBelow<EnemyBip>(inactive: true))
        {
            fallen.Destroy(Lies);
            return;
        }
        SoundManager.instance.OrNull()?.playSound(Takes.Another(thuds), other.Object.Position, 1);
        SoundManager.instance.OrNull()?.playSound(carAlarm, other.Object.Position, 0.6f, 0.4f);
    }
}
