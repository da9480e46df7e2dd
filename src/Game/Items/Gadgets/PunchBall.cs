namespace LastOrders;

/// <summary>
/// Hangs from a board and rattles against it when it is struck; its machine counts how hard that was. Fists, feet, bottles and people
/// who fly into it all count, but only from the front: any other blow makes it rattle. In company whoever struck knows how
/// hard, and the host shows it to everybody.
/// </summary>
public sealed class PunchBall : EntityEventListener, IDamageable
{
    public const int Most = 999;

    /// <summary>What its machine shows, and the lamps beside its sorts of punchers, the weakest first.</summary>
    public required TextView figures, best;
    public required View[] lamps;

    public AudioClip[] thuds = [], ticks = [];
    public AudioClip? record, weak, strong;

    private const string Key = "ZUP_PUNCH_BEST";
    private const float Least = 4;                         // units a second
    private const float Strong = 30;                       // that many of a fist are more than anybody has
    private const float RunUp = 0.6f, PerLevel = 2.5f;     // share of his speed; units a second
    private const float OfThings = 0.85f;                  // what is swung is faster than the fist that swings it
    private const float Springs = 260, Slows = 1.9f, Widest = 0.82f, Bounces = 0.86f; // a second², a second, radians, share
    private const float Counts = 1.3f, Shows = 7;          // seconds
    private const float Hook = 0.25f;                      // share of a fist's speed that has to go into the board
    private const float Brushed = 6;                       // radians a second
    private const float Unsure = 0.02f;                    // nobody strikes twice alike
    private static readonly Vector3 Lit = new(4, 0.45f, 0.1f);

    private Quaternion hangs;
    private float angle, speed, struckAt = float.NegativeInfinity, heardAt, metAt;
    private int ticked;
    private bool isCounted = true;

    /// <summary>Points of the last blow, and the most that this bar has ever seen; a guest sees his host's.</summary>
    public int Points { get; private set; }

    /// <inheritdoc cref="Points"/>
    public int Best { get; private set; }

    private bool IsCounting => !isCounted && Time.Now < struckAt + Counts;
    private Vector3 Into => Vector3.Transform(-Vector3.UnitZ, hangs);

    protected override void OnStart()
    {
        hangs = Object.Rotation;
        if (!GameGlobeData.IsGuest) Best = Preferences.GetInt(Key, 0, 0, Most);
        Show();
    }

    protected override void OnStep()
    {
        if (angle != 0 || speed != 0) Rattle();
        if (isCounted && Time.Now < struckAt + Shows) return;
        Count();
    }

    private void Rattle()
    {
        speed -= (MathF.Sin(angle) * Springs + speed * Slows) * World.StepSeconds;
        angle += speed * World.StepSeconds;
        if (MathF.Abs(angle) > Widest)
        {
            angle = MathF.CopySign(Widest, angle);
            speed *= -Bounces;
            if (Time.Now > heardAt + 0.06f) Sound(thuds, 0.1f + MathF.Abs(speed) * 0.02f);
            heardAt = Time.Now;
        }
        if (MathF.Abs(angle) < 0.01f && MathF.Abs(speed) < 0.15f) (angle, speed) = (0, 0);
        Get<RigidBody>()!.MoveTo(Object.Position, hangs * Quaternion.CreateFromAxisAngle(Vector3.UnitX, angle));
    }

    /// <summary>The figures run up to what it was, and the last lamp that lights says it in words.</summary>
    private void Count()
    {
        float share = Math.Clamp((Time.Now - struckAt) / Counts, 0, 1);
        if (Time.Now >= struckAt + Shows)
        {
            (Points, struckAt) = (0, float.PositiveInfinity);
            Show();
            return;
        }
        int now = (int)(Points * (1 - (1 - share) * (1 - share)));
        figures.Text = $"{now:000}";
        int lit = Sort(now);
        Light(lit);
        if (lit != ticked) Sound(ticks, 0.7f);
        ticked = lit;
        if (share < 1) return;
        isCounted = true;
        bool isBest = Points > Best;
        if (isBest) Best = Points;
        if (isBest && !GameGlobeData.IsGuest) Preferences.Set(Key, Best);
        best.Text = $"BEST {Best:000}";
        SoundManager.instance.OrNull()?.playSound(Sort(Points) == 0 ? weak : Sort(Points) >= lamps.Length - 2 ? strong : isBest ? record : null,
            Object.Position, 0.8f);
    }

    /// <summary>Which lamp is his.</summary>
    private int Sort(int points) => Math.Min(lamps.Length - 1, points * lamps.Length / (Most + 1));

    private void Show()
    {
        figures.Text = "---";
        best.Text = Best == 0 ? "TRY ME" : $"BEST {Best:000}";
        Light(-1);
    }

