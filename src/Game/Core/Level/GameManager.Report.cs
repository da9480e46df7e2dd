namespace LastOrders;

/// <summary>What everybody is doing, for whoever has to find out why a night doesn't end.</summary>
public sealed partial class GameManager
{
    private const float Endless = 400; // seconds; the longest nights last half as long

    private float foughtFor;

    internal string Report() => $"{GameState}, players at {string.Join(", ", players.Select(static player => $"{player.getPlayerHeadPosition():0}{(player.isFallDown ? " down" : "")}"))}; "
        + string.Join("; ", currentAliveEnemies.Where(EnemyCountsScore).Select(Report));

    /// <summary>Once a night, so that the log has it when somebody complains.</summary>
    private void ReportIfItNeverEnds()
    {
        bool isLong = foughtFor > Endless;
        if (GameState is >= GameState.Fighting and < GameState.GameEnd) foughtFor += Time.Delta;
        if (foughtFor > Endless && !isLong) Log.Warn("Night", $"It lasts for {Endless} s. {Report()}");
    }

    private static string Report(EnemyBip guest)
    {
        (string Word, bool IsSo)[] signs =
        [
            ("fallen", guest.isFallDown), ("hurting", guest.isHurting), ("dragged", guest.isDragging), ("frozen", guest.isFreezen),
                ("kept down", guest.isKeepFalldown),
            ("kept hurting", guest.isKeepHurting), ("reacting", guest.reactionSystem.IsReacting), ("walking", guest.isWalkToAim),
                ("attacking", guest.isAttacking),
            ("owned by a mate", guest.isNetworked), ("limp", guest.ForceFullRagdoll()), ("without muscles", !guest.isPuppetActive),
                ("asleep", !guest.Object.IsActive),
        ];
        return $"{guest.realName} {guest.State} {guest.animator!.State} {guest.controller?.currentStateID} life {guest.life:0} at {guest.animator.Object.Position:0} "
            + $"{string.Join(' ', signs.Where(static sign => sign.IsSo).Select(static sign => sign.Word))} path {guest.agent?.Status} to {guest.agent?.Destination:0} body at {guest.GetRootPosition():0}";
    }
}
