namespace LastOrders;

/// <summary>Makes the local player's body when a venue starts.</summary>
public sealed class PlayerCharacterSelection : Component
{
    public static PlayerCharacterSelection? instance;

    public void InitCharacters() => GameManager.instance.OrNull()?.LoadAllActionData();

    protected override void OnCreated() => instance = this;
}
