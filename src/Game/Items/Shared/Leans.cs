namespace LastOrders;

/// <summary>A stick that somebody has put on its end leans on the nearest wall, until it is taken or knocked down. One that hangs stays there.</summary>
public sealed class Leans : Component
{
    private const float Tilt = 0.21f;             // radians
    private const float Near = 1.6f, Before = 0.6f; // units from the stick: to its wall, and into what it was put too near to
    private const float Hold = 900;               // N: a blow, and not whoever brushes past
    private const int Directions = 8;

    protected override void OnStart()
    {
        if (Conduit.IsGuest || Object.Up.Y < 0.99f) return;
        if (Get<GrabbableEntity>() is not { IsGrabbed: false, rigidbody: { IsKinematic: false } body } thing) return;
        var end = thing.GetPhysicalColliders().MaxBy(static part => part.Bounds.Max.Y)!.Bounds;
        float length = end.Max.Y - Object.Position.Y, thick = end.Size.X / 2;
        if (Wall(Object.Position + Vector3.UnitY * (length - thick)) is not var (place, way)) return;

        var foot = place - way * (MathF.Sin(Tilt) * length + thick);
        body.Teleport(foot with { Y = Object.Position.Y }, Quaternion.CreateFromAxisAngle(Vector3.Cross(Vector3.UnitY, way), Tilt) * Object.Rotation);
        var hold = Object.Add(new FixedJoint { BreakForce = Hold });
        Object.Add(new DestroyComponentOnGrab { components = [hold] });
    }

    /// <summary>Where it is, as high as the stick's end, and the way there.</summary>
    private static (Vector3 Place, Vector3 Way)? Wall(Vector3 end)
    {
        (Vector3, Vector3)? found = null;
        float nearest = Before + Near;
        for (int i = 0; i < Directions; i++)
        {
            var way = Vector3.Transform(Vector3.UnitZ, Yaw.Turn(i * MathF.Tau / Directions));
            if (!Physics.Ray(end - way * Before, way, nearest, out var wall, Layers.Mask(Layers.Scene))) continue;
            (nearest, found) = (wall.Distance, (wall.Point, way));
        }
        return found;
    }
}
