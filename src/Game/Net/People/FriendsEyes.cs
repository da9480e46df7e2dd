namespace LastOrders;

/// <summary>What friends look at. What comes, goes or is put back unseen does so for all who play along, not only for whoever puts it back.</summary>
internal static class FriendsEyes
{
    private const float Aside = 0.55f; // cosine of how far from the middle a wide window shows something, and a little more: he may be just turning
    private const float Around = 2;     // units: so near, his next step shows it

    /// <param name="size">How far it reaches from there.</param>
    public static bool See(Vector3 middle, float size = 0)
    {
        if (!GameGlobeData.isNetwork || GameManager.instance.OrNull() is not { } level) return false;
        foreach (var player in level.players)
        {
            if (player.OrNull() is not { isNetworked: true, playerHeadController.Object: { } eyes }) continue;
            var way = middle - eyes.Position;
            float away = way.Length();
            if (away < size + Around || Vector3.Dot(way, eyes.Forward) > Aside * away - size) return true;
        }
        return false;
    }

    public static bool See(Bounds room) => See(room.Center, room.Size.Length() / 2);
}
