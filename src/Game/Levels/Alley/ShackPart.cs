namespace LastOrders;

/// <summary>A board that splinters at the next thing it touches after it has come loose.</summary>
public sealed class ShackPart : DamageableShackPart
{
    private const float Farthest = 1; // from where it was, for a board without splinters

    /// <summary>Dust that falls from where it hung, and a puff where it breaks.</summary>
    public ParticleSystem? topSmokeParticles;
    public Template? invidualSmokeParticle;

    public AudioClip[] cracks = [];

    /// <summary>What hangs on it, and comes down after it.</summary>
    public List<ShackPart> carries = [];

    /// <summary>It no longer holds.</summary>
    public EventList Loosened = new();

    private bool createdParticle;

    protected override void OnStart()
    {
        if (joint is not null) joint.Broken += ComeLoose;
    }

    private void ComeLoose()
    {
        if (jointBreaked) return;
        jointBreaked = true;
        Loosened.Invoke();
        topSmokeParticles?.Play();
        SoundManager.instance.OrNull()?.playSound(Whim.Pick(cracks), Object.Position, 0.6f);
        GameManager.instance.OrNull()?.After(Whim.Range(0.04f, 0.22f), () => carries.ForEach(static board => board.OrNull()?.GiveWay()));
    }

    public void GiveWay()
    {
        if (joint.OrNull() is not { } held || jointBreaked) return;
        held.Enabled = false;
        ComeLoose();
    }

    protected override void OnContactStay(Contact contact)
    {
        bool isFree = !useJoint && (breakOnHitLayers >> contact.OtherObject.Layer & 1) != 0, isAlone = useJoint && !joint!.Connected.Exists();
        if (jointBreaked || isFree || isAlone) Splinter(contact.Point);
    }

    private void Splinter(Vector3 at)
    {
        if (!createdParticle) invidualSmokeParticle?.Make(at, Quaternion.Identity);
        createdParticle = true;
        if (Object.Child(ExploderObject.FragmentContainer) is not { } splinters)
        {
            if (Vector3.Distance(Object.Position, startPosition) > Farthest) Object.Destroy();
            return;
        }
        var heap = Scenes.Add(new SceneObject("Fragments", new DestroyOnInvisible()) { LocalPosition = Object.Position });
        var speed = rb.Velocity;
        foreach (var splinter in splinters.Children.ToArray())
        {
            splinter.SetParent(heap);
            if (splinter.Get<RigidBody>() is { } body) body.Velocity = speed;
        }
        Object.Destroy();
    }
}

/// <summary>
/// A board of a shack, held by a joint or by nothing. Once it is loose, it hurts the first one whose body it strikes; where it comes to
/// rest it stays, and costs nothing any more.
/// </summary>
public class DamageableShackPart : Component
{
    private const float Low = 3, Knee = 1.4f, Abyss = -5;      // heights
    private const float Still = 0.2f, Moves = 0.2f;             // units a second
    private const float Rests = 1;                              // second
    private const int FramesBetweenLooks = 10;
    private const float Ground = 0.3f;                          // below it

    /// <summary>On these it may stay.</summary>
    public uint breakOnHitLayers = Layers.Mask(Layers.Scene);

    /// <summary>Units a second from which it hurts.</summary>
    public float impactRequiredToCauseDamage = 5;

    public bool jointBreaked { get; protected set; }
    protected bool useJoint { get; private set; }
    protected Vector3 startPosition { get; private set; }
    protected RigidBody rb { get; private set; } = null!;
    protected Joint? joint { get; private set; }

    private float timeIdle;

    /// <summary>Each hurts once.</summary>
    public bool causedDamage { get; private set; }

    private bool IsLoose => useJoint ? jointBreaked : Object.Position.Y < Low;

    protected override void OnCreated()
    {
        (rb, joint, startPosition) = (Get<RigidBody>()!, Get<Joint>(), Object.Position);
        useJoint = joint is not null;
        rb.IsContinuous = true;
    }

    protected override void OnStep()
    {
        if (IsLoose) timeIdle = rb.Velocity.Length() < Still ? timeIdle + World.StepSeconds : 0;
        if (timeIdle >= Rests && Time.Frame % FramesBetweenLooks == 0
            && Physics.Ray(Object.Position, -Vector3.UnitY, Ground, out _, breakOnHitLayers)) LieForGood();
        else if (Object.Position.Y < Abyss) Object.Destroy();
    }

