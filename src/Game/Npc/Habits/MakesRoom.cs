namespace LastOrders;

/// <summary>
/// He isn't meant, and doesn't stay near a player who fights or lies there: he goes behind those who watch, with his eyes on it when he is there.
/// For a patron at his feet, who will want to get up, two steps are enough.
/// </summary>
public sealed class MakesRoom(EnemyBip whose) : Outing(whose)
{
    private const float Room = 7;          // units round a player who fights
    private const float TriesAgain = 1.2f; // seconds

    private static readonly float[] Behind = [8.5f, 7.2f, 11], Aside = [3.4f, 4.4f, 5.6f]; // units, the best first

    public override bool Wants(GameManager night)
    {
        if (Underfoot(night) is { } lying) return FindPlace(lying.getPlayerHeadPosition(), Behind, night);
        if (whose.role == EnemyRole.Bartender) return false;
        if (whose.seating is not { IsSitting: true } && FallenBeside(night) is { } fallen && FindPlace(fallen.GetRootPosition(), Aside, night)) return true;
        if (Onlooker.FindBoxer(whose, Room, night) is not { } boxer) return false;
        next = Time.Now + TriesAgain;
        return FindPlace(boxer.getPlayerHeadPosition(), Behind, night);
    }

    public override void Begin(GameManager night)
    {
        if (!whose.strolls && whose.seating is null) whose.Hangingout = "BarWatch"; // no counter there to lean on
        base.Begin(night);
    }

    private bool FindPlace(Vector3 trouble, float[] distances, GameManager night)
    {
        Vector3 here = whose.animator!.Object.Position, there = trouble with { Y = here.Y };
        var away = MathLib.Direction(here - there);
        foreach (float distance in distances)
            foreach (float aside in (ReadOnlySpan<float>)[0, 0.4f, -0.4f, 0.8f, -0.8f, 1.2f, -1.2f, 1.6f, -1.6f])
            {
                var at = there + Vector3.Transform(away, Yaw.Turn(aside)) * distance;
                if (!HasRoom(at, here, night)) continue;
                aim = (at, MathLib.Look(there - at, SimGlobals.upAxis));
                return true;
            }
        return false;
    }

    /// <summary>A player who has come to lie where he stands.</summary>
    private PlayerBip? Underfoot(GameManager night)
    {
        foreach (var player in night.players)
            if (player is { isFallDown: true, HasLanded: true } && player.Exists()
                && (IsAtHisFeet(player.GetRootPosition()) || IsAtHisFeet(player.getPlayerHeadPosition()))) return player;
        return null;
    }

    /// <summary>A patron who has come to lie there: he would get up through whoever stays.</summary>
    private EnemyBip? FallenBeside(GameManager night)
    {
        foreach (var other in night.currentSceneEnemies)
            if (other != whose && other is { isFallDown: true, headTransform: { } head } && other.Exists()
                && (IsAtHisFeet(other.GetRootPosition()) || IsAtHisFeet(head.Position))) return other;
        return null;
    }

    private bool IsAtHisFeet(Vector3 part)
    {
        const float Foot = 1.5f; // units
        return ((part - whose.animator!.Object.Position) with { Y = 0 }).Length() < Foot;
    }
}
