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
    private const float Wave = 9, Carried = 3; // m/s, of legs and of the rest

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
        foreach (var who in Bipedal.Known.OfType<EnemyBip>().Where(StandsBefore).ToArray()) SweepAway(who);
    }

    private IEnumerator<Wait> TurnOffInvisoShooterAfterAwhile(float awhile)
    {
        yield return Wait.Seconds(awhile);
        gush.Stop();
    }

    private bool StandsBefore(EnemyBip who)
    {
        if (who is not { characterIsReady: true, isNetworked: false }) return false;
        var way = who.GetRootPosition() - Object.Position;
        return Vector3.Dot(way, Object.Forward) > 0 && (way with { Y = 0 }).Length() < reach + fishes.shoalBound2.Z / 2;
    }

    private void SweepAway(EnemyBip who)
    {
        who.startFallDown("Idle", true, BipedalActions.fall_down);
        foreach (var muscle in who.marionette!.Muscles)
            muscle.Body.AddVelocity(Object.Forward * (muscle.Name.EndsWith("Leg", StringComparison.Ordinal) ? Wave : Carried) + Vector3.UnitY * 1.5f);
    }

    /// <summary>What was in it runs over the floor, the first puddles nearest.</summary>
    private IEnumerator<Wait> Empty()
    {
        var size = fishes.shoalBound2;
        int puddles = 0;
        for (float time = 0; time < Spreads; time += Time.Delta)
        {
            float left = MathF.Max(0.03f, MathF.Pow(1 - MathF.Min(1, time / Sinks), 2));
            (water.LocalScale, water.LocalPosition) = (new(1, left, 1), new(0, -size.Y / 2 * (1 - left), 0));
            for (; puddles < Puddles * time / Spreads; puddles++)
            {
                float way = 0.6f + 5.5f * MathF.Sqrt(puddles / (float)Puddles);
                var at = Object.Position + Object.Forward * (size.Z / 2 + way * Whim.Range(0.5f, 1)) + Object.Right * Whim.Range(-0.5f, 0.5f) * (size.X + way);
                Decals.Add(DecalShape.Puddle, at with { Y = 0.01f }, Vector3.UnitY, Whim.Range(2.2f, 4.2f), new(0.035f, 0.06f, 0.07f, 0.42f), 90);
            }
            yield return Wait.Frame;
        }
    }
}
