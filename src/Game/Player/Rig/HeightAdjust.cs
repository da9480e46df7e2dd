namespace LastOrders;

/// <summary>
/// Keeps three sizes together: that of the world to the player, that of his tracked space, and that of his body, so that its
/// head stands where his own head is.
/// </summary>
public sealed class HeightAdjust : Component
{
    private const float OfOthers = 2.6f; // scale of the bodies of other players
    private const float scaleTimer = 1; // seconds of an animated change

    private static HeightSetupData? heightParams;

    /// <summary>The head's height in real space, measured once for the whole program.</summary>
    private static float standingCameraHeight;

    /// <summary>The body's scale at that moment, from which the limbs are measured.</summary>
    private static float basePlayerPuppetScale = 1;

    /// <summary>A head above this stands upright.</summary>
    public float scale;

    private PlayerBip player = null!;
    private float currentPlayerHeight, currentHeightOffset;
    private float baseWorldScale, targetWorldScale, targetWorldHeight;
    private Routine? puppetScaleRoutineInstance;

    static HeightAdjust() => World.Renews(typeof(HeightAdjust));

    private static HeightSetupData Data => heightParams ??= Resources.Load<HeightSetupData>("HeightData") ?? new HeightSetupData();

    public Vector3 GetCurrentWorldScale() => CameraRigs.trackingBase.OrNull()?.LocalScale ?? new Vector3(Data.regularWorldScale);

    protected override void OnCreated() => player = Get<PlayerBip>()!;

    protected override void OnStart()
    {
        if (PlayerBip.Local != player)
        {
            player.setPlayerScale(new Vector3(OfOthers * Data.basePuppetScale));
            return;
        }
        player.heightController = this;
        SetMode(Data.regularWorldScale, 0);
        SetWorldScale(Data.regularWorldScale);
        if (GameGlobeData.cameraHeightReady) LevelBeginSetHeightAndScale(false);
        else GameBeginSetHeightAndScale();
    }

    /// <summary>Measures the player where he stands, once, and lets him go.</summary>
    public void GameBeginSetHeightAndScale()
    {
        GameGlobeData.cameraHeightReady = GameGlobeData.inputEnable = GameGlobeData.enableMovement = true;
        LevelBeginSetHeightAndScale(false);
        player.showBody();
    }

    /// <summary>The height setting has been moved.</summary>
    public void UpdateOffsetAndResizePuppet(int sliderVal)
    {
        GameGlobeData.SetPlayerHeight(sliderVal);
        SetTargetWorldScaleFromValue(sliderVal);
        UpdatePuppetScale(true);
        AnalyticsManager.Instance.OrNull()?.SendSettingsEvent(SettingEventType.ChangedHeight);
    }

    public void SetWorldScaleGiant() => ChangeMode(Data.giantWorldScale, Data.giantWorldOffset);
    public void SetWorldScaleNormal() => ChangeMode(Data.regularWorldScale, 0);
    public void SetWorldScaleMini() => ChangeMode(Data.minimeWorldScale, Data.miniWorldOffset);

    /// <param name="sliderVal">0 to 100; 50 is the size that the game was made for.</param>
    public void SetTargetWorldScaleFromValue(int sliderVal) =>
        targetWorldScale = baseWorldScale + Data.maxScaleOffset * (sliderVal - 50) / 50f;

    public static float getPlayerUnscaledHeightForOffset(float heightOffset) => standingCameraHeight + heightOffset / Data.regularWorldScale;

    private void ChangeMode(float worldScale, float offset)
    {
        SetMode(worldScale, offset);
        UpdatePuppetScale(true);
    }

    private void SetMode(float worldScale, float offset)
    {
        (baseWorldScale, targetWorldHeight) = (worldScale, offset);
        SetTargetWorldScaleFromValue((int)GameGlobeData.GetPlayerHeight());
    }

    private void LevelBeginSetHeightAndScale(bool animated)
    {
        if (standingCameraHeight == 0)
            standingCameraHeight = Math.Clamp(TrackedDevice.Current.Head.Position.Y, Data.minStandingHeight, Data.maxStandingHeight);
        basePlayerPuppetScale = ScaleFor(getPlayerUnscaledHeightForOffset(targetWorldHeight));
        UpdatePuppetScale(animated);
    }

