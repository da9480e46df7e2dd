namespace LastOrders.Content;

/// <summary>Stands at a wall and tells whoever strikes its ball what he strikes like.</summary>
public static class PunchMachine
{
    private const int Sorts = 6;

    /// <param name="yaw">Which way it looks, in radians.</param>
    public static SceneObject At(Vector3 place, float yaw)
    {
        var machine = Fittings.Of("PunchMachine", place, yaw);
        machine.Add(new RigidBody { IsKinematic = true });
        machine.Add(new SceneObject("foot", new NavObstacle { HalfSize = new(1.15f, 1.35f) }) { LocalPosition = new(0, 0, 0.4f) });

        var middle = new Vector3(0, -0.65f, 0);
        var ball = machine.Child("part.ball")!;
        ball.Layer = Layers.PropsLayer;
        ball.Add(new SphereCollider { Radius = 0.36f, Center = middle, Surface = Stuff.Soft.Surface });
        ball.Add(new RigidBody { IsKinematic = true });
        ball.Add(new StrikeTarget { middle = middle, radius = 0.4f, of = machine });
        ball.Add(new DamageReceiver
        {
            useVelocityFromHandPoint = true, useLargerBetweenHandAndCollision = true, useCollisionVelocityAsDamage = true, blockDealerSound = true,
            onlyReceiveFromDirection = true, receivedFromDirection = Vector3.Transform(-Vector3.UnitZ, ball.Rotation),
            impactForSound = float.PositiveInfinity, impactForDamage = 4,
        });
        ball.Add(new PunchBall
        {
            figures = Text(machine, "marker.figures", 0.42f, new(7, 0.5f, 0.15f, 1)), best = Text(machine, "marker.best", 0.14f, new(3, 1.8f, 0.5f, 1)),
            lamps = [.. Enumerable.Range(0, Sorts).Select(i => machine.Below($"part.lamp.{i}")!.Get<View>()!)],
            thuds = Sounds.SoftThuds, ticks = Sounds.Buttons, record = Sounds.Tip, weak = Sounds.LosingClap, strong = Sounds.Cheer,
        });
        return machine;
    }

    private static TextView Text(SceneObject machine, string place, float height, Vector4 colour)
    {
        var text = new TextView { height = height, size = new(1.5f, height * 1.1f), colour = colour, isHeadline = true };
        machine.Add(new SceneObject("text", text) { LocalPosition = machine.Child(place)!.LocalPosition, LocalRotation = Yaw.Turn(MathF.PI) });
        return text;
    }
}
