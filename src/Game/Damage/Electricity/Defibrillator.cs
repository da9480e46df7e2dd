namespace LastOrders;

/// <summary>
/// A paddle in a case: nobody gets it before the case is broken. It shocks whoever it touches, and is charged again near its case.
/// </summary>
public sealed class Defibrillator : GrabAction
{
    private const float Full = 100;
    private const float Push = 5;           // N·s for each part of the charge
    private const float StartsAfter = 0.1f; // seconds of the charging sound
    private const float Costs = 15;         // life

    private const float Quiet = 2;          // seconds after a shock or a click: whoever dances touches it again

    public AudioClip? chargingSFX, dischargingSFX, emptySound;
    public AudioClip[] shockSounds = [];

    /// <summary>With its far end as its first child.</summary>
    public Template? lightningFX;

    /// <summary>The case, and its glass: only when that is broken, it can be taken.</summary>
    public SceneObject? defibrillatorBox;

    /// <inheritdoc cref="defibrillatorBox"/>
    public ExploderObject? exploder;

    public SimpleReactionData? shockedReaction;
    public float distanceRequiredToCharge = 0.5f, timeOfLightningEffect = 2;

    /// <summary>Lit while it is charged.</summary>
    public SceneObject? lamp;

    private AudioSource? sfx;
    private GrabbableEntity? grabbable;
    private bool charging;
    private float quietUntil;

    /// <summary>0 to 100.</summary>
    public float charge { get; private set; } = Full;

    private bool IsNearCase => defibrillatorBox.Exists() && Vector3.Distance(Object.Position, defibrillatorBox.Position) <= distanceRequiredToCharge;

    protected override void OnCreated()
    {
        base.OnCreated();
        (sfx, grabbable) = (Get<AudioSource>(), Get<GrabbableEntity>());
        if (exploder is null) return;
        exploder.onExplodeHandler += () => grabbable?.SetIsEnabled(true);
        grabbable?.SetIsEnabled(false);
    }

    /// <summary>It leaves its case, and strikes nobody like a stone.</summary>
    protected override void OnGrabAction()
    {
        base.OnGrabAction();
        controller!.Enabled = false;
    }

    protected override void OnDropAction()
    {
        base.OnDropAction();
        sfx?.Stop();
        controller!.Enabled = true;
    }

    protected override void OnFrame()
    {
        lamp?.SetActive(charge >= 1);
        if (!defibrillatorBox.Exists()) return;
        if (onHand && !charging && charge < Full && IsNearCase)
        {
            charging = true;
            controller!.Enabled = false;    // the blow of a stone would end the shock
            Play(chargingSFX);
        }
        // The sound is the clock: a charge that is broken off keeps what it has.
        if (charging && charge < Full && sfx is { Position: > StartsAfter, Clip: { } sound })
            charge = Math.Max(charge, Math.Min(Full, sfx.Position * Full / sound.Seconds));
        if (!charging || IsNearCase && onHand) return;
        charging = false;
        sfx?.Stop();
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (!onHand || contact.OtherObject.Tag == "enemyArea") return;
        if (Blow.SegmentOf(contact.Other) is not { ownerBipedal: Bipedal victim and not PlayerBip } part) return;
        if (charge < 1)
        {
            TellItIsEmpty();
            return;
        }
        var way = contact.RelativeVelocity.LengthSquared() > 1e-6f ? Vector3.Normalize(contact.RelativeVelocity) : contact.Normal;
        victim.Push(part, way * (-Push * charge), contact.Point);
        charge = 0;
        charging = false;
        quietUntil = Time.Now + Quiet;
        Play(dischargingSFX);
        if (lightningFX is not null) LightningConduit.Between(lightningFX, Object, part.Object, timeOfLightningEffect);
        if (shockedReaction is not null) victim.PlayReaction(shockedReaction);
        Run(DamagePlayer(victim));
        Takes.Play(shockSounds, Object.Position, 1);
    }

    private void TellItIsEmpty()
    {
        if (charging || Time.Now < quietUntil) return;
        quietUntil = Time.Now + Quiet;
        Play(emptySound);
        if (grabbable?.GetLastEntityGrabber()?.playerBip == PlayerBip.Local)
            UseHint.Current?.TellItWantsItsCase(() => onHand && PlayerBip.Local is { isFallDown: false });
    }

    private IEnumerator<Wait> DamagePlayer(Bipedal bip)
    {
        yield return Wait.Seconds(shockedReaction?.AnimationDuration ?? 0);
        if (charge < 1 && !charging) controller!.Enabled = true; // empty, it is as good as a stone again
        if (bip.Exists() && bip.controller?.root is { } hips)
            new Blow(new HitFeedback { feedbackARB = hips, damage = Costs }, hips.Object.Position)
            {
                By = grabbable?.GetLastEntityGrabber()?.playerBip, Kind = BlowKind.Thing, Answer = BlowAnswer.Fall, IsSilent = true,
            }.Land();
    }

    private void Play(AudioClip? clip)
    {
        if (sfx is null || clip is null) return;
        sfx.Stop();
        sfx.Clip = clip;
        sfx.Play();
    }
}
