namespace LastOrders;

/// <summary>Two strings on a rotor, and under it, at full speed, rings of dust that run outward.</summary>
public sealed class WeedWhackerLogic : PowerTool
{
    private const float Fastest = 52;       // radians a second
    private const float RunsUpIn = 0.8f;    // seconds
    private const float Smallest = 0.1f, Spins = 10; // of a ring; radians a second
    private const float Idle = 0.25f, Cutting = 0.15f, Variance = 0.1f; // seconds from ring to ring

    public SceneObject? rotorObject;

    /// <summary>Flat, as large as they get.</summary>
    public SceneObject? dustShockwaveOne, dustShockwaveTwo;

    private readonly (float Began, float Ends)[] pulses = new (float, float)[2];
    private float spinSpeed;

    /// <summary>At full speed.</summary>
    public bool HasRings => isOn && spinSpeed >= Fastest;

    protected override void Turn(float seconds)
    {
        float step = Fastest / RunsUpIn * seconds;
        spinSpeed = isOn ? Math.Min(Fastest, spinSpeed + step) : Math.Max(0, spinSpeed - step);
        if (rotorObject.Exists()) rotorObject.LocalRotation *= Quaternion.CreateFromAxisAngle(Vector3.UnitY, spinSpeed * seconds);
        Pulse(dustShockwaveOne, ref pulses[0], late: false, seconds);
        Pulse(dustShockwaveTwo, ref pulses[1], late: true, seconds);
    }

    private void Pulse(SceneObject? ring, ref (float Began, float Ends) pulse, bool late, float seconds)
    {
        if (ring is null) return;
        if (!HasRings)
        {
            ring.SetActive(false);
            pulse = default;
            return;
        }
        float period = isHitting ? Cutting : Idle;
        if (pulse == default && late) pulse = (Time.Now - period / 2, Time.Now + period / 2);
        else if (Time.Now >= pulse.Ends) pulse = (Time.Now, Time.Now + period + Whim.Range(0, Variance));
        ring.SetActive(true);
        float way = Math.Clamp((Time.Now - pulse.Began) / (pulse.Ends - pulse.Began), 0, 1);
        ring.LocalScale = new Vector3(float.Lerp(Smallest, 1, way)) with { Y = 1 };
        ring.LocalRotation *= Quaternion.CreateFromAxisAngle(Vector3.UnitY, Spins * seconds);
        if (ring.GetBelow<View>() is { } view) view.OwnMaterial().Colour = view.OwnMaterial().Colour with { W = 1 - way };
    }
}