    // Carrying a change of size out, at once or within a second.

    private void UpdatePuppetScale(bool animated)
    {
        puppetScaleRoutineInstance?.Stop();
        if (animated) puppetScaleRoutineInstance = Run(UpdatePuppetScaleRoutine());
        else Reach(targetWorldScale, getPlayerUnscaledHeightForOffset(targetWorldHeight), targetWorldHeight);
    }

    /// <summary>Starts from the present sizes, so one change may replace another in the middle.</summary>
    private IEnumerator<Wait> UpdatePuppetScaleRoutine()
    {
        float fromScale = GetCurrentWorldScale().X, fromHeight = currentPlayerHeight / (1 + Data.puppetSizeOffset), fromOffset = currentHeightOffset;
        float toHeight = getPlayerUnscaledHeightForOffset(targetWorldHeight);
        for (float elapsed = 0; elapsed < scaleTimer; elapsed += World.StepSeconds)
        {
            float t = elapsed / scaleTimer;
            SetWorldScale(float.Lerp(fromScale, targetWorldScale, t));
            UpdatePlayerScaleToHeight(float.Lerp(fromHeight, toHeight, t));
            UpdateTrackingToOffset(float.Lerp(fromOffset, targetWorldHeight, t));
            yield return Wait.Step;
        }
        Reach(targetWorldScale, toHeight, targetWorldHeight);
    }

    private void Reach(float worldScale, float height, float offset)
    {
        SetWorldScale(worldScale);
        UpdatePlayerScaleToHeight(height);
        UpdateTrackingToOffset(offset);
        player.OnHeightAdjustEnd();
    }

    /// <param name="height">Of the eyes, in real space.</param>
    private void UpdatePlayerScaleToHeight(float height)
    {
        float size = ScaleFor(height);
        player.setPlayerScale(new Vector3(size));
        if (Data.enableArmModifier) player.setArmLengthMultiplier(Data.armExtraMultiplier * Data.armBaseMultiplier * basePlayerPuppetScale / size);
        player.setLegLenghtMultiplier(Data.legModifier * basePlayerPuppetScale / size);
        player.setHandScaleMultiplier(Data.handScaleMultiplier);
        player.setForeArmScaleMultiplier(Data.foreArmScaleMultiplier);
    }

    private float ScaleFor(float height)
    {
        currentPlayerHeight = height * (1 + Data.puppetSizeOffset);
        return MathF.Round(currentPlayerHeight * Data.basePuppetScale / Data.basePlayerHeight * GetCurrentWorldScale().X, 5); // the usual is exactly 1
    }

    private void UpdateTrackingToOffset(float offset)
    {
        currentHeightOffset = offset;
        if (CameraRigs.trackingBase.OrNull() is { } area) area.LocalPosition = area.LocalPosition with { Y = offset };
    }

    private static void SetWorldScale(float worldScale)
    {
        if (CameraRigs.trackingBase.Exists()) CameraRigs.trackingBase.LocalScale = new Vector3(worldScale);
    }
}

/// <summary>How large the world and the player's body are to each other.</summary>
public sealed class HeightSetupData
{
    /// <summary>Metres of real space between which a standing head may be.</summary>
    public float minStandingHeight = 1.4f, maxStandingHeight = 2;

    /// <summary>Size of the world to the player as he is, as a giant and as a dwarf; and how much the height setting changes it.</summary>
    public float regularWorldScale = 3, giantWorldScale = 4, minimeWorldScale = 2, maxScaleOffset = 1;

    /// <summary>How far giants and dwarfs are lifted.</summary>
    public float giantWorldOffset = 0.2f, miniWorldOffset = -0.2f;

    /// <summary>Scale of the body for this height in a world of size 1.</summary>
    public float basePuppetScale = 1, basePlayerHeight = 1.8f;

    /// <summary>How much taller than his eyes a body is.</summary>
    public float puppetSizeOffset = 0.05f;

    /// <summary>The arms keep their length when the body grows or shrinks.</summary>
    public bool enableArmModifier = true;

    public float armBaseMultiplier = 1, armExtraMultiplier = 1, legModifier = 0.9f;
    public float handScaleMultiplier = 1.1f, foreArmScaleMultiplier = 1.1f;
}
