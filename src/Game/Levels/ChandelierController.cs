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

    /// <summary>Whoever has struck its rope.</summary>
    internal PlayerBip? culprit;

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
        IsSetOff = enableHit = true;
        body.IsKinematic = false;
        DropRope();
        CountKnock();
        WasSetOff?.Invoke();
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
    }

    /// <summary>It hurts people although nobody has thrown it, except those who lie on the floor already.</summary>
    protected override bool CanHurtCollidedCharacter(Bipedal enemy) => !enemy.isFallDown;

    protected override Blow BlowOf(Bipedal victim, HitFeedback feedback, Vector3 at)
    {
        var blow = base.BlowOf(victim, feedback, at);
        blow.Culprit = culprit.OrNull() ?? NearestPlayer();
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
        base.OnContactBegin(contact);
        if (contact.Other.Object is { IsGround: true } or { Layer: Layers.Scene or Layers.PropsLayer }) Land();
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
        if (GameGlobeData.IsGuest || !chandelierPrefab.Exists() || contact.RelativeVelocity.Length() < leastSpeed) return;
        var other = contact.OtherObject;
        bool isStrike = other.Layer == Layers.PropsLayer || other.Layer == Layers.EnemyRole || other.Layer == Layers.PlayerRole;
        if (!isStrike || other.Root == chandelierPrefab || chandelierPrefab.Get<ChandelierController>() is not { IsSetOff: false } lamp) return;
        lamp.culprit = other.Get<CWRigidBody>()?.ownerBipedal as PlayerBip ?? other.GetAbove<objectController>()?.Thrower.OrNull()?.playerBip;
        lamp.SetOff();
    }
}
