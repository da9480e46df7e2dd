namespace LastOrders;

/// <summary>A piece that goes as soon as it is out of sight.</summary>
public sealed class FragmentCameraBehaviour : BaseCameraBehaviour
{
    protected override void OnStart() => WatchAfter(0);
}
