namespace LastOrders;

/// <summary>Somebody is out in a street: he has been to one door, and is on his way to the next.</summary>
public sealed class Errands(EnemyBip whose, (Vector3 At, float Degrees)[] places) : Outing(whose)
{
    private const float Least = 9, Most = 26; // seconds at each

    private int reached;

    protected override float FirstPause => Chance.Range(1f, Most);

    public override bool Wants(GameManager night)
    {
        next = Time.Now + Chance.Range(Least, Most);
        if (whose.getTargetArea() == ColliderArea.nearArea) return false; // somebody talks to him, or stands in his way
        var (at, degrees) = places[++reached % places.Length];
        aim = (at, Yaw.Turn(float.DegreesToRadians(degrees)));
        return true;
    }
}
