namespace LastOrders;

/// <summary>Both arms of a player as others see them.</summary>
internal sealed class RestingArms(PlayerBip body)
{
    private const float Brawl = 7; // units: nobody lets his arms hang before somebody who fights

    private readonly Signs? signs = body.Object.Get<Signs>();

    public RestingArm Left { get; } = new(body, body.playerLeftHandController!);
    public RestingArm Right { get; } = new(body, body.playerRightHandController!);

    /// <summary>Once a frame.</summary>
    public void Advance()
    {
        if (body.playerHeadController.OrNull()?.Object is not { } eyes) return;
        bool isFighting = IsInABrawl(eyes.Position);
        bool isShowing = body.HoldsPhone || signs is { IsShowing: true };
        Left.Advance(eyes, isShowing || body.leftTEntityGrabber.OrNull()?.GetCurrentGrabbableEntity() is not null, isFighting);
        Right.Advance(eyes, isShowing || body.rightEntityGrabber.OrNull()?.GetCurrentGrabbableEntity() is not null, isFighting);
    }

    private static bool IsInABrawl(Vector3 eyes)
    {
        if (GameManager.instance.OrNull() is { } night)
            foreach (var enemy in night.currentAliveEnemies)
                if (enemy.Exists() && enemy.State == EnemyState.Combat && Vector3.Distance(enemy.GetRootPosition(), eyes) < Brawl) return true;
        return false;
    }
}
