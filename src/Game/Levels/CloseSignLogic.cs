namespace LastOrders;

/// <summary>Hangs across the door of a bar that has had enough for one night. Whoever wants in again breaks it.</summary>
public sealed class CloseSignLogic : ExploderObject
{
    public GameScene destination;

    /// <summary>The door behind it, shut while it hangs.</summary>
    public BarLoader? barLoader;

    /// <summary>The lift behind it, where it is one.</summary>
    public ElevatorEnter? elevatorEnter;

    /// <summary>What burns only while one may come in.</summary>
    public SceneObject[] lights = [];

    /// <summary>What a guest has beaten counts in his own street: here he finds the signs that his host has.</summary>
    protected override void OnStart()
    {
        base.OnStart();
        if (Conduit.IsGuest || GameGlobeData.getBarIsFinished(destination)) SetLocked(true);
        else Object.Destroy();
    }

    /// <summary>Breaking the sign opens the place.</summary>
    public override void Explode()
    {
        if (GameGlobeData.isLoading) Object.Destroy(); // the host has none
        else base.Explode();
        UnlockDoor();
    }

    public void UnlockDoor() => SetLocked(false);

    private void SetLocked(bool isLocked)
    {
        if (barLoader.Exists()) barLoader.isLocked = isLocked;
        if (elevatorEnter.Exists()) elevatorEnter.isLocked = isLocked;
        foreach (var light in lights) if (light.Exists()) light.SetActive(!isLocked);
        if (destination == GameScene.ModernBar) GameManager.instance.OrNull()?.SetModernBarDoorsOpenOrClose(!isLocked);
    }
}
