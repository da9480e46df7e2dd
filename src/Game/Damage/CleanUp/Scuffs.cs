namespace LastOrders;

/// <summary>A thing that is thrown hard against the room leaves a mark there.</summary>
public sealed class Scuffs : Component
{
    /// <summary>m/s into the surface, from which one sees it afterwards.</summary>
    public float fromSpeed = 9;

    public float size = 0.7f;

    private const float Lasts = 400, Between = 0.3f; // seconds

    private float last;

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.OtherObject.Layer != Layers.Scene || Time.Now < last + Between) return;
        float speed = MathF.Abs(Vector3.Dot(contact.RelativeVelocity, contact.Normal));
        if (speed < fromSpeed) return;
        last = Time.Now;
        Decals.Add(DecalShape.Crack, contact.Point, contact.Normal, size * Math.Min(2, speed / fromSpeed), new(0.012f, 0.008f, 0.005f, 0.7f), Lasts);
    }
}