    private void LieForGood()
    {
        foreach (var part in Object.Components.Where(part => part is Joint or RigidBody || part == this).ToArray()) part.Destroy();
        foreach (var collider in Object.GetAllBelow<Collider>()) collider.Destroy();
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (useJoint && !jointBreaked || Object.Position.Y <= Knee || causedDamage) return;
        if (contact.RelativeVelocity.Length() < impactRequiredToCauseDamage || rb.VelocityBeforeStep.Length() <= Moves) return;
        var sleeper = contact.Other.Object.Get<DisabledCharacterCollision>()?.bip.OrNull();
        if ((sleeper?.controller?.head ?? Blow.SegmentOf(contact.Other)) is not { ownerBipedal: EnemyBip victim } part) return;
        causedDamage = true;
        if (victim.isHurting) return;
        victim.WakeUp();
        new Blow(part, contact.Point, Vector3.Normalize(contact.RelativeVelocity) * -2, damage: 5) { Kind = BlowKind.Thing }.Land();
    }
}

/// <summary>
/// Keeps a shack of many joined boards asleep until somebody comes near who could bring it down. Hangs below it, as its boards do. Where its roof
/// comes down for one, it does for his friends; each sees the boards fall by himself.
/// </summary>
[Heeds(Layers.PlayerRole, Layers.Hands)]
public sealed class ShacksProxy : EntityEventListener, ISetOff
{
    /// <summary>Who wakes it.</summary>
    public List<string> acceptableColliderTags = [];

    /// <summary>N, and N·m, that a joint holds.</summary>
    public int breakForceAndTorque = 4000;

    /// <summary>Seconds from the joints to the boards.</summary>
    public float timeToDisableCollisions = 2;

    private Joint[]? joints;
    private RigidBody[] rbs = [];
    private ShackPart[] boards = [];
    private bool hasFallen;

    public bool activated { get; private set; }

    public event Action? WasSetOff;
    bool ISetOff.IsSetOff => false; // whoever comes later hears of each board

    protected override void OnStart()
    {
        boards = [.. Object.Parent!.GetAllBelow<ShackPart>()];
        foreach (var board in boards.Where(IsFrame)) board.Loosened.Add(Falls);
        Run(ActivateShacks(false));
    }

    private static bool IsFrame(ShackPart board) => board.carries.Count > 0;

    private void Falls()
    {
        if (hasFallen) return;
        hasFallen = true;
        WasSetOff?.Invoke();
    }

    public void SetOff() => Run(BringDown());

    private IEnumerator<Wait> BringDown()
    {
        if (!activated) yield return Wait.For(Run(ActivateShacks(true)));
        foreach (var board in boards) if (board.Exists() && IsFrame(board)) board.GiveWay();
    }

    protected internal override void Met(Connection newcomer)
    {
        string hanging = string.Concat(boards.Select(static board => board.Exists() && !board.jointBreaked ? '1' : '0'));
        if (!hanging.Contains('0')) return;
        var told = ItemActivatedComponents.Create(entity);
        (told.ActivationStateSequence, told.TargetConnection) = (hanging, newcomer);
        told.Send();
    }

    /// <summary>Their splinters were swept away before he came.</summary>
    public override void OnEvent(ItemActivatedComponents received)
    {
        if (received.IsFromSelf) return;
        foreach (var (board, state) in boards.Zip(received.ActivationStateSequence ?? ""))
            if (state == '0' && board.Exists()) board.Object.Destroy();
    }

    public IEnumerator<Wait> ActivateShacks(bool value)
    {
        activated = value;
        if (joints is null)
        {
            rbs = [.. Object.Parent!.GetAllBelow<RigidBody>()];
            joints = [.. Object.Parent.GetAllBelow<Joint>()];
        }
        foreach (var joint in joints)
            if (joint.Exists()) joint.BreakForce = joint.BreakTorque = value ? breakForceAndTorque : float.PositiveInfinity;
        yield return Wait.Seconds(timeToDisableCollisions);
        foreach (var board in rbs)
        {
            if (!board.Exists()) continue;
            foreach (var collider in board.Object.GetAllBelow<Collider>())
                if (!collider.IsTrigger) collider.Enabled = value;
            board.IsKinematic = !value;
        }
        foreach (var joint in joints)
            if (joint.Exists()) joint.Enabled = value; // between boards that are held still it would wind itself up, and go off when they wake
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (!activated && acceptableColliderTags.Contains(other.Object.Tag)) Run(ActivateShacks(true));
    }
}
