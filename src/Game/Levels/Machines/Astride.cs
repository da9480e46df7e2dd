namespace LastOrders;

/// <summary>
/// How the body of a player looks who rides, his own or a friend's: he sits astride, hangs in the air when he is thrown, and sits on the mat
/// until he gets up. All of it follows from where his head is.
/// </summary>
[Order(60)] // after the head has moved
public sealed class Astride : Component
{
    private const float AtLeast = 0.9f, Longest = 4;   // seconds after the saddle
    private const float Upright = 2.2f, Stands = 2.9f; // units: his hips when he can step again, and when he stands
    private const float Apart = 1.5f;                  // seconds until the bull is solid for him again
    private static readonly Vector3 InTheStirrups = new(0.95f, -1.55f, 0.25f);

    public required MechanicalBull bull;
    public required PlayerBip player;

    private readonly SceneObject air = new("air");
    private float since;

    protected override void OnStart()
    {
        Pass(true);
        Scenes.Add(air);
    }

    protected override void OnDestroyed()
    {
        air.Destroy();
        if (!player.Exists()) return;
        player.After(Apart, () => Pass(false));
        if (player.controlIK.OrNull() is not { } body) return;
        body.Saddle = null;
        body.Reset();
    }

    protected override void OnLateFrame()
    {
        if (player.playerHeadController.OrNull()?.Object is not { } head || player.controlIK.OrNull() is not { } body || !bull.Exists()) return;
        bool sits = player.isNetworked ? bull.Friend == player : player.Ride.OrNull() is { IsInTheSaddle: true };
        float high = head.Position.Y - BullRide.Sits - GameGlobeData.planeLevel;
        if (sits)
        {
            since = 0;
            if (player.isNetworked || player.Ride!.HasArrived) (body.Saddle, body.Stirrups) = (bull.Saddle, InTheStirrups);
            return;
        }
        since += Time.Delta;
        if (player.isFallDown || since > Longest || since > AtLeast && high > Upright)
        {
            Destroy();
            return;
        }
        float down = Math.Clamp(MathF.Min(high, 2 * Stands - high), 0.1f, Stands * 0.97f); // higher up he draws up his knees
        air.SetPose(head.Position - Vector3.UnitY * BullRide.Sits, Yaw.Turn(Yaw.Of(head.Forward)));
        (body.Saddle, body.Stirrups) = (air, new(0.45f, -down, 0.8f * MathF.Sqrt(Stands * Stands - down * down)));
    }

    /// <summary>He sits in its hide rather than on it, and a bottle in his hand shall not break on its neck.</summary>
    private void Pass(bool passes)
    {
        foreach (var own in player.marionetteColliders)
            foreach (var part in bull.Object.GetAllBelow<Collider>())
                if (own.Exists() && part.Exists()) Physics.Ignore(own, part, passes);
    }
}
