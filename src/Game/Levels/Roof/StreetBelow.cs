namespace LastOrders;

/// <summary>Where everything ends that goes over the edge. A guest lies there for a while, small and flat, for all to see.</summary>
public sealed class StreetBelow : Component
{
    /// <summary>Seconds until the street is swept.</summary>
    public float lies = 9;

    public AudioClip[] thuds = [];
    public AudioClip? carAlarm;

    private readonly HashSet<SceneObject> landed = [];

    protected override void OnTriggerEnter(Collider other)
    {
        var fallen = other.Object.Root;
        if (other.Object.Layer == Layers.PlayerRole || !landed.Add(fallen)) return;
        Run(Sweep(fallen));
        if (fallen.GetBelow<EnemyBip>(inactive: true) is null) return;
        SoundManager.instance.OrNull()?.playSound(Takes.Another(thuds), other.Object.Position, 1);
        SoundManager.instance.OrNull()?.playSound(carAlarm, other.Object.Position, 0.6f, 0.4f);
    }

    private IEnumerator<Wait> Sweep(SceneObject fallen)
    {
        yield return Wait.Seconds(lies);
        landed.Remove(fallen);
        if (!fallen.Exists()) yield break;
        if (fallen.GetBelow<EnemyBip>(inactive: true) is not { } enemy) fallen.Destroy();
        else EnemyOutTheBarPosition.instance.OrNull()?.Remove(enemy);
    }
}
