namespace LastOrders;

/// <summary>An <see cref="Extra"/> who is out in a street: he has been to one door, and is on his way to the next.</summary>
public sealed class Errands : Component
{
    private const float Least = 9, Most = 26; // seconds at each

    public required EnemyBip enemy;
    public required (Vector3 At, float Degrees)[] places;

    private int reached;
    private float next;

    protected override void OnCreated() => next = Time.Now + Chance.Range(1f, Most);

    protected override void OnFrame()
    {
        if (Time.Now < next || enemy is not { isNetworked: false, IsFree: true }) return;
        next = Time.Now + Chance.Range(Least, Most);
        if (enemy.getTargetArea() == ColliderArea.nearArea) return; // somebody talks to him, or stands in his way
        var (at, degrees) = places[++reached % places.Length];
        enemy.SetOriginalTransform(at, Yaw.Turn(float.DegreesToRadians(degrees)), PositionOnGround.snapTo);
        enemy.WakeUp(); // he is off his place now, and walks to it
    }
}
