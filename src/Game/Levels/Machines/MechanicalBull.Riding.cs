namespace LastOrders;

/// <summary>
/// Who sits on it, and how it throws him: the wilder, the longer he stays. It swings by the shared clock, and whoever has his head above the
/// saddle rides: so nobody has to tell, and whoever comes later sees it, too.
/// </summary>
public sealed partial class MechanicalBull
{
    private const float Gentle = 0.4f, Wildest = 1.15f, Grows = 0.05f, Rouses = 0.36f, Stops = 0.9f; // shares of its temper; the last three in a second
    private const float Turns = 3.5f;                             // seconds until it faces where its rider sees something
    private const float Across = 1, Along = 1.2f, Above = 1;      // units from the saddle in which somebody sits on it
    private static readonly Vector3 Seat = new(0, 1.85f, -0.25f); // hips, from the top of its post
    private static readonly Vector3 Knob = new(0, 2.12f, 0.45f);  // of its saddle's horn

    /// <summary>Radians by which it turns for a rider: at rest it may look at a wall.</summary>
    public float showsHim = -2.3f;

    private float temper, ridden, shown;

    /// <summary>Where hips are, and go.</summary>
    public SceneObject Saddle { get; } = new("saddle") { LocalPosition = Seat };

    /// <summary>Whoever plays here rides it, or has just fallen off.</summary>
    public BullRide? Ride { get; private set; }

    private bool IsUp => temper > 0 || shown > 0;

    /// <summary>To which side it throws him, as a share of its most: negative is his left.</summary>
    public float Throws => temper * (0.75f * MathF.Sin(IClockwork.Now * 2.3f) + 0.4f * MathF.Sin(IClockwork.Now * 3.9f));

    /// <summary>What its rider holds on to.</summary>
    public Vector3 Horn => Object.ToWorld(Knob);

    /// <summary>Where the hips of who sits on it will be after this step.</summary>
    public Vector3 NextSeat { get; private set; }

    /// <summary>Radians by which it has turned from where it stands at rest; and what it swings to either side meanwhile.</summary>
    public float Turned { get; private set; }

    /// <inheritdoc cref="Turned"/>
    public float Swings { get; private set; }

    /// <summary>Nobody is on it and it stands still, so there is a ride to be had. Whoever is attacked has other cares: it shall throw the others.</summary>
    public bool HasRoom => !IsBucking && !Fray.IsOn && PlayerBip.Local is { isFallDown: false } && !Bipedal.Known.Any(Carries);

    /// <summary>A friend who plays elsewhere, or somebody who sleeps on it.</summary>
    private bool Carries(Bipedal who)
    {
        var at = who is PlayerBip { playerHeadController: { } head } ? head.Object.Position - Vector3.UnitY * BullRide.Sits : who.GetRootPosition();
        var off = Vector3.Transform(at - Object.Position, Quaternion.Conjugate(rest)) - Seat;
        return MathF.Abs(off.X) < Across && MathF.Abs(off.Z) < Along && off.Y > -Above && !who.isFallDown;
    }

    /// <summary>Another player who sits on it.</summary>
    public PlayerBip? Friend
    {
        get
        {
            foreach (var who in Bipedal.Known) if (who is PlayerBip { isNetworked: true, characterIsReady: true } friend && Carries(friend)) return friend;
            return null;
        }
    }

    private void TakeUp(PlayerBip player)
    {
        NextSeat = Saddle.Position;
        Ride = Scenes.Add(new SceneObject("ride", new BullRide { bull = this, player = player })).Get<BullRide>();
    }

    /// <summary>Bucks for as long as somebody sits there, and a moment more.</summary>
    private bool IsRidden()
    {
        var friend = Friend;
        if (friend is not null && !friend.Object.Has<Astride>()) friend.Object.Add(new Astride { bull = this, player = friend });
        bool isRidden = friend is not null || Ride.OrNull() is { IsInTheSaddle: true };
        if (!isRidden && !IsUp) return false;

        ridden = isRidden ? ridden + World.StepSeconds : 0;
        float goal = isRidden ? MathF.Min(Wildest, Gentle + Grows * ridden) : 0;
        temper = goal > temper ? MathF.Min(goal, temper + Rouses * World.StepSeconds) : MathF.Max(goal, temper - Stops * World.StepSeconds);
        shown = Math.Clamp(shown + (isRidden ? World.StepSeconds : -World.StepSeconds) / Turns, 0, 1);
        float now = IClockwork.Now;
        Turned = showsHim * Eases.Smooth(shown);
        Swings = temper * (0.5f * MathF.Sin(now * 0.9f) + 0.22f * MathF.Sin(now * 2.3f));
        float pitch = temper * (0.25f * MathF.Sin(now * 6.8f) + 0.07f * MathF.Sin(now * 11)), roll = -0.13f * Throws;
        var turn = Quaternion.Normalize(Yaw.Turn(Turned + Swings) * rest * Quaternion.CreateFromYawPitchRoll(0, pitch, roll));
        NextSeat = Object.Position + Vector3.Transform(Seat, turn);
        Get<RigidBody>()!.MoveTo(Object.Position, turn);
        if (!IsUp) CalmDown();
        return true;
    }
}
