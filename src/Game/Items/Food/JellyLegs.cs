namespace LastOrders;

/// <summary>Whoever it is thrown at, or struck with, has legs like it for a while.</summary>
public sealed class JellyLegs : Component
{
    private const float Felt = 4; // units a second

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.RelativeVelocity.Length() > Felt && contact.Other.Body?.Get<CWRigidBody>()?.ownerBipedal is EnemyBip who) who.WobbleAtTheKnees();
    }
}