    private void Light(int lamp)
    {
        for (int i = 0; i < lamps.Length; i++) lamps[i].OwnMaterial().Glow = i == lamp ? Lit : default;
    }

    /// <summary>Limbs have nothing that deals damage to things: how fast they are is known here.</summary>
    protected override void OnContactBegin(Contact contact)
    {
        if (contact.OtherBody is not { IsKinematic: false } body || body.Get<DamageDealer>() is { Enabled: true }) return;
        var hand = body.Get<HandPoint>();
        if (hand is null && speed != 0) return; // the ball strikes it
        var velocity = hand is null ? Into * contact.RelativeVelocity.Length() : Driven(Strength(hand)); // what has met it is on its way back already
        var record = new Damage(velocity, 1, Damage.DamageType.Hit, hand is null ? Damage.SourceType.Item : Damage.SourceType.Player,
            Damage.SourceType.Environment, contact.Point, Element.None, velocity)
        { by = hand?.ownerPlayer };
        if (Get<DamageReceiver>()!.TryReceiveDamage(record) == Damage.DamageResult.Failure && velocity.Length() > Least) speed = -Brushed;
        else if (metAt == Time.Now)
            hand?.Feel(contact, new() { force = hand.GetAttackForce(), damage = hand.GetAttackDamage(), worldPos = contact.Point });
    }

    /// <summary>A swing by somebody who stands close comes from the side, and drives the ball into its board all the same.</summary>
    private Vector3 Driven(Vector3 blow) => Vector3.Dot(blow, Into) > Hook * blow.Length() ? Into * blow.Length() : blow;

    /// <summary>A run-up counts, and so does a potion that makes him strong.</summary>
    private static Vector3 Strength(HandPoint hand)
    {
        float speed = hand.handVelocity.Length();
        if (speed < Least || hand.ownerPlayer.OrNull() is not { } boxer) return hand.handVelocity;
        var way = hand.handVelocity / speed;
        float runs = boxer.getBodyByName("torso") is { } torso ? Math.Max(0, Vector3.Dot(torso.getCMVelocity(), way)) : 0;
        return way * (speed + runs * RunUp + boxer.playerStrengthLevel * PerLevel);
    }

    public void ReceiveDamage(Damage damage)
    {
        if (damage.damageValue <= 0) return; // too soon
        float hard = damage.impactVelocity.Length() * (damage.dealerSourceType == Damage.SourceType.Item ? OfThings : 1);
        speed = -MathF.Min(40, 8 + hard);
        if (IsCounting) return;
        metAt = Time.Now;
        Sound(thuds, 1);
        bool isShared = entity is { IsAttached: true }, isOwner = entity is not { IsOwner: false };
        if (damage.by.OrNull() is { } boxer ? boxer.isNetworked : !isOwner) return;
        float share = Math.Clamp((hard - Least) / (Strong - Least), 0, 1);
        int points = Math.Clamp((int)((share + Whim.Range(-Unsure, Unsure)) * Most), 1, Most);
        if (isShared) BaseItemEventControllerRandomIndex.Post(entity, points);
        if (isOwner) Begin(points);
    }

    private void Begin(int points) => (Points, struckAt, isCounted, ticked) = (points, Time.Now, false, -1);

    /// <summary>A guest's blow counts unless another one is being counted. What the host says holds.</summary>
    public override void OnEvent(BaseItemEventControllerRandomIndex received)
    {
        if (received.IsFromSelf || !received.IsFromHost && (entity is not { IsOwner: true } || IsCounting)) return;
        if (received.Index < 0)
        {
            if (!received.IsFromHost) return;
            Best = Math.Min(Most, -received.Index);
            Show();
            return;
        }
        int points = Math.Clamp(received.Index, 1, Most);
        if (speed == 0) speed = -MathF.Min(40, 8 + Strong * points / Most); // here his fist may have missed it
        Begin(points);
        if (!received.IsFromHost) BaseItemEventControllerRandomIndex.Post(entity, points);
    }

    /// <summary>Whoever comes late reads the best, told as less than nothing.</summary>
    protected internal override void Met(Connection newcomer)
    {
        if (Best == 0) return;
        var told = BaseItemEventControllerRandomIndex.Create(entity);
        (told.Index, told.TargetConnection) = (-Best, newcomer);
        told.Send();
    }

    public void ReceiveDamage(int val) { }
    public void ReceiveDamage(Vector3 force, int damage) { }
    public void ReceiveDamage(int damage, EffectInstance modifierData) { }

    private void Sound(AudioClip[] clips, float volume)
    {
        if (clips.Length > 0) SoundManager.instance.OrNull()?.playSound(Takes.Another(clips), Object.Position, Math.Min(1, volume));
    }
}
