namespace LastOrders;

/// <summary>Held against somebody's head or thrown over it, it comes down over it.</summary>
[Heeds(Layers.EnemyRole)]
public abstract class OverTheHead : CharacterProp
{
    private objectController thing = null!;

    /// <summary>It goes over any hat.</summary>
    protected override int Room => int.MaxValue;

    /// <summary>What somebody does who has it on.</summary>
    public required OverTheHeadReactionData reaction;

    protected OverTheHead() : base(PropLocation.LocationEnum.Hat) => attachTypes = AttachType.Enemy;

    protected override void OnCreated()
    {
        base.OnCreated();
        thing = Get<objectController>()!;
    }

    /// <summary>A head in the opening, while the can is in a hand or in the air.</summary>
    protected override void OnTriggerEnter(Collider other)
    {
        if (!thing.enableHit || other.Object.Layer != Layers.EnemyRole) return;
        if (other.Object.Get<CWRigidBody>() is { bodyName: "head", ownerBipedal: EnemyBip { isNetworked: false } enemy }) PutOver(enemy);
    }

    /// <summary>On the peer where the wearer lives he reacts to it. Other peers are told that he wears it, and when he is rid of it.</summary>
    public override void OnEnemyWear()
    {
        if (currentCharacter.OrNull() is not EnemyBip enemy) return;
        if (enemy.isNetworked) AttachToWearPoint(reaction.PlaceOn(enemy));
        else PutOver(enemy);
    }

    private void PutOver(EnemyBip enemy)
    {
        if (!enemy.Object.IsActive) enemy.WakeUp();
        enemy.PlayReaction(reaction, thing);
        if (!enemy.reactionSystem.compareWithCurrentReaction(reaction) || Object.Parent is null) return;
        ThingDeeds.SendBipedalPropWear(enemy, this);
        IsOn();
        WasUsed();
    }

    protected override void HangOn(SceneObject point)
    {
        reaction.PutOn(thing, point);
        IsOn();
    }

    /// <summary>No blow knocks it off at a peer who was only told of it.</summary>
    public override void TakeItOff() { }

    public override void ResetProp()
    {
        var wearer = currentCharacter;
        base.ResetProp();
        if (wearer.OrNull() is EnemyBip enemy) reaction.TakeOff(enemy, thing);
        WasUsed();
    }

    protected virtual void IsOn() { }
    protected virtual void WasUsed() { }
}

/// <summary>Once: afterwards it is only a can.</summary>
public sealed class TrashCan : OverTheHead
{
    protected override void IsOn()
    {
        Get<ActivatePhysicsLookingAt>()?.Destroy(); // what is still in it stays there
        if (Object.Parent is { } crown && crown.Root.GetBelow<Bipedal>() is { } wearer) Object.Add(new HairBelow(wearer, crown.LocalPosition.Y));
    }

    protected override void WasUsed()
    {
        Layers.Put(Object, Layers.PropsLayer);
        Destroy();
    }
}

/// <summary>As often as one likes.</summary>
public sealed class Lifebuoy : OverTheHead;

/// <summary>Turned over, it loses what is in it, piece by piece.</summary>
public sealed class ActivatePhysicsLookingAt : Component, ISetOff
{
    /// <summary>How far it has to be turned: 1 is upside down.</summary>
    public float dotProductBetweenLocalUpAndGlobalDownRequired = 0.4f;

    /// <summary>The litter in it. It gets bodies of its own only when it falls out.</summary>
    public List<SceneObject> objects = [];

    public AudioClip[] groundHitSounds = [];

    public event Action? WasSetOff;

    /// <summary>Nothing is in it any more.</summary>
    public bool IsSetOff { get; private set; }

    protected override void OnStart() => objects = [.. objects.OrderByDescending(static thing => thing.Position.Y)];

    protected override void OnStep()
    {
        if (IsSetOff || -Object.Up.Y < dotProductBetweenLocalUpAndGlobalDownRequired) return;
        SetOff();
        WasSetOff?.Invoke();
    }

    public void SetOff()
    {
        if (IsSetOff) return;
        IsSetOff = true;
        Run(ActivatePhysics());
    }

    private IEnumerator<Wait> ActivatePhysics()
    {
        var own = Get<RigidBody>()!;
        var speed = own.Velocity;
        foreach (var thing in objects)
        {
            if (!thing.Exists()) continue;
            thing.SetParent(null);
            if (thing.Get<MeshView>()?.Mesh is { } mesh) thing.Add(new BoxCollider { Center = mesh.Bounds.Center, Size = mesh.Bounds.Size * 0.8f });
            thing.Layer = Layers.Debris;
            // no faster than the can: snatched up, that strikes it so hard that it would fly through the walls
            thing.Add(new RigidBody { Mass = Whim.Range(1, 4), MaxSpeed = own.MaxSpeed, RollingResistance = 10 }).Velocity = speed;
            thing.Add(new Fragment { groundHitSounds = groundHitSounds });
            yield return Wait.Seconds(Whim.Range(0.02f, 0.1f));
        }
    }
}

/// <summary>A place to be sick into, for those who make it there. The first one is a stunt.</summary>
public sealed class OverSideCollider : Component
{
    private bool wasHit;

    protected override void OnParticleHit(SceneObject other)
    {
        if (wasHit || !other.IsVomit) return;
        wasHit = true;
        DiscoveryManager.DiscoveryFound(DiscoveryID.Headz, whose: PlayerBip.WhoMoved(other));
    }
}
