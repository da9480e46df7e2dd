namespace LastOrders;

/// <summary>
/// The live end of a torn cable. In a hand it shocks whoever it touches, until the cable tears altogether; lying about it does nothing.
/// </summary>
public sealed class LiveWire : GrabAction
{
    private const float Costs = 100;        // life
    private const float UntilItSmokes = 2;  // seconds

    /// <summary>With its far end as its first child.</summary>
    public Template? lightningFX;

    public Template? smokeFX;
    public int dischargeNumber = 999;
    public float timeOfLightningEffect = 4, timeOfSmokeEffect = 7.5f;
    public SimpleReactionData? shockedReaction;
    public AudioClip[] shockSounds = [];

    /// <summary>As somebody pulls, more of the cable comes out of the ceiling. He tears it when there is no more.</summary>
    public float longest = 12;

    /// <summary>Gone when the cable tears.</summary>
    public SceneObject? sparkParticleObject;

    /// <summary>What it hangs on.</summary>
    public Rope? kordRope
    {
        get;
        set
        {
            field = value;
            if (value is not null) value.Torn += KordRope_OnTear;
        }
    }

    public bool alive { get; private set; } = true;

    protected override void OnGrabAction()
    {
        base.OnGrabAction();
        controller!.Enabled = false;
    }

    protected override void OnDropAction()
    {
        base.OnDropAction();
        controller!.Enabled = true;
    }

    protected override void OnStep()
    {
        const float Slack = 0.4f; // units
        if (!onHand || kordRope is not { IsTorn: false, to: { } end } cable) return;
        float wanted = MathF.Min(longest, Vector3.Distance(cable.from.Now, end.Now) + Slack);
        if (wanted > cable.Length) cable.Length = wanted;
    }

    private void KordRope_OnTear()
    {
        alive = false;
        foreach (var pin in kordRope!.Pins.ToArray()) kordRope.Release(pin); // out of the ceiling, too
        sparkParticleObject.OrNull()?.Destroy();
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (!alive || !onHand || dischargeNumber <= 0 || contact.OtherObject.Tag == "enemyArea") return;
        if (Blow.SegmentOf(contact.Other) is not
            {
                ownerBipedal: Bipedal { IsInControl: true, IsReacting: false } bip and not PlayerBip,
            } part) return;
        Shock(bip, part);
        var by = controller!.entityGrabber.OrNull()?.playerBip;
        if (by is { isNetworked: false })
            WeaponDeeds.sendTaserShootStart(this, bip);
        Run(DamagePlayer(bip, part, by));
        dischargeNumber--;
    }

    /// <summary>All that one sees and hears of it. What it costs, whoever holds the wire tells when it is over.</summary>
    public void Shock(Bipedal bip, CWRigidBody part)
    {
        if (bip.IsReacting) return;
        if (lightningFX is not null) LightningConduit.Between(lightningFX, Object, part.Object, timeOfLightningEffect);
        After(UntilItSmokes, () => PlaySmokeFX(part.Object));
        if (shockedReaction is not null) bip.PlayReaction(shockedReaction);
        Takes.Play(shockSounds, Object.Position, 1);
    }

    private void PlaySmokeFX(SceneObject from)
    {
        if (from.Exists()) smokeFX?.Make(from).Destroy(after: timeOfSmokeEffect);
    }

    private IEnumerator<Wait> DamagePlayer(Bipedal bip, CWRigidBody hitBody, PlayerBip? by)
    {
        yield return Wait.Seconds(shockedReaction?.AnimationDuration ?? 0);
        if (bip.Exists() && hitBody.Exists())
            new Blow(new HitFeedback { feedbackARB = hitBody, force = new(100), damage = Costs }, hitBody.Object.Position)
            {
                By = by, Kind = BlowKind.Thing, Impulse = default, IsSilent = true,
            }.Land();
    }
}
