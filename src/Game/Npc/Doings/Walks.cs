namespace LastOrders;

/// <summary>On his way to a place, be it his in the ring or the door.</summary>
public sealed class Walks(EnemyBip whose, Ring ring, Barriers barriers, Stranded stranded) : Doing(whose)
{
    private Routine? toTheFight;

    public override bool Has(PlayerBip target) => whose.isWalkToAim;

    public override bool Update(PlayerBip target) => true;

    /// <summary>To his place in the ring, or first straight to the player. He plans his way anew about once a second.</summary>
    public void GoToTheFight(string gait, bool straight = false)
    {
        Stop();
        if (whose.IsRunning) toTheFight = whose.Run(ToTheFight(gait, straight));
    }

    public void Stop() => toTheFight?.Stop();

    /// <summary>With a table between them he goes round it instead of stepping against it.</summary>
    public void GoRoundWhatBlocks(PlayerBip target)
    {
        if (whose is { agent: { IsRunning: true } legs, isWalkToAim: false } && barriers.AreBetween(legs, target))
            GoToTheFight(Chance.Of(0.5f) ? "walk_aggressive0" : "walk_aggressive1", straight: true);
    }

    private IEnumerator<Wait> ToTheFight(string gait, bool straight)
    {
        const float TooLong = 3, Gained = 3; // seconds of a detour, and units by which he must have come nearer
        if (!whose.targetPlayer.Exists()) whose.TargetClosestPlayer();
        (float Since, float Distance) start = (Time.Now, float.MaxValue);
        bool isRoundabout = false, isUnderWay = false;
        do
        {
            var target = whose.targetPlayer.OrNull();
            if (target is not null && (start.Distance == float.MaxValue || Time.Now > start.Since + TooLong))
            {
                float left = whose.DistanceTo(target);
                isRoundabout = left > start.Distance - Gained;
                start = (Time.Now, left);
            }
            Night.FightArea.updateEnemyZoneID();
            if (whose is { zoneID: >= 0, IsInControl: true, ThreateningIsPlaying: false } && (isUnderWay || !whose.isWalkToAim))
                whose.StartWalkToAim(target is not null && isRoundabout ? ring.OnHisSide(target)
                    : target is not null && straight ? ring.Before(target) : ring.FindPlace(target), gait);
            var from = Here;
            for (float until = Time.Now + 1; Time.Now < until;)
            {
                yield return Wait.Frame;
                if (!whose.isWalkToAim || whose.targetPlayer.OrNull() is not { } near || !ring.IsNearEnough(near)) continue;
                whose.walkToAimEnd();
                yield break;
            }
            if (whose.isWalkToAim && Vector3.Distance(from, Here) < 0.5f)
            {
                barriers.GiveUpHisPlace();
                whose.walkToAimEnd(); // no way on
                if (whose.targetPlayer.OrNull() is { } away) stranded.GetNowhere(away);
            }
            (isUnderWay, straight) = (true, false);
        }
        while (whose.isWalkToAim);
    }

    private Vector3 Here => whose.GetRootPosition() with { Y = 0 };
}
