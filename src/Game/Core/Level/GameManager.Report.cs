namespace LastOrders;

/// <summary>What everybody is doing, for whoever has to find out why a night doesn't end.</summary>
public sealed partial class GameManager
{
    private const float Endless = 400; // seconds; the longest nights last half as long

    private float foughtFor;

    internal string Report() =>
        $"{GameState}, players at "
            + $"{string.Join(", ", players.Select(static player => $"{player.getPlayerHeadPosition():0}{(player.isFallDown ? " down" : "")}"))}; "
        + string.Join("; ", currentAliveEnemies.Where(EnemyCountsScore).Select(Report));

    /// <summary>Once a night, so that the log has it when somebody complains.</summary>
    private void ReportIfItNeverEnds()
    {
        bool isLong = foughtFor > Endless;
        if (GameState is >= GameState.Fighting and < GameState.GameEnd) foughtFor += Time.Delta;
        if (foughtFor > Endless && !isLong) Log.Warn("Night", $"It lasts for {Endless} s. {Report()}");
    }

    private static string Report(EnemyBip patron)
    {
        (string Word, bool IsSo)[] signs =
        [
            ("fallen", patron.isFallDown), ("hurting", patron.isHurting), ("dragged", patron.isDragging),
            ("frozen", patron.isFreezen), ("kept down", patron.isKeepFalldown), ("kept hurting", patron.isKeepHurting),
            ("reacting", patron.reactionSystem.IsReacting), ("walking", patron.isWalkToAim), ("attacking", patron.isAttacking),
            ("owned by a mate", patron.isNetworked), ("limp", patron.ForceFullRagdoll()),
            ("without muscles", !patron.isPuppetActive), ("asleep", !patron.Object.IsActive),
        ];
        return $"{patron.realName} {patron.State} {patron.animator!.State} {patron.controller?.currentStateID} life {patron.life:0} at "
            + $"{patron.animator.Object.Position:0} "
            + $"{string.Join(' ', signs.Where(static sign => sign.IsSo).Select(static sign => sign.Word))} path {patron.agent?.Status} to "
            + $"{patron.agent?.Destination:0} body at {patron.GetRootPosition():0}";
    }
}
