namespace LastOrders;

/// <summary>Goes once it has been out of view at both ends of a wait.</summary>
public sealed class DestroyOnInvisible : Component
{
    private const int FramesBetweenLooks = 5;

    public float timeToDestroy = 5;

    private bool destroying;

    protected override void OnFrame()
    {
        if (Time.Frame % FramesBetweenLooks == 0 && !destroying && !ZUPUtils.IsInView(Object.Position)) Run(TryDestroy());
    }

    public IEnumerator<Wait> TryDestroy()
    {
        destroying = true;
        yield return Wait.Seconds(timeToDestroy);
        if (ZUPUtils.IsInView(Object.Position)) destroying = false;
        else Object.Destroy();
    }
}
