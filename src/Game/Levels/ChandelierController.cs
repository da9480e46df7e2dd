namespace LastOrders;

/// <summary>A great lamp that hurts whoever it falls on, and whoever walks into it afterwards.</summary>
public sealed class ChandelierController : objectController, ISetOff
{
    public bool chandelierHasFell;

    /// <summary>What one sees of its rope, whose end comes down with it.</summary>
    public Rope? rope;

    /// <summary>Where fists find the rope, as long as the lamp hangs.</summary>
    public StrikeTarget? mark;

    /// <summary>They hold the rope up as long as the lamp pulls at it.</summary>
    public Collider[] rollers = [];

    /// <summary>Seconds after the first impact until it may break.</summary>
    public float timeToMakeItBreakable = 0.3f;

    /// <summary>Seconds for which its last strands hold: whoever strikes the rope has his back to the lamp, and shall see it fall.</summary>
    public float strandsHold = 1;

    /// <summary>As they give way.</summary>
    public AudioClip? creak;

    /// <summary>Whoever has struck its rope.</summary>
    internal PlayerBip? culprit;

    private readonly HashSet<Bipedal> below = []; // whom it has met on its way down

    public event Action? WasSetOff;

    public bool IsSetOff { get; private set; }

    /// <summary>While it hangs nothing breaks it.</summary>
    protected override void Init()
    {
        base.Init();
        breakable = false;
    }

    /// <summary>It or its rope is struck: that shakes it, and on its way down there are heads.</summary>
    public void SetOff()
    {
        if (IsSetOff || Get<RigidBody>() is not { IsKinematic: true } body) return;
        IsSetOff = true;
        if (mark.OrNull() is { } sight) sight.Enabled = false;
        CountKnock();
        WasSetOff?.Invoke();
        Run(GiveWay(body));
    }

