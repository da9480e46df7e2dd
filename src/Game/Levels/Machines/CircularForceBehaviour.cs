namespace LastOrders;

/// <summary>A turntable: a kinematic disc that really turns, and needs no more to carry what lies on it.</summary>
public sealed class CircularForceBehaviour : MovingGround
{
    /// <summary>Degrees in a physics step.</summary>
    public float speed;

    protected override float Turn => float.DegreesToRadians(speed);

    /// <summary>Along the circle, not along its tangent: that would lead outwards.</summary>
    protected override Vector3 Next(Vector3 place) => Object.Position + Vector3.Transform(place - Object.Position, Yaw.Turn(Turn));

    protected override bool Carries(Vector3 feet) =>
        ((feet - Object.Position) with { Y = 0 }).Length() < size.X / 2 && MathF.Abs(feet.Y - Object.Position.Y) < 1;

    protected override void OnStep()
    {
        if (speed == 0) return;
        Get<RigidBody>()!.MoveTo(Object.Position, Quaternion.Normalize(Yaw.Turn(Turn) * Object.Rotation));
        base.OnStep();
    }
}
