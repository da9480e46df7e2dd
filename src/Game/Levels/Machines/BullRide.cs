namespace LastOrders;

/// <summary>
/// The ride of whoever plays here. The bull throws him to one side and the other, and he leans against it with the keys that
/// otherwise lead him aside; who tips too far lands on the mat. He gets off as he got on, or by walking away.
/// </summary>
[Order(10)] // after the bull
public sealed class BullRide : Component, ITouchable
{
    /// <summary>Units from his hips to his eyes.</summary>
    public const float Sits = 2.17f;

    private const float Mounts = 0.7f, Settles = 1.5f;            // seconds until he sits, and until it counts
    private const float Topples = 0.5f, Thrown = 0.6f, Holds = 1.2f; // a second: by how far he hangs, by the bull, by his weight
    private const float Tires = 0.03f;                            // by how much more the bull, with each second
    private const float Hangs = 0.6f, Rolls = 0.085f;             // units aside and radians when he is about to fall
    private const float Steadies = 0.5f, Follows = 0.6f;          // his neck's share of what the saddle does; how much of its turns his eyes follow
    private const float FarthestTurned = 1.75f;                   // radians
    private const float Far = 3.5f, Leaps = 2.6f, Flies = 5;      // units from the bull to where he lands; units a second upward, by himself and thrown
    private const float Tumbles = 0.95f;                          // radians by which he lies on his side in the end
    private const float Lies = 0.7f, Rises = 0.9f, Low = 2.35f;   // seconds on the mat, and to his feet; height of his eyes there
    private const float Walks = 0.7f, Means = 0.25f;              // of the stick, for so many seconds: then he wants to get off

    public required MechanicalBull bull;
    public required PlayerBip player;

    private SceneObject area = null!;
    private Vector3 from, placed, landing;
    private float age, fallen = -1, tumbled, lean, weight, wants, stands, turned, swung, height;
    private bool wasThrown;

    public bool IsInTheSaddle => fallen < 0;

    /// <summary>His leg is over it.</summary>
    public bool HasArrived => age > Mounts * 0.6f;

    /// <summary>He doesn't fly any more.</summary>
    public bool HasLanded { get; private set; }

    /// <summary>Radians by which what he sees hangs to the side: negative is his left.</summary>
    public float Tilt => IsInTheSaddle ? lean * Rolls : MathF.CopySign(tumbled, lean);

    /// <summary>How long he has stayed, in seconds.</summary>
    public float Stayed { get; private set; }

    protected override void OnStart()
    {
        area = CameraRigs.trackingBase!;
        (height, placed, from) = (area.LocalPosition.Y, area.Position, area.Position);
        stands = HeightAdjust.getPlayerUnscaledHeightForOffset(0) * area.Scale.X;
        player.Ride = this;
        player.Struck += FallFrom;
        player.Object.Add(new Astride { bull = bull, player = player });
        UseHint.Current?.TellHowToStayOn(() => IsInTheSaddle);
    }

    protected override void OnDestroyed()
    {
        if (area.Exists()) area.LocalPosition = area.LocalPosition with { Y = height };
        if (!player.Exists()) return;
        player.Struck -= FallFrom;
        player.Ride = null;
    }

    protected override void OnStep()
    {
        const float Elsewhere = 1; // units: something has put him there
        if (!player.Exists() || player.isFallDown || !bull.Exists() || Vector3.Distance(area.Position, placed) > Elsewhere)
        {
            Object.Destroy();
            return;
        }
        age += World.StepSeconds;
        if (IsInTheSaddle) Hold();
        else Fly();
        placed = area.Position;
    }

