namespace LastOrders;

/// <summary>Swims in a <see cref="SineWavePhysicsArea"/>, and tells once when it has been out of any for a while.</summary>
public sealed class SineWaveObjectComponent : ItemComponent
{
    public float timeOut = 5;
    public EventList onLeaveAreaTimeOut = new();

    private SineWavePhysicsArea? area;
    private Routine? _timeOutCoroutine;
    private bool wasTold;

    public bool IsHeld => baseItem?.IsGrabbed() == true;

    /// <summary>Switching it on takes it out of the water.</summary>
    public override void ActivateComponent(bool fromNetwork)
    {
        base.ActivateComponent(fromNetwork);
        area.OrNull()?.Release(this);
    }

    public void SetSineWavePhysicsArea(SineWavePhysicsArea? now)
    {
        area = now;
        _timeOutCoroutine?.Stop();
        if (now is null && !wasTold && baseItem is { Object.IsActive: true } item) _timeOutCoroutine = item.After(timeOut, Tell);
    }

    private void Tell()
    {
        wasTold = true;
        onLeaveAreaTimeOut.Invoke();
    }
}

/// <summary>Water, or a draught: light things that come into it bob up and down instead of falling. Guests see it by the host.</summary>
public sealed class SineWavePhysicsArea : Component
{
    /// <summary>Half the way from top to bottom, and how fast they go (radians a second).</summary>
    public float amplitude = 2, speed = 1;

    /// <summary>Faster and heavier things fall through.</summary>
    public float maxVelocity = 5, maxMass = 1;

    private readonly Dictionary<SineWaveObjectComponent, float> phases = [];
    private Collider area = null!;
    private float middle;

    protected override void OnStart()
    {
        area = Get<Collider>()!;
        middle = area.Bounds.Center.Y;
    }

    protected override void OnTriggerStay(Collider other)
    {
        if (Conduit.IsGuest || other.Object.Layer != Layers.PropsLayer || other.Body is not { } body) return;
        if (body.Velocity.Length() > maxVelocity || body.Mass > maxMass || body.Get<SineWaveObjectComponent>() is not { IsHeld: false } thing) return;
        if (!phases.TryAdd(thing, Phase(body.Object.Position.Y))) return;
        thing.SetSineWavePhysicsArea(this);
        (body.UseGravity, body.Velocity) = (false, default);
    }

    protected override void OnStep()
    {
        foreach (var (thing, phase) in phases) // taking one out or writing a new phase doesn't disturb it
        {
            if (!thing.Exists() || thing.IsHeld || !area.Bounds.Contains(thing.Object.Position)) Release(thing);
            else
            {
                phases[thing] = phase + speed * World.StepSeconds;
                var body = thing.rb!;
                body.Velocity = body.Velocity with { Y = (middle + MathF.Sin(phase) * amplitude - body.Object.Position.Y) * 8 };
                body.AngularVelocity *= 0.98f;
            }
        }
    }

    public void Release(SineWaveObjectComponent thing)
    {
        if (!phases.Remove(thing) || !thing.Exists()) return;
        thing.rb!.UseGravity = true;
        thing.SetSineWavePhysicsArea(null);
    }

    /// <summary>The point of the wave at which it has this height, so that it goes on from where it is.</summary>
    private float Phase(float height) => MathF.Asin(Math.Clamp((height - middle) / amplitude, -1, 1));
}
