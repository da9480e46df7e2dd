namespace LastOrders.Content;

/// <summary>Everything soft must go: nobody dares to take one, because all of it comes down.</summary>
internal static class ToyHeap
{
    /// <summary>As they came to rest when they were tipped out there, seen from the middle of the floor below them.</summary>
    private static readonly (Template Toy, Vector3 At, Quaternion Turn)[] toys =
    [
        (Fair.PrizeRabbit, new(0.69f, -0.06f, -0.28f), new(-0.002f, -0.914f, 0.001f, 0.406f)),
        (Fair.PrizeRabbit, new(-0.79f, 0.39f, 0.28f), new(0.496f, 0.487f, -0.506f, -0.511f)),
        (Fair.PrizeBear, new(1.31f, 0.38f, -1.38f), new(0.698f, 0.595f, 0.11f, -0.383f)),
        (Fair.PrizeRabbit, new(1.7f, 1.61f, 0.58f), new(0.312f, 0.141f, -0.913f, 0.224f)),
        (Fair.PrizeBear, new(-1, 1.26f, -0.27f), new(-0.85f, 0.428f, -0.252f, 0.175f)),
        (Fair.PrizeRabbit, new(-0.62f, 0.38f, 0.27f), new(-0.69f, -0.203f, -0.157f, -0.677f)),
        (Fair.PrizeBear, new(1.88f, 1.06f, -0.42f), new(0.505f, 0.26f, -0.597f, 0.566f)),
        (Fair.PrizeRabbit, new(-1.84f, 0.38f, -0.49f), new(-0.691f, 0.466f, 0.149f, -0.532f)),
        (Fair.PrizeBear, new(-0.27f, 1.59f, -1.21f), new(-0.941f, 0.136f, -0.181f, 0.252f)),
        (Fair.PrizeRabbit, new(-1.16f, 1.61f, -1.26f), new(0.646f, 0.107f, -0.714f, -0.247f)),
        (Fair.PrizeBear, new(0.81f, 1.68f, 1.13f), new(-0.881f, -0.166f, -0.444f, 0)),
        (Fair.PrizeRabbit, new(-0.75f, 0.67f, 0.74f), new(-0.02f, 0.087f, -0.16f, -0.983f)),
        (Fair.PrizeBear, new(-0.13f, 1, -0.31f), new(0.65f, 0.467f, 0.524f, 0.29f)),
        (Fair.PrizeRabbit, new(2.11f, 0.39f, -0.89f), new(0.359f, 0.271f, -0.612f, 0.651f)),
    ];

    public static SceneObject On(Vector3 floor)
    {
        var heap = new SceneObject("Toy heap", new BoxCollider { Size = new(4.6f, 5, 4.2f), Center = new(0, 2.5f, 0), IsTrigger = true })
        {
            LocalPosition = floor,
        };
        foreach (var (template, at, turn) in toys)
        {
            var toy = template.Build();
            toy.Get<RigidBody>()!.IsKinematic = true;
            heap.Add(toy);
            (toy.LocalPosition, toy.LocalRotation) = (at, turn);
        }
        heap.Add(new ToyPileLogic { toyPileFallSFX = Sounds.Falls[0], parts = 2.5f });
        heap.Add(new AdjustClientCollider());
        return heap;
    }
}
