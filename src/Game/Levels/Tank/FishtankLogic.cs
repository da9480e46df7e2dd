namespace LastOrders;

/// <summary>A tank full of water and fish, until somebody flies through its glass. The wave takes the legs from under everybody before it.</summary>
public sealed class FishtankLogic : Component
{
    public required App fishes;
    public required StaticDestructibleObject glass;

    /// <summary>Sinks when the glass has gone; and what runs out.</summary>
    public required SceneObject water;
    public required ParticleSystem gush;

    public AudioClip? waterRushSound;

    /// <summary>From the glass, in which nobody keeps his feet.</summary>
    public float reach = 4.5f;

    private const float Runs = 4, Sinks = 2.2f, Spreads = 3; // seconds
    private const int Puddles = 26;
    private const float Wave = 9, Carried = 3; // units a second, of legs and of the rest

    public bool isBroken { get; private set; }

    protected override void OnStart() => glass.onStaticDestructibleExplode += Shatter;

    public void Shatter()
    {
        if (isBroken) return;
        isBroken = true;
        fishes.breakTank(Object.Forward * 6.5f);
        SoundManager.instance.OrNull()?.PlaySound(waterRushSound, Object.Position);
        gush.Play();
        Run(TurnOffInvisoShooterAfterAwhile(Runs));
        Run(Empty());
        foreach (var who in Bipedal.Known.Where(StandsBefore).ToArray()) SweepAway(who);
    }

    private IEnumerator<Wait> TurnOffInvisoShooterAfterAwhile(float awhile)
    {
        yield return Wait.Seconds(awhile);
        gush.Stop();
    }

    private bool StandsBefore(Bipedal who)
    {
        if (who is PlayerBip or not { characterIsReady: true, isNetworked: false, canFallDown: true }) return false;
        var way = who.GetRootPosition() - Object.Position;
        return Vector3.Dot(way, Object.Forward) > 0 && (way with { Y = 0 }).Length() < reach + fishes.shoalBound2.Z / 2;
    }

    private void SweepAway(Bipedal who)
    {
        who.FallDown();
        foreach (var muscle in who.marionette!.Muscles)
            muscle.Body.AddVelocity(Object.Forward * (muscle.Name.EndsWith("Leg", StringComparison.Ordinal) ? Wave : Carried) + Vector3.UnitY * 1.5f);
    }

    /// <summary>What was in it runs over the floor, the first puddles nearest.</summary>
    private IEnumerator<Wait> Empty()
    {
        var size = fishes.shoalBound2;
        int puddles = 0;
        var lot = new Random(puddles); // they lie in the same places for all who play together
        float Between(float low, float high) => float.Lerp(low, high, lot.NextSingle());
        for (float time = 0; time < Spreads; time += Time.Delta)
        {
            float left = MathF.Max(0.03f, MathF.Pow(1 - MathF.Min(1, time / Sinks), 2));
            (water.LocalScale, water.LocalPosition) = (new(1, left, 1), new(0, -size.Y / 2 * (1 - left), 0));
            for (; puddles < Puddles * time / Spreads; puddles++)
            {
                float way = 0.6f + 5.5f * MathF.Sqrt(puddles / (float)Puddles);
                var at = Object.Position + Object.Forward * (size.Z / 2 + way * Between(0.5f, 1)) + Object.Right * Between(-0.5f, 0.5f) * (size.X + way);
                Decals.Add(DecalShape.Puddle, at with { Y = 0.01f }, Vector3.UnitY, Between(2.2f, 4.2f), new(0.035f, 0.06f, 0.07f, 0.42f), 90);
            }
            yield return Wait.Frame;
        }
    }
}

/// <summary>A shoal in a tank: one fish more in every frame until all are there. Its pictures hang below it.</summary>
public sealed class App : Component
{
    /// <summary>One of each is made in turn.</summary>
    public required Template[] templatePrefab;

