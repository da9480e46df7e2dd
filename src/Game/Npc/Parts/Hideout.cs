namespace LastOrders;

/// <summary>In an alley the beaten crawl no farther than to a corner. There one sits until nobody looks, and is gone.</summary>
public sealed class Hideout(EnemyBip whose)
{
    private const float Hides = 3, Waits = 25; // seconds that he sits there at least, and until he believes that nobody is after him any more
    private const float SitsUp = 0.38f;        // of the movement by which he would get up

    /// <summary>His corner, once he has found one.</summary>
    public Vector3? closestCrawPosition { get; private set; }

    /// <summary>The nearest that nobody else has taken; nothing where there are none.</summary>
    public Vector3? Find()
    {
        if (closestCrawPosition is null && GameManager.instance!.alleyCrawlPositions is { Count: > 0 } corners)
        {
            var here = whose.GetRootPosition();
            var nearest = corners.MinBy(corner => Vector3.Distance(corner, here));
            corners.Remove(nearest);
            if (NavMesh.Nearest(nearest, 4, out var free)) closestCrawPosition = free;
        }
        return closestCrawPosition;
    }

    public IEnumerator<Wait> Hide()
    {
        SitUp();
        for (float since = Time.Now; Time.Now < since + Waits && whose.Exists();)
        {
            yield return Wait.Seconds(0.25f);
            if (!whose.Exists() || !whose.IsInControl || whose.isDragging) break;
            if (whose.animator!.Speed > 0) SitUp(); // the end of a pause sets everybody going
            if (Time.Now < since + Hides || Sight.IsSeen(whose.GetRootPosition()) || EnemyOutTheBarPosition.instance.OrNull() is not { } gone) continue;
            gone.Remove(whose);
            yield break;
        }
        if (!whose.Exists()) yield break;
        whose.animator!.Speed = 1;
        if (whose.IsInControl && !whose.isDragging) whose.RunToExit();
    }

    private void SitUp()
    {
        whose.animator!.Play("Knockdown01GetUp", 0, SitsUp);
        whose.animator.Speed = 0;
    }
}
