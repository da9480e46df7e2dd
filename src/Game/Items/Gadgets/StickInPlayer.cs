namespace LastOrders;

/// <summary>Flies off from the player, sticks in the first body that it finds, and falls out again after a while.</summary>
public sealed class StickInPlayer : Component
{
    private const float Reach = 10, Scatter = 30; // units; degrees to either side
    private const float Depth = 0.05f;

    public uint playersMask = Layers.Mask(Layers.EnemyRole);

    /// <summary>Seconds.</summary>
    public float minTimeToFall = 3, maxTimeToFall = 6;

    private Clinging hold = null!;

    public bool sticked { get; private set; }

    protected override void OnCreated() => hold = Get<Clinging>() ?? Object.Add(new Clinging());

    protected override void OnStep()
    {
        if (sticked || GameManager.instance.OrNull()?.playerBip.OrNull() is not { } player) return;
        var way = Vector3.Normalize(Object.Position - player.GetRootPosition());
        var aside = Quaternion.CreateFromYawPitchRoll(Any(), Any(), 0);
        if (!Physics.Ray(Object.Position, Vector3.Transform(way, aside), Reach, out var hit, playersMask)) return;
        sticked = true;
        Get<ApplyForceOnEnable>()?.Destroy();
        Object.SetPose(hit.Point - hit.Normal * Depth, Rotations.Facing(-hit.Normal));
        hold.StickTo(hit.Collider.Object);
        After(Chance.Range(minTimeToFall, maxTimeToFall), hold.ComeOff);
    }

    private static float Any() => float.DegreesToRadians(Chance.Range(-Scatter, Scatter));
}
