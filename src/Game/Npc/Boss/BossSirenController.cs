namespace LastOrders;

/// <summary>
/// Two lights on his shoulders that sweep the room. They turn faster, and howl higher, as long as he draws back: then one has to do something.
/// </summary>
public sealed class BossSirenController : Component
{
    private const float Idle = 6, Start = 8, End = 34;  // radians a second
    private const float PitchPerSpeed = 0.03f;
    private static readonly Vector3 Red = new(1, 0.03f, 0.02f), Blue = new(0.02f, 0.12f, 1);

    public required SkinView view;
    public required LightCone red, blue;
    public required AudioSource howl;

    private float velocity = Idle, timer;
    private Tween? rise;

    public bool IsBroken { get; private set; }

    public void PlaySirenEffect(float duration)
    {
        if (IsBroken) return;
        rise?.Stop();
        howl.Play();
        rise = Tween.Value(Object, Start, End, duration, v => velocity = v);
    }

    /// <param name="turns">Standing still, he is out of order.</param>
    public void Rest(bool turns = true)
    {
        rise?.Stop();
        howl.Stop();
        velocity = turns ? Idle : 0;
    }

    public void Break()
    {
        Rest(turns: false);
        IsBroken = true;
        red.strength = blue.strength = 0;
    }

    protected override void OnFrame()
    {
        if (IsBroken) return;
        timer += velocity * Time.Delta;
        howl.Pitch = 1 + PitchPerSpeed * (velocity - Idle);
        Shine("siren.red", red, Red, Flash(timer));
        Shine("siren.blue", blue, Blue, Flash(timer + MathF.PI));
    }

    private void Shine(string dome, LightCone light, Vector3 colour, float strength)
    {
        view.OwnMaterial(dome).Glow = colour * (0.2f + 3 * strength);
        light.strength = 1.1f * strength;
    }

    private static float Flash(float phase) => MathF.Pow(MathF.Max(0, MathF.Sin(phase)), 3);
}
