namespace LastOrders;

/// <summary>
/// A house's own door, for whoever goes out on foot: the street begins before that door, and he goes on where he was going. The door of friends has
/// a question for him, and that waits while somebody fights him: he needs his eyes and both his hands.
/// </summary>
[Heeds(Layers.PlayerRole)]
public sealed class WalkOut : Component
{
    /// <param name="House">The one he has left.</param>
    /// <param name="Towards">The house at whose door he was looking.</param>
    /// <param name="Turn">Radians to the right of straight out.</param>
    public readonly record struct Walk(GameScene House, GameScene? Towards, float Turn);

    public required BarLoader door;
    public GameScene house;

    /// <summary>Along the floor.</summary>
    public Vector3 outward;

    /// <summary>What is seen of other houses from here.</summary>
    public List<(GameScene House, SceneObject Door)> others = [];

    private const float Steps = 3; // seconds after which he has turned back

    private static Walk? walk;
    private static float held = float.MinValue;

    private float seen = float.MinValue;
    private bool holds;

    static WalkOut() => World.Renews(typeof(WalkOut));

    /// <summary>He would leave his friends, but somebody is after him.</summary>
    public static bool IsHeld => Time.RealNow - held < 1;

    /// <summary>Told once.</summary>
    public static Walk? TakeLast()
    {
        var last = walk;
        walk = null;
        return last;
    }

    protected override void OnStart() => walk = null;

    protected override void OnTriggerStay(Collider other)
    {
        if (other.Object.GetAbove<PlayerBip>() is not { } player) return;
        seen = Time.RealNow;
        if (holds && player == PlayerBip.Local) held = Time.RealNow;
        walk = player == PlayerBip.Local && player.headPoint.OrNull()?.Object is { } eyes ? From(eyes) : walk ?? new(house, null, 0);
    }

    protected override void OnFrame()
    {
        if (!GameGlobeData.isLoading && Time.RealNow - seen > Steps) walk = null;
        bool waits = Conduit.Connections.Count > 0 && Fray.IsUponHim;
        if (waits && !door.isLocked) door.isLocked = holds = true;
        else if (!waits && holds && !Fray.IsWithTheBoss) door.isLocked = holds = false;
    }

    private Walk From(SceneObject eyes)
    {
        const float Straight = 0.94f, Sideways = 1.4f; // of a direction, and radians
        var ahead = MathLib.Direction(eyes.Forward with { Y = 0 });
        GameScene? towards = null;
        float best = Straight;
        foreach (var (other, there) in others)
        {
            float fits = Vector3.Dot(ahead, MathLib.Direction((there.Position - eyes.Position) with { Y = 0 }));
            if (fits > best) (best, towards) = (fits, other);
        }
        float turn = MathF.IEEERemainder(Yaw.Of(ahead) - Yaw.Of(outward), MathF.Tau);
        return new(house, towards, MathF.Abs(turn) < Sideways ? turn : 0); // whoever walks out backwards sees where he is now
    }
}
