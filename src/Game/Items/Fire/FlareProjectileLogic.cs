namespace LastOrders;

/// <summary>Burns for a while where it has landed, and sets fire to what can burn.</summary>
public sealed class FlareProjectileLogic : Component
{
    public SceneObject? flareParticleObject;
    public float flareDuration = 15;
    public bool destroyOnExtinguish = true;

    protected override void OnStart()
    {
        flareParticleObject?.SetActive(true);
        After(flareDuration, Extinguish);
    }

    private void Extinguish()
    {
        flareParticleObject?.SetActive(false);
        Get<AudioSource>()?.Stop();
        if (destroyOnExtinguish) Object.Destroy();
    }
}
