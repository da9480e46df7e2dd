namespace LastOrders;

/// <summary>What every peer knows of the room: its number, and whom the others have chosen to be. The host writes it.</summary>
public sealed class MultiplayerGlobal : EntityEventListener<IGlobalState>
{
    public static MultiplayerGlobal? instance;

    static MultiplayerGlobal() => World.Renews(typeof(MultiplayerGlobal));

    protected internal override void Attached()
    {
        (instance, Object.Name) = (this, "MPGlobal");
        if (entity!.IsOwner) state!.roomId = GameGlobeData.currRoomID.ToString();
    }

    /// <summary>The numbers of all players' characters, in the order in which they came.</summary>
    public void SetPlayers(IEnumerable<PlayerBip> players)
    {
        if (entity is { IsOwner: true, IsAttached: true })
            state!.playerList = string.Join('|', players.Where(Existence.Exists).Select(static p => p.network.OrNull()?.characterId ?? 0));
    }
}
