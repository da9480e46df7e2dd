namespace LastOrders;

/// <summary>Held to the lips, its gas can be breathed: for a while everything one says is squeaked. What is left floats worse.</summary>
public sealed class HeliumBalloon : objectController, IEatable
{
    private const float Breath = 1.3f;              // seconds, for all that is in it
    private const float Lasts = 20;                 // seconds that all of it works
    private const float High = 1.7f;                // as high as the voice was
    private const float Flat = 0.55f;               // of its size, empty

    public AudioClip? sip, giggle;

    /// <summary>Somebody holds it, or its string before his lips: a balloon that only brushes a face isn't sucked at.</summary>
    public bool isOffered;

    private float gas = 1;
    private float lift;

    public bool isBeingEaten { get; private set; }

    public void OnEating(PlayerDrinkManager? manager)
    {
        if (!isOffered || isBeingEaten || gas <= 0 || manager?.Get<PlayerBip>() is not { } player) return;
        isBeingEaten = true;
        Run(Breathe(player));
    }

    public void OnEatStopped() => isBeingEaten = false;

    /// <summary>What flies at it pops it. Whoever holds it may whirl it about, and round himself.</summary>
    protected override void Weaken(Contact? contact, bool isHitEnemy)
    {
        if (contact is { } met && (!(met.OtherBody?.VelocityBeforeStep.Length() > exploderSpeed)
            || met.Other.Object.IsPlayerTrunk && Get<BalloonLogic>()!.IsHeld)) return;
        base.Weaken(contact, isHitEnemy);
    }

    private IEnumerator<Wait> Breathe(PlayerBip player)
    {
        float before = gas;
        SoundManager.instance.OrNull()?.playSound(sip, Object.Position, 1);
        while (isBeingEaten && gas > 0)
        {
            gas = Math.Max(0, gas - Time.Delta / Breath);
            Shrink();
            yield return Wait.Frame;
        }
        isBeingEaten = false;
        VoiceModulatorComponent.Hang(player, "helium", High).Destroy(after: (before - gas) * Lasts);
        if (giggle is not null) player.Voice?.PlayOneShot(giggle);
    }

    private void Shrink()
    {
        if (Object.Child("whole") is { } skin) skin.LocalScale = new(float.Lerp(Flat, 1, gas));
        if (Get<BalloonLogic>() is not { } balloon) return;
        if (lift == 0) lift = balloon.upwardForce;
        balloon.upwardForce = lift * gas;
    }
}
