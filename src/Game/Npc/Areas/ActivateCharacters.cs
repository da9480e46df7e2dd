namespace LastOrders;

/// <summary>On something that rolls about: it wakes whom it runs into.</summary>
public sealed class ActivateCharacters : Component
{
    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.Layer == Layers.Character && Get<RigidBody>() is { IsKinematic: false } body && body.Velocity.Length() > 0.01f)
            other.Object.Get<DisabledCharacterCollision>()?.bip.OrNull()?.SetMarionetteActivated(true, false);
    }
}
