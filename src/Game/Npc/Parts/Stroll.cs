namespace LastOrders;

/// <summary>
/// Nobody stands in one place all evening: about once a minute he joins somebody, near enough to talk. Who stands alone does so at once, and
/// who stands where somebody fights goes where there is room.
/// </summary>
public sealed class Stroll(EnemyBip whose)
{
    private const float Least = 35, Most = 85, Soon = 4; // seconds
    private const float Apart = 4.8f, Elbows = 3.8f, Far = 30; // units: between two who talk, to everybody else, and how far he would go

    private readonly List<EnemyBip> mates = [];
    private float next = -1;
    private bool isUnderWay;

    /// <summary>He has come to where he wanted to.</summary>
    /// <returns>False when he wasn't on his way.</returns>
    public bool Arrive()
    {
        bool was = isUnderWay;
        isUnderWay = false;
        return was;
    }

    /// <summary>He has just come in: to turn round at once would look as if he had lost his way.</summary>
    public void Settle() => next = Time.Now + Chance.Range(12f, 25);

    /// <summary>In each frame in which he is free, parked or not.</summary>
    public void Update()
    {
        if (next < 0) next = Time.Now + (whose.company.HasNeighbours ? Chance.Range(Least, Most) : Chance.Range(1f, 6f));
        if (Time.Now < next) return;
        next = Time.Now + Soon;
        if (whose is not { strolls: true, isNetworked: false } || whose.onlooker.IsWatching || whose.company.Partner is not null
            || whose.getTargetArea() == ColliderArea.nearArea || GameManager.instance.OrNull() is not { hasSpecialEnemySpawn: false } night) return;
        if (FindPlace(night) is not { } place) return;
        next = Time.Now + Chance.Range(Least, Most);
        SetOutFor(place.At, place.Turn);
    }

    /// <summary>He isn't meant, and doesn't stay near somebody who fights: he goes behind those who watch, with his eyes on it when he is there.</summary>
    public void GiveWayTo(PlayerBip boxer, GameManager night) => GoAway(boxer.getPlayerHeadPosition(), [8.5f, 7.2f, 11], night);

    /// <summary>Somebody lies at his feet, and will want to get up: two steps are enough.</summary>
    public void StepAsideFor(EnemyBip fallen, GameManager night) => GoAway(fallen.GetRootPosition(), [3.4f, 4.4f, 5.6f], night);

    private void GoAway(Vector3 trouble, ReadOnlySpan<float> distances, GameManager night)
    {
        if (!whose.IsFree) return; // he may just have set out
        Vector3 here = whose.animator!.Object.Position, fight = trouble with { Y = here.Y };
        var away = MathLib.Direction(here - fight);
        foreach (float distance in distances)
            foreach (float aside in (ReadOnlySpan<float>)[0, 0.4f, -0.4f, 0.8f, -0.8f, 1.2f, -1.2f, 1.6f, -1.6f])
            {
                var at = fight + Vector3.Transform(away, Yaw.Turn(aside)) * distance;
                if (NavMesh.RoomAt(at) < NavMesh.Person || NavMesh.Ray(here, at, out _) || !IsFree(at, night)) continue;
                whose.onlooker.LeaveOff();
                if (!whose.strolls && whose.seating is null) whose.Hangingout = "BarWatch"; // no counter there to lean on
                SetOutFor(at, MathLib.Look(fight - at, SimGlobals.upAxis));
                whose.StartWalkToAim(at, "Walk");
                return;
            }
    }

    private void SetOutFor(Vector3 place, Quaternion turn)
    {
        isUnderWay = true;
        whose.SetOriginalTransform(place, turn, PositionOnGround.snapTo);
        whose.WakeUp(); // he is off his place now, and walks to it
    }

    private bool IsFree(Vector3 at, GameManager night)
    {
        foreach (var other in night.currentSceneEnemies)
            if (HangsOut(other) && Vector3.Distance(other.OriginalPosition, at) < Elbows) return false;
        return true;
    }

    private bool HangsOut(EnemyBip other) => other.Exists() && other != whose && other.State == EnemyState.Hangingout;

    /// <summary>Before somebody who has nothing to do either: where he looks, and where there is room.</summary>
    private (Vector3 At, Quaternion Turn)? FindPlace(GameManager night)
    {
        mates.Clear();
        foreach (var other in night.currentAliveEnemies)
            if (HangsOut(other) && other.groundPositioning != PositionOnGround.Ignore // up there nobody can be joined
                && Vector3.Distance(other.OriginalPosition, whose.OriginalPosition) is > Apart + 1 and < Far)
                mates.Insert(Chance.Range(0, mates.Count + 1), other); // in any order
        foreach (var mate in mates)
            foreach (float aside in (ReadOnlySpan<float>)[0, 0.6f, -0.6f, 1.1f, -1.1f])
            {
                var way = Vector3.Transform(Vector3.UnitZ, Yaw.Turn(aside) * mate.OriginalRotation);
                var at = mate.OriginalPosition + way * Apart;
                if (NavMesh.RoomAt(at) < NavMesh.Person || NavMesh.Ray(mate.OriginalPosition, at, out _)) continue;
                if (IsFree(at, night)) return (at, MathLib.Look(-way, SimGlobals.upAxis));
            }
        return null;
    }
}
