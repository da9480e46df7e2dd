namespace LastOrders;

/// <summary>Nobody stands in one place all evening: about once a minute he joins somebody, near enough to talk. Who stands alone does so at once.</summary>
public sealed class Stroll(EnemyBip whose) : Outing(whose)
{
    private const float Least = 35, Most = 85, Soon = 4; // seconds
    private const float Apart = 4.8f, Far = 30; // units: between two who talk, and how far he would go

    private readonly List<EnemyBip> mates = [];

    protected override float FirstPause => whose.company.HasNeighbours ? Chance.Range(Least, Most) : Chance.Range(1f, 6f);

    /// <summary>To turn round at once would look as if he had lost his way.</summary>
    public override void ComeIn() => next = Time.Now + Chance.Range(12f, 25);

    public override bool Wants(GameManager night)
    {
        next = Time.Now + Soon;
        if (!whose.strolls || whose.company.Partner is not null || whose.getTargetArea() == ColliderArea.nearArea || night.hasSpecialEnemySpawn
            || !FindPlace(night)) return false;
        next = Time.Now + Chance.Range(Least, Most);
        return true;
    }

    /// <summary>Before somebody who has nothing to do either: where he looks, and where there is room.</summary>
    private bool FindPlace(GameManager night)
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
                if (!HasRoom(at, mate.OriginalPosition, night)) continue;
                aim = (at, MathLib.Look(-way, SimGlobals.upAxis));
                return true;
            }
        return false;
    }
}
