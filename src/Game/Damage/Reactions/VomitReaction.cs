namespace LastOrders;

/// <summary>That last one was too much.</summary>
public sealed class VomitReaction : SimpleReactionData
{
    /// <summary>By the kind of what comes up.</summary>
    public Template[] vomitVariants = [];
    public Vector3 particleRotation; // degrees

    private Template? vomitParticlesPrefab;
    private readonly Dictionary<EnemyBip, SceneObject> running = [];

    /// <summary>Of a kind that nobody knows comes the first.</summary>
    public void SetVomitPrefab(int id) => vomitParticlesPrefab = vomitVariants.ElementAtOrDefault(id) ?? vomitVariants.FirstOrDefault();

    public override void OnReactionStart(EnemyBip _enemy, object[] args)
    {
        _enemy._canBeAggressiveWithoutInteraction = false;
        if (vomitParticlesPrefab is not null && _enemy.mouthPoint.Exists())
        {
            var effect = running[_enemy] = vomitParticlesPrefab.Make(_enemy.mouthPoint);
            effect.Name += _enemy.Object.Parent?.Name;
            var angles = particleRotation * (MathF.PI / 180);
            effect.LocalRotation = Quaternion.CreateFromYawPitchRoll(angles.Y, angles.X, angles.Z);
            effect.GetBelow<ParticleSystem>()?.Play();
        }
        base.OnReactionStart(_enemy, args);
    }

    public override void OnReactionStop(EnemyBip _enemy, bool naturalEnd)
    {
        base.OnReactionStop(_enemy, naturalEnd);
        if (running.Remove(_enemy, out var effect)) effect.Destroy();
        _enemy._canBeAggressiveWithoutInteraction = true;
    }
}
