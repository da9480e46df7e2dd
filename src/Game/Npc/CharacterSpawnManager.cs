namespace LastOrders;

/// <summary>One kind of patron: his template and his place.</summary>
public sealed class CharacterContainers
{
    public int id;
    public Template? characterPrefab;
    public CharacterSpot? spot;
}

/// <summary>Puts the opening cast on its spots. Child i of its object is the home of patron i.</summary>
public sealed class CharacterSpawnManager : Component
{
    public static CharacterSpawnManager? instance;

    public CharacterContainers[] characters = [];

    protected override void OnCreated() => instance = this;
}
