/*
 * Holds a fighter for as long as his target lies on the floor and the night's state allows it.
 * Begin picks one clip and sets until; Update then faces the fallen player in each frame and, once
 * that time is up, looks for another target. Update never reports an end, so only Has lets go of
 * him.
 */
namespace LastOrders;

/// <summary>A player lies there. Whoever did it bows, shrugs, or has earned a drink; the others point at him. Then they stand over him.</summary>
public sealed class Gloats(EnemyBip whose) : Doing(whose)
{
    private const float Longest = 5; // seconds
    private static readonly string[] Triumphs = ["WinBow", "WinShrug", "BarDrink"];

    private float until;

    public override bool Has(PlayerBip target) => target.isFallDown
        && whose.State is not (EnemyState.Hangingout or EnemyState.GoingToBarExit or EnemyState.LeavingLevel)
        && Night.GameState is GameState.Fighting or GameState.WaitingFight or GameState.PlayerKO;

    public override void Begin(PlayerBip target)
    {
        string way = target.punchEnemy == whose ? Chance.Pick(Triumphs) : "TauntPointLaugh";
        // A clip of 7 seconds counts as 5, one of 2 as 2, and one that isn't found as 0, so he
        // looks for the next player almost at once.
        until = Time.Now + Math.Min(Longest, Movements.All.Find(way)?.Seconds ?? 0);
        whose.switchAnimationFixedFade(way, (int)BipedalActions.stand_defense, true, 0, 0);
        whose.words.SayAny(DialogType.Taunts);
    }

    public override bool Update(PlayerBip target)
    {
        whose.ShowFace(whose.emotionSystem?.expression.enthralledID);
        whose.setDirectionWithTargetPosition(target.getPlayerHeadPosition());
        whose.LookAt(target);
        if (Time.Now > until && !TurnToTheNext()) whose.startDefenseStand(true);
        return true;
    }

    /// <summary>The fallen one has friends.</summary>
    private bool TurnToTheNext()
    {
        var here = whose.GetRootPosition();
        var next = Night.players.Where(static p => p is { isFallDown: false } && p.Exists()).MinBy(p => Vector3.Distance(p.GetRootPosition(), here));
        // With nobody left standing this passes null, and the caller puts him in his stand
        // instead.
        whose.SetTargetPlayer(next);
        return next is not null;
    }
}
