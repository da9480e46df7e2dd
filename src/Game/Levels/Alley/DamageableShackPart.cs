namespace LastOrders;

/// <summary>
/// A board of a shack, held by a joint or by nothing. Once it is loose, it hurts the first one whose body it strikes; where it comes to
/// rest it stays, and costs nothing any more.
/// </summary>
public class DamageableShackPart : Component
{
    private const float Low = 3, Knee = 1.4f, Abyss = -5;      // heights
    private const float Still = 0.2f, Moves = 0.2f;             // m/s
    private const float Rests = 1;                              // second
    private const int FramesBetweenLooks = 10;
    private const float Ground = 0.3f;                          // below it

    /// <summary>On these it may stay.</summary>
    public uint breakOnHitLayers = Layers.Mask(Layers.Scene);

    /// <summary>m/s from which it hurts.</summary>
    public float impactRequiredToCauseDamage = 5;

    protected bool jointBreaked { get; set; }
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
        Object.IsStatic = true;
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
        victim.SetMarionetteActivated(true, false);
        new Blow(part, contact.Point, Vector3.Normalize(contact.RelativeVelocity) * -2, damage: 5) { Kind = BlowKind.Thing }.Land();
    }
}
