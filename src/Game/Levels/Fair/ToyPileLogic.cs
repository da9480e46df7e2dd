namespace LastOrders;

/// <summary>A pile that holds until something or somebody touches it. What it was made of can be taken then.</summary>
public sealed class ToyPileLogic : Component
{
    private const float Settling = 3; // seconds of a level

    public AudioClip? toyPileFallSFX;

    /// <summary>Units a second with which they part: what stands well would only stay where it is.</summary>
    public float parts = 5;

    /// <summary>What lies directly below it.</summary>
    public List<SceneObject> toys { get; private set; } = [];

    public bool isFall { get; private set; }

    protected override void OnStart()
    {
        toys = [.. Object.Children];
        Hold(true);
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (isFall || toys.Count == 0 || Time.SinceSceneLoad < Settling) return;
        string tag = other.Object.Tag;
        bool isToy = toys.Exists(toy => toy == other.Object || toy == other.Body?.Object);
        bool isThing = !isToy && (other.Object.Layer == Layers.PropsLayer || tag.Contains("props"));
        if (isThing || tag.Contains("playerTrunk") || tag.Contains("enemyTrunk")) fallPile();
    }

    public void fallPile()
    {
        isFall = true;
        SoundManager.instance.OrNull()?.playSound(toyPileFallSFX, Object.Position, 0.1f);
        Hold(false);
        foreach (var toy in toys)
            if (toy.OrNull()?.Get<RigidBody>() is { } body) body.Velocity = Way(toy) * parts;
        Enabled = false;
    }

    /// <summary>Away from the middle and a little up.</summary>
    private Vector3 Way(SceneObject toy) => Vector3.Normalize((toy.Position - Object.Position) with { Y = 0.7f });

    private void Hold(bool still)
    {
        foreach (var toy in toys)
        {
            if (!toy.Exists()) continue;
            if (toy.Get<RigidBody>() is { } body) body.IsKinematic = still;
            if (toy.Get<GrabbableEntity>() is { } grip) grip.Enabled = grip.isGrabbable = !still;
            if (toy.Get<objectController>() is not { } prop) continue;
            prop.Enabled = !still;
            if (!still) prop.SetEnableFullUpdate();
        }
    }
}
