namespace LastOrders;

/// <summary>Keeps the segment in the room, slow enough, and where somebody nailed it.</summary>
public partial class CWRigidBody
{
    private const float FloorSlack = 0.1f;

    public float fixPositionKp, fixPositionKd;
    public Vector3 fixTargetPosition;
    public SceneObject? fixedTarget;

    /// <summary>Lifts it back when it has sunk through the floor.</summary>
    public void ForceAboveGround()
    {
        var at = Object.Position;
        if (at.Y >= GameGlobeData.planeLevel - FloorSlack || ownerBipedal is { keepAboveFloor: false }) return;
        if (GameGlobeData.currentScene == GameScene.RooftopBar && (at.X < -56.5f || at.Z > 0)) return; // off the roof
        body!.Teleport(at with { Y = GameGlobeData.planeLevel + FloorSlack }, Object.Rotation);
        body.Velocity = body.Velocity with { Y = MathF.Max(0, body.Velocity.Y) }; // or it falls through again
    }

    /// <summary>Nothing passes through walls that is slower than this.</summary>
    public void PreventScenarioPenetration()
    {
        if (ownerBipedal is not { } owner || !owner.GetUseCwRigidbodiesVelocityLimit()) return;
        float speed = body!.Velocity.Length(), limit = owner.GetCwRigidbodiesVelocityLimit();
        if (speed > limit) body.Velocity *= limit / speed;
    }

    /// <summary>The accumulated force and torque, then the floor.</summary>
    public void CWRBUpdate()
    {
        if (externalForce.Length() > 0.01f)
            body!.AddForceAt(externalForce, localBottomPosition != default ? getWorldBottomPosition() : Object.Position);
        if (externalTorque.Length() > 0.0001f) body!.AddTorque(externalTorque);
        ForceAboveGround();
    }

    public void SetCollisionQualityHigh()
    {
        collisionQuality = CollisionQualityState.high;
        body!.IsContinuous = true;
    }

    public void SetCollisionQualityNormal()
    {
        collisionQuality = CollisionQualityState.low;
        body!.IsContinuous = false;
    }

    public void OnPuppetForceCollisionQualityHigh()
    {
        SetCollisionQualityHigh();
        collisionQuality = CollisionQualityState.forceHigh;
    }

    public void OnPuppetNormalCollisionQuality() => SetCollisionQualityNormal();

    /// <summary>The first record stays until it is removed.</summary>
    public void addFixedPositionJoint(SceneObject? target, Vector3 position, float kp, float kd)
    {
        if (!isFixedPosition()) (fixedTarget, fixTargetPosition, fixPositionKp, fixPositionKd) = (target, position, kp, kd);
    }

    public void updateFixedPosition(Vector3 position)
    {
        if (isFixedPosition()) fixTargetPosition = position;
    }

    public void removeFixedPositionJoint()
    {
        if (isFixedPosition()) (fixedTarget, fixTargetPosition, fixPositionKp, fixPositionKd) = (null, default, 0, 0);
    }

    public bool isFixedPosition() => fixPositionKp != 0;
}
