namespace LastOrders;

/// <summary>Room between people who stand: nobody stands in another, nor in a player's eyes. They give way by small steps.</summary>
public sealed class Elbowroom(EnemyBip whose)
{
    private const float Chests = 1.7f, Eyes = 1.8f; // units between them
    private const float Gives = 6, Yields = 2.5f;   // units a second, to a player and to others

    /// <summary>In each frame in which he is awake.</summary>
    public void Keep()
    {
        if (whose is { isFallDown: true } or { isHurting: true } or { isNetworked: true } or { seating.IsSitting: true } || whose.agent is not { IsRunning: true } legs) return;
        if (whose.State != EnemyState.Hangingout && whose.targetPlayer is { isFallDown: false } player) KeepOutOfHisEyes(player, legs);
        if (!whose.isWalkToAim && !whose.isAttacking) KeepApart(legs); // who walks has his legs for it
    }

    /// <summary>Nobody walks through a player's eyes, not even behind his own fist.</summary>
    private void KeepOutOfHisEyes(PlayerBip player, NavAgent legs)
    {
        var eyes = player.getPlayerHeadPosition();
        Vector3 hips = (whose.GetRootPosition() - eyes) with { Y = 0 }, face = (whose.headTransform!.Position - eyes) with { Y = 0 };
        float over = Eyes - MathF.Min(hips.Length(), face.Length());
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