    private void Hold()
    {
        float ahead = Yaw.Of(bull.Object.Forward), comes = Eases.Smooth(age / Mounts);
        if (age < Mounts) Turn(MathF.IEEERemainder(ahead - Yaw.Of(area.Rotation), MathF.Tau) * 0.12f);
        else Turn(bull.Turned - turned + (bull.Swings - swung) * Follows);
        (turned, swung) = (bull.Turned, bull.Swings);
        float off = MathF.IEEERemainder(Yaw.Of(area.Rotation) - ahead, MathF.Tau);
        if (age > Mounts && MathF.Abs(off) > FarthestTurned) Turn(MathF.CopySign(FarthestTurned, off) - off);

        var stick = TrackedDevice.Current.Left.Stick;
        if (age > Mounts) Stayed += World.StepSeconds;
        if (age > Mounts + Settles) Balance(stick.X);
        var still = bull.Object.Position + Vector3.UnitY * (bull.NextSeat.Y - bull.Object.Position.Y);
        var seat = Vector3.Lerp(bull.NextSeat, still, Steadies);
        var eyes = seat + Vector3.UnitY * Sits + bull.Object.Right with { Y = 0 } * (lean * Hangs) - Vector3.UnitY * (0.2f * lean * lean);
        var place = eyes - Vector3.UnitY * stands;
        area.Position = Vector3.Lerp(from, place, comes) + Vector3.UnitY * (0.7f * MathF.Sin(MathF.PI * comes));

        wants = age > Mounts && MathF.Abs(stick.Y) > MathF.Max(Walks, MathF.Abs(stick.X) - 0.01f) ? wants + World.StepSeconds : 0;
        bool isSecond = bull.Friend is { network.state: { } other } && other.multiplayerID < GameGlobeData.multiplayerID; // both were as quick
        if (MathF.Abs(lean) >= 1) Leave(thrown: true);
        else if (wants > Means || isSecond) GetOff();
    }

    private void Balance(float aside)
    {
        weight += (aside - weight) * 0.15f;
        lean += (bull.Throws * (Thrown + Tires * Stayed) + lean * Topples + weight * Holds) * World.StepSeconds;
    }

    private void Turn(float radians) => area.Rotation = Yaw.Turn(radians) * area.Rotation;

    (string Id, string English)? ITouchable.Offer => null; // he has read it when he sat down
    void ITouchable.Touch() => GetOff();

    /// <summary>By his own will.</summary>
    private void GetOff()
    {
        if (IsInTheSaddle && age > Mounts) Leave(thrown: false);
    }

    private void FallFrom(Vector3 blow)
    {
        if (IsInTheSaddle && blow != default) Leave(thrown: true);
    }

    private void Leave(bool thrown)
    {
        (fallen, wasThrown, from) = (0, thrown, area.Position);
        landing = Landing();
        if (thrown) CameraRigs.instance.OrNull()?.Get<DesktopDevice>()?.Kick(2.5f, 0, 5);
    }

    /// <summary>On the side to which he hangs, if there is room.</summary>
    private Vector3 Landing()
    {
        const float Beside = 0.4f; // units
        var (middle, aside) = (bull.Object.Position with { Y = GameGlobeData.planeLevel }, bull.Object.Right with { Y = 0 } * (lean < 0 ? -Far : Far));
        foreach (float turn in (ReadOnlySpan<float>)[0, 30, -30, 60, -60, 180, 150, 210, 90, -90])
            if (NavMesh.Nearest(middle + Vector3.Transform(aside, Yaw.Turn(float.DegreesToRadians(turn))), Beside, out var free, NavMesh.Walkable)) return free;
        return middle + aside;
    }

    private void Fly()
    {
        fallen += World.StepSeconds;
        float floor = (area.Parent?.Position.Y ?? 0) + height, lowest = wasThrown ? floor + Low - stands : floor;
        float leaps = wasThrown ? Flies : Leaps;
        float flight = (leaps + MathF.Sqrt(leaps * leaps + 2 * Physics.Gravity * MathF.Max(0, from.Y - lowest))) / Physics.Gravity;
        float way = MathF.Min(1, fallen / flight), since = fallen - flight;
        float y = way < 1 ? from.Y + leaps * fallen - Physics.Gravity / 2 * fallen * fallen
            : float.Lerp(lowest, floor, Eases.Smooth((since - Lies) / Rises));
        area.Position = Vector3.Lerp(from, landing, way) with { Y = y };
        if (wasThrown) tumbled = way < 1 ? float.Lerp(Rolls, Tumbles, Eases.Smooth(way)) : Tumbles * (1 - Eases.Smooth((since - Lies) / Rises));
        if (since is >= 0 and < World.StepSeconds) Land();
        if (since > (wasThrown ? Lies + Rises : 0)) Object.Destroy();
    }

    private void Land()
    {
        HasLanded = true;
        if (wasThrown)
        {
            SoundManager.instance.OrNull()?.PlaySound(SoundManager.SoundType.BodyFalling, player.GetRootPosition());
            CameraRigs.instance.OrNull()?.Get<DesktopDevice>()?.Kick(-1.6f, MathF.CopySign(1.2f, lean), 3);
        }
        if (Stayed >= 1) UseHint.Current?.TellHowLongHeStayed((int)Stayed);
    }
}
