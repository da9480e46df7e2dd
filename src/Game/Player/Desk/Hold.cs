namespace LastOrders;

/// <summary>
/// How a thing lies in the hand, and how large and heavy it is there. A bottle stands up out of the fist, a chair hangs from it. So
/// the fist is rolled about the forearm until the thing is upright when carried and raised when it is to strike.
/// </summary>
internal sealed class Hold
{
    private const float Hangs = 0.3f; // that it reaches farther down than up
    private const float Bulky = 0.75f; // to a side
    private const float Far = 10;

    private float upright;
    private bool hangs;

    /// <summary>How it is carried, so that one sees past it.</summary>
    public HandPlace Carried => hangs ? HandPlace.Hanging : Width < Bulky ? HandPlace.Holding
        : HandPlace.Bulky with { At = HandPlace.Bulky.At - Vector3.UnitY * (0.7f * Math.Max(0, Length - 1.2f)) };

    /// <summary>Radians about the forearm, as it is now.</summary>
    public float Roll { get; private set; }

    /// <summary>From the fist to its far end, and to its sides.</summary>
    public float Length { get; private set; }

    /// <inheritdoc cref="Length"/>
    public float Width { get; private set; }

    /// <summary>How far its bulk lies beside what the hand holds, as the hand sees it: a chair is held by one of four legs.</summary>
    public Vector3 Aside { get; private set; }

    /// <summary>Of a blade: from the fist to its tip, as the hand sees it.</summary>
    public Vector3 Blade { get; private set; }

    /// <summary>How much longer everything takes with it: 1 for a bottle, 1.5 for a stool, 2.1 for a table.</summary>
    public float Heft { get; private set; } = 1;

    /// <param name="thing">Nothing for an empty hand.</param>
    /// <param name="grip">Where the hand holds it.</param>
    public void Take(GrabbableEntity? thing, SceneObject? grip)
    {
        (upright, hangs, Length, Width, Heft, Aside, Blade) = (0, false, 0, 0, 1, default, default);
        if (thing?.rigidbody.OrNull() is not { } body || grip is null) return;
        Heft = MathF.Pow(Math.Max(1, body.Mass), 0.28f);
        var up = Vector3.Transform(body.Object.Up, Quaternion.Conjugate(grip.Rotation));
        if (new Vector2(up.X, up.Y).Length() > 0.5f) upright = MathF.Atan2(up.X, up.Y);
        if (body.Object.Child("marker.tip") is { } tip) Blade = Vector3.Transform(tip.Position - grip.Position, Quaternion.Conjugate(grip.Rotation));

        var solid = thing.GetPhysicalColliders().Where(static part => part.IsRunning).ToArray();
        float above = Reaches(body.Object.Up), below = Reaches(-body.Object.Up);
        hangs = below > above + Hangs;
        Length = Math.Max(above, below);
        var (right, ahead) = (body.Object.Right, body.Object.Forward);
        float toRight = Reaches(right), toLeft = Reaches(-right), toFront = Reaches(ahead), toBack = Reaches(-ahead);
        Width = Math.Max(Math.Max(toRight, toLeft), Math.Max(toFront, toBack));
        Aside = Vector3.Transform(right * ((toRight - toLeft) / 2) + ahead * ((toFront - toBack) / 2), Quaternion.Conjugate(grip.Rotation));

        float Reaches(Vector3 way) => solid.Select(part => Vector3.Dot(part.ClosestPoint(grip.Position + way * Far) - grip.Position, way)).DefaultIfEmpty().Max();
    }

    public void Advance(bool strikes, float steps)
    {
        float roll = Roll;
        DeskHead.Glide(ref roll, hangs && strikes ? upright - MathF.PI * MathF.Sign(upright) : upright, 0.3f / Heft, steps);
        Roll = roll;
    }
}
