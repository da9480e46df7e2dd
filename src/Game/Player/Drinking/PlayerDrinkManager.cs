namespace LastOrders;

/// <summary>Counts what a player drinks, and what comes of it: fifteen unsteady seconds, and with every fifth drink it all comes up.</summary>
public sealed class PlayerDrinkManager : Component
{
    private const float DrunkSeconds = 15, SickSeconds = 1.9f;
    private const int TooMany = 5;

    private DrunkEffect? drunkEffect;
    private SceneObject? VomitObj;
    private float drunkTimer, sickUntil;

    /// <summary>Drinks since the last sober moment, and since the start.</summary>
    public int currentConsumedDrinks { get; private set; }

    /// <inheritdoc cref="currentConsumedDrinks"/>
    public int totalConsumedDrinks { get; private set; }

    public bool IsDrunk => drunkTimer > 0;

    /// <summary>It is on its way out.</summary>
    public bool IsSick => Time.Now < sickUntil;

    /// <summary>A friend's stomach is no stunt of ours, and the room sways for him alone.</summary>
    private bool IsFriend => Get<PlayerBip>() is { isNetworked: true };

    protected override void OnCreated() => InitDrunkEffect();
    protected override void OnFrame() => UpdateMagicEffects();

    protected override void OnDestroyed()
    {
        if (drunkEffect.Exists()) drunkEffect.IsOn = false;
    }

    public void InitDrunkEffect()
    {
        drunkEffect = IsFriend ? null : CameraRigs.GetDrunkEffect();
        Sober();
    }

    /// <param name="drink">Where it comes from; nothing for what another peer has drunk.</param>
    /// <param name="isSelf">The player at this machine.</param>
    public void ConsumeDrink(SceneObject? drink, bool isSelf)
    {
        if (!drink.Exists()) return;
        if (!GameGlobeData.isNetwork && drink.Root.Get<MagicComponent>() is { MagicActive: true } magic)
        {
            NotificationsManager.instance.OrNull()?.CallNotification(NotificationTitle.POTION);
            magic.RemoveGlow();
            magic.ActivateComponent();
            return;
        }
        currentConsumedDrinks++;
        totalConsumedDrinks++;
        if (currentConsumedDrinks % TooMany == 0 || drink.Root.Has<Upsetting>()) SendBarf(0);
        if (!isSelf) return;
        if (drink.Root.Has<MagicComponent>()) MagicClock.TellItWasDull();
        drunkTimer = DrunkSeconds;
        if (drunkEffect.Exists()) (drunkEffect.IsOn, drunkEffect.drinks) = (true, currentConsumedDrinks);
    }

    /// <summary>A mouthful goes down.</summary>
    internal void Feel() => drunkEffect.OrNull()?.Swallow();

    /// <summary>Sobers up.</summary>
    public void UpdateMagicEffects()
    {
        if (drunkTimer <= 0) return;
        drunkTimer -= Time.Delta;
        if (drunkTimer <= 0) Sober();
    }

    public void SendBarf(int vomitId)
    {
        BodyDeeds.SendPlayerBarf(Get<PlayerBip>()!, Mouth.Position, vomitId);
        StartBarf(vomitId);
    }

    /// <param name="from">Where a friend's mouth was on his own screen.</param>
    public void StartBarf(int vomitId, Vector3? from = null)
    {
        sickUntil = Time.Now + SickSeconds;
        Run(Barf(vomitId, from));
    }

    private IEnumerator<Wait> Barf(int vomitId, Vector3? from)
    {
        yield return Wait.RealSeconds(0.1f);
        VomitObj = VomitObj.OrNull() ?? SettingsManager.instance.getVomitVariant(vomitId)?.Make(Mouth);
        yield return Wait.RealSeconds(0.1f);
        if (from is { } place) VomitObj.OrNull()?.Position = place;
        VomitObj.OrNull()?.GetBelow<ParticleSystem>()?.Play();
        if (!IsFriend) DiscoveryManager.DiscoveryFound(DiscoveryID.Chunkz, whose: Get<PlayerBip>());
    }

