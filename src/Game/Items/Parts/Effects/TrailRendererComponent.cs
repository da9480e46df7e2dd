namespace LastOrders;

/// <summary>Leaves a trail behind while it is on.</summary>
public class TrailRendererComponent : BaseToggleComponent
{
    public TrailView? _trailRenderer;

    protected override void OnCreated()
    {
        _trailRenderer ??= Get<TrailView>();
        base.OnCreated();
    }

    protected override void OnTargetSetActivate(bool val)
    {
        if (_trailRenderer is not null) _trailRenderer.IsEmitting = val;
    }
}
