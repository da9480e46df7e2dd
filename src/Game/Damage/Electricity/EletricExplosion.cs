namespace LastOrders;

/// <summary>Something electrical that goes off, once, when it gets wet. It throws whoever and whatever is near.</summary>
public sealed class EletricExplosion : Component, ISupply
{
    /// <summary>N·s for everybody and everything.</summary>
    public float explosionForce = 200;

    public float explosionRadius = 8, effectTime = 0.3f;
    public Template? explosionFX;
    public AudioSource? soundFX;

    private readonly List<Collider> near = [];

    public bool played { get; private set; }

    float ISupply.Left
    {
        get => played ? 0 : 1;
        set => played |= value <= 0;
    }

    protected override void OnParticleHit(SceneObject other)
    {
        if (!played && other.IsWater) PlayExplosionFX();
    }

    public void PlayExplosionFX()
    {
        if (played) return;
        played = true;
        explosionFX?.Make(Object).Destroy(after: Math.Max(effectTime, 2));
        soundFX?.Play();
        ApplyExplosionForce();
    }

    private void ApplyExplosionForce()
    {
        const float Fastest = 30; // units a second: a grenade's pin would be shot out of the town
        var from = Object.Position;
        Physics.OverlapSphere(from, explosionRadius, near, Layers.Mask(Layers.EnemyRole, Layers.Character));
        foreach (var part in near.Select(Blow.SegmentOf).OfType<CWRigidBody>().DistinctBy(static part => part.ownerBipedal))
        {
            if (part.ownerBipedal.OrNull() is not { isHurting: false } who) continue;
            if (!who.Object.IsActive && GameManager.instance.OrNull()?.Quarrel.MoreMayWake == false) continue;
            new Blow(part, from, Away(part.Object.Position) * explosionForce) { Kind = BlowKind.Blast, Damage = 0, IsSilent = true }.Land();
        }
        Physics.OverlapSphere(from, explosionRadius, near, Layers.Mask(Layers.PropsLayer));
        foreach (var body in near.Select(static part => part.Body).OfType<RigidBody>().Distinct())
            body.AddVelocity(Away(body.Object.Position) * Math.Min(explosionForce / body.Mass, Fastest));

        Vector3 Away(Vector3 place) => place == from ? Vector3.UnitY : Vector3.Normalize(place - from);
    }
}

