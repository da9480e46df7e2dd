namespace LastOrders;

/// <summary>Breaks an item into its pieces when one of the item's events asks for it.</summary>
public class BreakingComponent : ItemComponent
{
    /// <summary>N·s for each piece.</summary>
    public float explosionForce = 5;

    public bool destroySelf = true;

    /// <summary>All pieces fly this way; otherwise from the middle of the pieces to the item.</summary>
    public bool useDirectionForce;

    public Vector3 directionForce;

    /// <summary>Hidden below the item; its children are the pieces.</summary>
    public SceneObject? fragmentContainer;

    private bool isBroken;

    public override void ActivateComponent(bool fromNetwork)
    {
        base.ActivateComponent(fromNetwork);
        if (isBroken) return;
        isBroken = true;
        Explode();
    }

    public void Explode() => Explode(Vector3.Zero);

    public virtual void Explode(Vector3 force)
    {
        if (fragmentContainer is { } container) ExplodeFragments(container);
        if (destroySelf) Object.Destroy();
    }

    private void ExplodeFragments(SceneObject container)
    {
        var away = Object.Position - container.Position;
        var push = useDirectionForce ? directionForce : away == default ? away : Vector3.Normalize(away);
        container.SetActive(true);
        container.SetParent(null);
        foreach (var piece in container.Children.ToArray())
        {
            piece.Add(new DestroyFragmentOnSceneLoad());
            piece.SetParent(null);
            piece.Get<RigidBody>()?.AddImpulse(push * explosionForce);
        }
    }
}

/// <summary>Breaks when it falls to the floor fast enough.</summary>
public sealed class BreakOnHitFloor : Component
{
    /// <summary>Units a second.</summary>
    public float minVelocityToDestroy;

    private objectController? controller;

    protected override void OnCreated()
    {
        controller = Get<objectController>()!;
        controller.collisionGameplayEvent += OnTouched;
    }

    private void OnTouched(Contact contact)
    {
        var thing = controller!;
        if (contact.RelativeVelocity.Length() <= minVelocityToDestroy || thing.isExploding || !thing.breakable || thing.isGrabbed) return;
        if (!contact.Other.Object.IsGround || contact.Own.Object.Tag == "propsbt") return;
        (thing.isFallHit, thing.isExploding) = (false, true);
        foreach (var chain in Object.GetAllBelow<VerletChain>()) chain.breakChains();
        foreach (var rope in Scenes.FindAll<Rope>())
            if (rope.from.To == Object || rope.to?.To == Object) rope.Tear();    // its pieces don't hang there
        thing.ExplodeActivate(contact);
    }
}

/// <summary>Breaks at the first strike that counts.</summary>
public sealed class BreakOnHitLayer : DamageOnHitLayer
{
    protected override bool ShouldDealDamage(Contact contact) =>
        base.ShouldDealDamage(contact) && Evidence.IsOursToTell(contact.OtherBody, Object.Position);

    protected override int GetDamageVal(Contact contact) => 100_000;
}

/// <summary>Breaks the breakable things that it strikes: a chair sweeps a table clean.</summary>
public sealed class BreakThingsOnCollision : Component
{
    private const float CalmAtStart = 5;

    public uint layersToDestroy = Layers.Mask(Layers.PropsLayer);
    public bool ExplodeOnCollide = true;

    /// <summary>Units a second.</summary>
    public float minHitForce = 5;

    private objectController? objController;

    protected override void OnStart() => objController = Get<objectController>();

    protected override void OnContactBegin(Contact contact)
    {
        if (!ExplodeOnCollide || Time.SinceSceneLoad <= CalmAtStart || objController is { enableHit: false }) return;
        var other = contact.OtherObject;
        float speed = contact.RelativeVelocity.Length();
        if (!ZUPUtils.InLayerMask(other, layersToDestroy) || speed <= minHitForce) return;
        if (other.Get<objectController>() is not { breakable: true, breakableByObject: true } thing) return;
        if (thing.exploderSpeed <= speed && !thing.ignoreCollisionsWith.Contains(Object)) thing.ExplodeActivate(null);
    }
}

/// <summary>A simple thing that turns into a handful of others when it hits the ground.</summary>
public sealed class BreakIntoFragments : Component
{
    /// <summary>One is picked for each piece.</summary>
    public Template[] randomFragments = [];

    /// <summary>Only what has this tag breaks it; empty for anything.</summary>
    public string tagToBreakOnHit = "ground";

    public int count;

    /// <summary>After a knock that leaves it whole it looks for its rest again, this often (seconds).</summary>
    public bool restsAgain;

    public float timeToStatic = 1;

    private bool isBroken;      // it may meet two floors at once

    protected override void OnStart() => Run(SetStatic());

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.OtherObject.Tag == Object.Tag) return;
        if (tagToBreakOnHit == "" || contact.OtherObject.Tag == tagToBreakOnHit) DestroyAndCreateFragments();
        else if (restsAgain) Run(SetStatic());
    }

    /// <summary>Over as soon as it lies still: whoever waits for that waits for this.</summary>
    public IEnumerator<Wait> SetStatic()
    {
        var body = Get<RigidBody>();
        do yield return Wait.Seconds(timeToStatic);
        while (body.OrNull()?.Velocity.Length() > 0.1f);
    }

    public void DestroyAndCreateFragments()
    {
        if (isBroken) return;
        isBroken = true;
        for (int i = 0; i < count && randomFragments.Length > 0; i++)
        {
            var turn = Quaternion.CreateFromYawPitchRoll(Chance.Range(0, MathF.Tau), Chance.Range(0, MathF.Tau), Chance.Range(0, MathF.Tau));
            var aside = InsideSphere();
            Conduit.Spawn(Chance.Pick(randomFragments), Object.Position + aside with { Y = MathF.Abs(aside.Y) }, turn); // not into the floor
        }
        StopAll();
        Object.Destroy();
    }

    private static Vector3 InsideSphere()
    {
        Vector3 point;
        do point = new(Chance.Range(-1, 1f), Chance.Range(-1, 1f), Chance.Range(-1, 1f));
        while (point.LengthSquared() > 1);
        return point;
    }
}

/// <summary>What lies behind a pane can be touched only once it is broken.</summary>
public sealed class EnableCollidersOnBreak : Component
{
    public Collider[] collidersToEnable = [];

    protected override void OnStart()
    {
        Get<StaticDestructibleObject>()!.onStaticDestructibleExplode += OnBreak;
        SetCollidersEnabled(false);
    }

    public void OnBreak() => SetCollidersEnabled(true);

    public void SetCollidersEnabled(bool val)
    {
        foreach (var collider in collidersToEnable) collider.Enabled = val;
    }
}
