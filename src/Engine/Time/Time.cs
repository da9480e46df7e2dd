namespace LastOrders.Engine;

/// <summary>The clocks of the current world. Game code reads no other.</summary>
public static class Time
{
    /// <summary>Game seconds since the world began; slowed by <see cref="Scale"/>.</summary>
    public static float Now => (float)World.Current.GameNow;

    /// <summary>Seconds since the world began, whatever the time scale.</summary>
    public static float RealNow => (float)World.Current.RealNow;

    /// <summary>As the player's own clock counts: with the moments in which the world stood still, because a picture took too long.</summary>
    public static double OnTheWall => World.Current.WallNow;

    /// <summary>Game seconds since the scene was loaded.</summary>
    public static float SinceSceneLoad => (float)(World.Current.GameNow - World.Current.SceneStart);

    /// <summary>Length of the present frame in game seconds; inside a physics step, of the step.</summary>
    public static float Delta => World.Current.InStep ? World.StepSeconds : World.Current.TimeScale / World.FramesPerSecond;

    public static float RealDelta => 1f / World.FramesPerSecond;

    /// <summary>0 stands still, 1 is normal. Slows frames' time and the rate of physics steps, not their length.</summary>
    public static float Scale
    {
        get => World.Current.TimeScale;
        set => World.Current.TimeScale = value;
    }

    public static int Frame => World.Current.FrameNumber;
}
