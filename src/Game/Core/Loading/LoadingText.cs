namespace LastOrders;

/// <summary>"Loading" with dots that come and go.</summary>
public sealed class LoadingText : Component
{
    private const float Beat = 0.3f; // seconds

    private int dots = 1;
    private float next;

    protected override void OnFrame()
    {
        if (Time.RealNow < next) return;
        next = Time.RealNow + Beat;
        if (Get<TextView>() is { } view) view.Text = YOX_LanguageSystem.GetText("ID_LOADING", "Loading") + new string('.', dots);
        dots = (dots + 1) % 4;
    }
}
