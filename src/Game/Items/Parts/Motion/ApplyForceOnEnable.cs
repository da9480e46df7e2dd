namespace LastOrders;

/// <summary>Thrown out as soon as it is there, roughly the way that the player looks.</summary>
public sealed class ApplyForceOnEnable : Component
{
    /// <summary>cm/s that it gets.</summary>
    public float minPercentOfForce = 500, maxPercentOfForce = 1500;

    /// <summary>Degrees by which it may go to either side; and whether it goes anywhere.</summary>
    public float conifyAngle;
    public bool randomizeDirection;

    /// <summary>It begins somewhere within this distance of its place, after so many seconds.</summary>
    public float radius, waitTime;

    protected override void OnStart() => After(waitTime, Launch);

    private void Launch()
    {
        if (Get<RigidBody>() is not { } body || CameraRigs.cameraTransform.OrNull() is not { } eye) return;
        Object.Position += new Vector3(Chance.Range(-radius, radius), Chance.Range(-radius, radius), Chance.Range(-radius, radius));
        (body.Velocity, body.AngularVelocity) = (default, default);
        body.AddTorque(Anywhere() * Chance.Range(20, 100));
        var way = Vector3.Transform(eye.Forward + (randomizeDirection ? Anywhere() : default), Yaw.Turn(float.DegreesToRadians(Chance.Range(-conifyAngle, conifyAngle))));
        body.AddVelocity(way * Chance.Range(minPercentOfForce, maxPercentOfForce) / 100);
    }

    private static Vector3 Anywhere() => Vector3.Normalize(new(Chance.Range(-1f, 1), Chance.Range(-1f, 1), Chance.Range(-1f, 1.01f)));
}
