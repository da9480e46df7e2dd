namespace LastOrders.Engine;

/// <summary>
/// A colour over the whole picture: fades, damage, tinted glasses. Its alpha is its strength: 0 changes nothing, 1 hides all.
/// Several lie on top of each other.
/// </summary>
public sealed class ScreenTint : Component
{
    public Vector4 Colour { get; set; }

    protected override void OnEnabled() => World.Current.Views.Tints.Add(this);
    protected override void OnDisabled() => World.Current.Views.Tints.Remove(this);
}
