namespace LastOrders;

/// <summary>A head that comes out of a hole, looks about, and takes what it gets.</summary>
public sealed class WhackTarget : FairTarget
{
    private const float Rises = 0.16f, Sinks = 0.10f; // seconds
    private const float LeastBlow = 3; // units a second
    private const float Dazed = 0.16f; // seconds

    public SkinView? face;
    public float height = 1.5f;

    private Vector3 hole;
    private float up, staysUntil;
    private bool isOut;
    private int smile, pain, bruises;

    public bool IsHidden => !isOut && up <= 0;

    /// <summary>Up far enough to be struck.</summary>
    public bool IsOut => IsUp && up > 0.3f;

    protected override void OnStart()
    {
        hole = Object.Position;
        if (face is null) return;
        (smile, pain) = (Shape("smile"), Shape("pain"));
        Grin();
    }

    public void Rise(float stays) => (isOut, staysUntil) = (true, Time.Now + stays);
    public void Hide() => isOut = false;

    protected override void OnStep()
    {
        Get<StrikeTarget>()!.Enabled = IsOut;
        if (IsFollower)
        {
            up = 1 + (Object.Position.Y - hole.Y) / height;
            return;
        }
        if (isOut && Time.Now > staysUntil) isOut = false;
        up = Math.Clamp(up + World.StepSeconds / (isOut ? Rises : -Sinks), 0, 1);
        // he looks from side to side, and wobbles when he is struck
        float turn = IsUp ? MathF.Sin(Time.Now * 2.2f + hole.X) * 0.35f : MathF.Sin(Time.Now * 40) * 0.25f;
        Get<RigidBody>()!.MoveTo(hole + Vector3.UnitY * ((up * (2 - up) - 1) * height), Yaw.Turn(turn + MathF.PI));
        if (up <= 0 && IsUp) Grin();
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (IsOut && contact.RelativeVelocity.Length() >= LeastBlow) Count(contact.Point);
    }

    public override void Shot(Vector3 point, float seconds)
    {
        if (IsOut && seconds == 0) Count(point);
    }

    protected override void Fall()
    {
        base.Fall();
        staysUntil = Time.Now + Dazed;
        SoundManager.instance.OrNull()?.PlaySound(SoundManager.SoundType.Face, Object.Position);
        if (face is null) return;
        face.SetShape(smile, 0);
        face.SetShape(pain, 1);
        face.Bruises = Math.Min(2, ++bruises / 2);
    }

    private void Grin()
    {
        face?.SetShape(smile, 1);
        face?.SetShape(pain, 0);
    }

    private int Shape(string name) => Math.Max(0, face!.Skin.Mesh.BlendShapes.ToList().FindIndex(s => s.Name == name));
}
