namespace LastOrders.Content;

/// <summary>What peers can make for one another.</summary>
public static class PeerPrefabs
{
    public static void Offer()
    {
        ConduitPrefabs.Offer(ConduitPrefabs.Enemy_Network_Loader, Loader(static () => new EnemyNetwork()), EnemyObject_Meta.Instance);
        ConduitPrefabs.Offer(ConduitPrefabs.Boss_Network_Loader, Loader(static () => new AINetworkController()), AIObject_Meta.Instance);
        ConduitPrefabs.Offer(ConduitPrefabs.MultiplayerGlobal, Loader(static () => new MultiplayerGlobal()), GlobalState_Meta.Instance);
        ConduitPrefabs.Offer(ConduitPrefabs.Player_Network_Loader, Loader(static () => new PlayerNetwork()), PlayerObject_Meta.Instance);
        ConduitPrefabs.People = [.. Players.All.Select(static player => player.characterPrefab)];
        var anybody = Players.All[0];
        ConduitPrefabs.Offer(ConduitPrefabs.HeadController, anybody.headPrefab, ControllerObject_Meta.Instance);
        ConduitPrefabs.Offer(ConduitPrefabs.LeftHandController, anybody.lHandPrefab, ControllerObject_Meta.Instance);
        ConduitPrefabs.Offer(ConduitPrefabs.RightHandController, anybody.rHandPrefab, ControllerObject_Meta.Instance);
        ConduitPrefabs.Offer(ConduitPrefabs.LeftFootController, anybody.lFootPrefab, ControllerObject_Meta.Instance);
        ConduitPrefabs.Offer(ConduitPrefabs.RightFootController, anybody.rFootPrefab, ControllerObject_Meta.Instance);
        ConduitPrefabs.OfferThings([.. Catalogue.All, .. Scrap.All, .. OwnHats.All, Toys.Spine]);
    }

    /// <summary>An empty object below which each peer builds somebody.</summary>
    private static Template Loader(Func<EntityEventListener> listener) => new("Loader", () => new SceneObject("", listener()));
}