    /// <summary>Inside of the glass, around this object; where fish turn back lies a little inside.</summary>
    public required Vector3 shoalBound2;

    public Vector3 shoalBounds => shoalBound2 * 0.62f;

    /// <summary>How much each fish cares for room, for the way of the others, and for company.</summary>
    public float separationWeight = 0.75f, alignmentWeight = 0.8f, cohesionWeight = 0.7f;

    public int numberOfEntities = 200;

    /// <summary>The place around which they swim is on its way to another one; both are seen from the middle of the water.</summary>
    public bool moveShoal;
    public Vector3 finalPosition;

    /// <summary>Units a second for each unit that is left, and at most.</summary>
    public float speedCoefficient = 0.8f, maxSpeed = 0.3f;

    public Vector3 Shoal { get; private set; }

    public readonly List<Entity> theFlock = [];

    /// <summary>Whoever is seen by nobody doesn't swim: a full tank costs as much as a patron.</summary>
    internal bool IsSeen { get; private set; }

    protected override void OnStart() => Run(InstantiateFlock());

    protected override void OnFrame()
    {
        var reach = new Vector3(shoalBound2.Length() / 2);
        IsSeen = Camera.AnySees(new Bounds(Object.Position - reach, Object.Position + reach));
    }

    protected override void OnStep()
    {
        if (!moveShoal) return;
        var way = finalPosition - Shoal;
        float left = way.Length();
        if (left < 0.01f) moveShoal = false;
        else Shoal += way / left * Math.Clamp(left * speedCoefficient, 0, maxSpeed) * World.StepSeconds;
    }

    private IEnumerator<Wait> InstantiateFlock()
    {
        for (int fishCount = 0; fishCount < numberOfEntities; fishCount++)
        {
            var picture = templatePrefab[fishCount % templatePrefab.Length].Build();
            picture.LocalPosition = new Vector3(Whim.Range(-0.5f, 0.5f), Whim.Range(-0.5f, 0.5f), Whim.Range(-0.5f, 0.5f)) * shoalBounds;
            picture.LocalRotation = Yaw.Turn(fishCount % 2 == 0 ? MathF.PI / 2 : -MathF.PI / 2);
            picture.LocalScale = new(Whim.Range(0.8f, 1.35f));
            var fish = new Entity { app = this, mID = fishCount };
            theFlock.Add(fish);
            picture.Add(fish);
            Object.Add(picture);
            yield return Wait.Frame;
        }
    }

    /// <summary>The water takes them along. From then on each is a body of its own.</summary>
    public void breakTank(Vector3 speed)
    {
        StopAll(); // for whoever comes later it breaks before all are there
        foreach (var fish in theFlock) fish.Leave(speed);
        Enabled = false;
    }
}

/// <summary>One fish: keeps to its own kind, and turns long before the glass. Out of the water it flops, each time weaker.</summary>
public sealed class Entity : Component
{
    private const float Slow = 0.5f, Flops = 14; // units a second, seconds
    private static readonly Surface slippery = new("fish", 0.12f, 0.2f);

    /// <summary>The square of how far it sees.</summary>
    public float mRadiusSquared = 1.8f;

    public float maxVelocity = 1.4f;
    public required App app;
    public required int mID;

    private Vector3 velocity;
    private RigidBody? body;
    private float left, next;

    protected override void OnStart() => velocity = Vector3.Transform(Vector3.UnitZ, Object.LocalRotation) * maxVelocity;

    protected override void OnFrame()
    {
        if (body is not null) Flop(body);
        else if (app.IsSeen) Swim();
    }

