namespace LastOrders;

/// <summary>Room between people who stand: nobody stands in another, nor in a player's eyes. They give way by small steps.</summary>
public sealed class Elbowroom(EnemyBip whose)
{
    private const float Chests = 1.7f, Eyes = 1.8f, Berth = 4.2f; // units: between two, from a player's eyes, and round somebody who fights
    private const float Gives = 6, Yields = 2.5f;   // units a second, to a player and to others
    private const float Hurries = 1.6f;             // units a second that his steps back are longer than those of the clip

    /// <summary>In each frame in which he is awake.</summary>
    public void Keep()
    {
        if (whose is { isFallDown: true } or { isHurting: true } or { isNetworked: true } or { seating.IsSitting: true } || whose.agent is not { IsRunning: true } legs) return;
        if (whose.State == EnemyState.Combat && whose.targetPlayer is { isFallDown: false } player) KeepOff(player, Eyes, legs);
        else if (whose is { State: not EnemyState.Combat, isWalkToAim: true } && GameManager.instance is { GameState: GameState.Fighting } night)
            foreach (var boxer in night.players)
                if (boxer is { isFallDown: false } && boxer.Exists()) KeepOff(boxer, Berth, legs);
        if (whose.currWalkDirection == DefenseWalkDirection.defense_backward) legs.Move(whose.animator!.Object.Forward * (-Hurries * Time.Delta));
        if (!whose.isWalkToAim && !whose.isAttacking) KeepApart(legs); // who walks has his legs for it
    }

    /// <summary>Nobody walks through a player's eyes, not even behind his own fist. Who only passes by makes a bow.</summary>
    private void KeepOff(PlayerBip player, float room, NavAgent legs)
    {
        var eyes = player.getPlayerHeadPosition();
        Vector3 hips = (whose.GetRootPosition() - eyes) with { Y = 0 }, face = (whose.headTransform!.Position - eyes) with { Y = 0 };
        float over = room - MathF.Min(hips.Length(), face.Length());
        if (over > 0) legs.Move(MathLib.Direction(hips) * MathF.Min(over, Gives * Time.Delta));
    }

    private void KeepApart(NavAgent legs)
    {
        var here = legs.Object.Position with { Y = 0 };
        var way = Vector3.Zero;
        foreach (var other in GameManager.instance!.currentSceneEnemies)
        {
            if (other == whose || !other.Exists() || other is { isFallDown: true } || other.animator is not { } his) continue;
            var between = here - his.Object.Position with { Y = 0 };
            float length = between.Length();
            if (length is < Chests and > 0.01f) way += between / length * (Chests - length);
        }
        if (way != default) legs.Move(MathLib.Direction(way) * MathF.Min(way.Length(), Yields * Time.Delta));
    }
}
