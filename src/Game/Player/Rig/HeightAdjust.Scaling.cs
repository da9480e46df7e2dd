namespace LastOrders;

/// <summary>Carrying a change of size out, at once or within a second.</summary>
public sealed partial class HeightAdjust
{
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
        player.setArmLengthMultiplier(Data.armBaseMultiplier * basePlayerPuppetScale / size);
        player.setLegLenghtMultiplier(Data.legModifier * basePlayerPuppetScale / size);
        player.setHandScaleMultiplier(Data.handScaleMultiplier);
        player.setForeArmScaleMultiplier(Data.foreArmScaleMultiplier);
    }

    private float ScaleFor(float height)
    {
        currentPlayerHeight = height * (1 + Data.puppetSizeOffset);
        return currentPlayerHeight * Data.basePuppetScale / Data.basePlayerHeight * GetCurrentWorldScale().X;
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
