namespace LastOrders;

/// <summary>
/// Whoever is struck sees red at home, but looks on from where he stood. To others his head snaps back and his eyes shut, or nobody would
/// believe that the blow had met him.
/// </summary>
internal sealed class FlinchingHead
{
    private const float Snaps = 0.07f, Lasts = 0.5f;    // seconds until it is farthest, and until it is back
    private const float Far = 0.5f, Sinks = 0.12f;      // units
    private const float Tilts = 0.65f;                  // radians
    private const float Hard = 60, Least = 0.6f;        // N·s of a full one, and the share of a light one

    private readonly PlayerBip body;
    private Vector3 way;
    private float since = float.MinValue;
    private bool isShut;

    /// <param name="point">Where the head really is.</param>
    public FlinchingHead(PlayerBip body, SceneObject point)
    {
        this.body = body;
        point.Add(Target);
        body.Struck += force => (way, since) =
            (MathLib.Direction(force with { Y = 0 }) * Math.Clamp(force.Length() / Hard, Least, 1), Time.Now);
    }

    /// <summary>What the body's head follows.</summary>
    public SceneObject Target { get; } = new("flinch");

    public void Advance()
    {
        float age = Time.Now - since;
        bool flinches = age < Lasts;
        if (flinches != isShut) body.skin.OrNull()?.SetEyesShut(isShut = flinches);
        if (!flinches)
        {
            (Target.LocalPosition, Target.LocalRotation) = (default, Quaternion.Identity);
            return;
        }
        float share = age < Snaps ? Eases.OutCirc(age / Snaps) : 1 - Eases.Smooth((age - Snaps) / (Lasts - Snaps));
        var home = Target.Parent!;
        var axis = Vector3.Cross(Vector3.UnitY, way);
        var tilt = axis == default ? Quaternion.Identity : Quaternion.CreateFromAxisAngle(Vector3.Normalize(axis), Tilts * way.Length() * share);
        Target.SetPose(home.Position + (way * Far - Vector3.UnitY * Sinks) * share, tilt * home.Rotation);
    }
}
