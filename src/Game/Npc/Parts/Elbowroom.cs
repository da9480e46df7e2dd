namespace LastOrders;

/// <summary>Room between people in a fight: nobody stands in another, nor in a player's eyes. They give way by small steps.</summary>
public sealed class Elbowroom(EnemyBip whose)
{
    private const float Chests = 1.7f, Berth = 7;                 // units: between two, and round somebody who fights
    private const float Rising = 2.8f;                            // round somebody who gets up: his legs are in the way
    private const float Lying = 1;                                // from each limb of a player who lies there
    private const float Eyes = 1.9f, Clear = 2.4f;                // from a player's eyes: in an exchange of blows, and otherwise
    private const float Gives = 6, Yields = 2.5f;                 // units a second: to a player, and to others
    private const float Curves = 2.5f;                            // of his way ahead that he goes aside, the more the nearer
    private const float Hurries = 2.6f;                           // units a second that his steps back are longer than those of the clip

    /// <summary>In each frame in which he is awake.</summary>
    public void Keep()
    {
        if (whose is { IsInControl: false } or { isNetworked: true } or { seating.IsSitting: true }
            || whose.agent is not { IsOnMesh: true } legs
            || GameManager.instance is not { GameState: GameState.Fighting or GameState.Starting or GameState.PlayerKO } night) return;
        if (whose is { targetPlayer.isFallDown: true, isWalkToAim: false, isAttacking: false, State: not EnemyState.Hangingout })
            KeepApart(night, legs); // those who gloat stand side by side
        else if (night.GameState == GameState.PlayerKO) return;
        else if (whose.State == EnemyState.Combat)
        {
            if (whose.targetPlayer is { isFallDown: false } player) KeepOutOfHisEyes(player, legs);
            if (whose.currWalkDirection == DefenseWalkDirection.defense_backward) legs.Move(whose.animator!.Object.Forward * (-Hurries * Time.Delta));
            if (whose is { isWalkToAim: false, isAttacking: false }) KeepApart(night, legs); // who walks has his legs for it
        }
        else if (whose is { isWalkToAim: true, walkToAimAnimation: not "Crawl" })
        {
            foreach (var boxer in night.players)
                if (boxer is { isFallDown: false } && boxer.Exists()) PassBy(boxer, legs);
        }
        else if (whose.State == EnemyState.Hangingout)
            foreach (var walker in night.players)
                if (walker is { isFallDown: false } && walker.Exists()) KeepOutOfHisEyes(walker, legs); // who is walked into is pushed along
    }

    /// <summary>Nobody walks through a player's eyes. Only his own blow brings him as near as it takes, and he makes room again afterwards.</summary>
    private void KeepOutOfHisEyes(PlayerBip player, NavAgent legs)
    {
        if (player.IsComingClose || whose.Striking is not null) return;
        var eyes = player.isNetworked ? player.getPlayerHeadPosition() : CameraRigs.cameraTransform!.Position; // half a unit before the joint of his head
        Vector3 hips = (whose.GetRootPosition() - eyes) with { Y = 0 }, face = (whose.headTransform!.Position - eyes) with { Y = 0 };
        float near = MathF.Min(hips.Length(), face.Length()), over = (whose.ring.IsLeftAlone ? Clear : Eyes) - near;
        if (over <= 0) return;
        var away = MathLib.Direction(hips);
        // Who fights is pushed ahead: aside, he would be behind the player's shoulder at his next step.
        if (whose.State == EnemyState.Combat && whose.IsSeenBy(player)) away = MathLib.Direction(away + player.animator!.Object.Forward with { Y = 0 });
        legs.Move(away * MathF.Min(over, (near < Eyes ? Gives : Yields) * Time.Delta));
    }

    /// <summary>Whoever only comes by walks round him, as far as there is room for it.</summary>
    private static void PassBy(PlayerBip boxer, NavAgent legs)
    {
        var away = (legs.Object.Position - boxer.getPlayerHeadPosition()) with { Y = 0 };
        var ahead = MathLib.Direction((legs.NextCorner - legs.Object.Position) with { Y = 0 });
        if (away.Length() > Berth || ahead == default || Vector3.Dot(away, ahead) > 0) return;
        var aside = away - ahead * Vector3.Dot(away, ahead);
        legs.Bearing = MathLib.Direction(aside) * (Curves * (1 - away.Length() / Berth));
    }

    private void KeepApart(GameManager night, NavAgent legs)
    {
        var here = legs.Object.Position with { Y = 0 };
        var way = Vector3.Zero;
        foreach (var other in night.currentSceneEnemies)
        {
            if (other == whose || !other.Exists() || IsLying(other) || other.animator is not { } his) continue;
            way += From(his.Object, other.isFallDown ? Rising : Chests);
        }
        foreach (var player in night.players)
            if (player is { isFallDown: true, isDragging: false, marionette: { } limbs } && player.Exists())
                foreach (var limb in limbs.Muscles) way += From(limb.Body.Object, Lying);
        if (way != default) legs.Move(MathLib.Direction(way) * MathF.Min(way.Length(), Yields * Time.Delta));

        Vector3 From(SceneObject other, float room)
        {
            var between = here - other.Position with { Y = 0 };
            float length = between.Length();
            return length > 0.01f && length < room ? between / length * (room - length) : default;
        }
    }

    /// <summary>One steps over him, until he begins to get up.</summary>
    private static bool IsLying(EnemyBip other) => other is { isFallDown: true, controller: { currentStateID: (int)BipedalActions.fall_down } };
}
