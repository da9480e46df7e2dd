namespace LastOrders;

/// <summary>What a patron is up to. Being hurt, down, dragged or dead overlays it.</summary>
public enum EnemyState
{
    /// <summary>Calm on his spot.</summary>
    Hangingout,
    Combat,

    /// <summary>Fleeing or crawling to the door.</summary>
    GoingToBarExit,

    /// <summary>From the door out of sight; arriving there removes him as beaten.</summary>
    LeavingLevel,

    /// <summary>Walking in to his spot.</summary>
    Coming,

    /// <summary>Back to his spot or on to the next; he loses no life meanwhile.</summary>
    ChangingSpot,
}

/// <summary>Women and barkeepers never count toward the end of the night.</summary>
public enum EnemyRole { General, Bride, Groom, Bartender }

/// <summary>Where the player is, as seen from a patron.</summary>
public enum ColliderArea { none, outArea, nearArea, farArea }
