namespace LastOrders;

/// <summary>A place where somebody hangs out. Its object is on while he is parked there, and then keeps others from walking through him.</summary>
public sealed class CharacterSpot : Component
{
    /// <summary>Where patrons have several places: he isn't to be seen at first, and his number in the order of arrival; -1 is nobody's.</summary>
    public bool startsHidden;
    public int NPC_ID;

    /// <summary>On the floor under the spot, or as high as the spot itself: a stool.</summary>
    public PositionOnGround PositionOnGround;

    public EnemyBip? owner;

    protected override void OnCreated()
    {
        if (Get<NavObstacle>() is { } obstacle) obstacle.Enabled = false;
    }

    protected override void OnStart()
    {
        if (NPC_ID < 0 || GameManager.instance is not { hasSpecialEnemySpawn: true } manager) return;
        manager.Run(SetSpotToNPC()); // this object is switched off as soon as its owner wakes
        if (startsHidden) manager.Run(HideOwner());
    }

    private IEnumerator<Wait> SetSpotToNPC()
    {
        while (Patron() is null) yield return Wait.Frame;
        owner = Patron();
        owner!.AddSpot(this);
    }

    private IEnumerator<Wait> HideOwner()
    {
        while (CameraRigs.instance is { isFading: true } || owner is null || !owner.HasPuppetBeenSetup()) yield return Wait.Frame;
        if (GameManager.instance is not { GameState: < GameState.Fighting }) yield break; // he has come too late to surprise anybody
        owner._canBeAggressiveWithoutInteraction = false; // nobody calls him to a fight
        HideOnNetwork(true);
        owner.Object.Parent?.SetActive(false);
    }

    /// <summary>Hides him, or shows him again, at the other peers.</summary>
    public void HideOnNetwork(bool isHidden) => owner?.network.OrNull()?.SetHidden(isHidden);

    /// <summary>What he lived on lies in ruins: he has had enough, and that counts like a beating.</summary>
    public void ForceDeath()
    {
        if (owner.OrNull() is not { characterIsReady: true, isNetworked: false, isDead: false, femaleRunningAway: false } ruined) return;
        ruined.WakeUp();
        ruined.GiveUp();
    }

    /// <summary>Sends him on to the next place of his way, whatever he was doing.</summary>
    public void ForceChangeSpot()
    {
        if (owner.OrNull() is not { characterIsReady: true, isNetworked: false, isDead: false, isFallDown: false } driven
            || driven.Object.GetAbove<AlleyEnemy>() is not { } way) return;
        owner = null;
        way.MoveToNextSpot();
    }

    private EnemyBip? Patron() => CharacterSpawnManager.instance.OrNull()?.GetEnemyList().ElementAtOrDefault(NPC_ID);
}
