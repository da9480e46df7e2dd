namespace LastOrders;

/// <summary>
/// Looks at the player from outside, for those who watch him play, and for himself when he wants to know how he looks. In a fight it stands
/// beside it, unless he has just moved it himself.
/// </summary>
public sealed class OrbitCamera : Component
{
    private const float Turn = 3;       // share of the way to the player, in a second
    private const float Room = 0.4f;    // units that it keeps from walls
    private const float Shown = 8;      // units from the picture's lower to its upper edge, where he is: all of him, and who stands beside him
    private const float Narrowest = 9, Widest = 64; // degrees: some places are watched from their far end

    public readonly LivePicture picture = new("spectator", 512, 288) { pause = 0 };

    private readonly Camera lens;

    private const float Elbows = 3.2f;  // units to whoever would fill the picture
    private const float First = 3, Chosen = 10; // seconds

    private readonly Ringside ringside = new();
    private Quaternion firstSight;
    private float firstUntil, movedUntil;
    private SceneObject? target;
    private Vector3 place;              // beside the target, if there is one

    public OrbitCamera() => lens = new Camera { into = picture, fieldOfView = Widest };

    /// <summary>From now on it looks from here.</summary>
    public void Stand(Vector3 position, Quaternion rotation)
    {
        place = target.Exists() ? position - target.Position : position;
        Object.SetPose(position, rotation);
    }

    /// <summary>Goes along with something, as far away as it is now; with null it stays where it is.</summary>
    public void Follow(SceneObject? something)
    {
        target = something;
        Stand(Object.Position, Object.Rotation);
    }

    /// <summary>There, before it turns to the player.</summary>
    public void LookFirst(Quaternion way) => (firstSight, firstUntil) = (way, Time.RealNow + First);

    /// <summary>The player chooses from where he is seen, for a while.</summary>
    public void LeaveToHim() => movedUntil = Time.RealNow + Chosen;

    protected override void OnCreated() => Object.Add(lens.WithPlayerWhole()
        .WithNobodyBefore(static () => Elbows, body => body == PlayerBip.Local || body == ringside.Foe));

    protected override void OnLateFrame()
    {
        if (PlayerBip.Local is not { } player || player.getBodyByName("head")?.Object.Position is not { } head) return;
        if (Time.RealNow > movedUntil && ringside.Update(player))
        {
            WatchTheFight();
            return;
        }
        var eye = target.Exists() ? BeforeWalls(head, target.Position + place) : place;
        float share = Math.Min(1, Turn * Time.Delta), near = float.RadiansToDegrees(2 * MathF.Atan(Shown / 2 / Vector3.Distance(head, eye)));
        Object.SetPose(eye, Time.RealNow < firstUntil ? firstSight : Quaternion.Slerp(Object.Rotation, Rotations.Facing(head - eye), share));
        lens.fieldOfView = float.Lerp(lens.fieldOfView, Math.Clamp(near, Narrowest, Widest), share);
    }

    private void WatchTheFight()
    {
        var way = ringside.Middle - ringside.Eye;
        Object.SetPose(ringside.Eye, Rotations.Facing(way));
        lens.fieldOfView = float.RadiansToDegrees(2 * MathF.Atan(ringside.Width / 2 / lens.Aspect / way.Length()));
    }

    private static Vector3 BeforeWalls(Vector3 head, Vector3 wanted)
    {
        if (!Physics.Line(head, wanted, out var wall, Layers.Walls)) return wanted;
        return wall.Point + Vector3.Normalize(head - wanted) * Room;
    }
}

/// <summary>While the player is in this area, he is seen from a place that suits it.</summary>
[Heeds(Layers.PlayerRole, Layers.Hands)]
public sealed class SpectatorCameraSwitcher : Component
{
    public SceneObject? cameraPosition;

    /// <summary>The place from which one looks moves, and the view goes along.</summary>
    public bool continuousUpdatePosition;

    private readonly HashSet<Collider> inside = []; // of him

    protected override void OnTriggerEnter(Collider other)
    {
        if (!other.Object.IsPlayerTrunk || other.Object.GetAbove<PlayerBip>() is not { isNetworked: false } || !cameraPosition.Exists()) return;
        inside.Add(other);
        CameraRigs.RpgCamera?.Stand(cameraPosition.Position, cameraPosition.Rotation);
    }

    protected override void OnTriggerExit(Collider other) => inside.Remove(other);

    protected override void OnFrame()
    {
        if (continuousUpdatePosition && inside.Count > 0 && cameraPosition.Exists() && CameraRigs.RpgCamera is { } view)
            view.Stand(cameraPosition.Position, view.Object.Rotation);
    }
}
