namespace LastOrders.Content;

/// <summary>What blows and tumbles by itself.</summary>
public static class Household
{
    private const float Reach = 5;

    private static readonly AudioClip motor = new("FanMotor", 0.7f, static () =>
        new Sketch(1.1).Burst(0, 420, 0.4, 0.02, 30, 0.5).Sine(0, 98, 98, 1, 0.01, 30, 0.25).Sine(0, 196, 196, 1, 0.01, 30, 0.12).Looped(0.3)
            .Loud(-26).Samples);

    /// <summary>Its button starts it. Napkins, cards and hats don't stay where they are.</summary>
    public static readonly Template TableFan = new Thing("TableFan", 3, Stuff.Metal)
    {
        BreaksAt = 7, Knocks = 2, Punch = 4, Hurt = 16,
        Logic = static () => new TableFan(),
        Parts = static it =>
        {
            var dust = new ParticleSystem
            {
                shape = ParticleShape.Smoke, playOnStart = false, rate = 14, life = (0.4f, 0.7f), speed = (5, 8), size = (0.04f, 0.1f), growth = 4, spread = 16,
                startColour = new(1, 1, 1, 0.05f), endColour = new(1, 1, 1, 0),
            };
            it.Below("marker.muzzle")!.Add(new SceneObject("air", dust, new AirStream { reach = Reach },
                new AudioSource { Clip = motor, Loop = true, SpatialBlend = 1, MinDistance = 2 })
            {
                LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, 0.2f), // at what lies before it
            });
            Buttons.Press(it.Below("part.button")!, new SharedButton { states = 2, directionVector = -Vector3.UnitY }, radius: 0.07f);
            return [new fan { blade = it.Below("part.blade")! }];
        },
    };

    private static readonly AudioClip[] bongs =
    [
        .. new[] { 1, 0.94 }.Select(static (pitch, i) => new AudioClip($"Bong{i}", 1.9f, () => new Sketch(1.9, i)
            .Strike(0, [318 * pitch, 642 * pitch, 1104 * pitch], 0.85, 0.8).Strike(0, [1730 * pitch, 2520 * pitch, 3480 * pitch, 4900 * pitch], 0.28, 0.4)
            .Burst(0, 1500, 0.7, 0.0002, 0.012, 0.9).Sine(0, 150, 110, 0.02, 0.001, 0.06, 0.5).Driven(1.6).InRoom(0.5, 0.2, 0.25).Faded().Loud(-9).Samples)),
    ];

    private static readonly AudioClip bonk = new("Bonk", 0.5f, static () => new Sketch(0.5)
        .Strike(0, [236, 471, 790, 1210], 0.13, 0.7).Burst(0, 700, 0.7, 0.0005, 0.03, 0.9).Driven(1.5).InRoom(0.3, 0.12, 0.2).Faded().Loud(-13).Samples);

    /// <summary>Its flat side rings through the whole house when it meets a head, and tells nobody when it was parried. Its rim only clatters.</summary>
    public static readonly Template FryingPan = new Thing("FryingPan", 1.7f, Stuff.Metal)
    {
        Punch = 8, Hurt = 36, Spin = 0.4f, Grip = 18, // held tighter it would tremble
        Rings = static it => [Side(it, Direction.Forward, bongs, 90), Side(it, Direction.Backward, [bonk], 40)],
    };

    /// <param name="yaw">Where its handle comes from, in radians.</param>
    public static Quaternion OnTheStove(float yaw) => Yaw.Turn(yaw) * Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.PI / 2);

    private static CollisionSoundList Side(SceneObject pan, Direction side, AudioClip[] clips, float range) => new()
    {
        targetSources = Damage.SourceType.Everything, onlyReceiveFromDirection = true, receiveFromDirection = side, directionAccuracy = 0.5f,
        soundReferenceTransform = pan.Child("marker.face"), successAudioClips = clips, failureAudioClips = Stuff.Metal.Knocks, soundRange = range,
    };

    public static readonly Template Sock = new Thing("Sock", 0.1f, Stuff.Soft) { Use = ItemUse.Throw, Hurt = 1 };

    /// <summary>Three odd socks go round in it for ever. Whatever else is thrown in comes out again, dry.</summary>
    public static IEnumerable<SceneObject> Dryer(Vector3 at, float yaw)
    {
        const float Deep = 1.7f, Wide = 1.4f;
        var box = Fittings.Of("Dryer", at, yaw);
        box.Add(new NavObstacle { HalfSize = new(1.3f, 1.1f), Holds = true });
        var middle = box.Child("marker.drum")!;
        var drum = new CircularForceBehaviour
        {
            collisionType = SimpleCollisionBehaviour.CollisionType.Trigger, orbitAxis = box.Forward, speed = 3.4f, radius = 0.42f,
        };
        var inside = new SceneObject("drum", drum, new BoxCollider { Size = new(Wide, Wide, Deep), IsTrigger = true }, new ItemNetworkSettingsArea(),
            new AudioSource { Clip = motor, Loop = true, PlayOnStart = true, Pitch = 0.6f, Volume = 0.8f, SpatialBlend = 1, MinDistance = 3 });
        inside.SetPose(middle.Position, box.Rotation);
        yield return box;
        yield return inside;
        for (int i = 0; i < 3; i++)
        {
            var sock = Sock.Build();
            var (up, aside) = MathF.SinCos(i * MathF.Tau / 3);
            sock.SetPose(inside.ToWorld(new(aside * 0.4f, up * 0.4f, (i - 1) * 0.35f)), Yaw.Turn(i));
            drum.belongs.Add(sock);
            yield return sock;
        }
    }
}
