namespace LastOrders;

/// <summary>Whoever has its item in his face is heard differently when he is struck there.</summary>
public sealed class FaceSoundComponent : ItemComponent
{
    public required AudioClip sound;

    private DamageReceiver? face;

    public override void ActivateComponent(object? target)
    {
        Silence();
        face = Objects(target) is [var at, ..] && at.Exists() ? at.Root.GetAllBelow<CWRigidBody>(inactive: true)
            .Find(static part => part.partType == BodyPartType.Head)?.damageReceiver : null;
        if (face is not null) face.impactAudio = face.damageAudio = sound;
        base.ActivateComponent(target);
    }

    public override void DeactivateComponent(bool fromNetwork)
    {
        Silence();
        base.DeactivateComponent(fromNetwork);
    }

    private void Silence()
    {
        if (face.OrNull() is { } before) before.impactAudio = before.damageAudio = null;
        face = null;
    }
}
