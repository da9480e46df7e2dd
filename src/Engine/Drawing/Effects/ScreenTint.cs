namespace LastOrders.Engine;

/// <summary>
/// A coloured glass before the whole picture: fades, damage, magic. Its alpha is its strength: 0 changes nothing, opaque
/// black hides all, opaque red leaves only what is red. Several lie on top of each other.
/// </summary>
public sealed class ScreenTint : Component
{
    public Vector4 Colour { get; set; }

    protected override void OnEnabled() => World.Current.Views.Tints.Add(this);
    protected override void OnDisabled() => World.Current.Views.Tints.Remove(this);
}
