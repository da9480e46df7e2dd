namespace LastOrders;

/// <summary>A window that goes dark or lights up while nobody looks at it.</summary>
public sealed class SwitchMaterialOnDisappear : Component
{
    private const float Least = 12; // seconds between two changes

    /// <summary>Covers the light behind it.</summary>
    public required PictureView blind;

    private bool wasSeen;
    private float changedAt;

    protected override void OnFrame()
    {
        bool isSeen = Sight.IsInView(Object.Position);
        if (wasSeen && !isSeen && Time.Now - changedAt > Least && Whim.Of(0.5f)) (blind.Enabled, changedAt) = (!blind.Enabled, Time.Now);
        wasSeen = isSeen;
    }
}
