namespace LastOrders;

/// <summary>Something small and fast that stings whoever it meets, bounces on, and is soon gone.</summary>
public sealed class ProjectileBehavior : Component
{
    private const float Sting = 10; // life

    /// <summary>Seconds.</summary>
    public float lifetime = 5;

    /// <summary>N·s, away from where it came.</summary>
    public float projectileForce;

    public ReactionData? projectileHeadshotReaction;
    public EntityGrabber? projectileEntityGrabber;
    public SceneObject? parentGun;
    public AudioClip[] hitSounds = [];

    protected override void OnStart() => Object.Destroy(after: lifetime);

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.Other.Object.Layer is not (Layers.EnemyRole or Layers.Character)) return;
        var part = Blow.SegmentOf(contact.Other);
        if (part?.ownerBipedal.OrNull() is not EnemyBip enemy) return;

        var way = contact.Point - Object.Position;
        way = way.LengthSquared() > 1e-8f ? Vector3.Normalize(way) : Object.Forward;
        var blow = new Blow(part, contact.Point, way * projectileForce, Sting) { By = projectileEntityGrabber.OrNull()?.playerBip, Kind = BlowKind.Thing };
        if (part.bodyName.Contains("head", StringComparison.OrdinalIgnoreCase) && projectileHeadshotReaction is { } reaction && !enemy.isDead)
        {
            (blow.Answer, blow.Impulse) = (BlowAnswer.Nothing, default);
            if (blow.Land() && !enemy.isNetworked) enemy.PlayReaction(reaction);
        }
        else blow.Land();
        if (hitSounds.Length > 0) SoundManager.instance.OrNull()?.playSound(Takes.Another(hitSounds), Object.Position, 1);
    }
}
