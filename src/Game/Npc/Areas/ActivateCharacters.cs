namespace LastOrders;

/// <summary>On something that swings or falls: whoever stands about half asleep is woken by it.</summary>
public sealed class ActivateCharacters : Component
{
    private const float Moves = 0.01f; // units a second

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.OtherObject.Get<DisabledCharacterCollision>()?.bip.OrNull() is { } parked
            && Get<RigidBody>() is { IsKinematic: false } body && body.VelocityBeforeStep.Length() > Moves) parked.WakeUp();
    }
}
