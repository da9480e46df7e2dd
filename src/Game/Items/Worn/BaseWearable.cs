namespace LastOrders;

/// <summary>A point of a body where something can be worn.</summary>
public sealed class PropLocation : Component
{
    public enum LocationEnum { Hat, Face, Mouth, Eyes, BigCigarMP, Nose, OffsetFromCamera }

    public LocationEnum Location;

    /// <summary>The one of a body.</summary>
    public static SceneObject? On(Bipedal body, LocationEnum location) =>
        body.Object.Root.GetAllBelow<PropLocation>(inactive: true).Find(point => point.Location == location)?.Object;

    /// <summary>Hangs a thing there: what its model calls its wear point comes to lie on this one.</summary>
    /// <param name="scale">Its own, beside that of the head.</param>
    public static void Hang(SceneObject thing, SceneObject point, Vector3 scale, bool upsideDown = false)
    {
        var fit = thing.Child("marker.wear");
        point.Add(thing);
        thing.LocalScale = scale;
        var turn = Quaternion.Conjugate(fit?.LocalRotation ?? Quaternion.Identity);
        if (upsideDown) turn = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.PI) * turn;
        (thing.LocalRotation, thing.LocalPosition) = (turn, -Vector3.Transform((fit?.LocalPosition ?? default) * scale, turn));
    }
}

/// <summary>How a thing lies on the point where it is worn.</summary>
public record struct PropWearTransform(Vector3 position, Quaternion rotation, Vector3 scale, bool keepGlobalScale = false);

/// <summary>
/// Something that is put on: brought to the player's own head, or touching a patron's. It goes along with the head, may have a magic
/// in it, and comes off when it is pulled, or knocked off. Each kind says where on the head it sits.
/// </summary>
[Heeds(Layers.PropsCollisionOnly)]
public abstract class BaseWearable : Component
{
    [Flags] public enum AttachType { None = 0, Player = 1, Enemy = 2, Everything = -1 }

    private const float Near = 0.9f; // units from where a head would have it
    private const float MagicPause = 60; // seconds

    /// <summary>Real seconds in which it can't be put on again.</summary>
    protected virtual float CoolDown => 2;

    /// <summary>So many things of this kind go on one place of a head; one more stays in the hand.</summary>
    protected virtual int Room => 1;

    public AttachType attachTypes = AttachType.Everything;
    public bool attachMultipleTimes = true, canWear = true;

    /// <summary>For the player who wears it, if he plays alone, and once a minute: or he could never lose.</summary>
    public MagicBase? magic;

    /// <summary>Pulled farther than this from where it sits, it comes off.</summary>
    public float minDistanceToRemove = 1;

    /// <summary>For kinds that lie otherwise than the model says.</summary>
    public PropWearTransform wearParameters = new(default, Quaternion.Identity, Vector3.One);

    /// <summary>As it comes to sit on somebody.</summary>
    public AudioClip? wearSound;

    private static readonly List<BaseWearable> worn = [];

    private Vector3 originalScale;
    private bool _alreadyAttached, _canAttachAgainOnEnemy = true;
    private SceneObject? _attachedBodyPart;
    private bool passes;
    private float takenOffAt = float.NegativeInfinity, magicRests = float.NegativeInfinity;

    static BaseWearable() => World.OnFresh(worn.Clear);

    public bool isBeingWorn { get; private set; }

    /// <summary>Where it sits.</summary>
    public SceneObject? PlacePosition { get; private set; }

    /// <summary>Whoever wears it.</summary>
    public Bipedal? currentCharacter { get; private set; }

    public bool IsOnCooldown => Time.RealNow < takenOffAt + CoolDown;

    /// <summary>The hand that holds it; none while it is free.</summary>
    protected abstract EntityGrabber? Hand { get; }

    /// <summary>The hand's button is down: it is meant for somebody.</summary>
    protected abstract bool IsOffered { get; }

    /// <summary>What somebody has on, the latest last.</summary>
    public static IEnumerable<BaseWearable> Of(Bipedal body) => worn.Where(thing => thing.Exists() && thing.currentCharacter == body);