    private IEnumerator<Wait> GiveWay(RigidBody body)
    {
        const float Jolts = 14, Tilt = 0.13f;  // radians a second, radians
        const float Heard = 60;                // units: all over the room
        SoundManager.instance.OrNull()?.PlaySound(creak, Object.Position, 1, 1, Heard, 0);
        var hung = Object.Rotation;
        for (float passed = 0; passed < strandsHold && body.IsKinematic; passed += Time.Delta)
        {
            Object.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, Tilt * passed / strandsHold * MathF.Sin(passed * Jolts)) * hung;
            yield return Wait.Frame;
        }
        enableHit = isFallHit = true;
        body.IsKinematic = false;
        DropRope();
    }

    /// <summary>
    /// It slips off its rollers, and comes to lie on the floor, for everybody: it minds nothing else, or it would hang over a railing on its way, across
    /// the faces of those who fight below.
    /// </summary>
    internal void DropRope()
    {
        if (mark.OrNull() is { } sight) sight.Enabled = false;
        if (rope.OrNull() is not { to: not null } loose) return;
        loose.Loosen();
        foreach (var roller in rollers)
        {
            roller.Enabled = false;
            loose.RemoveCollidableObject(roller);
        }
        loose.layers = 0;
        const float Wide = 80; // units
        var floor = new BoxCollider { Size = new(Wide, 1, Wide) };
        Scenes.Add(new SceneObject("rope's floor", floor) { LocalPosition = new(0, GameGlobeData.planeLevel - 0.5f, 0), Layer = Layers.Pane });
        loose.AddCollidableObject(floor);
    }

    public override void Knock()
    {
        strandsHold = 0; // whoever strikes the lamp itself looks at it
        if (Get<RigidBody>()!.IsKinematic) SetOff();
        else base.Knock();
    }

    public void MakeChandelierFall()
    {
        DropRope(); // a guest's lamp was set off elsewhere
        Run(ChandelierFallRoutine());
    }

    public IEnumerator<Wait> ChandelierFallRoutine()
    {
        Get<RigidBody>()!.IsKinematic = false;
        enableHit = canExplode = chandelierHasFell = true;
        Patience.Crash(Object);
        yield return Wait.Seconds(timeToMakeItBreakable);
        enableHit = breakable = true;
        isFallHit = false; // also if it lies on a table
    }

    /// <summary>It hurts people although nobody has thrown it, except those who lie on the floor already.</summary>
    protected override bool CanHurtCollidedCharacter(Bipedal enemy) => !enemy.isFallDown;

    protected override Blow BlowOf(Bipedal victim, HitFeedback feedback, Vector3 at)
    {
        var blow = base.BlowOf(victim, feedback, at);
        blow.Culprit = culprit.OrNull() ?? NearestPlayer();
        if (isFallHit) blow.Damage = victim.maxLife; // nobody gets up with a wagon wheel on his head
        return blow;
    }

    /// <summary>A shot or a whip doesn't say whose it was.</summary>
    private PlayerBip? NearestPlayer() =>
        GameManager.instance.OrNull()?.players.Where(Existence.Exists).MinBy(one => Vector3.Distance(one.GetRootPosition(), Object.Position));

    /// <summary>It never comes to rest as other things do.</summary>
    protected override void CheckIdleObject() { }

    protected override void OnCollideWithAnythingExceptEnemyAndPlayer(Contact contact)
    {
        base.OnCollideWithAnythingExceptEnemyAndPlayer(contact);
        Land();
    }

    /// <summary>Whoever stood below dampens the landing: nothing is heard of it, and it counts all the same.</summary>
    protected override void OnContactBegin(Contact contact)
    {
        if (isFallHit && Blow.SegmentOf(contact.Other)?.ownerBipedal.OrNull() is { } who && below.Add(who))
        {
            isHittingCharacter = false; // it falls on several at once
            if (who is PlayerBip player) GlanceOff(player);
        }
        base.OnContactBegin(contact);
        if (contact.Other.Object is { IsGround: true } or { Layer: Layers.Scene or Layers.PropsLayer }) Land();
    }

    /// <summary>Things don't hurt players; but it would lie on his head like a hat, with its spokes before his eyes.</summary>
    private void GlanceOff(PlayerBip player)
    {
        const float Aside = 4, Falls = 7;   // units a second
        const float Before = 1;             // units: nearer, its hub would pass his face
        foreach (var own in player.marionetteColliders)
            foreach (var part in Object.GetAllBelow<Collider>())
                if (own.Exists()) Physics.Ignore(own, part);
        if (Get<RigidBody>() is not { IsKinematic: false } body || player.playerHeadController.OrNull()?.Object is not { } head) return;
        var ahead = MathLib.Direction(head.Forward with { Y = 0 });
        body.Velocity = ahead * (Vector3.Dot(Object.Position - head.Position, ahead) > Before ? Aside : -Aside) - Vector3.UnitY * Falls;
    }

    private void Land()
    {
        if (chandelierHasFell || Get<RigidBody>() is not { IsKinematic: false }) return;
        ThingDeeds.SendChandelierFall(this);
        MakeChandelierFall();
    }
}

/// <summary>Lets the chandelier go when a thing or a body strikes it.</summary>
public sealed class ChandelierRope : Component
{
    public SceneObject? chandelierPrefab;

    /// <summary>Units a second below which it is no blow: people lean on a post.</summary>
    public float leastSpeed;

    protected override void OnContactBegin(Contact contact)
    {
        if (Conduit.IsGuest || !chandelierPrefab.Exists() || contact.RelativeVelocity.Length() < leastSpeed) return;
        var other = contact.OtherObject;
        bool isStrike = other.Layer == Layers.PropsLayer || other.Layer == Layers.EnemyRole || other.Layer == Layers.PlayerRole;
        if (!isStrike || other.Root == chandelierPrefab || chandelierPrefab.Get<ChandelierController>() is not { IsSetOff: false } lamp) return;
        lamp.culprit = other.Get<CWRigidBody>()?.ownerBipedal as PlayerBip ?? other.GetAbove<objectController>()?.Thrower.OrNull()?.playerBip;
        lamp.SetOff();
    }
}
