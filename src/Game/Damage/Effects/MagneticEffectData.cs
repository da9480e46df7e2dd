namespace LastOrders;

/// <summary>Draws things to the item that gives it, for as long as a hand holds that one; or kicks them away once.</summary>
public sealed class MagneticEffectData : EffectData
{
    public enum PolarityType { Pull, Push }

    public PolarityType polarity;
    public float force = 10, maxAttractionForce = 300;

    /// <summary>How fast the pull gets weaker with the distance.</summary>
    public float exponentialAttractingFactor = 3;

    public override EffectInstance GetNewEffectInstance(BaseItem? owner) => new MagnecticModifierInstance(owner, this);

    private sealed class MagnecticModifierInstance(BaseItem? magnet, MagneticEffectData data) : EffectInstance(magnet, data)
    {
        protected override Wait Tick => Wait.Step;

        private SceneObject Thing => targetItem!.Object;
        private Vector3 Way => Instigator!.Object.Position - Thing.Position;

        protected override void OnActivate()
        {
            Instigator?.Get<EffectApplier>()?.ResetDropRoutine();
            if (data.polarity == PolarityType.Push) Thing.Get<RigidBody>()?.AddImpulse(-Way * data.force);
        }

        protected override void OnUpdate()
        {
            if (data.polarity != PolarityType.Pull || IsEffectDone() || Thing.Get<RigidBody>() is not { } body) return;
            float strength = MathF.Pow(data.force / (Way.Length() / 2), data.exponentialAttractingFactor);
            body.AddForce(Way * Math.Clamp(strength, 0, data.maxAttractionForce));
        }

        protected override bool IsEffectDone() => data.polarity == PolarityType.Push || Instigator.OrNull()?.IsGrabbed() != true;
    }
}
