namespace LastOrders;

/// <summary>Anything that can be held, whichever way it is made.</summary>
public interface IItem : IDamageable
{
    SceneObject Object { get; }

    /// <summary>Patrons notice it when it comes near, and it may hit them.</summary>
    bool EnableInteractionWithEnemies { get; set; }

    bool IsGrabbed();
    void BreakItem();

    /// <summary>The player turns at one go: what he holds mustn't break on a wall on the way.</summary>
    void SnapTurnItem();

    /// <summary>Pins it in the air, or lets it go and come to rest.</summary>
    void SetObjectStillPosition(bool isKinematicObject);

    string GetRealName();

    /// <summary>What effects act on and filters ask for.</summary>
    BaseItemProperty[] properties { get; set; }
}
