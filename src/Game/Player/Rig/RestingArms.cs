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
        bool isFighting = GameManager.instance.OrNull()?.currentAliveEnemies.Exists(e => e.Exists() && e.State == EnemyState.Combat
            && Vector3.Distance(e.GetRootPosition(), eyes.Position) < Brawl) == true;
        bool isShowing = body.HoldsPhone || signs is { IsShowing: true };
        Left.Advance(eyes, isShowing || body.leftTEntityGrabber.OrNull()?.GetCurrentGrabbableEntity() is not null, isFighting);
        Right.Advance(eyes, isShowing || body.rightEntityGrabber.OrNull()?.GetCurrentGrabbableEntity() is not null, isFighting);
    }
}
