namespace LastOrders;

/// <summary>He leaves his place for another one, which is his from then on.</summary>
public abstract class Outing(EnemyBip whose) : Habit(whose)
{
    private const float Elbows = 3.8f; // units to everybody else

    protected (Vector3 At, Quaternion Turn) aim;

    public override void Begin(GameManager night)
    {
        whose.SetOriginalTransform(aim.At, aim.Turn, PositionOnGround.snapTo);
        whose.WakeUp();
        whose.StartWalkToAim(aim.At, "Walk");
    }

    public override bool Update(GameManager night) => whose.isWalkToAim;

    /// <summary>Nobody has it, and one gets there.</summary>
    /// <param name="from">A place on the floor from which it is straight ahead.</param>
    protected bool HasRoom(Vector3 at, Vector3 from, GameManager night)
    {
        if (NavMesh.RoomAt(at) < NavMesh.Person || NavMesh.Ray(from, at, out _)) return false;
        foreach (var other in night.currentSceneEnemies)
            if (HangsOut(other) && Vector3.Distance(other.OriginalPosition, at) < Elbows) return false;
        return true;
    }

    protected bool HangsOut(EnemyBip other) => other.Exists() && other != whose && other.State == EnemyState.Hangingout;
}
