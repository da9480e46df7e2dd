namespace LastOrders;

/// <summary>
/// The head that keyboard and mouse move: looks up and down, ducks, leans into a blow and bends to what lies low. Turning to the
/// side turns the play area, so that no hand gains speed by it. Places are within the play area, in world units.
/// </summary>
internal sealed class DeskHead
{
    private const float Steepest = 1.5f; // radians
    private const float Standing = 5.1f, Ducking = 3.6f; // eye heights
    private const float ArmReach = 2.6f, DeepestBend = 2.2f;

    private float height = Standing, lean, bend;

    /// <summary>Where it would be with a straight back.</summary>
    public Vector3 Unbent => new(0, height, 0);

    /// <summary>Radians, upward.</summary>
    public float Pitch { get; private set; }

    public Vector3 Eye => new(0, height - bend - 0.25f * lean, 0.9f * lean);

    /// <summary>Where the eye would be without leaning: a hand that rests isn't thrown ahead by the other one's blow.</summary>
    public Vector3 Upright => new(0, height - bend, 0);
    public Quaternion Look => Tilt(1);

    /// <summary>Hands follow a part of the tilt, so that they stay in view when one looks down.</summary>
    public Quaternion ForHands => Tilt(0.75f);

    /// <summary>Raised fists stay before the face, wherever one looks.</summary>
    public Quaternion ForGuard => Tilt(0.25f);

    public void Tilt(float up, float most = Steepest) => Pitch = Math.Clamp(Pitch + up, -most, most);

    /// <param name="reaching">How far away the hand's goal is, or 0.</param>
    public void Advance(float steps, bool ducks, bool strikes, float reaching)
    {
        Glide(ref height, ducks ? Ducking : Standing, 0.25f, steps);
        Glide(ref lean, strikes ? 0.35f : 0, 0.35f, steps);
        Glide(ref bend, Math.Clamp((reaching - ArmReach) * 0.8f, 0, DeepestBend), 0.3f, steps);
    }

    /// <summary>Makes a share of the remaining way in each physics step, however the time arrives.</summary>
    public static void Glide(ref float value, float goal, float share, float steps) => value += (goal - value) * Share(share, steps);

    public static float Share(float perStep, float steps) => 1 - MathF.Pow(1 - perStep, steps);

    private Quaternion Tilt(float share) => Quaternion.CreateFromAxisAngle(Vector3.UnitX, -Pitch * share);
}
