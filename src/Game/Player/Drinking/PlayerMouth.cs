namespace LastOrders;

/// <summary>Eats what is held to it, for as long as it is there.</summary>
public sealed class PlayerMouth : HeadColliderController
{
    /// <summary>Nobody eats for a player who sits elsewhere.</summary>
    public bool IsLocal => PlayerBip is { isNetworked: false } && PlayerBip.Exists();

    protected override void OnTriggerEnter(Collider other)
    {
        if (!IsLocal || other.Object.Layer != Layers.PropsLayer || other.Object.GetAbove<IEatable>() is not { isBeingEaten: false } food) return;
        food.OnEating(PlayerBip!.MagicManager);
        if (food is FoodObject { hasFinishedEating: false, eatSound: { } bite }) SoundManager.instance.OrNull()?.playSound(bite, Object.Position, 1);
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (IsLocal) other.Object.GetAbove<IEatable>()?.OnEatStopped();
    }
}