    /// <summary>The latest of a kind that somebody has on; may be asked in every frame.</summary>
    public static T? Latest<T>(Bipedal body) where T : BaseWearable
    {
        for (int i = worn.Count - 1; i >= 0; i--)
            if (worn[i] is T thing && thing.Exists() && thing.currentCharacter == body) return thing;
        return null;
    }

    /// <summary>
    /// Somebody has just come who hasn't seen what was put on, nor who has lost his hat. Each peer tells of its own player, the host also of patrons.
    /// </summary>
    public static void TellAll()
    {
        foreach (var thing in worn)
        {
            if (thing.Exists() && thing.currentCharacter is { isNetworked: false } wearer)
                ThingDeeds.SendBipedalPropWear(wearer, thing);
        }
        foreach (var person in Bipedal.Known)
            if (person is { isNetworked: false, hat.IsOn: false })
                ThingDeeds.SendBipedalPropPickOff(person, null);
    }

    /// <summary>What else sits there, the latest last.</summary>
    protected IEnumerable<BaseWearable> Beside(SceneObject point) => worn.Where(thing => thing != this && thing.Exists() && thing.PlacePosition == point);

    /// <summary>Puts it on the player who is its user.</summary>
    public abstract void OnPlayerWear();

    /// <inheritdoc cref="OnPlayerWear"/>
    public abstract void OnEnemyWear();

    /// <summary>Who lies there is seen from outside: it goes from before his eyes onto his body.</summary>
    public abstract void SwitchPropPositionOnDeath();

    /// <summary>And back.</summary>
    public abstract void SwitchPropPositionOnStand();

    public void SetPropUser(Bipedal? character) => currentCharacter = character ?? currentCharacter;

    public virtual bool CanBeWorn(CWRigidBody? bodyPart) =>
        bodyPart is null or { bodyName: "head" } && canWear && (attachMultipleTimes || !_alreadyAttached);

    protected virtual bool ShouldTakeOffByDistance() => isBeingWorn && PlacePosition.Exists() && Hand.Exists()
        && currentCharacter is { isNetworked: false } && Vector3.Distance(PlacePosition.Position, Object.Position) > minDistanceToRemove;

    protected override void OnCreated() => originalScale = Object.Scale;

    protected override void OnLateFrame()
    {
        if (ShouldTakeOffByDistance()) TakeItOff();
        if (_canAttachAgainOnEnemy || _attachedBodyPart is null) return;
        if (_attachedBodyPart.Exists() && Vector3.Distance(_attachedBodyPart.Position, Object.Position) < minDistanceToRemove + 1) return;
        (_canAttachAgainOnEnemy, _attachedBodyPart) = (true, null);
    }

    protected override void OnDestroyed()
    {
        if (isBeingWorn) Forget();
    }

