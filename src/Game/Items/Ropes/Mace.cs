namespace LastOrders;

/// <summary>The head of a mace: sings as it flies, and strikes until its chain gives way. Then it is a heavy ball on the floor.</summary>
public sealed class Mace : DamageEnemyOnCollide
{
    private const float Fades = 0.03f; // loudness from the square of its speed

    public SceneObject? maceGrip;
    public required AudioClip[] hitSound;
    public AudioClip? breakSound;

    /// <summary>What rings when it is struck.</summary>
    public uint layersToCountHit = Layers.Mask(Layers.Scene, Layers.PropsLayer, Layers.EnemyRole);

    /// <summary>On people and things. More than the indestructible.</summary>
    public int hitsToBreak = 4;

    public AudioSource? swingAudioSource;

    protected override void OnFrame()
    {
        if (swingAudioSource is { } song && Get<RigidBody>() is { } body) song.Volume = Math.Clamp(body.Velocity.LengthSquared() * Fades - 0.4f, 0, 0.6f);
    }

    protected override void OnContactBegin(Contact contact)
    {
        int before = hitsOnEnemy;
        base.OnContactBegin(contact);
        if (hitsOnEnemy > before) DiscoveryManager.DiscoveryFound(DiscoveryID.Antiquez);
        float speed = contact.RelativeVelocity.Length();
        if (speed > 2 && contact.OtherObject != maceGrip && (layersToCountHit >> contact.OtherObject.Layer & 1) != 0)
            SoundManager.instance.OrNull()?.playSound(Takes.Another(hitSound), contact.Point, Math.Min(1, speed / 15));
        if (hits >= hitsToBreak && !GameGlobeData.GetWeaponsModeOn()) Break(contact.Point);
    }

    private void Break(Vector3 at)
    {
        SoundManager.instance.OrNull()?.playSound(breakSound, at, 1);
        Get<FlyingEnd>()?.Chain?.Tear();
        swingAudioSource?.Destroy();
        Destroy();
    }
}
