namespace LastOrders;

/// <summary>A thing that is part of the building until something strikes it: then it falls, and hurts whoever is below.</summary>
public sealed class GivesWay : Component
{
    /// <summary>m/s above which a strike loosens it.</summary>
    public float looseAt = 4;

    /// <summary>m/s with which it leaves its place, along its forward axis.</summary>
    public float leans = 2;

    public bool isLoose { get; private set; }

    private const float Clear = 3; // units that it falls before it can break, or its old place would do that
    private float stood;

    protected override void OnCreated() => Get<RigidBody>()!.IsKinematic = true;

    protected override void OnStart() => Get<objectController>()!.breakable = false;

    protected override void OnContactBegin(Contact contact)
    {
        if (!isLoose && Time.SinceSceneLoad > 2 && contact.OtherBody is not null && contact.RelativeVelocity.Length() > looseAt) Fall();
    }

    public void Fall()
    {
        isLoose = true;
        var body = Get<RigidBody>()!;
        body.IsKinematic = false;
        body.Velocity = Object.Forward * leans;
        body.AngularVelocity = Vector3.Cross(Vector3.UnitY, Object.Forward) * leans;
        var thing = Get<objectController>()!;
        thing.SetEnableFullUpdate();
        thing.isFallHit = thing.enableHit = true;
        stood = Object.Position.Y;
    }

    protected override void OnStep()
    {
        if (isLoose && Object.Position.Y < stood - Clear) Get<objectController>()!.breakable = true;
    }
}