    /// <summary>Brought to the player's own head.</summary>
    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.Layer != Layers.PropsCollisionOnly || !other.Object.Has<HeadTrigger>() || isBeingWorn) return;
        if (!attachTypes.HasFlag(AttachType.Player) || !CanBeWorn(null) || IsOnCooldown) return;
        if (other.Object.GetAbove<PlayerControllerNetwork>()?.OwnerPlayer.OrNull() is { isNetworked: false } player) PutOn(player);
    }

    /// <summary>On this game's own player.</summary>
    public void PutOn(PlayerBip player)
    {
        (currentCharacter, _alreadyAttached) = (player, true);
        OnPlayerWear();
        if (!isBeingWorn) return;
        ThingDeeds.SendBipedalPropWear(player, this);
        player.OnPlayerDeath += SwitchPropPositionOnDeath;
        player.OnPlayerRevive += SwitchPropPositionOnStand;
        SceneLoader.Instance.OnLoadEvent.Add(TakeItOff);
    }

    /// <summary>Offered, it passes arms and shoulders, and finds the head that it is near.</summary>
    protected override void OnStep()
    {
        if (isBeingWorn || passes == IsOffered && !passes) return;
        if (passes != IsOffered)
        {
            passes = IsOffered;
            Layers.Put(Object, passes ? Layers.Darts : Layers.PropsLayer);
        }
        if (!passes || !attachTypes.HasFlag(AttachType.Enemy)) return;
        var at = (Object.Child("marker.wear") ?? Object).Position;
        foreach (var person in Bipedal.Known)
            if (person is { isNetworked: false, hatPoint: { } crown } enemy and not PlayerBip && Vector3.Distance(crown.Position, at) < Near) Offer(enemy);
    }

    /// <summary>Held against somebody's head.</summary>
    protected override void OnContactBegin(Contact contact)
    {
        if (!isBeingWorn && attachTypes.HasFlag(AttachType.Enemy)
            && contact.OtherObject.Get<CWRigidBody>() is { ownerBipedal: Bipedal { isNetworked: false } enemy and not PlayerBip } segment
            && CanBeWorn(segment)) Offer(enemy);
    }

    private void Offer(Bipedal enemy)
    {
        if (isBeingWorn || !_canAttachAgainOnEnemy || !CanBeWorn(null)) return;
        (_alreadyAttached, _canAttachAgainOnEnemy, _attachedBodyPart, currentCharacter, passes) = (true, false, enemy.animator!.Bone("head"), enemy, false);
        OnEnemyWear();
        if (isBeingWorn) ThingDeeds.SendBipedalPropWear(enemy, this);
    }

    /// <summary>The hand that brought it lets go.</summary>
    protected virtual void AttachToWearPoint(SceneObject? point)
    {
        if (!point.Exists() || !isBeingWorn && Beside(point).Count() >= Room) return;
        if (Hand.OrNull() is { } hand && !isBeingWorn) hand.OpenHand(ForceDropObject.force, true);
        if (!isBeingWorn) SoundManager.instance.OrNull()?.playSound(wearSound, point.Position, 0.8f);
        isBeingWorn = true;
        worn.Remove(this);
        worn.Add(this);
        Layers.Put(Object, Layers.Darts);
        if (Get<RigidBody>() is { } body) body.IsKinematic = true;
        PlacePosition = point;
        HangOn(point);
    }

    protected virtual void HangOn(SceneObject point) => PropLocation.Hang(Object, point, originalScale);

    public virtual void TakeItOff()
    {
        if (!isBeingWorn) return;
        ThingDeeds.SendBipedalPropPickOff(currentCharacter, this);
        ResetProp();
    }

    /// <summary>A loose thing again.</summary>
    public virtual void ResetProp()
    {
        bool passesHisEyes = isBeingWorn && !Hand.Exists() && currentCharacter is PlayerBip { isNetworked: false, isFallDown: false };
        Forget();
        if (passesHisEyes) Object.Add(new PassesUnseen());
        takenOffAt = Time.RealNow;
        Layers.Put(Object, Layers.PropsLayer);
        Object.SetParent(null);
        Scenes.Add(Object); // the eyes on which it may have hung go on to the next place
        Object.LocalScale = originalScale;
        if (Get<RigidBody>() is { } body) body.IsKinematic = false;
    }

    /// <summary>Ends everything that it had to do with its wearer, whether it was taken off, lost or destroyed.</summary>
    protected virtual void Forget()
    {
        magic?.End();
        SceneLoader.Instance.OnLoadEvent.Remove(TakeItOff);
        if (currentCharacter is PlayerBip player)
        {
            player.OnPlayerDeath -= SwitchPropPositionOnDeath;
            player.OnPlayerRevive -= SwitchPropPositionOnStand;
        }
        (_alreadyAttached, isBeingWorn, PlacePosition, currentCharacter) = (false, false, null, null);
        worn.Remove(this);
    }

    protected void ApplyMagicToPlayer()
    {
        if (magic is null || GameGlobeData.isNetwork || Time.Now < magicRests || currentCharacter is not PlayerBip { isNetworked: false }) return;
        magicRests = Time.Now + MagicPause;
        magic.Begin();
    }
}
