namespace LastOrders;

/// <summary>A great lamp that hurts whoever it falls on, and whoever walks into it afterwards.</summary>
public sealed class ChandelierController : objectController
{
    public bool chandelierHasFell;

    /// <summary>What one sees of its rope, whose end comes down with it.</summary>
    public Rope? rope;

    /// <summary>Seconds after the first impact until it may break.</summary>
    public float timeToMakeItBreakable = 0.3f;

    /// <summary>While it hangs nothing breaks it.</summary>
    protected override void Init()
    {
        base.Init();
        breakable = false;
    }

    /// <summary>It or its rope is struck: that shakes it, and on its way down there are heads. The host says when it falls.</summary>
    public void LetGo()
    {
        if (GameGlobeData.IsGuest || Get<RigidBody>() is not { IsKinematic: true } body) return;
        body.IsKinematic = false;
        enableHit = true;
        rope.OrNull()?.Loosen();
        CountKnock();
    }

    public override void Knock()
    {
        if (Get<RigidBody>()!.IsKinematic) LetGo();
        else base.Knock();
    }

    public void MakeChandelierFall() => Run(ChandelierFallRoutine());

    public IEnumerator<Wait> ChandelierFallRoutine()
    {
        Get<RigidBody>()!.IsKinematic = false;
        enableHit = canExplode = chandelierHasFell = true;
        rope.OrNull()?.Loosen();
        yield return Wait.Seconds(timeToMakeItBreakable);
        enableHit = breakable = true;
    }

    /// <summary>It hurts people although nobody has thrown it, except those who lie on the floor already.</summary>
    protected override bool CanHurtCollidedCharacter(Bipedal enemy) => !enemy.isFallDown;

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
        GameManager.instance.OrNull()?.SendChandelierFall(this);
        MakeChandelierFall();
    }
}

/// <summary>Lets the chandelier go when a thing or a body strikes it.</summary>
public sealed class ChandelierRope : Component
{
    public SceneObject? chandelierPrefab;

    protected override void OnContactBegin(Contact contact)
    {
        if (!chandelierPrefab.Exists()) return;
        var other = contact.OtherObject;
        bool isStrike = other.Layer == Layers.PropsLayer || other.Layer == Layers.EnemyRole || other.Layer == Layers.PlayerRole;
        if (isStrike && other.Root != chandelierPrefab) chandelierPrefab.Get<ChandelierController>()!.LetGo();
    }
}
