namespace LastOrders;

/// <summary>"Loading" with dots that come and go, until it is done or can't be done.</summary>
public sealed class LoadingText : Component
{
    private const float Beat = 0.3f; // seconds

    private int dots = 1;
    private float next;
    private bool hasGivenUp;

    /// <summary>Nothing will come any more: says so, and how to leave.</summary>
    public void GiveUp()
    {
        hasGivenUp = true;
        if (Get<TextView>() is not { } view) return;
        view.size = new(2.4f, 0.3f);
        Object.LocalPosition += new Vector3(-1.2f, 0.4f, 0);
        view.Text = YOX_LanguageSystem.GetText("ID_FILES_INCOMPLETE", "Files of the game are missing or broken: please install it again.<br>Esc: quit");
    }

    protected override void OnFrame()
    {
        if (hasGivenUp && (Input.WentDown(Key.Escape) || Input.WentDown(Key.PadSelect))) World.Current.LeavingAsked = true;
        if (hasGivenUp || Time.RealNow < next) return;
        next = Time.RealNow + Beat;
        if (Get<TextView>() is { } view) view.Text = YOX_LanguageSystem.GetText("ID_LOADING", "Loading") + new string('.', dots);
        dots = (dots + 1) % 4;
    }
}