    private void Swim()
    {
        velocity += (FlockingBehaviour() + Reposition() + Mood()) * Time.Delta;
        velocity.Y *= 1 - 1.4f * Time.Delta;
        float speed = velocity.Length();
        velocity *= Math.Clamp(speed, Slow, maxVelocity) / MathF.Max(speed, 0.01f);
        float wag = 0.22f * MathF.Sin(Time.Now * 13 + mID * 1.7f);
        var half = app.shoalBound2 / 2;
        Object.LocalPosition = Vector3.Clamp(Object.LocalPosition + velocity * Time.Delta, -half, half);
        Object.LocalRotation =
            Quaternion.CreateFromYawPitchRoll(MathF.Atan2(velocity.X, velocity.Z) + wag, -MathF.Asin(Math.Clamp(velocity.Y / maxVelocity, -0.5f, 0.5f)), 0);
    }

    /// <summary>Not too close, the same way, and together.</summary>
    private Vector3 FlockingBehaviour()
    {
        Vector3 separation = default, alignment = default, cohesion = default;
        int near = 0, kinds = app.templatePrefab.Length;
        for (int i = mID % kinds; i < app.theFlock.Count; i += kinds)
        {
            var other = app.theFlock[i];
            var way = other.Object.LocalPosition - Object.LocalPosition;
            float squared = way.LengthSquared();
            if (squared == 0 || squared > mRadiusSquared) continue;
            near++;
            alignment += other.velocity - velocity;
            cohesion += way;
            separation -= way / (squared + 0.03f);
        }
        return near == 0 ? default : (separation * app.separationWeight * 0.4f + alignment * app.alignmentWeight + cohesion * app.cohesionWeight * 0.4f) / near;
    }

    /// <summary>Walls push softly long before they are reached: nobody ever turns on the spot.</summary>
    private Vector3 Reposition()
    {
        var (place, free, half) = (Object.LocalPosition - app.Shoal, app.shoalBounds / 2, app.shoalBound2 / 2);
        var over = Vector3.Max(Vector3.Abs(place) - free, default) / (half - free);
        return -new Vector3(MathF.Sign(place.X), MathF.Sign(place.Y), MathF.Sign(place.Z)) * over * over * new Vector3(9, 5, 5);
    }

    private Vector3 Mood() =>
        new Vector3(MathF.Sin(Time.Now * 0.7f + mID), MathF.Sin(Time.Now * 1.1f + mID * 2) * 0.4f, MathF.Cos(Time.Now * 0.9f + mID * 3)) * 0.5f;

    internal void Leave(Vector3 speed)
    {
        Object.SetParent(null);
        Object.Layer = Layers.Debris;
        Object.Add(new CapsuleCollider
        {
            Radius = 0.09f, Height = 0.42f, Turn = Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.PI / 2), Surface = slippery,
        });
        body = Object.Add(new RigidBody
        {
            Mass = 0.3f, AngularDamping = 0.6f, MaxSpeed = 14,
            Velocity = speed * Whim.Range(0.3f, 1) + new Vector3(Whim.Range(-1.5f, 1.5f), Whim.Range(-0.5f, 2.2f), Whim.Range(-1.5f, 1.5f)),
        });
        (left, next) = (Flops, Whim.Range(0.8f, 2.5f));
    }

    private void Flop(RigidBody body)
    {
        if ((left -= Time.Delta) < 0)
        {
            (body.Damping, body.AngularDamping) = (0.9f, 0.98f); // or it would roll for ever
            Object.Add(new DestroyOnInvisible { offCameraTimeLimit = 20 });
            Enabled = false;
        }
        else if ((next -= Time.Delta) < 0)
        {
            float strength = left / Flops;
            next = Whim.Range(0.25f, 1.1f) / (strength + 0.1f);
            if (!body.IsTouching) return;
            body.Wake();
            body.AddVelocity(new(Whim.Range(-1.2f, 1.2f), Whim.Range(2.5f, 4.5f) * strength, Whim.Range(-1.2f, 1.2f)));
            body.AngularVelocity = new(Whim.Range(-12f, 12f), Whim.Range(-9f, 9f), Whim.Range(-12f, 12f));
        }
    }
}
