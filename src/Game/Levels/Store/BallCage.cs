namespace LastOrders;

/// <summary>The front of a cage: whoever is thrown against it, or strikes it, lets everything out.</summary>
public sealed class BallCage : Component, ISetOff
{
    private const float OpensAt = 3.5f; // units a second above which the latch gives way

    public AudioClip? crash;

    /// <summary>Waits behind the front, and is pushed out with it.</summary>
    public SceneObject[] balls = [];

    public bool isOpen { get; private set; }

    public event Action? WasSetOff;
    public bool IsSetOff => isOpen;
    public void SetOff() => Open();

    /// <summary>They lie still, or the first one that bounces would empty the cage.</summary>
    protected override void OnStart()
    {
        foreach (var ball in balls)
        {
            var body = ball.Get<RigidBody>()!;
            body.IsKinematic = true;
            if (ball.Get<GrabbableEntity>() is { } entity) entity.OnGrabbedEntity += () => body.IsKinematic = false;
        }
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (isOpen || !GameGlobeData.isSettled || contact.OtherBody is null || contact.RelativeVelocity.Length() < OpensAt) return;
        if (!balls.Contains(contact.OtherObject.Root)) Open();
    }

    public void Open()
    {
        if (isOpen) return;
        isOpen = true;
        WasSetOff?.Invoke();
        SoundManager.instance.OrNull()?.playSound(crash, Object.Position, 1);
        var gate = Get<RigidBody>()!;
        gate.IsKinematic = false;
        gate.Velocity = Object.Forward * 3 + Vector3.UnitY;
        foreach (var ball in balls)
        {
            if (!ball.Exists() || ball.Get<RigidBody>() is not { IsKinematic: true } body) continue;
            body.IsKinematic = false;
            body.Velocity = Object.Forward * Chance.Range(5f, 9f) + new Vector3(Chance.Range(-3f, 3f), Chance.Range(2f, 6f), Chance.Range(-3f, 3f));
        }
    }
}
