namespace LastOrders.Rehearsals;

/// <summary>Puts one opponent before the player, on his feet and ready, to try blows on.</summary>
public static class Sparring
{
    /// <param name="distance">From the player's eyes, over the floor.</param>
    /// <param name="strikes">Otherwise he only stands there.</param>
    public static EnemyBip Face(EnemyBip opponent, float distance, bool strikes = false)
    {
        var fight = GameManager.instance!;
        if (fight.GameState != GameState.Fighting) fight.StartCombat();
        fight.MakeEnemyAggressive(opponent);
        if (!strikes) (opponent.difficulty, opponent.Threatening) = (0, []);
        opponent.EndWalkToAim();
        opponent.StopCombatWalk();
        var eye = CameraRigs.cameraTransform!;
        var ahead = Vector3.Normalize(eye.Forward with { Y = 0 });
        opponent.agent!.ResetPath();
        opponent.agent.Warp((eye.Position + ahead * distance) with { Y = 0 });
        opponent.animator!.Object.Rotation = Yaw.Turn(Yaw.Of(-ahead));
        opponent.marionette!.Rebuild();
        return opponent;
    }
}
