namespace LastOrders;

/// <summary>Whom somebody fights who lives at another peer: nobody tells, but he turns to whoever it is.</summary>
public static class Opponent
{
    private const float Clearly = 20, PerUnit = 2; // degrees: nobody looks to and fro; and as many count for a unit that somebody is farther away

    /// <param name="before">Whom the patron meant until now.</param>
    /// <param name="strikes">Then his own turn is exact.</param>
    public static PlayerBip? Of(Bipedal copy, PlayerBip? before, bool strikes)
    {
        var (best, least) = (before.OrNull(), before.Exists() ? Off(copy, before) - (strikes ? 0 : Clearly) : float.PositiveInfinity);
        foreach (var player in GameManager.instance!.players)
            if (player.Exists() && player != before && Off(copy, player) is var off && off < least) (best, least) = (player, off);
        return best;
    }

    private static float Off(Bipedal copy, PlayerBip player)
    {
        var walker = copy.animator!.Object;
        var way = (player.getPlayerHeadPosition() - walker.Position) with { Y = 0 };
        return MathLib.Angle(walker.Forward, way) + PerUnit * way.Length();
    }
}
