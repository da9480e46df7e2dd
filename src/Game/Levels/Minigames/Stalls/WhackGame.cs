namespace LastOrders;

/// <summary>
/// Who looks out of the holes, and when. While nobody plays, one of them does now and then; hitting him begins the game. They get
/// quicker, and when time is up all of them come out to laugh.
/// </summary>
public sealed class WhackGame : Component
{
    private const float Between = 2.6f, Shows = 1.8f; // seconds while nobody plays
    private const float First = 0.72f, Last = 0.40f, Stays = 1, StaysLast = 0.64f;

    public required MinigameControlComponent game;
    public required WhackTarget[] heads;

    /// <summary>Told when somebody is struck who is worth less than nothing.</summary>
    public AudioClip? shame;

    private readonly List<int> free = [];
    private float next, began;
    private int latest = -1;

    protected override void OnStart()
    {
        next = Time.Now + 1;
        foreach (var worth in heads.SelectMany(static head => head.Worth).Where(static worth => worth.scoreValue < 0))
            worth.activateEvents.Add(() => SoundManager.instance.OrNull()?.playSound(shame, Object.Position, 0.9f));
        game.StartGame.Add(() => began = Time.Now);
        game.WinGame.Add(() => After(static head => head.Hide()));
        game.LoseGame.Add(() => After(static head => head.Rise(2.8f)));
    }

    protected override void OnFrame()
    {
        if (Time.Now < next || Conduit.IsGuest) return;
        float hurry = game.IsPlaying ? Math.Clamp((Time.Now - began) / (game.timeLimitComponent?.delay ?? 20), 0, 1) : 0;
        next = Time.Now + (game.IsPlaying ? float.Lerp(First, Last, hurry) : Between);
        free.Clear();
        for (int i = 0; i < heads.Length; i++) if (heads[i].IsHidden && i != latest) free.Add(i);
        if (free.Count == 0) return;
        latest = Chance.Pick(free);
        if (game.IsPlaying && heads[latest].Worth[0].scoreValue < 0 && Chance.Of(0.4f)) latest = Chance.Pick(free);
        heads[latest].Rise(game.IsPlaying ? float.Lerp(Stays, StaysLast, hurry) : Shows);
    }

    private void After(Action<WhackTarget> last)
    {
        foreach (var head in heads) last(head);
        next = Time.Now + 4.5f;
    }
}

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
        if (IsHidden && IsUp && Object.Position.Y <= hole.Y - height) return; // nobody has to be told of who isn't there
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