    private SceneObject Mouth => Get<PlayerBip>()?.mouth.OrNull() ?? Object;

    private void Sober()
    {
        (drunkTimer, currentConsumedDrinks) = (0, 0);
        if (drunkEffect.Exists()) drunkEffect.IsOn = false;
    }
}

/// <summary>The room sways, and there are two of it. It begins and ends gently, and only for those who want it (<see cref="PauseMenu.CameraSways"/>).</summary>
public sealed class DrunkEffect : Component
{
    private const float SecondsToFull = 2.5f;
    private const float Second = 0.42f, Apart = 0.022f; // how plain the other room is, and how far beside the first

    private const int Plenty = 3;                      // drinks after which it can't get worse

    /// <summary>One only shakes the room a little; with each further one the other room is plainer.</summary>
    public int drinks;

    private const float Goes = 1.1f, Burns = 0.5f; // seconds that a mouthful is felt, and how plain the other room is then

    private float level, depth, swallowed = float.PositiveInfinity;
    private Camera? eyes;

    public bool IsOn { get; set; }

    /// <summary>One feels at once that it was strong: the room itself begins to sway only later.</summary>
    public void Swallow() => swallowed = 0;

    protected override void OnLateFrame()
    {
        bool wanted = IsOn && PauseMenu.CameraSways;
        swallowed += Time.Delta;
        level = Math.Clamp(level + Time.Delta / (wanted ? SecondsToFull : -SecondsToFull), 0, 1);
        if (IsOn) depth += (Math.Min(1, (float)drinks / Plenty) - depth) * MathF.Min(1, Time.Delta);
        float t = Time.Now, strength = Eases.Smooth(level);
        // three slow waves that never meet in the same way
        Object.LocalRotation = Quaternion.CreateFromYawPitchRoll(
            strength * (0.09f * MathF.Sin(t * 0.83f) + 0.04f * MathF.Sin(t * 1.9f)),
            strength * 0.06f * MathF.Sin(t * 1.31f + 1),
            strength * (0.14f * MathF.Sin(t * 0.61f) + 0.05f * MathF.Sin(t * 1.57f)));
        if ((eyes ??= Object.GetBelow<Camera>()) is not { } both) return;
        float drift = MathF.Sin(t * 0.9f); // now and then the player gets them together
        (both.doubled, both.doubling) =
            (strength * depth * Apart * new Vector2(drift, 0.35f * MathF.Sin(t * 1.3f)), strength * depth * Second * MathF.Min(1, 3 * MathF.Abs(drift)));
        if (swallowed > Goes || !PauseMenu.CameraSways) return;
        float burns = MathF.Sin(MathF.PI * swallowed / Goes);
        (both.doubled, both.doubling) = (both.doubled + new Vector2(0, Apart * burns), MathF.Max(both.doubling, Burns * burns));
    }
}

/// <summary>Eats what is held to it, for as long as it is there.</summary>
[Heeds(Layers.PropsLayer)]
public sealed class PlayerMouth : HeadColliderController
{
    /// <summary>Nobody eats for a player who sits elsewhere.</summary>
    public bool IsLocal => PlayerBip is { isNetworked: false } && PlayerBip.Exists();

    protected override void OnTriggerEnter(Collider other)
    {
        if (!IsLocal || other.Object.Layer != Layers.PropsLayer || other.Object.GetAbove<IEatable>() is not { isBeingEaten: false } food) return;
        food.OnEating(PlayerBip!.MagicManager);
        if (food is FoodObject { hasFinishedEating: false, eatSound: { } bite }) SoundManager.instance.OrNull()?.playSound(bite, Object.Position, 1);
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (IsLocal) other.Object.GetAbove<IEatable>()?.OnEatStopped();
    }
}
