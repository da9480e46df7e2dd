namespace LastOrders;

/// <summary>Grows or shrinks something each time it is asked, and tells when it has become too big.</summary>
public sealed class ScaleModifierComponent : ItemComponent
{
    public SceneObject? target;
    public float scaleModifierFactor = 1.1f, maxScale = float.PositiveInfinity;

    /// <summary>1 for the axes that grow, 0 for those that stay.</summary>
    public Vector3 axes = Vector3.One;

    public float speedTransition = 5;
    public bool OnlyHostAuthority;

    private Vector3 initialScale, targetScale;

    protected override void OnCreated()
    {
        base.OnCreated();
        targetScale = initialScale = (target ??= Object).LocalScale;
    }

    public override void ActivateComponent(bool fromNetwork)
    {
        if (OnlyHostAuthority && IsGuest) return;
        base.ActivateComponent(fromNetwork);
        ChangeScale();
    }

    public void ChangeScale()
    {
        targetScale = target!.LocalScale * (Vector3.One + axes * (scaleModifierFactor - 1));
        if (target.LocalScale.X > maxScale) Raise(ActivationEventType.OnCustomActionOne);
    }

    protected override void OnFrame()
    {
        var thing = target!;
        thing.LocalScale = Vector3.Lerp(thing.LocalScale, targetScale, Math.Min(1, speedTransition * Time.Delta));
        if (Vector3.Distance(thing.LocalScale, targetScale) > 0.01f) return;
        thing.LocalScale = targetScale;
        DeactivateComponent(fromNetwork: true);
    }
}
