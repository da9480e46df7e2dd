namespace LastOrders;

/// <summary>A shoal in a tank: one fish more in every frame until all are there. Its pictures hang below it.</summary>
public sealed class App : Component
{
    /// <summary>One of each is made in turn.</summary>
    public required Template[] templatePrefab;

    /// <summary>Inside of the glass, around this object; where fish turn back lies a little inside.</summary>
    public required Vector3 shoalBound2;

    public Vector3 shoalBounds => shoalBound2 * 0.62f;

    /// <summary>How much each fish cares for room, for the way of the others, and for company.</summary>
    public float separationWeight = 0.75f, alignmentWeight = 0.8f, cohesionWeight = 0.7f;

    public int numberOfEntities = 200;

    public readonly List<Entity> theFlock = [];

    protected override void OnStart() => Run(InstantiateFlock());

    private IEnumerator<Wait> InstantiateFlock()
    {
        for (int fishCount = 0; fishCount < numberOfEntities; fishCount++)
        {
            var picture = templatePrefab[fishCount % templatePrefab.Length].Build();
            picture.LocalPosition = new Vector3(Whim.Range(-0.5f, 0.5f), Whim.Range(-0.5f, 0.5f), Whim.Range(-0.5f, 0.5f)) * shoalBounds;
            picture.LocalRotation = Yaw.Turn(fishCount % 2 == 0 ? MathF.PI / 2 : -MathF.PI / 2);
            picture.LocalScale = new(Whim.Range(0.8f, 1.35f));
            var fish = new Entity { app = this, mID = fishCount };
            theFlock.Add(fish);
            picture.Add(fish);
            Object.Add(picture);
            yield return Wait.Frame;
        }
    }

    /// <summary>The water takes them along. From then on each is a body of its own.</summary>
    public void breakTank(Vector3 speed)
    {
        foreach (var fish in theFlock) fish.Leave(speed);
        Enabled = false;
    }
}
