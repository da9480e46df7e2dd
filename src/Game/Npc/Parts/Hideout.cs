namespace LastOrders;

/// <summary>In an alley the beaten crawl no farther than to a corner. There one sits until nobody looks, and is gone.</summary>
public sealed class Hideout(EnemyBip whose)
{
    private const float Hides = 3, Waits = 25; // seconds that he sits there at least, and until he believes that nobody is after him any more
    private const float Settles = 0.9f; // seconds until he sits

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

    /// <summary>He sits there, and nobody needs to help him out.</summary>
    public bool IsHiding
    {
        get;
        private set
        {
            field = value;
            if (whose.agent.OrNull() is { } legs) legs.Fixed = value; // nobody pushes him along the floor
        }
    }

    public IEnumerator<Wait> Hide()
    {
        IsHiding = true;
        SitDown();
        for (float since = Time.Now; Time.Now < since + Waits;)
        {
            yield return Wait.Seconds(0.25f);
            if (!whose.Exists()) yield break;
            IsHiding = whose is { IsInControl: true, isDragging: false };
            if (!IsHiding) yield break;
            if (Time.Now < since + Hides || Sight.IsSeen(whose.GetRootPosition()) || EnemyOutTheBarPosition.instance.OrNull() is not { } gone) continue;
            gone.Remove(whose);
            yield break;
        }
        IsHiding = false;
        whose.controller!.gotoState(BipedalActions.standup1, true);
        whose.switchAnimationFixedFade("crawlToStand", (int)BipedalActions.standup1, true, 0, 0);
    }

    /// <summary>He turns round, and has the wall that he has crawled to behind him.</summary>
    private void SitDown()
    {
        const float Near = 4, Chest = 1.5f, Back = 0.8f, Shoulder = 0.6f, Finer = 0.1f; // units
        const int Directions = 16;
        var animator = whose.animator!;
        whose.switchAnimationFixedFade("SitBeaten", (int)BipedalActions.stand_normal, true, 0, 0);
        animator.CrossFadeFixed("SitBeaten", Settles);
        var (place, nearest, way) = (animator.Object.Position, Near, Vector3.Zero);
        for (int i = 0; i < Directions; i++)
        {
            var there = Vector3.Transform(Vector3.UnitZ, Yaw.Turn(i * MathF.Tau / Directions));
            if (Physics.Ray(place + Vector3.UnitY * Chest, there, nearest, out var wall, Layers.Walls)) (nearest, way) = (wall.Distance, there);
        }
        if (way == Vector3.Zero) return;
        Tween.Turn(animator.Object, MathLib.Look(-way, Vector3.UnitY), Settles);
        float back = 0;
        while (back < nearest - Back && NavMesh.RoomAt(place + way * (back + Finer)) > Shoulder) back += Finer;
        Tween.Move(animator.Object, place + way * back, Settles);
    }
}
