namespace LastOrders;

/// <summary>Nobody stands in one place all evening: about once a minute he joins somebody, near enough to talk. Who stands alone does so at once.</summary>
public sealed class Stroll(EnemyBip whose)
{
    private const float Least = 35, Most = 85, Soon = 4; // seconds
    private const float Apart = 4.8f, Elbows = 3.8f, Far = 30; // units: between two who talk, to everybody else, and how far he would go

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

    /// <summary>In each frame in which he hangs out, parked or not.</summary>
    public void Update()
    {
        if (next < 0) next = Time.Now + (whose.company.HasNeighbours ? Chance.Range(Least, Most) : Chance.Range(1f, 6f));
        if (Time.Now < next) return;
        next = Time.Now + Soon;
        if (whose is not { strolls: true, characterIsReady: true, isNetworked: false, isHurting: false, isFallDown: false, isWalkToAim: false, onlooker.IsWatching: false, company.Partner: null }
            || whose.getTargetArea() == ColliderArea.nearArea || GameManager.instance.OrNull() is not { hasSpecialEnemySpawn: false } night) return;
        if (FindPlace(night) is not { } place) return;
        next = Time.Now + Chance.Range(Least, Most);
        isUnderWay = true;
        whose.SetOriginalTransform(place.At, place.Turn, PositionOnGround.snapTo);
        whose.SetMarionetteActivated(true, false); // he is off his place now, and walks to it
    }

    /// <summary>Before somebody who has nothing to do either: where he looks, and where there is room.</summary>
    private (Vector3 At, Quaternion Turn)? FindPlace(GameManager night)
    {
        var others = night.currentAliveEnemies.Where(e => e.Exists() && e != whose && e.State == EnemyState.Hangingout).ToList();
        foreach (var mate in others.Where(e => Vector3.Distance(e.OriginalPosition, whose.OriginalPosition) is > Apart + 1 and < Far).OrderBy(static _ => Chance.Value))
            foreach (float aside in (ReadOnlySpan<float>)[0, 0.6f, -0.6f, 1.1f, -1.1f])
            {
                var way = Vector3.Transform(Vector3.UnitZ, Yaw.Turn(aside) * mate.OriginalRotation);
                var at = mate.OriginalPosition + way * Apart;
                if (NavMesh.RoomAt(at) < NavMesh.Person || NavMesh.Ray(mate.OriginalPosition, at, out _)) continue;
                if (night.currentSceneEnemies.Exists(e => e.Exists() && e != whose && e.State == EnemyState.Hangingout && Vector3.Distance(e.OriginalPosition, at) < Elbows)) continue;
                return (at, MathLib.Look(-way, SimGlobals.upAxis));
            }
        return null;
    }
}
