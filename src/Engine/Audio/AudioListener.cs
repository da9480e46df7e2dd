namespace LastOrders.Engine;

/// <summary>The ears: sounds are placed around this object. The last one enabled counts.</summary>
public sealed class AudioListener : Component
{
    protected override void OnEnabled() => World.Current.Sound.Listener = this;
}
