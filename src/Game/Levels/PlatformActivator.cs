namespace LastOrders;

/// <summary>What hangs below its object is there only for computers that are strong enough, as the picture's quality says.</summary>
public sealed class PlatformActivator : Component
{
    public Quality Platforms = Quality.High;

    private Quality? known;

    protected override void OnFrame()
    {
        if (known == ScreenSettings.Now) return;
        known = ScreenSettings.Now;
        foreach (var part in Object.Children) part.SetActive(known >= Platforms);
    }
}

/// <summary>Decides once, when the place opens: for what can't come and go.</summary>
public sealed class PlatformSpecificObject : Component
{
    public Quality Platforms = Quality.High;

    /// <summary>Builders see it on every computer.</summary>
    public bool enableOnDebugMode;

    /// <summary>The object itself goes, too, and not only what hangs below it.</summary>
    public bool actOnSelf;

    protected override void OnCreated()
    {
        bool isThere = enableOnDebugMode && GameGlobeData.debugMode || ScreenSettings.Now >= Platforms;
        if (actOnSelf) Object.SetActive(isThere);
        foreach (var part in Object.Children) part.SetActive(isThere);
    }
}
