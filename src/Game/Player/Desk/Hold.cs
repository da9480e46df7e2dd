namespace LastOrders;

/// <summary>
/// How a thing lies in the hand: a bottle stands up out of the fist, a chair hangs from it. So the fist is rolled about the
/// forearm until the thing is upright when carried and raised when it is to strike.
/// </summary>
internal sealed class Hold
{
    private const float Hangs = 0.3f; // of its middle below the grip

    private float upright;
    private bool hangs;

    /// <summary>Radians about the forearm, as it is now.</summary>
    public float Roll { get; private set; }

    /// <param name="thing">Nothing for an empty hand.</param>
    /// <param name="grip">Where the hand holds it.</param>
    public void Take(SceneObject? thing, SceneObject? grip)
    {
        (upright, hangs) = (0, false);
        if (thing is null || grip is null) return;
        var up = Vector3.Transform(thing.Up, Quaternion.Conjugate(grip.Rotation));
        if (new Vector2(up.X, up.Y).Length() > 0.5f) upright = MathF.Atan2(up.X, up.Y);
        var parts = thing.GetAllBelow<Collider>();
        hangs = parts.Any() && Vector3.Dot(grip.Position - parts.First().Bounds.Center, thing.Up) > Hangs;
    }

    public void Advance(bool strikes, float steps)
    {
        float roll = Roll;
        DeskHead.Glide(ref roll, hangs && strikes ? upright - MathF.PI * MathF.Sign(upright) : upright, 0.3f, steps);
        Roll = roll;
    }
}
