namespace LastOrders;

/// <summary>Being hurt, and what the player sees and hears of it.</summary>
public partial class PlayerBip
{
    /// <summary>Multiplies the picture's red, green and blue.</summary>
    public ScreenTint? cameraColorOverlay;

    /// <summary>Whether blows of other players count now.</summary>
    public bool enableHurt = true;

    /// <summary>Who struck last.</summary>
    public Bipedal? punchEnemy;

    /// <summary>Whose blow has floored the player; null when it was a thing.</summary>
    public Bipedal? Winner { get; private set; }

    /// <summary>Remembered: a friend may have sent the winner home before the night is over.</summary>
    public string? WinnersName { get; private set; }

    private float struckAt = float.NegativeInfinity;

    /// <summary>The ragdoll's own colliders.</summary>
    public Collider[] marionetteColliders = [];

    public event Action? OnPlayerDeath, OnPlayerRevive;

    /// <summary>A blow that leaves the player on his feet, in N·s.</summary>
    public event Action<Vector3>? Struck;

    /// <summary>Asked before a knock-out; the last answer counts. A helmet says no.</summary>
    public event Func<bool>? CanPlayerBeHurt;

    /// <summary>Decides which of the player's opponents may strike next, and when.</summary>
    public Turns turns { get; } = new();

    /// <summary>Things and blasts do nothing to players, and nobody strikes a man who lies.</summary>
    protected override bool Minds(Blow blow) =>
        blow.Kind == BlowKind.Limb && !isFallDown && GameGlobeData.PlayerCanBeDamaged() && !(blow.By is PlayerBip && HasCaught(blow));

    /// <summary>A friend's fist ends on raised arms as a patron's does. Whoever raised them hears of it, and feels it.</summary>
    private bool HasCaught(Blow blow)
    {
        if (RaisedHand is not { } arm || !Cover.Catches(this, blow)) return false;
        Block(arm);
        if (!blow.IsReplayed) BodyDeeds.startPlayerHurt(this, blow.Segment.bodyName, 0, blow.Impulse, blow.At);
        return true;
    }

    protected override void Blame(Blow blow) => (punchEnemy, struckAt) = (blow.By, Time.Now);

    /// <summary>Another peer has seen the blow.</summary>
    public void FallDownBy(Bipedal? striker)
    {
        (punchEnemy, struckAt) = (striker, Time.Now);
        FallDown();
    }

    /// <summary>Here and at home: every peer reckons a player's life for itself.</summary>
    protected override void LoseLife(Blow blow)
    {
        if (blow.Damage != 0) setLife(-blow.Damage, true);
    }

    /// <summary>One blow of an opponent floors the player; from everybody else he reels.</summary>
    protected override void Answer(Blow blow)
    {
        if (blow.By is IEnemy) FallDown();
        else base.Answer(blow);
    }

    protected override void Tell(Blow blow)
    {
        if (GameManager.instance.OrNull() is not { } level) return;
        if (blow.By is not IEnemy) BodyDeeds.startPlayerHurt(this, blow.Segment.bodyName, blow.Damage, blow.Impulse, blow.At);
        else if (isFallDown) level.sendPlayerStartFalldown(this, punchEnemy, getPlayerHeadPosition() with { Y = GameGlobeData.planeLevel },
            Yaw.Turn(Yaw.Of(Object.Rotation) + MathF.PI));
    }

    public override void startHurt(HitFeedback feedback, bool reset, SceneObject? source, bool ignoreAnimChange)
    {
        if (!GameGlobeData.PlayerCanBeDamaged()) return;
        OpenCellphone(false, true);
        OpenHands();
        if (isDead)
        {
            // the blow that took the last life fells him, here and for everybody who watches
            DealLethalDamage();
            return;
        }
        enableHurt = false;
        isHurting = true;
        hurtTimer = 0;
        hurtFeedback = feedback.Copy();
        controller?.gotoState(BipedalActions.hurt, false);
        Struck?.Invoke(feedback.force);
        if (isNetworked) return;
        CameraRigs.instance.OrNull()?.KODamageFade();
        SeeRed();
    }

    /// <summary>The less life the player has left, the longer it takes until he sees more than red.</summary>
    private void SeeRed()
    {
        float seconds = life switch { <= 20 => 2, <= 40 => 1.5f, <= 60 => 1, _ => 0.5f };
        seesRed?.Stop();
        seesRed = Tween.Value(Object, 0.1f, 1, seconds, others => Tint(1, others));
    }

    private Tween? seesRed;

    /// <summary>Slow and fast.</summary>
    public AudioClip? heartBeat1, heartBeat2;

    public Peril? peril;

    public override void updateWhenHurting()
    {
        if (hurtFeedback is null) return;
        hurtTimer += 25 * Time.Delta;
        if (hurtTimer > hurtFeedback.force.Length() / 10) endHurt();
    }

    public override void endHurt()
    {
        hurtFeedback = null;
        hurtTimer = 0;
        isHurting = false;
        enableHurt = true;
        if (controlIK.Exists()) controlIK.PositionWeight = 1;
        startStand(true);
    }

    /// <summary>A short red flash, and time for the player to collect himself. He sees at once who has struck: the fight goes on.</summary>
    public void DealNonLethalDamage()
    {
        turns.Daze();
        if (!isNetworked) CameraRigs.instance.OrNull()?.FakeDamageFade();
    }

    /// <summary>Something has taken a blow for the player. It throws him back all the same.</summary>
    /// <param name="more">So many it can still take, if it can be seen to wear out.</param>
    public void ComeOffLightly(int? more = null)
    {
        const float Hard = 100; // N·s
        DealNonLethalDamage();
        if (more is { } left) peril.OrNull()?.Notice(left);
        Struck?.Invoke(AwayFrom(punchEnemy.OrNull()) * Hard);
    }

    /// <summary>The player sees as ever, and feels as ever.</summary>
    public void resetBloodEffect(bool resetColor)
    {
        if (!resetColor || !cameraColorOverlay.Exists()) return;
        seesRed?.Stop();
        Tint(1, 1);
        Recover();
    }

    /// <summary>All the player's life is back. Friends who still reckoned with less would see him fall where he stands.</summary>
    public void Recover()
    {
        if (life >= 100) return;
        setLife(100, false);
        if (!isNetworked) BodyDeeds.SendPlayerResetHealth(this);
    }

    private void Tint(float red, float others)
    {
        if (!cameraColorOverlay.Exists()) return;
        cameraColorOverlay.Colour = new Vector4(red, others, others, 1);
        cameraColorOverlay.Enabled = red < 1 || others < 1;
    }
}
