namespace LastOrders;

/// <summary>Either half of a nunchaku. Nobody clears one away while the other is in a hand, and the free hand takes the other.</summary>
public sealed class NunchakuController : TwoHanded
{
    public objectController? otherObjectController => other.OrNull()?.objectController;

    protected override bool CheckIfIsGrabbed() => isGrabbed || otherObjectController?.isGrabbed == true;
}

/// <summary>The chain between the halves only tears while two hands pull at it.</summary>
public sealed class NunchakuJointController : Component
{
    /// <summary>N.</summary>
    public float jointBreakForce = 2500;

    protected override void OnStep()
    {
        if (Get<FlyingEnd>() is not { Chain: { IsTorn: false } chain } end) return;
        bool isPulled = end.Handle?.IsGrabbed == true && Get<GrabbableEntity>()?.IsGrabbed == true;
        float strength = isPulled ? jointBreakForce : float.PositiveInfinity;
        if (chain.Strength != strength) chain.Strength = strength;
    }
}

/// <summary>The flying half hurts, until so many blows have worn its chain through.</summary>
public sealed class NunchakuDamage : DamageEnemyOnCollide
{
    public int hitsToBreak = 25;

    protected override void OnFrame()
    {
        if (hitsOnEnemy == hitsToBreak && !GameGlobeData.GetWeaponsModeOn() && Get<FlyingEnd>()?.Chain is { IsTorn: false } chain) chain.Tear();
    }
}
